import { formatNumber, normalizeDigits } from '@/shared/digits'
import { convertRialsToToman, convertTomanToRials } from '@/shared/money'
import { i18n } from '@/texts'

const DEPOSIT_STEP_RIALS = 10_000

interface MoneyPair {
  rials: number
  /** Null where the rials make no whole toman. */
  toman: number | null
}

/** Whole rials only: an amount is never rounded. */
export const isAmount = (value: unknown): value is number => Number.isSafeInteger(value)

function tomanToRials(toman: number): number | null {
  const rials = convertTomanToRials(toman)
  return isAmount(toman) && isAmount(rials) ? rials : null
}

export const rialsToToman = (rials: number): number | null =>
  isAmount(rials) && rials % convertTomanToRials(1) === 0 ? convertRialsToToman(rials) : null

export const toMoney = (value: unknown): MoneyPair | null =>
  isAmount(value) ? { rials: value, toman: rialsToToman(value) } : null

/** An amount inside a sentence, to the rial like every other, and never parted from its unit. */
export function formatMoney(rials: number | null | undefined): string {
  const money = toMoney(rials)
  if (!money) return i18n.t('finance:notZero')
  return `${formatNumber(money.toman ?? money.rials)}\u00a0${i18n.t(money.toman === null ? 'finance:rial' : 'finance:unit')}`
}

/** Reads a count or a percentage as typed on any keyboard. In "2,5" the comma is no grouping: it is refused, not repaired. */
export function parseWholeNumber(text: string): number | null {
  const digits = normalizeDigits(text).trim()
  return /^\d{1,15}$/.test(digits) ? Number(digits) : null
}

/** Reads an amount, with any grouping. A sign or a fraction is refused, not repaired. */
export const parseDigitsInput = (text: string): number | null => parseWholeNumber(text.replace(/[٬،,_\s]/g, ''))

export function parseTomanOrZeroToRials(text: string): number | null {
  const toman = parseDigitsInput(text)
  return toman === null ? null : tomanToRials(toman)
}

export const parseTomanToRials = (text: string): number | null => parseTomanOrZeroToRials(text) || null

/** A deposit is whole thousands of toman: what is added in the last three digits tells one transfer from another. */
export function parseDepositToRials(text: string): number | null {
  const rials = parseTomanToRials(text)
  return rials !== null && rials % DEPOSIT_STEP_RIALS === 0 ? rials : null
}
