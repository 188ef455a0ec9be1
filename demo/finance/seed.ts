/*
 * Builds the invoices, payments and transfers that belong to the seeded visits, plus invoices of
 * walk-in customers. seedInvoices fixes the order: the desk's settings come first, because
 * askForTransfer refuses without an active card, and the transfers pick their visits before
 * billPastVisits bills the rest at random. A visit counts as billed as soon as an invoice names
 * it, which keeps the steps from billing one twice. Times are counted back from the plan's now or
 * from a visit's own, and the random draws share one source, so an added draw shifts those after
 * it.
 */
import type { SeedPlan } from '../area'
import { DAY_MS, HOUR_MS, startOfTehranDay, toIso } from '../clock'
import type { Records, StoredCustomer, StoredVisit } from '../salon'
import { MAIN, SECOND } from '../seed/businesses'
import type { Random } from '../seed/random'
import { accounts, fixedWages, invoices, payments, type StoredInvoice, settings } from './entries'
import { finalOf, shareOf, subtotalOf } from './figures'
import { askForTransfer, confirmTransfer, declareTransfer } from './requests'
import { FIRST_RULES } from './settings'
import { cancelInvoice, closeInvoice, draftVisitInvoice } from './visit-invoices'

export type Plan = SeedPlan & { random: Random }

const DAYS_BEHIND = 62

function addDesk(records: Records): void {
  // FIRST_RULES marks the card as active, without which no transfer could be asked for below.
  settings(records).put({
    id: MAIN,
    cardNumber: '6037990000001234',
    accountHolderName: 'نگار رستمی',
    defaultDepositBaseRials: 1_000_000,
    ...FIRST_RULES,
  })
  const own = { businessId: MAIN, isActive: true }
  accounts(records).put({ ...own, id: 'account-desk', kind: 'cash', displayName: 'صندوق پذیرش' })
  accounts(records).put({ ...own, id: 'account-safe', kind: 'cash', displayName: 'گاوصندوق' })
  accounts(records).put({ ...own, id: 'account-terminal', kind: 'card_terminal', displayName: 'کارت‌خوان پذیرش' })
  accounts(records).put({
    ...own,
    id: 'account-old',
    kind: 'card_terminal',
    displayName: 'کارت‌خوان قدیمی',
    isActive: false,
  })
  // More than her cheapest services cost, so closing their invoices needs an approval.
  fixedWages(records).put({ id: 'member-parisa', rials: 2_000_000 })
}

/**
 * Pays an invoice at the moment it was created. The payment's id comes from the invoice's, so
 * there is room for one such payment each, and a second call would replace the first. Accounts are
 * seeded for the main salon alone, so elsewhere the payment names none.
 */
function payAtDesk(records: Records, invoice: StoredInvoice, amountRials: number, isCash = true): void {
  const account = isCash ? 'account-desk' : 'account-terminal'
  payments(records).put({
    id: `payment-${invoice.id}`,
    businessId: invoice.businessId,
    invoiceId: invoice.id,
    kind: 'settlement',
    method: isCash ? 'cash' : 'card_terminal',
    amountRials,
    occurredAt: invoice.createdAt,
    accountId: invoice.businessId === MAIN ? account : null,
    requestId: null,
    reversedAt: null,
  })
}

/** The visits of the last two months that have no invoice yet, oldest first. Today's are left for the user. */
export function listUnbilled(records: Records, now: number, status: StoredVisit['status'], businessId = MAIN) {
  const today = startOfTehranDay(now)
  const [from, to] = [toIso(today - DAYS_BEHIND * DAY_MS), toIso(today)]
  // Invoices in any state count, cancelled ones too, so a visit whose invoice was voided isn't
  // offered again.
  const billed = new Set(
    invoices(records)
      .all()
      .map(({ appointmentId }) => appointmentId),
  )
  // Visits still to come must start more than two days after today's midnight. The other statuses
  // are taken from the 62 days before today, with both ends left out.
  const isAhead = status === 'confirmed' || status === 'scheduled'
  return records.visits
    .where('businessId', businessId)
    .filter((visit) => visit.status === status && !billed.has(visit.id))
    .filter(({ startAt }) => (isAhead ? startAt > toIso(today + 2 * DAY_MS) : startAt > from && startAt < to))
}

