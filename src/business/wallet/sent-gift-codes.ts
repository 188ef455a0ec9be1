import type { Heard } from '@/session/writes/unseen-answers'
import { isRecord } from '@/shared/record'
import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

/** A gift code that went out and was not refused. All tabs know of it, and a reload keeps it. */
interface SentGiftCode {
  id: string
  /** Its digest: until it is redeemed, the code itself is worth money. */
  code: string
  sentAt: number
  /** The newest lines of the ledger just before. */
  known: readonly string[]
  /** When its owner was told what it was worth. */
  told?: Heard
}

/** Later than this, the ledger's first page tells nothing certain about it. */
const DOUBT_LASTS_MS = 30 * 60_000

const isOpen = (entry: unknown): entry is SentGiftCode =>
  isRecord(entry) && Array.isArray(entry.known) && Date.now() - Number(entry.sentAt) < DOUBT_LASTS_MS

const keyOf = (businessId: string) => STORAGE_KEYS.sentGiftCodesPrefix + businessId

/** The oldest first. */
export function readSentGiftCodes(businessId: string): SentGiftCode[] {
  const stored = jsonLocalStorage.get(keyOf(businessId))
  return Array.isArray(stored) ? stored.filter(isOpen) : []
}

export const changeSentGiftCodes = (businessId: string, change: (sent: SentGiftCode[]) => SentGiftCode[]): void =>
  jsonLocalStorage.set(keyOf(businessId), change(readSentGiftCodes(businessId)))
