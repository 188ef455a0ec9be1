import { updateCustomerMutation } from '@/session/salon/customer.mutations'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useChangesUnderWay } from '@/session/writes/under-way'
import type { Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'

/** The customer with what was entered about her and is still on its way, or waits for the connection. */
export function useAwaitedCustomer(customer: Customer): Customer {
  const { mutationKey } = updateCustomerMutation(useBusinessId(), customer.id)
  return Object.assign({}, customer, ...useChangesUnderWay<CustomerChanges>(mutationKey))
}