/**
 * With the default id, billing a visit again would write over its first invoice. Callers that pass
 * an id must keep it unique.
 */
export const billVisit = (records: Records, visit: StoredVisit, at: number, id = `invoice-${visit.id}`) =>
  invoices(records).put(draftVisitInvoice(records, visit, toIso(at), id))

/** Most are paid and closed; some wait for the closing, some for their money. */
function billPastVisits(records: Records, { now, random }: Plan, businessId: string): void {
  for (const visit of listUnbilled(records, now, 'completed', businessId)) {
    const at = Date.parse(visit.endAt)
    // About three in ten of the finished visits get an invoice here. The rest stay unbilled.
    if (at > now || !random.chance(0.3)) continue
    const draft = billVisit(records, visit, at)
    // One in seven or so gets a tenth off its subtotal.
    const discountRials = random.chance(0.15) ? shareOf(subtotalOf(draft), 10, 100) : 0
    const invoice = invoices(records).put({ ...draft, discountRials })
    // One draw decides how far the invoice gets: below 0.03 nothing is paid, below 0.06 half is,
    // up to 0.1 it is paid in full but left open, and above that it is closed. closeInvoice
    // doesn't check the balance, so the limit for closing must stay above the one for half
    // payments.
    const luck = random.next()
    if (luck < 0.03) continue
    payAtDesk(records, invoice, finalOf(invoice) / (luck < 0.06 ? 2 : 1), random.chance(0.3))
    if (luck > 0.1) closeInvoice(records, invoice, visit.endAt)
  }
}

function addWalkIns(records: Records, { now, random }: Plan): void {
  // Leaves out services without a price or with a price of 0, and those of ten million rials or
  // more.
  const services = records.services.where('businessId', MAIN).filter(({ price }) => price && price < 10_000_000)
  const customers = records.customers.where('businessId', MAIN)
  // Adds an invoice of one line with no visit and no member behind it, so it can't be closed at
  // the desk and earns nobody anything. A final one is recognized at once, there being no visit
  // whose completion it could wait for.
  const add = (
    id: string,
    daysAgo: number,
    customer: StoredCustomer | undefined,
    state: 'draft' | 'final' | 'void',
  ) => {
    const { id: serviceId = '', name = '', price } = random.pick(services) ?? {}
    const at = toIso(startOfTehranDay(now) - daysAgo * DAY_MS + random.between(10, 19) * HOUR_MS)
    return invoices(records).put({
      id,
      businessId: MAIN,
      appointmentId: null,
      customerId: customer?.id ?? null,
      customerName: customer?.name ?? null,
      createdAt: at,
      lines: [{ id: `${id}-1`, serviceId, serviceName: name, personnelId: null, quantity: 1, unitRials: price ?? 0 }],
      discountRials: 0,
      recognizedAt: state === 'final' ? at : null,
      closedAt: null,
      cancellation: state === 'void' ? { state: 'cancelled', at } : null,
    })
  }
  // Walks from 62 days ago towards today in steps of two to five days, and stops before yesterday.
  // The number of days falls with each step, so the ids made from it don't repeat.
  for (let daysAgo = DAYS_BEHIND; daysAgo > 1; daysAgo -= random.between(2, 5)) {
    const customer = random.chance(0.5) ? random.pick(customers) : undefined
    const invoice = add(`invoice-walk-in-${daysAgo}`, daysAgo, customer, 'final')
    payAtDesk(records, invoice, finalOf(invoice), random.chance(0.5))
  }
  add('invoice-voided', 12, undefined, 'void')
  add('invoice-guest', 1, undefined, 'draft')
  add('invoice-draft', 2, random.pick(customers), 'draft')
  // Five rials over a whole toman, so this invoice's balance can't be shown in tomans without a
  // remainder.
  payAtDesk(records, add('invoice-odd', 3, random.pick(customers), 'final'), 500_005)
  const overpaid = add('invoice-overpaid', 6, random.pick(customers), 'final')
  payAtDesk(records, overpaid, finalOf(overpaid) + 500_000)
  // Makes up the odd one's five rials, or the salon's totals would all be shown in rials.
  payAtDesk(records, add('invoice-odd-too', 3, random.pick(customers), 'final'), 499_995)
  // Final but without any payment, so the full amount stays due. The last two are older than
  // anything else seeded here.
  for (const daysAgo of [20, 45, 75, 110]) add(`invoice-unpaid-${daysAgo}`, daysAgo, random.pick(customers), 'final')
}

