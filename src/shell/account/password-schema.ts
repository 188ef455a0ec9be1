/*
 * Builds the check for a new password from a set of messages and makes one schema with the auth
 * texts. Those texts are read once, when the module loads, so a later change of language does not
 * reach them.
 */
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

interface PasswordMessages {
  minLength: string
  maxLength: string
  lowercase: string
  uppercase: string
  digit: string
}

/** What every new password has to fulfil; the form shows the first message that applies. */
export function createPasswordSchema(messages: PasswordMessages) {
  // Lengths of exactly 8 and 128 pass. The patterns match ASCII only, so ۱ does not count as a
  // digit.
  return z
    .string()
    .min(8, messages.minLength)
    .max(128, messages.maxLength)
    .regex(/[a-z]/, messages.lowercase)
    .regex(/[A-Z]/, messages.uppercase)
    .regex(/[0-9]/, messages.digit)
}

export const newPasswordSchema = createPasswordSchema({
  minLength: i18n.t('auth:validation.passwordMin'),
  maxLength: i18n.t('auth:validation.passwordMax'),
  lowercase: i18n.t('auth:validation.passwordLowercase'),
  uppercase: i18n.t('auth:validation.passwordUppercase'),
  digit: i18n.t('auth:validation.passwordDigit'),
})
