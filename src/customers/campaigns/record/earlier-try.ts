import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { readCampaignAudience } from './campaign-audience'
import { isCampaignEditable } from './campaign-status'

export interface NewCampaign {
  fields: SmsCampaignFields
  /** What the same form held at earlier presses that failed: one of them may have been carried out all the same. */
  earlier: readonly SmsCampaignFields[]
}

const toMoment = (instant: string | null) => (instant ? Date.parse(instant) : null)

/** Whether customers get from both the same. Which list an audience was copied from isn't told. */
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
 * A draft that says what this form never sent is a colleague's, whatever its title. Only after a reload the title has to
 * do. What is handed in already costs money, so that it is rather taken for hers than sent again.
 */
export function isOfForm({ title, body, status }: SmsCampaign, { fields, earlier }: NewCampaign): boolean {
  const sent = [fields, ...earlier]
  if (earlier.length > 0 && isCampaignEditable(status)) {
    return sent.some((one) => one.title === title && one.body === body)
  }
  return status !== 'CANCELLED' && sent.some((one) => one.title === title || one.body === body)
}
