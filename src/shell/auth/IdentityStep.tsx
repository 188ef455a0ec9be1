import { Info, TriangleAlert } from 'lucide-react'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import { isValidMobileNumber, normalizeMobileNumber } from '@/shared/phone'
import { ReferralWelcomeBanner } from '@/shell/referral/ReferralWelcomeBanner'
import { i18n } from '@/texts'
import { useRefocusAfterRefusal } from '@/ui/fields/use-refocus'
import { InlineNotice } from '@/ui/InlineNotice'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { readSessionExpiredReason } from '../places/auth-paths'
import { emitAuthAnalytics } from './auth-analytics'
import { checkIdentity, sendOtp } from './auth-api'
import { classifyAuthError } from './auth-errors'
import { useAuthStepNavigation } from './auth-navigation'
import { checkWith } from './form-rules'
import { PhoneField } from './PhoneField'
import { pendingJoinTokenStore } from './pending-join-token'
import { SubmitButton } from './SubmitButton'
import { TermsNotice } from './TermsNotice'

const checkNumber = checkWith(({ identifier }: { identifier: string }) => {
  if (isValidMobileNumber(identifier)) return {}
  const message = i18n.t(identifier.trim() ? 'auth:validation.phoneInvalid' : 'auth:validation.phoneRequired')
  return { identifier: { type: 'invalid', message } }
})

function EntryBanners({ isInvited }: { isInvited: boolean }) {
  const { t } = useTranslation('auth')
  const { search } = useLocation()
  const { sessionNext } = useAuth()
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
  const form = useForm({
    resolver: checkNumber,
    defaultValues: { identifier: useAuthFlowStore.getState().identifier },
  })
  const { isSubmitting } = form.formState
  useRefocusAfterRefusal(form, 'identifier')

  const proceed = async (identifier: string) => {
    const registered = await checkIdentity(identifier)
    useAuthFlowStore.getState().setRegistered(registered)
    emitAuthAnalytics({ name: 'auth_identity_checked', registered })
    if (registered) return goToStep('password', true)
    const { cooldown = 0 } = (await sendOtp(identifier)) ?? {}
    emitAuthAnalytics({ name: 'auth_otp_requested', resend: false })
    startOtp({ mode: 'login', identifier, cooldown })
  }

  const submit = form.handleSubmit(async (values) => {
    const identifier = normalizeMobileNumber(values.identifier)
    useAuthFlowStore.getState().updateIdentifier(identifier)
    try {
      await proceed(identifier)
    } catch (error) {
      const reason = classifyAuthError(error)
      emitAuthAnalytics({ name: 'auth_login_failed', method: 'otp', reason })
      form.setError('identifier', { message: reason })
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
          control={form.control}
          name="identifier"
          label={t('entry.identifierLabel')}
          placeholder={t('entry.identifierPlaceholder')}
          disabled={isSubmitting}
          autoFocus
        />
        <TermsNotice />
        <SubmitButton busy={isSubmitting} label={t('entry.continue')} busyLabel={t('entry.continuing')} />
      </form>
    </AuthPageFrame>
  )
}
