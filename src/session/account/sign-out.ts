import { getHttpStatus, isRetryableNetworkError } from '@/shared/api-errors'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import {
  beginRevoke,
  clearLogoutPending,
  clearTokens,
  endRevoke,
  getRefreshToken,
  isRevokeInProgress,
  markLogoutPending,
} from '@/shared/token-store'
import { clearLocalCaches } from '../local-caches'
import { authSessionApi } from '../operations'
import { queryClient } from '../query-client'
import { useAuthFlowStore } from './auth-flow.store'
import { SIGNED_OUT, supersedeBootstrap, useSessionStore } from './session.store'
import { broadcastAuthEvent } from './session-broadcast'
import { clearAuthFlowDraft, clearSessionSnapshot } from './session-snapshot'
import { forgetSessionToast, showSessionToast } from './session-toast'

interface SignOutOptions {
  broadcastLogout?: boolean
  showReauthToast?: boolean
  /** Another tab has signed out and removed the tokens; those that are stored by now belong to a newer sign-in. */
  keepTokens?: boolean
}

type RevokeOutcome = 'cleared' | 'unavailable'

/** Ends the session at the service. Any refusal means that there is none to end, so it is no failure to tell of. */
export async function revokeServerSession(): Promise<RevokeOutcome> {
  const refreshToken = getRefreshToken()
  if (!refreshToken) return 'cleared'
  try {
    await authSessionApi.logoutAuthSession({ refreshToken }, { skipErrorToast: true })
    return 'cleared'
  } catch (error) {
    const status = getHttpStatus(error) ?? 0
    return status >= 400 && status < 500 && !isRetryableNetworkError(error) ? 'cleared' : 'unavailable'
  }
}

function localSignOut({ broadcastLogout = true, showReauthToast = true, keepTokens = false }: SignOutOptions): void {
  if (!keepTokens) {
    clearTokens()
    clearLogoutPending()
  }
  useSessionStore.setState(SIGNED_OUT)
  useAuthFlowStore.getState().resetAuthFlow()
  clearAuthFlowDraft()
  clearSessionSnapshot()
  // Ends running queries and drops the writes that wait for a connection: the next user must not send them.
  queryClient.clear()
  void clearLocalCaches()
  if (showReauthToast) showSessionToast(SessionNext.Reauth)
  else forgetSessionToast()
  if (broadcastLogout) broadcastAuthEvent('logout')
}

/** The session is over: forgets it here, unless a sign-out that does so is under way. */
export function forceLocalSignOut(options: SignOutOptions = {}): void {
  if (isRevokeInProgress()) return
  beginRevoke()
  try {
    supersedeBootstrap()
    localSignOut(options)
  } finally {
    endRevoke()
  }
}

export function silentLocalSignOut(): void {
  forceLocalSignOut({ broadcastLogout: false, showReauthToast: false })
}

/** The service has to be told of the sign-out later; the tokens stay for that. */
export function enterLogoutPendingMode(): void {
  markLogoutPending()
  // Back online, the writes that wait for a connection would be quicker than the sign-out.
  queryClient.getMutationCache().clear()
  useSessionStore.setState({
    isLoading: false,
    isAuthenticated: false,
    isDegraded: true,
    hasBootstrapConnectionIssue: true,
  })
}

/** Ends the session at the service, then here and in the other tabs. Until that is done no token is renewed. */
export async function finishLogout(): Promise<void> {
  beginRevoke()
  try {
    if ((await revokeServerSession()) === 'unavailable') enterLogoutPendingMode()
    else localSignOut({ showReauthToast: false })
  } finally {
    endRevoke()
  }
}

export async function logout(): Promise<void> {
  markLogoutPending()
  supersedeBootstrap()
  void queryClient.cancelQueries()
  await finishLogout()
}
