import type {
  AppointmentCompletionSource,
  AppointmentSource,
  AppointmentStatus,
  Gender,
  NotificationChannel,
  NotificationDeliveryStatus,
} from '../enumerations'
import type { PersonnelUser } from './personnel'

/** One stretch of a visit: a service in the hands of one member. */
export interface BookingItem {
  id: string
  startAt: string
  endAt: string
  serviceId?: string
  personnelId?: string
  resourceIds?: string[]
}

/** A service as it was when the visit was booked. */
export interface AppointmentService {
  id: string
  name: string
  /** Minutes; older answers send text. */
  duration?: number | string | null
  /** Rials. */
  price?: number | null
  isMaintenanceService?: boolean
}

export interface AppointmentCustomer {
  id: string
  name: string
  phone?: string | null
  gender?: Gender | null
}

export interface AppointmentPersonnel {
  id: string
  member?: PersonnelUser
  owner?: PersonnelUser
}

/** What became of a message about a visit. */
export interface AppointmentNotification {
  deliveryId?: string
  channel: NotificationChannel
  status: NotificationDeliveryStatus
  /** A reason code, perhaps followed by a colon and a message. */
  error?: string | null
}

export interface Appointment {
  id: string
  status: AppointmentStatus
  source?: AppointmentSource
  completionSource?: AppointmentCompletionSource | null
  scheduledDate: string
  booking_items?: (BookingItem | null)[]
  services?: AppointmentService[]
  /** Older answers carry a single service. */
  service?: AppointmentService | null
  customer?: AppointmentCustomer | null
  personnel?: AppointmentPersonnel | null
  notes?: string | null
  trackingCode?: string | null
  rejectionReason?: string | null
  notifications?: AppointmentNotification[]
  createdAt?: string
}
