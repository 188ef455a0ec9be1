/*
 * Keeps the customer records of a business: search, create, read, change and delete. phoneSchema,
 * shared with sign-in, gives each number one spelling, and requireFreePhone depends on that to
 * find duplicates. toCustomer works out the visit figures from the stored visits on each read, so
 * there are no counters to keep in step. Deleting a customer also deletes the visits and then
 * announces both.
 */
import { z } from 'zod'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { matchesSearchText } from '@/shared/search'
import { created, page } from '../http/answer'
import { type Endpoint, inBusiness } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { newId, type Salon, type StoredCustomer } from '../salon'
import { phoneSchema } from './account'

const optionalText = z.string().trim().max(2000).nullish()
/**
 * The full set of rules; creating loosens isVip and changing loosens everything. With nullish
 * fields, null clears the value and a missing key leaves it alone. An empty email field arrives as
 * '' and is turned into null, as it would fail the e-mail check.
 */
const customerSchema = z.object({
  name: z.string().trim().min(1, 'نام مشتری را وارد کنید.').max(255),
  phone: phoneSchema,
  email: z.union([z.literal('').transform(() => null), z.email('فرمت ایمیل معتبر نیست.')]).nullish(),
  gender: z.enum(['male', 'female']).nullish(),
  birthdate: z.iso.datetime('تاریخ تولد معتبر نیست.').nullish(),
  notes: optionalText,
  isVip: z.boolean(),
})

/**
 * Counts only completed visits as visits. With one completed on 1 March, one on 5 May and a
 * cancelled one, totalAppointments is 3, visitCount is 2 and lastVisitDate is the May one; with
 * none completed it is null.
 */
function toCustomer(salon: Salon, customer: StoredCustomer): Customer {
  const { businessId, ...rest } = customer
  const visits = salon.visits.where('customerId', customer.id)
  const completed = visits.filter(({ status }) => status === 'completed')
  // ISO text in the same form as startAt, so comparing strings compares times.
  const now = salon.clock.iso()
  return {
    ...rest,
    visitCount: completed.length,
    lastVisitDate: completed.reduce<string | null>(
      (last, { startAt }) => (last && last > startAt ? last : startAt),
      null,
    ),
    stats: {
      totalAppointments: visits.length,
      completedVisits: completed.length,
      upcoming: visits.filter(({ status, startAt }) => startAt >= now && !['cancelled', 'rejected'].includes(status))
        .length,
    },
  }
}

/** One number, one customer. */
function requireFreePhone(salon: Salon, businessId: string, phone: string | undefined, ownId?: string): void {
  // No phone means nothing to check, as in a change that does not touch it. The same number may
  // exist in another business, and ownId keeps a customer from clashing with herself.
  const others = phone ? salon.customers.where('phone', phone) : []
  if (others.some((other) => other.businessId === businessId && other.id !== ownId)) {
    const message = 'مشتری دیگری با این شماره ثبت شده است.'
    // The message is repeated under fields.phone so that a form can show it beside that input.
    throw new Refusal(409, 'CUSTOMER_PHONE_TAKEN', message, { fields: { phone: [message] } })
  }
}

export const customerEndpoints: readonly Endpoint[] = [
  inBusiness('GET /customers', 'customer.read', ({ salon, business, query }) => {
    const search = query.get('search') ?? ''
    const found = salon.customers
      .where('businessId', business.id)
      .filter(({ name, phone }) => [name, phone].some((text) => matchesSearchText(text ?? '', search)))
      .sort((a, b) => (a.createdAt < b.createdAt ? 1 : -1))
    return page(found, query, (customer) => toCustomer(salon, customer))
  }),

  inBusiness('POST /customers', 'customer.create', ({ salon, business, read }) => {
    const body = read(customerSchema.partial({ isVip: true }))
    requireFreePhone(salon, business.id, body.phone)
    // Spread last when stored, so the body can never set these keys; the isVip default comes first
    // so that the body can replace it.
    const own = { id: newId(), businessId: business.id, createdAt: salon.clock.iso() }
    return created(toCustomer(salon, salon.customers.put({ isVip: false, ...body, ...own })))
  }),

  // The mark at its start tells spreadsheets that the letters are Persian.
  inBusiness('GET /customers/import/template', 'customer.create', () => {
    return new Response('\ufeffنام,شماره موبایل\r\n', { headers: { 'content-type': 'text/csv; charset=utf-8' } })
  }),

  inBusiness('GET /customers/:id', 'customer.read', ({ salon, find }) => toCustomer(salon, find(salon.customers))),

  inBusiness('PATCH /customers/:id', 'customer.update', ({ salon, business, find, read }) => {
    const customer = find(salon.customers)
    const changes = read(customerSchema.partial())
    // Has to run before the put, while a refusal still leaves the customer unchanged.
    requireFreePhone(salon, business.id, changes.phone, customer.id)
    return toCustomer(salon, salon.customers.put({ ...customer, ...changes }))
  }),

  inBusiness('DELETE /customers/:id', 'customer.delete', ({ salon, find }) => {
    const customer = find(salon.customers)
    // Collected before anything is deleted, because the announcement below passes on the removed
    // records, which can no longer be looked up by then.
    const visits = salon.visits.where('customerId', customer.id)
    salon.customers.delete(customer.id)
    for (const { id } of visits) salon.visits.delete(id)
    salon.tell('customerRemoved', { customer, visits })
  }),
]
