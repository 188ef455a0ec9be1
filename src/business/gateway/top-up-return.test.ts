/*
 * Replays what one tab noted of its top-ups, then checks what a settled return is called.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { stubStorage } from '../checkout/checkout-fixtures'
import { noteTopUpBegun, noteTopUpPaid, readTopUpOutcome } from './top-up-return'

afterEach(() => vi.unstubAllGlobals())

const [begin, pay] = [noteTopUpBegun, noteTopUpPaid]

// Traced for begin, begin, pay: the second begin finds a note and makes it 'several', which pay
// leaves alone, so the outcome is 'over'.
test.each([
  ['the only one, which was paid', [begin, pay], 'paidBefore'],
  ['the only one, which failed', [begin], 'over'],
  ['one that failed before another was paid', [begin, begin, pay], 'over'],
  ['one that failed after another was paid, whose result was looked at again', [begin, pay, begin, pay], 'over'],
  ['one of another tab', [], 'over'],
])('a top-up that the gateway calls settled is %s', (_, steps, outcome) => {
  stubStorage()
  for (const step of steps) step()
  expect(readTopUpOutcome('failed', 'already_completed')).toBe(outcome)
})
