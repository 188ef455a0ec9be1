import { create } from 'zustand'

/** A navigation that the router holds back until the user has answered. */
export interface PendingNavigation {
  proceed: () => void
  reset: () => void
}

interface NavigationLeaveGuard {
  /** A page holds unsaved work: leaving for another path asks first. */
  active: boolean
  pending: PendingNavigation | null
  setActive: (active: boolean) => void
  setPending: (pending: PendingNavigation | null) => void
}

/** Where a page with unsaved work and the router meet; neither knows the other. */
export const useNavigationLeaveGuard = create<NavigationLeaveGuard>((set) => ({
  active: false,
  pending: null,
  setActive: (active) => set({ active }),
  setPending: (pending) => set({ pending }),
}))

/** For a page that has just saved its work and moves on at once, before it is drawn as clean. */
export function releaseLeaveGuard(): void {
  useNavigationLeaveGuard.setState({ active: false, pending: null })
}
