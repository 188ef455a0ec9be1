const env = import.meta.env
const pageOrigin = globalThis.location?.origin ?? ''
/** The demo salon stands behind the page's own address, whatever the settings name for a real service. */
const isDemo = env.VITE_DEMO === '1'

const list = (value = ''): string[] =>
  value
    .split(',')
    .map((item) => item.trim())
    .filter(Boolean)
const [whatsapp = 'wa.me', telegram = 't.me'] = list(env.VITE_SHARE_HOSTS)

/** What differs between deployments, fixed when the app is built. */
export const appConfig = {
  booking: {
    /** Each salon's public page is a subdomain of this domain. */
    baseUrl: env.VITE_BOOKING_DOMAIN ?? '',
  },
  api: {
    baseUrl: isDemo ? pageOrigin : (env.VITE_API_ORIGIN ?? ''),
    timeout: 30_000,
  },
  app: {
    name: 'کاوندو',
    version: __APP_VERSION__,
    origin: (!isDemo && env.VITE_WEB_ORIGIN?.replace(/\/$/, '')) || pageOrigin,
  },
  storage: {
    workspaceKey: 'kavendo_workspace',
    businessKey: 'kavendo_business',
  },
  publicSite: {
    /** Holds the terms, the privacy notice and the help page. */
    origin: env.VITE_PUBLIC_SITE?.replace(/\/$/, '') ?? '',
    supportEmail: env.VITE_SUPPORT_EMAIL ?? '',
  },
  payment: {
    /** The phone app opens payment pages of this origin only. */
    origin: env.VITE_PAYMENT_ORIGIN ?? '',
    /** The gateway's own domains: payments start at the service, never there. */
    gatewayHosts: list(env.VITE_PAYMENT_GATEWAY_HOSTS),
  },
  shareHosts: { whatsapp, telegram },
} as const
