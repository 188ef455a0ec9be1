import type { AxiosInstance, AxiosRequestConfig } from 'axios'
import { getHttpStatus, isHttpRequestError, isOutcomeUnknown, isRefusal } from '@/shared/lib/api/api-errors'

/** For asking what became of a write: whoever waits for its answer has waited long already. */
export const LOOK_UP_TIMEOUT_MS = 8000

/** Refusals of a write whose earlier try got no answer: the service may refuse because that one was carried out. */
const refusedRepeats = new WeakSet<Error>()

/** Whether the service may have changed something although the write has failed. */
export const mayHaveBeenCarriedOut = (error: unknown): boolean =>
  isOutcomeUnknown(error) || (isHttpRequestError(error) && refusedRepeats.has(error))

/** The service has changed nothing. */
export const isRefusedForSure = (error: unknown): boolean => isRefusal(error) && !mayHaveBeenCarriedOut(error)

/** Remembers the writes whose outcome is unknown, so that the answer to a repeat is understood. */
export function installUnansweredWriteTracker(http: AxiosInstance): void {
  const unanswered = new Set<string>()
  const identify = (request: AxiosRequestConfig) => `${request.method} ${http.getUri(request)}`

  http.interceptors.response.use(
    (response) => {
      if (unanswered.size > 0) unanswered.delete(identify(response.config))
      return response
    },
    (error: unknown) => {
      if (!isHttpRequestError(error) || !error.config || error.config.method === 'get') throw error
      const write = identify(error.config)
      if (isOutcomeUnknown(error)) unanswered.add(write)
      else if (unanswered.has(write)) {
        if (error.config.method === 'delete' && getHttpStatus(error) === 404) {
          // The earlier try has removed it.
          unanswered.delete(write)
          return { ...error.response, status: 200, data: { success: true } }
        }
        refusedRepeats.add(error)
      }
      throw error
    },
  )
}
