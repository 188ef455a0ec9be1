import type {
  AppointmentCompletionSource,
  AppointmentSource,
  AppointmentStatus,
  Gender,
  NotificationChannel,
  NotificationDeliveryStatus,
  SchedulingMode,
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
  /** Missing where the service knows her by name alone. */
  id?: string | null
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

/** An online booking that waits for the salon's answer. */
export interface PendingApproval {
  id: string
  customerName?: string | null
  serviceNames?: string[]
  scheduledDate: string
}

export interface CreateAppointmentRequest {
  customerId: string
  serviceIds: string[]
  scheduledDate: string
  notes?: string
  /** Without one the service picks a member. */
  personnelId?: string
}

/** A start time of one day; taken ones are listed too. */
export interface AvailableSlot {
  startTime: string
  endTime: string
  isAvailable: boolean
}

/** By whose hours the slots were found. */
export interface SchedulingContext {
  mode: SchedulingMode
  isDefaultedLocation: boolean
  locationId: string | null
  locationName: string | null
  dayOpenAt?: string | null
  dayCloseAt?: string | null
}

/** A member who can do every service of a cart. */
export interface AssignableStaff {
  id: string
  name?: string | null
  assignedServices?: { id: string }[]
}
