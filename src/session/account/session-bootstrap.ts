import type { QueryFilters } from '@tanstack/react-query'
import { isRetryableNetworkError, SessionBootstrapConnectionError } from '@/shared/lib/api/api-errors'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import type { AuthTokens, SessionState, SessionUser } from '@/shared/lib/api/openapi/records/account'
import {
  beginNextSession,
  clearLogoutPending,
  getAccessToken,
  getRefreshToken,
  isLogoutPending,
  isRevokeInProgress,
  isSignedOut,
  markLogoutPending,
  setAccessToken,
  setTokens,
} from '@/shared/token-store'
import { apiClient } from '../api-client'
import { forgetDroppedWrite } from '../error-toasts'
import { authSessionApi } from '../operations'
import { queryClient } from '../query-client'
import { bootstrapGate, SIGNED_OUT, useSessionStore } from '../session.store'
import {
  businessesQuery,
  businessPermissionsQuery,
  invalidateSessionQueries,
  referralQuery,
  reloadUserProfile,
  removeSessionQueries,
} from '../shared-queries'
import { useWorkspaceStore } from '../workspace.store'
import { broadcastAuthEvent } from './session-broadcast'
import { loadSessionSnapshot, saveSessionSnapshot } from './session-snapshot'
import { isSessionReady } from './session-state'
import { showSessionToast } from './session-toast'
import {
  enterLogoutPendingMode,
  finishLogout,
  followSession,
  forgetUserData,
  sendLogout,
  silentLocalSignOut,
} from './sign-out'
import { isConnectionOrServerError, tryRefreshSession } from './token-refresh'

const BOOTSTRAP_TIMEOUT_MS = 10_000

/** A run that takes longer than the limit is given up and counts as a connection issue. */
export async function withBootstrapTimeout<Result>(
  run: (signal: AbortSignal) => Promise<Result>,
  limit = BOOTSTRAP_TIMEOUT_MS,
): Promise<Result> {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new SessionBootstrapConnectionError())
      controller.abort()
    }, limit)
  })
  try {
    return await Promise.race([run(controller.signal), timeout])
  } finally {
    clearTimeout(timer)
  }
}

function isBootstrapConnectionIssue(error: unknown): boolean {
  return error instanceof SessionBootstrapConnectionError || isRetryableNetworkError(error)
}

/** What the user has to do next, as the service says. */
export interface SessionStep {
  next: SessionNext
  user: SessionUser | null
}

const SIGN_IN_AGAIN: SessionStep = { next: SessionNext.Reauth, user: null }

/** Tells whether what a waiting function waited for still matters. */
type IsLive = () => boolean

async function fetchSessionState(): Promise<SessionState> {
  const { data } = await withBootstrapTimeout((signal) => authSessionApi.getAuthSessionState({ signal, secure: true }))
  return {
    authenticated: Boolean(data?.authenticated),
    next: data?.next ?? SessionNext.Reauth,
    user: data?.user ?? null,
  }
}

async function applySessionState(answer: SessionState): Promise<SessionStep> {
  const { authenticated, next, user } = answer
  if (isRevokeInProgress()) return SIGN_IN_AGAIN
  // The answer may be older than a sign-out, of this tab or of another.
  if (isSignedOut()) {
    await settleSignOut()
    return SIGN_IN_AGAIN
  }
  if (!authenticated || next === SessionNext.Reauth) {
    // The tokens are good, but the service wants a new sign-in: the old session goes first.
    markLogoutPending()
    await finishLogout({ showReauthToast: true })
    return SIGN_IN_AGAIN
  }
  // Somebody else has signed in through another tab, and this one never heard of a sign-out.
  const lastUser = useSessionStore.getState().sessionUser
  if (lastUser && user && lastUser.id !== user.id) forgetUserData()
  useSessionStore.setState({
    isAuthenticated: true,
    isDegraded: false,
    hasBootstrapConnectionIssue: false,
    sessionNext: next,
    sessionUser: user,
  })
  forgetDroppedWrite()
  saveSessionSnapshot(answer)
  showSessionToast(next)
  return { next, user }
}

/** For a mere visitor nothing is reset: a sign-in that has begun goes on, also when its page was loaded anew. */
async function settleSignOut(): Promise<void> {
  if (isLogoutPending()) await finishLogout()
  else if (useSessionStore.getState().isAuthenticated) silentLocalSignOut()
  else useSessionStore.setState(SIGNED_OUT)
}

/** Keeps the tokens and what is known of the user until the service can be asked again. */
export function enterDegradedMode(): void {
  if (isLogoutPending()) {
    enterLogoutPendingMode()
    return
  }
  const snapshot = loadSessionSnapshot()
  useSessionStore.setState(({ isAuthenticated }) => ({
    ...(snapshot && { sessionNext: snapshot.next, sessionUser: snapshot.user }),
    isAuthenticated: isAuthenticated || getAccessToken() !== null,
    isDegraded: true,
    hasBootstrapConnectionIssue: true,
  }))
}

/** What this page has read since the run began is as new as the session itself, and isn't read twice. */
async function afterSessionResolved(next: SessionNext, startedAt: number): Promise<void> {
  if (!isSessionReady(next)) {
    removeSessionQueries(queryClient)
    return
  }
  void invalidateSessionQueries(queryClient, startedAt)
  void queryClient.prefetchQuery(referralQuery)
  await reloadUserProfile(queryClient, startedAt)
}

