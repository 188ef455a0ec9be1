declare const __APP_VERSION__: string
/**
 * Whether the build has the finance desk. A file that holds an `import()` of finance code tests this very name:
 * behind an imported constant the build would still write the module.
 */
declare const __SALON_FINANCE__: boolean

interface ImportMetaEnv {
  readonly VITE_DEMO?: string
  readonly VITE_API_ORIGIN?: string
  readonly VITE_BOOKING_DOMAIN?: string
  readonly VITE_WEB_ORIGIN?: string
  readonly VITE_PUBLIC_SITE?: string
  readonly VITE_SUPPORT_EMAIL?: string
  readonly VITE_PAYMENT_ORIGIN?: string
  readonly VITE_PAYMENT_GATEWAY_HOSTS?: string
  readonly VITE_SHARE_HOSTS?: string
}
