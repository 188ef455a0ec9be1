/*
 * Checks that a stored delay snaps to a choice and that an overlong apology is left out of the
 * body.
 */
import { expect, test } from 'vitest'
import { pickSendable, snapSmsDelayMinutes } from './survey'

test('a stored delay becomes the nearest that can be chosen', () => {
  expect([15, 16, 45, 1000, null, Number.NaN].map(snapSmsDelayMinutes)).toEqual([0, 30, 30, 60, 0, 0])
})

test('an apology that is too long holds back only itself', () => {
  expect(pickSendable({ isEnabled: false, apologyMessage: 'آ'.repeat(1001) })).toEqual({ isEnabled: false })
  // An empty apology is still sent; 1000 characters are the most that pass.
  for (const apologyMessage of ['', 'آ'.repeat(1000)])
    expect(pickSendable({ apologyMessage })).toEqual({ apologyMessage })
})
