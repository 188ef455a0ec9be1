/*
 * Tests the customer import through the app's HTTP interface, as a logged-in owner. Both tests
 * share one app and its token, so customers stored by one call are there for the next.
 */
import { beforeAll, expect, test } from 'vitest'
import { owner } from '../accounts'
import { createDemoApp } from '../app'

const app = createDemoApp()
let token = ''

beforeAll(async () => {
  const body = JSON.stringify({ identifier: owner.phone, password: owner.password })
  const login = await app.request('/v1/auth/password/login', { method: 'POST', body })
  token = (await login.json()).data.accessToken
})

/**
 * Writes a one-column CSV under the heading phone, which makes the first number row 2.
 */
async function upload(phones: string[], query: string) {
  const body = new FormData()
  body.set('file', new File([['phone', ...phones].join('\r\n')], 'list.csv'))
  const request = { method: 'POST', headers: { authorization: `Bearer ${token}` }, body }
  return app.request(`/v1/business/toranj/customers/import?${query}`, request)
}

const summaryOf = async (phones: string[], query: string) => (await (await upload(phones, query)).json()).data

test('a file may hold 20,000 rows, blank ones aside; a longer one is told to be divided', async () => {
  // Yields 09991000000 to 09991019999, all different, so none is skipped as a duplicate.
  const phones = Array.from({ length: 20_000 }, (_, index) => `0999${1_000_000 + index}`)
  expect(await summaryOf(['', ...phones, ''], 'dryRun=true')).toMatchObject({ created: 20_000, failed: 0 })

  const refused = await upload([...phones, '09992000000'], 'idempotencyKey=long')
  expect(refused.status).toBe(422)
  expect(await refused.text()).toContain('به چند فایل تقسیم کنید')
})

test('a phone counts once however it is written, and a key that came before gets its first summary', async () => {
  // Rows 2 and 3 are the same number, row 4 is blank and row 5 is rounded. The blank row is not
  // counted but keeps its place, hence the error at row 5.
  const phones = ['09993000001', '9993000001', '', '9.9930000E+09']
  const first = { created: 1, skipped: 1, failed: 1, errors: [{ row: 5, phone: '9.9930000E+09' }] }
  expect(await summaryOf(phones, 'dryRun=true')).toMatchObject(first)
  // Equal to the dry run before it, which shows that the dry run stored nothing.
  expect(await summaryOf(phones, 'idempotencyKey=one')).toMatchObject(first)
  // Without the stored summary this would give created 0, as the number now exists.
  expect(await summaryOf(phones, 'idempotencyKey=one')).toMatchObject(first)
  // A new key runs the list again: both spellings are now known, so two are skipped.
  expect(await summaryOf(phones, 'idempotencyKey=two')).toMatchObject({ created: 0, skipped: 2 })
})
