/*
 * Takes the code that was sent to a number and uses it as the mode in the flow store says. For a
 * login or a phone confirmation the code goes to the service at once, and a session is opened with
 * the answer. For a recovery it is only put in the store, and the reset step sends it later.
 * Asking for another code empties the field and records the new cooldown in the store, from which
 * the countdown starts when the screen is shown again.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useMemo, useRef } from 'react'
import { Controller, useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import type { OtpMode } from '@/session/account/session-snapshot'
import { getRemainingCooldown } from '@/session/account/session-state'
import { isRefusal } from '@/shared/lib/api/api-errors'
import { z } from '@/shared/zod'
import { ReferralWelcomeBanner } from '@/shell/referral/ReferralWelcomeBanner'
import { i18n, type TextKey } from '@/texts'
import { Button } from '@/ui/Button'
import { CodeField, OTP_CODE_LENGTH } from '@/ui/fields/CodeField'
import { useRefocusAfterRefusal } from '@/ui/fields/use-refocus'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { DEFAULT_POST_AUTH_PATH, sanitizeReturnPath } from '../places/auth-paths'
import { emitAuthAnalytics } from './auth-analytics'
import { confirmVerifyPhone, sendOtp, sendPasswordRecoveryOtp, verifyOtp } from './auth-api'
import { classifyAuthError } from './auth-errors'
import {
  markUserAsExisting,
  markUserAsNew,
  useAuthStepNavigation,
  useKnownIdentifier,
  usePostAuthNavigation,
} from './auth-navigation'
import { IdentifierSummary } from './IdentifierSummary'
import { ResendCodeLink } from './ResendCodeLink'
import { SubmitButton } from './SubmitButton'

/**
 * Accepts 4 to 8 digits: "1234" passes, while "123" is too short and "12a4" fails the pattern.
 * Here \d matches only the digits 0 to 9 and not those of other scripts. The messages are looked
 * up once, as the module loads, so the texts must be ready by then.
 */
const codeSchema = z.object({
  code: z
    .string()
    .min(4, i18n.t('auth:validation.otpMin'))
    .max(8, i18n.t('auth:validation.otpMax'))
    .regex(/^\d+$/, i18n.t('auth:validation.otpDigitsOnly')),
})

/**
 * The Record type asks for an entry for each mode, so a new mode doesn't compile until it has its
 * headings.
 */
const HEADINGS: Record<OtpMode, { title: TextKey<'auth'>; subtitle: TextKey<'auth'> }> = {
  login: { title: 'otp.loginTitle', subtitle: 'otp.loginSubtitle' },
  recover: { title: 'otp.recoverTitle', subtitle: 'otp.recoverSubtitle' },
  verifyPhone: { title: 'otp.verifyPhoneTitle', subtitle: 'otp.verifyPhoneSubtitle' },
}

/** Seconds until another code may be asked for, as the last request left it. */
function useOtpCooldownRemaining(): number {
  const requestedAt = useAuthFlowStore((flow) => flow.lastOtpRequestedAt)
  const seconds = useAuthFlowStore((flow) => flow.otpCooldownSeconds)
  // Worked out again only when a request changes the stored values, not on each render. The
  // ticking is left to the link that resends the code.
  return useMemo(() => getRemainingCooldown(requestedAt, seconds), [requestedAt, seconds])
}

/** Where the code screen leads when no code is entered. */
function useWaysOut(mode: OtpMode) {
  const { goToStep } = useAuthStepNavigation()
  const navigate = useNavigate()
  return {
    leave: () => {
      const { clearRegistration, returnTo } = useAuthFlowStore.getState()
      // Keeps the registered flag, without which the password step would render nothing.
      if (mode === 'recover') return goToStep('password')
      if (mode === 'verifyPhone') {
        // The stored path goes through the sanitizer before it is used, and the default path
        // stands in when that yields nothing. The code screen's entry in the history is replaced.
        return void navigate(sanitizeReturnPath(returnTo) ?? DEFAULT_POST_AUTH_PATH, { replace: true })
      }
      // Whether there is an account was answered for the old number, so that answer is dropped
      // before another number can be given.
      clearRegistration()
      goToStep('phone')
    },
    switchToPassword: () => {
      // Only a login has a choice of method to report. In a recovery the same button just leads
      // back to the password.
      if (mode === 'login') emitAuthAnalytics({ name: 'auth_method_selected', method: 'password' })
      goToStep('password')
    },
  }
}

async function sendAnotherCode(mode: OtpMode, identifier: string): Promise<{ cooldown: number }> {
  // A recovery code comes from a request of its own. The other two modes share the ordinary code,
  // marked here as a resend.
  const answer = await (mode === 'recover' ? sendPasswordRecoveryOtp(identifier) : sendOtp(identifier, true))
  if (mode === 'login') emitAuthAnalytics({ name: 'auth_otp_requested', resend: true })
  const cooldown = answer?.cooldown ?? 0
  // Reached only when the request succeeded, so a failed one leaves the earlier cooldown in place.
  // The value is also returned, because the resend link continues its countdown from it.
  useAuthFlowStore.getState().recordOtpRequest(cooldown)
  return { cooldown }
}

