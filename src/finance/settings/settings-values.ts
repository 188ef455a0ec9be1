import type { OnlineCollectionMode } from '@/shared/lib/api/openapi/enumerations'
import type { CancellationPolicy, CardSettingsBody } from '../books/calls'
import { digitsOnly, formatCardNumber, isCardNumber } from '../books/card-number'
import { parseDepositToRials } from '../books/money'
import type { FinanceSettings } from '../books/records'

export type CardField = 'card' | 'holder' | 'deposit'

export type CardTexts = Record<CardField, string>

export const toCardTexts = (settings: FinanceSettings | null): CardTexts => ({
  card: formatCardNumber(settings?.cardNumber ?? ''),
  holder: settings?.accountHolderName ?? '',
  deposit: String(settings?.defaultDeposit?.toman ?? ''),
})

/** The three are saved together, so each field that is refused holds all of them back. */
export function readCardTexts({ card, holder, deposit }: CardTexts) {
  const accountHolderName = holder.trim()
  const rials = parseDepositToRials(deposit)
  const isRefused = { card: !isCardNumber(card), holder: !accountHolderName, deposit: rials === null }
  const body: CardSettingsBody | null =
    isRefused.card || isRefused.holder || rials === null
      ? null
      : { cardNumber: digitsOnly(card), accountHolderName, defaultDepositBaseRials: rials }
  return { body, isRefused }
}

export const toCollectionMode = (value: string): OnlineCollectionMode => (value === 'card_to_card' ? value : 'none')

export type PolicyChoice = CancellationPolicy[keyof CancellationPolicy]

export const toPolicyChoice = (value: string): PolicyChoice =>
  value === 'KEEP_DEPOSIT' || value === 'REFUND_DEPOSIT' ? value : 'MANAGER_DECISION'
