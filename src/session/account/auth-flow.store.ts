/*
 * Keeps the progress of a sign-in in memory, from the identifier to the wait before another code.
 * A saved draft can be loaded back into it, always with an empty recovery code. The wait is held
 * as a starting moment and a length, so what is left of it can be worked out later.
 */
import { create } from 'zustand'
import type { AuthFlowDraft, AuthStep, OtpMode } from './session-snapshot'

interface AuthFlowState extends AuthFlowDraft {
  /** The recovery code, until the new password is saved; written nowhere. */
  resetCode: string
}

interface AuthFlowStore extends AuthFlowState {
  updateIdentifier: (identifier: string) => void
  setRegistered: (registered: boolean) => void
  clearRegistration: () => void
  recordOtpRequest: (cooldownSeconds: number) => void
  updateStep: (step: AuthStep) => void
  startOtpFlow: (otpMode: OtpMode, identifier: string, returnTo?: string | null) => void
  setResetCode: (resetCode: string) => void
  hydrate: (draft: AuthFlowDraft) => void
  resetAuthFlow: () => void
}

const START: AuthFlowState = {
  step: 'phone',
  identifier: '',
  registered: null,
  otpMode: 'login',
  returnTo: null,
  lastOtpRequestedAt: 0,
  otpCooldownSeconds: 0,
  resetCode: '',
}

/** What the steps of a sign-in share. */
export const useAuthFlowStore = create<AuthFlowStore>((set) => ({
  ...START,
  // Returning the same state object means no update, so retyping the same identifier keeps a
  // running wait.
  updateIdentifier: (identifier) =>
    set((flow) =>
      identifier === flow.identifier
        ? flow
        : { identifier, registered: null, lastOtpRequestedAt: 0, otpCooldownSeconds: 0 },
    ),
  setRegistered: (registered) => set({ registered }),
  clearRegistration: () => set({ registered: null }),
  recordOtpRequest: (seconds) => set({ lastOtpRequestedAt: Date.now(), otpCooldownSeconds: Math.max(0, seconds) }),
  updateStep: (step) => set({ step }),
  // Leaving `returnTo` out keeps the earlier target, while null clears it.
  startOtpFlow: (otpMode, identifier, returnTo) =>
    set({ step: 'otp', otpMode, identifier, resetCode: '', ...(returnTo !== undefined && { returnTo }) }),
  setResetCode: (resetCode) => set({ resetCode }),
  hydrate: (draft) => set({ ...draft, resetCode: '' }),
  // `set` merges, so the actions survive, and only fields named in START are reset.
  resetAuthFlow: () => set(START),
}))
