/*
 * Turns the prizes sent by the service into short labels. `formatReferralPrizes` takes an
 * unchecked list, shapes each record into a prize and hands it to `formatReferralPrize`, which
 * reads the figure through `readPrizePayloadNumber`. Bad data costs precision, not the list: a
 * known type without a usable figure gets a general label.
 */
import type { TFunction } from 'i18next'
import { toPersianDigits } from '@/shared/digits'
import type { ReferralPrize } from '@/shared/lib/api/openapi/records/referral'
import { formatPrice } from '@/shared/money'
import { isRecord } from '@/shared/record'

type Translate = TFunction<'referral'>

/** A figure above 0, also when the service sends it as a text. */
export function readPrizePayloadNumber(payload: ReferralPrize['payload'], field: string): number | null {
  const value = payload?.[field]
  // A text such as "many" becomes NaN here and is refused below, as are infinity, 0 and less.
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) && number > 0 ? number : null
}

export function formatReferralPrize(prize: ReferralPrize | null | undefined, t: Translate): string | null {
  if (!prize?.prizeType) return null
  if (prize.prizeType === 'sms_credits') {
    const credits = readPrizePayloadNumber(prize.payload, 'credits')
    if (credits) return t('prizes.smsCredits', { credits: toPersianDigits(credits) })
  }
  if (prize.prizeType === 'wallet_rials') {
    const rials = readPrizePayloadNumber(prize.payload, 'amountRials')
    if (rials) return t('prizes.walletRials', { amount: formatPrice(rials) })
  }
  // Reached by unknown types as well as by known ones whose figure was null.
  return t('prizes.generic')
}

/** Labels of the prizes that have one; a prize without a payload carries its figures itself. */
export function formatReferralPrizes(prizes: unknown, t: Translate): string[] {
  if (!Array.isArray(prizes)) return []
  return prizes.filter(isRecord).flatMap((entry) => {
    const prizeType = typeof entry.prizeType === 'string' ? entry.prizeType : null
    const payload = isRecord(entry.payload) && !Array.isArray(entry.payload) ? entry.payload : entry
    // `flatMap` drops the empty array, so a prize without a type leaves no gap.
    return formatReferralPrize({ prizeType, payload }, t) ?? []
  })
}
