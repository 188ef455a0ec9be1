/*
 * Brings the service's varying type names down to one group name each and finds the words for a
 * ledger line. A name is normalised first, then looked up among the aliases, and the group it
 * yields picks the text.
 */
import type { WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { i18n, texts } from '@/texts'

/** The service has had several names for the same kind of movement. */
const ALIASES = Object.entries({
  top_up: ['topup', 'wallet_topup_intent'],
  sms_package: ['shadow_sms_purchase'],
  sms: ['sms_usage', 'shadow_sms_usage', 'legacy_sms_credits', 'sms_usage_log'],
  adjustment: ['admin_adjustment', 'admin_wallet'],
  personnel: ['personnel_daily'],
  payg_usage: ['payg_hour_consumption', 'hour_payg', 'hourly_payg', 'payg_hour'],
  daily_package: ['shadow_daily_package'],
  gift: ['gift_redemption'],
})

/**
 * " SMS-Usage " becomes "sms_usage": a run of spaces or hyphens turns into one underscore.
 */
const normalize = (name: string | null | undefined): string =>
  (name ?? '')
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_')

/**
 * A name without an alias is its own group, so "gift" and "gift_redemption" both give "gift".
 */
export function toLedgerGroup(type: string): string {
  const name = normalize(type)
  return ALIASES.find(([, aliases]) => aliases.includes(name))?.[0] ?? name
}

export const isCredit = ({ direction }: Pick<WalletLedgerEntry, 'direction'>): boolean =>
  normalize(direction) === 'credit'

/** Whether a set of texts has one for a word of the service. */
export const hasLabel = <Labels extends object>(labels: Labels, word: string): word is keyof Labels & string =>
  Object.hasOwn(labels, word)

/**
 * The entry type goes before the source: "new_kind" from "manual" has no text of its own and takes
 * that of the source.
 */
export function getLedgerLabel(entry: Pick<WalletLedgerEntry, 'entryType' | 'sourceType'>): string {
  const kind = toLedgerGroup(entry.entryType)
  const source = toLedgerGroup(entry.sourceType)
  if (hasLabel(texts.wallet.ledger.entryType, kind)) return i18n.t(`wallet:ledger.entryType.${kind}`)
  if (hasLabel(texts.wallet.ledger.sourceType, source)) return i18n.t(`wallet:ledger.sourceType.${source}`)
  return i18n.t('wallet:ledger.fallbackType')
}
