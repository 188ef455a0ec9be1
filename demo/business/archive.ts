/*
 * Lets an owner archive a business and see beforehand how many visits stand in the way. The
 * precheck and the deletion both rely on listUpcoming, so they count by the same rule. The
 * deletion either refuses with the list of those visits or cancels them, switches off the invites
 * and removes the business record last.
 */
import { z } from 'zod'
import type {
  ArchiveBlockingAppointment,
  BusinessArchivePrecheck,
  BusinessArchiveResult,
} from '@/shared/lib/api/openapi/records/business'
import { write } from '../booking/visits'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import type { Salon, StoredVisit } from '../salon'

const OPEN_STATUSES = ['pending_approval', 'awaiting_deposit', 'scheduled', 'confirmed']

const archiveRequest = z.object({
  cancelFutureAppointments: z.boolean(),
  reason: z.string().trim().min(1, 'دلیل بایگانی را بنویسید.').max(500),
})

/**
 * Soonest first. A visit that starts right now is no longer upcoming, so it neither blocks the
 * archive nor gets cancelled.
 */
function listUpcoming({ salon, business }: BusinessCall): StoredVisit[] {
  const now = salon.clock.iso()
  return salon.visits
    .where('businessId', business.id)
    .filter(({ status, startAt }) => startAt > now && OPEN_STATUSES.includes(status))
    .sort((one, other) => one.startAt.localeCompare(other.startAt))
}

const toBlocking = (salon: Salon, { id, customerId, startAt, services }: StoredVisit): ArchiveBlockingAppointment => ({
  id,
  customer: { name: salon.customers.get(customerId)?.name },
  scheduledDate: startAt,
  services: services.map(({ name }) => ({ name })),
})

export const archiveEndpoints: readonly Endpoint[] = [
  inBusiness(
    'GET /archive-precheck',
    'owner',
    (call): BusinessArchivePrecheck => ({ upcomingAppointments: listUpcoming(call).length }),
  ),

  inBusiness('DELETE', 'owner', (call): BusinessArchiveResult => {
    const { salon, business, read } = call
    const { cancelFutureAppointments } = read(archiveRequest)
    // Goes out before the visits are listed, and therefore also when the request is refused below.
    salon.tell('businessArchiving', { businessId: business.id })
    const upcoming = listUpcoming(call)
    // Refuses before any visit or invite is touched, so the owner can decide and send the request
    // again.
    if (upcoming.length > 0 && !cancelFutureAppointments) {
      throw new Refusal(409, 'BUSINESS_HAS_UPCOMING_APPOINTMENTS', 'این کسب‌وکار نوبت‌های آینده دارد.', {
        details: { upcomingAppointments: upcoming.map((visit) => toBlocking(salon, visit)) },
      })
    }
    // No news is handed to write, so these cancellations go into the history without an SMS to the
    // customer.
    for (const before of upcoming) {
      salon.tell('visitStatusChanged', { visit: write(call, before, 'cancelled', { status: 'cancelled' }), before })
    }
    for (const invite of salon.invites.where('businessId', business.id))
      salon.invites.put({ ...invite, isActive: false })
    // Every path and list starts from this record; what hung on it stays behind, out of reach.
    salon.businesses.delete(business.id)
    return { deletedAt: salon.clock.iso(), cancelledAppointments: upcoming.length }
  }),
]
