import { toSearchable } from '@/shared/search'
import { fromBirthDateIso } from '@/shared/time/birth-date'
import { formatPersianDate } from '@/shared/time/jalali-date'

export interface ImportPreviewRow {
  /** Its place in the sheet, where the header is 1, or among the picked contacts. */
  row: number
  name: string
  phone?: string
}

export const IMPORT_NAME_HEADERS = [
  'name',
  'fullname',
  'customername',
  'firstname',
  'نام',
  'نامونامخانوادگی',
  'ناممشتری',
  'نامکوچک',
]

/** Many lists have the family's name in a column of its own. */
const FAMILY_HEADERS = ['lastname', 'family', 'familyname', 'surname', 'نامخانوادگی', 'فامیل', 'فامیلی']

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

/** Where a PC doesn't separate by commas, a line of the template stays in its first cell. */
function toCells(line: readonly unknown[]): string[] {
  const [first = '', ...others] = line.map(toText)
  return others.some(Boolean) ? [first, ...others] : first.split(',').map(toText)
}

const normalizeHeader = (title: string): string => toSearchable(title).replace(/[_-]/g, '')

export function findImportColumns([header = []]: Sheet) {
  const titles = toCells(header).map(normalizeHeader)
  const find = (names: string[]) => titles.findIndex((title) => names.includes(title))
  return {
    /** In the order in which a name is said, whatever their order in the sheet. */
    names: [find(IMPORT_NAME_HEADERS), find(FAMILY_HEADERS)].filter((column) => column >= 0),
    phone: find(IMPORT_PHONE_HEADERS),
    titled: titles.filter(Boolean).length,
  }
}

/** Only lists what the file holds. The service reads the file itself, so nothing is guessed or repaired here. */
export function parseImportRows(sheet: Sheet): ImportPreviewRow[] {
  const { names, phone } = findImportColumns(sheet)
  return sheet.slice(1).flatMap((line, index): ImportPreviewRow[] => {
    const cells = toCells(line)
    const filled = cells.filter(Boolean)
    const row = index + 2
    if (filled.length === 0) return []
    if (names.length === 0 && phone < 0) return [{ row, name: filled.slice(0, 2).join(' · ') }]
    const name = names.flatMap((column) => cells[column] || []).join(' ')
    return [{ row, name, phone: cells[phone] }]
  })
}
