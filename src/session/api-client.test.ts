/*
 * Sends requests through the whole `apiClient`, with all its interceptors, to a local HTTP server,
 * and checks which failures raise a toast and when the service counts as unreachable. The last
 * part of a path picks the answer, so a test states its outcome in the call. Tokens are cleared
 * before each test, but `refreshStatus` and the reachability count carry over.
 */
import { createServer } from 'node:http'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { clearTokens, setTokens } from '@/shared/token-store'
import { toast } from '@/ui/toasts/toast'
import { apiClient } from './api-client'
import { subscribeApiReachability } from './api-reachability'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

/** Answers with the status that ends the path; 0 hangs up. Tokens that are "old" have run out. */
const server = createServer((request, response) => {
  const answer = (status: number, body: object) =>
    response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
  const { url = '', headers } = request
  if (url === '/v1/auth/token/refresh')
    return answer(refreshStatus, { data: { accessToken: 'new', refreshToken: 'r2' } })
  // Comes before the status in the path: `/v1/test/500` sent with "old" gets 401 first, and 500
  // only when it is resent with "new".
  if (headers.authorization === 'Bearer old') return answer(401, { message: 'دوباره وارد شوید' })
  const status = Number(url.split('/').pop())
  if (status === 0) return request.socket.destroy()
  return answer(status, { message: 'انجام نشد' })
})
let refreshStatus = 200

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  apiClient.instance.defaults.baseURL = `http://127.0.0.1:${Object(server.address()).port}`
})
afterAll(() => server.close())
beforeEach(() => {
  vi.mocked(toast.error).mockClear()
  clearTokens()
})

const ask = (status: number, options = {}, path = '/v1/test') =>
  apiClient.request({ method: 'GET', path: `${path}/${status}`, ...options }).catch((error: unknown) => error)

test('a refused request is told once, in the words of the service', async () => {
  await ask(500)
  expect(vi.mocked(toast.error).mock.calls).toEqual([['انجام نشد']])
})

test('what is told elsewhere, given up or a matter of the line raises no toast', async () => {
  await ask(500, { skipErrorToast: true })
  await ask(500, { signal: AbortSignal.abort() })
  await ask(500, {}, '/v1/auth/session')
  await ask(401, {}, '/v1/auth/logout')
  await ask(503)
  await ask(0)
  expect(toast.error).not.toHaveBeenCalled()
})

// The numbers are the status of the refresh, that of the path, and the toasts. In the second row
// the resend passes the interceptors itself and its error then goes on down the first request's
// chain, yet one toast is due. In the third the resend never happens, so its 200 is not served.
test.each([
  ['goes through', 200, 200, 0],
  ['is refused for another reason', 200, 500, 1],
  ['cannot get a new token', 500, 200, 0],
])('a request whose token ran out and that then %s', async (_, refresh, status, toasts) => {
  refreshStatus = refresh
  setTokens('old', 'r1')
  const outcome = await ask(status)
  expect(outcome instanceof Error).toBe(refresh !== 200 || status !== 200)
  expect(toast.error).toHaveBeenCalledTimes(toasts)
})

test('a write that is refused with renewed tokens too is about what was typed, and told', async () => {
  refreshStatus = 200
  setTokens('old', 'r1')
  await ask(401)
  expect(toast.error).not.toHaveBeenCalled()
  // The first round stored "new"; without "old" the write would be refused without any renewal.
  setTokens('old', 'r1')
  await ask(401, { method: 'POST' })
  expect(toast.error).toHaveBeenCalledTimes(1)
})

test('two lost requests in a row make the service unreachable, any answer makes it reachable', async () => {
  // An answer sets the failure count to zero, whatever the tests before have left.
  await ask(200)
  const states: boolean[] = []
  const stop = subscribeApiReachability((reachable) => states.push(reachable))
  await ask(0)
  await ask(404)
  await ask(0)
  // One failure stands at this point, so an aborted request that counted as lost would make it two
  // and report `false` too early.
  await ask(500, { signal: AbortSignal.abort() })
  expect(states).toEqual([true])
  await ask(502)
  await ask(0)
  expect(states).toEqual([true, false])
  await ask(404)
  expect(states).toEqual([true, false, true])
  stop()
})
