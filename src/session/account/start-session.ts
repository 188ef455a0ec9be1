import { onlineManager } from '@tanstack/react-query'
import { isLogoutPending, isSignedOut, onNextSession, subscribeTokens } from '@/shared/token-store'
import { onAnswer } from '../api-reachability'
import { supersedeBootstrap, useSessionStore } from '../session.store'
import { keepTokensFresh } from './proactive-refresh'
import { enterDegradedMode, retryBootstrap } from './session-bootstrap'
import { onAuthBroadcast } from './session-broadcast'
import { AFTER_OTHER_TAB, followSession, forceLocalSignOut, tellForOtherTab } from './sign-out'
import { onRefreshUnavailable, onSessionExpired } from './token-refresh'

function endExpiredSession(): void {
  const { isAuthenticated, isLoading } = useSessionStore.getState()
  // A late answer to somebody who has signed out already is no news.
  if (isAuthenticated || isLoading) forceLocalSignOut({ showReauthToast: !isLogoutPending() })
}

/** Who is signing in here already has nothing to end, and goes on. */
function endWithOtherTab(): void {
  const { isAuthenticated, isLoading, isDegraded } = useSessionStore.getState()
  if (isAuthenticated || isLoading || isDegraded) forceLocalSignOut(AFTER_OTHER_TAB)
}

/** The number tells at once, whatever becomes of the sign-out or the sign-in; the broadcast tells when it is done. */
function followOtherTabs(): () => void {
  const stops = [
    onNextSession(() => {
      followSession()
      if (isSignedOut()) endWithOtherTab()
      else void retryBootstrap()
    }),
    onAuthBroadcast((kind) => {
      if (kind === 'login') void retryBootstrap()
      else if (kind === 'logout') endWithOtherTab()
      else tellForOtherTab()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

/** A run that is under way needs no other. */
function retryAfterTrouble(): void {
  const { isDegraded, hasBootstrapConnectionIssue, isLoading } = useSessionStore.getState()
  if ((isDegraded || hasBootstrapConnectionIssue) && !isLoading) void retryBootstrap()
}

/** The service has answered, or has renewed another tab's tokens: it can be reached. */
function retryWithinSession(): void {
  if (!isSignedOut()) retryAfterTrouble()
}

/** Opens the session and keeps it right while the app is open. */
export function startSession(): () => void {
  const stops = [
    onRefreshUnavailable(enterDegradedMode),
    onSessionExpired(endExpiredSession),
    followOtherTabs(),
    onlineManager.subscribe((isOnline) => {
      if (isOnline) retryAfterTrouble()
    }),
    onAnswer(retryWithinSession),
    subscribeTokens(retryWithinSession),
    keepTokensFresh(),
  ]
  void retryBootstrap()
  return () => {
    supersedeBootstrap()
    for (const stop of stops) stop()
  }
}
