/*
 * Works out the dashboard's figures for today and the alerts that ask for action, from lists and a
 * moment handed in by the caller. Nothing here reads the clock or fetches, so the same input gives
 * the same figures. The alerts rest on the overdue rule, which in turn rests on the estimated
 * length of a visit. Null lists mean "not known yet" and hold back the alerts that depend on them.
 */
import { toPersianDigits } from '@/shared/digits'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment, PendingApproval } from '@/shared/lib/api/openapi/records/appointments'
import { MINUTE_MS } from '@/shared/time/time-units'
import { filterUpcomingAppointments } from '../visit/select-visits'
import { getBookedServices, getServiceMinutes } from '../visit/visit-segments'

/**
 * Stands in for a service without a length, and for a whole visit without services.
 */
const USUAL_SERVICE_MINUTES = 30

export interface DashboardStats {
  todayAppointments: number
  todayRemainingAppointments: number
  /** Rials. */
  todayRevenue: number
}

/** Visits that bring no money. */
const UNPAID_STATUSES: readonly string[] = [
  AppointmentStatus.Cancelled,
  AppointmentStatus.Rejected,
  AppointmentStatus.NoShow,
]

const getVisitPrice = (appointment: Appointment): number =>
  getBookedServices(appointment).reduce((sum, { price }) => sum + (price ?? 0), 0)

export function getDashboardStats(todaysAppointments: readonly Appointment[], now: Date): DashboardStats {
  // Visits still ahead stay in, so the revenue is what today brings if they all take place, not
  // what has been earned so far.
  const paid = todaysAppointments.filter(({ status }) => !UNPAID_STATUSES.includes(status))
  return {
    todayAppointments: todaysAppointments.length,
    todayRemainingAppointments: filterUpcomingAppointments(todaysAppointments, now).length,
    todayRevenue: paid.reduce((sum, appointment) => sum + getVisitPrice(appointment), 0),
  }
}

function getVisitMinutes(appointment: Appointment): number {
  // `||` rather than `??`, so that a length of 0 is replaced as well. Services of 45 minutes and
  // of unknown length make 45 + 30 = 75.
  const minutes = getBookedServices(appointment).map((service) => getServiceMinutes(service) || USUAL_SERVICE_MINUTES)
  return minutes.reduce((sum, length) => sum + length, 0) || USUAL_SERVICE_MINUTES
}

/** Whether somebody should have recorded by now what became of the visit. */
export function isAppointmentOverdueForStatus(appointment: Appointment, now: Date): boolean {
  // An unreadable date gives NaN, and every comparison with NaN is false, so such a visit is not
  // reported as overdue.
  const start = Date.parse(appointment.scheduledDate)
  switch (appointment.status) {
    // A confirmed visit is due as soon as its start has passed; the two statuses below get their
    // whole length first. With 75 minutes booked from 08:00, a scheduled visit becomes overdue
    // just after 09:15.
    case AppointmentStatus.Confirmed:
      return start < now.getTime()
    case AppointmentStatus.Scheduled:
    case AppointmentStatus.PendingApproval:
      return start + getVisitMinutes(appointment) * MINUTE_MS < now.getTime()
    default:
      return false
  }
}

export interface DashboardAlert {
  id: 'overdue_status' | 'pending_approval' | 'unconfirmed'
  /** Decides the look. */
  type: 'status_followup' | 'unconfirmed'
  title: string
  description: string
  action: () => void
}

interface AlertSources {
  /** Past days' visits without an outcome, in any order; null while nobody knows them all. */
  unresolved: readonly Appointment[] | null
  today: readonly Appointment[]
  /** Null while loading. */
  approvals: readonly PendingApproval[] | null
  now: Date
  navigate: (path: string) => void
}

const UNCONFIRMED_STATUSES: readonly string[] = [AppointmentStatus.Scheduled, AppointmentStatus.PendingApproval]

const byStart = (a: Appointment, b: Appointment) => Date.parse(a.scheduledDate) - Date.parse(b.scheduledDate)

/**
 * Puts the overdue alert first, then at most one of the other two: waiting approvals take the
 * place of the unconfirmed count.
 */
export function buildDashboardAlerts({ unresolved, today, approvals, now, navigate }: AlertSources): DashboardAlert[] {
  const alerts: DashboardAlert[] = []
  const isOverdue = (appointment: Appointment) => isAppointmentOverdueForStatus(appointment, now)
  // While `unresolved` is null, today's overdue visits are held back too, since a count without
  // the past days would be too low. The spread builds a new array, so `sort` leaves the caller's
  // lists as they were.
  const [oldest, ...others] = unresolved ? [...unresolved, ...today].filter(isOverdue).sort(byStart) : []
  if (oldest) {
    alerts.push({
      id: 'overdue_status',
      type: 'status_followup',
      title: `${toPersianDigits(others.length + 1)} نوبت نیازمند تعیین وضعیت`,
      description: 'زمان نوبت گذشته است؛ وضعیت را به انجام‌شده یا عدم حضور به‌روز کنید',
      action: () => navigate(`/appointments/${oldest.id}`),
    })
  }
  // While approvals are loading, the unconfirmed alert has to wait as well: it may appear only
  // once the list is known to be empty.
  if (!approvals) return alerts
  const [firstApproval] = approvals
  if (firstApproval) {
    alerts.push({
      id: 'pending_approval',
      type: 'unconfirmed',
      title: `${toPersianDigits(approvals.length)} نوبت در انتظار تایید`,
      description: 'نوبت‌های آنلاین منتظر تایید شما',
      // Opens the first approval in the order received; unlike the overdue visits, approvals are
      // not sorted here.
      action: () => navigate(`/appointments/${firstApproval.id}`),
    })
    return alerts
  }
  const unconfirmed = today.filter(({ status }) => UNCONFIRMED_STATUSES.includes(status))
  if (unconfirmed.length > 0) {
    alerts.push({
      id: 'unconfirmed',
      type: 'unconfirmed',
      title: `${toPersianDigits(unconfirmed.length)} نوبت تایید نشده`,
      description: 'مشتریان منتظر تایید هستند',
      action: () => navigate('/appointments'),
    })
  }
  return alerts
}
