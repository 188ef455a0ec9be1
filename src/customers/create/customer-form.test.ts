/*
 * Pins down the rules of the customer form: which fault is reported first, what goes into the
 * request, and when there is input to lose.
 */
import { expect, test } from 'vitest'
import {
  buildCustomerCreateSchema,
  EMPTY_CUSTOMER_FORM,
  hasCustomerFormInput,
  toCreateCustomerBody,
} from './customer-form'

/**
 * A valid base. Each case spreads one change over it, so a fault can only stem from that change.
 */
const sara = { ...EMPTY_CUSTOMER_FORM, name: 'سارا', phone: '09121234567' }

// An undefined message means that the values pass. 200 letters between two spaces do, since
// trimming comes before the length check; 201 don't.
test.each([
  [{ name: ` ${'س'.repeat(200)} ` }, undefined],
  [{ name: 'گل‌ناز ۲' }, undefined],
  [{ name: 'س'.repeat(201) }, 'نام نمی‌تواند بیشتر از ۲۰۰ کاراکتر باشد'],
  [{ name: '  ' }, 'لطفاً نام و نام خانوادگی مشتری را وارد کنید'],
  [{ name: 'Sara' }, 'فقط حروف فارسی مجاز است'],
  [{ phone: '' }, 'لطفاً شماره تماس را وارد کنید'],
  [{ email: '  ' }, 'ایمیل معتبر نیست'],
])('the first fault of the form, case %#', (typed, message) => {
  expect(buildCustomerCreateSchema().safeParse({ ...sara, ...typed }).error?.issues[0]?.message).toBe(message)
})

test('what is empty is not sent, and a birth date is its day in every zone', () => {
  // Half past midnight in local time: at UTC+3 the string reads 21:30 on 20 March, yet the body
  // must say the 21st.
  const birthdate = new Date(1990, 2, 21, 0, 30).toISOString()
  expect(toCreateCustomerBody({ ...sara, name: ' سارا ', notes: ' ', birthdate })).toEqual({
    name: 'سارا',
    phone: '09121234567',
    gender: 'female',
    birthdate: '1990-03-21T00:00:00.000Z',
  })
})

test('an untouched form holds nothing to lose', () => {
  const untouched = { ...EMPTY_CUSTOMER_FORM, name: ' ' }
  expect(hasCustomerFormInput(untouched, 'female')).toBe(false)
  expect(hasCustomerFormInput({ ...untouched, gender: 'male' }, 'female')).toBe(true)
  expect(hasCustomerFormInput({ ...untouched, notes: 'x' }, 'female')).toBe(true)
})
