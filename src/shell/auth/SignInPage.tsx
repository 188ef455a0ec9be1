/*
 * Decides what the sign-in shows from the session, the address and the flow store. What the
 * address brings along is kept first, then the session is gone through in a fixed order:
 * connection trouble, loading, a blocked account, access to the app, and a profile still to be
 * completed. Whoever is held by none of these gets to the router at the end, which picks the step.
 * Steps after the first are loaded lazily and fetched ahead when the browser is idle.
 */
import { useEffect, useLayoutEffect } from 'react'
import { Navigate, useLocation } from 'react-router'
import { useAuth } from '@/session/account/AuthContext'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { getAccountBlockReason, needsProfileCompletion } from '@/session/account/session-state'
import { whenIdle } from '@/shell/page/late-module'
import { lazyPage, preloadPage } from '@/shell/page/lazy-page'
import { captureReferralCode } from '@/shell/referral/pending-referral-code'
import { BootstrapScreen } from '@/ui/screens/BootstrapScreen'
import {
  AUTH_ROUTES,
  buildCompleteProfilePath,
  buildSignInUrlFromSearch,
  captureReturnTo,
  resolveReturnTo,
} from '../places/auth-paths'
import { AccountBlockedScreen } from './AccountBlockedScreen'
import { ConnectionCard } from './ConnectionCard'
import { EnterApp, EnterInvitation } from './EnterApp'
import { IdentityStep } from './IdentityStep'
import { pendingJoinTokenStore } from './pending-join-token'
import { useAuthRouteSync } from './use-auth-route-sync'

const LOADING = <BootstrapScreen state="loading" />

// Whoever gets to one of these was held up by the first screen: their code comes meanwhile.
const passwordStep = lazyPage(() => import('./PasswordStep').then((module) => module.PasswordStep), LOADING)
const codeStep = lazyPage(() => import('./OtpStep').then((module) => module.OtpStep), LOADING)
const resetStep = lazyPage(() => import('./ResetPasswordStep').then((module) => module.ResetPasswordStep), LOADING)
const profileStep = lazyPage(
  () => import('./CompleteProfileStep').then((module) => module.CompleteProfileStep),
  LOADING,
)

/**
 * A blank token trims to an empty string, which || turns into null, so it counts as missing; ??
 * would let it through.
 */
const readJoinToken = (search: string): string | null => new URLSearchParams(search).get('joinToken')?.trim() || null

/** Keeps what an address brings along until the user has signed in. */
function useEntryParams() {
  const { pathname, search } = useLocation()
  // Before the page can lead on: it must not forget the way back and then find it here again.
  useLayoutEffect(() => {
    const joinToken = readJoinToken(search)
    // Stored only when there is one, so that a later address without a token doesn't erase it.
    if (joinToken) pendingJoinTokenStore.set(joinToken)
    captureReferralCode({ pathname, search })
    captureReturnTo(search)
  }, [pathname, search])
}

/** The one page behind every step of the sign-in. */
export function SignInPage() {
  const { pathname, search } = useLocation()
  const auth = useAuth()
  const { isLoading, isAuthenticated, canAccessApp, sessionNext, sessionUser } = auth
  const hasConnectionIssue = auth.isDegraded || auth.hasBootstrapConnectionIssue
  const blockReason = getAccountBlockReason(sessionNext, sessionUser)
  // Resting covers just the cases in which a return below shows something other than a step. As a
  // hook it has to be called before those returns.
  useAuthRouteSync({ isResting: isLoading || hasConnectionIssue || canAccessApp || blockReason !== null })
  useEntryParams()

  // Comes before the loading check, so that the card stays in place and shows the retry while it
  // runs.
  if (hasConnectionIssue) return <ConnectionCard isRetrying={isLoading} onRetry={auth.retryBootstrap} />
  if (isLoading) return LOADING
  // Comes before the access check, so a block wins even if the session would let the user in.
  if (blockReason) return <AccountBlockedScreen reason={blockReason} />
  if (canAccessApp) {
    // A token in the address goes before a stored one, which may come from an earlier address.
    const joinToken = readJoinToken(search) ?? pendingJoinTokenStore.get()
    return joinToken ? <EnterInvitation token={joinToken} /> : <EnterApp />
  }

  const isOnProfile = pathname === AUTH_ROUTES.completeProfile
  // Leaves out the profile's own address, which would otherwise redirect to itself without end.
  if (isAuthenticated && !isOnProfile && needsProfileCompletion(sessionNext, sessionUser)) {
    const returnTo = resolveReturnTo(useAuthFlowStore.getState().returnTo, search)
    return <Navigate to={buildCompleteProfilePath(returnTo)} replace />
  }
  // Without a session there is no profile to complete.
  if (!isAuthenticated && isOnProfile) return <Navigate to={buildSignInUrlFromSearch(search)} replace />
  return <AuthStepRouter />
}

function AuthStepRouter() {
  const { pathname } = useLocation()
  const step = useAuthFlowStore((flow) => flow.step)
  // Whatever whenIdle returns becomes the cleanup of this effect.
  useEffect(() => whenIdle(() => [passwordStep, codeStep, resetStep, profileStep].forEach(preloadPage), 300), [])
  if (pathname === AUTH_ROUTES.completeProfile) return profileStep
  // The order matters because the step and the address can disagree. With the step at reset and
  // the address still that of the forgotten password, this line shows the reset; tested after the
  // next one, it would show the code again.
  if (step === 'reset' || pathname === AUTH_ROUTES.resetPassword) return resetStep
  if (step === 'otp' || pathname === AUTH_ROUTES.forgotPassword) return codeStep
  if (step === 'password') return passwordStep
  return <IdentityStep />
}