function useCodeForm(mode: OtpMode, identifier: string) {
  const { goToStep } = useAuthStepNavigation()
  const { continueAfterSession } = usePostAuthNavigation()
  // A message about the last code is gone with the next one's first digit.
  const form = useForm({ resolver: zodResolver(codeSchema), defaultValues: { code: '' }, reValidateMode: 'onSubmit' })
  // A ref changes at once, while isSubmitting shows only after a render. Without it, a code that
  // submits itself on its last digit and a press of Enter right after could send the same code
  // twice.
  const isVerifying = useRef(false)
  useRefocusAfterRefusal(form, 'code')

  const verify = async (code: string) => {
    if (mode === 'recover') {
      // Nothing is checked with the service yet. A wrong code comes to light only when the new
      // password is saved, and the reset step then leads back here.
      useAuthFlowStore.getState().setResetCode(code)
      return goToStep('reset')
    }
    // Opens a session with the answer, but neither picks the next page here nor reports a login.
    if (mode === 'verifyPhone') return confirmVerifyPhone(identifier, code)
    await verifyOtp(identifier, code)
    // verifyOtp must have finished first, since it opens the session that this call continues
    // from. A result of some other kind than the two below ends without a success event.
    const { kind } = continueAfterSession()
    if (kind === 'ready') markUserAsExisting()
    else if (kind === 'complete_profile') markUserAsNew()
    else return
    emitAuthAnalytics({ name: 'auth_login_success', method: 'otp' })
  }

  const submit = form.handleSubmit(async ({ code }) => {
    try {
      await verify(code)
    } catch (error) {
      const reason = classifyAuthError(error)
      if (mode === 'login') emitAuthAnalytics({ name: 'auth_login_failed', method: 'otp', reason })
      // A refused code makes room for the right one; after any other failure the same one is tried again.
      if (isRefusal(error)) form.resetField('code')
      // Has to come after the reset, which clears the field's error along with its value.
      form.setError('code', { message: reason })
    }
  })
  const submitOnce = async () => {
    if (isVerifying.current) return
    isVerifying.current = true
    // Lifts the guard after a failure too, or no further code could be submitted.
    await submit().finally(() => {
      isVerifying.current = false
    })
  }
  return { form, submit: submitOnce }
}

/** The code that the service sent to the number: to sign in, to set a new password, or to confirm the number. */
export function OtpStep() {
  const { t } = useTranslation('auth')
  const identifier = useKnownIdentifier()
  const mode = useAuthFlowStore((flow) => flow.otpMode)
  const isRegistered = useAuthFlowStore((flow) => flow.registered) === true
  const initialCooldown = useOtpCooldownRemaining()
  const { form, submit } = useCodeForm(mode, identifier)
  const { leave, switchToPassword } = useWaysOut(mode)
  const { isSubmitting } = form.formState

  const resend = async () => {
    // Here and not after the answer: the message with the new code may come first, and be typed by then.
    form.resetField('code')
    form.setFocus('code')
    try {
      return await sendAnotherCode(mode, identifier)
    } catch (error) {
      form.setError('code', { message: classifyAuthError(error) })
      // Thrown on so that the resend link knows no code was sent and doesn't take this for a
      // success. The link swallows it at its button, as the message is already under the field.
      throw error
    }
  }

  // Stands below the hooks because React needs them to run in the same order on each render.
  if (!identifier) return null
  const { title, subtitle } = HEADINGS[mode]
  return (
    <AuthPageFrame
      title={t(title)}
      description={t(subtitle)}
      banner={mode === 'login' && <ReferralWelcomeBanner />}
      showBack={mode !== 'verifyPhone'}
      onBack={leave}
      backDisabled={isSubmitting}
    >
      <form
        id="auth-otp-form"
        noValidate
        onSubmit={(event) => {
          // submit gets no event, so the browser's own submission, which would reload the page,
          // has to be stopped here.
          event.preventDefault()
          void submit()
        }}
        className="flex flex-col gap-5"
      >
        <IdentifierSummary
          identifier={identifier}
          onChangePhone={mode === 'recover' ? undefined : leave}
          changePhoneLabel={t(mode === 'login' ? 'password.changePhone' : 'otp.changeIdentifier')}
          changePhoneDisabled={isSubmitting}
        />
        <Controller
          control={form.control}
          name="code"
          render={({ field, fieldState }) => (
            <CodeField
              ref={field.ref}
              value={field.value}
              onBlur={field.onBlur}
              label={t('otp.codeLabel')}
              labelAccessory={
                <ResendCodeLink onResend={resend} initialCooldown={initialCooldown} disabled={isSubmitting} />
              }
              disabled={isSubmitting}
              error={fieldState.error}
              onChange={(code) => {
                // Comes first because submit reads the code from the form and not from this
                // argument. The error is cleared by hand, since the form validates again only on
                // submit. A code of the usual length then sends itself; another length that the
                // schema accepts waits for the button.
                field.onChange(code)
                form.clearErrors('code')
                if (code.length === OTP_CODE_LENGTH) void submit()
              }}
            />
          )}
        />
        <SubmitButton busy={isSubmitting} label={t('otp.submit')} busyLabel={t('otp.submitting')} />
        {(mode === 'recover' || (mode === 'login' && isRegistered)) && (
          <Button type="button" variant="ghost" disabled={isSubmitting} onClick={switchToPassword}>
            {t(mode === 'recover' ? 'otp.backToPassword' : 'otp.switchToPassword')}
          </Button>
        )}
      </form>
    </AuthPageFrame>
  )
}
