import { appConfig } from '@/shared/app-config'
import { isOnIphoneHomeScreen } from '@/shared/device/home-screen'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { leaveForPayment } from './leave-for-payment'

const REDIRECT_PATH = /^\/v1\/payment\/redirect\/[^/]+$/

function parseAddress(address: string): URL | null {
  try {
    return new URL(address)
  } catch {
    return null
  }
}

function isGatewayHost(hostname: string): boolean {
  // A closing dot names the same host.
  const host = `.${hostname.replace(/\.+$/, '')}`
  return appConfig.payment.gatewayHosts.some((domain) => host.endsWith(`.${domain.toLowerCase()}`))
}

/** A payment starts at an address like that of the service's own redirect, never at the gateway. */
export function isAllowedPaymentRedirect(address: string | null | undefined): address is string {
  const url = parseAddress(address ?? '')
  if (url?.protocol !== 'https:' || url.username || url.password || isGatewayHost(url.hostname)) return false
  const path = url.pathname.replace(/\/+$/, '')
  return REDIRECT_PATH.test(path) && !path.endsWith('/start')
}

/** Whether the payment page opens above the app, which lives on behind it and isn't told how the payment ends. */
export const isPaidAboveApp = (): boolean => isPhoneShell() || isOnIphoneHomeScreen()

/** Until the payment page has opened, Safari fetches nothing for the page behind it. */
const OPENING_MS = 3000

async function openInAppBrowser(url: string): Promise<boolean> {
  if (new URL(url).origin !== parseAddress(appConfig.payment.origin)?.origin) return false
  try {
    const { Browser } = await import('@capacitor/browser')
    await Browser.open({ url })
    return true
  } catch {
    return false
  }
}

/** The only way to a payment page; promises whether it is opening. In a browser it takes the page's place. */
export async function openPaymentUrl(address: string | null | undefined): Promise<boolean> {
  if (!isAllowedPaymentRedirect(address)) return false
  // What was checked is what opens: the page and the phone may read an oddly written address in another way.
  const { href } = new URL(address)
  if (isPhoneShell()) return openInAppBrowser(href)
  leaveForPayment(href)
  if (isOnIphoneHomeScreen()) await new Promise((done) => setTimeout(done, OPENING_MS))
  return true
}
