import type { TFunction } from 'i18next'
import { toPersianDigits } from '@/shared/digits'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n, type TextKey } from '@/texts'

/** The lookup of `useTranslation('reports')`. */
export type ReportTexts = TFunction<'reports'>

/** Names of services and staff by their ids. */
export interface ChartLabelLookup {
  services?: ReadonlyMap<string, string>
  personnel?: ReadonlyMap<string, string>
}

const isReportKey = (key: string): key is TextKey<'reports'> =>
  typeof i18n.getResource('fa', 'reports', key) === 'string'

export const shortenChartId = (id: string): string => (id.length > 8 ? `${id.slice(0, 8)}…` : id)

/** The service names its series and slices by keys; a key without a text shows itself. */
export function resolveChartLabel(key: string, t: ReportTexts, lookup: ChartLabelLookup = {}): string {
  const textOf = (path: string) => (isReportKey(path) ? t(path) : key)
  const [, prefix, rest = ''] =
    /^(service\.|personnel\.|reports\.|customer\.segment\.|appointment\.status\.)(.*)$/s.exec(key) ?? []
  switch (prefix) {
    case 'service.':
      return lookup.services?.get(rest) ?? shortenChartId(rest)
    case 'personnel.':
      return lookup.personnel?.get(rest) ?? shortenChartId(rest)
    case 'reports.':
      return textOf(rest)
    case 'customer.segment.':
      return textOf(`customers.segment.${rest}`)
    case 'appointment.status.':
      return textOf(`appointments.status.${rest}`)
    default:
      return textOf(key)
  }
}

const ISO_DATE = /^\d{4}-\d{2}-\d{2}(T\d{2}:\d{2}:\d{2}(\.\d+)?(Z|[+-]\d{2}:?\d{2})?)?$/

/** Without the time a label names the day that the service meant, which is the day in UTC. */
export function formatJalaliCategoryLabel(text: string, includeTime: boolean): string {
  if (includeTime) return formatPersianDate(text, 'MM/DD HH:mm')
  const isLocal = text.includes('T') && !/(Z|[+-]\d{2}:?\d{2})$/.test(text)
  const date = new Date(isLocal ? `${text}Z` : text)
  const day = new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate())
  return formatPersianDate(day, 'MM/DD')
}

/** "7" is an hour, "07" is not. */
const isHour = (text: string) => /^\s*(\d|1\d|2[0-3])\s*$/.test(text)

export function formatSeriesCategory(text: string, includeTime = false): string {
  if (ISO_DATE.test(text)) return formatJalaliCategoryLabel(text, includeTime) || text
  return isHour(text) ? toPersianDigits(text.trim()) : text
}

export function formatHeatmapCategory(text: string, t: ReportTexts, lookup?: ChartLabelLookup): string {
  return isHour(text) ? toPersianDigits(text.trim()) : resolveChartLabel(text, t, lookup)
}
