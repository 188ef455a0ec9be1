declare const __APP_VERSION__: string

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