/** Who has a business open was let in before: what every page of it needs is asked for along with the session. */
function prefetchWorkspace(): void {
  const { currentBusinessId } = useWorkspaceStore.getState()
  if (!currentBusinessId) return
  void queryClient.prefetchQuery(businessesQuery)
  void queryClient.prefetchQuery(businessPermissionsQuery(currentBusinessId))
}

/** The page behind the connection screen could read nothing either; one retry shall do for both. */
function refetchFailedQueries(): void {
  const failed: QueryFilters = { type: 'active', predicate: ({ state }) => state.status === 'error' }
  void queryClient.refetchQueries(failed, { cancelRefetch: false })
}

const renewTokens = (force = false) =>
  withBootstrapTimeout((signal) => tryRefreshSession(apiClient.instance, { signal, force }))

async function openSession(isLive: IsLive, startedAt: number): Promise<void> {
  prefetchWorkspace()
  const token = getAccessToken()
  let answer = await fetchSessionState()
  if (!isLive()) return
  // A service may say so of a session whose access token has merely run out.
  if (!answer.authenticated) {
    const refresh = getAccessToken() === token ? await renewTokens(true) : 'accepted'
    if (!isLive()) return
    if (refresh === 'unavailable') return enterDegradedMode()
    if (refresh === 'accepted') answer = await fetchSessionState()
    if (!isLive()) return
  }
  const wasDegraded = useSessionStore.getState().isDegraded
  const { next } = await applySessionState(answer)
  if (!isLive() || isLogoutPending()) return
  if (wasDegraded && isSessionReady(next)) refetchFailedQueries()
  await afterSessionResolved(next, startedAt)
}

async function settleSession(isLive: IsLive, startedAt: number): Promise<void> {
  followSession()
  if (isSignedOut()) return settleSignOut()
  useSessionStore.setState({ hasBootstrapConnectionIssue: false })
  if (!getAccessToken()) {
    const refresh = await renewTokens()
    if (!isLive()) return
    if (refresh === 'unavailable') return enterDegradedMode()
    if (refresh === 'rejected' || !getAccessToken()) return silentLocalSignOut()
  }
  await openSession(isLive, startedAt)
}

/** A refusal may come from a token that is no longer good: one new token and one more try decide. */
async function recoverSession(error: unknown, isLive: IsLive, startedAt: number): Promise<void> {
  if (isBootstrapConnectionIssue(error) || isConnectionOrServerError(error)) return enterDegradedMode()
  if (getAccessToken()) {
    try {
      const refresh = await renewTokens(true)
      if (!isLive()) return
      if (refresh === 'unavailable') return enterDegradedMode()
      if (refresh === 'accepted' && getAccessToken()) return await openSession(isLive, startedAt)
    } catch (secondError) {
      if (!isLive()) return
      if (isBootstrapConnectionIssue(secondError)) return enterDegradedMode()
    }
  }
  silentLocalSignOut()
}

async function runBootstrap(): Promise<void> {
  bootstrapGate.inFlight = true
  bootstrapGate.epoch += 1
  const { epoch } = bootstrapGate
  const startedAt = Date.now()
  const isLive = () => bootstrapGate.epoch === epoch && !isRevokeInProgress()
  useSessionStore.setState({ isLoading: true })
  try {
    await settleSession(isLive, startedAt)
  } catch (error) {
    if (isLive()) await recoverSession(error, isLive, startedAt)
  } finally {
    // A run that another one has taken over from leaves the end to that one.
    if (bootstrapGate.epoch === epoch || !bootstrapGate.inFlight) {
      bootstrapGate.inFlight = false
      useSessionStore.setState({ isLoading: false })
    }
  }
}

/** Asks the service who is signed in. However often it is called during a run, one more run follows. */
export async function retryBootstrap(): Promise<void> {
  if (bootstrapGate.inFlight) {
    bootstrapGate.pending = true
    return
  }
  do {
    if (isRevokeInProgress()) return
    bootstrapGate.pending = false
    await runBootstrap()
  } while (bootstrapGate.pending && !bootstrapGate.inFlight)
}

export async function resolveSessionState(): Promise<SessionStep> {
  return applySessionState(await fetchSessionState())
}

/** False when there is nothing to store. */
function applyTokens({ accessToken, refreshToken }: Partial<AuthTokens>): boolean {
  if (!accessToken) return false
  const owed = isLogoutPending() && getRefreshToken()
  if (owed) void sendLogout(owed)
  clearLogoutPending()
  beginNextSession()
  if (refreshToken) setTokens(accessToken, refreshToken)
  else setAccessToken(accessToken)
  return true
}

/** Signs in with the tokens that the sign-in screens were given. A failure on the way is the caller's to tell. */
export async function applyAuthenticatedSession(tokens: Partial<AuthTokens>): Promise<void> {
  if (!applyTokens(tokens)) return
  const startedAt = Date.now()
  const { next } = await resolveSessionState()
  if (!isSessionReady(next)) return invalidateSessionQueries(queryClient, startedAt)
  await afterSessionResolved(next, startedAt)
  broadcastAuthEvent('login')
}
