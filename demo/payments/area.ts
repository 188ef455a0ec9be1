/*
 * Joins wallet, checkout and gateway page into the payments area of the demo. Besides endpoints
 * and seed, it reacts to two events of the salon: new SMS credit releases waiting messages, and
 * archiving is refused while a purchase is open. The controls change the state that later
 * checkouts read, such as the next verdict or the gateway's minimum.
 */
import { z } from 'zod'
import type { Area } from '../area'
import { notFound, Refusal } from '../http/refusal'
import type { Salon } from '../salon'
import { MAIN } from '../seed/businesses'
import { checkoutEndpoints, checkoutSwitches, countSales, findOpenCheckout, verdictSchema } from './checkouts'
import { gatewayPage } from './gateway'
import { seedPayments } from './seed'
import { moveMoney } from './wallet'
import { walletEndpoints } from './wallet-endpoints'

/** The oldest first, as far as the credit goes. */
function sendWaitingMessages(salon: Salon, { businessId }: { businessId: string }): void {
  const business = salon.businesses.get(businessId)
  if (!business) return
  // With three messages waiting and two credits, the first two become `sent`, the credit falls to
  // 0 and the third stays `pending`.
  const waiting = salon.sms.where('businessId', businessId).filter(({ status }) => status === 'pending')
  const paidFor = waiting.slice(0, business.smsCredits)
  for (const message of paidFor) salon.sms.put({ ...message, status: 'sent', sentAt: salon.clock.iso() })
  salon.businesses.put({ ...business, smsCredits: business.smsCredits - paidFor.length })
}

export const area: Area = {
  endpoints: [...walletEndpoints, ...checkoutEndpoints],
  pages: { '/gateway/v1/payment/redirect/:id': gatewayPage },
  seed: seedPayments,
  on: {
    smsCreditAdded: sendWaitingMessages,
    // Objects by throwing; returning quietly lets the archiving go on.
    businessArchiving: (salon, { businessId }) => {
      if (!findOpenCheckout(salon, businessId)) return
      throw new Refusal(409, 'BUSINESS_HAS_OPEN_CHECKOUT', 'خریدی هنوز باز است. ابتدا آن را به پایان برسانید.')
    },
  },
  controls: {
    // By an adjustment, so that the ledger still adds up.
    '/payments/wallet': ({ salon, read }) => {
      const { businessId, balance } = read(z.object({ businessId: z.string().default(MAIN), balance: z.int().min(0) }))
      const { wallet } = salon.businesses.get(businessId) ?? {}
      if (!wallet) throw notFound()
      // The movement is the difference to the wanted balance: with 300 charged and 200 gifted, a
      // balance of 400 gives -100.
      const amount = balance - wallet.charged - wallet.gifted
      moveMoney(salon, businessId, { entryType: 'admin_adjustment', sourceType: 'manual', amount })
    },
    /** What was bought and what was paid for it, whoever has been told of it. */
    '/payments/sales': ({ salon }) => countSales(salon, MAIN),
    '/payments/next-check': ({ salon, read }) => {
      checkoutSwitches(salon).verdict = read(verdictSchema)
    },
    '/payments/gateway-minimum': ({ salon, read }) => {
      checkoutSwitches(salon).gatewayMinimum = read(z.object({ rials: z.int().min(1) })).rials
    },
  },
}
