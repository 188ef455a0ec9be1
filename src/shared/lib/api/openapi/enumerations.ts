/** The word lists of the REST service: what travels on the wire, under the names that the code uses. */

type ValueOf<Table> = Table[keyof Table]

/** Tells whether something received is one of a list's values. */
export function isEnumValue<Table extends Record<string, string>>(
  table: Table,
  value: unknown,
): value is ValueOf<Table> {
  // Membership is exact and goes by value, not by key: for AppointmentStatus, 'no_show' passes
  // while 'NoShow' and 'NO_SHOW' fail. Comparing with === accepts a value of unknown type, which
  // includes on a string array would refuse to compile; null, undefined and numbers match nothing.
  return Object.values(table).some((member) => member === value)
}

// Appointments and scheduling

export const AppointmentStatus = {
  PendingApproval: 'pending_approval',
  AwaitingDeposit: 'awaiting_deposit',
  Scheduled: 'scheduled',
  Confirmed: 'confirmed',
  Rejected: 'rejected',
  Cancelled: 'cancelled',
  Completed: 'completed',
  NoShow: 'no_show',
} as const
/**
 * Values and types have separate namespaces in TypeScript, so one import serves both:
 * AppointmentStatus.NoShow gives 'no_show', and the type is the union of the eight wire texts.
 * That union depends on as const; without it the values would widen to string and the type would
 * accept any text.
 */
export type AppointmentStatus = ValueOf<typeof AppointmentStatus>

export const AppointmentSource = {
  Manual: 'manual',
  Online: 'online',
} as const
export type AppointmentSource = ValueOf<typeof AppointmentSource>

export const AppointmentCompletionSource = {
  Manual: 'manual',
  Automatic: 'automatic',
} as const
/**
 * The word 'manual' also belongs to AppointmentSource. Types here are compared by their texts, so
 * the compiler accepts that word for either list and cannot notice a mix-up.
 */
export type AppointmentCompletionSource = ValueOf<typeof AppointmentCompletionSource>

/**
 * Object.values keeps the order written here, so Saturday has position 0 and Sunday 1. Date.getDay
 * counts Sunday as 0 and Saturday as 6, so its result can't serve as an index into this list.
 */
export const Weekday = {
  Saturday: 'saturday',
  Sunday: 'sunday',
  Monday: 'monday',
  Tuesday: 'tuesday',
  Wednesday: 'wednesday',
  Thursday: 'thursday',
  Friday: 'friday',
} as const
export type Weekday = ValueOf<typeof Weekday>

export const BlockedTimeRecurrence = {
  Once: 'once',
  DateRange: 'date_range',
  Weekly: 'weekly',
} as const
export type BlockedTimeRecurrence = ValueOf<typeof BlockedTimeRecurrence>

/**
 * Shares no word with BlockedTimeRecurrence: 'recurring' is a kind and 'weekly' a recurrence, so a
 * value of one list fails the check against the other.
 */
export const BlockedTimeKind = {
  FullDay: 'full_day',
  TimeRange: 'time_range',
  Recurring: 'recurring',
} as const
export type BlockedTimeKind = ValueOf<typeof BlockedTimeKind>

export const SchedulingMode = {
  Unscoped24H: 'unscoped_24h',
  LocationHours: 'location_hours',
} as const
export type SchedulingMode = ValueOf<typeof SchedulingMode>

export const NotificationChannel = {
  InApp: 'in_app',
  Sms: 'sms',
  Email: 'email',
} as const
export type NotificationChannel = ValueOf<typeof NotificationChannel>

export const NotificationDeliveryStatus = {
  Sent: 'sent',
  Pending: 'pending',
  Skipped: 'skipped',
  Failed: 'failed',
} as const
export type NotificationDeliveryStatus = ValueOf<typeof NotificationDeliveryStatus>

/**
 * Keys and values are the same here, so a received word is also its own key. OTHER is a word like
 * the rest, not a fallback: isEnumValue answers false for an unlisted type instead of turning it
 * into OTHER.
 */
