/*
 * Checks the dashboard's figures, its overdue rule and its alerts against one fixed moment. Visits
 * are placed relative to that moment in minutes, so each expectation can be worked out by hand.
 * The alert test also runs every alert's action, which ties each title to the path it opens.
 */
import { expect, test, vi } from 'vitest'
import { sampleVisit, visitAt } from '../visit/sample-visit'
import { buildDashboardAlerts, getDashboardStats, isAppointmentOverdueForStatus } from './dashboard-rules'

const NOW = new Date('2026-03-10T08:00:00.000Z')
/**
 * A negative number lies ahead: `minutesAgo(-30)` is 08:30 UTC.
 */
const minutesAgo = (minutes: number) => new Date(NOW.getTime() - minutes * 60_000)
const service = (price: number | null, duration?: number) => ({ id: 'cut', name: 'کوتاهی مو', price, duration })

test('today counts every visit, but neither the past as still ahead nor what earns nothing as income', () => {
  const today = [
    visitAt('done', minutesAgo(90), { status: 'completed', services: [service(2_000_000), service(500_000)] }),
    visitAt('next', minutesAgo(-30), { services: [service(1_000_000), service(null)] }),
    visitAt('begun', minutesAgo(5), { status: 'scheduled', services: [service(300_000)] }),
    visitAt('cancelled', minutesAgo(-60), { status: 'cancelled', services: [service(9_000_000)] }),
    visitAt('rejected', minutesAgo(-60), { status: 'rejected', services: [service(9_000_000)] }),
    visitAt('missed', minutesAgo(120), { status: 'no_show', services: [service(9_000_000)] }),
  ]
  // Revenue is 2,500,000 for `done`, 1,000,000 for `next`, whose second service has no price and
  // adds 0, and 300,000 for `begun`. Only `next` is still ahead: `cancelled` and `rejected` start
  // later too, but do not count.
  expect(getDashboardStats(today, NOW)).toEqual({
    todayAppointments: 6,
    todayRemainingAppointments: 1,
    todayRevenue: 3_800_000,
  })
})

// The rows at 74 and 76 minutes stand on either side of 45 + 30 = 75, where 30 replaces the
// missing length of the second service. A visit without services gets the same 30, so 31 minutes
// is already too long.
test.each([
  { status: 'confirmed', begunFor: 5, services: [service(0, 60)], isOverdue: true },
  { status: 'confirmed', begunFor: -5, services: [service(0, 60)], isOverdue: false },
  { status: 'scheduled', begunFor: 5, services: [service(0, 60)], isOverdue: false },
  { status: 'scheduled', begunFor: 74, services: [service(0, 45), service(0)], isOverdue: false },
  { status: 'scheduled', begunFor: 76, services: [service(0, 45), service(0)], isOverdue: true },
  { status: 'pending_approval', begunFor: 31, services: [], isOverdue: true },
  { status: 'completed', begunFor: 500, services: [service(0, 60)], isOverdue: false },
] as const)('$status, begun $begunFor minutes ago: overdue is $isOverdue', ({ begunFor, isOverdue, ...visit }) => {
  // The table is `as const`, so its services are a readonly tuple; the spread makes an ordinary
  // array of them.
  const changes = { ...visit, services: [...visit.services] }
  expect(isAppointmentOverdueForStatus(visitAt('a', minutesAgo(begunFor), changes), NOW)).toBe(isOverdue)
})

test('alerts lead to the oldest visit without an outcome and to the first booking that waits', () => {
  const navigate = vi.fn()
  const yesterday = visitAt('yesterday', minutesAgo(1440))
  const lastWeek = visitAt('last-week', minutesAgo(9000))
  const today = [visitAt('begun', minutesAgo(10)), visitAt('later', minutesAgo(-60), { status: 'scheduled' })]
  const sources = { unresolved: [yesterday, lastWeek], today, approvals: [], now: NOW, navigate }
  // The actions run in the order of the alerts, so call number `index` belongs to the alert at
  // `index`. That holds only because earlier calls are cleared first.
  const describe = (changes: Partial<Parameters<typeof buildDashboardAlerts>[0]>) => {
    navigate.mockClear()
    const alerts = buildDashboardAlerts({ ...sources, ...changes })
    for (const { action } of alerts) action()
    return alerts.map(({ title }, index) => `${title} ${navigate.mock.calls[index]}`)
  }
  // The three are `yesterday`, `last-week` and `begun`. The path names `last-week` although it
  // comes second in the list, which shows that the alert sorts by start.
  const overdue = '۳ نوبت نیازمند تعیین وضعیت /appointments/last-week'
  expect(describe({})).toEqual([overdue, '۱ نوبت تایید نشده /appointments'])

  const { scheduledDate } = sampleVisit()
  const approvals = ['first', 'second'].map((id) => ({ id, scheduledDate }))
  expect(describe({ approvals })).toEqual([overdue, '۲ نوبت در انتظار تایید /appointments/first'])

  // While past days are still being read, nobody knows how many there are.
  expect(describe({ unresolved: null })).toEqual(['۱ نوبت تایید نشده /appointments'])
  // One visit may stand in both alerts: `over` has run past its length and is still `scheduled`.
  expect(describe({ unresolved: [], today: [visitAt('over', minutesAgo(90), { status: 'scheduled' })] })).toEqual([
    '۱ نوبت نیازمند تعیین وضعیت /appointments/over',
    '۱ نوبت تایید نشده /appointments',
  ])
})
