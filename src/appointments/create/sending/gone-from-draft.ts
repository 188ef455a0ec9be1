/*
 * After a booking has met a 404, finds out whether its customer or services still exist and takes
 * out of the draft what is proved gone. The customer and the service list are asked for side by
 * side under one timeout, and a question without an answer leaves its part of the draft as it was.
 */
import type { QueryClient } from '@tanstack/react-query'
import { QUIET, quietly } from '@/session/error-toasts'
import { customersApi } from '@/session/operations'
import { invalidateQueryKeys } from '@/session/query-helpers'
import { servicesQueryKeys } from '@/session/query-keys'
import { customersQueryKeys } from '@/session/salon/customers-list.query'
import { fetchBusinessServices } from '@/session/shared-queries'
import { LOOK_UP_TIMEOUT_MS } from '@/session/writes/unanswered-writes'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { useAppointmentDraftStore } from '../appointment-draft.store'
import { buildServiceCartCatalog } from '../services/service-cart-catalog'

/**
 * A 404 alone proves the customer gone. A timeout or another status gives false, so nobody is
 * dropped for want of an answer.
 */
async function isCustomerGone(businessId: string, id: string, signal: AbortSignal): Promise<boolean> {
  try {
    await customersApi.getBusinessCustomer({ businessId, id }, quietly(signal))
    return false
  } catch (error) {
    return getHttpStatus(error) === 404
  }
}

/**
 * For a booking whose customer or service a colleague has removed: the pickers learn of it, and the draft loses what is
 * gone, since it would be refused at every press.
 */
export async function takeOutWhatIsGone(cache: QueryClient, businessId: string): Promise<void> {
  invalidateQueryKeys(cache, [servicesQueryKeys.all, customersQueryKeys.all(businessId)])
  const { customer, services, setCustomer, removeService } = useAppointmentDraftStore.getState()
  const signal = AbortSignal.timeout(LOOK_UP_TIMEOUT_MS)
  const [listed, isGone] = await Promise.all([
    fetchBusinessServices(businessId, { includeMaintenances: true }, signal, QUIET).catch(() => null),
    customer && isCustomerGone(businessId, customer.id, signal),
  ])
  if (isGone) setCustomer(null)
  const catalog = listed && buildServiceCartCatalog(listed)
  // The comparison with `false` matters: without a list, `catalog?.has(id)` is undefined, and a
  // looser test would empty the cart.
  for (const { id } of services) if (catalog?.has(id) === false) removeService(id)
}
