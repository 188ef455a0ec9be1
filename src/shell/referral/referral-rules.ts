/*
 * Holds the rules by which referral data becomes text keys, badge colours and figures. Statuses
 * come as free text, so `readStatus` first brings each to a known value; badge, label and
 * statistics all go through it and can't disagree about a status. The functions keep no state and
 * leave their input untouched.
 */
import { ReferralHistoryKind } from '@/shared/lib/api/openapi/enumerations'
import type { ReferralHistoryItem, ReferralMilestone } from '@/shared/lib/api/openapi/records/referral'
import type { BadgeVariant } from '@/ui/Badge'
import { readPrizePayloadNumber } from './referral-prizes'

const REFERRAL_HISTORY_STATUSES = {
  fulfilled: 'success',
  qualified: 'warning',
  pending: 'warning',
  expired: 'rose',
  failed: 'rose',
  cancelled: 'rose',
  disqualified: 'rose',
  unknown: 'secondary',
} as const satisfies Record<string, BadgeVariant>

type HistoryStatus = keyof typeof REFERRAL_HISTORY_STATUSES

/**
 * Own keys only: `in` would also accept inherited names such as "constructor".
 */
const isKnownStatus = (status: string): status is HistoryStatus =>
  Object.keys(REFERRAL_HISTORY_STATUSES).includes(status)

/**
 * Spaces and case are ignored, and the spelling with one l is mapped to the key with two: "
 * Canceled " reads as `cancelled`. A missing or unlisted status is `unknown`.
 */
function readStatus(sent = ''): HistoryStatus {
  const status = sent.trim().toLowerCase()
  if (status === 'canceled') return 'cancelled'
  return isKnownStatus(status) ? status : 'unknown'
}

export const referralHistoryStatusKey = (status: string) => `history.status.${readStatus(status)}` as const

export const referralHistoryStatusVariant = (status: string): BadgeVariant =>
  REFERRAL_HISTORY_STATUSES[readStatus(status)]

export const referralHistoryKindKey = (kind: string) =>
  kind === ReferralHistoryKind.Reward ? 'history.kind.reward' : 'history.kind.qualification'

const isFulfilledReward = ({ kind, status }: ReferralHistoryItem): boolean =>
  kind === ReferralHistoryKind.Reward && readStatus(status) === 'fulfilled'

interface ReferralStats {
  invitationsCount: number
  activatedRewardsCount: number
  walletRialsEarned: number
}

/**
 * Granted rewards of every type count, but only wallet prizes add to the sum; an unreadable amount
 * adds 0.
 */
export function computeReferralStats(qualifiedCount: number, entries: readonly ReferralHistoryItem[]): ReferralStats {
  const rewards = entries.filter(isFulfilledReward)
  return {
    invitationsCount: Math.max(0, qualifiedCount),
    activatedRewardsCount: rewards.length,
    walletRialsEarned: rewards
      .filter(({ prizeType }) => prizeType === 'wallet_rials')
      .reduce((sum, { payload }) => sum + (readPrizePayloadNumber(payload, 'amountRials') ?? 0), 0),
  }
}

/**
 * Without a threshold above 0 the answer is 0, which avoids dividing by zero. 2 of 3 is 66.67,
 * rounded to 67, and 9 of 3 is capped at 100.
 */
export const getMilestonePercent = ({
  currentCount,
  threshold,
}: Pick<ReferralMilestone, 'currentCount' | 'threshold'>) =>
  threshold > 0 ? Math.min(100, Math.round((currentCount / threshold) * 100)) : 0
