import { CircleAlert } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { isRetryableNetworkError } from '@/shared/api-errors'
import { ConnectionCard } from '@/shell/auth/ConnectionCard'
import { Button } from '@/ui/Button'
import { Spinner } from '@/ui/Spinner'
import { AuthPageFrame } from '@/ui/screens/AuthPageFrame'
import { pendingJoinTokenStore } from '../auth/pending-join-token'
import { AUTH_ROUTES } from '../places/auth-paths'
import { Invitation } from './Invitation'
import { usePersonnelJoinPreview } from './personnel-join'
import { useLeaveInvitation } from './use-leave-invitation'

/** The page behind the link that a business sends to a new member of its staff. */
export function PersonnelJoinPage() {
  const { token = '' } = useParams()
  return (
    <main className="flex min-h-dvh flex-col bg-surface pt-(--kavendo-safe-area-top) md:bg-canvas">
      <JoinScreen key={token} token={token} />
    </main>
  )
}

function JoinScreen({ token }: { token: string }) {
  const { t } = useTranslation('personnel')
  const { isLoading, isDegraded, hasBootstrapConnectionIssue, retryBootstrap } = useAuth()
  const { data: preview, error, isPending, refetch } = usePersonnelJoinPreview(token)
  const [hasExpired, setHasExpired] = useState(false)
  useEffect(() => {
    if (token) pendingJoinTokenStore.set(token)
  }, [token])

  // A lost connection says nothing about the invitation.
  const isOutOfReach = !preview && isRetryableNetworkError(error)
  const isRefused = error !== null && !isRetryableNetworkError(error)
  if (!token || hasExpired || isRefused) {
    return <DeadLink title={t('join.invalidLink')} description={t('join.invalidLinkDescription')} />
  }
  if (isOutOfReach) return <ConnectionCard isRetrying={false} onRetry={refetch} />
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
