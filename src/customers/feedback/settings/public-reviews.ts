import { getApiErrorCode, readApiFieldErrors } from '@/shared/api-error-classifiers'
import { toPersianDigits } from '@/shared/digits'
import type { FeedbackSettings, PublicReviewSettings } from '@/shared/lib/api/openapi/records/feedback'
import { i18n } from '@/texts'

const PUBLIC_REVIEW_PLATFORMS = ['google', 'neshan', 'balad', 'custom'] as const
const PUBLIC_REVIEW_URL_MAX_LENGTH = 512

type PublicReviewPlatform = (typeof PUBLIC_REVIEW_PLATFORMS)[number]

export interface PublicReviewRow {
  platform: PublicReviewPlatform
  url: string
  isPrimary: boolean
}

export interface PublicReviewValues {
  publicReviewEnabled: boolean
  publicReviews: PublicReviewRow[]
}

export type StoredReviews = Pick<FeedbackSettings, 'publicReviewEnabled' | 'publicReviews' | 'publicReviewCatalog'>

export const hasAddress = ({ url }: { url: string | null }): boolean => Boolean(url?.trim())

const findPlatform = <Entry extends { platform: string }>(entries: readonly Entry[] | undefined, platform: string) =>
  entries?.find((entry) => entry.platform === platform)

const listKnown = (entries: readonly { platform: string }[] | undefined) =>
  (entries ?? []).flatMap(({ platform }) => PUBLIC_REVIEW_PLATFORMS.filter((known) => known === platform))

/** Those that the service offers, in its order, then those that it no longer offers but still has stored. */
export function listReviewPlatforms({ publicReviewCatalog, publicReviews }: StoredReviews): PublicReviewPlatform[] {
  const offered = listKnown(publicReviewCatalog)
  return [...new Set(offered.length > 0 ? [...offered, ...listKnown(publicReviews)] : PUBLIC_REVIEW_PLATFORMS)]
}

/** Exactly one row with an address is primary, as long as any has one. */
export function normalizePrimaryReview(rows: readonly PublicReviewRow[]): PublicReviewRow[] {
  const filled = rows.filter(hasAddress)
  const marked = filled.filter(({ isPrimary }) => isPrimary)
  const [primary] = marked.length === 1 ? marked : filled
  return rows.map((row) => ({ ...row, isPrimary: row === primary }))
}

function toPublicReviewRows(settings: StoredReviews): PublicReviewRow[] {
  const rows = listReviewPlatforms(settings).map((platform) => {
    const stored = findPlatform(settings.publicReviews, platform)
    return { platform, url: stored?.url ?? '', isPrimary: stored?.isPrimary === true }
  })
  return normalizePrimaryReview(rows)
}

export const toPublicReviewValues = (settings: StoredReviews): PublicReviewValues => ({
  publicReviewEnabled: settings.publicReviewEnabled,
  publicReviews: toPublicReviewRows(settings),
})

export const toPublicReviewPayload = ({
  publicReviewEnabled,
  publicReviews,
}: PublicReviewValues): PublicReviewSettings => ({
  publicReviewEnabled,
  publicReviews: normalizePrimaryReview(publicReviews).map((row) => ({ ...row, url: row.url.trim() || null })),
})

/** Spaces around an address, or a flag that would be set anyway, are no change. */
export const differs = (one: PublicReviewValues, other: PublicReviewValues): boolean =>
  JSON.stringify(toPublicReviewPayload(one)) !== JSON.stringify(toPublicReviewPayload(other))

export function describeReviewPlatform(platform: PublicReviewPlatform, settings: StoredReviews) {
  const offered = findPlatform(settings.publicReviewCatalog, platform)
  const hint = offered?.hint?.trim() || i18n.t(`feedback:settings.platformHints.${platform}`)
  const clickCount = findPlatform(settings.publicReviews, platform)?.clickCount ?? 0
  const clicks = i18n.t('feedback:settings.fields.publicReviewClickCount', { count: toPersianDigits(clickCount) })
  return {
    label: offered?.label?.trim() || i18n.t(`feedback:settings.platforms.${platform}`),
    hint: clickCount > 0 ? `${hint} (${clicks})` : hint,
    placeholder: i18n.t(`feedback:settings.platformPlaceholders.${platform}`),
  }
}

export interface AddressProblem {
  kind: 'urlRequired' | 'invalidUrl' | 'urlTooLong'
  /** Null when it is about the whole block. */
  row: number | null
}

/** Whether an address has the right form is for the service to say. */
export function findAddressProblems({ publicReviewEnabled, publicReviews }: PublicReviewValues): AddressProblem[] {
  if (publicReviewEnabled && !publicReviews.some(hasAddress)) return [{ kind: 'urlRequired', row: null }]
  return publicReviews.flatMap(({ url }, row) =>
    url.length > PUBLIC_REVIEW_URL_MAX_LENGTH ? [{ kind: 'urlTooLong', row }] : [],
  )
}

const MISSING = /missing|required|without|empty/i

/** What a refused save says about the addresses; null when it is about something else. */
export function classifyFeedbackSettingsError(error: unknown): AddressProblem | null {
  const field = Object.entries(readApiFieldErrors(error)).find(([key]) => /url|publicReview/i.test(key))
  if (field) {
    const [key, messages] = field
    if (MISSING.test([key, ...messages].join(' '))) return { kind: 'urlRequired', row: null }
    const index = /publicReviews\.(\d+).*url/i.exec(key)?.[1]
    return { kind: 'invalidUrl', row: index === undefined ? null : Number(index) }
  }
  const code = getApiErrorCode(error) ?? ''
  if (MISSING.test(code)) return { kind: 'urlRequired', row: null }
  return /invalid|malformed|format|url/i.test(code) ? { kind: 'invalidUrl', row: null } : null
}
