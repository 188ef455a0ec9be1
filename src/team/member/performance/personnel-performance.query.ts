/*
 * Turns a period and its end into a time window, reads the report for one member in that window
 * and derives from it her performance and her revenue series. The cache holds the plain report;
 * the derived pair is made by `select` on the way to the component.
 */
import { useQuery } from '@tanstack/react-query'
import { useCallback } from 'react'
import { quietly } from '@/session/error-toasts'
import { reportsApi } from '@/session/operations'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import type { PersonnelReport } from '@/shared/lib/api/openapi/records/reports'
import { rangePresetToWindow } from '@/shared/time/time-windows'
import {
  derivePersonnelPerformance,
  findPersonnelReportRow,
  selectPersonnelRevenueSeries,
} from './personnel-performance'

export type PersonnelPerformancePeriod = '7d' | '30d' | '3m'

/**
 * `end` is given by the caller and not read from the clock here: a fresh time on every render
 * could change the query key every time.
 */
export interface PerformanceQuestion {
  period: PersonnelPerformancePeriod
  end: Date
}

/** How a member did in a period. A failure raises no toast: who may see the team may still lack the right to reports. */
export function usePersonnelPerformance(businessId: string, memberId: string, { period, end }: PerformanceQuestion) {
  const window = rangePresetToWindow(period, end)
  // React Query runs `select` again when the data or the function itself changes; an inline
  // function would be run on every render.
  const select = useCallback(
    (report: PersonnelReport | null) => ({
      performance: derivePersonnelPerformance(findPersonnelReportRow(report, memberId)),
      revenueData: selectPersonnelRevenueSeries(report, memberId),
    }),
    [memberId],
  )
  return useQuery({
    queryKey: personnelQueryKeys.report(businessId, memberId, JSON.stringify(window)),
    // The signal lets React Query cancel a request nobody waits for. A missing report becomes
    // null, because a query function may not resolve to undefined.
    queryFn: async ({ signal }) => {
      const question = { businessId, personnelIds: [memberId], ...window }
      return (await reportsApi.getBusinessPersonnelReport(question, quietly(signal))).data ?? null
    },
    select,
  })
}
