/*
 * Signs in to an existing account by password and offers two ways around it: a code that signs in,
 * or a code for setting a new password. Both codes are requested through one function, which then
 * opens the code step in the matching mode. A failure of the sign-in or of either request is shown
 * under the password field. The flow store tells whether the number is registered and whether an
 * earlier code can still be used.
 */
import { useState } from 'react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { getRemainingCooldown } from '@/session/account/session-state'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { PasswordField } from '@/ui/fields/PasswordField'
import { useRefocusAfterRefusal } from '@/ui/fields/use-refocus'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { UsernameForPasswordManager } from '../credentials/UsernameForPasswordManager'
import { emitAuthAnalytics } from './auth-analytics'
import { loginWithPassword, sendOtp, sendPasswordRecoveryOtp } from './auth-api'
import { classifyAuthError, classifyPasswordError, isPasswordlessAccountError } from './auth-errors'
import { markUserAsExisting, useAuthStepNavigation, useKnownIdentifier, usePostAuthNavigation } from './auth-navigation'
import { checkWith } from './form-rules'
import { IdentifierSummary } from './IdentifierSummary'
import { SubmitButton } from './SubmitButton'

/**
 * Checks the length alone, before anything is sent: 7 characters give an error, 8 give an empty
 * object, which means no fault.
 */
const checkPassword = checkWith(({ password }: { password: string }) =>
  password.length < 8 ? { password: { type: 'invalid', message: i18n.t('auth:validation.passwordMin') } } : {},
)

/** Whether a code was sent moments ago that still signs in; one for a new password doesn't. */
const hasFreshCode = (): boolean => {
  const { otpMode, lastOtpRequestedAt, otpCooldownSeconds } = useAuthFlowStore.getState()
  // Both kinds of code share the same stored time and cooldown, so the mode has to be compared
  // too. A recovery code sent ten seconds ago must not open the login code step.
  return otpMode === 'login' && getRemainingCooldown(lastOtpRequestedAt, otpCooldownSeconds) > 0
}

export function PasswordStep() {
  const { t } = useTranslation('auth')
  const identifier = useKnownIdentifier()
  const isRegistered = useAuthFlowStore((flow) => flow.registered) === true
  const { goToStep, startOtp } = useAuthStepNavigation()
  const { continueAfterSession } = usePostAuthNavigation()
  // Holds which code is being requested and not just that one is: either request disables both
  // buttons, but only a recovery changes the text of its button.
  const [sending, setSending] = useState<'login' | 'recover' | null>(null)
  const form = useForm({ resolver: checkPassword, defaultValues: { password: '' } })
  const { isSubmitting } = form.formState
  useRefocusAfterRefusal(form, 'password')

  const sendCode = async (mode: 'login' | 'recover') => {
    setSending(mode)
    try {
      const answer = await (mode === 'login' ? sendOtp(identifier) : sendPasswordRecoveryOtp(identifier))
      if (mode === 'login') emitAuthAnalytics({ name: 'auth_otp_requested', resend: false })
      // Reached only after the service took the request. The mode must be the one the code was
      // requested for, because the code step decides by it what to do with the code.
      startOtp({ mode, identifier, cooldown: answer?.cooldown ?? 0 })
    } catch (error) {
      const classify = mode === 'login' ? classifyAuthError : classifyPasswordError
      form.setError('password', { message: classify(error) })
    } finally {
      // Frees the buttons after a failure as well.
      setSending(null)
    }
  }

  const signIn = form.handleSubmit(async ({ password }) => {
    try {
      await loginWithPassword(identifier, password)
    } catch (error) {
      const reason = classifyPasswordError(error)
      emitAuthAnalytics({ name: 'auth_login_failed', method: 'password', reason })
      form.setError('password', { message: reason })
      // An account without a password can't get in this way, so a login code is sent and the code
      // step opens. If that request fails too, its message replaces the one just set. Waiting for
      // it keeps the form submitting, so its controls stay disabled meanwhile.
      if (isPasswordlessAccountError(error)) await sendCode('login')
      return
    }
    const { kind } = continueAfterSession()
    // A user whose profile is still to be completed has signed in successfully but isn't marked as
    // existing. Other kinds report nothing.
    if (kind === 'ready') markUserAsExisting()
    if (kind === 'ready' || kind === 'complete_profile') {
      emitAuthAnalytics({ name: 'auth_login_success', method: 'password' })
    }
  })

  const switchToCode = () => {
    emitAuthAnalytics({ name: 'auth_method_selected', method: 'otp' })
    // A login code sent moments ago still serves, so the code step opens without another request.
    // No cooldown is passed, as no new one began.
    if (hasFreshCode()) startOtp({ mode: 'login', identifier })
    else void sendCode('login')
  }

  const changeNumber = () => {
    useAuthFlowStore.getState().clearRegistration()
    goToStep('phone')
  }

  // Registration that is still unknown counts as not registered here, so the screen stays empty
  // until the store holds a clear yes.
  if (!identifier || !isRegistered) return null
  const isBusy = isSubmitting || sending !== null
  return (
    <AuthPageFrame
      title={t('password.title')}
      description={t('password.subtitle')}
      showBack
      onBack={changeNumber}
      backDisabled={isSubmitting}
    >
      <form id="auth-password-form" noValidate onSubmit={signIn} className="flex flex-col gap-5">
        <IdentifierSummary identifier={identifier} onChangePhone={changeNumber} changePhoneDisabled={isSubmitting} />
        <UsernameForPasswordManager identifier={identifier} />
        <PasswordField
          control={form.control}
          name="password"
          label={t('password.passwordLabel')}
          placeholder={t('password.passwordPlaceholder')}
          disabled={isSubmitting}
          autoFocus
        />
        <SubmitButton busy={isSubmitting} label={t('password.submit')} busyLabel={t('password.submitting')} />
        <div className="grid grid-cols-2 gap-2">
          <Button type="button" variant="ghost" size="sm" disabled={isBusy} onClick={switchToCode}>
            {t('otp.switchToOtp')}
          </Button>
          <Button type="button" variant="ghost" size="sm" disabled={isBusy} onClick={() => void sendCode('recover')}>
            {sending === 'recover' ? t('password.sendingRecoveryCode') : t('password.forgotPassword')}
          </Button>
        </div>
      </form>
    </AuthPageFrame>
  )
}
