/*
 * Runs the generated API clients over real HTTP against a demo server started in this process. The
 * setup listens, signs the owner in and keeps the token; the tests then share that one client and
 * server. Each test covers one way in which a request is put together or an answer is read.
 */
import { once } from 'node:events'
import { serve } from '@hono/node-server'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { AuthOtpApi, AuthPasswordApi } from '@/shared/lib/api/openapi/account.operations'
import { AppointmentsApi } from '@/shared/lib/api/openapi/appointments.operations'
import { BookingUploadsApi } from '@/shared/lib/api/openapi/booking.operations'
import { CustomersApi } from '@/shared/lib/api/openapi/customers.operations'
import { HttpClient } from '@/shared/lib/api/openapi/http-client'
import { ReferralApi } from '@/shared/lib/api/openapi/referral.operations'
import { owner, unregisteredPhone } from './accounts'
import { createDemoApp } from './app'

// The app's own operations against the salon: what one side writes, the other must read.
const businessId = 'toranj'
let server: ReturnType<typeof serve>
let http: HttpClient

beforeAll(async () => {
  // Port 0 lets the system pick a free port. The address is known only once the server listens,
  // hence the wait before the client is built.
  server = serve({ fetch: createDemoApp().fetch, port: 0, hostname: '127.0.0.1' })
  await once(server, 'listening')
  let token = ''
  http = new HttpClient({
    baseURL: `http://127.0.0.1:${Object(server.address()).port}`,
    adapter: 'fetch',
    secure: true,
    // Reads `token` anew whenever it runs, so the login goes out with an empty one and later calls
    // carry what the login returned.
    securityWorker: () => ({ headers: { Authorization: `Bearer ${token}` } }),
  })
  const { data } = await new AuthPasswordApi(http).loginWithPassword({
    identifier: owner.phone,
    password: owner.password,
  })
  token = data?.accessToken ?? ''
})
afterAll(() => server.close())

test('fields of the path fill it, the others become the query', async () => {
  const { data, meta } = await new CustomersApi(http).listBusinessCustomers({ businessId, page: 2, limit: 5 })
  expect([data?.length, meta?.page]).toEqual([5, 2])
})

test('a list in the query arrives whole', async () => {
  const appointments = new AppointmentsApi(http)
  const staffFor = async (...serviceIds: string[]) => {
    const { data } = await appointments.listBusinessAssignableStaff({ businessId, serviceIds })
    return data?.length
  }
  // Two staff members fit the first service, but only one fits both. If just the first id arrived,
  // the second call would also count 2.
  expect([await staffFor('toranj-haircut'), await staffFor('toranj-haircut', 'toranj-keratin')]).toEqual([2, 1])
})

test('a query stands alone where the path has no fields, and comes after a body', async () => {
  const { meta } = await new ReferralApi(http).listMyReferralHistory({ page: 1, limit: 1 })
  expect(meta?.limit).toBe(1)
  const { data } = await new AuthOtpApi(http).requestOtp({ identifier: unregisteredPhone }, { resend: true })
  expect(data?.cooldown).toBe(60)
})

test('several files travel in one form', async () => {
  const files = ['1.png', '2.png', '3.png'].map((name) => new File([name], name, { type: 'image/png' }))
  const { data } = await new BookingUploadsApi(http).uploadBusinessBookingGalleryImages({ businessId }, { files })
  expect(data).toHaveLength(3)
})

test('an option of one call replaces what the operation says: a file comes as its bytes', async () => {
  const file: unknown = await new CustomersApi(http).getCustomerImport({ businessId }, { format: 'blob' })
  // Anything but a `Blob` leaves `false` here, which fails the assertion instead of being read as
  // text.
  expect(file instanceof Blob && (await file.text())).toContain('نام,شماره موبایل')
})
