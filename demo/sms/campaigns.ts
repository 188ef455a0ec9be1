/*
 * Holds the campaigns and moves them from draft to sent. Nothing runs on a timer: moveCampaignsOn
 * compares the clock with the time each next step is due and takes the steps that have come, one
 * after another. Credit leaves the balance of the business when review begins, is held in the
 * campaign as reserved, and is either spent by sending or given back by withdraw. Campaigns are
 * replaced rather than mutated, so callers must go on with the returned one.
 */
import type {
  SmsCampaignPhase,
  SmsCampaignPrimaryAction,
  SmsCampaignStatus,
} from '@/shared/lib/api/openapi/enumerations'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { toIso } from '../clock'
import { notifyMembers } from '../messages'
import { defineState, defineTable, newId, type Salon } from '../salon'
import { type Audience, countCredits, type Snapshot } from './audiences'

export interface StoredCampaign
  extends Pick<
    SmsCampaign,
    'id' | 'version' | 'title' | 'body' | 'status' | 'scheduledAt' | 'createdAt' | 'lastReviewReason'
  > {
  businessId: string
  audience: Audience
  /**
   * Null counts as no messages, and so as no cost.
   */
  snapshot: Snapshot | null
  /** When it was last changed; its next step counts from here. */
  changedAt: number
  /** Credit that was taken from the balance and is not spent yet. */
  reserved: number
  sent: number
  failed: number
}

export const campaigns = defineTable<StoredCampaign>()

/** While support is held, only a control gives its verdict. */
export const support = defineState(() => ({ isHeld: false }))

const SNAPSHOT_MS = 5000
const REVIEW_MS = 20_000
const QUEUE_MS = 2000
const SENDING_MS = 8000

/**
 * The done list stays empty because phaseOf gives "done" to each status that no other list names,
 * such as SENT and CANCELLED.
 */
const PHASES: Record<SmsCampaignPhase, readonly SmsCampaignStatus[]> = {
  drafting: ['DRAFT', 'CHANGES_REQUESTED', 'REJECTED'],
  waiting: ['SNAPSHOTTING', 'AWAITING_CREDITS', 'PENDING_REVIEW', 'APPROVED', 'SCHEDULED'],
  sending: ['QUEUED', 'PROCESSING'],
  done: [],
}

export const phaseOf = ({ status }: StoredCampaign): SmsCampaignPhase =>
  (['drafting', 'waiting', 'sending'] as const).find((phase) => PHASES[phase].includes(status)) ?? 'done'

export const isCancellable = (campaign: StoredCampaign): boolean => ['drafting', 'waiting'].includes(phaseOf(campaign))

const messagesOf = ({ snapshot }: StoredCampaign) => snapshot?.messages ?? []

/**
 * How many credits are missing, never below zero: 300 needed against a balance of 240 gives 60.
 * Credit reserved by other campaigns has already left the balance and is not counted twice.
 */
export const shortfallOf = (salon: Salon, campaign: StoredCampaign): number =>
  Math.max(0, countCredits(messagesOf(campaign)) - (salon.businesses.get(campaign.businessId)?.smsCredits ?? 0))

/**
 * Version and changedAt are set last, so the changes passed in cannot override them. When catching
 * up, "at" is the time the step was due, not the present, so that the following step counts from
 * the right moment.
 */
export function change(
  salon: Salon,
  campaign: StoredCampaign,
  changes: Partial<StoredCampaign>,
  at = salon.clock.now(),
) {
  return campaigns(salon).put({ ...campaign, ...changes, version: campaign.version + 1, changedAt: at })
}

/**
 * A negative amount takes credit away. The event is told just for a real gain, and after the new
 * balance is stored.
 */
function addCredits(salon: Salon, businessId: string, credits: number): void {
  const business = salon.businesses.get(businessId)
  if (business) salon.businesses.put({ ...business, smsCredits: business.smsCredits + credits })
  if (credits > 0) salon.tell('smsCreditAdded', { businessId })
}

