/*
 * Shows an invitation to join a business, with one main action that fits the visitor: change the
 * account, accept, or sign in first. Invitation compares the visitor's phone with the invited one,
 * and InvitationActions chooses the button by the result and the session. The token runs through
 * all of it: it is sent on accepting, and it is both stored and put in the address before the
 * visitor leaves for the sign-in.
 */
import { Info, Smartphone, TriangleAlert, UserRoundPlus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useWorkspaceStore } from '@/session/workspace.store'
import { useWrite } from '@/session/writes/use-write'
import { toPersianDigits } from '@/shared/digits'
import { classifyJoinError } from '@/shared/lib/api/api-error-classifiers'
import type { PersonnelJoinPreview } from '@/shared/lib/api/openapi/records/personnel'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { toast } from '@/ui/toasts/toast'
import { pendingJoinTokenStore } from '../auth/pending-join-token'
import { AUTH_ROUTES, DEFAULT_POST_AUTH_PATH } from '../places/auth-paths'
import { useCompletePersonnelJoin } from './personnel-join'
import { useLeaveInvitation } from './use-leave-invitation'

interface InvitationProps {
  token: string
  preview: PersonnelJoinPreview
  /**
   * Called when accepting fails as 'expired'. The parent then has to show something else, since
   * this component would go on showing the same preview.
   */
  onExpired: () => void
}

export function Invitation({ token, preview, onExpired }: InvitationProps) {
  const { t } = useTranslation('personnel')
  const { user, sessionUser, isAuthenticated } = useAuth()
  // Kept in the digits it came with, because the comparison below needs them; Persian digits are
  // made only for display.
  const invitedSuffix = preview.invitedPhoneSuffix ?? ''
  // The user's phone goes before the session's, and neither is used unless somebody is signed in.
  const ownPhone = (isAuthenticated && (user?.phone || sessionUser?.phone)) || ''
  // Only the end is compared: with the suffix 1234, a phone that ends in 1234 fits and one that
  // ends in 1235 doesn't. An unknown phone raises no warning.
  const isForAnotherPhone = ownPhone !== '' && !ownPhone.endsWith(invitedSuffix)
  return (
    <AuthPageFrame
      title={preview.name || t('join.salon')}
      description={preview.owner && `${t('join.invitedBy')} ${preview.owner}`}
      icon={<UserRoundPlus aria-hidden />}
      iconVariant="contained"
      banner={
        isForAnotherPhone ? (
          <InlineNotice variant="warning" icon={<TriangleAlert />} message={t('join.phoneMismatchDescription')} />
        ) : (
          <InlineNotice icon={<Info />} message={t('join.assignmentExpectation')} />
        )
      }
    >
      {preview.message && <p className="whitespace-pre-line text-body-1 text-ink wrap-anywhere">{preview.message}</p>}
      <div className="flex flex-col gap-2 empty:hidden">
        {preview.invitedDisplayName && (
          <InvitedPerson name={preview.invitedDisplayName} phoneSuffix={toPersianDigits(invitedSuffix)} />
        )}
        {ownPhone && <SignedInNumber phone={toPersianDigits(ownPhone)} />}
      </div>
      <InvitationActions token={token} isForAnotherPhone={isForAnotherPhone} onExpired={onExpired} />
    </AuthPageFrame>
  )
}

/**
 * The suffix arrives in Persian digits, so 1234 shows as (•••۱۲۳۴). It has a left-to-right span of
 * its own, or the dots and brackets could change places within a right-to-left name.
 */
function InvitedPerson({ name, phoneSuffix }: { name: string; phoneSuffix: string }) {
  const { t } = useTranslation('personnel')
  return (
    <div className="rounded-control bg-sunken px-4 py-2.5">
      <p className="text-caption text-ink-3">{t('join.invitedAs')}</p>
      <p className="font-semibold text-body-1 text-ink wrap-anywhere">
        {name}
        {phoneSuffix && (
          <>
            {' '}
            <span dir="ltr" className="inline-block font-normal text-caption text-ink-3">
              (•••{phoneSuffix})
            </span>
          </>
        )}
      </p>
    </div>
  )
}

/**
 * Within dir="ltr" the end is the right edge, so the number reads from the left and still lines up
 * with the right-to-left caption.
 */
function SignedInNumber({ phone }: { phone: string }) {
  const { t } = useTranslation('personnel')
  return (
    <div className="rounded-control border border-line px-card py-2.5">
      <p className="flex items-center gap-1.5 text-caption text-ink-3">
        <Smartphone aria-hidden strokeWidth={1.75} className="size-4" />
        {t('join.loggedInAs')}
      </p>
      <p dir="ltr" className="text-end font-semibold text-body-1 text-ink">
        {phone}
      </p>
    </div>
  )
}

