import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { readCampaignAudience } from './campaign-audience'
import { isCampaignEditable } from './campaign-status'

export interface NewCampaign {
  fields: SmsCampaignFields
  /** What the same form held at earlier presses that failed: one of them may have been carried out all the same. */
  earlier: readonly SmsCampaignFields[]
}

const toMoment = (instant: string | null) => (instant ? Date.parse(instant) : null)

/** Which saved list the campaign was copied from isn't told. */
function isSameAudience(campaign: SmsCampaign, fields: SmsCampaignFields): boolean {
  const audience = readCampaignAudience(campaign.audience)
  return audience.mode === 'preset'
    ? audience.preset === fields.audience?.preset
    : audience.mode === 'copied' && !fields.audience
}

/** Whether customers would get the same from the campaign and from the form. */
export const isSameMessage = (campaign: SmsCampaign, fields: SmsCampaignFields): boolean =>
  campaign.body === fields.body &&
  toMoment(campaign.scheduledAt) === toMoment(fields.scheduledAt) &&
  isSameAudience(campaign, fields)

/**
 * Whether the form may hold a corrected version of the draft. If more than one of title, text and audience differ, it
 * is another message, and saving it over the draft would lose the draft's text.
 */
const isCorrectionOf = (draft: SmsCampaign, fields: SmsCampaignFields): boolean =>
  [draft.title === fields.title, draft.body === fields.body, isSameAudience(draft, fields)].filter(Boolean).length > 1

/**
 * Whether an earlier press of this form has made the campaign. A draft with another text is a colleague's, even under
 * the same title. After a reload nobody knows what was sent, and a draft that may have been corrected has to do. For a
 * message that was handed in the same title or the same text does, since sent a second time it would cost money twice.
 */
export function isOfForm(campaign: SmsCampaign, { fields, earlier }: NewCampaign): boolean {
  const { title, body, status } = campaign
  const sent = [fields, ...earlier]
  if (isCampaignEditable(status)) {
    return earlier.length > 0
      ? sent.some((one) => one.title === title && one.body === body)
      : isCorrectionOf(campaign, fields)
  }
  return status !== 'CANCELLED' && sent.some((one) => one.title === title || one.body === body)
}
