import type { QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { smsCampaignsApi } from '@/session/operations'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import {
  applyCampaignToCache,
  campaignMutation,
  keepNewerText,
  type SubmittedCampaign,
  submitStoredCampaign,
  updateCampaign,
} from '../record/campaign.mutations'
import { getAudienceSnapshotStatus } from '../record/campaign-audience'
import { mapCampaignError } from '../record/campaign-errors'
import { isCampaignEditable } from '../record/campaign-status'
import { unwrapCampaignAnswer } from '../record/campaigns.query'
import { buildCampaignWritePayload, type CampaignEditorValues, campaignToEditorValues } from './campaign-form'
import { type CampaignEdits, findClashes, isEmpty } from './draft-changes'

/** What the writer of a stored draft sends. */
export interface DraftWrite {
  /** The draft as far as she has seen all of it. */
  subject: SubmittedCampaign
  /** The form as it stands. */
  values: CampaignEditorValues
  /** What of it she has entered herself. */
  changes: CampaignEdits
  /** What she has seen of the draft, or sent, before. */
  seen: readonly CampaignEdits[]
  isForReview: boolean
}

/**
 * Lays her changes over the newer draft of a colleague. Null if that would drop what the colleague has changed, or hand
 * in words that she hasn't read.
 */
export function layOver(
  { values, changes, seen, isForReview }: Omit<DraftWrite, 'subject'>,
  newer: SmsCampaign,
): CampaignEditorValues | null {
  const stored = campaignToEditorValues(newer)
  const merged = { ...stored, ...changes }
  // What is handed in goes to customers: nothing may be in it that its writer hasn't read.
  const hasUnread = isForReview && !isEmpty(findClashes(values, [], merged))
  return hasUnread || !isEmpty(findClashes(changes, seen, stored)) ? null : merged
}

/**
 * The draft was changed or handed in meanwhile: by a colleague, or by an earlier press of its writer whose answer got
 * lost.
 */
const hasMovedOn = (error: unknown) => ['refetchReplaceForm', 'readOnly'].includes(mapCampaignError(error).kind)

/** The service takes a draft as a whole, and only from who knows its newest version. */
async function saveDraft(businessId: string, { subject: { id, version }, ...write }: DraftWrite) {
  const send = (values: CampaignEditorValues, of: number) =>
    updateCampaign(businessId, { id, version: of, ...buildCampaignWritePayload(values) })
  try {
    return await send(write.values, version)
  } catch (error) {
    if (!hasMovedOn(error)) throw error
    const { campaign: newer } = unwrapCampaignAnswer(await smsCampaignsApi.getSmsCampaign({ businessId, id }, QUIET))
    if (!isCampaignEditable(newer.status)) {
      return keepNewerText(businessId, newer, buildCampaignWritePayload(write.values))
    }
    const merged = layOver(write, newer)
    if (!merged) throw error
    return send(merged, newer.version)
  }
}

async function storeDraft(businessId: string, write: DraftWrite, cache: QueryClient) {
  const { subject, changes, isForReview } = write
  if (isEmpty(changes)) return submitStoredCampaign(businessId, subject)
  const saved = await saveDraft(businessId, write)
  const { campaign, handedIn } = saved
  const isReady = isCampaignEditable(campaign.status) && !getAudienceSnapshotStatus(campaign.snapshot).issue
  if (!isForReview || handedIn || !isReady) return saved
  // If handing it in fails, the form has to know what is stored by now.
  applyCampaignToCache(cache, businessId, campaign)
  return submitStoredCampaign(businessId, campaign)
}

/** Saves a stored draft and, if wanted, hands it in: one write, which is given up as a whole. */
export const draftMutation = (businessId: string, id: string) =>
  campaignMutation(
    businessId,
    `updateSmsCampaign:${id}`,
    (write: DraftWrite, cache) => storeDraft(businessId, write, cache),
    { isQuiet: ({ isForReview }) => isForReview },
  )
