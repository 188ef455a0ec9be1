/*
 * Sets a new password with the code that the code step left in the flow store. Only here does that
 * code reach the service, which trades it for a reset token that the new password is then sent
 * with. A refused code leads back to the code screen, and success leads to the password step,
 * where the user signs in with the new password. Without a number or a code the screen renders
 * nothing.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { clearAuthFlowDraft } from '@/session/account/session-snapshot'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { PasswordField } from '@/ui/fields/PasswordField'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { toast } from '@/ui/toasts/toast'
import { newPasswordSchema } from '../credentials/password-schema'
import { UsernameForPasswordManager } from '../credentials/UsernameForPasswordManager'
import { confirmPasswordReset } from './auth-api'
import { classifyAuthError } from './auth-errors'
import { useAuthStepNavigation, useKnownIdentifier } from './auth-navigation'
import { IdentifierSummary } from './IdentifierSummary'
import { SubmitButton } from './SubmitButton'

/**
 * Two different passwords are a fault of the whole object; the path puts the message at the second
 * field.
 */
const resetSchema = z
  .object({
    newPassword: newPasswordSchema,
    confirmPassword: z.string().min(1, i18n.t('auth:validation.confirmPasswordRequired')),
  })
  .refine(({ newPassword, confirmPassword }) => newPassword === confirmPassword, {
    path: ['confirmPassword'],
    message: i18n.t('auth:validation.passwordMismatch'),
  })

export function ResetPasswordStep() {
  const { t } = useTranslation('auth')
  const identifier = useKnownIdentifier()
  const code = useAuthFlowStore((flow) => flow.resetCode)
  const { goToStep } = useAuthStepNavigation()
  const navigate = useNavigate()
  // Always the page before this one: the code doesn't outlive a reload. A second copy of it would hold up the phone's back.
  const backToCode = () => void navigate(-1)
  const form = useForm({
    resolver: zodResolver(resetSchema),
    defaultValues: { newPassword: '', confirmPassword: '' },
  })
  const { isSubmitting } = form.formState

  const save = form.handleSubmit(async ({ newPassword }) => {
    const { setResetCode, setRegistered } = useAuthFlowStore.getState()
    try {
      await confirmPasswordReset({ identifier, code, newPassword })
    } catch (error) {
      // Only a 401 is taken as a refused code. After another failure the user stays here with a
      // message at the first field, and the code remains in the store.
      if (getHttpStatus(error) !== 401) return form.setError('newPassword', { message: classifyAuthError(error) })
      // Drops the refused code, so that it isn't kept for another attempt. As this screen reads
      // the code from the store, it renders nothing from then on.
      setResetCode('')
      return backToCode()
    }
    toast.success(t('reset.success'))
    clearAuthFlowDraft()
    setResetCode('')
    // Must be set before the step changes. Someone who came straight to the recovery may never
    // have had the number checked, and the password step renders only for a registered one.
    setRegistered(true)
    goToStep('password', true)
  })

  if (!identifier || !code) return null
  return (
    <AuthPageFrame
      title={t('reset.title')}
      description={t('reset.subtitle')}
      showBack
      onBack={backToCode}
      backDisabled={isSubmitting}
    >
      <form id="auth-reset-form" noValidate onSubmit={save} className="flex flex-col gap-5">
        <IdentifierSummary identifier={identifier} />
        <UsernameForPasswordManager identifier={identifier} />
        <PasswordField
          control={form.control}
          name="newPassword"
          label={t('reset.newPasswordLabel')}
          placeholder={t('reset.newPasswordPlaceholder')}
          showRequirements
          autoComplete="new-password"
          disabled={isSubmitting}
          autoFocus
        />
        <PasswordField
          control={form.control}
          name="confirmPassword"
          label={t('reset.confirmPasswordLabel')}
          placeholder={t('reset.confirmPasswordPlaceholder')}
          autoComplete="new-password"
          disabled={isSubmitting}
        />
        <SubmitButton busy={isSubmitting} label={t('reset.submit')} busyLabel={t('reset.submitting')} />
        <Button type="button" variant="ghost" disabled={isSubmitting} onClick={backToCode}>
          {t('reset.backToOtp')}
        </Button>
      </form>
    </AuthPageFrame>
  )
}
