/*
 * Converts settings between what the service stores, what the fields show and what a save sends.
 * The card goes from settings to CardSettings and on to texts, and readCardTexts leads back;
 * findCardFaults judges the result. Modes and policies are narrowed from plain strings, with a
 * fallback for unknown ones.
 */
import type { CancelledDepositAction, OnlineCollectionMode } from '@/shared/lib/api/openapi/enumerations'
import type { CardSettings } from '../data/calls'
import { digitsOnly, formatCardNumber, isCardNumber } from '../data/card-number'
import { parseDepositToRials, toMoney } from '../data/money'
import type { FinanceSettings } from '../data/records'

/** Empty while the salon has no card. */
export const toCardSettings = (settings: FinanceSettings | null): CardSettings => ({
  cardNumber: digitsOnly(settings?.cardNumber ?? ''),
  accountHolderName: settings?.accountHolderName ?? '',
  defaultDepositBaseRials: settings?.defaultDeposit?.rials ?? null,
})

export type CardTexts = Record<keyof CardSettings, string>

/**
 * Amounts are held in rials but typed in toman, so 20000 becomes "2000". A missing deposit becomes
 * an empty text.
 */
export const toCardTexts = ({ cardNumber, accountHolderName, defaultDepositBaseRials }: CardSettings): CardTexts => ({
  cardNumber: formatCardNumber(cardNumber),
  accountHolderName,
  defaultDepositBaseRials: String(toMoney(defaultDepositBaseRials)?.toman ?? ''),
})

/** A deposit that can't be asked for becomes null. */
export const readCardTexts = (texts: CardTexts): CardSettings => ({
  cardNumber: digitsOnly(texts.cardNumber),
  accountHolderName: texts.accountHolderName.trim(),
  defaultDepositBaseRials: parseDepositToRials(texts.defaultDepositBaseRials),
})

/** Number and holder belong to one card, so a field that is refused holds all three of them back. */
export function findCardFaults(card: CardSettings): Record<keyof CardSettings, boolean> {
  // The round trip through the texts puts a stored card under the same rules as a typed one: 15000
  // rials turn into "1500", which is refused.
  const { cardNumber, accountHolderName, defaultDepositBaseRials } = readCardTexts(toCardTexts(card))
  return {
    cardNumber: !isCardNumber(cardNumber),
    accountHolderName: !accountHolderName,
    defaultDepositBaseRials: defaultDepositBaseRials === null,
  }
}

export interface CollectionRule {
  onlineCollectionMode: OnlineCollectionMode
}

export const toCollectionMode = (value: string): OnlineCollectionMode => (value === 'card_to_card' ? value : 'none')

export type PolicyChoice = CancelledDepositAction | 'MANAGER_DECISION'

export type DepositPolicy = Record<'onCustomerCancel' | 'onSalonCancel', PolicyChoice>

/**
 * 'SPLIT', for example, becomes MANAGER_DECISION, so no money is kept or refunded on the strength
 * of an unknown value.
 */
export const toPolicyChoice = (value: string): PolicyChoice =>
  value === 'KEEP_DEPOSIT' || value === 'REFUND_DEPOSIT' ? value : 'MANAGER_DECISION'
