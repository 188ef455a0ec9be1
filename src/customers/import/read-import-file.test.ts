/*
 * Runs real CSV and workbook bytes through readImportFile and compares the rows that come out.
 * Workbooks are written by a library and, where a program's odd way of storing a number is wanted,
 * unzipped, patched in the sheet's XML and zipped again. The helper list flattens each row to one
 * string, so an expectation shows number, name and phone together.
 */
import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import writeExcelFile from 'write-excel-file/node'
import { readImportFile } from './read-import-file'

async function list(name: string, content: BlobPart): Promise<string[]> {
  const { rows } = await readImportFile(new File([content], name))
  // "-" stands for a phone that is undefined, while an empty one leaves nothing after the bar.
  return rows.map(({ row, name, phone }) => `${row}|${name}|${phone ?? '-'}`)
}

// Blank lines are skipped but still counted: in the first case the second customer is row 5, after
// rows 3 and 4 held nothing. With semicolons the line is a single cell under an unknown header, so
// it is listed whole as a name.
test.each([
  [
    'a mark, mixed line ends, blank and ragged rows',
    '\ufeffنام مشتري,Mobile_Phone\r\n"احمدی, سارا", 0912 \r\n\r\n , \nمینا\r\n',
    ['2|احمدی, سارا|0912', '5|مینا|-'],
  ],
  ['phones alone', 'شماره موبایل\n0912', ['2||0912']],
  ['no known header', 'a,b,c,d\n,سارا,0912,x', ['2|سارا · 0912|-']],
  ['semicolons', 'name;phone\nسارا;0912', ['2|سارا;0912|-']],
  ['nothing', '', []],
])('a CSV file with %s', async (_, text, rows) => {
  expect(await list('list.CSV', text)).toEqual(rows)
})

test('a workbook keeps the numbers of its rows, and lists a number as its digits', async () => {
  const sheet = [['نام', 'تلفن'], ['سارا', 9121234567], [], ['مینا', 111]]
  const parts = unzipSync(await writeExcelFile(sheet).toBuffer())
  const path = 'xl/worksheets/sheet1.xml'
  // 111 is a placeholder, swapped for a number with an exponent, which must come out as plain
  // digits.
  const cells = strFromU8(parts[path] ?? new Uint8Array()).replace('>111<', '>9.351234567E9<')
  const workbook = zipSync({ ...parts, [path]: strToU8(cells) })
  expect(await list('list.xlsx', workbook)).toEqual(['2|سارا|9121234567', '4|مینا|9351234567'])
})

test('a phone that is formatted as a date is still a phone, and a date that no calendar has is empty', async () => {
  const format = 'yyyy/mm/dd'
  const sheet = [
    ['نام', 'تلفن'],
    ['سارا', { value: 9121234567, format }],
    ['مینا', { value: 9351234567, format }],
  ]
  const parts = unzipSync(await writeExcelFile(sheet).toBuffer())
  const path = 'xl/worksheets/sheet1.xml'
  // The formula stands between the cell's tag and its value, so the pattern that strips the format
  // does not match. The number is then read as a date far beyond what a Date can hold, and its
  // text is empty.
  const cells = strFromU8(parts[path] ?? new Uint8Array()).replace('<v>935', '<f>1*9351234567</f><v>935')
  const workbook = zipSync({ ...parts, [path]: strToU8(cells) })
  expect(await list('list.xlsx', workbook)).toEqual(['2|سارا|9121234567', '3|مینا|'])
})

test('a workbook without known titles lists its dates as dates', async () => {
  // A date's day number has five digits here, below the eight at which a format is stripped, so it
  // stays a date.
  const sheet = [['عضویت'], [new Date('2026-03-21'), 'سارا']]
  const workbook = await writeExcelFile(sheet, { dateFormat: 'yyyy/mm/dd' }).toBuffer()
  expect(await list('list.xlsx', new Uint8Array(workbook))).toEqual(['2|۱۴۰۵/۰۱/۰۱ · سارا|-'])
})

test.each([
  ['list.csv', 'name,phone\n"سارا,0912\nمینا,0935'],
  ['renamed.xlsx', 'name,phone\nسارا,0912'],
  ['password.xlsx', new Uint8Array([0xd0, 0xcf, 0x11, 0xe0, 0xa1, 0xb1, 0x1a, 0xe1, ...new Uint8Array(512)])],
  ['letter.xlsx', zipSync({ 'word/document.xml': strToU8('<document/>') })],
])('%s cannot be read', async (name, content) => {
  // One has an open quote, two are no zip archive, and one is an archive without a workbook. Any
  // error passes; its kind is not checked.
  await expect(list(name, content)).rejects.toThrow()
})
