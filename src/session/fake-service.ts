/*
 * Puts an adapter of its own into an axios instance, so the interceptors of that instance still
 * run around it. Each request is boiled down to a plain record, noted, and handed to the handler
 * under its method and path. What the handler gives back becomes a response or an `AxiosError`.
 */
import { AxiosError, AxiosHeaders, type AxiosInstance, type InternalAxiosRequestConfig } from 'axios'

/** For tests: answers the requests of a client instead of the network. */

export interface FakeRequest {
  method: string
  path: string
  token: string | null
  body: unknown
}
export type FakeAnswer = { status: number; data?: unknown } | 'lost'
type FakeHandler = (request: FakeRequest) => FakeAnswer | Promise<FakeAnswer>

export const ok = (data?: unknown): FakeAnswer => ({ status: 200, data: { success: true, data } })

function readRequest(config: InternalAxiosRequestConfig): FakeRequest {
  // A request without the header gets the token `null`, not an empty string.
  const authorization = String(config.headers.get('Authorization') ?? '')
  return {
    method: (config.method ?? 'get').toUpperCase(),
    path: config.url ?? '',
    token: authorization.replace('Bearer ', '') || null,
    body: typeof config.data === 'string' ? JSON.parse(config.data) : config.data,
  }
}

/** Handlers are named by method and path; a request without one fails with 404. */
export function installFakeService(instance: AxiosInstance, handlers: Record<string, FakeHandler>) {
  const requests: FakeRequest[] = []
  instance.defaults.adapter = async (config) => {
    const request = readRequest(config)
    // Noted before the handler runs, so lost, cancelled and unknown requests count as well.
    requests.push(request)
    const answer = (await handlers[`${request.method} ${request.path}`]?.(request)) ?? { status: 404 }
    // Looked at after the handler, so a request that is cancelled while its handler waits still
    // ends as cancelled.
    if (config.signal?.aborted) throw new AxiosError('canceled', AxiosError.ERR_CANCELED, config)
    if (answer === 'lost') throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config)
    const response = { ...answer, data: answer.data, statusText: '', headers: new AxiosHeaders(), config }
    if (answer.status < 400) return response
    // The code is the same for 422 and 503; the status tells them apart.
    throw new AxiosError(`Status ${answer.status}`, AxiosError.ERR_BAD_REQUEST, config, null, response)
  }
  return {
    requests,
    count: (name: string) => requests.filter(({ method, path }) => `${method} ${path}` === name).length,
  }
}
