import { mutationOptions, type QueryClient, queryOptions, useQuery } from '@tanstack/react-query'
import { quietly, tellUntoldFailure } from '@/session/error-toasts'
import { blockedTimesApi } from '@/session/operations'
import { removeFromListCache, upsertIntoListCache } from '@/session/query-helpers'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime, CreateBlockedTimeRequest } from '@/shared/lib/api/openapi/records/scheduling'

export const blockedTimesQueryKeys = {
  list: (businessId: string) => ['blocked-times', businessId, 'list'] as const,
  detail: (businessId: string, id: string | null | undefined) =>
    id ? (['blocked-times', businessId, 'detail', id] as const) : (['blocked-times', 'detail', 'none'] as const),
}

/** What a change of the business's blocked times makes stale. */
export const getBlockedTimeInvalidationKeys = (businessId: string) => [
  blockedTimesQueryKeys.list(businessId),
  availableSlotsQueryKeys.all,
]

export const BLOCKED_TIME_RECURRENCE_MODES = [
  BlockedTimeRecurrence.Once,
  BlockedTimeRecurrence.DateRange,
  BlockedTimeRecurrence.Weekly,
] as const

/** The service lists one way of repeating at a time. A part that can't be read is told and left out, unless it is every part. */
export async function fetchAllBlockedTimes(businessId: string, signal?: AbortSignal): Promise<BlockedTime[]> {
  const answers = await Promise.allSettled(
    BLOCKED_TIME_RECURRENCE_MODES.map((recurrenceMode) =>
      blockedTimesApi.listBusinessBlockedTimes({ businessId, recurrenceMode }, quietly(signal)),
    ),
  )
  const [failure] = answers.filter((answer) => answer.status === 'rejected')
  if (failure && answers.every(({ status }) => status === 'rejected')) throw failure.reason
  if (failure && !signal?.aborted) tellUntoldFailure(failure.reason)
  const lists = answers.map((answer) => (answer.status === 'fulfilled' ? answer.value.data : null))
  const blocks = lists.flatMap((list) => (Array.isArray(list) ? list : []))
  return [...new Map(blocks.map((block) => [block.id, block])).values()]
}

const sortByStart = (blocks: BlockedTime[]): BlockedTime[] =>
  [...blocks].sort((a, b) => Date.parse(a.startsAt) - Date.parse(b.startsAt))

export const blockedTimesListQuery = (businessId: string) =>
  queryOptions({
    queryKey: blockedTimesQueryKeys.list(businessId),
    queryFn: ({ signal }) => fetchAllBlockedTimes(businessId, signal),
    // Sorted where it is read: a block that was just written stands at the end of the cached list.
    select: sortByStart,
    retry: 1,
  })

interface ListQuestion {
  businessId: string
  enabled?: boolean
  refetchOnMount?: 'always'
}

export function useBlockedTimesListQuery({ businessId, enabled, ...options }: ListQuestion) {
  return useQuery({
    ...options,
    ...blockedTimesListQuery(businessId),
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}

interface Reader {
  /** The member who asks. */
  personnelId?: string | null
  canManageAll?: boolean
}

/** Who may manage only their own time sees no colleague's. */
export function hideFromOthers(block: BlockedTime | null, { personnelId, canManageAll = false }: Reader) {
  const isOthers = block?.personnelId && personnelId && block.personnelId !== personnelId
  return isOthers && !canManageAll ? null : block
}

interface BlockedTimeQuestion extends Reader {
  businessId: string
  blockedTimeId: string | null | undefined
  enabled?: boolean
}

export function useBlockedTimeDetailQuery({
  businessId,
  blockedTimeId,
  enabled = true,
  ...reader
}: BlockedTimeQuestion) {
  return useQuery({
    queryKey: blockedTimesQueryKeys.detail(businessId, blockedTimeId),
    queryFn: async ({ signal }) => {
      const target = { businessId, id: blockedTimeId ?? '' }
      return (await blockedTimesApi.getBusinessBlockedTime(target, quietly(signal))).data ?? null
    },
    // For the form: a colleague may have changed it since.
    refetchOnMount: 'always',
    // The reader's rights may be known later than the record.
    select: (block) => hideFromOthers(block, reader),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && Boolean(blockedTimeId) }),
  })
}

export function keepBlockedTime(client: QueryClient, businessId: string, block: BlockedTime | null): void {
  applyWrite(client, {
    staleKeys: getBlockedTimeInvalidationKeys(businessId),
    patch: () => {
      if (!block) return
      client.setQueryData(blockedTimesQueryKeys.detail(businessId, block.id), block)
      upsertIntoListCache(client, blockedTimesQueryKeys.list(businessId), block)
    },
  })
}

interface Removal {
  businessId: string
  id: string
}

const isBlockOf = (block: BlockedTime, asks: CreateBlockedTimeRequest): boolean =>
  (block.personnelId || undefined) === asks.personnelId &&
  Date.parse(block.startsAt) === Date.parse(asks.startsAt) &&
  Date.parse(block.endsAt) === Date.parse(asks.endsAt)

/** The service takes the same block twice, and its twin would keep the time closed after one is deleted. */
function createBlockedTime(client: QueryClient, businessId: string, asks: CreateBlockedTimeRequest) {
  const { recurrenceMode, personnelId, startsAt, endsAt } = asks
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

export const deleteBlockedTimeMutation = mutationOptions({
  mutationKey: ['deleteBlockedTime'],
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
