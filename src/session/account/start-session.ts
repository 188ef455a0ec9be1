import { onlineManager } from '@tanstack/react-query'
import { isLogoutPending } from '@/shared/token-store'
import { keepTokensFresh } from './proactive-refresh'
import { supersedeBootstrap, useSessionStore } from './session.store'
import { enterDegradedMode, retryBootstrap } from './session-bootstrap'
import { onAuthBroadcast } from './session-broadcast'
import { AFTER_OTHER_TAB, forceLocalSignOut } from './sign-out'
import { onRefreshUnavailable, onSessionExpired } from './token-refresh'

function endExpiredSession(): void {
  const { isAuthenticated, isLoading } = useSessionStore.getState()
  // A late answer to somebody who has signed out already is no news.
  if (isAuthenticated || isLoading) forceLocalSignOut({ showReauthToast: !isLogoutPending() })
}

function followOtherTabs(): () => void {
  return onAuthBroadcast((kind) => {
    if (kind === 'login') void retryBootstrap()
    else forceLocalSignOut(AFTER_OTHER_TAB)
  })
}

function retryWhenOnline(): () => void {
  return onlineManager.subscribe((isOnline) => {
    const { isDegraded, hasBootstrapConnectionIssue } = useSessionStore.getState()
    if (isOnline && (isDegraded || hasBootstrapConnectionIssue)) void retryBootstrap()
  })
}

/** Opens the session and keeps it right while the app is open. */
export function startSession(): () => void {
  const stops = [
    onRefreshUnavailable(enterDegradedMode),
    onSessionExpired(endExpiredSession),
    followOtherTabs(),
    retryWhenOnline(),
    keepTokensFresh(),
  ]
  void retryBootstrap()
  return () => {
    supersedeBootstrap()
    for (const stop of stops) stop()
  }
}
