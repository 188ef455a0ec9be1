/*
 * Shows a user what inviting others has brought: progress towards the milestones, a history of
 * friends and rewards, and a public check of a referral code. Nothing about rewards is stored
 * here; they are worked out at each call from the users whose invitedBy is the user's id. Summary
 * and history use the same test of who counts, so a milestone that is reached has its reward in
 * the history.
 */
import type {
  PublicReferralPreview,
  ReferralHistoryItem,
  ReferralSummary,
} from '@/shared/lib/api/openapi/records/referral'
import { page } from '../http/answer'
import { type Endpoint, open, signedIn } from '../http/endpoint'
import type { Salon, StoredUser } from '../salon'

/**
 * The threshold also forms the ids reward-3 and friends-3, so two milestones must not share one.
 */
const MILESTONES = [
  { threshold: 3, prizeType: 'sms_credits', payload: { credits: 100 } },
  { threshold: 10, prizeType: 'wallet_rials', payload: { amountRials: 5_000_000 } },
] as const
const WELCOME_PRIZES = [{ prizeType: 'sms_credits', payload: { credits: 20 } }]

/** Those who came with the user's code, in the order in which they came; they count once their account is complete. */
const listInvited = (salon: Salon, user: StoredUser) =>
  salon.users.where('invitedBy', user.id).toSorted((a, b) => (a.createdAt < b.createdAt ? -1 : 1))
const counts = ({ status }: StoredUser): boolean => status !== 'pending_profile'

/**
 * Builds the history from the invited users alone: one entry for each friend, and one for each
 * milestone reached.
 */
function listHistory(salon: Salon, user: StoredUser): ReferralHistoryItem[] {
  const invited = listInvited(salon, user)
  const rewards = MILESTONES.flatMap(({ threshold, prizeType, payload }): ReferralHistoryItem[] => {
    // The friend who completes the milestone dates the reward: for threshold 3 it is the third who
    // counts, at index 2. With two such friends this is undefined, and the milestone adds no
    // entry.
    const last = invited.filter(counts)[threshold - 1]
    const reward = { id: `reward-${threshold}`, kind: 'reward', status: 'fulfilled', prizeType, payload } as const
    return last ? [{ ...reward, createdAt: last.createdAt }] : []
  })
  const qualifications = invited.map((friend): ReferralHistoryItem => {
    const status = counts(friend) ? 'qualified' : 'pending'
    return { id: `invited-${friend.id}`, kind: 'qualification', status, createdAt: friend.createdAt }
  })
  // The sort is stable and puts the newest first. A reward has the same time as the friend who
  // earned it, so placing the rewards in front keeps each above that friend, and the reversal puts
  // the later of two equal friends first.
  return [...rewards, ...qualifications.reverse()].sort((a, b) => b.createdAt.localeCompare(a.createdAt))
}

export const referralEndpoints: readonly Endpoint[] = [
  signedIn('GET /me/referral', ({ salon, user, origin }): ReferralSummary => {
    // Friends with an unfinished profile are left out. With 5 who count, the first milestone shows
    // 3 of 3 with 0 remaining, and the second 5 of 10 with 5 remaining.
    const qualifiedCount = listInvited(salon, user).filter(counts).length
    return {
      code: user.referralCode,
      shareUrl: `${origin}/r/${user.referralCode}`,
      hasActiveCampaign: true,
      campaignName: 'دوستانت را دعوت کن',
      campaignDescription: 'با هر دوستی که به ما می‌پیوندد، به جایزه نزدیک‌تر می‌شوید.',
      qualifiedCount,
      milestones: MILESTONES.map(({ threshold, ...prize }) => ({
        conditionId: `friends-${threshold}`,
        currentCount: Math.min(qualifiedCount, threshold),
        threshold,
        remaining: Math.max(0, threshold - qualifiedCount),
        prizes: [prize],
      })),
    }
  }),

  signedIn('GET /me/referral/history', ({ salon, user, query }) =>
    page(listHistory(salon, user), query, (item) => item),
  ),

  open('GET /public/referral/:code/preview', ({ salon, id }): PublicReferralPreview => {
    // An unknown code is answered with isValid false and no prizes rather than refused.
    const isValid = salon.users.where('referralCode', id).length > 0
    return { isValid, welcomePrizes: isValid ? WELCOME_PRIZES : [] }
  }),
]
