import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useSearchParams } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { customersListQuery } from '@/session/salon/customers-list.query'
import { businessServicesQuery } from '@/session/salon/services.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { parseAppointmentCreateParams } from '../create-paths'
import { maintenanceSuggestionsQuery } from '../visit-data/maintenance-suggestions.query'

/** The picker opens with the customers that were added last. */
export const PICKER_CUSTOMERS = { page: 1, limit: 20 }

/**
 * Asks for what the pickers show, so that neither opens empty, and for what will be suggested: coming after the times,
 * it would push them from under the thumb.
 */
export function usePrefetchBookingData(businessId: string): void {
  const cache = useQueryClient()
  const canReadCustomers = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  const canBook = useHasPermission(PERMISSIONS.APPOINTMENT_CREATE)
  const { customerId } = parseAppointmentCreateParams(useSearchParams()[0])
  useEffect(() => {
    if (canBook && customerId) void cache.prefetchQuery(maintenanceSuggestionsQuery(businessId, customerId))
    void cache.prefetchQuery({ ...businessServicesQuery(businessId, { includeMaintenances: true }), meta: QUIET })
    if (canReadCustomers) void cache.prefetchQuery(customersListQuery(businessId, PICKER_CUSTOMERS))
  }, [cache, businessId, canReadCustomers, canBook, customerId])
}
