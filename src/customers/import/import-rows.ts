import { toSearchable } from '@/shared/search'
import { fromBirthDateIso } from '@/shared/time/birth-date'
import { formatPersianDate } from '@/shared/time/jalali-date'

export interface ImportPreviewRow {
  /** Its place in the sheet, where the header is 1, or among the picked contacts. */
  row: number
  name: string
  phone?: string
}

export const IMPORT_NAME_HEADERS = ['name', 'fullname', 'customername', 'نام', 'نامونامخانوادگی', 'ناممشتری']

// Many lists have the two names in a column each.
const GIVEN_NAME_HEADERS = ['firstname', 'givenname', 'نامکوچک', 'اسم']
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

const isWhole = ([first = '', ...others]: readonly string[]): boolean => first.includes(',') && !others.some(Boolean)

/** Where a PC doesn't separate by commas, the template's titles stay in one cell, and so may the lines below. */
function readLines(sheet: Sheet): string[][] {
  const lines = sheet.map((line) => line.map(toText))
  if (!isWhole(lines[0] ?? [])) return lines
  return lines.map((line) => (isWhole(line) ? line.join('').split(',').map(toText) : line))
}

const normalizeHeader = (title: string): string => toSearchable(title).replace(/[_-]/g, '')

export function findImportColumns(sheet: Sheet) {
  const titles = (readLines(sheet.slice(0, 1))[0] ?? []).map(normalizeHeader)
  const find = (names: string[]) => titles.findIndex((title) => names.includes(title))
  return {
    name: find([...IMPORT_NAME_HEADERS, ...GIVEN_NAME_HEADERS]),
    family: find(FAMILY_HEADERS),
    phone: find(IMPORT_PHONE_HEADERS),
    titled: titles.filter(Boolean).length,
  }
}

/** Some lists repeat the family's name beside the full one. */
const joinNames = (name = '', family = ''): string => (name.endsWith(` ${family}`) ? name : `${name} ${family}`.trim())

/** Only lists what the file holds. The service reads the file itself, so nothing is guessed or repaired here. */
export function parseImportRows(sheet: Sheet): ImportPreviewRow[] {
  const { name, family, phone } = findImportColumns(sheet)
  const hasColumns = [name, family, phone].some((column) => column >= 0)
  return readLines(sheet)
    .slice(1)
    .flatMap((cells, index): ImportPreviewRow[] => {
      const filled = cells.filter(Boolean)
      const row = index + 2
      if (filled.length === 0) return []
      if (!hasColumns) return [{ row, name: filled.slice(0, 2).join(' · ') }]
      return [{ row, name: joinNames(cells[name], cells[family]), phone: cells[phone] }]
    })
}
