import { useEffect, useEffectEvent, useState } from 'react'
import { reloadAfterRelease } from '@/shared/app-release'
import { CONNECTION_ERROR_MESSAGE } from '@/shared/lib/api/api-errors'
import { toast } from '@/ui/toasts/toast'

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
  /** Something else does its work meanwhile, so its absence is no reason to start the app anew. */
  hasStandIn?: boolean
  /** Short where the next tap will want it. */
  quietMs?: number
}

/** Code that the first screen does without: fetched when the phone is idle, or as soon as it is wanted. */
export function useLateModule<Module extends object>(
  load: () => Promise<Module>,
  { isWanted, onFailure, hasStandIn = false, quietMs }: LateModuleOptions,
): Module | null {
  const [module, setModule] = useState<Module | null>(null)
  const isMissing = module === null
  /** False when the code could not be had. */
  const request = useEffectEvent(() =>
    load().then(
      (loaded) => {
        setModule(loaded)
        return true
      },
      () => false,
    ),
  )
  const giveUp = useEffectEvent(() => {
    if (!onFailure) return
    toast.error(CONNECTION_ERROR_MESSAGE)
    onFailure()
  })
  useEffect(() => {
    if (!isMissing) return
    let isOver = false
    let retry: ReturnType<typeof setTimeout> | undefined
    const ask = async (isAwaited = false) => {
      if ((await request()) || isOver) return
      // Only the try that somebody has asked for starts the app anew: a later one would cut in on other work.
      if (isAwaited) await reloadAfterRelease()
      if (isOver) return
      retry = setTimeout(ask, RETRY_MS)
      if (isAwaited) giveUp()
    }
    const stopWaiting = isWanted ? undefined : whenIdle(() => void ask(), quietMs)
    if (isWanted) void ask(!hasStandIn)
    return () => {
      isOver = true
      clearTimeout(retry)
      stopWaiting?.()
    }
  }, [isMissing, isWanted, hasStandIn, quietMs])
  return module
}
