/*
 * Works out what a staff member has earned, been paid and is still owed, and records payouts to
 * her. Payouts aren't tied to single earnings: listEarnings spreads their confirmed sum over her
 * rows at each read, and the payout route adds up the same rows to find its limit.
 */
import { z } from 'zod'
import { created } from '../http/answer'
import { newId, type Records } from '../salon'
import { atDesk, keyed, MAY, positiveRials, refuse } from './desk'
import { earnings, payouts } from './entries'
import { newestFirst, staffNameOf, sumOf } from './figures'

/** A member's rows, newest first. What she was paid covers the oldest. */
export function listEarnings(records: Records, personnelId: string) {
  const made = payouts(records).where('personnelId', personnelId)
  let left = sumOf(made, ({ status, amountRials }) => (status === 'confirmed' ? amountRials : 0))
  const staffDisplayName = staffNameOf(records, personnelId)
  // The map lowers left as it goes, so it must run oldest first; reverse restores the order
  // afterwards. With 500 paid out and earnings of 300 and then 400, the older row is paid and the
  // newer one has 200 paid and 200 unpaid.
  return earnings(records)
    .where('personnelId', personnelId)
    .toSorted((a, b) => newestFirst('postedAt')(b, a))
    .map(({ id, invoiceId, earningRials, postedAt }) => {
      const paidRials = Math.min(left, earningRials)
      const unpaidRials = earningRials - paidRials
      left -= paidRials
      const status = unpaidRials === 0 ? 'paid' : paidRials > 0 ? 'partially_paid' : 'unpaid'
      return { id, personnelId, staffDisplayName, invoiceId, postedAt, earningRials, paidRials, unpaidRials, status }
    })
    .reverse()
}

const payoutSchema = z.object({ amountRials: positiveRials, status: z.enum(['confirmed', 'failed']) })

export const earningEndpoints = [
  atDesk('GET /earnings/me', MAY.earningsSelf, ({ salon, member }) => listEarnings(salon, member.id)),

  atDesk('GET /personnel/:id/earnings', [MAY.payout, MAY.report], ({ salon, find }) =>
    listEarnings(salon, find(salon.members).id),
  ),

  keyed('POST /personnel/:id/payouts', MAY.payout, ({ salon, find, read }) => {
    const { id: personnelId, businessId } = find(salon.members)
    const payout = read(payoutSchema)
    // The limit holds for a payout sent as failed too, though that one won't reduce what is owed.
    if (payout.amountRials > sumOf(listEarnings(salon, personnelId), ({ unpaidRials }) => unpaidRials)) {
      throw refuse('PAYOUT_ABOVE_OWED', 'مبلغ از طلب این همکار بیشتر است.', 422)
    }
    return created(
      payouts(salon).put({ id: newId(), businessId, personnelId, ...payout, occurredAt: salon.clock.iso() }),
    )
  }),
]
