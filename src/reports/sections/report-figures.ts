import { formatDecimal, toPersianDigits } from '@/shared/digits'
import { i18n } from '@/texts'

/** Stands for a figure that the report doesn't have; 0 is a figure. */
export const NO_FIGURE = '—'

/** A row counts also without a name. */
export const showName = (name: string | null | undefined): string => name?.trim() || i18n.t('services:list.unnamed')

type Figure = number | null | undefined

export const formatCount = (count: Figure): string => toPersianDigits(count ?? 0)

export const formatReportPercent = (value: Figure): string =>
  typeof value === 'number' ? `${toPersianDigits(Math.round(value))}٪` : NO_FIGURE

export const formatPercentChange = (value: number): string => `${value > 0 ? '+' : ''}${formatDecimal(value)}٪`
