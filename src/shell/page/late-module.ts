import { useEffect, useEffectEvent, useState } from 'react'
import { CONNECTION_ERROR_MESSAGE } from '@/shared/api-errors'
import { toast } from '@/ui/toast'

const QUIET_MS = 1000
const PATIENCE_MS = 3000
const RETRY_MS = 10_000

/**
 * Runs when the first screen is complete: nothing has arrived for a while and the phone has nothing better to do.
 * The returned function calls it off.
 */
export function whenIdle(action: () => void, quietMs = QUIET_MS): () => void {
  let idleRequest: number | undefined
  let timer: ReturnType<typeof setTimeout>
  const run = () => {
    arrivals.disconnect()
    // Safari has no idle callbacks.
    if (window.requestIdleCallback) idleRequest = window.requestIdleCallback(action, { timeout: 3000 })
    else action()
  }
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(run, quietMs)
  }
  // A busy salon's past visits go on arriving for a long time, page by page: nothing waits for their end.
  const patienceEnd = performance.now() + PATIENCE_MS
  const arrivals = new PerformanceObserver(() => performance.now() < patienceEnd && wait())
  arrivals.observe({ type: 'resource' })
  wait()
  return () => {
    arrivals.disconnect()
    clearTimeout(timer)
    if (idleRequest !== undefined) window.cancelIdleCallback(idleRequest)
  }
}

interface LateModuleOptions {
  /** Somebody is waiting for it. */
  isWanted: boolean
  /** Ends the wait; the user was told why. */
  onFailure?: () => void
  /** Short where the next tap will want it. */
  quietMs?: number
}

/** Code that the first screen does without: fetched when the phone is idle, or as soon as it is wanted. */
export function useLateModule<Module extends object>(
  load: () => Promise<Module>,
  { isWanted, onFailure, quietMs }: LateModuleOptions,
): Module | null {
  const [module, setModule] = useState<Module | null>(null)
  const [attempt, setAttempt] = useState(0)
  const isMissing = module === null
  const request = useEffectEvent(async () => {
    try {
      setModule(await load())
    } catch {
      setTimeout(() => setAttempt((count) => count + 1), RETRY_MS)
      if (!isWanted || !onFailure) return
      toast.error(CONNECTION_ERROR_MESSAGE, { id: 'connection-error' })
      onFailure()
    }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks once more
  useEffect(() => {
    if (!isMissing) return
    if (!isWanted) return whenIdle(() => void request(), quietMs)
    void request()
  }, [isMissing, isWanted, attempt])
  return module
}
