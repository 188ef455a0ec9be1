/*
 * Checks how an address is read into a window, filters and options, and how its parameters are
 * changed. The time zone is set and "now" is handed in, so the expected instants depend on neither
 * the machine nor its clock.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { parseReportSearchParams, updateSearchParams } from './report-search-params'

// Days in `since` and `until` begin at local midnight: in Tehran, at +03:30, 2 April starts at
// 20:30 UTC on 1 April.
beforeAll(() => void vi.stubEnv('TZ', 'Asia/Tehran'))
afterAll(() => void vi.unstubAllEnvs())

const NOW = '2026-05-31T10:00:00.000Z'
/**
 * By Tehran's calendar this is the whole of 2 and 3 April: `to` is the midnight that opens the
 * 4th.
 */
const CUSTOM = 'from=2026-04-01T20:30:00Z&to=2026-04-03T20:30:00Z'
const parse = (address: string) => parseReportSearchParams(new URLSearchParams(address), new Date(NOW))

// A known preset beats any dates, an unknown one like `1w` gives way to them, and `from` with `to`
// beats `since` with `until`. Three months before 31 May is 28 February, since that month has no
// 31st.
test.each([
  [`period=7d&${CUSTOM}`, '7d', '2026-05-24T10:00:00.000Z', NOW],
  ['period=3m', '3m', '2026-02-28T10:00:00.000Z', NOW],
  [
    `period=1w&${CUSTOM}&since=2026-01-01&until=2026-01-02`,
    'custom',
    '2026-04-01T20:30:00.000Z',
    '2026-04-03T20:30:00.000Z',
  ],
  ['from=x&to=y&since=2026-04-02&until=2026-04-02', 'custom', '2026-04-01T20:30:00.000Z', '2026-04-02T20:30:00.000Z'],
])('%s names its window', (address, timeRange, from, to) => {
  expect(parse(address)).toMatchObject({ timeRange, queryParams: { from, to } })
})

// A missing or impossible day becomes an invalid date, and comparing with one is false, so it
// falls back just as days in reverse order do.
test.each([
  '',
  'period=7D',
  'from=2026-04-01T00:00:00Z&to=2026-04-01T00:00:00Z',
  'from=2026-04-01T00:00:00%2B03:30&to=2026-04-02T00:00:00Z',
  'since=2026-04-03&until=2026-04-02',
  'since=2026-04-03',
  'since=2026-04-03&until=2026-13-40',
  'since=2026-04-03&until=%2B275760-09-13T00:00:00.000Z',
])('"%s" falls back to thirty days', (address) => {
  expect(parse(address)).toMatchObject({
    timeRange: '30d',
    queryParams: { from: '2026-05-01T10:00:00.000Z', to: NOW },
    customRange: { start: null, end: null },
  })
})

test('a custom range ends on the last instant before its `to`', () => {
  // One millisecond is taken off `to`, so the end still falls on 3 April, the last day chosen.
  expect(parse(CUSTOM).customRange.end).toEqual(new Date('2026-04-03T23:59:59.999+03:30'))
})

// Grouping by parent is read and sent even without `serviceKind=maintenance`: the parser does not
// tie the two together.
test.each([
  ['serviceKind=maintenance&groupBy=parent', { serviceKind: 'maintenance', groupBy: 'parent' }],
  ['groupBy=parent', { groupBy: 'parent' }],
  ['serviceKind=all&groupBy=service', {}],
  ['serviceKind=MAINTENANCE', {}],
])('%s asks only for what is not the default', (address, sent) => {
  const { from: _from, to: _to, ...options } = parse(address).queryParams
  expect(options).toEqual(sent)
})

test('lists of ids keep their order and lose their blanks', () => {
  expect(parse('personnelIds= b ,,a,&serviceIds=').filters).toEqual({ personnelIds: ['b', 'a'], serviceIds: [] })
})

test('parameters are changed on a copy', () => {
  const params = new URLSearchParams('period=7d&kind=refunds')
  expect(String(updateSearchParams(params, (copy) => copy.delete('period')))).toBe('kind=refunds')
  expect(String(params)).toBe('period=7d&kind=refunds')
})
