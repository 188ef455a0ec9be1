/*
 * Puts a report's question to the service and caches the answer. Each exported hook names its
 * report and reader, and where needed the kind of ids to send; useReport builds the query from
 * these and adds when it may run. The key holds the business, the report's name and its
 * parameters, so a new period or filter is a new query.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { reportsApi } from '@/session/operations'
import { shouldRetryQuery } from '@/session/query-client'
import { reportQueryKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import type { ReportQueryParams } from '@/shared/lib/api/openapi/records/reports'
import { type ReportEntityFilters, reportFiltersKey, toRequestIds } from './report-search-params'

/**
 * The window in `queryParams` is part of the key, so it must stay the same between drawings: a
 * caller that took a new "now" each time would ask without end. `enabled` is not part of the key.
 */
export interface ReportQuestion {
  businessId: string
  queryParams: ReportQueryParams
  filters?: ReportEntityFilters
  enabled?: boolean
}

type ReadReport<Report> = (
  fields: ReportQueryParams & { businessId: string },
  options: RequestOptions,
) => Promise<ApiEnvelope<Report>>

/** The service narrows a report by one kind of ids at most: by its services, say. `sentIds` names that kind. */
export function reportQuery<Report>(
  name: string,
  { businessId, queryParams, filters }: ReportQuestion,
  read: ReadReport<Report>,
  sentIds?: keyof ReportEntityFilters,
) {
  const { from, to, serviceKind = null, groupBy = null } = queryParams
  // Defaults are written as null because JSON.stringify drops undefined fields, and the fixed
  // order gives equal questions equal strings. The filters enter with all ids of both kinds, also
  // those that are not sent.
  const parameters = JSON.stringify({
    from,
    to,
    serviceKind,
    groupBy,
    filters: filters ? reportFiltersKey(filters) : '',
  })
  // Without `sentIds` this is undefined, and spreading that adds nothing. With it, sixty ids
  // become the first fifty, and an empty selection becomes undefined, not an empty list.
  const ids = sentIds && { [sentIds]: toRequestIds(filters?.[sentIds] ?? []) }
  // An answer without `data` becomes null, since TanStack Query treats undefined from a query
  // function as a failure.
  return queryOptions({
    queryKey: reportQueryKeys.report(businessId, name, parameters),
    // The report's own card tells of a failure.
    queryFn: async ({ signal }) => (await read({ businessId, ...queryParams, ...ids }, quietly(signal))).data ?? null,
    retry: shouldRetryQuery,
  })
}

/**
 * The arguments are typed by reportQuery's own signature, so a change there reaches this hook as
 * well.
 */
function useReport<Report>(...[name, question, read, sentIds]: Parameters<typeof reportQuery<Report>>) {
  return useQuery({
    ...reportQuery(name, question, read, sentIds),
    enabled: useBusinessQueryEnabled(question),
    // A range of dates may hold today. A preset asks anew by itself, since its window moves.
    refetchOnWindowFocus: true,
  })
}

/**
 * Income is asked for without `groupBy`, even when the address names one. It is taken off only on
 * sending, after the key was built.
 */
export const useIncomeReportQuery = (question: ReportQuestion) =>
  useReport('income', question, ({ groupBy: _, ...fields }, options) =>
    reportsApi.getBusinessIncomeReport(fields, options),
  )

export const useIncomeServicesReportQuery = (question: ReportQuestion) =>
  useReport('income-services', question, reportsApi.getBusinessIncomeServicesReport)

export const useCustomersReportQuery = (question: ReportQuestion) =>
  useReport('customers', question, reportsApi.getBusinessCustomersReport)

export const useCustomerSegmentsReportQuery = (question: ReportQuestion) =>
  useReport('customer-segments', question, reportsApi.getBusinessCustomerSegmentsReport)

export const useTopCustomersReportQuery = (question: ReportQuestion) =>
  useReport('top-customers', question, reportsApi.getBusinessTopCustomersReport)

export const useAppointmentsReportQuery = (question: ReportQuestion) =>
  useReport('appointments', question, reportsApi.getBusinessAppointmentsReport, 'serviceIds')

export const useAppointmentsPeakHoursQuery = (question: ReportQuestion) =>
  useReport('appointments-peak-hours', question, reportsApi.getBusinessAppointmentsAnalyticsReport, 'serviceIds')

export const usePersonnelReportQuery = (question: ReportQuestion) =>
  useReport('personnel', question, reportsApi.getBusinessPersonnelReport, 'personnelIds')
