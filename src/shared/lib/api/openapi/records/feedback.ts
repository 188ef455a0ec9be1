/*
 * Shapes the feedback that customers give after a visit: invitations and their outcome, the
 * figures drawn from them, and the settings behind them. A list is asked for with filters and
 * yields invites; the detail adds the comment and what is known of the customer. Settings are read
 * as one record but written in halves. These are compile-time types, so nothing here checks an
 * answer at run time.
 */
import type { FeedbackConsent, FeedbackInviteStatus, SmsChannel } from '../enumerations'
import type { Paging } from './envelope'

/** `open` while a complaint waits and `handled` once it was followed up; the service may know more. */
export type FeedbackFollowUpStatus = 'open' | 'handled' | (string & {})

export type FeedbackFailureReason =
  | 'no_customer_phone'
  | 'feature_disabled'
  | 'insufficient_wallet_balance'
  | 'sms_gateway_error'
  | 'invalid_payload'
  | 'max_retries_exceeded'
  | 'invite_cooldown'
  | 'customer_opted_out'

/** The invitation to rate one visit, with what became of it. */
export interface FeedbackInvite {
  id: string
  status: FeedbackInviteStatus
  statusLabel?: string | null
  /**
   * `string & {}` admits reasons that the union lacks while editors still suggest the known ones.
   * A switch over the known reasons therefore needs a default branch.
   */
  failureReason?: FeedbackFailureReason | (string & {}) | null
  failureReasonLabel?: string | null
  /** From 1 to 5. */
  rating?: number | null
  isDissatisfied?: boolean | null
  followUpStatus?: FeedbackFollowUpStatus | null
  acknowledgedAt?: string | null
  resolvedAt?: string | null
  submittedAt?: string | null
  sentAt?: string | null
  createdAt?: string | null
  customerName?: string | null
  staffName?: string | null
  serviceTitle?: string | null
}

/**
 * A list typed as `FeedbackInvite` does not promise these fields, so read them from the detail.
 */
export interface FeedbackInviteDetail extends FeedbackInvite {
  comment?: string | null
  customerPhone?: string | null
  customerTotalVisits?: number | null
  previousFeedbackCount?: number | null
  resolutionNote?: string | null
}

/**
 * The types let `rating` stand beside `minRating` and `maxRating` and do not compare the bounds;
 * keeping them consistent is up to the caller.
 */
export interface FeedbackListFilters extends Paging {
  rating?: number
  minRating?: number
  maxRating?: number
  personnelId?: string
  followUpStatus?: FeedbackFollowUpStatus
  status?: FeedbackInviteStatus
  onlyNegative?: boolean
  onlyUnacknowledged?: boolean
  onlyUnresolved?: boolean
}

export interface FeedbackResolution {
  resolutionNote?: string
}

export interface FeedbackOverview {
  averageCsat?: number | null
  /** Percent. */
  responseRate?: number | null
  unresolvedNegativeCount?: number
  failedCount?: number
  skippedCount?: number
}

/** Of one member, or of one branch when it has a `locationId`. */
export interface FeedbackPerformanceRow {
  personnelId?: string
  staffName?: string | null
  locationId?: string | null
  locationName?: string | null
  reviewCount?: number
  /**
   * Null is apart from zero: check for it before formatting or sorting.
   */
  averageRating: number | null
  unansweredCount?: number
  /** Percent. */
  negativeShare: number | null
}

export interface FeedbackCustomerExport {
  invites?: FeedbackInvite[]
}

export interface FeedbackConsentPayload {
  channel: SmsChannel
  state: FeedbackConsent
}

/**
 * No field is optional, so a change to one of them has to send the other three along.
 */
export interface SurveySettings {
  isEnabled: boolean
  apologyMessage: string
  smsDelayMinutes: number
  managerAlertSmsEnabled: boolean
}

export interface PublicReviewLink {
  platform: string
  url: string | null
  isPrimary: boolean
  /** Counted by the service, never sent. */
  clickCount?: number
}

export interface PublicReviewSettings {
  publicReviewEnabled: boolean
  publicReviews: PublicReviewLink[]
}

export interface PublicReviewCatalogEntry {
  platform: string
  label?: string | null
  hint?: string | null
}

/**
 * Joins both halves for reading. The catalogue belongs to neither, so it is no part of a
 * `FeedbackSettingsChange`.
 */
export interface FeedbackSettings extends SurveySettings, PublicReviewSettings {
  publicReviewCatalog: PublicReviewCatalogEntry[]
}

/** The service keeps the half that is not sent. */
export type FeedbackSettingsChange = SurveySettings | PublicReviewSettings
