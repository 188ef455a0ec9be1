import { expect, test } from 'vitest'
import { choosePortrait, getInitials } from './avatar-choice'

test.each([
  ['abc', 'male', 'male-1'],
  ['abc', 'female', 'female-1'],
  ['abc', undefined, 'female-1'],
  ['abc', 'OTHER', 'female-1'],
  ['a', 'male', 'male-2'],
  ['a', undefined, 'male-2'],
  // Its hash is the most negative 32-bit number, whose absolute value no longer fits into 32 bits.
  ['polygenelubricants', undefined, 'male-1'],
])('the seed %s with the gender %s has the face %s', (seed, gender, portrait) => {
  expect(choosePortrait(seed, gender)).toBe(portrait)
})

test.each([
  ['سمیرا کاظمی', 'س\u200cک'],
  ['  فاطمه‌سادات   موسوی نژاد ', 'ف\u200cم'],
  ['الهام', 'ا\u200cل'],
  ['آی‌سان', 'آ\u200cی'],
  ['', ''],
])('the initials of "%s" are "%s"', (name, initials) => {
  expect(getInitials(name)).toBe(initials)
})
