/*
 * Creates, changes and deletes a business's blocked times and carries each result into the query
 * cache. Creating goes through sendOnce, which is told how to recognise a block that already
 * stands; changing reads the stored block first and sends only the difference. Both end in
 * keepBlockedTime on success, while a deletion takes the block out of the list. Failures go to
 * readAfterFailure with the keys that the write may have made stale.
 */
import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { blockedTimesApi } from '@/session/operations'
import { removeFromListCache, upsertIntoListCache } from '@/session/query-helpers'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import type { BlockedTime, CreateBlockedTimeRequest } from '@/shared/lib/api/openapi/records/scheduling'
import { pickChanges } from '@/shared/same-value'
import { buildUpdateBlockedTimePayload, type DatedFormValues, toBlockedTimeFormValues } from './blocked-time-form'
import { blockedTimesListQuery, blockedTimesQueryKeys } from './blocked-times.query'

/** What a change of the business's blocked times makes stale. */
const getBlockedTimeInvalidationKeys = (businessId: string) => [
  blockedTimesQueryKeys.list(businessId),
  availableSlotsQueryKeys.all,
]

function keepBlockedTime(client: QueryClient, businessId: string, block: BlockedTime | null): void {
  applyWrite(client, {
    staleKeys: getBlockedTimeInvalidationKeys(businessId),
    patch: () => {
      // An answer without data arrives here as null: there is nothing to put into the cache, but
      // the stale keys above are handed over all the same.
      if (!block) return
      client.setQueryData(blockedTimesQueryKeys.detail(businessId, block.id), block)
      upsertIntoListCache(client, blockedTimesQueryKeys.list(businessId), block)
    },
  })
}

/**
 * Compares instants, not text, so "2026-03-10T00:00:00Z" equals "2026-03-10T00:00:00.000Z"; a date
 * that can't be parsed gives NaN and matches nothing. A null member on the stored block counts as
 * none asked for. The way of repeating isn't compared, since lookUp lists only blocks of the mode
 * asked for.
 */
const isBlockOf = (block: BlockedTime, asks: CreateBlockedTimeRequest): boolean =>
  (block.personnelId || undefined) === asks.personnelId &&
  Date.parse(block.startsAt) === Date.parse(asks.startsAt) &&
  Date.parse(block.endsAt) === Date.parse(asks.endsAt)

/** The service takes the same block twice, and its twin would keep the time closed after one is deleted. */
function createBlockedTime(client: QueryClient, businessId: string, asks: CreateBlockedTimeRequest) {
  const { recurrenceMode, personnelId, startsAt, endsAt } = asks
  // The subject names what makes two requests the same block: besides business and mode, the three
  // values that isBlockOf compares. Change one place and the other must follow.
  return sendOnce({
    subject: ['createBlockedTime', businessId, recurrenceMode, personnelId, startsAt, endsAt],
    asks,
    send: async (options) =>
      (await blockedTimesApi.createBusinessBlockedTime({ businessId }, asks, options)).data ?? null,
    lookUp: async (options) => {
      const { data } = await blockedTimesApi.listBusinessBlockedTimes({ businessId, recurrenceMode }, options)
      return (data ?? []).filter((block) => isBlockOf(block, asks))
    },
    known: client.getQueryData(blockedTimesListQuery(businessId).queryKey),
    describe: ({ id, title }) => ({ name: `«${title}»`, path: `/blocked-times/${id}/edit` }),
  })
}

export const createBlockedTimeMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'create-blocked-time'),
    mutationFn: (asks: CreateBlockedTimeRequest, { client }) => createBlockedTime(client, businessId, asks),
    onSuccess: (block, _, __, { client }) => keepBlockedTime(client, businessId, block),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, getBlockedTimeInvalidationKeys(businessId)),
  })

/** The service knows two instants where the form has dates and hours, so these are made from the block as it is by then. */
export function changeBlockedTimeMutation(businessId: string, id: string) {
  // The id is part of the key, and the scope below is made from it, so changes of one block run
  // one after another while those of different blocks don't wait. Each run therefore reads what
  // the one before it has stored.
  const mutationKey = [...businessWriteKey(businessId, 'changeBlockedTime'), id]
  return mutationOptions({
    mutationKey,
    scope: { id: mutationKey.join() },
    mutationFn: async (changes: Partial<DatedFormValues>) => {
      const { data: block } = await blockedTimesApi.getBusinessBlockedTime({ businessId, id })
      if (!block) throw new Error('Blocked time unavailable')
      const stored = toBlockedTimeFormValues(block)
      const wanted = buildUpdateBlockedTimePayload({ ...stored, ...changes })
      // Both sides pass through the same builder, so a mere difference in notation between record
      // and form is no change. If only the closing hour moved, the start comes out equal on both
      // sides and isn't sent.
      const news = pickChanges<typeof wanted>(wanted, buildUpdateBlockedTimePayload(stored))
      // Nothing differs from what is stored, so no update is sent; the block just read still goes
      // to onSuccess and freshens the cache.
      if (Object.keys(news).length === 0) return block
      return (await blockedTimesApi.updateBusinessBlockedTime({ businessId, id }, news)).data ?? null
    },
    onSuccess: (block, _, __, { client }) => keepBlockedTime(client, businessId, block),
    // Unlike a failed creation, this concerns a block that may have a cached detail, so that key
    // is added to the stale ones.
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [
        ...getBlockedTimeInvalidationKeys(businessId),
        blockedTimesQueryKeys.detail(businessId, id),
      ]),
  })
}

interface Removal {
  businessId: string
  id: string
}

export const deleteBlockedTimeMutation = mutationOptions({
  mutationKey: ['deleteBlockedTime'],
  // Returns nothing; the callbacks below take business and id from the variables, which is why
  // this can be one constant instead of a function of the business.
  mutationFn: async ({ businessId, id }: Removal) => {
    await blockedTimesApi.deleteBusinessBlockedTime({ businessId, id })
  },
  onSuccess: (_, { businessId, id }, __, { client }) =>
    applyWrite(client, {
      staleKeys: getBlockedTimeInvalidationKeys(businessId),
      patch: () => removeFromListCache(client, blockedTimesQueryKeys.list(businessId), id),
      removedId: id,
    }),
  onError: (error, { businessId }, _, { client }) =>
    readAfterFailure(client, error, getBlockedTimeInvalidationKeys(businessId)),
})
