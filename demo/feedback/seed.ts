/*
 * Fills one business with survey settings and a plausible history of invitations, drafted from its
 * completed visits. The newest reachable customers are still waiting, the older ones get a fate
 * from `tellFate`, and customers without a phone are skipped. Some fates are fixed by place, so
 * that open complaints and a failure exist whatever the random draws bring.
 */
import type { Area } from '../area'
import { HOUR_MS, MINUTE_MS, toIso } from '../clock'
import { MAIN } from '../seed/businesses'
import type { Random } from '../seed/random'
import { commentsFor, FOLLOW_UP_NOTES } from './comments'
import { draftInvitation, type Invitation, invitations, isComplaint, surveySettings, withAnswer } from './records'

const DELAY_MINUTES = 60
/**
 * The two newest reachable invitations stay pending. Places are counted after them, so place 0 is
 * the third newest.
 */
const WAITING = 2
/** Places among the invitations that went out, from the newest. Every older complaint was followed up. */
const OPEN_COMPLAINTS = [1, 5, 12, 20]
/**
 * The one open complaint that somebody has already acknowledged. It has to be in the list above to
 * take effect.
 */
const SEEN_COMPLAINT = 20
const FAILED = 8

export const seedFeedback: Area['seed'] = (records, { now, random, isShowcase }) => {
  surveySettings(records).put({
    id: MAIN,
    isEnabled: true,
    apologyMessage: 'از اینکه تجربه خوبی نداشتید متأسفیم. مدیر سالن به‌زودی با شما تماس می‌گیرد.',
    smsDelayMinutes: DELAY_MINUTES,
    managerAlertSmsEnabled: false,
    publicReviewEnabled: true,
    publicReviews: [{ platform: 'google', url: 'https://maps.example/toranj', isPrimary: true, clickCount: 37 }],
  })

  // Newest first, since both the waiting ones and the fixed places are taken by position. Visits
  // that end after `now` are left out.
  const drafts = records.visits
    .where('businessId', MAIN)
    .filter(({ status, endAt }) => status === 'completed' && Date.parse(endAt) <= now)
    .toSorted((one, other) => other.endAt.localeCompare(one.endAt))
    .map((visit) => draftInvitation(visit, Date.parse(visit.endAt)))
  const hasPhone = ({ customerId }: Invitation) => Boolean(records.customers.get(customerId)?.phone)
  const reachable = drafts.filter(hasPhone)

  const seeded: Invitation[] = [
    // In a journey's salon they wait for good: setting its clock must not spend credit that the journey counts.
    ...reachable.slice(0, WAITING).map((draft) => ({ ...draft, dueAt: isShowcase ? now + HOUR_MS : undefined })),
    ...reachable.slice(WAITING).map((draft, place) => tellFate(draft, place, random, now)),
    ...drafts
      .filter((draft) => !hasPhone(draft))
      .map((draft) => ({ ...draft, status: 'skipped', failureReason: 'no_customer_phone' }) as const),
  ]
  for (const invitation of seeded) invitations(records).put(invitation)
}

function tellFate(draft: Invitation, place: number, random: Random, now: number): Invitation {
  // Minutes count from the planned sending, an hour after the visit. For a visit that ended at
  // 12:00, 0 means 13:00 and 90 means 14:30. The cap at `now` keeps recent ones out of the future.
  const after = (minutes: number) => Math.min(now, Date.parse(draft.createdAt) + (DELAY_MINUTES + minutes) * MINUTE_MS)
  const sent: Invitation = { ...draft, status: 'unanswered', sentAt: toIso(after(0)) }
  const answered = (rating: number) => {
    // Complaints always come with a comment, so there is something to follow up; other ratings
    // have one about half the time.
    const comment = rating <= 2 || random.chance(0.5) ? random.pick(commentsFor(rating)) : undefined
    return withAnswer(sent, rating, comment, after(random.between(2, 45)))
  }

  // Checked before the random fates, so these places can't turn into failures or silence.
  // `answered` leaves them `unresolved`.
  if (OPEN_COMPLAINTS.includes(place)) {
    const acknowledgedAt = place === SEEN_COMPLAINT ? toIso(after(90)) : undefined
    return { ...answered(random.between(1, 2)), acknowledgedAt }
  }
  if (place === FAILED || random.chance(0.005)) {
    // Built from the draft and not from `sent`, so a failed invitation has no `sentAt`.
    return { ...draft, status: 'failed', failureReason: random.pick(['sms_gateway_error', 'max_retries_exceeded']) }
  }
  if (random.chance(0.3)) return sent
  // About 5 percent are complaints. In the rest, 8 of 12 entries are a 5, three are a 4 and one is
  // a 3.
  const invitation = answered(
    random.chance(0.05) ? random.between(1, 2) : random.pick([3, 4, 4, 4, 5, 5, 5, 5, 5, 5, 5, 5]),
  )
  if (!isComplaint(invitation)) return invitation
  // An older complaint was seen 90 minutes after sending and closed an hour later. The status has
  // to be set back, because `withAnswer` marked it `unresolved`.
  return {
    ...invitation,
    status: 'submitted',
    acknowledgedAt: toIso(after(90)),
    resolvedAt: toIso(after(150)),
    resolutionNote: random.pick(FOLLOW_UP_NOTES),
  }
}
