import { toPersianDigits } from '@/shared/digits'
import { getApiErrorCode, readApiFieldErrors } from '@/shared/lib/api/api-error-classifiers'
import type { FeedbackSettings, PublicReviewSettings } from '@/shared/lib/api/openapi/records/feedback'
import { pickChanges } from '@/shared/same-value'
import { i18n } from '@/texts'

const PUBLIC_REVIEW_PLATFORMS = ['google', 'neshan', 'balad', 'custom'] as const
const PUBLIC_REVIEW_URL_MAX_LENGTH = 512

type PublicReviewPlatform = (typeof PUBLIC_REVIEW_PLATFORMS)[number]

/** Each address is a field of its own, so that two who mend different ones don't undo each other. */
export interface PublicReviewValues extends Record<PublicReviewPlatform, string> {
  publicReviewEnabled: boolean
  /** The page that was chosen to be the main one; `findPrimary` tells which one is. */
  primary: PublicReviewPlatform | ''
}

export type StoredReviews = Pick<FeedbackSettings, 'publicReviewEnabled' | 'publicReviews' | 'publicReviewCatalog'>

const findPlatform = <Entry extends { platform: string }>(entries: readonly Entry[] | undefined, platform: string) =>
  entries?.find((entry) => entry.platform === platform)

const listKnown = (entries: readonly { platform: string }[] | undefined) =>
  (entries ?? []).flatMap(({ platform }) => PUBLIC_REVIEW_PLATFORMS.filter((known) => known === platform))

/** Those that the service offers, in its order, then those that it no longer offers but still has stored. */
export function listReviewPlatforms({ publicReviewCatalog, publicReviews }: StoredReviews): PublicReviewPlatform[] {
  const offered = listKnown(publicReviewCatalog)
  return [...new Set(offered.length > 0 ? [...offered, ...listKnown(publicReviews)] : PUBLIC_REVIEW_PLATFORMS)]
}

export const listFilled = (platforms: readonly PublicReviewPlatform[], values: PublicReviewValues) =>
  platforms.filter((platform) => values[platform].trim())

/** The chosen page, or the first that has an address when the chosen one has none. */
export function findPrimary(platforms: readonly PublicReviewPlatform[], values: PublicReviewValues) {
  const filled = listFilled(platforms, values)
  return filled.find((platform) => platform === values.primary) ?? filled[0] ?? ''
}

/**
 * Which page is the main one after `url` was typed for a platform. The first that gets an address stays the main page
 * when others get theirs.
 */
export function findPrimaryAfter(
  platforms: readonly PublicReviewPlatform[],
  values: PublicReviewValues,
  [platform, url]: [PublicReviewPlatform, string],
) {
  const primary = findPrimary(platforms, { ...values, [platform]: url })
  // The main page's address may be emptied only to be replaced.
  return primary && platform === values.primary ? platform : primary
}

export function toPublicReviewValues(settings: StoredReviews): PublicReviewValues {
  const addressOf = (platform: string) => findPlatform(settings.publicReviews, platform)?.url?.trim() ?? ''
  const marked = listKnown(settings.publicReviews?.filter(({ url, isPrimary }) => isPrimary && url?.trim()))
  const values: PublicReviewValues = {
    publicReviewEnabled: settings.publicReviewEnabled === true,
    google: addressOf('google'),
    neshan: addressOf('neshan'),
    balad: addressOf('balad'),
    custom: addressOf('custom'),
    primary: (marked.length === 1 && marked[0]) || '',
  }
  return { ...values, primary: findPrimary(listReviewPlatforms(settings), values) }
}

const trimAddresses = (values: PublicReviewValues): PublicReviewValues => ({
  ...values,
  google: values.google.trim(),
  neshan: values.neshan.trim(),
  balad: values.balad.trim(),
  custom: values.custom.trim(),
})

/** Spaces around an address are no change. */
export const getReviewChanges = (values: PublicReviewValues, stored: PublicReviewValues): Partial<PublicReviewValues> =>
  pickChanges(trimAddresses(values), stored)

export function toPublicReviewPayload(settings: StoredReviews, values: PublicReviewValues): PublicReviewSettings {
  const platforms = listReviewPlatforms(settings)
  const primary = findPrimary(platforms, values)
  return {
    publicReviewEnabled: values.publicReviewEnabled,
    publicReviews: platforms.map((platform) => ({
      platform,
      url: values[platform].trim() || null,
      isPrimary: platform === primary,
    })),
  }
}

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
export function findAddressProblems(
  platforms: readonly PublicReviewPlatform[],
  values: PublicReviewValues,
): AddressProblem[] {
  if (values.publicReviewEnabled && listFilled(platforms, values).length === 0)
    return [{ kind: 'urlRequired', row: null }]
  return platforms.flatMap((platform, row) =>
    values[platform].length > PUBLIC_REVIEW_URL_MAX_LENGTH ? [{ kind: 'urlTooLong', row }] : [],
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
