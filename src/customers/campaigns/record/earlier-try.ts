import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { readCampaignAudience } from './campaign-audience'
import { isCampaignEditable } from './campaign-status'

export interface NewCampaign {
  fields: SmsCampaignFields
  /** What the same form held at earlier presses that failed: one of them may have been carried out all the same. */
  earlier: readonly SmsCampaignFields[]
}

const toMoment = (instant: string | null) => (instant ? Date.parse(instant) : null)

/**
 * Whether customers would get the same from the campaign and from the form. Which saved list it was copied from isn't
 * told.
 */
export function isSameMessage(campaign: SmsCampaign, fields: SmsCampaignFields): boolean {
  const audience = readCampaignAudience(campaign.audience)
  return (
    campaign.body === fields.body &&
    toMoment(campaign.scheduledAt) === toMoment(fields.scheduledAt) &&
    (audience.mode === 'preset'
      ? audience.preset === fields.audience?.preset
      : audience.mode === 'copied' && !fields.audience)
  )
}

/**
 * Whether an earlier press of this form has made the campaign. A draft with another text is a colleague's, even under
 * the same title. After a reload nobody knows what was sent: the same title or the same text has to do. It also does
 * for a message that was handed in, since sent a second time it would cost money twice.
 */
export function isOfForm({ title, body, status }: SmsCampaign, { fields, earlier }: NewCampaign): boolean {
  const sent = [fields, ...earlier]
  if (earlier.length > 0 && isCampaignEditable(status)) {
    return sent.some((one) => one.title === title && one.body === body)
  }
  return status !== 'CANCELLED' && sent.some((one) => one.title === title || one.body === body)
}
