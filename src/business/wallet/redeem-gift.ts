import { QUIET } from '@/session/error-toasts'
import { walletApi } from '@/session/operations'
import { LOOK_UP_TIMEOUT_MS } from '@/session/writes/unanswered-writes'
import { hearNow, isSeen } from '@/session/writes/unseen-answers'
import { digestText } from '@/shared/digest'
import { getGiftRedeemErrorKey } from '@/shared/lib/api/api-error-classifiers'
import { isHttpRequestError, isOutcomeUnknown } from '@/shared/lib/api/api-errors'
import type { GiftRedemption, WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { randomUuid } from '@/shared/random-uuid'
import { isCredit, toLedgerGroup } from './ledger-labels'
import { changeSentGiftCodes, readSentGiftCodes } from './sent-gift-codes'
import { WALLET_PAGE_SIZE } from './wallet.query'

async function readLedger(businessId: string): Promise<WalletLedgerEntry[]> {
  const options = { ...QUIET, signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS) }
  const firstPage = { businessId, page: 1, limit: WALLET_PAGE_SIZE }
  return (await walletApi.listBusinessWalletLedger(firstPage, options)).data ?? []
}

const isGift = (line: WalletLedgerEntry): boolean => isCredit(line) && toLedgerGroup(line.entryType) === 'gift'

/** The ledger names no codes: a gift belongs to the code that was sent last before it appeared, and is told once. */
async function findGift(businessId: string, code: string): Promise<WalletLedgerEntry | undefined> {
  const sent = readSentGiftCodes(businessId)
  const own = sent.filter((one) => one.code === code)
  if (own.length === 0 || own.some(({ told }) => isSeen(told))) return undefined
  const gifts = (await readLedger(businessId)).filter(isGift)
  return gifts.find(({ id }) => sent.findLast(({ known }) => !known.includes(id))?.code === code)
}

const wasRefused = (error: unknown): boolean => isHttpRequestError(error) && !isOutcomeUnknown(error)

/** A code that got no answer, or one that can't be read, may have brought its gift. So may one that passes for used. */
const mayBeGiven = (error: unknown): boolean =>
  !wasRefused(error) || getGiftRedeemErrorKey(error) === 'gift.errors.alreadyRedeemed'

/**
 * When an answer gets lost, the gift may have been given all the same. Its code, sent again, is then refused as used,
 * and only a new line in the ledger tells of the gift. That line is looked up after the code was sent, not in place of
 * it: it may come of a code that was typed on another phone.
 */
export async function redeemGift(businessId: string, typed: string): Promise<GiftRedemption> {
  // Without a digest, which browsers offer on secure pages alone, each press counts as a code of its own.
  const code = await digestText(typed.toUpperCase()).catch(randomUuid)
  const known = (await readLedger(businessId)).map(({ id }) => id)
  const id = randomUuid()
  // Noted before it leaves: the page may be gone when the answer comes.
  changeSentGiftCodes(businessId, (sent) => [...sent, { id, code, known, sentAt: Date.now() }])
  const noteTold = () =>
    changeSentGiftCodes(businessId, (sent) =>
      sent.map((one) => (one.code === code ? { ...one, told: hearNow() } : one)),
    )
  try {
    const { data } = await walletApi.redeemBusinessWalletGift({ businessId }, { code: typed }, QUIET)
    if (!data) throw new Error('Gift redeem response unavailable')
    noteTold()
    return data
  } catch (error) {
    if (wasRefused(error)) changeSentGiftCodes(businessId, (sent) => sent.filter((one) => one.id !== id))
    const gift = mayBeGiven(error) ? await findGift(businessId, code).catch(() => undefined) : undefined
    if (!gift) throw error
    noteTold()
    return { creditedAmount: gift.amountNet }
  }
}