export const NotificationType = {
  PERSONNEL_INVITE: 'PERSONNEL_INVITE',
  PERSONNEL_ACCEPTED: 'PERSONNEL_ACCEPTED',
  PERSONNEL_REJECTED: 'PERSONNEL_REJECTED',
  APPOINTMENT_PENDING: 'APPOINTMENT_PENDING',
  APPOINTMENT_CONFIRMED: 'APPOINTMENT_CONFIRMED',
  APPOINTMENT_REJECTED: 'APPOINTMENT_REJECTED',
  APPOINTMENT_CANCELLED: 'APPOINTMENT_CANCELLED',
  APPOINTMENT_REMINDER: 'APPOINTMENT_REMINDER',
  MAINTENANCE_REMINDER: 'MAINTENANCE_REMINDER',
  SMS_CAMPAIGN_REVIEW: 'SMS_CAMPAIGN_REVIEW',
  FEEDBACK_DISSATISFIED: 'FEEDBACK_DISSATISFIED',
  FEEDBACK_ESCALATION: 'FEEDBACK_ESCALATION',
  SALON_FINANCE_REVIEW: 'SALON_FINANCE_REVIEW',
  OTHER: 'OTHER',
} as const
export type NotificationType = ValueOf<typeof NotificationType>

/**
 * The keys start with a word because a name that begins with a digit can't follow a dot:
 * RANGE_PRESETS.Value3H gives '3h'. Table and type have different names here, so code that needs
 * both imports both.
 */
export const RANGE_PRESETS = {
  Value3H: '3h',
  Value6H: '6h',
  Value7D: '7d',
  Value30D: '30d',
  Value3M: '3m',
} as const
export type RangePreset = ValueOf<typeof RANGE_PRESETS>

// Account, businesses and session

export const UserStatus = {
  PendingProfile: 'pending_profile',
  Active: 'active',
  Suspended: 'suspended',
  Deleted: 'deleted',
} as const
export type UserStatus = ValueOf<typeof UserStatus>

/**
 * None is the text 'none', which is truthy. Compare with SessionNext.None; a plain truth test
 * would take it for a step to perform.
 */
export const SessionNext = {
  Reauth: 'reauth',
  CompleteProfile: 'complete_profile',
  None: 'none',
  ContactSupport: 'contact_support',
} as const
export type SessionNext = ValueOf<typeof SessionNext>

export const BusinessAccess = {
  Owner: 'owner',
  Member: 'member',
} as const
export type BusinessAccess = ValueOf<typeof BusinessAccess>

export const ReferralHistoryKind = {
  Qualification: 'qualification',
  Reward: 'reward',
} as const
export type ReferralHistoryKind = ValueOf<typeof ReferralHistoryKind>

export const TicketStatus = {
  Open: 'open',
  Responded: 'responded',
  Closed: 'closed',
} as const
export type TicketStatus = ValueOf<typeof TicketStatus>

/**
 * The order from low to high exists only in this table. Sorting the texts themselves gives high,
 * low, medium, so a ranking has to use positions.
 */
export const TicketPriority = {
  Low: 'low',
  Medium: 'medium',
  High: 'high',
} as const
export type TicketPriority = ValueOf<typeof TicketPriority>

// Customers, SMS and feedback

export const Gender = {
  Male: 'male',
  Female: 'female',
} as const
export type Gender = ValueOf<typeof Gender>

/**
 * A value of this type also fits NotificationChannel, which contains 'sms'; the reverse does not
 * compile, since 'in_app' and 'email' are missing here.
 */
export const SmsChannel = {
  Sms: 'sms',
} as const
export type SmsChannel = ValueOf<typeof SmsChannel>

/**
 * Both states are non-empty texts, so 'disabled' is as truthy as 'enabled' and must be compared,
 * not tested like a boolean.
 */
export const SmsEventState = {
  Enabled: 'enabled',
  Disabled: 'disabled',
} as const
export type SmsEventState = ValueOf<typeof SmsEventState>

/**
 * Case matters: 'SCHEDULED' is a campaign status, while 'scheduled' is an appointment status, and
 * each fails the check against the other list.
 */
