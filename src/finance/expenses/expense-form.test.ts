/*
 * Checks which expense forms become a body and which field is named when one is refused.
 */
import { expect, test } from 'vitest'
import { readExpense } from './expense-form'

/**
 * Spaces and Persian digits are deliberate: the amount of 12,000 must come out as 120,000 rials.
 */
const VALID = { category: ' اجاره ', amount: '۱۲٬۰۰۰', payee: ' ', moment: new Date('2026-05-10T05:00:00Z') }

// Compared as JSON, since that drops an undefined payee.
test('an expense goes out trimmed, in rials and without an empty payee', () => {
  expect(JSON.stringify(readExpense(VALID).body)).toBe(
    '{"category":"اجاره","amountRials":120000,"occurredAt":"2026-05-10T05:00:00.000Z"}',
  )
})

test.each([
  [{ category: '  ' }, 'category'],
  [{ amount: '0' }, 'amountRials'],
  [{ amount: '-500' }, 'amountRials'],
  [{ amount: '1.5' }, 'amountRials'],
  [{ moment: new Date(Number.NaN) }, 'occurredAt'],
])('%o is refused', (changes, field) => {
  // Each case spoils one field, so exactly one may be named.
  expect(readExpense({ ...VALID, ...changes })).toEqual({ body: null, refused: [field] })
})
