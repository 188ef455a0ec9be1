import { onlineManager } from '@tanstack/react-query'
import { isLogoutPending, onNextSession, subscribeTokens } from '@/shared/token-store'
import { keepTokensFresh } from './proactive-refresh'
import { supersedeBootstrap, useSessionStore } from './session.store'
import { enterDegradedMode, isSignedOut, retryBootstrap } from './session-bootstrap'
import { onAuthBroadcast } from './session-broadcast'
import { AFTER_OTHER_TAB, followSession, forceLocalSignOut } from './sign-out'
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
      else endWithOtherTab()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

const hasTrouble = () => {
  const { isDegraded, hasBootstrapConnectionIssue } = useSessionStore.getState()
  return isDegraded || hasBootstrapConnectionIssue
}

/** Once the device is online again, or the service has renewed the tokens, it can be reached. */
function retryWhenReachable(): () => void {
  const stops = [
    onlineManager.subscribe((isOnline) => {
      if (isOnline && hasTrouble()) void retryBootstrap()
    }),
    subscribeTokens(() => {
      // A run that is under way has asked for the tokens itself.
      if (hasTrouble() && !useSessionStore.getState().isLoading && !isSignedOut()) void retryBootstrap()
    }),
  ]
  return () => {
    for (const stop of stops) stop()
  }
}

/** Opens the session and keeps it right while the app is open. */
export function startSession(): () => void {
  const stops = [
    onRefreshUnavailable(enterDegradedMode),
    onSessionExpired(endExpiredSession),
    followOtherTabs(),
    retryWhenReachable(),
    keepTokensFresh(),
  ]
  void retryBootstrap()
  return () => {
    supersedeBootstrap()
    for (const stop of stops) stop()
  }
}
