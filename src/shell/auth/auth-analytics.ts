type Method = 'otp' | 'password'

type AuthEvent =
  | { name: 'auth_identity_checked'; registered: boolean }
  | { name: 'auth_otp_requested'; resend: boolean }
  | { name: 'auth_login_failed'; method: Method; reason: string }
  | { name: 'auth_login_success' | 'auth_method_selected'; method: Method }

/** For whatever the page's host has listening; the app itself doesn't. */
export function emitAuthAnalytics(event: AuthEvent): void {
  globalThis.window?.dispatchEvent(new CustomEvent('kavendo:analytics', { detail: event }))
}
