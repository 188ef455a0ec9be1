/*
 * Walks early answers through a real axios client: `fetch` is stubbed to give the early one, the
 * fake service gives `usual`, so the words that come back tell which way a question went. The
 * store of early answers is shared by the whole module, so each test asks its own question anew
 * before it reads.
 */
import axios from 'axios'
import { afterEach, expect, test, vi } from 'vitest'
import { appConfig } from '@/shared/app-config'
import { askEarly, installEarlyAnswers } from './early-answers'
import { installFakeService, ok } from './fake-service'

const client = axios.create({ baseURL: appConfig.api.baseUrl })
installEarlyAnswers(client)
installFakeService(client, { 'GET /v1/business': () => ok('usual'), 'POST /v1/tickets': () => ok() })

const good = async () => Response.json({ data: 'early' })

function askEarlyAndGet(answer: () => Promise<Response>) {
  // The stub has to stand first, since `askEarly` calls `fetch` at once.
  vi.stubGlobal('fetch', answer)
  askEarly('/v1/business?page=1', 'mine')
}

async function read({ token = 'mine', page = 1 } = {}) {
  const { data } = await client.get('/v1/business', { params: { page }, headers: { Authorization: `Bearer ${token}` } })
  return data.data
}

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

test('an early answer serves its own question, once', async () => {
  askEarlyAndGet(good)
  // Page 2 has another address and leaves the stored answer alone; the first read of page 1 takes
  // it out, so the second finds nothing.
  expect([await read({ page: 2 }), await read(), await read()]).toEqual(['usual', 'early', 'usual'])
})

test('it is not for another token', async () => {
  askEarlyAndGet(good)
  expect(await read({ token: 'hers' })).toBe('usual')
})

test.each<[string, () => Promise<Response>]>([
  ['a refusal', async () => Response.json({ data: 'early' }, { status: 401 })],
  ['a fault of the service', async () => Response.json({ data: 'early' }, { status: 503 })],
  ['the page of a proxy', async () => new Response('<html>', { headers: { 'Content-Type': 'text/html' } })],
  ['a lost line', () => Promise.reject(new TypeError('Failed to fetch'))],
])('after %s the question goes the usual way', async (_, answer) => {
  askEarlyAndGet(answer)
  expect(await read()).toBe('usual')
})

// A write empties the store whatever its address; 11,000 ms is past the lifetime of 10,000.
test.each<[string, () => unknown]>([
  ['a write', () => client.post('/v1/tickets')],
  ['a while', () => vi.setSystemTime(Date.now() + 11_000)],
])('after %s it is too old', async (_, meanwhile) => {
  askEarlyAndGet(good)
  await meanwhile()
  expect(await read()).toBe('usual')
})
