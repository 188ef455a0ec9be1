/*
 * Turns the service's feedback numbers and staff names into text for the screen, in Persian
 * digits. Missing averages and rates stay null or are left out, while missing counts read as zero.
 * Labels come from the shared i18n instance rather than a hook, so these functions also work
 * outside components.
 */
import { formatDecimal, toPersianDigits } from '@/shared/digits'
import type { FeedbackOverview, FeedbackPerformanceRow } from '@/shared/lib/api/openapi/records/feedback'
import { i18n } from '@/texts'

type Figure = number | null | undefined

/**
 * `== null` covers undefined too, and NaN is caught apart because Math.round would pass it on.
 * Halves go up: 12.5 becomes 13.
 */
export const roundOrNull = (value: Figure): number | null =>
  value == null || Number.isNaN(value) ? null : Math.round(value)

const formatAverage = (average: Figure): string | null => (average == null ? null : formatDecimal(average.toFixed(1)))

/** The four figures of the hub. Null is what nobody knows: an overview that is missing has no "0 complaints". */
export function getOverviewFigures(overview: FeedbackOverview | null | undefined) {
  const rate = roundOrNull(overview?.responseRate)
  // Looks at the overview and not at the value, since the callers below have already turned a
  // missing count into 0.
  const count = (value: number) => (overview ? toPersianDigits(value) : null)
  return {
    averageCsat: formatAverage(overview?.averageCsat),
    responseRate: rate === null ? null : `${toPersianDigits(rate)}٪`,
    openComplaints: count(overview?.unresolvedNegativeCount ?? 0),
    dispatchErrors: count((overview?.failedCount ?? 0) + (overview?.skippedCount ?? 0)),
  }
}

/**
 * Anchored at both ends, so a name that merely contains an id still counts as a name.
 */
const UUID = /^[0-9a-f]{8}-[0-9a-f]{4}-[1-8][0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i

/** The service sends a member's id where it knows no name. */
export function displayStaffName(name: string | null | undefined, fallback: string): string {
  const trimmed = name?.trim()
  return !trimmed || UUID.test(trimmed) ? fallback : trimmed
}

/**
 * The order here is the order on screen. The first three facts are present in each line; only the
 * negative share may be missing, so the result has three or four entries.
 */
export function listPerformanceFacts(row: FeedbackPerformanceRow): string[] {
  const rating = formatAverage(row.averageRating)
  const share = roundOrNull(row.negativeShare)
  return [
    i18n.t('feedback:performance.reviewCount', { count: toPersianDigits(row.reviewCount ?? 0) }),
    rating ? i18n.t('feedback:performance.averageRating', { rating }) : i18n.t('feedback:performance.noScore'),
    i18n.t('feedback:performance.unansweredCount', { count: toPersianDigits(row.unansweredCount ?? 0) }),
    ...(share === null ? [] : [i18n.t('feedback:performance.negativeShare', { percent: toPersianDigits(share) })]),
  ]
}
