/*
 * Defines what the feedback area stores and the rules its other modules share: the default
 * settings, the default consent and what counts as a complaint. An invitation starts in
 * `draftInvitation` as pending and may pass through `withAnswer` once a rating arrives. Both
 * return new objects, and storing them is left to the caller.
 */
import type { FeedbackConsent, FeedbackInviteStatus } from '@/shared/lib/api/openapi/enumerations'
import type {
  FeedbackFailureReason,
  PublicReviewSettings,
  SurveySettings,
} from '@/shared/lib/api/openapi/records/feedback'
import { toIso } from '../clock'
import { defineTable, type Records, type StoredVisit } from '../salon'

/**
 * Fields without a value tell how far it got: no `sentAt` means it hasn't gone out, no `rating`
 * that nobody answered.
 */
export interface Invitation {
  id: string
  businessId: string
  customerId: string
  personnelId: string
  serviceTitle: string
  status: FeedbackInviteStatus
  createdAt: string
  /** When it goes out, or is answered. Without it the invitation stays as it is. */
  dueAt?: number
  failureReason?: FeedbackFailureReason
  sentAt?: string
  submittedAt?: string
  rating?: number
  comment?: string
  acknowledgedAt?: string
  resolvedAt?: string
  resolutionNote?: string
}

export const invitations = defineTable<Invitation>()
/** By business. */
export const surveySettings = defineTable<{ id: string } & SurveySettings & PublicReviewSettings>()
/** By customer; only of those who were asked. */
export const consents = defineTable<{ id: string; state: FeedbackConsent }>()

/**
 * A business that never saved settings gets these defaults, with the survey off. Reading them
 * stores nothing.
 */
export const settingsOf = (records: Records, id: string) =>
  surveySettings(records).get(id) ?? {
    id,
    isEnabled: false,
    apologyMessage: '',
    smsDelayMinutes: 30,
    managerAlertSmsEnabled: false,
    publicReviewEnabled: false,
    publicReviews: [],
  }

/**
 * No record counts as consent; refusing takes a stored choice.
 */
export const consentOf = (records: Records, customerId: string): FeedbackConsent =>
  consents(records).get(customerId)?.state ?? 'opted_in'

/**
 * Ratings of 1 and 2 are complaints, 3 is not. An unanswered invitation has no rating and is no
 * complaint.
 */
export const isComplaint = ({ rating }: Pick<Invitation, 'rating'>): boolean => rating !== undefined && rating <= 2

/**
 * The id is derived from the visit, so drafting twice for one visit gives the same id and not a
 * second invitation. `dueAt` is left to the caller.
 */
export const draftInvitation = (visit: StoredVisit, at: number): Invitation => ({
  id: `feedback-${visit.id}`,
  businessId: visit.businessId,
  customerId: visit.customerId,
  personnelId: visit.items[0]?.personnelId ?? '',
  serviceTitle: visit.services.map(({ name }) => name).join('، '),
  status: 'pending',
  createdAt: toIso(at),
})

/**
 * Clearing `dueAt` ends the waiting, so the answered invitation stays as it is. A rating of 2
 * makes it `unresolved`, a 3 makes it `submitted`.
 */
export const withAnswer = (
  invitation: Invitation,
  rating: number,
  comment: string | undefined,
  at: number,
): Invitation => ({
  ...invitation,
  status: isComplaint({ rating }) ? 'unresolved' : 'submitted',
  dueAt: undefined,
  submittedAt: toIso(at),
  rating,
  comment,
})
