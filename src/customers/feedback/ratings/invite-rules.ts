/*
 * Holds the rules by which a feedback invitation is labelled, coloured and offered for follow-up.
 * They are pure readings of a partial invitation and keep no state, so each has to cope with
 * absent fields. The service's own wording comes before the tables here, and a code that neither
 * knows is shown as it is.
 */
import { toPersianDigits } from '@/shared/digits'
import { FeedbackInviteStatus } from '@/shared/lib/api/openapi/enumerations'
import type {
  FeedbackFailureReason,
  FeedbackInvite,
  FeedbackResolution,
} from '@/shared/lib/api/openapi/records/feedback'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'
import { showCustomerName } from '../../customer-name'

export const FEEDBACK_RESOLUTION_NOTE_MAX_LENGTH = 2000
/**
 * The middle of the scale: below it is bad, above it good. The tone and the neutral hint both
 * depend on it.
 */
const NEUTRAL_RATING = 3

/**
 * Typed by plain string so that an unknown status can be looked up, while `satisfies` makes the
 * compiler demand a label for each known one.
 */
const FEEDBACK_STATUS_LABELS: Record<string, string> = {
  pending: 'در صف ارسال',
  dispatching: 'در حال ارسال',
  unanswered: 'بدون پاسخ',
  submitted: 'پاسخ داده‌شده',
  unresolved: 'شکایت باز',
  skipped: 'ارسال نشد',
  failed: 'ناموفق',
} satisfies Record<FeedbackInviteStatus, string>

const FEEDBACK_FAILURE_REASON_LABELS: Record<string, string> = {
  no_customer_phone: 'شماره تماس مشتری ثبت نشده است',
  feature_disabled: 'غیرفعال بودن نظرسنجی',
  insufficient_wallet_balance: 'عدم ارسال به دلیل کسری موجودی پیامک',
  sms_gateway_error: 'خطا در ارسال پیامک نظرسنجی',
  invalid_payload: 'اطلاعات ارسال نظرسنجی نامعتبر است',
  max_retries_exceeded: 'ارسال پیامک نظرسنجی پس از چند تلاش ناموفق ماند',
  invite_cooldown: 'نظرسنجی به دلیل فاصله کوتاه از دعوت قبلی ارسال نشد',
  customer_opted_out: 'مشتری دریافت پیامک نظرسنجی را غیرفعال کرده است',
} satisfies Record<FeedbackFailureReason, string>

type Text = string | null | undefined
type Facts = Partial<FeedbackInvite>

/**
 * `||` skips an empty server label as well as a missing one.
 */
export const feedbackStatusLabel = (status: string, serverLabel?: Text): string =>
  serverLabel || FEEDBACK_STATUS_LABELS[status] || status

/**
 * Null means that there is no reason to show. An unknown code is returned bare: 'blocked' stays
 * 'blocked'.
 */
export const feedbackFailureReasonLabel = (reason: Text, serverLabel?: Text): string | null =>
  serverLabel || (reason ? (FEEDBACK_FAILURE_REASON_LABELS[reason] ?? reason) : null)

export function feedbackRatingTone({ rating, isDissatisfied }: Facts): 'neutral' | 'destructive' | 'primary' {
  // Has to come first: a 3 marked dissatisfied would otherwise turn destructive on the next line.
  if (rating === NEUTRAL_RATING) return 'neutral'
  // Either sign is enough, the mark or a rating of 1 or 2. The null check is needed because `null
  // < 3` is true in JavaScript.
  if (isDissatisfied || (rating != null && rating < NEUTRAL_RATING)) return 'destructive'
  return rating == null ? 'neutral' : 'primary'
}

/** A row says so only when the service does. */
export const needsFollowUp = ({ isDissatisfied, followUpStatus, resolvedAt }: Facts): boolean =>
  isDissatisfied === true && followUpStatus === 'open' && !resolvedAt

/** Wider than the row's hint: a complaint of unknown standing can still be closed. */
export const canFollowUp = ({ isDissatisfied, followUpStatus, resolvedAt }: Facts): boolean =>
  isDissatisfied === true && followUpStatus !== 'handled' && !resolvedAt

/**
 * The rating counts by itself because an answered invitation may have moved on to another status,
 * such as 'unresolved' with a rating of 1.
 */
export const isAnswered = ({ status, rating }: Facts): boolean =>
  status === FeedbackInviteStatus.Submitted || rating != null

/**
 * A blank note leaves the key out instead of sending an empty string.
 */
export function toResolution(note: string): FeedbackResolution {
  const resolutionNote = note.trim()
  return resolutionNote ? { resolutionNote } : {}
}

export const getCustomerName = ({ customerName }: Facts): string => showCustomerName(customerName)

/**
 * Only a missing rating gets the "no rating" text; the check is for null, not for falsy values.
 */
export const getRatingText = ({ rating }: Facts): string =>
  rating == null
    ? i18n.t('feedback:list.noRating')
    : i18n.t('feedback:list.rating', { rating: toPersianDigits(rating) })

export const getNeutralHint = ({ rating }: Facts): string | null =>
  rating === NEUTRAL_RATING ? i18n.t('feedback:list.neutralHint') : null

/** No moment, no text. */
export const formatMoment = (moment: Text, pattern = 'YYYY/MM/DD HH:mm'): string => formatPersianDate(moment, pattern)
