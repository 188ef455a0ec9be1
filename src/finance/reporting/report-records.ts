/*
 * Turns answers of unknown shape into the records that the report blocks draw. Nothing here throws
 * on a wrong type: a bad part is left out or replaced by null, an empty string or a default. The
 * two parsers differ at the top level, where earnings without a list give null and a ledger report
 * falls back to an empty view.
 */
import type { DonutPoint } from '@/ui/charts/chart-data'
import { toMoney } from '../data/money'
import { isFields, unwrapFinanceData } from '../data/records'
import {
  COLUMN_FORMATS,
  FINANCE_REPORT_CHART_KEYS,
  FINANCE_REPORT_DEFAULT_COLUMNS,
  type FinanceReportColumn,
  type FinanceReportKind,
} from './report-kinds'

const textOrEmpty = (value: unknown) => (typeof value === 'string' ? value : '')
/**
 * Lets the parser reach into nested fields without a check at each step, as a wrong value reads
 * like a record with no fields.
 */
const fieldsOf = (value: unknown) => (isFields(value) ? value : {})
const recordsIn = (list: unknown) => (Array.isArray(list) ? list.filter(isFields) : [])

export function parseEarningsReport(answer: unknown) {
  const report = unwrapFinanceData(answer)
  // Null tells an unreadable answer from a readable one with no staff, which gives an empty list.
  if (!isFields(report) || !Array.isArray(report.items)) return null
  // An item needs its `personnelId`, since the list uses it as key. Returning an empty array makes
  // `flatMap` drop the item.
  const items = recordsIn(report.items).flatMap(({ personnelId, ...item }) =>
    typeof personnelId === 'string'
      ? {
          personnelId,
          staffDisplayName: textOrEmpty(item.staffDisplayName),
          earningRials: toMoney(item.earningRials)?.rials ?? null,
          paidRials: toMoney(item.paidRials)?.rials ?? null,
        }
      : [],
  )
  return { scopeLabel: textOrEmpty(report.scopeLabel), items }
}

export type EarningsReport = NonNullable<ReturnType<typeof parseEarningsReport>>

export type ReportRow = Record<string, string | number | null>

export interface FinanceReportView {
  disclaimer: string | null
  columns: readonly FinanceReportColumn[]
  rows: ReportRow[]
  donut: DonutPoint[] | null
}

/**
 * Builds a new object from the three known fields, so extras don't come along. The empty array is
 * for `flatMap`, as above.
 */
function toColumn({ key, labelKey, format: given }: Record<string, unknown>): FinanceReportColumn | [] {
  // `find` gives back the known format with its narrow type, which a plain test with `includes`
  // would not.
  const format = COLUMN_FORMATS.find((known) => known === given)
  return typeof key === 'string' && typeof labelKey === 'string' && format ? { key, labelKey, format } : []
}

/**
 * Only flat values can be shown in a cell. Objects, arrays and booleans are left out of the row,
 * so a column that names such a field finds nothing there.
 */
const isCell = (entry: [string, unknown]): entry is [string, ReportRow[string]] =>
  entry[1] === null || typeof entry[1] === 'string' || typeof entry[1] === 'number'

const isPoint = (point: unknown): point is DonutPoint =>
  isFields(point) && typeof point.name === 'string' && typeof point.y === 'number'

/** An answer of any shape gives a view, at worst an empty one. */
export function parseFinanceReportView(answer: unknown, kind: FinanceReportKind): FinanceReportView {
  const report = fieldsOf(answer)
  const statistics = fieldsOf(report.statistics)
  // One readable column is enough to replace all the defaults; they are never mixed.
  const columns = recordsIn(statistics.columns).flatMap(toColumn)
  // The choice goes by whether `statistics.rows` is an array, not by what it holds: an empty one
  // still wins over `report.rows`.
  const rows = recordsIn(Array.isArray(statistics.rows) ? statistics.rows : report.rows)
  const chartKey = FINANCE_REPORT_CHART_KEYS[kind]
  // Undefined both for a kind without a chart and for an answer without that chart. Either way the
  // donut is null. It is also all or nothing, since a donut short of one slice would show wrong
  // shares.
  const chart = chartKey && fieldsOf(report.charts)[chartKey]
  return {
    disclaimer: typeof report.disclaimer === 'string' ? report.disclaimer : null,
    columns: columns.length > 0 ? columns : FINANCE_REPORT_DEFAULT_COLUMNS[kind],
    rows: rows.map((row) => Object.fromEntries(Object.entries(row).filter(isCell))),
    donut: Array.isArray(chart) && chart.every(isPoint) ? chart : null,
  }
}
