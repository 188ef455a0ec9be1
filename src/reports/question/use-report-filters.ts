import { useMemo, useState } from 'react'
import { useSearchParams } from 'react-router'
import type { RangePreset, ReportServiceGrouping, ServiceKindFilter } from '@/shared/lib/api/openapi/enumerations'
import { getDayWindow } from '@/shared/time/time-windows'
import {
  parseReportSearchParams,
  type ReportParameter,
  reportSearchParams,
  toKindParams,
  updateSearchParams,
} from './report-search-params'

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

/** Taken once for each period: a "now" that moved with every render would ask the service without end. */
function useMomentOf(period: string | null): Date {
  const [taken, setTaken] = useState(() => ({ period, now: new Date() }))
  if (taken.period !== period) setTaken({ period, now: new Date() })
  return taken.now
}

/** A report's period and filters. They live in the address alone, and every change replaces its history entry. */
export function useReportFilters() {
  const [params, setParams] = useSearchParams()
  const moment = useMomentOf(params.get(reportSearchParams.period))
  const [pinned, setPinned] = useState<Date | null>(null)
  const anchor = pinned ?? moment
  const state = useMemo(() => parseReportSearchParams(params, anchor), [params, anchor])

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
      setPinned(null)
      write({ ...NO_RANGE, period })
    },
    setCustomRange: (start: Date, end: Date) => write({ ...NO_RANGE, ...getDayWindow(start, end) }),
    clearTimeFilters: () => write(NO_RANGE),
    setPersonnelIds: (ids: string[]) => write({ personnelIds: ids.join(',') }),
    setServiceIds: (ids: string[]) => write({ serviceIds: ids.join(',') }),
    setServiceKind: (kind: ServiceKindFilter) => write(toKindChanges(kind, state.groupBy)),
    setGroupBy: (grouping: ReportServiceGrouping) => write({ groupBy: toKindParams('all', grouping).groupBy }),
    applyAnalyticsFilters: ({ serviceKind, groupBy, serviceIds }: AnalyticsFilters) =>
      write({ ...toKindChanges(serviceKind, groupBy), serviceIds: serviceIds.join(',') }),
    /** Moves a preset's window to the present, which asks anew. False for a custom range: that stays where it is. */
    refreshTimeWindow: (): boolean => {
      if (state.timeRange === 'custom') return false
      setPinned(new Date())
      return true
    },
  }
}
