import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import type { BusinessId } from '@/session/business-query-gate'
import { customersListQuery } from '@/session/customers-list.query'
import { useHasPermission } from '@/session/PermissionsContext'
import { PERMISSIONS } from '@/session/permission-catalogue'
import { isPresent } from '@/session/query-helpers'
import { businessServicesQuery } from '@/session/services.query'

/** The picker opens with the customers that were added last. */
export const PICKER_CUSTOMERS = { page: 1, limit: 20 }

/** Asks for what the pickers show, so that neither opens empty. */
export function usePrefetchBookingData(businessId: BusinessId): void {
  const cache = useQueryClient()
  const canReadCustomers = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  useEffect(() => {
    if (!isPresent(businessId)) return
    void cache.prefetchQuery(businessServicesQuery(businessId, { includeMaintenances: true }))
    if (canReadCustomers) void cache.prefetchQuery(customersListQuery(businessId, PICKER_CUSTOMERS))
  }, [cache, businessId, canReadCustomers])
}
