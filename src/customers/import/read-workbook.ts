import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'
import { readSheet } from 'read-excel-file/universal'
import type { Sheet } from './import-rows'

const plain = new Intl.NumberFormat('en', { useGrouping: false, maximumFractionDigits: 20 })

/** Some programs store a long number, such as a phone, with an exponent. */
const toDigits = (stored: string): string => (/e/i.test(stored) ? plain.format(Number(stored)) : stored)

/** The format of a cell whose number is too long for a date. As a date, a phone number would be lost. */
const FORMAT_OF_LONG_NUMBER = / s="\d+"(?=[^<>]*><v>(\d{8}|[\d.]+E\d))/g

export async function readFirstSheet(bytes: ArrayBuffer): Promise<Sheet> {
  // The reader would unpack large parts in a worker, which the page's policy forbids; stored ones need none.
  const parts = unzipSync(new Uint8Array(bytes), { filter: ({ name }) => /\.(xml|rels)$/.test(name) })
  for (const [path, part] of Object.entries(parts)) {
    if (path.includes('/worksheets/')) parts[path] = strToU8(strFromU8(part).replace(FORMAT_OF_LONG_NUMBER, ''))
  }
  return readSheet(new Blob([zipSync(parts, { level: 0 })]), { parseNumber: toDigits })
}