/** Ends the request and gives its credit back. */
export function withdraw(salon: Salon, campaign: StoredCampaign, changes: Partial<StoredCampaign>, at?: number) {
  // The refund and the reset of reserved to 0 belong together; without the reset a second
  // withdrawal would pay the same credit again.
  addCredits(salon, campaign.businessId, campaign.reserved)
  return change(salon, campaign, { ...changes, reserved: 0 }, at)
}

/** Support sees only what is paid for. */
export function reserveCredit(salon: Salon, campaign: StoredCampaign, at?: number) {
  // When the balance does not cover the whole campaign, nothing is taken at all.
  if (shortfallOf(salon, campaign) > 0) return change(salon, campaign, { status: 'AWAITING_CREDITS' }, at)
  const reserved = countCredits(messagesOf(campaign))
  addCredits(salon, campaign.businessId, -reserved)
  return change(salon, campaign, { status: 'PENDING_REVIEW', reserved }, at)
}

/** With a reason the text goes back to its writer; without one it is approved. */
export function giveVerdict(salon: Salon, campaign: StoredCampaign, reason: string | null, at = salon.clock.now()) {
  const { id, businessId, title, scheduledAt } = campaign
  notifyMembers(salon, businessId, 'sms.view', {
    type: 'SMS_CAMPAIGN_REVIEW',
    title: reason ? 'پیام گروهی نیاز به اصلاح دارد' : 'پیام گروهی تأیید شد',
    message: `پشتیبانی «${title}» را بررسی کرد.`,
    createdAt: toIso(at),
    metadata: { campaignId: id, businessId },
  })
  if (reason) return withdraw(salon, campaign, { status: 'CHANGES_REQUESTED', lastReviewReason: reason }, at)
  // Approved at 10:00:25 for 10:05 it waits as SCHEDULED; if the review ended after its time, or
  // it has none, it is queued at once.
  const waits = scheduledAt !== null && Date.parse(scheduledAt) > at
  return change(salon, campaign, { status: waits ? 'SCHEDULED' : 'QUEUED', lastReviewReason: null }, at)
}

/**
 * Between 0 and 1, even if the clock stands before changedAt or far past the end. Two seconds into
 * the eight of sending gives 0.25.
 */
const shareDone = (salon: Salon, { changedAt }: StoredCampaign, duration: number) =>
  Math.min(Math.max((salon.clock.now() - changedAt) / duration, 0), 1)

/** Sends the messages whose turn has come. */
function sendDue(salon: Salon, campaign: StoredCampaign): StoredCampaign {
  const messages = messagesOf(campaign)
  const share = shareDone(salon, campaign, SENDING_MS)
  // Starts after the messages already sent, so repeated calls send none twice. With 10 messages, 2
  // of them sent and half the time gone, it takes those from index 2 up to 5, which is three.
  const due = messages.slice(campaign.sent, Math.floor(messages.length * share))
  const sentAt = toIso(campaign.changedAt + share * SENDING_MS)
  for (const { phone } of due) {
    salon.sms.put({
      id: newId(),
      businessId: campaign.businessId,
      type: 'marketing',
      recipientPhone: phone,
      status: 'sent',
      sentAt,
    })
  }
  // Stored with put and not with change: changedAt marks the start of sending and must stay, or
  // the share would start over on each call.
  return campaigns(salon).put({
    ...campaign,
    sent: campaign.sent + due.length,
    reserved: campaign.reserved - countCredits(due),
  })
}

const LINK = /http|www\./i
const LINK_REASON = 'پیوند اینترنتی در پیامک گروهی مجاز نیست. آن را از متن بردارید.'

