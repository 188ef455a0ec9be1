import type { AxiosInstance, AxiosRequestConfig, AxiosResponse, InternalAxiosRequestConfig } from 'axios'
import { getHttpStatus, isHttpRequestError } from '@/shared/api-errors'
import { isRecord } from '@/shared/record'
import { isSameValue } from '@/shared/same-value'
import { unwrapEnvelope } from '@/shared/unwrap-envelope'

declare module 'axios' {
  interface AxiosRequestConfig {
    /** For a write that is sent to another address than its record has: what the record holds once it is done. */
    proof?: { url: string; holds: object }
    /** Asks what became of another request, and is not looked into itself. */
    isFaultCheck?: true
  }
}

const LOOK_UP_TIMEOUT_MS = 8000

/** Whether the record holds every field that was sent; one that was cleared may be missing. */
function holds(record: unknown, sent: unknown): boolean {
  if (!isRecord(record) || !isRecord(sent) || Object.keys(sent).length === 0) return false
  return Object.entries(sent).every(([name, value]) => isSameValue(record[name] ?? null, value))
}

function findProof({ proof, method, url = '', data }: InternalAxiosRequestConfig) {
  const isChange = (method === 'patch' || method === 'put') && typeof data === 'string'
  return proof ?? (isChange ? { url, holds: JSON.parse(data) } : null)
}

/** The answer that the write should have had; null when nothing proves that it was carried out. */
async function findOutcome(http: AxiosInstance, write: InternalAxiosRequestConfig): Promise<AxiosResponse | null> {
  const { session, headers } = write
  const ask = (request: AxiosRequestConfig) =>
    http.request({
      ...request,
      session,
      headers: { Authorization: headers.get('Authorization') },
      isFaultCheck: true,
      skipErrorToast: true,
    })
  if (write.method === 'delete') {
    // One that carries an answer of the user's is no plain removal: archiving a business looks for itself.
    if (write.data) return null
    // Removing twice does no harm, and tells whether the first time has done it.
    return ask({ method: 'delete', url: write.url }).catch((error) =>
      getHttpStatus(error) === 404 ? { ...error.response, status: 200, data: { success: true } } : null,
    )
  }
  const proof = findProof(write)
  const answer = proof && (await ask({ url: proof.url, timeout: LOOK_UP_TIMEOUT_MS }).catch(() => null))
  return answer && holds(unwrapEnvelope(answer.data), proof.holds) ? answer : null
}

/**
 * A service that breaks down after the work answers with a fault although the change is stored, and an error would stand
 * over a page that is right. So the record is asked.
 */
export function installFaultCheck(http: AxiosInstance): void {
  http.interceptors.response.use(undefined, async (error: unknown) => {
    const isFault = isHttpRequestError(error) && getHttpStatus(error) === 500
    const outcome = isFault && error.config && !error.config.isFaultCheck && (await findOutcome(http, error.config))
    if (!outcome) throw error
    return { ...outcome, config: error.config }
  })
}
