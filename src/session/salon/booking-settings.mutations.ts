import { mutationOptions, type QueryKey } from '@tanstack/react-query'
import type { BookingSettingsPatch } from '@/shared/lib/api/openapi/records/booking'
import { QUIET } from '../error-toasts'
import { bookingSettingsApi } from '../operations'
import { invalidateQueryKeys } from '../query-helpers'
import {
  availableSlotsQueryKeys,
  BUSINESSES_QUERY_KEY,
  bookingSettingsQueryKeys,
  businessSettingsQueryKeys,
} from '../query-keys'
import { readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { type BookingRulesForm, readBookingRules, toBookingRulesPatch, unwrapBookingRecord } from './booking-settings'

/** These writes answer with the whole record, which takes the place of the cached one. */
function bookingWrite<Variables>(
  businessId: string,
  name: string,
  staleKeys: readonly QueryKey[],
  send: (businessId: string, variables: Variables) => Promise<unknown>,
) {
  const queryKey = bookingSettingsQueryKeys.detail(businessId)
  return mutationOptions({
    mutationKey: businessWriteKey(businessId, name),
    // One after the other, so that an older answer never wins.
    scope: { id: `booking-settings:${businessId}` },
    mutationFn: async (variables: Variables) => {
      const record = unwrapBookingRecord(await send(businessId, variables))
      if (!record) throw new Error(`${name}: empty or invalid response`)
      return record
    },
    onSuccess: async (record, _, __, { client }) => {
      await client.cancelQueries({ queryKey })
      client.setQueryData(queryKey, record)
      invalidateQueryKeys(client, staleKeys)
    },
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [queryKey, ...staleKeys]),
  })
}

const patchBooking = (businessId: string, patch: BookingSettingsPatch) =>
  bookingSettingsApi.updateBusinessBooking({ businessId }, patch)

export const updateBookingMutation = (businessId: string) =>
  bookingWrite(businessId, 'updateBooking', [availableSlotsQueryKeys.all], patchBooking)

/** The rules are sent whole, so the changes are laid over those that are stored by then: a colleague may set them too. */
export const changeBookingRulesMutation = (businessId: string) =>
  bookingWrite(
    businessId,
    'changeBookingRules',
    [availableSlotsQueryKeys.all],
    async (id, changes: Partial<BookingRulesForm>) => {
      const stored = unwrapBookingRecord(await bookingSettingsApi.getBusinessBooking({ businessId: id }, QUIET))
      if (!stored) throw new Error('Booking record unavailable')
      return patchBooking(id, toBookingRulesPatch({ ...readBookingRules(stored.rules), ...changes }))
    },
  )

/** Null removes the address. Its sheet says at the field why one is refused. */
export function updateBookingSlugMutation(businessId: string) {
  // These hold the address too, and customers' pay links are made from it.
  const staleKeys = [BUSINESSES_QUERY_KEY, businessSettingsQueryKeys.byBusiness(businessId)]
  return bookingWrite(businessId, 'updateSlug', staleKeys, (id, slug: string | null) =>
    bookingSettingsApi.updateBusinessBookingSlug({ businessId: id }, { slug }, QUIET),
  )
}
