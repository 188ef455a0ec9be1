import type { UseQueryResult } from '@tanstack/react-query'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { getApiErrorMessage, getHttpStatus } from '@/shared/lib/api/api-errors'
import { useReportFilters } from './use-report-filters'

/** Only the service knows why it refuses a question; a retry would be refused just so. */
function describeRefusal(reports: UseQueryResult[]): string | undefined {
  const refusal = reports.find(({ error }) => [403, 422].includes(getHttpStatus(error) ?? 0))
  return refusal && (getApiErrorMessage(refusal.error, '') || undefined)
}

/** What each of the five reports stands on. */
export function useReportPage() {
  const { t } = useTranslation('reports')
  const businessId = useBusinessId()
  const hasExport = useHasPermission(PERMISSIONS.REPORTS_EXPORT)
  const state = useReportFilters()
  const { queryParams, filters, refreshTimeWindow } = state

  /** How things stand with the reports that one block or card rests on. */
  const stateOf = (...reports: UseQueryResult[]) => {
    const isFetching = reports.some((report) => report.isFetching)
    return {
      // Offline a report stays pending for ever.
      isPending: isFetching || reports.some((report) => report.isPending && !report.isPaused),
      isError: reports.some((report) => report.isError || isUnreadable(report)),
      isRetrying: isFetching,
      errorTitle: t('queryStatus.errorTitle'),
      errorDescription: describeRefusal(reports) ?? t('queryStatus.errorDescription'),
      onRetry: () => {
        if (!refreshTimeWindow()) for (const report of reports) void report.refetch()
      },
    }
  }

  return {
    ...state,
    businessId,
    question: { businessId, queryParams, filters },
    exportProps: { hasExport, timeWindow: queryParams, entityFilters: filters },
    stateOf,
  }
}
