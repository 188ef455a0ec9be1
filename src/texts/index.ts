import i18n, { type ParseKeys } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { appConfig } from '@/shared/app-config'
import { appointments } from './appointments'
import { auth } from './auth'
import type { blockedTimes } from './blockedTimes'
import { booking } from './booking'
import { business } from './business'
import { calendar } from './calendar'
import { common } from './common'
import { customers } from './customers'
import { dashboard } from './dashboard'
import { early } from './early'
import { feedback } from './feedback'
import { finance } from './finance'
import { imageUpload } from './imageUpload'
import { login } from './login'
import { notificationSettings } from './notificationSettings'
import { notifications } from './notifications'
import { onboarding } from './onboarding'
import type { payment } from './payment'
import { personnel } from './personnel'
import type { privacy } from './privacy'
import { profile } from './profile'
import { pwa } from './pwa'
import { referral } from './referral'
import { reports } from './reports'
import { schedule } from './schedule'
import { services } from './services'
import { settings } from './settings'
import { signup } from './signup'
import { sms } from './sms'
import type { smsCampaigns } from './smsCampaigns'
import { tickets } from './tickets'
import type { tours } from './tours'
import { wallet } from './wallet'
import { workspace } from './workspace'

// The wording is agreed for more screens than the app has: a text that none of them shows is no leftover.
export const texts = {
  dashboard,
  profile,
  settings,
  reports,
  calendar,
  login,
  signup,
  common,
  customers,
  services,
  personnel,
  pwa,
  appointments,
  notifications,
  tickets,
  notificationSettings,
  business,
  onboarding,
  workspace,
  auth,
  booking,
  schedule,
  wallet,
  sms,
  referral,
  feedback,
  imageUpload,
}

/** What is seldom opened first brings its own, so that the start is light. */
interface LateTexts {
  blockedTimes: typeof blockedTimes
  finance: typeof finance
  payment: typeof payment
  privacy: typeof privacy
  smsCampaigns: typeof smsCampaigns
  tours: typeof tours
}

export type Texts = typeof texts & LateTexts
export type TextNamespace = keyof Texts

declare module 'i18next' {
  interface CustomTypeOptions {
    // The library's default namespace stays empty: a key that doesn't name its namespace must not compile.
    resources: Texts & { translation: Record<never, string> }
  }
}

/** A key of one namespace, as a table beside its screen holds it: `TextKey<'settings'>`. */
export type TextKey<N extends TextNamespace> = ParseKeys<N>

/** A key with its namespace, as route handles and menus hold it: `'dashboard:title'`. */
export type AnyTextKey = { [N in TextNamespace]: `${N}:${TextKey<N>}` }[TextNamespace]

function initTranslations() {
  i18n.use(initReactI18next).init({
    lng: 'fa',
    fallbackLng: 'fa',
    // A build without the finance desk leaves its texts out as well.
    resources: { fa: { ...texts, ...early, ...(__SALON_FINANCE__ && { finance }) } },
    initAsync: false,
    // React escapes; the host is the web address that the install prompt names.
    interpolation: { escapeValue: false, defaultVariables: { appHost: appConfig.app.origin.split('//')[1] } },
    react: { useSuspense: false },
  })
  // Persian counts 0 and 1 as "one"; the texts know only "_zero" and "_other".
  i18n.services.pluralResolver.getSuffix = () => '_other'
}

initTranslations()

/** For the texts that come with the pages or the tour that show them. */
export function addTexts<N extends keyof LateTexts>(namespace: N, added: LateTexts[N]): void {
  i18n.addResourceBundle('fa', namespace, added)
}

export { i18n }
