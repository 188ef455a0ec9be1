import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly, tellUntoldFailure } from '@/session/error-toasts'
import { blockedTimesApi } from '@/session/operations'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import type { BlockedTime } from '@/shared/lib/api/openapi/records/scheduling'

export const blockedTimesQueryKeys = {
  list: (businessId: string) => ['blocked-times', businessId, 'list'] as const,
  detail: (businessId: string, id: string | null | undefined) =>
    id ? (['blocked-times', businessId, 'detail', id] as const) : (['blocked-times', 'detail', 'none'] as const),
}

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
