import { queryOptions, useMutation, useQuery } from '@tanstack/react-query'
import { smsEventsApi } from '@/session/operations'
import { smsEventsQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { applySmsEventUpdate, type SmsEventSwitch } from './sms-event-rules'

const smsEventsQuery = (businessId: string) =>
  queryOptions({
    queryKey: smsEventsQueryKeys.byBusiness(businessId),
    queryFn: async ({ signal }) =>
      (await smsEventsApi.listBusinessSmsEvents({ businessId }, { signal, skipErrorToast: true })).data ?? [],
    retry: 1,
  })

export function useSmsEventsQuery({ businessId }: { businessId: string }) {
  return useQuery({ ...smsEventsQuery(businessId), enabled: useBusinessQueryEnabled({ businessId }) })
}

export function useUpdateSmsEvent(businessId: string) {
  const { queryKey } = smsEventsQuery(businessId)
  return useMutation({
    mutationKey: businessWriteKey(businessId, 'updateSmsEvent'),
    mutationFn: ({ eventKey, isEnabled }: SmsEventSwitch) =>
      smsEventsApi.updateBusinessSmsEventOverride({ businessId, eventKey }, { isEnabled }),
    onSuccess: (answer, asked, _result, { client }) =>
      applyWrite(client, {
        staleKeys: [queryKey],
        patch: () =>
          client.setQueryData(queryKey, (events) => events && applySmsEventUpdate(events, asked, answer.data)),
      }),
    onError: (error, _asked, _result, { client }) => readAfterFailure(client, error, [queryKey]),
  })
}
