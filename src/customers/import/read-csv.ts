import Papa from 'papaparse'
import type { Sheet } from './import-rows'

export async function readFirstSheet(bytes: ArrayBuffer): Promise<Sheet> {
  // The decoder drops a byte-order mark. The parser would take the first kind of line end for the only one.
  const text = new TextDecoder().decode(bytes).replace(/\r\n?/g, '\n')
  const { data, errors } = Papa.parse<string[]>(text, { delimiter: ',', newline: '\n' })
  if (errors.some(({ code }) => code === 'MissingQuotes')) throw new Error('A quote never closes')
  return data
}
