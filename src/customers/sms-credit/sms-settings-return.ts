import { SETTINGS_PATHS } from '@/shell/places/settings-paths'
import { buildCampaignPath, CUSTOMER_PATHS } from '../customer-paths'

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

/** The credit page, with a way back to the campaign that lacks credit. */
export const buildSmsSettingsReturnPath = (campaignId: string): string =>
  `${SETTINGS_PATHS.sms}?returnTo=${encodeURIComponent(buildCampaignPath(campaignId))}`

/** The value comes from the address: it may lead to a campaign, and nowhere else. */
export function readCampaignReturnPath(value: string | null | undefined): string | null {
  const start = `${CUSTOMER_PATHS.campaigns}/`
  return value?.startsWith(start) && UUID.test(value.slice(start.length)) ? value : null
}
