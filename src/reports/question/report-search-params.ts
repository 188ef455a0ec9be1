import {
  RANGE_PRESETS,
  type RangePreset,
  type ReportServiceGrouping,
  type ServiceKindFilter,
} from '@/shared/lib/api/openapi/enumerations'
import type { ReportQueryParams } from '@/shared/lib/api/openapi/records/reports'
import { getDayWindow, parseStrictIsoWindow, rangePresetToWindow, type TimeWindow } from '@/shared/time/time-windows'

/** The names in a report's address. `since` and `until` are read for the sake of older links, and never written. */
export const reportSearchParams = {
  period: 'period',
  from: 'from',
  to: 'to',
  since: 'since',
  until: 'until',
  personnelIds: 'personnelIds',
  serviceIds: 'serviceIds',
  serviceKind: 'serviceKind',
  groupBy: 'groupBy',
} as const

export type ReportParameter = keyof typeof reportSearchParams

export type ReportTimeRange = RangePreset | 'custom'

export interface ReportEntityFilters {
  personnelIds: string[]
  serviceIds: string[]
}

export interface ReportFilterState {
  queryParams: ReportQueryParams
  timeRange: ReportTimeRange
  /** The first and the last instant inside a custom range; null for a preset. */
  customRange: { start: Date | null; end: Date | null }
  filters: ReportEntityFilters
  serviceKind: ServiceKindFilter
  groupBy: ReportServiceGrouping
}

type Value = string | null | undefined

export const splitIdList = (value: Value): string[] =>
  (value ?? '')
    .split(',')
    .map((id) => id.trim())
    .filter(Boolean)

export const isReportPeriodPreset = (value: Value): value is RangePreset =>
  Object.values(RANGE_PRESETS).some((preset) => preset === value)

export const normalizeServiceKind = (value: Value): ServiceKindFilter =>
  value === 'standard' || value === 'maintenance' ? value : 'all'

export const normalizeReportGroupBy = (value: Value): ReportServiceGrouping => (value === 'parent' ? value : 'service')

export const reportFiltersKey = ({ personnelIds, serviceIds }: ReportEntityFilters): string =>
  `${personnelIds.join(',')}|${serviceIds.join(',')}`

export function updateSearchParams(params: URLSearchParams, change: (copy: URLSearchParams) => void): URLSearchParams {
  const copy = new URLSearchParams(params)
  change(copy)
  return copy
}

/** The service's defaults are not sent. */
export function toKindParams(
  serviceKind: ServiceKindFilter = 'all',
  groupBy: ReportServiceGrouping = 'service',
): Omit<ReportQueryParams, keyof TimeWindow> {
  return { ...(serviceKind !== 'all' && { serviceKind }), ...(groupBy !== 'service' && { groupBy }) }
}

const MAX_IDS = 50

/** The service takes no more ids than these, and no empty list. */
export const toRequestIds = (ids: readonly string[]): string[] | undefined =>
  ids.length > 0 ? ids.slice(0, MAX_IDS) : undefined

// Only years of four digits: much later ones lead to the last day that a `Date` can hold, whose end can't be computed.
const readDate = (value: Value) => new Date(value && /^\d{4}-\d{2}-\d{2}(T|$)/.test(value) ? value : Number.NaN)

function parseDayWindow(since: Value, until: Value): TimeWindow | null {
  const [first, last] = [readDate(since), readDate(until)]
  return first <= last ? getDayWindow(first, last) : null
}

/** Never fails: what can't be read in the address is taken as not being there. */
export function parseReportSearchParams(params: URLSearchParams, anchor: Date = new Date()): ReportFilterState {
  const read = (name: ReportParameter) => params.get(reportSearchParams[name])
  const serviceKind = normalizeServiceKind(read('serviceKind'))
  const groupBy = normalizeReportGroupBy(read('groupBy'))
  const period = read('period')
  const preset = isReportPeriodPreset(period) ? period : RANGE_PRESETS.Value30D
  const custom = isReportPeriodPreset(period)
    ? null
    : (parseStrictIsoWindow(read('from'), read('to')) ?? parseDayWindow(read('since'), read('until')))
  return {
    queryParams: { ...(custom ?? rangePresetToWindow(preset, anchor)), ...toKindParams(serviceKind, groupBy) },
    timeRange: custom ? 'custom' : preset,
    customRange: { start: custom && new Date(custom.from), end: custom && new Date(Date.parse(custom.to) - 1) },
    filters: { personnelIds: splitIdList(read('personnelIds')), serviceIds: splitIdList(read('serviceIds')) },
    serviceKind,
    groupBy,
  }
}

/** Within a few hours, the date alone would name every point alike. */
export const isRangeOfHours = (timeRange: ReportTimeRange): boolean =>
  timeRange === RANGE_PRESETS.Value3H || timeRange === RANGE_PRESETS.Value6H
