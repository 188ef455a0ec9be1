import { useAppointmentsList } from '@/session/appointments-list.query'
import type { BusinessId } from '@/session/business-query-gate'
import { useCustomersListQuery } from '@/session/customers-list.query'
import { usePermissions } from '@/session/PermissionsContext'
import { PERMISSIONS } from '@/session/permission-catalogue'
import { isErrorWithoutData, isPresent } from '@/session/query-helpers'
import { useBusinessServices } from '@/session/services.query'
import type { ListMeta } from '@/shared/pagination-meta'
import { useFailureReport } from './failure-reports'

const SETUP_STEP_COUNT = 3

export interface SetupProgress {
  hasService: boolean
  hasCustomer: boolean
  hasAppointment: boolean
  completedCount: number
  totalSteps: number
  isComplete: boolean
  isLoading: boolean
  /** Something could not be read, so nobody knows what is still to do. */
  isError: boolean
}

const hasItems = (items: readonly unknown[] = [], meta?: Partial<ListMeta> | null): boolean =>
  (meta?.totalItems ?? items.length) > 0

/** What a new business still needs before it can take visits. */
export function useSetupProgress(businessId: BusinessId): SetupProgress {
  const { hasPermission } = usePermissions()
  const canRead = {
    services: hasPermission(PERMISSIONS.SERVICE_READ),
    customers: hasPermission(PERMISSIONS.CUSTOMER_READ),
    appointments: hasPermission(PERMISSIONS.APPOINTMENT_READ),
  }
  const services = useBusinessServices(businessId, { enabled: canRead.services })
  const customers = useCustomersListQuery(businessId, { page: 1, limit: 1, enabled: canRead.customers })
  const appointments = useAppointmentsList({ businessId, limit: 1 }, { enabled: canRead.appointments })
  useFailureReport('customers', customers.error)

  const hasService = hasItems(services.data)
  const hasCustomer = hasItems(customers.data?.data, customers.data?.meta)
  const hasAppointment = hasItems(appointments.data?.items, appointments.data?.meta)
  const completedCount = [hasService, hasCustomer, hasAppointment].filter(Boolean).length
  const queries = [
    canRead.services ? services : null,
    canRead.customers ? customers : null,
    canRead.appointments ? appointments : null,
  ].filter(isPresent)
  return {
    hasService,
    hasCustomer,
    hasAppointment,
    completedCount,
    totalSteps: SETUP_STEP_COUNT,
    isComplete: completedCount === SETUP_STEP_COUNT,
    isLoading: Boolean(businessId) && queries.some(({ isPending }) => isPending),
    isError: queries.some(isErrorWithoutData),
  }
}
