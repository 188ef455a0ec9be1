/*
 * Checks how prize figures are read and how prizes become Persian labels, using the app's own
 * texts.
 */
import { describe, expect, test } from 'vitest'
import { i18n } from '@/texts'
import { formatReferralPrizes, readPrizePayloadNumber } from './referral-prizes'

const t = i18n.getFixedT('fa', 'referral')

describe('prizes of an invitation', () => {
  test.each([
    ['50', 50],
    [50, 50],
    ['0', null],
    ['-5', null],
    ['many', null],
    ['  ', null],
    [Number.POSITIVE_INFINITY, null],
  ])('reads the figure %j as %j', (value, expected) => {
    expect(readPrizePayloadNumber({ credits: value }, 'credits')).toBe(expected)
  })

  test('names what it knows, and passes over what is malformed', () => {
    // Five entries give three labels: the credits of 0 fall back to the general name, while the
    // bare text and the entry without a `prizeType` are dropped. The 500,000 rials read as 50,000
    // toman.
    const prizes = [
      { prizeType: 'sms_credits', payload: { credits: '50' } },
      { prizeType: 'wallet_rials', amountRials: 500_000 },
      { prizeType: 'sms_credits', payload: { credits: 0 } },
      'nonsense',
      { payload: { credits: 5 } },
    ]
    expect(formatReferralPrizes(prizes, t)).toEqual(['۵۰ اعتبار پیامک', '۵۰٬۰۰۰ تومان کیف پول', 'پاداش'])
    expect(formatReferralPrizes(undefined, t)).toEqual([])
  })
})
