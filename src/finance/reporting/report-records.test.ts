/*
 * Feeds the two parsers broken and mixed answers. Single bad items, columns and cells are dropped,
 * while the rest stays. An earnings answer without a list gives null, but a ledger report always
 * gives a view.
 */
import { expect, test } from 'vitest'
import { FINANCE_REPORT_DEFAULT_COLUMNS } from './report-kinds'
import { parseEarningsReport, parseFinanceReportView } from './report-records'

test('an earnings report keeps what it can read', () => {
  // Null is no record, and the second item has no `personnelId`, so both go. The third stays with
  // its bad fields blanked: the name 7 becomes an empty string and the text "10" becomes null,
  // while a paid amount of 0 is kept as 0.
  const items = [null, { earningRials: 1 }, { personnelId: 'a', staffDisplayName: 7, earningRials: '10', paidRials: 0 }]
  expect(parseEarningsReport({ data: { items } })).toEqual({
    scopeLabel: '',
    items: [{ personnelId: 'a', staffDisplayName: '', earningRials: null, paidRials: 0 }],
  })
  expect([null, [], { items: {} }].map(parseEarningsReport)).toEqual([null, null, null])
})

// Each answer fails in another way: no object at all, an array around the report, wrong types with
// an unknown format, and a chart with one bad point. That single "2" in quotes costs the whole
// donut.
test.each([
  [null],
  [[{ rows: [{}] }]],
  [{ disclaimer: 1, rows: 'none', statistics: { columns: [{ key: 'a', labelKey: 'b', format: 'html' }] } }],
  [
    {
      charts: {
        expensesByCategory: [
          { name: 'a', y: 1 },
          { name: 'b', y: '2' },
        ],
      },
    },
  ],
])('%j is an empty report', (answer) => {
  const columns = FINANCE_REPORT_DEFAULT_COLUMNS.expenses
  expect(parseFinanceReportView(answer, 'expenses')).toEqual({ disclaimer: null, columns, rows: [], donut: null })
})

test('one column of its own replaces all the usual ones, and rows are flat', () => {
  const own = { key: 'sum', labelKey: 'finance.unit', format: 'rial' }
  const donut = [{ name: 'a', y: 1 }]
  // `x` has no label or format and is dropped, and `width` is cut from the good column. The rows
  // under `statistics` win, so the sum of 6 never shows; the inner object, the flag and the row 7
  // fall away.
  const answer = {
    statistics: {
      columns: [{ key: 'x' }, { ...own, width: 3 }],
      rows: [{ sum: 5, note: null, inner: {}, flag: true }, 7],
    },
    rows: [{ sum: 6 }],
    charts: { receivablesByAging: donut },
  }
  expect(parseFinanceReportView(answer, 'receivables')).toEqual({
    disclaimer: null,
    columns: [own],
    rows: [{ sum: 5, note: null }],
    donut,
  })
  // The chart is in the answer, but refunds have no chart key.
  expect(parseFinanceReportView(answer, 'refunds').donut).toBeNull()
})
