/*
 * Turns an uploaded CSV or workbook into customer rows for the import. Reading, the search for the
 * phone column and the row limit come in that order, and each failure becomes a refusal that tells
 * the user how to mend the file.
 */
import { findImportColumns, type ImportPreviewRow, parseImportRows, type Sheet } from '@/customers/import/import-rows'
import { readFirstSheet as readCsv } from '@/customers/import/read-csv'
import { readFirstSheet as readWorkbook } from '@/customers/import/read-workbook'
import { invalid } from '../http/refusal'

const MAX_ROWS = 20_000

/**
 * Files the message under the field name file, as a validation error of the upload.
 */
const refuseFile = (message: string) => invalid({ file: [message] })

async function readSheet(file: File): Promise<Sheet> {
  // Decided by the file name alone, in either case; anything else is read as a workbook.
  const isCsv = /\.csv$/i.test(file.name)
  const sheet = await (isCsv ? readCsv : readWorkbook)(await file.arrayBuffer()).catch(() => {
    throw refuseFile('فایل خوانده نشد. آن را دوباره با فرمت XLSX یا CSV ذخیره کنید.')
  })
  // What a decoder puts in the place of letters that it can't read.
  if (isCsv && sheet.flat().some((cell) => String(cell).includes('\ufffd'))) {
    throw refuseFile('حروف فایل خوانا نیست. آن را با فرمت «CSV UTF-8» یا XLSX ذخیره کنید.')
  }
  return sheet
}

/** The filled rows of an uploaded list, numbered as its sheet numbers them. */
export async function readImportEntries(file: File | undefined): Promise<ImportPreviewRow[]> {
  if (!file) throw refuseFile('فایلی فرستاده نشده است.')
  const sheet = await readSheet(file)
  if (findImportColumns(sheet).phone < 0) {
    throw refuseFile('ستون شماره پیدا نشد. مانند الگو، در ردیف اول عنوان «شماره موبایل» را بنویسید.')
  }
  const entries = parseImportRows(sheet)
  // Counts the parsed entries, not the lines of the sheet, so blank rows don't use up the limit.
  if (entries.length > MAX_ROWS) throw refuseFile('فایل بیش از ۲۰٬۰۰۰ ردیف دارد. آن را به چند فایل تقسیم کنید.')
  return entries
}
