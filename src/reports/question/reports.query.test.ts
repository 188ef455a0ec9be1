/*
 * Runs one report's query on a fresh client with a fake reader, to check what is sent and the key
 * it is kept under.
 */
import { QueryClient } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { reportQuery } from './reports.query'

test('a report is sent the first fifty of its own ids, and is kept under all of them', async () => {
  const serviceIds = Array.from({ length: 60 }, (_, index) => `s${index}`)
  const queryParams = { from: 'a', to: 'b' }
  const question = { businessId: 'toranj', queryParams, filters: { serviceIds, personnelIds: ['p'] } }
  const read = vi.fn(async (_fields: object) => ({ success: true as const }))
  const query = reportQuery('appointments', question, read, 'serviceIds')

  // The reader's answer has no `data`, which the query turns into null.
  expect(await new QueryClient().fetchQuery(query)).toBeNull()
  // The personnel id 'p' is not sent, as only `serviceIds` is named, yet it is part of the key
  // below.
  expect(read.mock.calls[0]?.[0]).toEqual({ businessId: 'toranj', ...queryParams, serviceIds: serviceIds.slice(0, 50) })
  expect(query.queryKey).toEqual([
    'reports',
    'toranj',
    'appointments',
    `{"from":"a","to":"b","serviceKind":null,"groupBy":null,"filters":"p|${serviceIds}"}`,
  ])
})
