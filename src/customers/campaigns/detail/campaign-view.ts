/*
 * Turns a campaign record into what the detail page shows: the actions on offer, the progress, the
 * notes and notices, and the list of facts. The functions keep no state and ask for nothing, so
 * the same record and flags give the same choice. Cancelling is decided in canCancelCampaign, on
 * which both action functions build. Null or an empty list means that there is nothing to show.
 */
import '@/texts/smsCampaigns'
import { formatNumber } from '@/shared/digits'
import type { SmsCampaignPhase, SmsCampaignStatus } from '@/shared/lib/api/openapi/enumerations'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { i18n, type TextKey } from '@/texts'
import type { CampaignFact } from '../record/CampaignFacts'
import { readCampaignAudience } from '../record/campaign-audience'
import { formatCampaignDateTime } from '../record/campaign-schedule'
import {
  hasCampaignSendCounts,
  hasCreditToGoOn,
  isCampaignGoingOut,
  isCampaignTerminal,
} from '../record/campaign-status'

/**
 * Lets plain functions translate without a hook. The null leaves the language open, so a text
 * follows the language in use when it is looked up.
 */
const t = i18n.getFixedT(null, 'smsCampaigns')

/** `mayWrite`: the member may send, and sending is not suspended. */
export const canCancelCampaign = ({ canCancel, status }: SmsCampaign, mayWrite: boolean): boolean =>
  mayWrite && canCancel && !isCampaignGoingOut(status)

export type CampaignAction = 'buyCredits' | 'submit' | 'cancelReview' | 'cancelSend' | 'duplicate'

/** The one thing that a campaign needs next. */
export function pickCampaignAction(
  campaign: SmsCampaign,
  { mayWrite, hasAudienceIssue }: { mayWrite: boolean; hasAudienceIssue: boolean },
): CampaignAction | null {
  // The order of the checks is the priority: first what the service names as primary action, then
  // withdrawing, then copying. An audience issue skips the first two, since buying credits or
  // submitting wouldn't help a message without recipients.
  const { primaryAction, status } = campaign
  if (!mayWrite) return null
  if (!hasAudienceIssue && primaryAction === 'BUY_CREDITS') return 'buyCredits'
  if (!hasAudienceIssue && primaryAction === 'SUBMIT') return 'submit'
  // The same cancellation gets one of two names, depending on whether the campaign still waits for
  // review or is already past it.
  if (canCancelCampaign(campaign, mayWrite)) return status === 'PENDING_REVIEW' ? 'cancelReview' : 'cancelSend'
  // Null is left for a campaign that can't be withdrawn and hasn't ended, such as one that is
  // being sent.
  return isCampaignTerminal(status) ? 'duplicate' : null
}

/** What can be done with a campaign now, the main thing last. */
export function listCampaignActions(
  campaign: SmsCampaign,
  { isTooLate, ...given }: Parameters<typeof pickCampaignAction>[1] & { isTooLate: boolean },
): CampaignAction[] {
  // Lateness overrides the primary action, so 'submit' isn't offered for a time that has passed.
  // Without mayWrite the code goes on to pickCampaignAction, which gives null, and the list is
  // empty.
  if (isTooLate && given.mayWrite)
    return canCancelCampaign(campaign, true) ? ['cancelSend', 'duplicate'] : ['duplicate']
  const action = pickCampaignAction(campaign, given)
  return action ? [action] : []
}

/**
 * The NaN defaults turn a missing count into one that fails the finite check, so the result is
 * null and not a misleading 0 percent. A total of zero is refused too, before it can divide.
 */
function toPercent(done = Number.NaN, total = Number.NaN): number | null {
  if (!Number.isFinite(done) || !Number.isFinite(total) || done < 0 || total <= 0) return null
  // Capped before rounding: 50 of 200 gives 25, while 9 of 8 gives 100 and not 113.
  return Math.round(Math.min(done / total, 1) * 100)
}

/** In percent, while the recipients are prepared or the messages go out. */
export function getCampaignProgress({ status, snapshot, recipients }: SmsCampaign): number | null {
  // The two stages count different things, so the figure can start anew between them: first
  // processed customers out of those matched, then sent plus failed messages out of the valid
  // recipients.
  if (status === 'SNAPSHOTTING') return toPercent(snapshot?.processed, snapshot?.totalMatched)
  return status === 'PROCESSING' ? toPercent(recipients.sent + recipients.failed, recipients.valid) : null
}

type NoteKey = TextKey<'smsCampaigns'>

