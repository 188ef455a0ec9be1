import { onlineManager } from '@tanstack/react-query'

/** A phone calls itself online a moment before its requests get through. */
const TRIES_AFTER_MS = [0, 1000, 4000]

/** Runs `retry` when the device is online again, and twice more soon after: it looks itself whether there is need. */
export function onLineReturn(retry: () => void): () => void {
  let tries: ReturnType<typeof setTimeout>[] = []
  const callOff = () => {
    for (const later of tries) clearTimeout(later)
  }
  const unsubscribe = onlineManager.subscribe((isOnline) => {
    callOff()
    tries = isOnline ? TRIES_AFTER_MS.map((pause) => setTimeout(retry, pause)) : []
  })
  return () => {
    callOff()
    unsubscribe()
  }
}
