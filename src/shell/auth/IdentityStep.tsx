/*
 * Asks for a mobile number and turns it into the next step of the sign-in. The form hook holds the
 * field, checks what was typed and hands the sanitized number to a callback of the screen. That
 * callback stores the number, asks the service whether it has an account, and then either leads on
 * to the password or sends a code and opens the code step. A failure comes back to the form as
 * text, not as an exception, and is shown at the field.
 */
import { Info, TriangleAlert } from 'lucide-react'
import { type SubmitEvent, useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import { isValidMobileNumber, sanitizePhoneNumber } from '@/shared/phone'
import { ReferralWelcomeBanner } from '@/shell/referral/ReferralWelcomeBanner'
import { i18n } from '@/texts'
import { InlineNotice } from '@/ui/InlineNotice'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { readSessionExpiredReason } from '../places/auth-paths'
import { emitAuthAnalytics } from './auth-analytics'
import { checkIdentity, sendOtp } from './auth-api'
import { classifyAuthError } from './auth-errors'
import { useAuthStepNavigation } from './auth-navigation'
import { PhoneField } from './PhoneField'
import { pendingJoinTokenStore } from './pending-join-token'
import { SubmitButton } from './SubmitButton'
import { TermsNotice } from './TermsNotice'

/**
 * Gives null for a valid number and a translated message otherwise. Spaces alone trim to an empty
 * string, so they count as a missing number and not as an invalid one.
 */
function findNumberFault(number: string): string | null {
  if (isValidMobileNumber(number)) return null
  return i18n.t(number.trim() ? 'auth:validation.phoneInvalid' : 'auth:validation.phoneRequired')
}

/** The library for forms outweighs this whole screen, whose single field does without it. */
function useNumberForm(send: (identifier: string) => Promise<string | null>) {
  // Read once, without a subscription: whoever comes back to this screen finds the number they
  // gave, and later changes in the store don't overwrite what is being typed.
  const [number, setNumber] = useState(useAuthFlowStore.getState().identifier)
  const [fault, setFault] = useState<string | null>(null)
  const [isSubmitting, setIsSubmitting] = useState(false)
  // A count and not a flag, so that the effect below runs for each refusal: going from 1 to 2
  // changes its dependency, where true to true wouldn't. Zero means that nothing was refused yet,
  // which keeps the effect from acting on the first render.
  const [refusals, setRefusals] = useState(0)
  const ref = useRef<HTMLInputElement>(null)
  // The field can't be written in while the form is at work; it gets the caret back afterwards.
  useEffect(() => {
    if (refusals > 0) ref.current?.focus()
  }, [refusals])

  const change = (typed: string) => {
    setNumber(typed)
    // Nobody is corrected while typing a number for the first time. After a refusal the message
    // follows each change and goes away once the number is valid.
    if (refusals > 0) setFault(findNumberFault(typed))
  }
  const submit = async (event: SubmitEvent) => {
    event.preventDefault()
    setFault(null)
    setIsSubmitting(true)
    // The number is sent only if the check here finds no fault. The callback has to resolve to its
    // message and not reject, or the next line wouldn't run and the field would stay disabled.
    const refusal = findNumberFault(number) ?? (await send(sanitizePhoneNumber(number)))
    setIsSubmitting(false)
    setFault(refusal)
    if (refusal) setRefusals(refusals + 1)
  }
  return { ref, number, fault, isSubmitting, change, submit }
}

function EntryBanners({ isInvited }: { isInvited: boolean }) {
  const { t } = useTranslation('auth')
  const { search } = useLocation()
  const { sessionNext } = useAuth()
  // Takes both signs: a reason left in the address shows no notice unless the session also asks
  // for a new sign-in.
  const isExpired = readSessionExpiredReason(search) !== null && sessionNext === SessionNext.Reauth
  return (
    <div className="flex flex-col gap-3 empty:hidden">
      {isExpired && <InlineNotice variant="warning" icon={<TriangleAlert />} message={t('session.reauthNotice')} />}
      {isInvited && <InlineNotice icon={<Info />} message={t('entry.joinBanner')} />}
      <ReferralWelcomeBanner />
    </div>
  )
}

/** The mobile number, which decides what comes next: the password, or a code for a new account. */
export function IdentityStep() {
  const { t } = useTranslation('auth')
  const { search } = useLocation()
  const { goToStep, startOtp } = useAuthStepNavigation()
  const isInvited = new URLSearchParams(search).has('joinToken') || pendingJoinTokenStore.get() !== null

  const proceed = async (identifier: string) => {
    const registered = await checkIdentity(identifier)
    // Has to be stored before the password step opens, since that step renders nothing unless the
    // number is known to be registered.
    useAuthFlowStore.getState().setRegistered(registered)
    emitAuthAnalytics({ name: 'auth_identity_checked', registered })
    if (registered) return goToStep('password', true)
    // An answer without data counts as no cooldown. If the request throws, startOtp isn't reached
    // and the user stays on this screen.
    const { cooldown = 0 } = (await sendOtp(identifier)) ?? {}
    emitAuthAnalytics({ name: 'auth_otp_requested', resend: false })
    startOtp({ mode: 'login', identifier, cooldown })
  }

  const { ref, number, fault, isSubmitting, change, submit } = useNumberForm(async (identifier) => {
    // Comes before the requests, so the number is kept even if they fail.
    useAuthFlowStore.getState().updateIdentifier(identifier)
    try {
      await proceed(identifier)
      return null
    } catch (error) {
      const reason = classifyAuthError(error)
      // Covers a failed identity check as well as a failed code request; both are reported under
      // the same method.
      emitAuthAnalytics({ name: 'auth_login_failed', method: 'otp', reason })
      return reason
    }
  })

  return (
    <AuthPageFrame
      title={t(isInvited ? 'entry.joinTitle' : 'entry.title')}
      description={t(isInvited ? 'entry.joinSubtitle' : 'entry.subtitle')}
      banner={<EntryBanners isInvited={isInvited} />}
    >
      <form id="auth-entry-form" noValidate onSubmit={submit} className="flex flex-col gap-5">
        <PhoneField
          ref={ref}
          name="identifier"
          label={t('entry.identifierLabel')}
          placeholder={t('entry.identifierPlaceholder')}
          value={number}
          fault={fault}
          onChange={(event) => change(event.target.value)}
          disabled={isSubmitting}
          autoFocus
        />
        <TermsNotice />
        <SubmitButton busy={isSubmitting} label={t('entry.continue')} busyLabel={t('entry.continuing')} />
      </form>
    </AuthPageFrame>
  )
}
