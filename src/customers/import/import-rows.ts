import { fromBirthDateIso } from '@/shared/time/birth-date'
import { formatPersianDate } from '@/shared/time/jalali-date'

export interface ImportPreviewRow {
  /** Its place in the sheet, where the header is 1, or among the picked contacts. */
  row: number
  name: string
  phone?: string
}

export const IMPORT_NAME_HEADERS = ['name', 'fullname', 'customername', 'نام', 'نامونامخانوادگی', 'ناممشتری']
export const IMPORT_PHONE_HEADERS = [
  'phone',
  'mobile',
  'tel',
  'telephone',
  'phonenumber',
  'mobilephone',
  'شماره',
  'شمارهتلفن',
  'شمارهتماس',
  'شمارههمراه',
  'شمارهموبایل',
  'تلفن',
  'موبایل',
]

export type Sheet = readonly (readonly unknown[])[]

/** A workbook's date is a day at midnight in UTC, like a birth date. One that no calendar has is read as empty. */
const toText = (cell: unknown): string =>
  cell instanceof Date ? formatPersianDate(fromBirthDateIso(String(cell)), 'YYYY/MM/DD') : String(cell ?? '').trim()

const normalizeHeader = (cell: unknown): string =>
  toText(cell)
    .toLowerCase()
    .replaceAll('\u064a', '\u06cc')
    .replaceAll('\u0643', '\u06a9')
    .replace(/[\s_\u200c-]+/g, '')

export function findImportColumns([header = []]: Sheet) {
  const find = (names: string[]) => header.findIndex((cell) => names.includes(normalizeHeader(cell)))
  return { name: find(IMPORT_NAME_HEADERS), phone: find(IMPORT_PHONE_HEADERS) }
}

/** Only lists what the file holds. The service reads the file itself, so nothing is guessed or repaired here. */
export function parseImportRows(sheet: Sheet): ImportPreviewRow[] {
  const { name, phone } = findImportColumns(sheet)
  return sheet.slice(1).flatMap((line, index): ImportPreviewRow[] => {
    const cells = line.map(toText)
    const filled = cells.filter(Boolean)
    const row = index + 2
    if (filled.length === 0) return []
    if (name < 0 && phone < 0) return [{ row, name: filled.slice(0, 2).join(' · ') }]
    return [{ row, name: cells[name] ?? '', phone: cells[phone] }]
  })
}
