import type { AxiosInstance, InternalAxiosRequestConfig } from 'axios'
import { appConfig } from '@/shared/app-config'
import {
  getHttpStatus,
  isHttpRequestError,
  isRetryableNetworkError,
  RefreshAbortedError,
  RefreshAccessTokenMissingError,
  RefreshTokenMissingError,
  SessionBootstrapConnectionError,
  SessionRevokeInProgressError,
} from '@/shared/lib/api/api-errors'
import type { AuthTokens } from '@/shared/lib/api/openapi/records/account'
import { isRecord } from '@/shared/record'
import { clearTokens, getAccessToken, getRefreshToken, isRevokeInProgress, setTokens } from '@/shared/token-store'
import { QUIET } from '../error-toasts'
import { isNonBlankText } from '../query-helpers'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** This request has renewed the tokens once; it never does so again. */
    _retry?: boolean
    /** This request was sent again because newer tokens were there already. */
    _authRetargeted?: boolean
  }
}

export const REFRESH_TOKEN_PATH = '/v1/auth/token/refresh'
export const LOGOUT_PATH = '/v1/auth/logout'

/** Here a 401 is about a code or a password, not about the session. */
const PUBLIC_AUTH_PATHS = [
  '/v1/auth/identity/check',
  '/v1/auth/otp/request',
  '/v1/auth/otp/verify',
  '/v1/auth/password/login',
  '/v1/auth/password/otp/request',
  '/v1/auth/password/otp/verify',
  '/v1/auth/password/reset',
]

export function isPublicAuthPath(url: string): boolean {
  const [path = ''] = url.split('?')
  return PUBLIC_AUTH_PATHS.some((publicPath) => path.endsWith(publicPath))
}