/** An invoice with a transfer that the customer has declared, an hour after she was asked for it. */
export function billWithTransfer(
  records: Records,
  visit: StoredVisit,
  kind: 'deposit' | 'settlement',
  askedAt: number,
  name: string,
) {
  // Invoice and request share the name in their ids, so each call needs its own. askForTransfer
  // throws when nothing is open, which a visit of price 0 would bring about.
  const invoice = billVisit(records, visit, askedAt, `invoice-${name}`)
  const asked = askForTransfer(records, invoice, kind, askedAt, `request-${name}`)
  return { invoice, request: declareTransfer(records, asked, toIso(askedAt + HOUR_MS)) }
}

function addTransfers(records: Records, { now }: Plan): void {
  // The deposit is declared one hour after it was asked for and confirmed after two. Confirming
  // writes a payment and the request but not the invoice, so the invoice returned here is still up
  // to date.
  const withDeposit = (visit: StoredVisit, askedAt: number, name: string) => {
    const { invoice, request } = billWithTransfer(records, visit, 'deposit', askedAt, name)
    confirmTransfer(records, request, toIso(askedAt + 2 * HOUR_MS))
    return invoice
  }
  // The first confirmed visit has its deposit paid. The next two were asked 3 and 4 hours ago and
  // declared an hour later, so they still wait for a review.
  const [secured, ...ahead] = listUnbilled(records, now, 'confirmed')
  if (secured) withDeposit(secured, now - 30 * HOUR_MS, 'deposit')
  for (const [index, visit] of ahead.slice(0, 2).entries()) {
    billWithTransfer(records, visit, 'deposit', now - (3 + index) * HOUR_MS, `declared-deposit-${index + 1}`)
  }
  // Taken now, because billPastVisits might otherwise bill this visit first.
  const done = listUnbilled(records, now, 'completed').at(-1)
  if (done) billWithTransfer(records, done, 'settlement', now - 2 * HOUR_MS, 'declared-settlement')

  const cancelled = listUnbilled(records, now, 'cancelled')
  // Each visit was asked for a deposit two days before its start and cancelled one day later, 22
  // hours after the deposit was confirmed.
  for (const state of ['pending_financial_settlement', 'deposit_kept', 'deposit_refunded', 'cancelled'] as const) {
    const visit = cancelled.pop()
    if (!visit) return
    const askedAt = Date.parse(visit.startAt) - 2 * DAY_MS
    const at = toIso(askedAt + DAY_MS)
    // Without a deposit cancelInvoice arrives at this state by itself. The other three are written
    // directly, since the salon's policy would give them all the same one.
    if (state === 'cancelled') cancelInvoice(records, billVisit(records, visit, askedAt), at)
    else invoices(records).put({ ...withDeposit(visit, askedAt, state), cancellation: { state, at } })
  }
}

export function seedInvoices(records: Records, plan: Plan): void {
  addDesk(records)
  addTransfers(records, plan)
  billPastVisits(records, plan, MAIN)
  billPastVisits(records, plan, SECOND)
  addWalkIns(records, plan)
}
