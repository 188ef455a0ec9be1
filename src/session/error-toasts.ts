import type { AxiosError } from 'axios'
import {
  CONNECTION_ERROR_MESSAGE,
  getErrorToastText,
  getHttpStatus,
  isHttpRequestError,
  isOutcomeUnknown,
  isRetryableNetworkError,
  SessionOverError,
  SessionRevokeInProgressError,
} from '@/shared/lib/api/api-errors'
import type { HttpClient } from '@/shared/lib/api/openapi/http-client'
import { i18n } from '@/texts'
import { type ToastOptions, toast } from '@/ui/toasts/toast'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** A failure may yet turn out to be none: it is told by `tellRefusal`, once that is settled. */
    holdErrorToast?: boolean
  }
}

/** Asked for by the app itself; what becomes of them is told where the session is kept. */
const SILENT_TOAST_PATHS = ['/v1/auth/token/refresh', '/v1/auth/session']

/**
 * For a request whose screen tells of a failure itself, or whose failure nobody needs to know of: `QUIET` goes along
 * with a write, `quietly(signal)` with a read. Where several screens share a read and only some of them tell, the
 * screen decides, by `meta: QUIET`.
 */
export const QUIET = { skipErrorToast: true } as const
export const quietly = (signal?: AbortSignal) => ({ signal, ...QUIET })
/** For a request whose failure may yet turn out to be none: whoever finds out tells of it, by `tellRefusal`. */
export const HELD = { holdErrorToast: true } as const

const told = new WeakSet<Error>()

/** Long enough to read two lines and press. */
const STORED_BEFORE_SHOWS_MS = 10_000

/** The words of failures that come of the line or the service, whatever was sent. */
const outageWords = new Set([CONNECTION_ERROR_MESSAGE])

/** Tells of a failure, and notes that it has been told. */
export function tellFailure(error: Error, text: string): void {
  told.add(error)
  if (isOutcomeUnknown(error)) outageWords.add(text)
  toast.error(text)
}

export interface StoredRecord {
  name: string
  /** Its page, where that is another one. */
  path?: string
}

/** Of a press that was not sent, since an earlier one without an answer had made something else. */
export function tellStoredBefore(failure: Error, { name, path }: StoredRecord): void {
  told.add(failure)
  const text = i18n.t('common:storedBeforeMessage', { name })
  toast.warning(text, { opens: path, duration: STORED_BEFORE_SHOWS_MS })
}

/** Of a write that was refused again with renewed tokens, the service means what was typed: an old password, a code. */
function isSessionRefused(error: unknown): boolean {
  if (!isHttpRequestError(error) || getHttpStatus(error) !== 401) return false
  return !error.config?._retry || error.config.method === 'get'
}

function shouldSkipErrorToast(error: AxiosError): boolean {
  return (
    isSessionRefused(error) ||
    error.config?.skipErrorToast === true ||
    isRetryableNetworkError(error) ||
    SILENT_TOAST_PATHS.some((path) => error.config?.url?.includes(path))
  )
}

export function tellRefusal(error: unknown): void {
  if (isHttpRequestError(error) && !shouldSkipErrorToast(error)) tellFailure(error, getErrorToastText(error))
}

/** For writes only: a read that finds no connection is tried again, and its screen says so. */
export function tellLostConnection(error: unknown): void {
  if (!isHttpRequestError(error) || !isRetryableNetworkError(error) || error.config?.skipErrorToast) return
  tellFailure(error, CONNECTION_ERROR_MESSAGE)
}

/** With the next press it is old news, and would cover the page that this one leads to. */
export function forgetOutage(): void {
  for (const words of outageWords) toast.dismiss(words)
}

function describeFailure(error: Error): string {
  if (isRetryableNetworkError(error)) return CONNECTION_ERROR_MESSAGE
  return isHttpRequestError(error) ? getErrorToastText(error) : i18n.t('common:writeFailedMessage')
}

/** For a failed write that has no screen to tell of it, or none any more. Says nothing a second time. */
export function tellUntoldFailure(error: unknown, text?: string): void {
  const isSessionOver =
    error instanceof SessionOverError || error instanceof SessionRevokeInProgressError || isSessionRefused(error)
  if (!(error instanceof Error) || told.has(error) || isSessionOver) return
  tellFailure(error, text ?? describeFailure(error))
}

const DROPPED_WRITE = { id: 'write-dropped' }

/** For what the user had pressed and the end of the session has kept from being sent. However many there are, it is said once. */
export function tellDroppedWrite(options?: Pick<ToastOptions, 'duration'>): void {
  toast.warning(i18n.t('common:writeDroppedMessage'), { ...DROPPED_WRITE, ...options })
}

/** The next user had pressed nothing. */
export const forgetDroppedWrite = (): void => toast.dismiss(DROPPED_WRITE.id)

/** Tells the user once of each refused request that nobody else tells of. */
export function installErrorToastInterceptor({ instance }: HttpClient): void {
  instance.interceptors.response.use(undefined, (error: unknown) => {
    // A request that was sent again inside this chain brings its failure through here a second time.
    if (isHttpRequestError(error) && !error.config?.holdErrorToast && !told.has(error)) tellRefusal(error)
    return Promise.reject(error)
  })
}
