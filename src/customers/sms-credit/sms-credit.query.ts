/*
 * Reads a business's SMS packages, pending messages, usage log and summary for the credit page.
 * The four exported hooks differ in their cache key and reader; one shared hook adds the
 * permission check, the cancel signal and the refetch policy. Errors are raised quietly, so the
 * component that uses a hook has to show the failure from the query's state.
 */
import { useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { smsApi } from '@/session/operations'
import { smsQueryKeys } from '@/session/query-keys'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import { normalizeSmsPackages } from './sms-credit-rules'

export const SMS_USAGE_LIMIT = 10

interface SmsQueryOptions {
  businessId: string
  enabled?: boolean
}

/** Asked anew whenever the page opens: a purchase or a message may have changed the answer a moment ago. */
function useSmsQuery<Data>(
  name: 'packages' | 'pending' | 'usage' | 'summary',
  { businessId, enabled = true }: SmsQueryOptions,
  read: (business: { businessId: string }, request: RequestOptions) => Promise<Data>,
) {
  // Without the right to view, the query stays disabled whatever `enabled` says, so no request is
  // sent that way.
  const canView = useHasPermission(PERMISSIONS.SMS_VIEW)
  return useQuery({
    queryKey: smsQueryKeys[name](businessId),
    queryFn: ({ signal }) => read({ businessId }, quietly(signal)),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && canView }),
    staleTime: 0,
    retry: 1,
  })
}

/**
 * Anything but an array becomes an empty list, so the lists never hand `undefined` to a component.
 * A failed request still rejects before it gets here.
 */
const readList = <Item>({ data }: { data?: Item[] }): Item[] => (Array.isArray(data) ? data : [])

/**
 * Normalizing happens inside the reader, so the cache already holds the filtered and sorted list
 * and it isn't redone on each render.
 */
export const useSmsPackagesQuery = (options: SmsQueryOptions) =>
  useSmsQuery('packages', options, async (business, request) =>
    normalizeSmsPackages(readList(await smsApi.listSmsPackages(business, request))),
  )

export const useSmsPendingQuery = (options: SmsQueryOptions) =>
  useSmsQuery('pending', options, async (business, request) =>
    readList(await smsApi.getBusinessPendingSms(business, request)),
  )

/**
 * Only the first page is asked for: the newest or oldest entries, as the service orders them, up
 * to the limit.
 */
export const useSmsUsageQuery = (options: SmsQueryOptions) =>
  useSmsQuery('usage', options, async (business, request) =>
    readList(await smsApi.listBusinessSmsUsageLogs({ ...business, page: 1, limit: SMS_USAGE_LIMIT }, request)),
  )

export const useSmsSummaryQuery = (options: SmsQueryOptions) =>
  useSmsQuery('summary', options, async (business, request) => {
    const { data } = await smsApi.getBusinessSmsReportSummary(business, request)
    // A summary has no harmless empty value: zeros would pass for real figures. Throwing makes it
    // a failed query, which is tried once more and then reported as an error.
    if (!data) throw new Error('SMS report summary unavailable')
    return data
  })
