import { createServer } from 'node:http'
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/ui/toast'
import { apiClient } from './api-client'
import { subscribeApiReachability } from './api-reachability'

vi.mock('@/ui/toast', () => ({ toast: { error: vi.fn() } }))

/** Answers with the status that stands in the path; 0 hangs up. */
const server = createServer((request, response) => {
  const status = Number(request.url?.split('/').pop())
  if (status === 0) return request.socket.destroy()
  response.writeHead(status, { 'Content-Type': 'application/json' })
  response.end(JSON.stringify({ message: 'انجام نشد' }))
})

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  apiClient.instance.defaults.baseURL = `http://127.0.0.1:${Object(server.address()).port}`
})
afterAll(() => server.close())
beforeEach(() => vi.mocked(toast.error).mockClear())

const ask = (status: number, options = {}, path = '/v1/test') =>
  apiClient.request({ method: 'GET', path: `${path}/${status}`, ...options }).catch((error: unknown) => error)

test('a refused request is told once, and its repetition in the same toast', async () => {
  await ask(500)
  await ask(500)
  const told = ['انجام نشد', { id: 'انجام نشد' }]
  expect(vi.mocked(toast.error).mock.calls).toEqual([told, told])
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

test('two lost requests in a row make the service unreachable, any answer makes it reachable', async () => {
  await ask(200)
  const states: boolean[] = []
  const stop = subscribeApiReachability((reachable) => states.push(reachable))
  await ask(0)
  await ask(404)
  await ask(0)
  await ask(500, { signal: AbortSignal.abort() })
  expect(states).toEqual([true])
  await ask(502)
  await ask(0)
  expect(states).toEqual([true, false])
  await ask(404)
  expect(states).toEqual([true, false, true])
  stop()
})
