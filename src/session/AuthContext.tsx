/*
 * Opens the session when the provider mounts, keeps it in step with expiry, other tabs and the
 * connection, and hands its state and actions to components. The state lives in a store outside
 * React: the listeners set up at the start read it when an event comes and call the functions that
 * act on the session. The provider joins that state with the user's profile into one context
 * value, which `useAuth` reads.
 */
import { onlineManager } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useEffect, useMemo } from 'react'
import type { AuthTokens, UserProfile } from '@/shared/lib/api/openapi/records/account'
import { isLogoutPending } from '@/shared/token-store'
import { keepTokensFresh } from './proactive-refresh'
import { type SessionFlags, supersedeBootstrap, useSessionStore } from './session.store'
import {
  applyAuthenticatedSession,
  enterDegradedMode,
  resolveSessionState,
  retryBootstrap,
  type SessionStep,
} from './session-bootstrap'
import { onAuthBroadcast } from './session-broadcast'
import { computeCanAccessApp } from './session-state'
import { useUserProfile } from './shared-queries'
import { forceLocalSignOut, logout } from './sign-out'
import { onRefreshUnavailable, onSessionExpired } from './token-refresh'

export interface AuthContextValue extends SessionFlags {
  /** Absent until the profile is loaded. */
  user: UserProfile | null | undefined
  /**
   * Worked out from the store's session fields and not from `user`, so it does not wait for the
   * profile query.
   */
  canAccessApp: boolean
  /** Signs in with new tokens; fails when the session can't be opened with them. */
  applyAuthenticatedSession: (tokens: Partial<AuthTokens>) => Promise<void>
  logout: () => Promise<void>
  refreshUser: () => Promise<void>
  resolveSessionState: () => Promise<SessionStep>
  retryBootstrap: () => Promise<void>
}

/**
 * A session that is still loading can expire too, so `isLoading` counts as well. No toast asks for
 * a new sign-in while a logout is pending.
 */
function endExpiredSession(): void {
  const { isAuthenticated, isLoading } = useSessionStore.getState()
  // A late answer to somebody who has signed out already is no news.
  if (isAuthenticated || isLoading) forceLocalSignOut({ showReauthToast: !isLogoutPending() })
}

function followOtherTabs(): () => void {
  // Any kind other than a login is treated as a sign-out. It is not broadcast again, or the tabs
  // would echo each other's message.
  return onAuthBroadcast((kind) => {
    if (kind === 'login') void retryBootstrap()
    else forceLocalSignOut({ broadcastLogout: false, showReauthToast: false, keepTokens: true })
  })
}

function retryWhenOnline(): () => void {
  return onlineManager.subscribe((isOnline) => {
    const { isDegraded, hasBootstrapConnectionIssue } = useSessionStore.getState()
    // Coming back online is not enough: a healthy session is left alone, and only one marked by a
    // connection problem is opened again.
    if (isOnline && (isDegraded || hasBootstrapConnectionIssue)) void retryBootstrap()
  })
}

/** Opens the session and keeps it right while the app is open. */
function startSession(): () => void {
  // The listeners are attached before the bootstrap starts, so that an expiry or an unavailable
  // refresh during it is heard. Each entry is a function that ends its own subscription.
  const stops = [
    onRefreshUnavailable(enterDegradedMode),
    onSessionExpired(endExpiredSession),
    followOtherTabs(),
    retryWhenOnline(),
    keepTokensFresh(),
  ]
  void retryBootstrap()
  // The cleanup has to deal with the bootstrap as well as the listeners, since React's strict mode
  // mounts, cleans up and mounts again in development.
  return () => {
    supersedeBootstrap()
    for (const stop of stops) stop()
  }
}

const AuthSessionContext = createContext<AuthContextValue | null>(null)

export function AuthProvider({ children }: { children: ReactNode }) {
  useEffect(startSession, [])
  const session = useSessionStore()
  const { data: user, refetch } = useUserProfile()
  // Without the memo each render of the provider would make a new value and render all users of
  // the context again. The imported functions never change, so they are not among the
  // dependencies.
  const value = useMemo(
    () => ({
      ...session,
      user,
      canAccessApp: computeCanAccessApp(session.isAuthenticated, session.sessionNext, session.sessionUser),
      applyAuthenticatedSession,
      logout,
      // The result of the refetch is dropped; callers find the new profile in `user`.
      refreshUser: async () => {
        await refetch()
      },
      resolveSessionState,
      retryBootstrap,
    }),
    [session, user, refetch],
  )
  return <AuthSessionContext value={value}>{children}</AuthSessionContext>
}

export function useAuth(): AuthContextValue {
  const value = useContext(AuthSessionContext)
  // The context's default is null, so a missing provider fails here at once and callers need no
  // null check.
  if (!value) throw new Error('useAuth must be used within an AuthProvider')
  return value
}
