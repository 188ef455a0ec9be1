import Papa from 'papaparse'
import type { Sheet } from './import-rows'

/** Excel separates as its PC is set to: by "؛" in Iran. The comma comes last, since names and addresses hold some. */
const SEPARATORS = ['\t', '؛', ';', ','] as const

function findSeparator(text: string): string {
  const lines = text.replace(/"[^"]*"/g, '').split('\n')
  const count = (separator: string) => lines.filter((line) => line.includes(separator)).length
  return SEPARATORS.reduce((best, next) => (count(next) > count(best) ? next : best))
}

export async function readFirstSheet(bytes: ArrayBuffer): Promise<Sheet> {
  // Excel's "Unicode Text" begins with a byte that UTF-8 doesn't have.
  const encoding = new Uint8Array(bytes)[0] === 0xff ? 'utf-16le' : 'utf-8'
  // The decoder drops a byte-order mark. The parser would take the first kind of line end for the only one.
  const text = new TextDecoder(encoding).decode(bytes).replace(/\r\n?/g, '\n')
  const { data, errors } = Papa.parse<string[]>(text, { delimiter: findSeparator(text), newline: '\n' })
  if (errors.some(({ code }) => code === 'MissingQuotes')) throw new Error('A quote never closes')
  return data
}
