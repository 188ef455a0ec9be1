/*
 * Takes the token from the address and picks one of several screens for it. A token accepted since
 * the app was opened leads straight on to the default path. Otherwise the token is stored as
 * pending and its preview is read, and the result, together with the state of the session, decides
 * between a dead link, a connection card, a spinner and the invitation. The order of these checks
 * matters, as several can hold at once.
 */
import { CircleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Navigate, useParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { ConnectionCard } from '@/shell/auth/ConnectionCard'
import { Button } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { pendingJoinTokenStore } from '../auth/pending-join-token'
import { useDocumentTitle } from '../page/use-document-title'
import { AUTH_ROUTES, DEFAULT_POST_AUTH_PATH } from '../places/auth-paths'
import { Invitation } from './Invitation'
import { hasAcceptedInvitation, usePersonnelJoinPreview } from './personnel-join'
import { useLeaveInvitation } from './use-leave-invitation'

/** The page behind the link that a business sends to a new member of its staff. */
export function PersonnelJoinPage() {
  // An empty token keeps the preview query disabled and ends in the dead link.
  const { token = '' } = useParams()
  useDocumentTitle()
  return (
    <main className="flex min-h-dvh flex-col bg-surface pt-(--kavendo-safe-area-top) md:bg-canvas">
      <JoinScreen key={token} token={token} />
    </main>
  )
}

function JoinScreen({ token }: { token: string }) {
  // As it was when the page opened: at the acceptance itself, the press leads on.
  const [hasJoinedBefore] = useState(() => hasAcceptedInvitation(token))
  // Replacing keeps the used link out of the history, so going back doesn't run into this redirect
  // again.
  return hasJoinedBefore ? <Navigate to={DEFAULT_POST_AUTH_PATH} replace /> : <InvitationScreen token={token} />
}

function InvitationScreen({ token }: { token: string }) {
  const { t } = useTranslation('personnel')
  const { isLoading, isDegraded, hasBootstrapConnectionIssue, retryBootstrap } = useAuth()
  const { data: preview, error, isPending, refetch } = usePersonnelJoinPreview(token)
  const [hasExpired, setHasExpired] = useState(false)
  useEffect(() => {
    if (token) pendingJoinTokenStore.set(token)
  }, [token])

  // A lost connection says nothing about the invitation.
  const isOutOfReach = !preview && isRetryableNetworkError(error)
  // The error is null while the preview is being read, so only an answer that came and wasn't a
  // network failure counts as a refusal.
  const isRefused = error !== null && !isRetryableNetworkError(error)
  // Has to come before the loading check: with an empty token the disabled query stays pending,
  // and the spinner would never end.
  if (!token || hasExpired || isRefused) {
    return <DeadLink title={t('join.invalidLink')} description={t('join.invalidLinkDescription')} />
  }
  if (isOutOfReach) return <ConnectionCard isRetrying={false} onRetry={refetch} />
  // Stands before the loading check so that the card stays and shows the retry while `isLoading`
  // is true.
  if (isDegraded || hasBootstrapConnectionIssue) {
    return <ConnectionCard isRetrying={isLoading} onRetry={retryBootstrap} />
  }
  if (isLoading || isPending) {
    return (
      <AuthPageFrame title={t('join.loadingTitle')}>
        <Spinner strokeWidth={1.75} className="size-7 self-center text-accent" />
      </AuthPageFrame>
    )
  }
  // Covers an empty answer as well as one marked invalid; the service's own words go before the
  // general text.
  if (!preview?.isValid) {
    return <DeadLink title={t('join.expiredOrInvalid')} description={preview?.error || t('join.expiredDescription')} />
  }
  return <Invitation token={token} preview={preview} onExpired={() => setHasExpired(true)} />
}

function DeadLink({ title, description }: { title: string; description: string }) {
  const { t } = useTranslation('personnel')
  const leave = useLeaveInvitation()
  return (
    <AuthPageFrame
      title={title}
      description={description}
      icon={<CircleAlert aria-hidden />}
      iconVariant="contained"
      iconColor="destructive"
    >
      <Button variant="outline" size="lg" className="w-full" onClick={() => leave(AUTH_ROUTES.signIn)}>
        {t('join.goToLogin')}
      </Button>
    </AuthPageFrame>
  )
}
