import Papa from 'papaparse'
import { readSheet } from 'read-excel-file/node'
import { toSearchable } from '@/shared/search'
import { invalid } from '../http/refusal'

export interface ImportEntry {
  row: number
  name: string
  phone: string
}

const MAX_ROWS = 20_000
const NAME_HEADER = /^((full|customer)?name|نام(مشتری|ونامخانوادگی)?)$/
const PHONE_HEADER = /^((tele|mobile)?phone|phonenumber|mobile|tel|شماره(تلفن|تماس|همراه|موبایل)?|تلفن|موبایل)$/

const refuseFile = (message: string) => invalid({ file: [message] })
const unreadable = () => refuseFile('فایل خوانده نشد. آن را دوباره با فرمت XLSX یا CSV ذخیره کنید.')

function decode(bytes: ArrayBuffer): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    throw refuseFile('حروف فایل خوانا نیست. آن را با فرمت «CSV UTF-8» یا XLSX ذخیره کنید.')
  }
}

async function readCells(file: File): Promise<unknown[][]> {
  const bytes = await file.arrayBuffer()
  if (!/\.csv$/i.test(file.name)) return readSheet(Buffer.from(bytes)).catch(() => Promise.reject(unreadable()))
  const { data, errors } = Papa.parse<string[]>(decode(bytes).replace(/\r\n?/g, '\n'), { delimiter: ',' })
  if (errors.some(({ code }) => code === 'MissingQuotes')) throw unreadable()
  return data
}

/** The filled rows of an uploaded list, numbered as its sheet numbers them. */
export async function readImportEntries(file: File | undefined): Promise<ImportEntry[]> {
  if (!file) throw refuseFile('فایلی فرستاده نشده است.')
  const [header = [], ...lines] = (await readCells(file)).map((line) => line.map((cell) => String(cell ?? '').trim()))
  const titles = header.map((title) => toSearchable(title).replace(/[_-]/g, ''))
  const nameColumn = titles.findIndex((title) => NAME_HEADER.test(title))
  const phoneColumn = titles.findIndex((title) => PHONE_HEADER.test(title))
  if (phoneColumn < 0) {
    throw refuseFile('ستون شماره پیدا نشد. مانند الگو، در ردیف اول عنوان «شماره موبایل» را بنویسید.')
  }
  const entries = lines.flatMap((cells, index) =>
    cells.some(Boolean) ? [{ row: index + 2, name: cells[nameColumn] ?? '', phone: cells[phoneColumn] ?? '' }] : [],
  )
  if (entries.length > MAX_ROWS) throw refuseFile('فایل بیش از ۲۰٬۰۰۰ ردیف دارد. آن را به چند فایل تقسیم کنید.')
  return entries
}
