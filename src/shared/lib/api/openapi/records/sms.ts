import type {
  SmsCampaignAudienceKind,
  SmsCampaignPhase,
  SmsCampaignPrimaryAction,
  SmsCampaignStatus,
} from '../enumerations'

export interface SmsBalance {
  availableCredits?: number
  /** Messages that wait for credit. */
  inQueueSms?: number
}

export interface SmsPackage {
  id: string
  name: string
  /** The credits that it adds. */
  smsCount: number
  /** Rials. */
  price: number
  description?: string
  isActive: boolean
  /** Smaller first. */
  displayOrder: number
}

/** A message that waits for credit. */
export interface PendingSms {
  id: string
  type?: string
  recipientPhone?: string
  expiresAt: string
}

export interface SmsUsageLog {
  id: string
  type: string
  recipientPhone: string
  sentAt: string
  status: 'sent' | 'pending' | 'failed'
}

export interface SmsReportSummary {
  totalSent: number
}

export type SmsCampaignAudiencePreset =
  'allCustomers' | 'vip' | 'birthdayThisMonth' | 'neverVisited' | 'frequent' | 'newLast30Days'

/** The list of recipients, while it is prepared and afterwards. */
export interface SmsCampaignSnapshot {
  /** `ready`, `failed`, or a stage on the way. */
  state: string
  totalMatched?: number
  /** Those of the matched whom a message can reach. */
  eligible?: number
  processed?: number
}

/** One text to a group of customers. */
export interface SmsCampaign {
  id: string
  /** Goes back with every write, which is refused when somebody else wrote meanwhile. */
  version: number
  title: string
  /** Tokens are written with their keys: `{{name}}`. */
  body: string
  status: SmsCampaignStatus
  phase: SmsCampaignPhase
  primaryAction: SmsCampaignPrimaryAction
  canCancel: boolean
  /** Older records have no `kind`. */
  audience: { kind?: SmsCampaignAudienceKind; preset?: string } | null
  snapshot: SmsCampaignSnapshot | null
  recipients: { valid: number; sent: number; failed: number; uncertain: number }
  credits: { estimated: number; shortfall: number | null; reserved: number; held: number; holdChanged: boolean }
  /** Null: as soon as support approves. */
  scheduledAt: string | null
  createdAt: string
  updatedAt: string
  lastReviewReason: string | null
  pauseReason: string | null
  /** When a paused sending goes on. */
  nextEligibleAt: string | null
}

/** With neither `audience` nor `savedSegmentId`, a stored campaign keeps its recipients. */
export interface SmsCampaignFields {
  title: string
  body: string
  scheduledAt: string | null
  audience?: { schemaVersion: 1; preset: SmsCampaignAudiencePreset; presetVersion: 1 }
  savedSegmentId?: string
}

/** The campaign as its writer last saw it. */
export type SmsCampaignVersion = Pick<SmsCampaign, 'id' | 'version'>