/** What happens to a campaign next by itself, and when. */
function nextStep(salon: Salon, campaign: StoredCampaign): [at: number, take: (at: number) => StoredCampaign] | null {
  const { status, changedAt, scheduledAt, body } = campaign
  switch (status) {
    case 'SNAPSHOTTING':
      return [changedAt + SNAPSHOT_MS, (at) => reserveCredit(salon, campaign, at)]
    case 'PENDING_REVIEW':
      if (support(salon).isHeld) return null
      // The raw body is tested, before any tokens are filled.
      return [changedAt + REVIEW_MS, (at) => giveVerdict(salon, campaign, LINK.test(body) ? LINK_REASON : null, at)]
    case 'SCHEDULED':
      return [Date.parse(scheduledAt ?? ''), (at) => change(salon, campaign, { status: 'QUEUED' }, at)]
    case 'QUEUED':
      return [changedAt + QUEUE_MS, (at) => change(salon, campaign, { status: 'PROCESSING' }, at)]
    case 'PROCESSING':
      // When this step is due the share has reached 1, so sendDue sends all that is left. Its
      // result goes into change, which keeps the final sent and reserved figures.
      return [changedAt + SENDING_MS, (at) => change(salon, sendDue(salon, campaign), { status: 'SENT' }, at)]
    default:
      return null
  }
}

/**
 * Takes each step that is due, with its own due time, until one lies in the future or there is
 * none. An unscheduled campaign submitted at second 0 reaches review at 5, the queue at 25,
 * sending at 27 and its end at 35, even if the clock jumps straight to 200. One caught in the
 * middle of sending gets just its due messages out.
 */
function moveOn(salon: Salon, campaign: StoredCampaign): void {
  const [at = Number.POSITIVE_INFINITY, take] = nextStep(salon, campaign) ?? []
  if (take && at <= salon.clock.now()) moveOn(salon, take(at))
  else if (campaign.status === 'PROCESSING') sendDue(salon, campaign)
}

export function moveCampaignsOn(salon: Salon): void {
  for (const campaign of campaigns(salon).all()) moveOn(salon, campaign)
}

function suggestAction(campaign: StoredCampaign, shortfall: number | null): SmsCampaignPrimaryAction {
  // A shortfall is given only for AWAITING_CREDITS, where 0 means that enough credit has come in
  // and the campaign can be submitted again.
  if (shortfall !== null) return shortfall > 0 ? 'BUY_CREDITS' : 'SUBMIT'
  if (phaseOf(campaign) === 'drafting') return 'EDIT'
  return isCancellable(campaign) ? 'CANCEL' : 'NONE'
}

export function toCampaign(salon: Salon, campaign: StoredCampaign): SmsCampaign {
  // Whatever is not named here reaches the client through own, so a new internal field of
  // StoredCampaign must be added to this list to stay inside.
  const { businessId, audience, snapshot, changedAt, reserved, sent, failed, ...own } = campaign
  const messages = messagesOf(campaign)
  const shortfall = own.status === 'AWAITING_CREDITS' ? shortfallOf(salon, campaign) : null
  const isPreparing = own.status === 'SNAPSHOTTING'
  // Preparation is shown as gradual although the snapshot is complete from the start: with 10
  // matched customers and 2 of 5 seconds gone, processed is 4.
  const share = isPreparing ? shareDone(salon, campaign, SNAPSHOT_MS) : 1
  return {
    ...own,
    updatedAt: toIso(changedAt),
    phase: phaseOf(campaign),
    primaryAction: suggestAction(campaign, shortfall),
    canCancel: isCancellable(campaign),
    audience: 'preset' in audience ? { kind: 'preset', preset: audience.preset } : { kind: 'custom' },
    snapshot: snapshot && {
      state: isPreparing ? 'building' : 'ready',
      totalMatched: snapshot.totalMatched,
      eligible: messages.length,
      processed: Math.floor(snapshot.totalMatched * share),
    },
    recipients: { valid: messages.length, sent, failed, uncertain: 0 },
    credits: { estimated: countCredits(messages), shortfall, reserved, held: 0, holdChanged: false },
    pauseReason: null,
    nextEligibleAt: null,
  }
}
