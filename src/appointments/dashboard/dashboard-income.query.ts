/*
 * Reads a business's income report for a chosen range through React Query. The window memoised per
 * preset only names the cache entry; the request computes its own window, so a refetch can reach a
 * later end and still replace the data under the same key.
 */
import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { quietly } from '@/session/error-toasts'
import { reportsApi } from '@/session/operations'
import { shouldRetryQuery } from '@/session/query-client'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { RangePreset } from '@/shared/lib/api/openapi/enumerations'
import { rangePresetToWindow, type TimeWindow } from '@/shared/time/time-windows'

export const dashboardIncomeQueryKeys = {
  all: ['dashboard', 'revenue'] as const,
  income: (businessId: string, { from, to }: TimeWindow) =>
    [...dashboardIncomeQueryKeys.all, 'income', businessId, from, to] as const,
}

/** The range begins anew with each choice. Each reading ends at its own moment, and what is there stays until then. */
export function useDashboardIncome(businessId: string, preset: RangePreset, enabled: boolean) {
  // Without the memo, a window that follows the clock would give a new key, and so a new request,
  // on every render.
  const window = useMemo(() => rangePresetToWindow(preset), [preset])
  return useQuery({
    queryKey: dashboardIncomeQueryKeys.income(businessId, window),
    queryFn: async ({ signal }) => {
      const question = { businessId, ...rangePresetToWindow(preset) }
      const { data } = await reportsApi.getBusinessIncomeReport(question, quietly(signal))
      // React Query does not accept undefined as a result, so an answer without data is stored as
      // null.
      return data ?? null
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
    retry: shouldRetryQuery,
    refetchOnWindowFocus: true,
  })
}
