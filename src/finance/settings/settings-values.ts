import type { CancelledDepositAction, OnlineCollectionMode } from '@/shared/lib/api/openapi/enumerations'
import type { CardSettings } from '../books/calls'
import { digitsOnly, formatCardNumber, isCardNumber } from '../books/card-number'
import { parseDepositToRials, toMoney } from '../books/money'
import type { FinanceSettings } from '../books/records'

/** Empty while the salon has no card. */
export const toCardSettings = (settings: FinanceSettings | null): CardSettings => ({
  cardNumber: digitsOnly(settings?.cardNumber ?? ''),
  accountHolderName: settings?.accountHolderName ?? '',
  defaultDepositBaseRials: settings?.defaultDeposit?.rials ?? null,
})

export type CardTexts = Record<keyof CardSettings, string>

export const toCardTexts = ({ cardNumber, accountHolderName, defaultDepositBaseRials }: CardSettings): CardTexts => ({
  cardNumber: formatCardNumber(cardNumber),
  accountHolderName,
  defaultDepositBaseRials: String(toMoney(defaultDepositBaseRials)?.toman ?? ''),
})

/** Null stands for a deposit that can't be asked for. */
export const readCardTexts = (texts: CardTexts): CardSettings => ({
  cardNumber: digitsOnly(texts.cardNumber),
  accountHolderName: texts.accountHolderName.trim(),
  defaultDepositBaseRials: parseDepositToRials(texts.defaultDepositBaseRials),
})

/** Number and holder belong to one card, so a field that is refused holds all three of them back. */
export function findCardFaults(card: CardSettings): Record<keyof CardSettings, boolean> {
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

export const toPolicyChoice = (value: string): PolicyChoice =>
  value === 'KEEP_DEPOSIT' || value === 'REFUND_DEPOSIT' ? value : 'MANAGER_DECISION'
