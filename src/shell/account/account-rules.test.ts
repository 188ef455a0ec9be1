/*
 * Pins down the rules of the account forms and labels: names, passwords, e-mail addresses, status
 * texts and the resend countdown. Most cases compare the very text a user reads, so a change of
 * wording fails here just as a change of rule does. Where undefined is expected, the input passes.
 */
import { describe, expect, it } from 'vitest'
import { getPasswordRequirementState } from '@/shared/password-rules'
import { changePasswordSchema, newPasswordSchema } from '../credentials/password-schema'
import { formatProfileDisplayName, profileEmailSchema, profileNameSchema } from '../credentials/profile-names'
import { formatCountdown } from '../credentials/resend-cooldown'
import { getAccountActivityStatusLabel, getUserStatusLabel } from './profile-status'

const MISMATCH = 'رمز عبور و تکرار آن مطابقت ندارند'

/**
 * Gives undefined when parsing succeeded, as there is no error then. Reading only the first issue
 * makes the order of the checks part of what is tested.
 */
const firstMessage = (result: { error?: { issues: { message: string }[] } }) => result.error?.issues[0]?.message

describe('a name', () => {
  // Outer spaces, the zero-width non-joiner and Persian digits pass; Latin letters, Latin digits
  // and the hyphen do not. The last name has 201 letters, one above the limit.
  it.each([
    ['  نگار رستمی ', undefined],
    ['مه\u200cسا', undefined],
    ['سالن ۲', undefined],
    ['ن', 'نام باید حداقل ۲ کاراکتر باشد'],
    ['Negar', 'فقط حروف فارسی مجاز است'],
    ['نگار 2', 'فقط حروف فارسی مجاز است'],
    ['نگار-رستمی', 'فقط حروف فارسی مجاز است'],
    ['ن'.repeat(201), 'نام نمی‌تواند بیشتر از ۲۰۰ کاراکتر باشد'],
  ])('%j: %s', (name, message) => {
    expect(firstMessage(profileNameSchema.safeParse({ name }))).toBe(message)
  })

  it('falls back to the number, and then to a dash', () => {
    // The name is a single space, so this covers a blank name and not just an empty one.
    const profile = { id: '1', name: ' ', phone: '0912', email: null, isEmailVerified: false, isPhoneVerified: true }
    expect(formatProfileDisplayName({ ...profile, status: 'active' })).toBe('0912')
    expect(formatProfileDisplayName({ ...profile, phone: '', status: 'active' })).toBe('—')
  })
})

describe('a new password', () => {
  // Three characters and 126 more make 129, one above the limit of 128. The prefix already meets
  // the letter and digit rules, so only the length can fail.
  const long = `Aa1${'x'.repeat(126)}`
  it.each([
    ['Aa1', 'گذرواژه باید حداقل ۸ کاراکتر باشد'],
    [long, 'رمز عبور بیش از حد طولانی است'],
    ['گذرواژه۱۲۳', 'گذرواژه باید حداقل شامل یک حرف کوچک و حرف بزرگ باشد'],
    ['abcdefg1', 'گذرواژه باید حداقل شامل یک حرف کوچک و حرف بزرگ باشد'],
    ['Abcdefgh', 'گذرواژه باید شامل حداقل یک عدد باشد'],
    ['Abcdefg1', undefined],
  ])('%s', (password, message) => {
    expect(firstMessage(newPasswordSchema.safeParse(password))).toBe(message)
  })

  it('meets every listed requirement also when it is too long', () => {
    expect(getPasswordRequirementState(long)).toEqual({ hasDigit: true, hasMixedCase: true, minLength: true })
  })
})

// A row holds the current, the new and the repeated password, then the expected messages by field.
// The first row breaks two rules and gets both messages. In the fourth a trailing space is enough
// for a mismatch, so the repeat is not trimmed.
it.each([
  ['', 'Abcdefg1', 'Abcdefg2', { currentPassword: 'رمز عبور فعلی الزامی است', confirmPassword: MISMATCH }],
  ['Abcdefg1', 'Abcdefg1', 'Abcdefg1', { newPassword: 'رمز عبور جدید نباید با رمز عبور فعلی یکسان باشد' }],
  ['old', 'Abcdefg1', '', { confirmPassword: 'تکرار رمز عبور الزامی است' }],
  ['old', 'Abcdefg1', 'Abcdefg1 ', { confirmPassword: MISMATCH }],
  ['old', 'Abcdefg1', 'Abcdefg1', {}],
])('changing the password from %j to %j, repeated as %j', (currentPassword, newPassword, confirmPassword, messages) => {
  // Object.fromEntries keeps the last entry of a key, so the issues are reversed below to let the
  // first one win. Success has no error and yields an empty object, as in the last row.
  const { error } = changePasswordSchema.safeParse({ currentPassword, newPassword, confirmPassword })
  // Each field shows the first of its messages.
  expect(Object.fromEntries((error?.issues ?? []).toReversed().map(({ path, message }) => [path[0], message]))).toEqual(
    messages,
  )
})

it('an e-mail address says the first thing that is wrong with it', () => {
  // Two spaces count as a missing address, not as a malformed one.
  const message = (email: string) => firstMessage(profileEmailSchema.safeParse({ email }))
  expect(message('  ')).toBe('ایمیل الزامی است')
  expect(message('negar@')).toBe('فرمت ایمیل معتبر نیست')
  expect(profileEmailSchema.parse({ email: ' negar@salon.example ' })).toEqual({ email: 'negar@salon.example' })
})

it('a status that nobody knows is called unknown', () => {
  // The two functions word the same status differently, so both are checked.
  expect([getUserStatusLabel('suspended'), getUserStatusLabel('frozen')]).toEqual(['تعلیق شده', 'نامشخص'])
  expect([getAccountActivityStatusLabel('suspended'), getAccountActivityStatusLabel('frozen')]).toEqual([
    'معلق',
    'نامشخص',
  ])
})

it('a countdown reads as minutes and seconds', () => {
  // 125 seconds are 2 minutes and 5 seconds; the seconds are padded to two digits, the minutes are
  // not.
  expect([60, 59, 125, 5].map(formatCountdown)).toEqual(['۱:۰۰', '۰:۵۹', '۲:۰۵', '۰:۰۵'])
})
