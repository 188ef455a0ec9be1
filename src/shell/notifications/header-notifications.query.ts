import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { useAuth } from '@/session/account/AuthContext'
import { quietly } from '@/session/error-toasts'
import { notificationsApi } from '@/session/operations'
import { ONLY_ONLINE } from '@/session/query-client'
import { useWorkspaceStore } from '@/session/workspace.store'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import type { Notification } from '@/shared/lib/api/openapi/records/notifications'
import { errorReporter } from '@/shared/reporting'

const UNREAD_COUNT_QUERY_KEY = ['unreadCount'] as const
const HEADER_NOTIFICATIONS_QUERY_KEY = ['headerNotifications'] as const

const POLL_MS = 30_000
const SHOWN = 5

// Read quietly: nobody has asked for the count, and the sheet tells itself of a list that it can't read.

function useNotificationScope() {
  const { isLoading, user } = useAuth()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId) ?? undefined
  return {
    businessId,
    isSignedIn: !isLoading && Boolean(user),
    countKey: [...UNREAD_COUNT_QUERY_KEY, businessId],
    listKey: [...HEADER_NOTIFICATIONS_QUERY_KEY, businessId],
  }
}

/** Asked for again and again for as long as somebody is signed in. */
export function useUnreadCount(): number {
  const { businessId, isSignedIn, countKey } = useNotificationScope()
  const { data = 0 } = useQuery({
    queryKey: countKey,
    queryFn: async ({ signal }) =>
      (await notificationsApi.getNotificationUnreadCount({ businessId }, quietly(signal))).data?.count ?? 0,
    enabled: isSignedIn,
    refetchInterval: POLL_MS,
  })
  return data
}

/** All of them, read afresh whenever they are opened. The bell's sheet and the page share the answer. */
export function useNotifications(select?: (list: Notification[]) => Notification[]) {
  const { businessId, isSignedIn, listKey } = useNotificationScope()
  return useQuery({
    queryKey: listKey,
    queryFn: async ({ signal }) =>
      (await notificationsApi.listNotifications({ businessId }, quietly(signal))).data ?? [],
    enabled: isSignedIn,
    staleTime: 0,
    select,
  })
}

const takeLatest = (list: Notification[]) => list.slice(0, SHOWN)

export const useHeaderNotifications = () => useNotifications(takeLatest)

export function useMarkNotifications() {
  const cache = useQueryClient()
  const { businessId, countKey, listKey } = useNotificationScope()
  // What belongs to no business is counted in every one.
  const staleKeys = [HEADER_NOTIFICATIONS_QUERY_KEY, UNREAD_COUNT_QUERY_KEY]
  const showMarks = (isMarked: (notification: Notification) => boolean, countLeft: (count: number) => number) =>
    applyWrite(cache, {
      staleKeys,
      patch: () => {
        cache.setQueryData<Notification[]>(listKey, (list) =>
          list?.map((notification) => (isMarked(notification) ? { ...notification, isRead: true } : notification)),
        )
        cache.setQueryData<number>(countKey, (count = 0) => countLeft(count))
      },
    })

  const handleFailure = (action: string) => (error: Error) => {
    errorReporter.captureError(error, { module: 'notifications', action })
    readAfterFailure(cache, error, staleKeys)
  }

  const markOne = useMutation({
    mutationFn: (id: string) => notificationsApi.markNotificationAsRead({ id }),
    // The user asked for what the message is about, not for the mark.
    meta: { connectionToast: false },
    onSuccess: (_, id) =>
      showMarks(
        (notification) => notification.id === id,
        (count) => Math.max(0, count - 1),
      ),
    onError: handleFailure('markAsRead'),
  })
  const markAll = useMutation({
    mutationFn: () => notificationsApi.markAllNotificationsAsRead({ businessId }),
    // Offline the button says so instead of waiting.
    ...ONLY_ONLINE,
    onSuccess: () =>
      showMarks(
        () => true,
        () => 0,
      ),
    onError: handleFailure('markAllAsRead'),
  })
  return { markOne, markAll }
}
