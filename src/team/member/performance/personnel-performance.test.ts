/*
 * Pins down how the counts are worked back from percentages, and which revenue series is taken to
 * be the member's.
 */
import { expect, test } from 'vitest'
import { derivePersonnelPerformance, selectPersonnelRevenueSeries } from './personnel-performance'

const row = {
  personnelId: 'm1',
  personnelName: 'شیوا',
  revenue: 500,
  completedAppointments: 0,
  noShowRate: 0,
  cancellationRate: 0,
}

// In the first case 5 and 5 percent leave 90 for the 18 completed visits, so 5 percent is one
// visit and the total 20. In the third the two rates use up all 100, and nothing can be estimated.
test.each([
  [18, 5, 5, [20, 1, 1, 95]],
  [6, 10, 30, [10, 1, 3, 90]],
  [3, 60, 40, [3, 0, 0, 40]],
  [0, 20, 20, [0, 0, 0, 0]],
])(
  '%d completed at %d percent missed and %d cancelled',
  (completedAppointments, noShowRate, cancellationRate, expected) => {
    const [totalAppointments, noShowAppointments, cancelledAppointments, utilizationRate] = expected
    expect(derivePersonnelPerformance({ ...row, completedAppointments, noShowRate, cancellationRate })).toMatchObject({
      totalAppointments,
      noShowAppointments,
      cancelledAppointments,
      utilizationRate,
      revenue: 500,
    })
  },
)

// By id, by name, and a lone series under a foreign name; two foreign ones or none give nothing.
test.each([
  [['personnel.m2', 'personnel.m1'], ['personnel.m1']],
  [['پریسا', 'شیوا'], ['شیوا']],
  [['revenue'], ['revenue']],
  [['revenue', 'other'], undefined],
  [[], undefined],
])('of the series %j hers is %j', (names, own) => {
  // Needs at least one category, since a chart without any counts as empty.
  const revenueOverTime = { categories: ['2026-05-10'], series: names.map((name) => ({ name, data: [1] })) }
  const report = { statistics: { personnel: [row] }, charts: { revenueOverTime } }
  expect(selectPersonnelRevenueSeries(report, 'm1')?.series.map(({ name }) => name)).toEqual(own)
})
