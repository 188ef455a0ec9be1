/*
 * Describes a user's referral standing: the code to share, progress towards milestones with their
 * prizes, and the history of what came of it.
 */
import type { ReferralHistoryKind } from '../enumerations'

/** What an invitation earns: SMS credits, money in the wallet, or something that later versions know. */
export interface ReferralPrize {
  prizeType?: string | null
  /**
   * Its values are `unknown` because their shape varies with the prize; narrow them before use,
   * and expect null.
   */
  payload?: Record<string, unknown> | null
}

export interface ReferralMilestone {
  conditionId: string
  currentCount: number
  threshold: number
  remaining: number
  prizes: ReferralPrize[]
}

export interface ReferralSummary {
  code: string
  shareUrl: string
  hasActiveCampaign: boolean
  campaignName?: string | null
  campaignDescription?: string | null
  qualifiedCount: number
  milestones: ReferralMilestone[]
}

export interface ReferralHistoryItem {
  id: string
  kind: ReferralHistoryKind
  status: string
  prizeType?: string | null
  payload?: Record<string, unknown> | null
  createdAt: string
}

export interface PublicReferralPreview {
  isValid: boolean
  welcomePrizes?: ReferralPrize[]
}
