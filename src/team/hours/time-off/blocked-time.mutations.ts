import { mutationOptions } from '@tanstack/react-query'
import { blockedTimesApi } from '@/session/operations'
import { readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { pickChanges } from '@/shared/same-value'
import { buildUpdateBlockedTimePayload, type DatedFormValues, toBlockedTimeFormValues } from './blocked-time-form'
import { blockedTimesQueryKeys, getBlockedTimeInvalidationKeys, keepBlockedTime } from './blocked-times.query'

/** The service knows two instants where the form has dates and hours, so these are made from the block as it is by then. */
export function changeBlockedTimeMutation(businessId: string, id: string) {
  const mutationKey = [...businessWriteKey(businessId, 'changeBlockedTime'), id]
  return mutationOptions({
    mutationKey,
    scope: { id: mutationKey.join() },
    mutationFn: async (changes: Partial<DatedFormValues>) => {
      const { data: block } = await blockedTimesApi.getBusinessBlockedTime({ businessId, id })
      if (!block) throw new Error('Blocked time unavailable')
      const stored = toBlockedTimeFormValues(block)
      const wanted = buildUpdateBlockedTimePayload({ ...stored, ...changes })
      const news = pickChanges<typeof wanted>(wanted, buildUpdateBlockedTimePayload(stored))
      if (Object.keys(news).length === 0) return block
      return (await blockedTimesApi.updateBusinessBlockedTime({ businessId, id }, news)).data ?? null
    },
    onSuccess: (block, _, __, { client }) => keepBlockedTime(client, businessId, block),
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [
        ...getBlockedTimeInvalidationKeys(businessId),
        blockedTimesQueryKeys.detail(businessId, id),
      ]),
  })
}
