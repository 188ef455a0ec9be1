/*
 * Checks that a gift's amount is told once and for the right code, even when answers get lost. A
 * fake service keeps its ledger in memory, and a case is a list of presses, each with the expected
 * answer and perhaps a fault for the service to act out. The presses of a case run one after
 * another against the same ledger, so later ones meet what earlier ones left behind.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { apiClient } from '@/session/api-client'
import { installFakeService, ok } from '@/session/fake-service'
import { getGiftRedeemErrorKey } from '@/shared/lib/api/api-error-classifiers'
import type { WalletLedgerEntry } from '@/shared/lib/api/openapi/records/billing'
import { redeemGift } from './redeem-gift'

const WALLET = '/v1/business/toranj/wallet'
const GIFTS: Record<string, number> = { ROSE: 100, TULIP: 200 }

type Fault = 'lost before' | 'lost after' | 'lost after, unread' | 'empty'

/** The service with a ledger that holds an old gift; each press meets the fault that is next in the list. */
function openWallet(faults: (Fault | undefined)[]) {
  const line = (amountNet: number) => ({ direction: 'credit', entryType: 'gift', amountNet })
  const ledger: Partial<WalletLedgerEntry>[] = [{ id: 'old', ...line(900) }]
  // Raised by a redemption and lowered by the next reading of the ledger, so a single reading
  // fails and the one after it shows the gift.
  let hidesLedger = false
  return installFakeService(apiClient.instance, {
    [`GET ${WALLET}/ledger`]: () => {
      const isHidden = hidesLedger
      hidesLedger = false
      return isHidden ? 'lost' : ok(ledger)
    },
    [`POST ${WALLET}/gift/redeem`]: ({ body }) => {
      const { code } = body as { code: string }
      const fault = faults.shift()
      // Answers before the ledger is touched, so the gift is not given and the code can still be
      // redeemed.
      if (fault === 'lost before') return { status: 504 }
      const creditedAmount = GIFTS[code]
      // A line's id is its code, which is how a used code is recognised. An unknown code gets the
      // same refusal.
      if (!creditedAmount || ledger.some(({ id }) => id === code)) {
        return { status: 409, data: { error: { code: 'WALLET_GIFT_ALREADY_REDEEMED' } } }
      }
      // Booked before the remaining faults are acted out: the gift exists although the answer is
      // lost or empty.
      ledger.unshift({ id: code, ...line(creditedAmount) })
      hidesLedger = fault === 'lost after, unread'
      if (fault === 'empty') return ok(null)
      return fault ? { status: 504 } : ok({ creditedAmount })
    },
  })
}

afterEach(() => void vi.useRealTimers())

const USED = 'gift.errors.alreadyRedeemed'

// In the case with another code, ROSE's 100 is already in the ledger when TULIP is pressed. It
// must not be told as TULIP's worth, so TULIP fails once and then brings 200.
test.each<[string, [code: string, told: number | string, fault?: Fault][]]>([
  [
    'its answer got lost',
    [
      ['ROSE', 100, 'lost after'],
      ['ROSE', USED],
    ],
  ],
  ['its answer says nothing', [['ROSE', 100, 'empty']]],
  [
    'nobody could look it up at once',
    [
      ['ROSE', 'gift.errorGeneric', 'lost after, unread'],
      ['ROSE', 100],
      ['ROSE', USED],
    ],
  ],
  [
    'another code comes next',
    [
      ['ROSE', 'gift.errorGeneric', 'lost after, unread'],
      ['TULIP', 'gift.errorGeneric'],
      ['TULIP', 200],
      ['ROSE', USED],
    ],
  ],
  [
    'it never arrived',
    [
      ['ROSE', 'gift.errorGeneric', 'lost before'],
      ['TULIP', 200],
      ['ROSE', 100, 'lost after'],
    ],
  ],
])('what a gift code has brought is told once, and of that code, when %s', async (_, presses) => {
  openWallet(presses.map(([, , fault]) => fault))
  // With Date alone faked, real timers still run and the awaits can settle, while the clock is
  // moved by hand.
  vi.useFakeTimers({ toFake: ['Date'] })
  for (const [code, told] of presses) {
    // Success and failure end up as one comparable value, either the amount or the key of the
    // error text.
    const answer = redeemGift('toranj', code).then(({ creditedAmount }) => creditedAmount, getGiftRedeemErrorKey)
    expect([code, await answer]).toEqual([code, told])
    // By then she has read it, and the service is no longer at work.
    vi.advanceTimersByTime(6000)
  }
})