export const SmsCampaignStatus = {
  DRAFT: 'DRAFT',
  SNAPSHOTTING: 'SNAPSHOTTING',
  AWAITING_CREDITS: 'AWAITING_CREDITS',
  PENDING_REVIEW: 'PENDING_REVIEW',
  CHANGES_REQUESTED: 'CHANGES_REQUESTED',
  REJECTED: 'REJECTED',
  APPROVED: 'APPROVED',
  SCHEDULED: 'SCHEDULED',
  QUEUED: 'QUEUED',
  PROCESSING: 'PROCESSING',
  SENT: 'SENT',
  PARTIALLY_SENT: 'PARTIALLY_SENT',
  FAILED: 'FAILED',
  CANCELLED: 'CANCELLED',
  EXPIRED: 'EXPIRED',
} as const
export type SmsCampaignStatus = ValueOf<typeof SmsCampaignStatus>

/**
 * Four phases stand beside fifteen statuses, and the two tables share no text. Neither table says
 * which status belongs to which phase.
 */
export const SmsCampaignPhase = {
  Drafting: 'drafting',
  Waiting: 'waiting',
  Sending: 'sending',
  Done: 'done',
} as const
export type SmsCampaignPhase = ValueOf<typeof SmsCampaignPhase>

export const SmsCampaignPrimaryAction = {
  EDIT: 'EDIT',
  SUBMIT: 'SUBMIT',
  BUY_CREDITS: 'BUY_CREDITS',
  CANCEL: 'CANCEL',
  REVISE: 'REVISE',
  NONE: 'NONE',
} as const
export type SmsCampaignPrimaryAction = ValueOf<typeof SmsCampaignPrimaryAction>

export const SmsCampaignAudienceKind = {
  Preset: 'preset',
  Custom: 'custom',
} as const
export type SmsCampaignAudienceKind = ValueOf<typeof SmsCampaignAudienceKind>

export const FeedbackConsent = {
  OptedIn: 'opted_in',
  OptedOut: 'opted_out',
} as const
export type FeedbackConsent = ValueOf<typeof FeedbackConsent>

export const FeedbackGroupBy = {
  Staff: 'staff',
  Branch: 'branch',
} as const
export type FeedbackGroupBy = ValueOf<typeof FeedbackGroupBy>

/**
 * The words 'pending', 'skipped' and 'failed' also occur in NotificationDeliveryStatus, but 'sent'
 * does not occur here. A check that passes for one list can therefore fail for the other.
 */
export const FeedbackInviteStatus = {
  Pending: 'pending',
  Dispatching: 'dispatching',
  Unanswered: 'unanswered',
  Submitted: 'submitted',
  Unresolved: 'unresolved',
  Skipped: 'skipped',
  Failed: 'failed',
} as const
export type FeedbackInviteStatus = ValueOf<typeof FeedbackInviteStatus>

export const PerformanceTier = {
  Top: 'top',
  Average: 'average',
  Underperforming: 'underperforming',
} as const
export type PerformanceTier = ValueOf<typeof PerformanceTier>

// Reports, booking page and billing

export const ReportExportType = {
  Income: 'income',
  Customers: 'customers',
  Appointments: 'appointments',
  Personnel: 'personnel',
  Full: 'full',
} as const
export type ReportExportType = ValueOf<typeof ReportExportType>

/**
 * The words name formats, not file endings: 'excel' can't simply be appended to a file name.
 */
export const ReportExportFormat = {
  Pdf: 'pdf',
  Excel: 'excel',
} as const
export type ReportExportFormat = ValueOf<typeof ReportExportFormat>

export const ReportServiceGrouping = {
  Service: 'service',
  Parent: 'parent',
} as const
export type ReportServiceGrouping = ValueOf<typeof ReportServiceGrouping>

/**
 * Because 'all' is a member, the type describes a filter's choice; as the kind of a single service
 * it would admit a value that names no one kind.
 */
export const ServiceKindFilter = {
  All: 'all',
  Standard: 'standard',
  Maintenance: 'maintenance',
} as const
export type ServiceKindFilter = ValueOf<typeof ServiceKindFilter>

