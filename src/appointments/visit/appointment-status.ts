/*
 * Turns a visit's status into what is shown for it: a label, badge variant, colours and the look
 * of its row. Labels and colours come from tables keyed by status, and an unknown status is first
 * mapped to scheduled so that the lookup finds an entry. The row's look is chosen separately from
 * the raw status and, for confirmed and scheduled visits, from the phase at the given time. Small
 * helpers for service names and for the state and order of maintenance suggestions complete the
 * set.
 */
import { AppointmentCompletionSource, AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import type { BadgeVariant } from '@/ui/Badge'
import { getAppointmentPhase } from './visit-segments'

interface StatusPresentation {
  label: string
  variant: BadgeVariant
}

/**
 * The full record makes the type checker demand an entry for every status. Its keys also decide at
 * run time which statuses count as known.
 */
export const appointmentStatusPresentation: Record<AppointmentStatus, StatusPresentation> = {
  pending_approval: { label: 'در انتظار تأیید', variant: 'warning' },
  awaiting_deposit: { label: 'در انتظار بیعانه', variant: 'warning' },
  scheduled: { label: 'زمان‌بندی شده', variant: 'secondary' },
  confirmed: { label: 'تأیید شده', variant: 'success' },
  rejected: { label: 'رد شده', variant: 'destructive' },
  cancelled: { label: 'لغو شده', variant: 'destructive' },
  completed: { label: 'انجام شده', variant: 'success' },
  no_show: { label: 'عدم حضور', variant: 'warning' },
}

interface StatusColors {
  /** For the dot or bar beside a visit. */
  dot: string
  border: string
  bg: string
}

/**
 * Several statuses share these objects by reference, so a change here shows in all of them, and
 * nobody should modify a returned colour set.
 */
const WAITING = { dot: 'bg-waiting-solid', border: 'border-waiting-solid/30', bg: 'bg-waiting-tint/50' }
const REFUSED = { dot: 'bg-danger-solid', border: 'border-danger-solid/25', bg: 'bg-danger-tint/50' }

export const appointmentStatusColors: Record<AppointmentStatus, StatusColors> = {
  pending_approval: WAITING,
  awaiting_deposit: WAITING,
  scheduled: { dot: 'bg-accent', border: 'border-line', bg: 'bg-surface' },
  confirmed: { dot: 'bg-settled-solid', border: 'border-settled-solid/25', bg: 'bg-settled-tint/50' },
  rejected: REFUSED,
  cancelled: REFUSED,
  completed: { dot: 'bg-icon-faint', border: 'border-line', bg: 'bg-canvas' },
  no_show: WAITING,
}

/** The service may know more statuses than this build; they look like a scheduled visit. */
function isKnownStatus(status: string): status is AppointmentStatus {
  // Looks at own keys only; the `in` operator would also accept inherited names such as
  // "toString", and the lookup would then return a function.
  return Object.hasOwn(appointmentStatusPresentation, status)
}

const toKnownStatus = (status: string): AppointmentStatus =>
  isKnownStatus(status) ? status : AppointmentStatus.Scheduled

export const getAppointmentStatusColors = ({ status }: Appointment): StatusColors =>
  appointmentStatusColors[toKnownStatus(status)]

type Completion = Pick<Appointment, 'status' | 'completionSource'>

export const isAppointmentCompleted = ({ status }: Completion): boolean => status === AppointmentStatus.Completed

/**
 * The source counts only together with the completed status; an automatic source on a visit in
 * another status changes nothing.
 */
export const isAutoCompletedAppointment = (visit: Completion): boolean =>
  isAppointmentCompleted(visit) && visit.completionSource === AppointmentCompletionSource.Automatic

export function getAppointmentStatusLabel(appointment: Appointment): StatusPresentation {
  // Must come before the table, whose entry for completed has the label used for visits completed
  // by hand.
  if (isAutoCompletedAppointment(appointment)) return { label: 'تکمیل خودکار', variant: 'success' }
  return appointmentStatusPresentation[toKnownStatus(appointment.status)]
}

export type AppointmentDisplayVariant = 'warning' | 'danger' | 'neutralDisabled' | 'inProgress' | 'normal'

const PHASE_VARIANTS = { upcoming: 'normal', in_progress: 'inProgress', ended: 'neutralDisabled' } as const

function pickDisplayVariant(appointment: Appointment, now: Date): AppointmentDisplayVariant {
  // Switches on the raw status, not the mapped one. An unknown status therefore reads as scheduled
  // but looks neutralDisabled, just as cancelled, completed and no-show visits do.
  switch (appointment.status) {
    case AppointmentStatus.PendingApproval:
    case AppointmentStatus.AwaitingDeposit:
      return 'warning'
    case AppointmentStatus.Rejected:
      return 'danger'
    case AppointmentStatus.Confirmed:
    case AppointmentStatus.Scheduled:
      return PHASE_VARIANTS[getAppointmentPhase(appointment, now)]
    default:
      return 'neutralDisabled'
  }
}

/** How a visit's row looks at that moment. */
export function getAppointmentDisplayVariant(appointment: Appointment, now: Date = new Date()) {
  // Only the label is taken over. The badge variant belongs to another scale and is replaced by
  // the row's own variant.
  return { label: getAppointmentStatusLabel(appointment).label, variant: pickDisplayVariant(appointment, now) }
}

/**
 * Warning, danger and normal get no class from here.
 */
export function getDisplayVariantClassName(variant: AppointmentDisplayVariant): string {
  if (variant === 'neutralDisabled') return 'opacity-60'
  return variant === 'inProgress' ? 'border-accent-edge/80 bg-accent-glow' : ''
}

export function formatAppointmentServiceNames({ services }: Appointment): string {
  // Missing services and services without a name are dropped; if no name is left, the general word
  // below stands in for the list.
  const names = (services ?? []).map(({ name }) => name).filter(Boolean)
  return names.join('، ') || 'خدمات'
}

export const isMaintenanceAppointment = ({ services }: Appointment): boolean =>
  (services ?? []).some(({ isMaintenanceService }) => isMaintenanceService === true)

export type MaintenanceSuggestionStatus = 'booked' | 'due' | 'early'

type SuggestionState = Pick<MaintenanceSuggestion, 'isDue' | 'hasFutureMaintenanceAppointment'>

export function getMaintenanceSuggestionStatus(suggestion: SuggestionState): MaintenanceSuggestionStatus {
  // Checked first, so a suggestion that is due but already has a future appointment reads as
  // booked.
  if (suggestion.hasFutureMaintenanceAppointment) return 'booked'
  return suggestion.isDue ? 'due' : 'early'
}

/** Due ones first, and among equals the longest wait. */
export function sortMaintenanceSuggestions<
  Suggestion extends Pick<MaintenanceSuggestion, 'isDue' | 'daysSinceBaseline'>,
>(suggestions: readonly Suggestion[]): Suggestion[] {
  // Sorts a copy, since sort works in place and the input is read-only. The days are compared only
  // when both sides are equally due: from (not due, 40), (due, 10), (due, 30) the order becomes
  // 30, 10, 40.
  return [...suggestions].sort((a, b) => Number(b.isDue) - Number(a.isDue) || b.daysSinceBaseline - a.daysSinceBaseline)
}
