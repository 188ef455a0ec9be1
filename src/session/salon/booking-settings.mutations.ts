import { type QueryKey, useMutation, useQueryClient } from '@tanstack/react-query'
import { fillPath } from '@/shared/lib/api/openapi/operation'
import { apiClient } from '../api-client'
import { bookingSettingsApi } from '../operations'
import { invalidateQueryKeys, requireBusinessId } from '../query-helpers'
import {
  availableSlotsQueryKeys,
  BUSINESSES_QUERY_KEY,
  bookingSettingsQueryKeys,
  businessSettingsQueryKeys,
} from '../query-keys'
import { readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { type BookingSettingsPatch, unwrapBookingRecord } from './booking-settings'

/** Both writes answer with the whole record, which takes the place of the cached one. */
function useBookingWrite<Variables>(
  businessId: string | null,
  name: string,
  staleKeys: readonly QueryKey[],
  send: (businessId: string, variables: Variables) => Promise<unknown>,
) {
  const cache = useQueryClient()
  const queryKey = bookingSettingsQueryKeys.detail(businessId)
  return useMutation({
    mutationKey: businessWriteKey(businessId, name),
    // One after the other, so that an older answer never wins.
    scope: { id: `booking-settings:${businessId}` },
    mutationFn: async (variables: Variables) => {
      const record = unwrapBookingRecord(await send(requireBusinessId(businessId), variables))
      if (!record) throw new Error(`${name}: empty or invalid response`)
      return record
    },
    onSuccess: async (record) => {
      await cache.cancelQueries({ queryKey })
      cache.setQueryData(queryKey, record)
      invalidateQueryKeys(cache, staleKeys)
    },
    onError: (error) => readAfterFailure(cache, error, [queryKey, ...staleKeys]),
  })
}

// The generated operation for this path takes no body.
const patchBooking = (businessId: string, patch: BookingSettingsPatch) =>
  apiClient.request({
    path: fillPath('/v1/business/{businessId}/booking', { businessId }),
    method: 'PATCH',
    body: patch,
    secure: true,
    format: 'json',
  })

export function useUpdateBooking(businessId: string | null) {
  return useBookingWrite(businessId, 'updateBooking', [availableSlotsQueryKeys.all], patchBooking)
}

/** Null removes the address. */
export function useUpdateBookingSlug(businessId: string | null) {
  // These hold the address too, and customers' pay links are made from it.
  const staleKeys = [BUSINESSES_QUERY_KEY, businessSettingsQueryKeys.byBusiness(businessId)]
  return useBookingWrite(businessId, 'updateSlug', staleKeys, (id, slug: string | null) =>
    bookingSettingsApi.updateBusinessBookingSlug({ businessId: id }, { slug }),
  )
}
