/*
 * Joins the query library's online state and the API's reachability into one hook, which
 * re-renders its caller when either changes.
 */
import { onlineManager } from '@tanstack/react-query'
import { useSyncExternalStore } from 'react'
import { isApiReachable, subscribeApiReachability } from './api-reachability'

/**
 * Stands outside the hook to keep its identity: a new function on each render would subscribe
 * anew.
 */
const subscribeOnline = (onChange: () => void) => onlineManager.subscribe(onChange)
const readOnline = () => onlineManager.isOnline()

export function useConnectivity() {
  const isOnline = useSyncExternalStore(subscribeOnline, readOnline)
  const isReachable = useSyncExternalStore(subscribeApiReachability, isApiReachable)
  return {
    isOnline,
    /** The device is offline, or the service out of reach. */
    isDegradedConnectivity: !isOnline || !isReachable,
  }
}
