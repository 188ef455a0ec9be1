/*
 * Asks for a single customer row and turns the query's state into flags that exclude each other:
 * still checking, check failed, or nobody there.
 */
import { QUIET } from '@/session/error-toasts'
import { isUnreadable } from '@/session/query-helpers'
import { useCustomersListQuery } from '@/session/salon/customers-list.query'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'

/** Whether there is anybody to write to. A member who may not read customers is not held up by the question. */
export function useCustomersPresence(businessId: string, enabled = true) {
  const canReadCustomers = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  const isActive = enabled && canReadCustomers
  const list = useCustomersListQuery(businessId, {
    limit: 1,
    enabled: isActive,
    refetchOnMount: 'always',
    meta: QUIET,
  })
  const { data: rows, meta } = list.data ?? {}
  // A missing total counts as 0, but an empty page with a total of 3 isn't empty. Before any
  // answer `rows` is undefined and this is false.
  const isEmpty = rows?.length === 0 && !(meta?.totalItems ?? meta?.total)
  const customersCheckFailed = isActive && isUnreadable(list)
  // An empty cached answer stays in doubt while it is fetched again, as a customer may have been
  // added since.
  const checkingCustomers = isActive && !customersCheckFailed && (list.isPending || (isEmpty && list.isFetching))
  return {
    canReadCustomers,
    checkingCustomers,
    noCustomers: isActive && isEmpty && !checkingCustomers,
    customersCheckFailed,
    refetchCustomers: list.refetch,
  }
}
