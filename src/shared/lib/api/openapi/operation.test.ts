/*
 * Runs the operations and the HTTP client against a local server that echoes each request, so the
 * checks see what really travelled: address, headers and body. The server listens before the first
 * test, and all tests share one client whose security worker supplies a fixed token.
 */
import { createServer } from 'node:http'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { AuthOtpApi } from './account.operations'
import { CustomersApi } from './customers.operations'
import { HttpClient } from './http-client'
import { ReferralApi } from './referral.operations'

/** Answers every request with what it received. */
const server = createServer(async (request, response) => {
  const chunks: Buffer[] = []
  // The body arrives in pieces, so the echo waits for the last one before it answers.
  for await (const chunk of request) chunks.push(chunk)
  const { method, url, headers } = request
  response.setHeader('Content-Type', 'application/json')
  response.end(JSON.stringify({ method, url, headers, body: Buffer.concat(chunks).toString() }))
})

let http: HttpClient
beforeAll(async () => {
  // Port 0 lets the system pick a free port, which is known only once listening has begun; hence
  // the client is made afterwards.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  http = new HttpClient({
    baseURL: `http://127.0.0.1:${Object(server.address()).port}`,
    secure: true,
    securityWorker: () => ({ headers: { Authorization: 'Bearer stored' } }),
  })
})
afterAll(() => server.close())

test('a query stands alone where the path has no fields, and comes after a body', async () => {
  expect(await new ReferralApi(http).listMyReferralHistory({ page: 1, limit: 10 })).toMatchObject({
    url: '/v1/me/referral/history?page=1&limit=10',
  })
  expect(await new AuthOtpApi(http).requestOtp({ identifier: '09121234567' }, { resend: true })).toMatchObject({
    url: '/v1/auth/otp/request?resend=true',
    headers: { 'content-type': 'application/json' },
    body: '{"identifier":"09121234567"}',
  })
})

test('an id cannot lead to another address', async () => {
  const customers = new CustomersApi(http)
  expect(await customers.getBusinessCustomer({ businessId: 'b1', id: '../b2?x=/#' })).toMatchObject({
    url: '/v1/business/b1/customers/..%2Fb2%3Fx%3D%2F%23',
  })
  // Encoding leaves dots as they are, and URL resolution would drop such segments, so '..' would
  // lead out of the customers path. These ids are refused before sending.
  for (const id of ['..', '.', '']) {
    await expect(customers.deleteBusinessCustomer({ businessId: 'b1', id })).rejects.toThrow(' is no id for ')
  }
})

test('a form writes records as JSON and numbers as digits', () => {
  // The undefined field yields no part at all, while 3 becomes '3'.
  const form = http.createFormData({ count: 3, place: { city: 'تهران' }, absent: undefined })
  expect([...form]).toEqual([
    ['count', '3'],
    ['place', '{"city":"تهران"}'],
  ])
})

test('what a caller asks for replaces what the operation says, but never the token', async () => {
  // Without as const, format would widen to string and no longer fit ResponseFormat.
  const options = { format: 'text', headers: { Authorization: 'Bearer mine', 'Idempotency-Key': 'k' } } as const
  const answer: unknown = await new CustomersApi(http).getCustomerImport({ businessId: 'b1' }, options)
  expect(answer).toBeTypeOf('string')
  // The text format skips parsing, so the test parses the echo itself. Security headers are merged
  // after the caller's, hence 'Bearer stored' wins while the other header survives.
  expect(JSON.parse(String(answer)).headers).toMatchObject({ authorization: 'Bearer stored', 'idempotency-key': 'k' })
})
