import type { SmsCampaign, SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { readCampaignAudience } from './campaign-audience'
import { isCampaignEditable } from './campaign-status'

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
 * Whether a press with these fields may have made the campaign. For a message that was handed in the same title or the
 * same text does, since sent a second time it would cost money twice.
 */
export function mayComeOf({ title, body, status }: SmsCampaign, fields: SmsCampaignFields): boolean {
  const same = [title === fields.title, body === fields.body]
  return isCampaignEditable(status) ? same.every(Boolean) : status !== 'CANCELLED' && same.some(Boolean)
}
