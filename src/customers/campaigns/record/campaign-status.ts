/*
 * Derives from a campaign's status what the screens need: badge colours, wording and whether it
 * can be edited, is going out or is finished. The groups are predicates over the status alone and
 * may overlap. The phase is a separate, coarser field that serves only the list filter here.
 */
import '@/texts/smsCampaigns'
import { SmsCampaignPhase, type SmsCampaignStatus } from '@/shared/lib/api/openapi/enumerations'
import type { SmsCampaign } from '@/shared/lib/api/openapi/records/sms'
import { i18n } from '@/texts'
import { serverLabel } from '@/texts/server-label'
import type { BadgeVariant } from '@/ui/Badge'

/**
 * Taken from the enumeration, so a phase added there also becomes a filter option, in the same
 * order.
 */
export const CAMPAIGN_PHASES: readonly SmsCampaignPhase[] = Object.values(SmsCampaignPhase)

/**
 * The record type demands an entry for each status in the enumeration. Lists and detail pages
 * colour the same status differently: APPROVED is 'secondary' in a list and 'purple' on its page.
 */
const BADGES: Record<SmsCampaignStatus, { list: BadgeVariant; detail: BadgeVariant }> = {
  DRAFT: { list: 'warning', detail: 'warning' },
  SNAPSHOTTING: { list: 'warning', detail: 'purple' },
  AWAITING_CREDITS: { list: 'warning', detail: 'purple' },
  PENDING_REVIEW: { list: 'warning', detail: 'purple' },
  CHANGES_REQUESTED: { list: 'warning', detail: 'warning' },
  REJECTED: { list: 'warning', detail: 'warning' },
  APPROVED: { list: 'secondary', detail: 'purple' },
  SCHEDULED: { list: 'secondary', detail: 'purple' },
  QUEUED: { list: 'warning', detail: 'purple' },
  PROCESSING: { list: 'secondary', detail: 'purple' },
  SENT: { list: 'success', detail: 'success' },
  PARTIALLY_SENT: { list: 'secondary', detail: 'secondary' },
  FAILED: { list: 'rose', detail: 'rose' },
  CANCELLED: { list: 'secondary', detail: 'secondary' },
  EXPIRED: { list: 'secondary', detail: 'secondary' },
}

// The service may know more statuses than the table.
export const campaignBadgeVariant = (status: SmsCampaignStatus): BadgeVariant => BADGES[status]?.list ?? 'secondary'
export const campaignStatusTone = (status: SmsCampaignStatus): BadgeVariant => BADGES[status]?.detail ?? 'secondary'
export const campaignStatusLabel = (status: SmsCampaignStatus): string => serverLabel('smsCampaigns:status', status)

/** She has bought what it lacked. It doesn't go on by itself. */
export const hasCreditToGoOn = ({ status, primaryAction }: SmsCampaign): boolean =>
  status === 'AWAITING_CREDITS' && primaryAction === 'SUBMIT'

/**
 * Makes a predicate from a fixed set; a status outside the set, including an unknown one, gives
 * false.
 */
const isOneOf =
  (...statuses: SmsCampaignStatus[]) =>
  (status: SmsCampaignStatus): boolean =>
    statuses.includes(status)

/**
 * Writes depend on this group too. After a lost answer, a campaign that has left it counts as
 * handed in, so adding a status here changes what may be sent again.
 */
export const isCampaignEditable = isOneOf('DRAFT', 'REJECTED', 'CHANGES_REQUESTED')
export const isCampaignNeedsRevision = isOneOf('REJECTED', 'CHANGES_REQUESTED')
export const isCampaignTerminal = isOneOf('SENT', 'PARTIALLY_SENT', 'FAILED', 'CANCELLED', 'EXPIRED')
export const isCampaignGoingOut = isOneOf('QUEUED', 'PROCESSING')
/**
 * Overlaps with the finished group, but includes PROCESSING and leaves out CANCELLED and EXPIRED.
 */
export const hasCampaignSendCounts = isOneOf('PROCESSING', 'SENT', 'PARTIALLY_SENT', 'FAILED')

/** For its badge. That a message has its credit by now, its status doesn't tell. */
export const describeCampaignState = (campaign: SmsCampaign): string =>
  hasCreditToGoOn(campaign) ? i18n.t('smsCampaigns:status.goesOn') : campaignStatusLabel(campaign.status)

export const matchesPhaseFilter = (phase: SmsCampaignPhase, filter: SmsCampaignPhase | null): boolean =>
  filter === null || phase === filter
