import { MutationCache, onlineManager, QueryClient, type QueryKey } from '@tanstack/react-query'
import {
  getHttpStatus,
  isHttpRequestError,
  isNonRetryableQueryStatus,
  isRetryableNetworkError,
} from '@/shared/lib/api/api-errors'
import { REFRESH_TOKEN_PATH } from './account/token-refresh'
import { isApiReachable } from './api-reachability'
import { forgetOutage, type QUIET, tellFailure, tellLostConnection } from './error-toasts'
import { authSessionApi } from './operations'

declare module '@tanstack/react-query' {
  interface Register {
    /** Goes along with the query's request. */
    queryMeta: Partial<typeof QUIET>
    mutationMeta: {
      /** `false` says that the write's screen tells of a lost connection itself, or that nobody sees the write. */
      connectionToast?: false
      /** Tells of a 429, which would otherwise pass for a lost connection. */
      rateLimitText?: string
      /** No button was pressed for it and no toast tells that it is done, so the header does. */
      savesItself?: boolean
    }
  }
}

export const DEFAULT_STALE_TIME_MS = 600_000
export const DEFAULT_GC_TIME_MS = 600_000

const CONNECTION_RETRIES = 3
const OTHER_RETRIES = 1
const MAX_RETRY_DELAY_MS = 10_000

export function queryRetry(failureCount: number, error: unknown): boolean {
  if (isNonRetryableQueryStatus(error)) return false
  return failureCount < (isRetryableNetworkError(error) ? CONNECTION_RETRIES : OTHER_RETRIES)
}

/** A write is repeated only when a second copy of it can do no harm. */
export function mutationRetry(failureCount: number, error: unknown): boolean {
  return failureCount < CONNECTION_RETRIES && isRetryableNetworkError(error) && isSafeToRepeat(error)
}

/**
 * A POST whose answer got lost may have been carried out: repeated, it would book or pay twice. Where the renewal of the
 * tokens got lost, the write itself had been refused.
 */
function isSafeToRepeat(error: unknown): boolean {
  const request = isHttpRequestError(error) ? error.config : undefined
  if (!request) return false
  if (request.url === REFRESH_TOKEN_PATH) return true
  const mayAddTwice = request.method?.toUpperCase() === 'POST' && !request.headers.has('Idempotency-Key')
  return !mayAddTwice || getHttpStatus(error) === 429
}

/** For a write that is carried out at the press or not at all. Offline no further try holds up the word that it failed. */
export const ONLY_ONLINE = {
  networkMode: 'always',
  retry: (failureCount: number, error: Error) => onlineManager.isOnline() && mutationRetry(failureCount, error),
} as const

/** For a write that is tried once, at the press. Carried out later, it would surprise somebody who has moved on. */
export const TRIED_ONCE = { networkMode: 'always', retry: false } as const

export function queryRetryDelay(failureCount: number): number {
  return Math.min(1000 * 2 ** failureCount, MAX_RETRY_DELAY_MS)
}

const FINAL_STATUSES = [401, 402, 403, 404, 422]

/** For queries with a retry rule of their own: `limit` repeats, whatever went wrong. */
export function shouldRetryQuery(failureCount: number, error: Error, limit = 2): boolean {
  return !FINAL_STATUSES.includes(getHttpStatus(error) ?? 0) && failureCount < limit
}

export function createQueryClient(): QueryClient {
  return new QueryClient({
    mutationCache: new MutationCache({
      onMutate: forgetOutage,
      onError: (error, _variables, _result, mutation) => {
        const { connectionToast, rateLimitText } = mutation.meta ?? {}
        if (rateLimitText && getHttpStatus(error) === 429) tellFailure(error, rateLimitText)
        else if (connectionToast !== false) tellLostConnection(error)
      },
    }),
    defaultOptions: {
      queries: {
        // What its page reads afresh at each opening is also read for who comes back to a page that was left open.
        refetchOnWindowFocus: ({ observers }) => observers.some(({ options }) => options.refetchOnMount === 'always'),
        refetchOnReconnect: true,
        staleTime: DEFAULT_STALE_TIME_MS,
        gcTime: DEFAULT_GC_TIME_MS,
        retry: queryRetry,
        retryDelay: queryRetryDelay,
      },
      mutations: { networkMode: 'online', retry: mutationRetry, retryDelay: queryRetryDelay },
    },
  })
}

export const queryClient = createQueryClient()

/** For a list that is read each minute: while the service is away, what is at hand waits for the next reading. */
export const retryUntilRead = (queryKey: QueryKey) => (failureCount: number, error: Error) =>
  (isApiReachable() || queryClient.getQueryData(queryKey) === undefined) && queryRetry(failureCount, error)

/** First key parts of what a device that was offline has to read anew. */
const ONLINE_REFETCH_KEYS = ['workspace', 'appointments', 'business', 'auth', 'business-permissions']

const FIRST_PAUSE_MS = 2000
const LONGEST_PAUSE_MS = 15_000

/**
 * Any answer will do, so it is asked without a token, and a refusal renews none. Where the answer takes longer, the app
 * could not open either.
 */
const QUESTION = { secure: false, _retry: true, timeout: 10_000 }

/**
 * A phone calls itself online before its requests get through, and a router is there before its internet. What waits for
 * the connection is sent once and would be lost, so the app stays offline until the service has answered. Behind a VPN,
 * others call themselves offline though they aren't, and never take it back: the service is asked then, too. One that is
 * away for long is asked ever less often, or all phones together would keep it from getting up.
 */
function followConnection(setOnline: (isOnline: boolean) => void): () => void {
  let nextQuestion: ReturnType<typeof setTimeout> | undefined
  let pause = FIRST_PAUSE_MS
  let outages = 0
  const askLater = () => {
    clearTimeout(nextQuestion)
    nextQuestion = setTimeout(ask, pause)
    pause = Math.min(pause * 1.2, LONGEST_PAUSE_MS)
  }
  const ask = async () => {
    // One that hangs holds up no other.
    askLater()
    const outagesBefore = outages
    const answer = await authSessionApi.getAuthSessionState(QUESTION).catch((failure: unknown) => failure)
    // The line may have gone since.
    if (outages !== outagesBefore || isRetryableNetworkError(answer)) return
    clearTimeout(nextQuestion)
    setOnline(true)
  }
  const goOffline = () => {
    outages += 1
    pause = FIRST_PAUSE_MS
    askLater()
    setOnline(false)
  }
  const comeBack = () => {
    pause = FIRST_PAUSE_MS
    void ask()
  }
  if (!navigator.onLine) void ask()
  window.addEventListener('online', comeBack)
  window.addEventListener('offline', goOffline)
  return () => {
    clearTimeout(nextQuestion)
    window.removeEventListener('online', comeBack)
    window.removeEventListener('offline', goOffline)
  }
}

let isOnlineRefetchInstalled = false

/** Refreshes the cache whenever the device comes back online; the returned function ends it. */
export function installOnlineRefetch(cache: QueryClient): () => void {
  if (typeof window === 'undefined' || isOnlineRefetchInstalled) return () => {}
  isOnlineRefetchInstalled = true
  onlineManager.setEventListener(followConnection)
  // The library takes the device as online at the start.
  onlineManager.setOnline(navigator.onLine)
  const unsubscribe = onlineManager.subscribe((isOnline) => {
    if (isOnline) for (const key of ONLINE_REFETCH_KEYS) void cache.invalidateQueries({ queryKey: [key] })
  })
  return () => {
    unsubscribe()
    isOnlineRefetchInstalled = false
  }
}
