import type { AxiosInstance, InternalAxiosRequestConfig } from 'axios'
import { isHttpRequestError } from '@/shared/lib/api/api-errors'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { isRecord } from '@/shared/record'
import { QUIET } from '../error-toasts'
import { mutationRetry } from '../query-client'
import { LOOK_UP_TIMEOUT_MS, mayHaveBeenCarriedOut } from './unanswered-writes'

/** How to tell that a write was carried out. */
interface Proof {
  /** Reads the record, where the write's own address doesn't tell it. */
  read?: (options: RequestOptions) => Promise<ApiEnvelope>
  /** What the record has from then on, where it isn't written as it was sent. */
  holds?: unknown
}

declare module 'axios' {
  interface AxiosRequestConfig {
    proof?: Proof
    /** Asks what became of another request, and is not looked into itself. */
    isFaultCheck?: true
  }
}

const INSTANT = /^\d{4}-\d\d-\d\dT/

const isEmpty = (value: unknown): boolean => (value ?? '') === '' || (Array.isArray(value) && value.length === 0)

const isSameInstant = (one: unknown, other: unknown): boolean =>
  [one, other].every((value) => typeof value === 'string' && INSTANT.test(value)) &&
  Date.parse(String(one)) === Date.parse(String(other))

/**
 * Whether the record has what was sent. It may have more, keep a list in another order, write an instant otherwise, and
 * leave out what was cleared.
 */
export function holds(stored: unknown, sent: unknown): boolean {
  if (isEmpty(sent)) return isEmpty(stored)
  if (Array.isArray(sent)) {
    const isKept = (entry: unknown) => Array.isArray(stored) && stored.some((one) => holds(one, entry))
    return Array.isArray(stored) && stored.length === sent.length && sent.every(isKept)
  }
  if (!isRecord(sent)) return stored === sent || isSameInstant(stored, sent)
  const fields = Object.entries(sent).filter(([, value]) => value !== undefined)
  return isRecord(stored) && fields.every(([name, value]) => holds(stored[name], value))
}

/** The answer that the write should have had; null when nothing proves that it was carried out. */
async function findAnswer(http: AxiosInstance, write: InternalAxiosRequestConfig): Promise<unknown> {
  const { session, method = '', url, data, proof } = write
  const look: RequestOptions = { session, isFaultCheck: true, ...QUIET }
  const headers = { Authorization: write.headers.get('Authorization') }
  if (method === 'delete') {
    // One that carries an answer of the user's is no plain removal: archiving a business looks for itself.
    if (data) return null
    // Removing twice does no harm, and tells whether the first time has done it.
    const repeat = http.request({ ...look, url, method, headers })
    return repeat.then((answer) => answer.data).catch(() => null)
  }
  const isChange = ['patch', 'put'].includes(method) && typeof data === 'string' && data !== '{}'
  if (!proof && !isChange) return null
  const readOwnAddress = async (options: RequestOptions) => (await http.request({ ...options, url, headers })).data
  const { read = readOwnAddress, holds: sent = JSON.parse(data) } = proof ?? {}
  const answer = await read({ ...look, timeout: LOOK_UP_TIMEOUT_MS }).catch(() => null)
  return holds(unwrapEnvelope(answer), sent) ? answer : null
}

/**
 * A service that breaks down after the work answers with a fault although the change is stored, and so does a line that
 * loses the answer: an error would stand over a page that is right. So the record is asked, unless the write is sent
 * again anyway.
 */
export function installFaultCheck(http: AxiosInstance): void {
  http.interceptors.response.use(undefined, async (error: unknown) => {
    const { config, response } = isHttpRequestError(error) ? error : {}
    const isOpen = config && !config.isFaultCheck && mayHaveBeenCarriedOut(error) && !mutationRetry(0, error)
    const answer = isOpen && (await findAnswer(http, config))
    if (!answer) throw error
    return { statusText: '', headers: {}, ...response, config, status: 200, data: answer }
  })
}
