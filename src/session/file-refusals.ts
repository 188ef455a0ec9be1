import type { AxiosInstance } from 'axios'
import { isHttpRequestError } from '@/shared/lib/api/api-errors'

/**
 * Who asks for a file or a text gets the refusal in that form too. Read back into a record, it shows its code and
 * message to the toast, to `getApiErrorMessage` and to everybody else.
 */
export function installFileRefusalReader(instance: AxiosInstance): void {
  instance.interceptors.response.use(undefined, async (error: unknown) => {
    const response = isHttpRequestError(error) ? error.response : undefined
    const body: unknown = response?.data
    if (response && (body instanceof Blob || typeof body === 'string')) {
      try {
        response.data = JSON.parse(typeof body === 'string' ? body : await body.text())
      } catch {
        // Not the service's words: the status alone has to tell.
      }
    }
    throw error
  })
}
