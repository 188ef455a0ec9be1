/*
 * Joins the parts of the SMS demo into one area: its endpoints, its seed data, the catch-up that
 * moves campaigns on with the clock, and two controls that stand in for support.
 */
import { z } from 'zod'
import type { Area } from '../area'
import { campaignEndpoints } from './campaign-endpoints'
import { campaigns, giveVerdict, moveCampaignsOn, support } from './campaigns'
import { seedSmsPackages, smsPackageEndpoints } from './packages'
import { seedCampaigns } from './seed'
import { smsUsageEndpoints } from './usage'

export const area: Area = {
  endpoints: [...smsPackageEndpoints, ...smsUsageEndpoints, ...campaignEndpoints],
  seed: (records, { now }) => {
    seedSmsPackages(records)
    seedCampaigns(records, now)
  },
  catchUp: moveCampaignsOn,
  controls: {
    '/campaigns/hold-review': ({ salon }) => {
      // Stops just the automatic verdict; campaigns in other statuses still move on.
      support(salon).isHeld = true
    },
    // For every campaign in review: sent back with {"reason": "…"}, else approved.
    '/campaigns/verdict': ({ salon, read }) => {
      // A missing reason becomes null, which giveVerdict takes as approval.
      const { reason = null } = read(z.object({ reason: z.string().optional() }))
      for (const campaign of campaigns(salon).where('status', 'PENDING_REVIEW')) giveVerdict(salon, campaign, reason)
    },
  },
}
