import { useEffect, useEffectEvent, useState } from 'react'
import { CONNECTION_ERROR_MESSAGE } from '@/shared/api-errors'
import { toast } from '@/ui/toast'

/** For this long, the first screen has the whole line to itself. */
const FIRST_SCREEN_MS = 1000
const RETRY_MS = 10_000

/** Runs when the first screen is there and the phone has nothing better to do; the returned function calls it off. */
export function whenIdle(action: () => void, delay = FIRST_SCREEN_MS): () => void {
  let request: number | undefined
  const timer = setTimeout(() => {
    // Safari has no idle callbacks.
    if (window.requestIdleCallback) request = window.requestIdleCallback(action, { timeout: 3000 })
    else action()
  }, delay)
  return () => {
    clearTimeout(timer)
    if (request !== undefined) window.cancelIdleCallback(request)
  }
}

interface LateModuleOptions {
  /** Somebody is waiting for it. */
  isWanted: boolean
  /** Ends the wait; the user was told why. */
  onFailure?: () => void
}

/** Code that the first screen does without: fetched when the phone is idle, or as soon as it is wanted. */
export function useLateModule<Module extends object>(
  load: () => Promise<Module>,
  { isWanted, onFailure }: LateModuleOptions,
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
    if (!isWanted) return whenIdle(() => void request())
    void request()
  }, [isMissing, isWanted, attempt])
  return module
}
