/*
 * Stands between the session and the page and picks a cover, a redirect or the page itself.
 * Connection trouble is looked at first, then loading; only a settled session reaches
 * getSessionRedirect, which needs no rendering and can be tested by itself. A signed-in user gets
 * the cover through PageHold, anybody else gets it bare.
 */
import type { ReactNode } from 'react'
import { Navigate, useLocation } from 'react-router'
import { type AuthContextValue, useAuth } from '@/session/account/AuthContext'
import { isAccountBlocked, needsProfileCompletion } from '@/session/account/session-state'
import { useWorkspace } from '@/session/workspace/WorkspaceContext'
import type { WorkspaceStatus } from '@/session/workspace/workspace-selection'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import { PageHold } from '../page/PageHold'
import { ConnectionCover, LoadingCover } from '../page/page-covers'
import {
  AUTH_ROUTES,
  buildCompleteProfilePath,
  buildSignInUrl,
  buildWorkspacePath,
  isBusinessOptionalPath,
} from '../places/auth-paths'

interface PageAddress {
  pathname: string
  search: string
}

/** Where somebody has to go first who may not see the page yet; null when the page may show. */
export function getSessionRedirect(
  session: Pick<AuthContextValue, 'isAuthenticated' | 'sessionNext' | 'sessionUser' | 'canAccessApp'>,
  workspaceStatus: WorkspaceStatus,
  { pathname, search }: PageAddress,
): string | null {
  const { isAuthenticated, sessionNext, sessionUser, canAccessApp } = session
  if (!isAuthenticated) return buildSignInUrl(pathname, search)
  // Comes before the check of canAccessApp: a user without a name fails that one too, and would be
  // told of an expired session instead of being asked for the name.
  if (needsProfileCompletion(sessionNext, sessionUser)) return buildCompleteProfilePath(pathname + search)
  // Goes without returnTo and reason, and before the next check, which would call a blocked
  // account's session expired.
  if (isAccountBlocked(sessionNext, sessionUser)) return AUTH_ROUTES.signIn
  if (sessionNext === SessionNext.Reauth || !canAccessApp) {
    return buildSignInUrl(pathname, search, { reason: 'session_expired' })
  }
  // 'loading' and 'failed' don't count as a lack: they give null here, and SessionGate covers the
  // page for them.
  const lacksBusiness = workspaceStatus === 'needs_selection' || workspaceStatus === 'empty'
  // Without the exception for such paths, /workspace would redirect to itself while the user is
  // choosing.
  return lacksBusiness && !isBusinessOptionalPath(pathname) ? buildWorkspacePath(pathname + search) : null
}

/** Decides from session and business whether a page shows, or what shows or comes first in its place. */
export function SessionGate({ children }: { children: ReactNode }) {
  const session = useAuth()
  const { status, refreshWorkspace } = useWorkspace()
  const location = useLocation()
  const { isAuthenticated, isLoading, isDegraded, hasBootstrapConnectionIssue, retryBootstrap } = session

  let cover: ReactNode = null
  // Asked before isLoading, so a retry keeps this cover, marked as retrying, while either flag
  // stays set.
  if (hasBootstrapConnectionIssue || isDegraded) {
    cover = <ConnectionCover onRetry={retryBootstrap} isRetrying={isLoading} />
  } else if (isLoading) {
    cover = <LoadingCover />
  } else {
    const redirect = getSessionRedirect(session, status, location)
    // With replace the barred page leaves the history, so going back doesn't run into the same
    // redirect.
    if (redirect) return <Navigate to={redirect} replace />
    if (status === 'loading') cover = <LoadingCover />
    else if (status === 'failed' && !isBusinessOptionalPath(location.pathname)) {
      cover = <ConnectionCover onRetry={refreshWorkspace} />
    }
  }
  // Whoever signs in next finds nothing of the one before.
  return isAuthenticated ? (
    <PageHold key={session.sessionUser?.id} cover={cover}>
      {children}
    </PageHold>
  ) : (
    cover
  )
}
