/*
 * Checks the validation of single customer fields and the patches built from them.
 */
import { expect, test } from 'vitest'
import { buildCustomerFieldPatch, type CustomerEditableField, validateCustomerField } from './customer-fields'

// Null means accepted. Names have no upper length, and blanks around an email are ignored.
test.each<[CustomerEditableField, string, string | null]>([
  ['name', '   ', 'لطفاً نام و نام خانوادگی مشتری را وارد کنید'],
  ['name', 'Sara', 'فقط حروف فارسی مجاز است'],
  ['name', 'س'.repeat(300), null],
  ['email', 'sara@', 'ایمیل معتبر نیست'],
  ['email', ' sara@example.com ', null],
  ['email', ' ', null],
  ['gender', '', 'لطفاً جنسیت مشتری را انتخاب کنید'],
])('checking the %s, case %#', (field, typed, message) => {
  expect(validateCustomerField(field, typed)).toBe(message)
})

// The birth date is 01:00 local time. At UTC+3:30 that is 21:30 UTC on 20 March, yet the patch
// must keep the 21st.
test.each<[CustomerEditableField, string, string | null]>([
  ['name', ' سارا ', 'سارا'],
  ['email', ' ', null],
  ['notes', '', null],
  ['birthdate', new Date(1990, 2, 21, 1).toISOString(), '1990-03-21T00:00:00.000Z'],
])('the patch of the %s holds that field alone', (field, typed, sent) => {
  expect(buildCustomerFieldPatch(field, typed)).toEqual({ [field]: sent })
})
