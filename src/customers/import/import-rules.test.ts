/*
 * Pins down the pure rules of the import: which files are accepted, what each phase sends, how
 * refusals read and how the template becomes a file. No request is made; the builders are called
 * directly and their output compared.
 */
import { expect, test } from 'vitest'
import {
  buildContactsImportBody,
  buildFileImportRequest,
  formatImportErrors,
  isAcceptedImportFile,
  toImportContacts,
  toTemplateBlob,
} from './import-rules'

test('spreadsheets are known by their ending', () => {
  const isAccepted = (name: string) => isAcceptedImportFile({ name })
  expect(['a.csv', 'مشتریان.XLSX'].every(isAccepted)).toBe(true)
  // The ending must be the last one and follow a dot, so "a.csv.txt" and a bare "csv" both fail.
  expect(['a.xls', 'a.csv.txt', 'csv'].some(isAccepted)).toBe(false)
})

test('a dry run carries no key, and the import itself no dry run', () => {
  const file = new File([], 'a.csv')
  const contacts = toImportContacts([
    { name: ' سارا ', phone: '۰۹۱۲۰۰۰۰۰۰۰' },
    { name: ' ', phone: '0935 000 0000' },
    { name: 'مینا', phone: '-' },
  ])
  // The blank name is left out, and the contact whose phone is "-" is dropped whole. toEqual
  // ignores keys that are undefined.
  expect(contacts).toEqual([{ phone: '09120000000', name: 'سارا' }, { phone: '09350000000' }])
  expect(buildFileImportRequest({ phase: 'preview', file })).toEqual({ query: { dryRun: 'true' }, body: { file } })
  // The flag is the text 'true' in a query but a boolean in a body.
  expect(buildContactsImportBody({ phase: 'preview', contacts })).toEqual({ contacts, dryRun: true })
  const commit = { phase: 'commit', idempotencyKey: 'k' } as const
  expect(buildFileImportRequest({ ...commit, file })).toEqual({ query: { idempotencyKey: 'k' }, body: { file } })
  expect(buildContactsImportBody({ ...commit, contacts })).toEqual({ contacts, idempotencyKey: 'k' })
})

test('refused rows are told with their place, as far as it is known', () => {
  const errors = [
    { row: 3, phone: '0912', message: ' شماره نامعتبر ' },
    { row: ' ', phone: '0912', message: 'تکراری' },
    { message: 'خالی' },
    { row: 4, message: ' ' },
    null,
  ]
  // A blank row number leaves no stray separator, and an entry without a message gives no line at
  // all.
  expect(formatImportErrors(errors)).toEqual(['3 · 0912: شماره نامعتبر', '0912: تکراری', 'خالی'])
  expect(formatImportErrors(Array(9).fill({ message: 'x' }))).toHaveLength(5)
})

test('the template becomes a file in whatever form it arrives', async () => {
  const file = new Blob(['name'])
  expect(toTemplateBlob(file)).toBe(file)
  for (const [answer, text] of [
    ['name,phone', 'name,phone'],
    [{ data: 'name' }, 'name'],
    [undefined, '""'],
    [{ a: 1 }, '{"a":1}'],
  ]) {
    // An undefined answer becomes an empty string in JSON, hence the two quotes.
    expect(await toTemplateBlob(answer).text()).toBe(text)
  }
})
