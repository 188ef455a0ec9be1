/*
 * Tells whether and how the app can be installed here, and remembers when the invitation was put
 * off. The browser is asked anew at each call; only the moment of the last dismissal is stored.
 * Opening the sheet goes through a window event, so the strip needn't know the sheet, but a
 * request sent while nobody listens is lost.
 */
import { isOnIphoneHomeScreen } from '@/shared/device/home-screen'
import { isPhoneShell } from '@/shared/device/phone-shell'
import { DAY_MS } from '@/shared/time/time-units'

const PWA_PROMPT_DISMISSED_KEY = 'kavendo_pwa_prompt_dismissed'
const PWA_PROMPT_DISMISS_DAYS = 7
const DESKTOP_WIDTH = 768
const OPEN_REQUEST = 'kavendo:open-pwa-install'

export const STANDALONE_QUERY = '(display-mode: standalone)'
export const STRIP_QUERY = '(max-width: 767px)'

/** The phone app needs no installing from a browser. */
export const isPwaInstallAvailable = (): boolean => !isPhoneShell()

export const isRunningStandalone = (): boolean => matchMedia(STANDALONE_QUERY).matches || isOnIphoneHomeScreen()

export const shouldShowPwaInstallStrip = (): boolean =>
  isPwaInstallAvailable() && matchMedia(STRIP_QUERY).matches && !isRunningStandalone()

export type InstallDevice = 'ios' | 'android' | 'unknown'

export function detectInstallDevice(): InstallDevice {
  const agent = navigator.userAgent || navigator.vendor
  if (/iPad|iPhone|iPod/.test(agent)) return 'ios'
  return /android/i.test(agent) ? 'android' : 'unknown'
}

/**
 * Both must hold: a desktop browser in a window of 768 pixels or less doesn't count, nor does a
 * phone's agent at any width.
 */
export const isDesktopBrowser = (): boolean =>
  !/Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i.test(navigator.userAgent) &&
  window.innerWidth > DESKTOP_WIDTH

export function isPwaPromptDismissedRecently(): boolean {
  try {
    // A value that is no date parses to NaN, and NaN < 7 is false, so it counts as not dismissed.
    const dismissedAt = Date.parse(localStorage.getItem(PWA_PROMPT_DISMISSED_KEY) ?? '')
    // Days are rounded down: 6 days and 23 hours give 6 and still count as recent, 7 full days
    // don't.
    return Math.floor((Date.now() - dismissedAt) / DAY_MS) < PWA_PROMPT_DISMISS_DAYS
  } catch {
    return false
  }
}

export function markPwaPromptDismissed(): void {
  try {
    localStorage.setItem(PWA_PROMPT_DISMISSED_KEY, new Date().toISOString())
  } catch {
    // Without storage the invitation comes again at the next sign-in.
  }
}

export function openPwaInstallPrompt(): void {
  if (isPwaInstallAvailable()) window.dispatchEvent(new Event(OPEN_REQUEST))
}

export function onPwaInstallPromptRequest(listener: () => void): () => void {
  // Returns a function here as well, so that an effect can use the result as its cleanup.
  if (!isPwaInstallAvailable()) return () => {}
  window.addEventListener(OPEN_REQUEST, listener)
  return () => window.removeEventListener(OPEN_REQUEST, listener)
}

/** The browser's own installer, where it has one. It can be shown once. */
export interface BeforeInstallPromptEvent extends Event {
  prompt: () => Promise<unknown>
  userChoice: Promise<{ outcome: 'accepted' | 'dismissed' }>
}

/**
 * Lets addEventListener hand over the typed event without a cast.
 */
declare global {
  interface WindowEventMap {
    beforeinstallprompt: BeforeInstallPromptEvent
  }
}
