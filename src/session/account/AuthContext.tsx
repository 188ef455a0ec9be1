/*
 * Joins the session store, the profile query and the session actions into one context value. The
 * actions, all but the profile refetch, are module functions passed on as they are. They change
 * the store from outside React, which renders the provider again and so reaches the components
 * that call the hook.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react'
import type { AuthTokens, UserProfile } from '@/shared/lib/api/openapi/records/account'
import { type SessionFlags, useSessionStore } from '../session.store'
import { useUserProfile } from '../shared-queries'
import { applyAuthenticatedSession, resolveSessionState, retryBootstrap, type SessionStep } from './session-bootstrap'
import { computeCanAccessApp } from './session-state'
import { logout } from './sign-out'

export interface AuthContextValue extends SessionFlags {
  /** Absent until the profile is loaded. */
  user: UserProfile | null | undefined
  canAccessApp: boolean
  /** Signs in with new tokens; fails when the session can't be opened with them. */
  applyAuthenticatedSession: (tokens: Partial<AuthTokens>) => Promise<void>
  logout: () => Promise<void>
  refreshUser: () => Promise<void>
  resolveSessionState: () => Promise<SessionStep>
  retryBootstrap: () => Promise<void>
}

const AuthSessionContext = createContext<AuthContextValue | null>(null)

export function AuthProvider({ children }: { children: ReactNode }) {
  const session = useSessionStore()
  const { data: user, refetch } = useUserProfile()
  // The store is read without a selector, so a change to any of its fields makes a new value here.
  const value = useMemo(
    () => ({
      ...session,
      user,
      canAccessApp: computeCanAccessApp(session.isAuthenticated, session.sessionNext, session.sessionUser),
      applyAuthenticatedSession,
      logout,
      // The refetch result is dropped: a new profile reaches callers through `user`, not through
      // this promise.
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
  if (!value) throw new Error('useAuth must be used within an AuthProvider')
  return value
}
