/*
 * Checks how service rows become the table, the donuts and the completion chart, and how the
 * second line of a row is put together. The `row` helper builds a full row whose name is also its
 * id, and each test overrides only what it is about. The expected labels are the app's real
 * Persian texts, so a change of wording there fails these tests.
 */
import { expect, test } from 'vitest'
import type { ServiceReportRow } from '@/shared/lib/api/openapi/records/reports'
import { i18n } from '@/texts'
import { describeServiceRow, getServicePerformance } from './service-performance'

const t = i18n.getFixedT('fa', 'reports')

const row = (name: string, more: Partial<ServiceReportRow> = {}): ServiceReportRow => ({
  serviceId: name,
  serviceName: name,
  revenue: 10_000,
  bookingCount: 2,
  completionRatePercent: 100,
  isMaintenanceService: false,
  ...more,
})

/**
 * The rows a and d tie on revenue, which shows that a tie keeps the given order. The rows c and d
 * have a rate of 100 and so stay out of the completion chart.
 */
const rows = [
  row('a', { completionRatePercent: 80 }),
  row('b', { revenue: 0, completionRatePercent: 33.5, parentServiceName: ' parent ' }),
  row('c', { revenue: 50_000 }),
  row('d'),
]

test('the table goes by revenue, the donuts by the service’s order, the columns by the lowest rate', () => {
  // In the charts b goes by its trimmed parent name, and its revenue of 0 keeps it out of the
  // second donut. Its rate of 33.5 and the rest of 66.5 are rounded separately, to 34 and 67.
  const { table, mostBooked, mostProfitable, lowestCompletion } = getServicePerformance(rows, [], t)
  expect(table.map(({ serviceId }) => serviceId)).toEqual(['c', 'a', 'd', 'b'])
  expect(mostBooked.map(({ label }) => label)).toEqual(['a', 'parent', 'c', 'd'])
  expect(mostProfitable.map(({ label }) => label)).toEqual(['a', 'c', 'd'])
  expect(lowestCompletion).toMatchObject({
    categories: ['parent', 'a'],
    series: [{ data: [34, 80] }, { data: [67, 20] }],
  })
})

test('a donut has five slices at most', () => {
  // The four highest counts keep their slices; the remaining 3, 2 and 1 are added up to 6 in the
  // fifth.
  const many = [3, 1, 7, 2, 6, 5, 4].map((bookingCount) => row(`s${bookingCount}`, { bookingCount }))
  const { mostBooked } = getServicePerformance(many, [], t)
  expect(mostBooked.map(({ label, value }) => `${label} ${value}`)).toEqual(['s7 7', 's6 6', 's5 5', 's4 4', 'سایر 6'])
})

test('a service without a name has its place in every chart', () => {
  const { mostBooked, lowestCompletion } = getServicePerformance([row('', { completionRatePercent: 50 })], [], t)
  expect([mostBooked[0]?.label, lowestCompletion.categories]).toEqual(['بدون نام', ['بدون نام']])
})

test('chosen services leave only their own rows', () => {
  // An id without a row, such as "gone", has no effect. The row d has a rate of 100, so no
  // categories are left.
  expect(getServicePerformance(rows, ['d', 'gone'], t)).toMatchObject({
    table: [{ serviceId: 'd' }],
    lowestCompletion: { categories: [] },
  })
})

/**
 * The row's revenue of 10,000 reads as 1,000 toman, a tenth of the amount stored.
 */
const FIGURES = '۱٬۰۰۰ تومان · ۲ نوبت · تکمیل ۱۰۰٪'

// The first row is no maintenance service, so its interval is left out. In the second the parent
// has the row's own name, so the category takes its place; in the third another parent displaces
// the category.
test.each<[Partial<ServiceReportRow>, string]>([
  [{ intervalDays: 21 }, FIGURES],
  [{ parentServiceName: 'مش', categoryName: ' مو ', isMaintenanceService: true }, `مو · ${FIGURES}`],
  [
    { parentServiceName: 'رنگ', categoryName: 'مو', isMaintenanceService: true, intervalDays: 21 },
    `خدمت والد: رنگ · ${FIGURES} · دوره ۲۱ روز`,
  ],
])('the second line of %o', (more, line) => {
  expect(describeServiceRow(row('مش', more), t).join(' · ')).toBe(line)
})
