import { getApiErrorMessage, getHttpStatus } from '@/shared/lib/api/api-errors'
import { i18n } from '@/texts'

/** What a field of the sign-in says to a refused number, code or request. */
export function classifyAuthError(error: unknown): string {
  switch (getHttpStatus(error)) {
    case 401:
      return i18n.t('auth:errors.invalidCredentials')
    case 403:
      return i18n.t('auth:errors.accountBlocked')
    case 429:
      return i18n.t('auth:errors.rateLimited')
    default:
      return i18n.t('auth:errors.generic')
  }
}

const NO_PASSWORD_HINTS = ['otp', 'one-time', 'not set', 'تنظیم نشده', 'رمز عبور ندار']

/** The service has no code of its own for an account without a password; its message alone tells. */
export function isPasswordlessAccountError(error: unknown): boolean {
  const status = getHttpStatus(error)
  if (status !== 401 && status !== 404) return false
  const message = getApiErrorMessage(error, error instanceof Error ? error.message : '').toLowerCase()
  return message.includes('password') && NO_PASSWORD_HINTS.some((hint) => message.includes(hint))
}

export function classifyPasswordError(error: unknown): string {
  return isPasswordlessAccountError(error) ? i18n.t('auth:errors.passwordlessAccount') : classifyAuthError(error)
}
