import { useCallback, useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import { type AuthStep, clearAuthFlowDraft, type OtpMode, saveAuthFlowDraft } from '@/session/account/session-snapshot'
import { resolveSessionRoute, type SessionRoute } from '@/session/account/session-state'
import { useSessionStore } from '@/session/session.store'
import { useWorkspaceStore } from '@/session/workspace.store'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'
import { authStepToPath, buildSignInUrl, resolvePostAuthDestination, resolveReturnTo } from '../places/auth-paths'

interface OtpStart {
  mode: OtpMode
  identifier: string
  /** Seconds; left out when the code was sent before and its time still runs. */
  cooldown?: number
}

/** Leads from one step of the sign-in to another. */
export function useAuthStepNavigation() {
  const navigate = useNavigate()
  const { search } = useLocation()

  const goToStep = useCallback(
    (step: AuthStep, replace = false) => {
      useAuthFlowStore.getState().updateStep(step)
      const flow = useAuthFlowStore.getState()
      void navigate(`${authStepToPath(step, flow.otpMode)}${search}`, { replace })
      saveAuthFlowDraft(flow)
    },
    [navigate, search],
  )

  const startOtp = useCallback(
    ({ mode, identifier, cooldown }: OtpStart) => {
      const { recordOtpRequest, startOtpFlow } = useAuthFlowStore.getState()
      if (cooldown !== undefined) recordOtpRequest(cooldown)
      startOtpFlow(mode, identifier)
      goToStep('otp')
    },
    [goToStep],
  )
  return { goToStep, startOtp }
}

/** The number being signed in. Without one (another tab has signed out) the sign-in begins anew. */
export function useKnownIdentifier(): string {
  const { goToStep } = useAuthStepNavigation()
  const identifier = useAuthFlowStore((flow) => flow.identifier)
  useEffect(() => {
    // A reload may have brought the number back since this was drawn.
    if (!identifier && !useAuthFlowStore.getState().identifier) goToStep('phone', true)
  }, [identifier, goToStep])
  return identifier
}

const setNewUser = (isNew: boolean) => jsonLocalStorage.set(STORAGE_KEYS.isNewUser, isNew)
export const markUserAsNew = () => setNewUser(true)
export const markUserAsExisting = () => setNewUser(false)

/** What follows once the session is settled. The sign-in page itself leads on whom the app is open to. */
export function usePostAuthNavigation() {
  const navigate = useNavigate()
  const { search } = useLocation()

  /** Tells what the service wants next; a session that it refuses leads back to the beginning. */
  const continueAfterSession = (): SessionRoute => {
    const { isDegraded, sessionNext, sessionUser } = useSessionStore.getState()
    if (isDegraded) return { kind: 'pending' }
    const route = resolveSessionRoute(sessionNext, sessionUser)
    if (route.kind === 'reauth' || route.kind === 'blocked') {
      const returnTo = resolveReturnTo(useAuthFlowStore.getState().returnTo, search)
      const reason = route.kind === 'reauth' ? 'session_expired' : null
      void navigate(buildSignInUrl(returnTo ?? '', '', { reason }), { replace: true })
    }
    return route
  }

  /** Leaves the sign-in for good; only the workspace pages still need to know where the user wanted to go. */
  const leaveSignIn = useCallback(
    (path: string, returnTo: string | null = null) => {
      useAuthFlowStore.getState().resetAuthFlow()
      useAuthFlowStore.setState({ returnTo })
      clearAuthFlowDraft()
      void navigate(path, { replace: true })
    },
    [navigate],
  )

  const navigateAfterAuth = useCallback(
    (businesses: BusinessSummary[], returnTo: string | null) => {
      const { currentBusinessId, selectBusinessId } = useWorkspaceStore.getState()
      const destination = resolvePostAuthDestination(businesses, currentBusinessId, returnTo)
      if (destination.selectBusinessId) selectBusinessId(destination.selectBusinessId)
      leaveSignIn(destination.path, destination.clearReturnTo ? null : returnTo)
    },
    [leaveSignIn],
  )
  return { continueAfterSession, leaveSignIn, navigateAfterAuth }
}
