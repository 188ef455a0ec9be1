/*
 * Pins down the rules for statuses, statistics and milestone bars.
 */
import { expect, test } from 'vitest'
import type { ReferralHistoryItem } from '@/shared/lib/api/openapi/records/referral'
import {
  computeReferralStats,
  getMilestonePercent,
  referralHistoryStatusKey,
  referralHistoryStatusVariant,
} from './referral-rules'

// "constructor" is a name that plain objects inherit; it must still come out as unknown.
test.each([
  [' Canceled ', 'cancelled', 'rose'],
  ['FULFILLED', 'fulfilled', 'success'],
  ['constructor', 'unknown', 'secondary'],
])('the status "%s" reads as %s', (sent, status, variant) => {
  expect([referralHistoryStatusKey(sent), referralHistoryStatusVariant(sent)]).toEqual([
    `history.status.${status}`,
    variant,
  ])
})

test('only granted rewards count, and of them only sound wallet amounts', () => {
  const reward = (amountRials: unknown, more?: Partial<ReferralHistoryItem>): ReferralHistoryItem => ({
    id: '',
    createdAt: '',
    kind: 'reward',
    status: ' Fulfilled',
    prizeType: 'wallet_rials',
    payload: { amountRials },
    ...more,
  })
  const entries = [
    reward(1000),
    reward('200'),
    reward(-5),
    reward(30, { prizeType: 'sms_credits' }),
    reward(4, { status: 'pending' }),
    reward(5, { kind: 'qualification' }),
  ]
  // The first four entries are fulfilled rewards, so 4 are counted, though -5 is no sound amount
  // and the fourth is not money. The sum is 1000 + 200, the latter sent as text. The count of -1
  // is raised to 0.
  expect(computeReferralStats(-1, entries)).toEqual({
    invitationsCount: 0,
    activatedRewardsCount: 4,
    walletRialsEarned: 1200,
  })
})

test.each([
  [2, 3, 67],
  [9, 3, 100],
  [2, 0, 0],
])('%i of %i fills the bar to %i', (currentCount, threshold, percent) => {
  expect(getMilestonePercent({ currentCount, threshold })).toBe(percent)
})
