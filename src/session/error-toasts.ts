import type { AxiosError } from 'axios'
import { getErrorToastText, getHttpStatus, isHttpRequestError, isRetryableNetworkError } from '@/shared/api-errors'
import type { HttpClient } from '@/shared/lib/api/openapi/http-client'
import { toast } from '@/ui/toast'

/** Asked for by the app itself; what becomes of them is told where the session is kept. */
const SILENT_TOAST_PATHS = ['/v1/auth/token/refresh', '/v1/auth/session']

function shouldSkipErrorToast(error: AxiosError): boolean {
  return (
    getHttpStatus(error) === 401 ||
    error.config?.skipErrorToast === true ||
    isRetryableNetworkError(error) ||
    SILENT_TOAST_PATHS.some((path) => error.config?.url?.includes(path))
  )
}

/** Tells the user once of each refused request that nobody else tells of. */
export function installErrorToastInterceptor({ instance }: HttpClient): void {
  // A request that was sent again inside this chain brings its failure through here a second time.
  const told = new WeakSet<AxiosError>()
  instance.interceptors.response.use(undefined, (error: unknown) => {
    if (isHttpRequestError(error) && !shouldSkipErrorToast(error) && !told.has(error)) {
      told.add(error)
      const text = getErrorToastText(error)
      // A question asked again fails with the same words; the toast that still shows stands for both.
      toast.error(text, { id: text })
    }
    return Promise.reject(error)
  })
}