/** Accepts, and tells how it went. */
function useAcceptInvitation(token: string, onExpired: () => void) {
  const { t } = useTranslation('personnel')
  const navigate = useNavigate()
  const { send, isPending } = useWrite(useCompletePersonnelJoin())
  const accept = () =>
    void send(token, {
      success: t('join.acceptedToast'),
      failure: t('join.acceptError'),
      // The business is selected before the navigation, so the page at path opens for the joined
      // business and not for the one chosen earlier. An answer without an id leaves the selection
      // alone.
      onDone: ({ path, selectBusinessId }) => {
        if (selectBusinessId) useWorkspaceStore.getState().selectBusinessId(selectBusinessId)
        // With replace, going back doesn't return to an invitation that is already accepted.
        void navigate(path, { replace: true })
      },
      onFailed: (error) => {
        // Only 'expired' ends the invitation: the stored token goes and the parent is told. After
        // the other failures it stays on screen, so the user can change the account or try again.
        switch (classifyJoinError(error)) {
          case 'phone_mismatch':
            return toast.error(t('join.phoneMismatch'))
          case 'expired':
            pendingJoinTokenStore.remove()
            onExpired()
            return toast.error(t('join.expired'))
          default:
            return toast.error(t('join.acceptError'))
        }
      },
    })
  return { accept, isAccepting: isPending }
}

/** Through the sign-in and back to this invitation. */
function useSignInForInvitation(token: string) {
  const navigate = useNavigate()
  const { logout } = useAuth()
  const [isSwitching, setIsSwitching] = useState(false)
  // Without options the invitation stays in the history, and going back from the sign-in returns
  // to it.
  const signIn = (options?: { replace: boolean }) => {
    // Stored before the navigation, so that the token is there when the next page mounts. In the
    // address it is encoded, since a raw & or # would cut it short.
    pendingJoinTokenStore.set(token)
    void navigate(`${AUTH_ROUTES.signIn}?joinToken=${encodeURIComponent(token)}`, options)
  }
  // The sign-in waits for the logout, so it doesn't open under the old account. It replaces the
  // invitation in the history, which that account had open.
  const switchAccount = async () => {
    setIsSwitching(true)
    await logout()
    signIn({ replace: true })
  }
  return { signIn, switchAccount, isSwitching }
}

interface InvitationActionsProps {
  token: string
  isForAnotherPhone: boolean
  onExpired: () => void
}

/**
 * The order of the choices matters. An account with the wrong phone may well have access to the
 * app, so the mismatch is asked first; otherwise it would be offered an accept that can end in
 * phone_mismatch. After that canAccessApp decides between accepting at once and signing in.
 */
function InvitationActions({ token, isForAnotherPhone, onExpired }: InvitationActionsProps) {
  const { t } = useTranslation('personnel')
  const { isAuthenticated, canAccessApp } = useAuth()
  const leave = useLeaveInvitation()
  const { accept, isAccepting } = useAcceptInvitation(token, onExpired)
  const { signIn, switchAccount, isSwitching } = useSignInForInvitation(token)
  // One flag for both waits, so that nobody dismisses the invitation in the middle of an accept or
  // a logout.
  const isBusy = isAccepting || isSwitching

  const dismiss = () => {
    toast.info(t('join.dismissedToast'))
    // Whoever isn't signed in is sent to the sign-in, since the default page is meant for the time
    // after it.
    leave(isAuthenticated ? DEFAULT_POST_AUTH_PATH : AUTH_ROUTES.signIn)
  }
  return (
    <div className="flex flex-col gap-2 sm:flex-row sm:flex-wrap sm:*:grow">
      {isForAnotherPhone ? (
        <Button size="lg" loading={isBusy} onClick={() => void switchAccount()}>
          {t('join.switchAccount')}
        </Button>
      ) : canAccessApp ? (
        <Button size="lg" loading={isBusy} onClick={accept}>
          {t('join.accept')}
        </Button>
      ) : (
        // Also for an account without a name and password yet: the sign-in asks for them first.
        <Button size="lg" onClick={() => signIn()}>
          {t('join.acceptAndLogin')}
        </Button>
      )}
      <Button variant="outline" size="lg" disabled={isBusy} onClick={dismiss}>
        {t('join.dismiss')}
      </Button>
    </div>
  )
}
