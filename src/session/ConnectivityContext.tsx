/*
 * Two outside stores, React Query's online flag and the API reachability flag, are read as one
 * connectivity state. The provider subscribes to both and shares the result through context; the
 * hook reads that context, or the stores directly where no provider is above it.
 */
import { onlineManager } from '@tanstack/react-query'
import { createContext, type ReactNode, useContext, useMemo, useSyncExternalStore } from 'react'
import { isApiReachable, subscribeApiReachability } from './api-reachability'

export interface ConnectivityState {
  isOnline: boolean
  isApiReachable: boolean
  /** The device is offline, or the service out of reach. */
  isDegradedConnectivity: boolean
}

const describe = (isOnline: boolean, isReachable: boolean): ConnectivityState => ({
  isOnline,
  isApiReachable: isReachable,
  isDegradedConnectivity: !isOnline || !isReachable,
})

const ConnectivityContext = createContext<ConnectivityState | null>(null)

const subscribeOnline = (onChange: () => void) => onlineManager.subscribe(onChange)
const readOnline = () => onlineManager.isOnline()

export function ConnectivityProvider({ children }: { children: ReactNode }) {
  const isOnline = useSyncExternalStore(subscribeOnline, readOnline)
  const isReachable = useSyncExternalStore(subscribeApiReachability, isApiReachable)
  const state = useMemo(() => describe(isOnline, isReachable), [isOnline, isReachable])
  return <ConnectivityContext value={state}>{children}</ConnectivityContext>
}

export function useConnectivity(): ConnectivityState {
  // Without a provider this is a one-time reading: nothing subscribes, so a later change doesn't
  // render the caller again.
  return useContext(ConnectivityContext) ?? describe(readOnline(), isApiReachable())
}
