import { formatPersianDate, parseDayOfEitherCalendar } from '@/shared/time/jalali-date'
import { formatTehranDateTime } from '@/shared/time/tehran-time'
import { i18n } from '@/texts'
import type { FinanceReportColumn } from './report-kinds'
import type { ReportRow } from './report-records'

export interface ReportCell extends FinanceReportColumn {
  value: string | number
}

/** A table has no room on a phone: a row is its first text, its amount or else its date, and what remains. */
export function arrangeRow(row: ReportRow, columns: readonly FinanceReportColumn[]) {
  const cells = columns.flatMap((column): ReportCell | [] => {
    const value = Object.hasOwn(row, column.key) ? (row[column.key] ?? '') : ''
    return value === '' ? [] : { ...column, value }
  })
  const first = (format: ReportCell['format']) => cells.find((cell) => cell.format === format)
  const headline = first('text')
  const main = first('rial') ?? first('date')
  return { headline, main, others: cells.filter((cell) => cell !== headline && cell !== main) }
}

/** The key ends with the row's position, since two rows may name the same customer. */
export function getRowKey({ id, invoiceId, customerId, personnelId, shiftId }: ReportRow, position: number): string {
  const named = [id, invoiceId, customerId, personnelId, shiftId].find((value) => value && typeof value === 'string')
  return `${named ?? ''} ${position}`
}

const DAY_KEY = /^\d{4}-\d{2}-\d{2}$/

/** What can't be read as a date is shown as it came. */
export const formatFinanceReportDate = (text: string): string =>
  (DAY_KEY.test(text)
    ? formatPersianDate(parseDayOfEitherCalendar(text), 'D MMMM YYYY')
    : formatTehranDateTime(text)) || text

const PREFIX = /^finance\./

function findText(key: string): string | undefined {
  const text: unknown = i18n.getResource('fa', 'finance', key)
  return typeof text === 'string' ? text : undefined
}

export function getColumnLabel({ labelKey }: FinanceReportColumn): string {
  const key = labelKey.replace(PREFIX, '')
  return findText(key) ?? key
}

/** A slice is named by one of our texts, or by what somebody typed. */
export const getSliceLabel = (name: string): string => (PREFIX.test(name) && findText(name.replace(PREFIX, ''))) || name