/**
 * Looked up by phase, then by status, with `other` for a status that has no entry. The type
 * demands a fallback for each phase, so a phase added to the enumeration doesn't compile until it
 * has one.
 */
const PHASE_NOTES: Record<SmsCampaignPhase, Partial<Record<SmsCampaignStatus, NoteKey>> & { other: NoteKey }> = {
  drafting: { other: 'detail.draftNext' },
  waiting: {
    SNAPSHOTTING: 'detail.snapshotting',
    PENDING_REVIEW: 'detail.phase.waitingReview',
    SCHEDULED: 'detail.approvedScheduled',
    APPROVED: 'detail.approvedWillSend',
    other: 'detail.phase.waitingSend',
  },
  sending: { QUEUED: 'detail.queued', other: 'detail.phase.sendingBody' },
  done: {
    FAILED: 'detail.failedSend',
    EXPIRED: 'detail.expired',
    CANCELLED: 'detail.phase.cancelled',
    PARTIALLY_SENT: 'detail.phase.partiallySent',
    SENT: 'detail.phase.sent',
    other: 'detail.phase.doneBody',
  },
}

export function getPhaseNoteKey({ phase, status, scheduledAt }: SmsCampaign): NoteKey | null {
  // Can be missing at run time if the service sends a phase that this table doesn't know; the
  // check below then gives no note.
  const notes = PHASE_NOTES[phase]
  // Missing credit has a notice of its own.
  if (!notes || status === 'AWAITING_CREDITS') return null
  // An approved campaign with a set time borrows the SCHEDULED note, because it goes out at that
  // time and not right after approval. In a phase without that entry, `other` steps in.
  return notes[status === 'APPROVED' && scheduledAt ? 'SCHEDULED' : status] ?? notes.other
}

export function getAwaitingCreditsNotice(campaign: SmsCampaign): string | null {
  const { shortfall } = campaign.credits
  if (campaign.status !== 'AWAITING_CREDITS') return null
  // Asked before the shortfall, so credit that has arrived is told even if the record still
  // carries a shortfall. Without a positive shortfall the general text is used, not one that names
  // a count of zero.
  if (hasCreditToGoOn(campaign)) return t('detail.creditsArrived')
  return shortfall && shortfall > 0
    ? t('detail.shortfall', { count: formatNumber(shortfall) })
    : t('detail.awaitingCredits')
}

export function getPauseNotice({ pauseReason, nextEligibleAt }: SmsCampaign): string | null {
  // Trimmed, so that a reason of spaces counts as none. With a time but no reason, the general
  // pause text opens the sentence; with neither, there is no notice.
  const reason = pauseReason?.trim()
  const time = nextEligibleAt && formatCampaignDateTime(nextEligibleAt)
  if (!time) return reason || null
  return `${reason || t('detail.paused')} ${t('detail.resumeAt', { time })}`
}

function describeAudience(campaign: SmsCampaign): string {
  // A preset has a label of its own. A copied audience is called a saved list and the rest gets
  // the general name, since the record isn't used here to name them.
  const audience = readCampaignAudience(campaign.audience)
  if (audience.mode === 'preset') return t(`audience.${audience.preset}.label`)
  return t(audience.mode === 'copied' ? 'form.savedList' : 'form.audience')
}

export function listSendDetails(campaign: SmsCampaign): CampaignFact[] {
  const { status, recipients, credits, scheduledAt } = campaign
  // Before sending has counts, the sent and failed entries become false and the filter at the end
  // drops them. Failures are left out at zero, while sent is shown even at zero.
  const hasCounts = hasCampaignSendCounts(status)
  return [
    { label: t('detail.audienceGroup'), value: describeAudience(campaign) },
    { label: t('counts.recipients'), value: t('counts.people', { count: formatNumber(recipients.valid) }) },
    { label: t('counts.estimated'), value: t('counts.smsCredits', { count: formatNumber(credits.estimated) }) },
    hasCounts && {
      label: t('counts.sent'),
      value: formatNumber(recipients.sent),
      hint: recipients.uncertain > 0 ? t('counts.sentUncertain') : undefined,
    },
    hasCounts && recipients.failed > 0 && { label: t('counts.failed'), value: formatNumber(recipients.failed) },
    {
      label: t('times.scheduledAt'),
      value: scheduledAt ? formatCampaignDateTime(scheduledAt) : t('confirm.afterApproval'),
    },
  ].filter((fact) => fact !== false)
}