function createChannel() {
  const listeners = new Set<() => void>()
  return {
    emit: () => {
      for (const listener of [...listeners]) listener()
    },
    subscribe: (listener: () => void) => {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
  }
}

/** The service could not be asked for new tokens; the old ones stay. */
export const { emit: emitRefreshUnavailable, subscribe: onRefreshUnavailable } = createChannel()
/** The service refused to renew the tokens: the session has ended. */
export const { emit: emitSessionExpired, subscribe: onSessionExpired } = createChannel()

export function isConnectionOrServerError(error: unknown): boolean {
  return isRetryableNetworkError(error) || (getHttpStatus(error) ?? 0) >= 500
}

/** Whether a failed refresh means that the session has ended. */
export function isRefreshRejected(error: unknown): boolean {
  if (isConnectionOrServerError(error)) return false
  const hasNoTokens = error instanceof RefreshTokenMissingError || error instanceof RefreshAccessTokenMissingError
  return hasNoTokens || [401, 403].includes(getHttpStatus(error) ?? 0)
}

function parseTokenPair(body: unknown): AuthTokens | null {
  if (!isRecord(body) || !isRecord(body.data)) return null
  const { accessToken, refreshToken } = body.data
  return isNonBlankText(accessToken) && isNonBlankText(refreshToken) ? { accessToken, refreshToken } : null
}

/** Whether the tokens were renewed by somebody else since `sent` was read. */
function isRenewedSince(sent: string): boolean {
  const stored = getRefreshToken()
  // Somebody has signed out, here or in a tab that tells this one: nothing has expired.
  if (stored === null) throw new SessionRevokeInProgressError()
  return stored !== sent && getAccessToken() !== null
}

/** A tab can be given the lock before it sees what the last one stored, and would send the old token again. */
const STORAGE_LAG_MS = 300
/** The longest that a running tab can need. One that the phone has frozen would keep the lock for ever. */
const LOCK_PATIENCE_MS = appConfig.api.timeout + 2 * STORAGE_LAG_MS

/** One tab at a time: the service takes each refresh token once. Older browsers do without. */
async function withRefreshLock(run: () => Promise<void>): Promise<void> {
  const locks: LockManager | undefined = globalThis.navigator?.locks
  if (!locks) return run()
  let isGiven = false
  const runWithLock = () => {
    isGiven = true
    return run()
  }
  try {
    await locks.request('kavendo.token-refresh', { signal: AbortSignal.timeout(LOCK_PATIENCE_MS) }, runWithLock)
  } catch (error) {
    if (isGiven) throw error
    // Still one at a time: the others have waited as long.
    await locks.request('kavendo.token-refresh.late', run)
  }
}

function performTokenRefresh(http: AxiosInstance): Promise<void> {
  const known = getRefreshToken()
  if (!known) return Promise.reject(new RefreshTokenMissingError())
  return new Promise((resolve, reject) => {
    withRefreshLock(async () => {
      if (isRenewedSince(known)) return resolve()
      await sendRefresh(http, known)
      resolve()
      await new Promise((done) => setTimeout(done, STORAGE_LAG_MS))
    }).catch(reject)
  })
}

async function sendRefresh(http: AxiosInstance, refreshToken: string): Promise<void> {
  let body: unknown
  try {
    body = (await http.post<unknown>(REFRESH_TOKEN_PATH, { refreshToken })).data
  } catch (error) {
    // A failure is about the token that was sent. Meanwhile another tab may have spent it, or the session is another.
    if (!isRevokeInProgress() && isRenewedSince(refreshToken)) return
    throw error
  }
  const tokens = parseTokenPair(body)
  if (isRevokeInProgress() || !getRefreshToken()) {
    // The sign-out named the token that this refresh has spent, and so left the session open at the service.
    if (tokens) http.post(LOGOUT_PATH, { refreshToken: tokens.refreshToken }, QUIET).catch(() => {})
    throw new SessionRevokeInProgressError()
  }
  if (isRenewedSince(refreshToken)) return
  if (!tokens) throw new RefreshAccessTokenMissingError()
  setTokens(tokens.accessToken, tokens.refreshToken)
}

function assertWanted(signal: AbortSignal | undefined): void {
  if (signal?.aborted) throw new RefreshAbortedError()
}

let running: Promise<void> | null = null

/**
 * Renews the tokens; callers that come while a refresh runs share it. The signal decides only what this caller is
 * told: a refresh under way is always finished, since its answer is the only copy of the new tokens.
 */
export async function refreshAccessToken(
  http: AxiosInstance,
  { signal }: { signal?: AbortSignal } = {},
): Promise<void> {
  if (isRevokeInProgress()) throw new SessionRevokeInProgressError()
  assertWanted(signal)
  running ??= performTokenRefresh(http).finally(() => {
    running = null
  })
  await running
  assertWanted(signal)
}

export type TryRefreshResult = 'skipped' | 'accepted' | 'unavailable' | 'rejected'

/** As `refreshAccessToken`, but never fails. Without `force` only a missing access token is renewed. */
export async function tryRefreshSession(
  http: AxiosInstance,
  { signal, force = false }: { signal?: AbortSignal; force?: boolean } = {},
): Promise<TryRefreshResult> {
  if (isRevokeInProgress()) return 'skipped'
  if (signal?.aborted) return 'unavailable'
  if (!force && getAccessToken()) return 'skipped'
  try {
    await refreshAccessToken(http, { signal })
    return isRevokeInProgress() ? 'unavailable' : 'accepted'
  } catch (error) {
    if (error instanceof SessionRevokeInProgressError) return 'skipped'
    if (error instanceof SessionBootstrapConnectionError) return 'unavailable'
    return isRefreshRejected(error) ? 'rejected' : 'unavailable'
  }
}

/** The failed request, when new tokens may help it. */
function getRenewableRequest(error: unknown): InternalAxiosRequestConfig | null {
  if (!isHttpRequestError(error) || getHttpStatus(error) !== 401 || isRevokeInProgress()) return null
  const { config } = error
  const url = config?.url ?? ''
  const isAboutToken = !url.includes(REFRESH_TOKEN_PATH) && !url.includes(LOGOUT_PATH) && !isPublicAuthPath(url)
  return config && isAboutToken && !config._retry ? config : null
}

function readBearerToken(request: InternalAxiosRequestConfig): string | undefined {
  return /^\s*bearer\s+(\S+)\s*$/i.exec(String(request.headers.get('Authorization') ?? ''))?.[1]
}

function reportFailedRefresh(error: unknown): void {
  if (error instanceof SessionRevokeInProgressError || isRevokeInProgress()) return
  if (isRefreshRejected(error)) {
    clearTokens()
    emitSessionExpired()
  } else {
    emitRefreshUnavailable()
  }
}

/** A request whose access token has run out is sent again with a new one, and its caller notices nothing. */
export function installRefreshInterceptor({ instance }: { instance: AxiosInstance }): void {
  const resend = (request: InternalAxiosRequestConfig, error: unknown) => {
    const token = isRevokeInProgress() ? null : getAccessToken()
    if (!token) throw error
    request.headers.set('Authorization', `Bearer ${token}`)
    return instance.request(request)
  }

  instance.interceptors.response.use(undefined, async (error: unknown) => {
    const request = getRenewableRequest(error)
    if (!request) throw error
    const sentToken = readBearerToken(request)
    const storedToken = getAccessToken()
    if (!request._authRetargeted && sentToken && storedToken && sentToken !== storedToken) {
      request._authRetargeted = true
      return resend(request, error)
    }
    request._retry = true
    await refreshAccessToken(instance).catch((refreshError: unknown) => {
      reportFailedRefresh(refreshError)
      throw refreshError
    })
    return resend(request, error)
  })
}
