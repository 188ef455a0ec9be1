/*
 * Reads the SMS events of a business and writes their switches. Both sides share one query key, so
 * a successful write can patch the very list that the page shows, and a failed one can name what
 * to read afresh.
 */
import { mutationOptions, queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { smsEventsApi } from '@/session/operations'
import { smsEventsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { applySmsEventUpdate, type SmsEventSwitch } from './sms-event-rules'

const smsEventsQuery = (businessId: string) =>
  queryOptions({
    queryKey: smsEventsQueryKeys.byBusiness(businessId),
    // A query function may not give undefined, so an answer without data becomes an empty list,
    // which the page takes as read.
    queryFn: async ({ signal }) =>
      (await smsEventsApi.listBusinessSmsEvents({ businessId }, quietly(signal))).data ?? [],
    retry: 1,
  })

export function useSmsEventsQuery({ businessId }: { businessId: string }) {
  const enabled = useBusinessQueryEnabled({ businessId })
  // The page that shows these switches also changes them, so each opening reads them afresh.
  return useQuery({ ...smsEventsQuery(businessId), enabled, refetchOnMount: 'always' })
}

/** Each switch has a write of its own, so that several can be on their way at once. */
export function switchSmsEventMutation(businessId: string, eventKey: string) {
  const { queryKey } = smsEventsQuery(businessId)
  // The event's key is part of the write key and so of the scope: writes of one switch run one
  // after another, in the order asked, while those of different switches overlap.
  const mutationKey = businessWriteKey(businessId, `switchSmsEvent:${eventKey}`)
  return mutationOptions({
    mutationKey,
    scope: { id: mutationKey.join() },
    // A missing isEnabled is sent as off; onSuccess has the same default, so the patch agrees with
    // what was sent.
    mutationFn: ({ isEnabled = false }: Partial<Pick<SmsEventSwitch, 'isEnabled'>>) =>
      smsEventsApi.updateBusinessSmsEventOverride({ businessId, eventKey }, { isEnabled }),
    onSuccess: (answer, { isEnabled = false }, _result, { client }) =>
      applyWrite(client, {
        staleKeys: [queryKey],
        // If no list is cached, the updater gives undefined and the cache stays as it is.
        patch: () =>
          client.setQueryData(
            queryKey,
            (events) => events && applySmsEventUpdate(events, { eventKey, isEnabled }, answer.data),
          ),
      }),
    onError: (error, _asked, _result, { client }) => readAfterFailure(client, error, [queryKey]),
  })
}
