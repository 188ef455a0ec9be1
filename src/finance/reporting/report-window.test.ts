/*
 * Holds computeFinanceReportWindow to fixed instants for one `now`, on device clocks in Tehran,
 * Honolulu and Auckland, so arithmetic that leans on the device's local day fails here.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import { computeFinanceReportWindow } from './report-window'

// A stubbed TZ would otherwise carry over into the next case and into the last test, which sets no
// zone.
afterEach(() => vi.unstubAllEnvs())

// Half past midnight on 31 Khordad in Tehran; further west it is still the day before.
const NOW = new Date('2026-06-20T21:00:00.000Z')
const TONIGHT = { until: '2026-06-21T20:29:59.999Z', v2To: '2026-06-21T20:30:00.000Z' }

describe.each(['Asia/Tehran', 'Pacific/Honolulu', 'Pacific/Auckland'])('on a device in %s', (zone) => {
  // Custom gets no ends here, so it falls through to the thirty-day count and shares its `since`
  // with 30d.
  test.each([
    ['7d', { since: '2026-06-14T20:30:00.000Z', ...TONIGHT }],
    ['30d', { since: '2026-05-22T20:30:00.000Z', ...TONIGHT }],
    ['custom', { since: '2026-05-22T20:30:00.000Z', ...TONIGHT }],
    // Esfand has no 31st: its last day.
    ['3m', { since: '2026-03-19T20:30:00.000Z', ...TONIGHT }],
    ['6h', { since: '2026-06-20T15:00:00.000Z', until: NOW.toISOString(), v2To: '2026-06-20T21:00:00.001Z' }],
  ] as const)('%s is counted on the clock of Tehran', (range, expected) => {
    vi.stubEnv('TZ', zone)
    expect(computeFinanceReportWindow(range, {}, NOW)).toEqual(expected)
  })
})

test('a custom range ends a millisecond earlier where its end is inside', () => {
  const from = '2026-06-01T20:30:00.000Z'
  expect(computeFinanceReportWindow('custom', { from, to: TONIGHT.v2To }, NOW)).toEqual({ since: from, ...TONIGHT })
})
