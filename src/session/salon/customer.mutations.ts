import { hashKey, mutationOptions, type QueryClient } from '@tanstack/react-query'
import type { CreateCustomerRequest, Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { sanitizePhoneNumber } from '@/shared/phone'
import type { QUIET } from '../error-toasts'
import { customersApi } from '../operations'
import { removeFromPagedCache, upsertIntoPagedCache } from '../query-helpers'
import { customerKeys, feedbackKey, maintenanceDueKey, queryInvalidationSets } from '../query-keys'
import { holds } from '../writes/fault-check'
import { findUnheard, type LookUpOptions, sendOnce } from '../writes/send-once'
import { endTry } from '../writes/tries'
import { applyWrite, readAfterFailure } from '../writes/write-effects'
import { businessWriteKey } from '../writes/write-key'
import { customersQueryKeys } from './customers-list.query'

/** The customer in the answer to a write, or null. */
export const unwrapCustomerResponse = (answer: ApiEnvelope<Customer>): Customer | null => unwrapEnvelope(answer)

/** Visits, due follow-ups and ratings carry their customer's name, and go when the customer goes. */
const withVisits = (businessId: string) => [
  customersQueryKeys.all(businessId),
  maintenanceDueKey(businessId),
  feedbackKey(businessId),
  ...queryInvalidationSets.appointments.holders,
  ...queryInvalidationSets.appointments.afterUpdate(businessId),
]

function keepCustomer(cache: QueryClient, businessId: string, answer: ApiEnvelope<Customer>, prepend: boolean) {
  const customer = unwrapCustomerResponse(answer)
  if (!customer?.id) return
  const detailKey = customerKeys.detail(businessId, customer.id)
  void cache.cancelQueries({ queryKey: detailKey })
  cache.setQueryData(detailKey, customer)
  upsertIntoPagedCache(cache, customersQueryKeys.all(businessId), customer, { prepend })
}

const toSubject = (businessId: string, name: string, phone: string) => [
  'createCustomer',
  businessId,
  name,
  sanitizePhoneNumber(phone),
]

async function findNamesakes(businessId: string, name: string, typedPhone: string, options: LookUpOptions) {
  const phone = sanitizePhoneNumber(typedPhone)
  const { data = [] } = await customersApi.listBusinessCustomers({ businessId, search: phone }, options)
  return data.filter((one) => one.name.trim() === name && sanitizePhoneNumber(one.phone ?? '') === phone)
}

/** What an open form was sent with before, without an answer. */
type PressedCustomers = Set<CreateCustomerRequest>

/** A customer whom the same form has stored, unheard, before her name or her number was corrected. */
async function findUncorrected(businessId: string, { name, phone }: CreateCustomerRequest, pressed: PressedCustomers) {
  for (const earlier of pressed) {
    const isSameName = earlier.name === name
    const isSamePhone = sanitizePhoneNumber(earlier.phone) === sanitizePhoneNumber(phone)
    // With both changed she is somebody else, and with neither it is the same press.
    if (isSameName === isSamePhone) continue
    const subject = toSubject(businessId, earlier.name, earlier.phone)
    const found = await findUnheard(subject, {
      lookUp: async (options, isRecent) =>
        (await findNamesakes(businessId, earlier.name, earlier.phone, options)).filter(isRecent),
    })
    if (found) return { id: found.id, subject }
  }
  return undefined
}

/** A second press after a lost answer would be refused for her own number. The same name and number are the same customer. */
function createOnce(
  businessId: string,
  payload: CreateCustomerRequest,
  pressed: PressedCustomers,
  request?: typeof QUIET,
): Promise<ApiEnvelope<Customer>> {
  const { name, phone, ...details } = payload
  let uncorrected: Awaited<ReturnType<typeof findUncorrected>>
  return sendOnce({
    subject: toSubject(businessId, name, phone),
    says: details,
    ahead: async () => {
      uncorrected = await findUncorrected(businessId, payload, pressed)
      pressed.add(payload)
    },
    send: async (quiet) => {
      const options = { ...request, ...quiet }
      if (!uncorrected) return customersApi.createBusinessCustomer({ businessId }, payload, options)
      const answer = await customersApi.updateBusinessCustomer({ businessId, id: uncorrected.id }, payload, options)
      await endTry(hashKey(uncorrected.subject))
      return answer
    },
    lookUp: async (options) =>
      (await findNamesakes(businessId, name, phone, options)).map((found) => ({
        id: found.id,
        success: true,
        data: found,
      })),
    known: [],
    // What was added to the form since the press that has stored her. One whom a colleague has stored, just now or long
    // ago, keeps what is known of her.
    adopt: async (found, { isCorrected, isRecent }) =>
      isCorrected && isRecent(found.data) && !holds(found.data, details)
        ? customersApi.updateBusinessCustomer({ businessId, id: found.id }, details, request)
        : found,
  })
}

export const createCustomerKey = (businessId: string) => businessWriteKey(businessId, 'createCustomer')

/** `pressed` belongs to the open form. */
export const createCustomerMutation = (businessId: string, pressed: PressedCustomers, request?: typeof QUIET) =>
  mutationOptions({
    mutationKey: createCustomerKey(businessId),
    mutationFn: async (payload: CreateCustomerRequest) => createOnce(businessId, payload, pressed, request),
    onSuccess: (answer, _, __, { client }) =>
      applyWrite(client, {
        staleKeys: [customersQueryKeys.all(businessId)],
        patch: () => keepCustomer(client, businessId, answer, true),
      }),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, [customersQueryKeys.all(businessId)]),
  })

export const updateCustomerMutation = (businessId: string, id: string) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'updateCustomer'), id],
    // One after the other, so that an older answer never wins.
    scope: { id: `customer:${id}` },
    mutationFn: async (changes: CustomerChanges) => customersApi.updateBusinessCustomer({ businessId, id }, changes),
    onSuccess: (answer, _, __, { client }) =>
      applyWrite(client, {
        staleKeys: withVisits(businessId),
        patch: () => keepCustomer(client, businessId, answer, false),
      }),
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
        patch: () => removeFromPagedCache(client, customersQueryKeys.all(businessId), id),
        removedId: id,
      }),
    onError: (error, id, __, { client }) =>
      readAfterFailure(client, error, [...withVisits(businessId), customerKeys.detail(businessId, id)]),
  })
