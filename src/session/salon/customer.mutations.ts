import { hashKey, mutationOptions, type QueryClient } from '@tanstack/react-query'
import { toPersianDigits } from '@/shared/digits'
import type { CreateCustomerRequest, Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import type { ApiEnvelope } from '@/shared/lib/api/openapi/records/envelope'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import { sanitizePhoneNumber } from '@/shared/phone'
import { getSessionNumber, isSessionOver } from '@/shared/token-store'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'
import type { QUIET } from '../error-toasts'
import { customersApi } from '../operations'
import { removeFromPagedCache, upsertIntoPagedCache } from '../query-helpers'
import { customerKeys, feedbackKey, maintenanceDueKey, queryInvalidationSets } from '../query-keys'
import { holds } from '../writes/fault-check'
import { findUnheard, type LookUpOptions, sendOnce } from '../writes/send-once'
import type { IsRecent } from '../writes/tries'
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

const toSubject = (businessId: string, { name, phone }: CreateCustomerRequest) => [
  'createCustomer',
  businessId,
  name,
  sanitizePhoneNumber(phone),
]

/** Those of the same name and number. */
async function findSame(businessId: string, asked: CreateCustomerRequest, options: LookUpOptions) {
  const phone = sanitizePhoneNumber(asked.phone)
  const { data = [] } = await customersApi.listBusinessCustomers({ businessId, search: phone }, options)
  return data.filter((one) => one.name.trim() === asked.name && sanitizePhoneNumber(one.phone ?? '') === phone)
}

/** What an earlier press has said of her, and this one no longer says. */
const toCleared = (before: object, now: CreateCustomerRequest): CustomerChanges =>
  Object.fromEntries(
    Object.keys(before)
      .filter((field) => !(field in now))
      .map((field) => [field, null]),
  )

/** A second press after a lost answer would be refused for her own number. The same name and number are the same customer. */
function createOnce(
  businessId: string,
  payload: CreateCustomerRequest,
  before: object,
  request?: typeof QUIET,
): Promise<ApiEnvelope<Customer>> {
  const { name: _, phone: __, ...details } = { ...toCleared(before, payload), ...payload }
  return sendOnce({
    subject: toSubject(businessId, payload),
    says: details,
    send: (options) => customersApi.createBusinessCustomer({ businessId }, payload, { ...request, ...options }),
    lookUp: async (options) => {
      const same = await findSame(businessId, payload, options)
      return same.map((found) => ({ id: found.id, success: true, data: found }))
    },
    known: [],
    // What was changed in the form since the press that has stored her. One whom a colleague has stored, just now or long
    // ago, keeps what is known of her.
    adopt: async (found, { isCorrected, isRecent }) =>
      isCorrected && isRecent(found.data) && !holds(found.data, details)
        ? customersApi.updateBusinessCustomer({ businessId, id: found.id }, details, request)
        : found,
  })
}

/** Whom this page has sent in vain. The noted tries tell who may be stored all the same. */
const unheard = new Map<string, { businessId: string; sent: CreateCustomerRequest }>()

/**
 * After a lost answer the name or the number may be corrected, and the first customer be stored all the same. She is told
 * of, and not changed: it may be somebody else whom a colleague has added.
 */
async function tellOfUnheard(client: QueryClient, businessId: string): Promise<void> {
  const session = getSessionNumber()
  const stored: string[] = []
  for (const [key, { sent, ...place }] of unheard) {
    if (place.businessId !== businessId) continue
    const subject = toSubject(businessId, sent)
    const lookUp = async (options: LookUpOptions, isRecent: IsRecent) =>
      (await findSame(businessId, sent, options)).filter(isRecent)
    const found = await client
      .fetchQuery({
        queryKey: ['unheardCustomer', key],
        queryFn: async () => (await findUnheard(subject, { lookUp })) ?? null,
        retry: 3,
        gcTime: 0,
      })
      .catch(() => undefined)
    // Nobody could say, or she has been sent again since.
    if (found === undefined || unheard.get(key)?.sent !== sent) continue
    unheard.delete(key)
    if (found) stored.push(`«${sent.name}» (${toPersianDigits(sent.phone)})`)
  }
  if (stored.length === 0 || isSessionOver(session)) return
  toast.warning(i18n.t('customers:create.messages.alsoStored', { customers: stored.join('، ') }), { duration: 10_000 })
}

export const createCustomerMutation = (businessId: string, request?: typeof QUIET) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'createCustomer'),
    mutationFn: async (payload: CreateCustomerRequest) => {
      const key = hashKey(toSubject(businessId, payload))
      const before = unheard.get(key)?.sent ?? {}
      unheard.delete(key)
      return createOnce(businessId, payload, before, request).catch((error) => {
        unheard.set(key, { businessId, sent: { ...before, ...payload } })
        throw error
      })
    },
    onSuccess: (answer, _, __, { client }) => {
      void tellOfUnheard(client, businessId)
      applyWrite(client, {
        staleKeys: [customersQueryKeys.all(businessId)],
        patch: () => keepCustomer(client, businessId, answer, true),
      })
    },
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
