/*
 * Creates, changes and removes customers of a business and brings the cache in line. On success a
 * write patches the cached lists at once and names the keys that have gone stale; on failure the
 * same keys go to `readAfterFailure`, because the service may have stored the write all the same.
 * Creation goes through `sendOnce`, which can look for the customer in the service's list before a
 * repeat. Changes to one customer run in order through a shared scope.
 */
import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { toPersianDigits } from '@/shared/digits'
import type { CreateCustomerRequest, Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { sanitizePhoneNumber } from '@/shared/phone'
import type { QUIET } from '../error-toasts'
import { customersApi } from '../operations'
import { removeFromPagedCache, upsertIntoPagedCache } from '../query-helpers'
import { customerKeys, feedbackKey, maintenanceDueKey, queryInvalidationSets } from '../query-keys'
import { sendOnce } from '../writes/send-once'
import { applyWrite, readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { customersQueryKeys } from './customers-list.query'

/** Visits, due follow-ups and ratings carry their customer's name, and go when the customer goes. */
const withVisits = (businessId: string) => [
  customersQueryKeys.all(businessId),
  maintenanceDueKey(businessId),
  feedbackKey(businessId),
  ...queryInvalidationSets.appointments.holders,
  ...queryInvalidationSets.appointments.afterWrite(businessId),
]

/**
 * Puts the record under its detail key and into the cached lists of the business. An answer
 * without a customer or an id changes nothing, and the lists then rely on being read again.
 */
function keepCustomer(cache: QueryClient, businessId: string, customer: Customer | null, prepend: boolean) {
  if (!customer?.id) return
  const detailKey = customerKeys.detail(businessId, customer.id)
  // A read of the detail that began before the write could otherwise finish later and put the
  // older record back.
  void cache.cancelQueries({ queryKey: detailKey })
  cache.setQueryData(detailKey, customer)
  upsertIntoPagedCache(cache, customersQueryKeys.all(businessId), customer, { prepend })
}

/** A second press after a lost answer would be refused for her own number. */
function createCustomer(businessId: string, asks: CreateCustomerRequest, request?: typeof QUIET): Promise<Customer> {
  // This form of the number names the write and is what stored numbers are compared with, so two
  // spellings of one number count as the same customer. The request itself still carries the
  // number as it was entered.
  const phone = sanitizePhoneNumber(asks.phone)
  return sendOnce({
    subject: ['createCustomer', businessId, phone],
    asks,
    // `request` is spread last, so its settings win over those from `sendOnce`. An answer without
    // an id is thrown as an error, since nothing could be cached from it.
    send: async (options) => {
      const answer = await customersApi.createBusinessCustomer({ businessId }, asks, { ...options, ...request })
      const customer = unwrapEnvelope(answer)
      if (!customer?.id) throw new Error('The answer holds no customer')
      return customer
    },
    // The search may bring others as well, so only those whose whole number is equal are kept.
    lookUp: async (options) => {
      const { data = [] } = await customersApi.listBusinessCustomers({ businessId, search: phone }, options)
      return data.filter((one) => sanitizePhoneNumber(one.phone ?? '') === phone)
    },
    // Only the stored name is trimmed here, so a match needs `asks.name` to come without blanks
    // around it.
    isResult: ({ name }) => name.trim() === asks.name,
    // Two customers never share a number.
    known: [],
    describe: ({ id, name }) => ({ name: `«${name}» (${toPersianDigits(phone)})`, path: `/customers/${id}` }),
  })
}

export const createCustomerMutation = (businessId: string, request?: typeof QUIET) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createCustomer'),
    mutationFn: (asks: CreateCustomerRequest) => createCustomer(businessId, asks, request),
    // Only the customer lists go stale, since no visit, follow-up or rating can name her yet.
    onSuccess: (customer, _, __, { client }) =>
      applyWrite(client, {
        staleKeys: [customersQueryKeys.all(businessId)],
        patch: () => keepCustomer(client, businessId, customer, true),
      }),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [customersQueryKeys.all(businessId)]),
  })

/** The service took the change, but kept what was to be cleared. */
export class NotClearedError extends Error {}

/**
 * Looks only at fields sent as null: `{ notes: null }` answered with notes that still hold text
 * gives true, while a missing or empty value counts as cleared. Without an answer there is nothing
 * to compare, and the change passes.
 */
const wasClearingIgnored = (answer: Customer | null, changes: CustomerChanges): boolean =>
  Object.entries(changes).some(([field, value]) => value === null && answer && Reflect.get(answer, field))

export const updateCustomerMutation = (businessId: string, id: string) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'updateCustomer'), id],
    // One after the other, so that an older answer never wins.
    scope: { id: `customer:${id}` },
    // Throwing here sends the write down the failure path, so the cache is read again instead of
    // being patched as if the field were empty.
    mutationFn: async (changes: CustomerChanges) => {
      const customer = unwrapEnvelope(await customersApi.updateBusinessCustomer({ businessId, id }, changes))
      if (wasClearingIgnored(customer, changes)) throw new NotClearedError()
      return customer
    },
    onSuccess: (customer, _, __, { client }) =>
      applyWrite(client, {
        staleKeys: withVisits(businessId),
        patch: () => keepCustomer(client, businessId, customer, false),
      }),
    // The detail is read again too, since no answer came that could be laid over it.
    onError: (error, _, __, { client }) =>
      readAfterFailure(client, error, [...withVisits(businessId), customerKeys.detail(businessId, id)]),
  })

export const removeCustomerMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'removeCustomer'),
    mutationFn: async (id: string) => customersApi.deleteBusinessCustomer({ businessId, id }),
    onSuccess: (_, id, __, { client }) =>
      applyWrite(client, {
        staleKeys: withVisits(businessId),
        // This takes her out of the lists only. Her detail entry is left to `applyWrite`, which
        // gets her id as `removedId`, because a page that is still open may be watching it.
        patch: () => removeFromPagedCache(client, customersQueryKeys.all(businessId), id),
        removedId: id,
      }),
    // A removal whose answer was lost may have taken place, so her detail is checked along with
    // the lists.
    onError: (error, id, __, { client }) =>
      readAfterFailure(client, error, [...withVisits(businessId), customerKeys.detail(businessId, id)]),
  })
