import { awaitedCode } from '@/shared/app-release'
import { type ImportPreviewRow, parseImportRows } from './import-rows'

/** The code that reads files could not be fetched: the file is not to blame. */
export class MissingReaderError extends Error {}

/**
 * The file's rows, and a copy of the bytes that they were read from. Both runs send the copy: what was checked is
 * what is imported, and a browser refuses to upload a file that was saved again since it was chosen.
 */
export async function readImportFile(chosen: File): Promise<{ file: File; rows: ImportPreviewRow[] }> {
  const reader = chosen.name.toLowerCase().endsWith('.csv') ? import('./read-csv') : import('./read-workbook')
  const [bytes, { readFirstSheet }] = await Promise.all([
    chosen.arrayBuffer(),
    awaitedCode(reader).catch(() => Promise.reject(new MissingReaderError())),
  ])
  return {
    file: new File([bytes], chosen.name, { type: chosen.type }),
    rows: parseImportRows(await readFirstSheet(bytes)),
  }
}
