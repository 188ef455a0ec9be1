import { useEffect, useLayoutEffect } from 'react'
import { type Location, type NavigateFunction, useLocation, useNavigate } from 'react-router'
import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import {
  clearAuthFlowDraft,
  loadAuthFlowDraft,
  type OtpMode,
  onAuthFlowDraftChange,
  saveAuthFlowDraft,
} from '@/session/account/session-snapshot'
import { isRecord } from '@/shared/record'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import {
  AUTH_ROUTES,
  AUTH_STEP_ORDER,
  authPathToStep,
  authStepToPath,
  readReturnToParam,
  resolveReturnTo,
  sanitizeReturnPath,
} from '../places/auth-paths'

interface DirectEntry {
  phone: string
  mode: OtpMode
  cooldown?: number
  returnTo: string | null
}

/** Any screen may open the code step for a number that it knows, through the state of its navigation. */
function readDirectEntry({ state, search }: Location): DirectEntry | null {
  if (!isRecord(state) || typeof state.phone !== 'string' || !state.phone) return null
  const { phone, mode, cooldown } = state
  if (mode !== 'login' && mode !== 'recover' && mode !== 'verifyPhone') return null
  return {
    phone,
    mode,
    ...(typeof cooldown === 'number' && { cooldown }),
    returnTo: resolveReturnTo(state.returnTo, search),
  }
}

function restoreProgress({ pathname, search, state }: Location): void {
  const flow = useAuthFlowStore.getState()
  const draft = loadAuthFlowDraft()
  // After a reload only the draft knows whether this is the code of a sign-in or of a forgotten password.
  const step = authPathToStep(pathname, flow.identifier ? flow.otpMode : (draft?.otpMode ?? flow.otpMode))
  if (!draft?.identifier || !step || AUTH_STEP_ORDER[step] <= AUTH_STEP_ORDER[flow.step]) return
  const returnTo =
    readReturnToParam(search) ??
    sanitizeReturnPath(draft.returnTo) ??
    sanitizeReturnPath(isRecord(state) ? state.returnTo : null)
  flow.hydrate({ ...draft, returnTo })
}

/** Makes the progress fit the address that was opened, or the address fit what is still known. */
function followAddress(location: Location, navigate: NavigateFunction): void {
  const { pathname, search } = location
  if (!authPathToStep(pathname, 'login')) return
  const startAnew = (message: string) => {
    toast.error(message, { id: 'sign-in-step' })
    void navigate(`${AUTH_ROUTES.signIn}${search}`, { replace: true })
  }

  const entry = readDirectEntry(location)
  if (entry) {
    const { recordOtpRequest, startOtpFlow } = useAuthFlowStore.getState()
    if (entry.cooldown !== undefined) recordOtpRequest(entry.cooldown)
    startOtpFlow(entry.mode, entry.phone, entry.returnTo)
    saveAuthFlowDraft(useAuthFlowStore.getState())
    // The browser keeps the state over a reload, which must not start the countdown anew.
    void navigate(`${authStepToPath('otp', entry.mode)}${search}`, { replace: true })
    return
  }

  restoreProgress(location)
  const flow = useAuthFlowStore.getState()
  const step = authPathToStep(pathname, flow.otpMode)
  const needsIdentifier = step === 'otp' || step === 'password' || step === 'reset'
  if ((needsIdentifier && !flow.identifier) || (step === 'password' && !flow.registered)) {
    flow.resetAuthFlow()
    clearAuthFlowDraft()
    startAnew(i18n.t('auth:errors.draftExpired'))
  } else if (step === 'reset' && !flow.resetCode) {
    flow.updateStep('phone')
    startAnew(i18n.t('auth:errors.resetCodeExpired'))
  } else if (step && step !== flow.step) {
    flow.updateStep(step)
  }
}

/**
 * Keeps the step of the sign-in and the address in agreement. It rests while no step is shown, above all once the user
 * is signed in: her progress is forgotten by then, and going back to the code's address would be told as an expired
 * step.
 */
export function useAuthRouteSync({ isResting }: { isResting: boolean }): void {
  const navigate = useNavigate()
  const location = useLocation()
  const step = useAuthFlowStore((flow) => flow.step)
  const otpMode = useAuthFlowStore((flow) => flow.otpMode)

  useEffect(
    () =>
      onAuthFlowDraftChange(() => {
        const draft = loadAuthFlowDraft()
        const { hydrate, resetAuthFlow } = useAuthFlowStore.getState()
        if (draft) hydrate(draft)
        else resetAuthFlow()
      }),
    [],
  )

  // Before the browser paints: a reload on the code step shows that step at once.
  useLayoutEffect(() => {
    if (!isResting) followAddress(location, navigate)
  }, [location, navigate, isResting])

  useLayoutEffect(() => {
    const flow = useAuthFlowStore.getState()
    // The address has just moved the progress on; this runs again with what it became.
    if (isResting || flow.step !== step || flow.otpMode !== otpMode) return
    if (authPathToStep(location.pathname, otpMode) !== step) return
    const path = authStepToPath(step, otpMode)
    if (path !== location.pathname) void navigate(`${path}${location.search}`, { replace: true })
    saveAuthFlowDraft(flow)
  }, [step, otpMode, location, navigate, isResting])
}
