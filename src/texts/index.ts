import i18n, { type ParseKeys } from 'i18next'
import { initReactI18next } from 'react-i18next'
import { appConfig } from '@/shared/app-config'
import { appointments } from './appointments'
import { auth } from './auth'
import { blockedTimes } from './blockedTimes'
import { booking } from './booking'
import { business } from './business'
import { calendar } from './calendar'
import { common } from './common'
import { customers } from './customers'
import { dashboard } from './dashboard'
import { feedback } from './feedback'
import { finance } from './finance'
import { imageUpload } from './imageUpload'
import { login } from './login'
import { notificationSettings } from './notificationSettings'
import { notifications } from './notifications'
import { onboarding } from './onboarding'
import { payment } from './payment'
import { personnel } from './personnel'
import { privacy } from './privacy'
import { profile } from './profile'
import { pwa } from './pwa'
import { referral } from './referral'
import { reports } from './reports'
import { schedule } from './schedule'
import { services } from './services'
import { settings } from './settings'
import { signup } from './signup'
import { sms } from './sms'
import { smsCampaigns } from './smsCampaigns'
import { tickets } from './tickets'
import { tours } from './tours'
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
  privacy,
  notificationSettings,
  business,
  onboarding,
  workspace,
  auth,
  booking,
  blockedTimes,
  schedule,
  wallet,
  payment,
  sms,
  tours,
  referral,
  feedback,
  smsCampaigns,
  imageUpload,
}

export type Texts = typeof texts & { finance: typeof finance }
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
    resources: { fa: __SALON_FINANCE__ ? { ...texts, finance } : texts },
    initAsync: false,
    // React escapes; the host is the web address that the install prompt names.
    interpolation: { escapeValue: false, defaultVariables: { appHost: appConfig.app.origin.split('//')[1] } },
    react: { useSuspense: false },
  })
  // Persian counts 0 and 1 as "one"; the texts know only "_zero" and "_other".
  i18n.services.pluralResolver.getSuffix = () => '_other'
}

initTranslations()

export { i18n }
