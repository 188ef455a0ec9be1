import { create } from 'zustand'
import { SessionNext } from '@/shared/lib/api/openapi/enumerations'
import type { SessionUser } from '@/shared/lib/api/openapi/records/account'

export interface SessionFlags {
  /** The service is being asked who is signed in. */
  isLoading: boolean
  isAuthenticated: boolean
  /** The service was out of reach, or still has to be told of a sign-out. */
  isDegraded: boolean
  hasBootstrapConnectionIssue: boolean
  sessionNext: SessionNext
  sessionUser: SessionUser | null
}

export const SIGNED_OUT: SessionFlags = {
  isLoading: false,
  isAuthenticated: false,
  isDegraded: false,
  hasBootstrapConnectionIssue: false,
  sessionNext: SessionNext.Reauth,
  sessionUser: null,
}

/** What this tab knows of its session. Screens read it through `useAuth`. */
export const useSessionStore = create<SessionFlags>(() => ({ ...SIGNED_OUT, isLoading: true }))

/** Lets one bootstrap run at a time; a raised `epoch` tells the running one that it no longer counts. */
export const bootstrapGate = { inFlight: false, pending: false, epoch: 0 }

export function supersedeBootstrap(): void {
  bootstrapGate.epoch += 1
  bootstrapGate.inFlight = false
  bootstrapGate.pending = false
}
