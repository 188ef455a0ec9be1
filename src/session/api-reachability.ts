import type { AxiosInstance } from 'axios'
import { isHttpRequestError, isRetryableNetworkError } from '@/shared/lib/api/api-errors'

/** One lost request may be chance; from the second in a row on the service counts as unreachable. */
const REACHABILITY_FAILURE_THRESHOLD = 2

let reachable = true
let failuresInARow = 0
let answeredAt: number | undefined
const listeners = new Set<(reachable: boolean) => void>()
const answerListeners = new Set<() => void>()

export const isApiReachable = (): boolean => reachable
export const getLastAnswerTime = (): number | undefined => answeredAt

/** Calls the listener at once, and again with every change. */
export function subscribeApiReachability(listener: (reachable: boolean) => void): () => void {
  listeners.add(listener)
  listener(reachable)
  return () => listeners.delete(listener)
}

/** Calls the listener whenever the service has given what it was asked for, once the asker has it. */
export function onAnswer(listener: () => void): () => void {
  answerListeners.add(listener)
  return () => answerListeners.delete(listener)
}

function setReachable(value: boolean): void {
  if (reachable === value) return
  reachable = value
  for (const listener of listeners) listener(value)
}

function countAnswer(): void {
  answeredAt = Date.now()
  failuresInARow = 0
  setReachable(true)
}

function countFailure(): void {
  failuresInARow += 1
  if (failuresInARow >= REACHABILITY_FAILURE_THRESHOLD) setReachable(false)
}

/** Learns from every request how the service can be reached; any real answer, a refusal too, says that it can. */
export function installReachabilityTracker(httpInstance: AxiosInstance): void {
  httpInstance.interceptors.response.use(
    (response) => {
      countAnswer()
      for (const listener of answerListeners) setTimeout(listener)
      return response
    },
    (error: unknown) => {
      if (isRetryableNetworkError(error)) countFailure()
      else if (isHttpRequestError(error)) countAnswer()
      return Promise.reject(error)
    },
  )
}
