import { useSyncExternalStore } from 'react'

function subscribe(onChange: () => void): () => void {
  window.addEventListener('online', onChange)
  window.addEventListener('offline', onChange)
  return () => {
    window.removeEventListener('online', onChange)
    window.removeEventListener('offline', onChange)
  }
}

/** What the device says of its connection; whether the service answers is the session's to know. */
export const useIsOnline = (): boolean => useSyncExternalStore(subscribe, () => navigator.onLine)
