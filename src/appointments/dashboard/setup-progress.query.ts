/*
 * Tells how far a new business has come with its first service, customer and appointment. Three
 * queries run side by side under one switch, which needs both the rights to read all three lists
 * and the caller's word that the question is due. Their answers are reduced to yes or no and
 * counted.
 */
import { QUIET } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import { useAppointmentsList } from '@/session/salon/appointments-list.query'
import { useCustomersListQuery } from '@/session/salon/customers-list.query'
import { useBusinessServices } from '@/session/salon/services.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import type { ListMeta } from '@/shared/lib/api/pagination-meta'
import { useFailureReport } from './failure-reports'

const SETUP_STEP_COUNT = 3

const NEEDED_RIGHTS = [PERMISSIONS.SERVICE_READ, PERMISSIONS.CUSTOMER_READ, PERMISSIONS.APPOINTMENT_READ]

export interface SetupProgress {
  hasService: boolean
  hasCustomer: boolean
  hasAppointment: boolean
  completedCount: number
  totalSteps: number
  isComplete: boolean
  isLoading: boolean
  /** Something could not be read, or not by this member: nobody can say what is still to do. */
  isUnknown: boolean
}

/**
 * The total wins over the length, even when it is 0; the length serves only where no total came,
 * as with the services below. Missing items count as none.
 */
const hasItems = (items: readonly unknown[] = [], meta?: Partial<ListMeta> | null): boolean =>
  (meta?.totalItems ?? items.length) > 0

/** What a new business still needs before it can take visits; asked once it `isDue`. */
export function useSetupProgress(businessId: string, isDue: boolean): SetupProgress {
  const { hasPermission } = usePermissions()
  // One missing right stops all three queries, because a partial count could not tell what is left
  // to do.
  const isReadable = NEEDED_RIGHTS.every((code) => hasPermission(code))
  const isEnabled = isReadable && isDue
  const options = { enabled: isEnabled, meta: QUIET }
  const services = useBusinessServices(businessId, options)
  // One row is enough here and for the appointments: only whether there are any matters.
  const customers = useCustomersListQuery(businessId, { page: 1, limit: 1, ...options })
  const appointments = useAppointmentsList({ businessId, limit: 1 }, options)
  useFailureReport('customers', customers.error)

  const hasService = hasItems(services.data)
  const hasCustomer = hasItems(customers.data?.data, customers.data?.meta)
  const hasAppointment = hasItems(appointments.data?.items, appointments.data?.meta)
  const completedCount = [hasService, hasCustomer, hasAppointment].filter(Boolean).length
  const queries = [services, customers, appointments]
  // A disabled query stays pending in React Query, so `isLoading` also asks for `isEnabled`;
  // otherwise it would never end for a member without the rights. A query paused for want of a
  // connection does not count as loading either.
  return {
    hasService,
    hasCustomer,
    hasAppointment,
    completedCount,
    totalSteps: SETUP_STEP_COUNT,
    isComplete: completedCount === SETUP_STEP_COUNT,
    isLoading: isEnabled && queries.some(({ isPending, isPaused }) => isPending && !isPaused),
    isUnknown: !isReadable || queries.some(isUnreadable),
  }
}
