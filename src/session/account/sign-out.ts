import type { Mutation } from '@tanstack/react-query'
import { getHttpStatus, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import {
  beginNextSession,
  beginRevoke,
  clearLogoutPending,
  clearTokens,
  endRevoke,
  getRefreshToken,
  isLogoutPending,
  isRevokeInProgress,
  isSessionOver,
  isSignedOut,
  joinSession,
  markLogoutPending,
} from '@/shared/token-store'
import { withdrawOfferedFiles } from '@/ui/device/save-file'
import { QUIET, tellDroppedWrite } from '../error-toasts'
import { clearLocalCaches } from '../local-caches'
import { authSessionApi } from '../operations'
import { queryClient } from '../query-client'
import { SIGNED_OUT, supersedeBootstrap, useSessionStore } from '../session.store'
import { forgetUnansweredWrites } from '../writes/press-notes'
import { forgetBrokenPromise, isPromised, isWaiting } from '../writes/waiting-writes'
import { useAuthFlowStore } from './auth-flow.store'
import { broadcastAuthEvent } from './session-broadcast'
import { clearAuthFlowDraft, clearSessionSnapshot } from './session-snapshot'
import { hasWrittenSince } from './session-stamp'
import { forgetSessionToast, showSessionToast } from './session-toast'

interface SignOutOptions {
  broadcastLogout?: boolean
  showReauthToast?: boolean
  /** They belong to a newer sign-in of another tab, or are still owed to the service. */
  keepTokens?: boolean
}

/** The sign-out was another tab's work; this one only follows. */
export const AFTER_OTHER_TAB: SignOutOptions = { broadcastLogout: false, showReauthToast: false, keepTokens: true }

type RevokeOutcome = 'cleared' | 'unavailable'

/** So long the one who signs out waits for the service's word; the next one wants to sign in. */
const REVOKE_PATIENCE_MS = 2000

/** Any refusal means that there is no session to end, so it is no failure to tell of. */
export async function sendLogout(refreshToken: string): Promise<RevokeOutcome> {
  try {
    await authSessionApi.logoutAuthSession({ refreshToken }, QUIET)
    return 'cleared'
  } catch (error) {
    const status = getHttpStatus(error) ?? 0
    return status >= 400 && status < 500 && !isRetryableNetworkError(error) ? 'cleared' : 'unavailable'
  }
}

async function revokeServerSession(): Promise<RevokeOutcome> {
  const refreshToken = getRefreshToken()
  if (!refreshToken) return 'cleared'
  const outcome = await sendLogout(refreshToken)
  // Another tab may have renewed the tokens meanwhile; the session then lives on under the new ones.
  const isRenewed = isLogoutPending() && getRefreshToken() !== refreshToken
  return outcome === 'cleared' && isRenewed ? revokeServerSession() : outcome
}

/** The user counts on it, and it has not left: it waits, sleeps between two tries, or still reads what it needs. */
function isUnsent(write: Mutation): boolean {
  const { status, isPaused, failureCount, submittedAt } = write.state
  if (isPaused) return isWaiting(write)
  const isRepeated = failureCount > 0 && write.meta?.connectionToast !== false
  return status === 'pending' && (isRepeated || !hasWrittenSince(submittedAt))
}

/**
 * A write that waits, for the connection or for its next try, would go out with the next user's token. Who has pressed is
 * told now or never: later somebody else may be signed in.
 */
function dropWaitingWrites(tell: () => void = tellDroppedWrite, isLost = isUnsent): void {
  const writes = queryClient.getMutationCache()
  if (isSignedOut() && writes.getAll().some(isLost)) tell()
  // Clearing alone stops no write that sleeps between two tries, and lets a late answer put its record into the cache.
  for (const write of writes.getAll()) write.setOptions({ meta: write.meta, mutationFn: () => new Promise(() => {}) })
  writes.clear()
  forgetUnansweredWrites()
  forgetBrokenPromise()
}

/** Forgets what the user has read, has been offered and has yet to write, and ends the questions under way. */
export function forgetUserData(): void {
  // Her own sign-out drops the writes before it comes here. Any that are left tell that the service has ended the
  // session: it refuses also those on their way. She may be looking elsewhere just then, so the notice stays.
  dropWaitingWrites(
    () => tellDroppedWrite({ duration: 0 }),
    (write) => isUnsent(write) || isPromised(write),
  )
  queryClient.clear()
  withdrawOfferedFiles()
  void clearLocalCaches()
}

/** She has signed out in the tab that she looks at, which may not be this one. */
function tellWhereSheLooks(): void {
  if (document.visibilityState === 'hidden') broadcastAuthEvent('writeDropped')
  else tellDroppedWrite()
}

export function tellForOtherTab(): void {
  if (isSignedOut() && document.visibilityState !== 'hidden') tellDroppedWrite()
}

/** After a sign-out or a sign-in through another tab: what this one still had to write is no longer sent. */
export function followSession(): void {
  if (!isSessionOver()) return
  dropWaitingWrites(tellWhereSheLooks)
  joinSession()
}

function localSignOut({ broadcastLogout = true, showReauthToast = true, keepTokens = false }: SignOutOptions): void {
  if (keepTokens) joinSession()
  else {
    beginNextSession()
    clearTokens()
    clearLogoutPending()
  }
  useSessionStore.setState(SIGNED_OUT)
  useAuthFlowStore.getState().resetAuthFlow()
  clearAuthFlowDraft()
  clearSessionSnapshot()
  forgetUserData()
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

/** The service has to be told of the sign-out later; the tokens stay for that, and nothing else. */
export function enterLogoutPendingMode(): void {
  useSessionStore.setState({ ...SIGNED_OUT, isDegraded: true, hasBootstrapConnectionIssue: true })
  clearSessionSnapshot()
  // Back online, the writes that wait for a connection would be quicker than the sign-out.
  forgetUserData()
}

/** The service has heard of the sign-out after all. Whoever is signing in by now notices nothing. */
function settleLateRevoke(outcome: RevokeOutcome): void {
  if (outcome === 'unavailable' || !isLogoutPending()) return
  clearTokens()
  clearLogoutPending()
}

async function revokeAndSignOut(showReauthToast: boolean): Promise<void> {
  beginRevoke()
  try {
    const revoke = revokeServerSession()
    const patience = new Promise<'late'>((resolve) => setTimeout(resolve, REVOKE_PATIENCE_MS, 'late'))
    const outcome = await Promise.race([revoke, patience])
    if (!isLogoutPending()) localSignOut(AFTER_OTHER_TAB)
    else if (outcome === 'unavailable') enterLogoutPendingMode()
    else if (outcome === 'late') {
      // The tokens and the mark stay: should the answer never come, the next start or sign-in sends the word again.
      localSignOut({ showReauthToast, keepTokens: true })
      void revoke.then(settleLateRevoke)
    } else localSignOut({ showReauthToast })
  } finally {
    endRevoke()
  }
}

let finishing: Promise<void> | null = null

/** Carries out the pending sign-out: at the service, then here and in the other tabs. Meanwhile no token is renewed. */
export function finishLogout({ showReauthToast = false } = {}): Promise<void> {
  finishing ??= revokeAndSignOut(showReauthToast).finally(() => {
    finishing = null
  })
  return finishing
}

/** Whatever the line does, the session is over with the call: here, in the other tabs and after a reload. */
export async function logout(): Promise<void> {
  markLogoutPending()
  beginNextSession()
  supersedeBootstrap()
  dropWaitingWrites()
  void queryClient.cancelQueries()
  await finishLogout()
}
