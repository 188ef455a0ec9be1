import type { AxiosInstance, InternalAxiosRequestConfig } from 'axios'
import { isHttpRequestError, SessionOverError } from '@/shared/lib/api/api-errors'
import { getSessionNumber, isSessionOver } from '@/shared/token-store'
import { isPublicAuthPath, LOGOUT_PATH, REFRESH_TOKEN_PATH } from './token-refresh'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** The session in which the request was first sent. */
    session?: number
  }
}

/** These begin and end sessions, and see for themselves whether their answer still counts. */
const SESSION_PATHS = [REFRESH_TOKEN_PATH, LOGOUT_PATH, '/v1/auth/session']

const beginsOrEndsSession = ({ url = '' }: InternalAxiosRequestConfig): boolean =>
  isPublicAuthPath(url) || SESSION_PATHS.some((path) => url.includes(path))

const isOrphaned = (request: InternalAxiosRequestConfig): boolean =>
  isSessionOver(request.session) && !beginsOrEndsSession(request)

let lastWriteAt = 0

/**
 * Whether a write has been sent since the press: it may be the one that was pressed. If none has, the press was still
 * reading what it needs.
 */
export const hasWrittenSince = (pressedAt: number): boolean => lastWriteAt >= pressedAt

/**
 * Ends whatever a user began when somebody has signed out or in since. Nothing is sent, or sent again, with the next
 * user's token; and an answer that comes late leads to no further step.
 */
export function installSessionStamp(instance: AxiosInstance): void {
  instance.interceptors.request.use((request) => {
    request.session ??= getSessionNumber()
    if (isOrphaned(request)) throw new SessionOverError()
    if (request.method !== 'get' && !beginsOrEndsSession(request)) lastWriteAt = Date.now()
    return request
  })
  const endOrphan = (request: InternalAxiosRequestConfig) => {
    if (isOrphaned(request)) throw new SessionOverError()
  }
  instance.interceptors.response.use(
    (response) => {
      endOrphan(response.config)
      return response
    },
    (error: unknown) => {
      if (isHttpRequestError(error) && error.config) endOrphan(error.config)
      throw error
    },
  )
}