/**
 * These words join their parts with hyphens, where the other lists use underscores. A general
 * conversion from key to wire text would get one of the two styles wrong.
 */
export const BookingColorSchema = {
  GreenGold: 'green-gold',
  NavyChampagne: 'navy-champagne',
  BurgundyRose: 'burgundy-rose',
  MochaCream: 'mocha-cream',
  OceanSand: 'ocean-sand',
  GraphiteAmber: 'graphite-amber',
} as const
export type BookingColorSchema = ValueOf<typeof BookingColorSchema>

/**
 * With a single member the type is exactly 'SMS_PACKAGE'. A second member widens the union, and
 * code that assumes this one literal then stops compiling.
 */
export const CheckoutProductType = {
  SMS_PACKAGE: 'SMS_PACKAGE',
} as const
export type CheckoutProductType = ValueOf<typeof CheckoutProductType>

/**
 * CONTACT_SUPPORT is upper case here but 'contact_support' in SessionNext, so the two can't be
 * compared with each other directly.
 */
export const CheckoutNextAction = {
  DONE: 'DONE',
  OPEN_GATEWAY: 'OPEN_GATEWAY',
  WAIT: 'WAIT',
  FAILED: 'FAILED',
  CONTACT_SUPPORT: 'CONTACT_SUPPORT',
} as const
export type CheckoutNextAction = ValueOf<typeof CheckoutNextAction>

export const CheckoutWalletAction = {
  NONE: 'NONE',
  TOP_UP_WALLET: 'TOP_UP_WALLET',
  PAY_WITHOUT_WALLET: 'PAY_WITHOUT_WALLET',
} as const
export type CheckoutWalletAction = ValueOf<typeof CheckoutWalletAction>

// Salon finance

export const SalonPaymentMethod = {
  Cash: 'cash',
  CardTerminal: 'card_terminal',
  BankTransfer: 'bank_transfer',
} as const
export type SalonPaymentMethod = ValueOf<typeof SalonPaymentMethod>

export const SalonFinanceReceiptPurpose = {
  InvoiceBalance: 'invoice_balance',
  DepositLiability: 'deposit_liability',
} as const
export type SalonFinanceReceiptPurpose = ValueOf<typeof SalonFinanceReceiptPurpose>

/**
 * A request's 'deposit' is not the receipt's 'deposit_liability'; passing one list's value where
 * the other is expected does not compile.
 */
export const SalonPaymentRequestKind = {
  Deposit: 'deposit',
  Settlement: 'settlement',
} as const
export type SalonPaymentRequestKind = ValueOf<typeof SalonPaymentRequestKind>

/**
 * Both words occur elsewhere too: 'confirmed' is an appointment status and 'failed' a delivery
 * status. The field that a word came from has to decide which list applies.
 */
export const SalonPayoutStatus = {
  Confirmed: 'confirmed',
  Failed: 'failed',
} as const
export type SalonPayoutStatus = ValueOf<typeof SalonPayoutStatus>

/**
 * As with SessionNext, None is a truthy text, so whether collection is on must be decided by
 * comparison.
 */
export const OnlineCollectionMode = {
  None: 'none',
  CardToCard: 'card_to_card',
} as const
export type OnlineCollectionMode = ValueOf<typeof OnlineCollectionMode>

export const ReconciliationOutcome = {
  MoneyNotReceived: 'money_not_received',
  MoneyReceivedSlotLost: 'money_received_slot_lost',
} as const
export type ReconciliationOutcome = ValueOf<typeof ReconciliationOutcome>

export const CancelledDepositAction = {
  KEEP_DEPOSIT: 'KEEP_DEPOSIT',
  REFUND_DEPOSIT: 'REFUND_DEPOSIT',
} as const
export type CancelledDepositAction = ValueOf<typeof CancelledDepositAction>

export const SalonFinanceMovementKind = {
  Expense: 'expense',
  Journal: 'journal',
} as const
export type SalonFinanceMovementKind = ValueOf<typeof SalonFinanceMovementKind>
