import '@/texts/privacy'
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

// Compared also while another field is still wrong, so that everything there is to mend shows at once.
const ALWAYS = { when: () => true }

export const changePasswordSchema = z
  .object({
    currentPassword: z.string().min(1, i18n.t('privacy:changePassword.validation.currentRequired')),
    newPassword: newPasswordSchema,
    confirmPassword: z.string().min(1, i18n.t('privacy:changePassword.validation.confirmRequired')),
  })
  .refine(({ newPassword, confirmPassword }) => newPassword === confirmPassword, {
    ...ALWAYS,
    path: ['confirmPassword'],
    error: i18n.t('privacy:changePassword.validation.passwordsMismatch'),
  })
  .refine(({ newPassword, currentPassword }) => newPassword !== currentPassword, {
    ...ALWAYS,
    path: ['newPassword'],
    error: i18n.t('privacy:changePassword.validation.sameAsOld'),
  })
