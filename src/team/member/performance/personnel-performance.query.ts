import { useQuery } from '@tanstack/react-query'
import { useCallback } from 'react'
import { quietly } from '@/session/error-toasts'
import { reportsApi } from '@/session/operations'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import type { PersonnelReport } from '@/shared/lib/api/openapi/records/reports'
import { derivePersonnelPerformance, selectPersonnelRevenueSeries } from './personnel-performance'
import {
  buildPersonnelReportParams,
  findPersonnelReportRow,
  getPersonnelReportWindow,
  getReportData,
} from './personnel-report'

export type PersonnelPerformancePeriod = '7d' | '30d' | '3m'

export interface PerformanceQuestion {
  period: PersonnelPerformancePeriod
  end: Date
}

/** How a member did in a period. A failure raises no toast: who may see the team may still lack the right to reports. */
export function usePersonnelPerformance(businessId: string, memberId: string, { period, end }: PerformanceQuestion) {
  const window = getPersonnelReportWindow(period, end)
  const select = useCallback(
    (report: PersonnelReport | null) => ({
      performance: derivePersonnelPerformance(findPersonnelReportRow(report, memberId)),
      revenueData: selectPersonnelRevenueSeries(report, memberId),
    }),
    [memberId],
  )
  return useQuery({
    queryKey: personnelQueryKeys.report(businessId, memberId, JSON.stringify(window)),
    queryFn: async ({ signal }) => {
      const question = buildPersonnelReportParams(businessId, memberId, period, window)
      return getReportData(await reportsApi.getBusinessPersonnelReport(question, quietly(signal)))
    },
    select,
  })
}
