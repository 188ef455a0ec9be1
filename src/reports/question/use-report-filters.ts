import { useMemo } from 'react'
import { useSearchParams } from 'react-router'
import type { RangePreset, ReportServiceGrouping, ServiceKindFilter } from '@/shared/lib/api/openapi/enumerations'
import { getDayWindow } from '@/shared/time/time-windows'
import { moveReportsToNow, useReportMoment } from './report-moment'
import { parseReportSearchParams, type ReportParameter, toKindParams, updateSearchParams } from './report-search-params'

export interface AnalyticsFilters {
  serviceKind: ServiceKindFilter
  groupBy: ReportServiceGrouping
  serviceIds: string[]
}

/** A parameter that is named without a value is removed. */
type Changes = Partial<Record<ReportParameter, string>>

const NO_RANGE: Changes = { period: '', since: '', until: '', from: '', to: '' }

/** Only follow-ups have a parent to be grouped under. */
function toKindChanges(kind: ServiceKindFilter, grouping: ReportServiceGrouping): Changes {
  const { serviceKind, groupBy } = toKindParams(kind, kind === 'maintenance' ? grouping : 'service')
  return { serviceKind, groupBy }
}

/** A report's period and filters. They live in the address alone, and every change replaces its history entry. */
export function useReportFilters() {
  const [params, setParams] = useSearchParams()
  const moment = useReportMoment()
  const state = useMemo(() => parseReportSearchParams(params, moment), [params, moment])

  const write = (changes: Changes) => {
    const next = updateSearchParams(params, (copy) => {
      for (const [name, value] of Object.entries(changes)) {
        if (value) copy.set(name, value)
        else copy.delete(name)
      }
    })
    setParams(next, { replace: true })
  }

  return {
    ...state,
    setPresetPeriod: (period: RangePreset) => {
      // Another period begins at now by itself: moved first, the old one would be asked for once more.
      if (period === params.get('period')) moveReportsToNow()
      write({ ...NO_RANGE, period })
    },
    setCustomRange: (start: Date, end: Date) => write({ ...NO_RANGE, ...getDayWindow(start, end) }),
    /** By its name: an address without a period would take over the last one. */
    clearTimeFilters: () => write({ ...NO_RANGE, period: '30d' }),
    setPersonnelIds: (ids: string[]) => write({ personnelIds: ids.join(',') }),
    setServiceIds: (ids: string[]) => write({ serviceIds: ids.join(',') }),
    setServiceKind: (kind: ServiceKindFilter) => write(toKindChanges(kind, state.groupBy)),
    setGroupBy: (grouping: ReportServiceGrouping) => write({ groupBy: toKindParams('all', grouping).groupBy }),
    applyAnalyticsFilters: ({ serviceKind, groupBy, serviceIds }: AnalyticsFilters) =>
      write({ ...toKindChanges(serviceKind, groupBy), serviceIds: serviceIds.join(',') }),
    /** Moves a preset's window to the present, which asks anew. False for a custom range: that stays where it is. */
    refreshTimeWindow: (): boolean => {
      if (state.timeRange === 'custom') return false
      moveReportsToNow()
      return true
    },
  }
}
