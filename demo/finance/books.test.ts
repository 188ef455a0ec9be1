/*
 * Drives the app's own finance calls against an in-memory demo salon and checks that the books
 * agree with themselves. Before each test a new salon is started, the owner logs in, and the
 * client's adapter is replaced by one that hands requests to the demo app and can lose or refuse
 * writes on demand. One long random run sends operations over that line and compares tables, lists
 * and reports after each. The tests after it fix single rules with chosen records: keys, rounding,
 * no-shows, removed customers, refusals, lapsed claims and report windows.
 */
import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import * as calls from '@/finance/data/calls'
import { financeDeskApi } from '@/finance/data/desk'
import { toFinanceFailure } from '@/finance/data/failure'
import { PAYMENT_REVIEW_STATUSES } from '@/finance/data/records'
import { isWalkInDraft } from '@/finance/invoices/invoice-rules'
import type { FinanceReportKind } from '@/finance/reporting/report-kinds'
import { parseEarningsReport, parseFinanceReportView } from '@/finance/reporting/report-records'
import { apiClient } from '@/session/api-client'
import {
  appointmentsApi,
  customersApi,
  personnelApi,
  salonCustomerPaymentsApi,
  salonFinanceApi,
  servicesApi,
} from '@/session/operations'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { owner, specialist } from '../accounts'
import { createDemoApp } from '../app'
import { DAY_MS, toIso } from '../clock'
import type { Salon } from '../salon'
import { Salons } from '../salons'
import { MAIN, SECOND } from '../seed/businesses'
import { Random } from '../seed/random'
import { earnings, expenses, invoices, payments, payouts, reconciliations, requests } from './entries'
import { isActionable, requestedOf, splitLines, sumOf } from './figures'
import { expireRequests } from './requests'

vi.mock('@/ui/toasts/toast', () => ({ toast: { error: vi.fn() } }))

// The app's own calls against the salon's books, over a line that fails when it is told to.

const NOW = Date.parse('2026-05-10T06:30:00Z')
/**
 * Reaches years to both sides of `NOW`, so that totals by window can be set against totals of
 * whole tables.
 */
const EVER = { from: '2020-01-01T00:00:00.000Z', to: '2030-01-01T00:00:00.000Z' }

/**
 * `lost before` never reaches the books, `lost after` is carried out but its answer is dropped,
 * and `turned away` gets a 429 without reaching them. To the caller the two losses look the same.
 */
type Mishap = 'lost before' | 'lost after' | 'turned away'

let salon: Salon
let app: ReturnType<typeof createDemoApp>
/** What happens to the next writes, one each. */
let mishaps: Mishap[]

// The login goes straight to the app, because the adapter below needs its token. Salon and mishaps
// are replaced here, so no test sees another's books or leftover failures.
beforeEach(async () => {
  const salons = new Salons()
  app = createDemoApp(salons)
  salon = salons.start('books', 'usual', NOW)
  // Outlasts the jump of four days that one test makes with the clock while it keeps using this
  // token.
  salon.accessTokenLife = 30 * DAY_MS
  mishaps = []
  const headers = { 'x-demo-salon': salon.name, 'content-type': 'application/json' }
  const body = JSON.stringify({ identifier: owner.phone, password: owner.password })
  const { data } = await (await app.request('/v1/auth/password/login', { method: 'POST', headers, body })).json()

  const ask = (config: InternalAxiosRequestConfig) =>
    app.request(apiClient.instance.getUri(config), {
      method: config.method?.toUpperCase(),
      headers: { ...config.headers.toJSON(true), ...headers, authorization: `Bearer ${data.accessToken}` },
      body: config.data,
    })
  apiClient.instance.defaults.adapter = async (config) => {
    // Reads pass untouched and use up no mishap, so the checks between two writes can't consume
    // what was planned for a write.
    const mishap = config.method === 'get' ? undefined : mishaps.shift()
    // For `lost before` the 429 is a mere filler: the next line throws before anyone looks at it.
    // Only `lost after` and a sound line get as far as the app.
    const answer = mishap && mishap !== 'lost after' ? Response.json({}, { status: 429 }) : await ask(config)
    if (mishap && mishap !== 'turned away') throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config)
    // The body stays raw text, since axios parses it after the adapter has returned.
    const data = await (config.responseType === 'blob' ? answer.blob() : answer.text())
    const response = { status: answer.status, statusText: '', data, headers: {}, config }
    // Axios leaves the judging of the status to its adapter, so this one has to throw for a
    // refusal itself. The response goes along, as the error code is read from it.
    if (answer.ok) return response
    throw new AxiosError('Refused', AxiosError.ERR_BAD_REQUEST, config, null, response)
  }
})

/**
 * A snapshot to compare before and after a write. Reversed payments weigh nothing, so a reversal
 * shows as a fall in `receivedRials` although the payment's row remains.
 */
const count = () => ({
  invoices: invoices(salon).all().length,
  receivedRials: sumOf(payments(salon).all(), ({ amountRials, reversedAt }) => (reversedAt ? 0 : amountRials)),
  requests: requests(salon).all().length,
  earnings: earnings(salon).all().length,
  reconciliations: reconciliations(salon).all().length,
  payouts: payouts(salon).all().length,
  spentRials: sumOf(expenses(salon).all(), ({ amountRials }) => amountRials),
})

/**
 * The random draws are made while a step is built, not inside `send`, so that sending again
 * repeats the same body. Without `adds`, none of the counts may move.
 */
interface Step {
  send: () => Promise<unknown>
  /** What it adds to the books when it is carried out, however often it is sent. */
  adds?: Partial<ReturnType<typeof count>>
}

const isOpenVisit = (invoice: LedgerInvoice) => Boolean(invoice.appointmentId) && invoice.documentStatus === 'draft'

/** Each picks its subject among the invoices as the desk lists them; some picks are there to be refused. */
const STEPS: Record<string, (random: Random, listed: LedgerInvoice[]) => Step | undefined> = {
  // Half of the walk-ins have no customer. A third of the discounts are 333,333 rials, which does
  // not divide evenly and so puts the rounding to work.
  walkIn(random) {
    const customerId = random.chance(0.5) ? `toranj-customer-${random.between(1, 5)}` : undefined
    const lines = [{ serviceId: 'toranj-haircut', quantity: random.between(1, 2), agreedUnitRials: 4_500_000 }]
    const body = { customerId, discountRials: random.pick([0, 0, 333_333]), lines }
    return { send: () => financeDeskApi.createWalkIn(MAIN, body), adds: { invoices: 1 } }
  },
  receipt(random, listed) {
    const invoice = random.pick(listed.filter(({ openRials }) => openRials > 0))
    if (!invoice) return
    // Full payment is twice as likely as the others. The last choice overpays by 70 rials, and the
    // whole amount still counts as received: the excess becomes credit.
    const amountRials = random.pick([invoice.openRials, invoice.openRials, 100_000, invoice.openRials + 70])
    const receipt = { invoiceId: invoice.id, amountRials, method: 'cash' } as const
    return { send: () => financeDeskApi.recordReceipt(MAIN, receipt), adds: { receivedRials: amountRials } }
  },
  finalize(random, listed) {
    const invoice = random.pick(listed.filter(isWalkInDraft))
    return invoice && { send: () => financeDeskApi.finalize(MAIN, invoice.id) }
  },
  billVisit(random, listed) {
    const billed = new Set(listed.map(({ appointmentId }) => appointmentId))
    // Visits of whatever status qualify, so some of these are refused. Those already billed are
    // left out, because billing again returns the same invoice and would add none.
    const visit = random.pick(salon.visits.where('businessId', MAIN).filter(({ id }) => !billed.has(id)))
    return visit && { send: () => calls.createVisitInvoice(MAIN, visit.id), adds: { invoices: 1 } }
  },
  discount(random, listed) {
    const visitId = random.pick(listed.filter(isOpenVisit))?.appointmentId
    const body = random.pick([{ discountBps: 1500 }, { discountAmountRials: 100_001 }])
    return visitId ? { send: () => calls.updateInvoiceDiscount(MAIN, visitId, body) } : undefined
  },
  askForTransfer(random, listed) {
    const visitId = random.pick(listed.filter(isOpenVisit))?.appointmentId
    // A repeated request gives back the open one instead of a second, which would make the
    // `requests: 1` below wrong.
    if (!visitId || requests(salon).where('appointmentId', visitId).length > 0) return
    const kind = random.pick(['deposit', 'settlement'] as const)
    return { send: () => calls.createPaymentRequest(MAIN, visitId, kind), adds: { requests: 1 } }
  },
  close(random, listed) {
    const paid = listed.filter((invoice) => isOpenVisit(invoice) && invoice.openRials === 0)
    const invoice = invoices(salon).get(random.pick(paid)?.id ?? '')
    // The approval is sent along from the start, so a fixed wage above its line is no ground for
    // refusal in the random run.
    const body = { approveFixedEarningOverflow: true, fixedOverflowReason: 'طبق توافق' } as const
    return (
      invoice && {
        send: () => calls.closeVisitInvoice(MAIN, invoice.id, body),
        adds: { earnings: invoice.lines.length },
      }
    )
  },
  // Neither choice may change a count: even after a refund is decided, the payment still stands
  // among those received.
  decideOnDeposit(random, listed) {
    const visitId = listed.find(({ status }) => status === 'pending_financial_settlement')?.appointmentId
    const action = random.pick(['KEEP_DEPOSIT', 'REFUND_DEPOSIT'] as const)
    return visitId ? { send: () => calls.settleCancelledDeposit(MAIN, visitId, action) } : undefined
  },
  confirm(random) {
    const request = random.pick(requests(salon).all().filter(isActionable))
    if (!request) return
    const matches = random.chance(0.7)
    // The reviewer's figure is checked against `requestedOf`, but what gets booked is `baseRials`.
    // In about three of ten cases the figure is 10 rials too high, and then no money may be
    // booked.
    const body = { verifiedAmountRials: requestedOf(request) + (matches ? 0 : 10) }
    return {
      send: () => calls.confirmPaymentRequest(MAIN, request.id, body),
      adds: { receivedRials: matches ? request.baseRials : 0 },
    }
  },
  reject(random) {
    const request = random.pick(requests(salon).all().filter(isActionable))
    if (!request) return
    const isRejected = () => requests(salon).get(request.id)?.status === 'rejected'
    // It has no key: after a lost answer the reviewer sees by the status whether to send it again.
    const send = async () => isRejected() || calls.rejectPaymentRequest(MAIN, request.id, 'در حساب نیست')
    // Only a claim that the customer had declared leaves something to reconcile. The status is
    // read anew at each attempt, so after a lost answer `send` ends without a second rejection.
    return { send, adds: { reconciliations: request.declaredAt ? 1 : 0 } }
  },
  reverse(random) {
    const request = random.pick(requests(salon).where('status', 'confirmed'))
    return (
      request && {
        send: () => calls.reversePaymentRequest(MAIN, request.id, 'اشتباه'),
        adds: { receivedRials: -request.baseRials },
      }
    )
  },
  payOut(random) {
    const personnelId = random.pick(earnings(salon).where('businessId', MAIN))?.personnelId ?? ''
    // The largest amount is there to exceed what a member has earned. A failed payout is still a
    // row in the table, hence `payouts: 1` for both statuses, but it pays nobody.
    const amountRials = random.pick([333_330, 1_500_000, 9_000_000_000]) ?? 0
    const payout = { amountRials, status: random.chance(0.8) ? 'confirmed' : 'failed' } as const
    return { send: () => calls.createStaffPayout(MAIN, personnelId, payout), adds: { payouts: 1 } }
  },
  spend(random) {
    const expense = { category: 'پذیرایی', amountRials: random.between(1, 3) * 250_000, occurredAt: salon.clock.iso() }
    return { send: () => financeDeskApi.recordExpense(MAIN, expense), adds: { spentRials: expense.amountRials } }
  },
}

/** As the user does: the same again for as long as nobody knows. True when it was carried out. */
async function sendUntilKnown({ send }: Step): Promise<boolean> {
  // The repetition ends because each attempt takes a mishap off the list, and a plan holds two at
  // most. A refusal with a known outcome gives false.
  try {
    await send()
    return true
  } catch (error) {
    if (!toFinanceFailure(error).unknown) return false
    // A fault in the code or a 5xx must fail the test here. Taken for a bad line, it would be sent
    // again without end. An error without a response counts as status 0.
    expect(error).toBeInstanceOf(AxiosError)
    expect(Object(error).response?.status ?? 0).toBeLessThan(500)
    return sendUntilKnown({ send })
  }
}

const readReport = async (kind: FinanceReportKind, window = EVER) =>
  parseFinanceReportView(await calls.getFinanceReportV2(MAIN, kind, window), kind)

/**
 * Follows the pages to the last one: a total of the first page alone would fall short as soon as
 * the run has filled a second.
 */
async function sumMovements(kind: string, page = 1): Promise<number> {
  const { items, hasMore } = await financeDeskApi.movements(MAIN, EVER, page, kind)
  return sumOf(items, ({ amountRials }) => amountRials) + (hasMore ? await sumMovements(kind, page + 1) : 0)
}

/** Gives what all members were paid. */
async function expectEarningsToAddUp(): Promise<number> {
  const members = parseEarningsReport(await calls.getEarningsReport(MAIN, EVER.from, EVER.to))?.items ?? []
  for (const { personnelId, earningRials, paidRials } of members) {
    const rows = await calls.listPersonnelEarnings(MAIN, personnelId)
    // A missing amount turns the total into NaN and fails the comparison, where a default of 0
    // could hide it.
    const total = (amount: 'earning' | 'paid' | 'unpaid') => sumOf(rows, (row) => row[amount]?.rials ?? Number.NaN)
    // Failed payouts are left out, as they settle no earnings.
    const handedOver = payouts(salon)
      .where('personnelId', personnelId)
      .filter(({ status }) => status === 'confirmed')
    // Two equations in one: the member's rows add up to the report's earnings, and so do their
    // paid and unpaid parts together.
    expect([total('earning'), total('paid') + total('unpaid')]).toEqual([earningRials, earningRials])
    expect([total('paid'), sumOf(handedOver, ({ amountRials }) => amountRials)]).toEqual([paidRials, paidRials])
    // Newest first, so the paid rows come last.
    expect(rows.map(({ status }) => `${status} `).join('')).toMatch(/^(unpaid )*(partially_paid )?(paid )*$/)
  }
  return sumOf(members, ({ paidRials }) => paidRials ?? 0)
}

/**
 * Compares the desk's list with the stored payments, the reports and one customer's summary. It
 * hands back the list so that the next step picks from current invoices, and it draws from the
 * shared `random`, so an added or dropped call changes the rest of the run.
 */
async function expectBooksToAddUp(random: Random): Promise<LedgerInvoice[]> {
  const { items } = await financeDeskApi.invoices(MAIN)
  const paidOn = ({ id }: LedgerInvoice) =>
    sumOf(payments(salon).where('invoiceId', id), ({ amountRials, reversedAt }) => (reversedAt ? 0 : amountRials))
  // What was paid beyond the price. At a price of 4,500,000, a payment of 4,500,070 with nothing
  // open gives 70, while 1,000,000 paid and 3,500,000 open gives 0.
  const excessOn = (invoice: LedgerInvoice) => paidOn(invoice) + invoice.openRials - invoice.finalServiceRials
  // The product is zero only if one side is: an invoice can't have an open balance and a credit at
  // once. One that is voided owes nothing, whatever was paid on it.
  const isSound = (one: LedgerInvoice) =>
    one.documentStatus === 'voided'
      ? one.openRials === 0
      : one.openRials >= 0 && excessOn(one) >= 0 && excessOn(one) * one.openRials === 0
  expect(items.filter((invoice) => !isSound(invoice))).toEqual([])

  const incomeOf = (invoice: LedgerInvoice) => {
    // Comes first, because a kept deposit belongs to a voided invoice, which the rule below would
    // count by its visit and not by the money kept.
    if (invoice.status === 'deposit_kept') return paidOn(invoice)
    const isDone = salon.visits.get(invoice.appointmentId ?? '')?.status === 'completed'
    // Income arises when the work is done or the invoice is finalized, not when money comes in. A
    // draft for a completed visit counts in full, a deposit for a coming one not yet.
    return isDone || invoice.documentStatus === 'finalized' ? invoice.finalServiceRials : 0
  }
  const { incomeRials, expenseRials } = await financeDeskApi.summary(MAIN, EVER)
  expect([incomeRials, expenseRials]).toEqual([sumOf(items, incomeOf), count().spentRials])
  expect(await sumMovements('expense')).toBe(expenseRials)
  // Payouts raise the journal's total rather than lower it, so the members' money is added to the
  // income.
  expect(await sumMovements('journal')).toBe(incomeRials + (await expectEarningsToAddUp()))
  // Goes over the voided invoices too: money that was taken stays collected.
  expect((await calls.getCollectionReport(MAIN, EVER.from, EVER.to))?.confirmedBaseRials).toBe(sumOf(items, paidOn))
  // Receivables hold what has been earned and not yet paid. The open balance of a visit that is
  // still to come is left out.
  const earned = items.filter((invoice) => invoice.documentStatus !== 'voided' && incomeOf(invoice) > 0)
  expect(sumOf((await readReport('receivables')).rows, ({ openRials }) => Number(openRials))).toBe(
    sumOf(earned, ({ openRials }) => openRials),
  )

  // Guests have no customer and drop out through the empty array. Taking from the first ten
  // invoices favours those at the head of the list.
  const customerId =
    random.pick(items.slice(0, 10).flatMap((invoice) => invoice.customerId ?? [])) ?? 'toranj-customer-1'
  const hers = items.filter((invoice) => invoice.customerId === customerId)
  // Collected money is summed over all her invoices, but open balance and credit only over those
  // that are not voided.
  const standing = hers.filter(({ documentStatus }) => documentStatus !== 'voided')
  const { meta } = await salonCustomerPaymentsApi.listSalonCustomerPayments({ businessId: MAIN, customerId })
  expect(meta.summary).toEqual({
    confirmedCollectedBaseRials: sumOf(hers, paidOn),
    openInvoiceRials: sumOf(standing, ({ openRials }) => openRials),
    creditBalanceRials: sumOf(standing, excessOn),
  })
  return items
}

test('whatever the line does, the books add up and hold each operation once', { timeout: 120_000 }, async () => {
  // The fixed seed makes each run play the same steps, so a failure can be repeated by its step
  // number.
  const random = new Random(26)
  const carriedOut = new Set<string>()
  let listed = await expectBooksToAddUp(random)
  // The header has no increment, because a step that finds no subject must not count towards the
  // 200.
  for (let played = 0; played < 200; ) {
    const name = random.pick(Object.keys(STEPS)) ?? ''
    const step = STEPS[name]?.(random, listed)
    if (!step) continue
    played += 1
    // A write without a key is not repeated under one, so nothing ties a 429 to its first attempt.
    const isKeyed = !['billVisit', 'discount', 'askForTransfer', 'reject'].includes(name)
    const lost = random.pick(['lost before', 'lost after'] as const)
    // The plans are: no trouble, one loss, two losses, or a loss followed by a 429. With `lost
    // after` twice, the first attempt is carried out, the second is recognised, and the third
    // brings the answer: the books must still hold one entry.
    mishaps = random.pick<Mishap[]>([[], [lost], [lost, 'lost after'], isKeyed ? [lost, 'turned away'] : []])
    const expected = count()
    // After a refusal `expected` stays as it was, so a refused write must leave the counts
    // untouched.
    if (await sendUntilKnown(step)) {
      carriedOut.add(name)
      for (const [what, more] of Object.entries(step.adds ?? {}))
        Reflect.set(expected, what, Reflect.get(expected, what) + more)
    }
    expect(count(), `${name}, step ${played}`).toEqual(expected)
    listed = await expectBooksToAddUp(random)
  }
  // Each kind of step has to succeed at least once. Otherwise the run could pass while some
  // operation was refused from start to end.
  expect([...carriedOut].sort()).toEqual(Object.keys(STEPS).sort())
})

const visitOf = (invoiceId: string) => invoices(salon).get(invoiceId)?.appointmentId ?? ''

/**
 * A write that goes through gives `done`, so a missing refusal shows up as a plain mismatch of two
 * words.
 */
const codeOf = (write: Promise<unknown>) => write.then(() => 'done').catch((error) => toFinanceFailure(error).code)

// Uses the generated client directly, because here the test has to choose the key itself or leave
// it out.
test('a key stands for one body, and money moves only under a key', async () => {
  const send = (quantity: number, headers: Record<string, string>) => {
    const lines = [{ serviceId: 'toranj-haircut', quantity, agreedUnitRials: 4_500_000 }]
    return salonFinanceApi.createSalonFinanceWalkInInvoice(
      { businessId: MAIN },
      { discountRials: 0, lines },
      { headers },
    )
  }
  const key = { 'Idempotency-Key': 'one' }
  // The second answer must equal the first, id included, which a newly made invoice could not do.
  expect(await send(1, key)).toEqual(await send(1, key))
  expect(await codeOf(send(2, key))).toBe('SALON_FINANCE_IDEMPOTENCY_CONFLICT')
  expect(await codeOf(send(1, {}))).toBe('SALON_FINANCE_IDEMPOTENCY_KEY_REQUIRED')
})

test('a visit is closed once it is paid, and a fixed wage above its line needs the approval', async () => {
  // Needs a completed visit that has no invoice yet and whose first item is done by the member
  // with the fixed wage.
  const visit = salon.visits
    .where('status', 'completed')
    .find(
      ({ id, items }) => items[0]?.personnelId === 'member-parisa' && !invoices(salon).where('appointmentId', id)[0],
    )
  const visitId = visit?.id ?? ''
  const { id } = await calls.createVisitInvoice(MAIN, visitId)
  expect((await calls.createVisitInvoice(MAIN, visitId)).id).toBe(id)
  // Nine tenths off bring the line below the fixed wage, which sets up the overflow refused
  // further down.
  const amountRials = (await calls.updateInvoiceDiscount(MAIN, visitId, { discountBps: 9000 }))?.remaining?.rials ?? 0
  const request = await calls.createPaymentRequest(MAIN, visitId, 'settlement')
  expect(await calls.createPaymentRequest(MAIN, visitId, 'settlement')).toEqual(request)
  expect(await codeOf(calls.closeVisitInvoice(MAIN, id, {}))).toBe('SALON_FINANCE_BALANCE_OPEN')

  // What is taken on top is the customer's credit.
  const receipt = { invoiceId: id, amountRials: amountRials + 70, method: 'card_terminal' } as const
  expect(await financeDeskApi.recordReceipt(MAIN, receipt)).toMatchObject({ creditRials: 70 })
  // The receipt has covered the balance, so the transfer that was asked for is cancelled and can't
  // be paid on top.
  expect(await calls.listPaymentInstructions(MAIN, visitId)).toMatchObject([{ status: 'cancelled' }])
  expect(await codeOf(calls.closeVisitInvoice(MAIN, id, {}))).toBe('SALON_FINANCE_FIXED_EARNING_OVERFLOW')
  const closed = await calls.closeVisitInvoice(MAIN, id, {
    approveFixedEarningOverflow: true,
    fixedOverflowReason: 'هدیه',
  })
  // Earnings and the salon's share make up exactly what was billed. A wage above its line
  // therefore comes out of the salon's share, and the credit of 70 rials is no part of either.
  expect(sumOf(closed?.lines ?? [], (line) => line.earning?.rials ?? 0) + (closed?.salonShare?.rials ?? 0)).toBe(
    amountRials,
  )
})

// Each part is cut down to ten rials, one toman, and the last line takes the rest. Of 333,333 the
// first line's share is 263,157.6, so it gets 263,150 and the second 70,183. Earnings are 40% of
// what remains, cut the same way: 4,236,850 gives 1,694,740. In the gift, cutting 1005 to 1000
// would push 2010 onto a line of 2005, so each line is given away at its exact price.
test.each([
  ['a round one', [4_500_000, 1_200_000], 1_000_000, [789_470, 210_530], [1_484_210, 395_780]],
  ['an odd one', [4_500_000, 1_200_000], 333_333, [263_150, 70_183], [1_694_740, 451_920]],
  ['a gift of odd prices', [1005, 2005], 3010, [1005, 2005], [0, 0]],
])('a discount is split whole, and what is earned is paid in toman: %s', (_, prices, discountRials, parts, earned) => {
  const line = { id: '', serviceId: '', serviceName: '', personnelId: null, quantity: 1 }
  const lines = prices.map((unitRials) => ({ ...line, unitRials }))
  // Any stored invoice will do as a frame, since its lines and discount are replaced. The result
  // is computed only and not stored.
  const [invoice] = invoices(salon).all()
  const split = invoice ? splitLines(salon, { ...invoice, lines, discountRials }) : []
  expect(split.map(({ discount }) => discount)).toEqual(parts)
  expect(split.map(({ earning }) => earning)).toEqual(earned)
})

test('who did not come owes nothing, and the salon keeps her deposit', async () => {
  const before = await financeDeskApi.summary(MAIN, EVER)
  for (const [invoiceId, status] of [
    ['invoice-deposit', 'deposit_kept'],
    ['invoice-declared-deposit-1', 'cancelled'],
  ] as const) {
    const id = visitOf(invoiceId)
    const visit = salon.visits.get(id)
    // Moves the start to a millisecond before now, so that the visit has already begun when it is
    // marked as missed.
    if (visit) salon.visits.put({ ...visit, startAt: toIso(NOW - 1) })
    await appointmentsApi.updateBusinessAppointment({ businessId: MAIN, id }, { status: 'no_show' })
    expect(await financeDeskApi.invoice(MAIN, invoiceId)).toMatchObject({ status, openRials: 0 })
  }
  // Only the deposit that was really received becomes income. The declared one adds nothing.
  expect((await financeDeskApi.summary(MAIN, EVER)).incomeRials).toBe(before.incomeRials + 1_000_000)
  // Whether the money came that she had declared is still to be found out.
  const declared = reconciliations(salon).where('paymentRequestId', 'request-declared-deposit-1')
  // An `outcome` of null marks the question as still open.
  expect(declared).toMatchObject([{ reason: 'other', outcome: null }])
})

test('once a customer is removed, her invoices are closed if they are paid, and cancelled if not', async () => {
  const customerId = 'toranj-customer-1'
  // Paid before it is done.
  await calls.updateInvoiceDiscount(MAIN, visitOf('invoice-deposit'), { discountBps: 10_000 })
  // Gives the invoices that have a customer, and their visits, to one person, so that a single
  // removal meets many combinations of status. Guests' invoices stay without a customer.
  for (const invoice of invoices(salon).where('businessId', MAIN)) {
    const visit = salon.visits.get(invoice.appointmentId ?? '')
    if (invoice.customerId) invoices(salon).put({ ...invoice, customerId })
    if (visit) salon.visits.put({ ...visit, customerId })
  }
  const listHers = async () => (await financeDeskApi.invoices(MAIN)).items.filter((invoice) => invoice.customerId)
  const before = await listHers()
  await customersApi.deleteBusinessCustomer({ businessId: MAIN, id: customerId })
  const after = await listHers()
  const describe = (invoice?: LedgerInvoice) => `${invoice?.documentStatus} ${invoice?.status}`
  // Pairs the two lists by position, which relies on the removal keeping both the invoices and
  // their order. A missing one would show as `undefined undefined`.
  const became = before.map((invoice, index) => `${describe(invoice)} > ${describe(after[index])}`)
  // Paid work that is done ends finalized. Otherwise the invoice is voided, and money already
  // taken on it is kept as a deposit. What was cancelled or refunded before stays as it is.
  expect([...new Set(became)].sort()).toEqual([
    'draft settled > finalized settled',
    'draft settled > voided deposit_kept',
    'draft unpaid > voided cancelled',
    'draft unpaid > voided deposit_kept',
    'finalized settled > finalized settled',
    'finalized unpaid > voided cancelled',
    'finalized unpaid > voided deposit_kept',
    'voided cancelled > voided cancelled',
    'voided deposit_kept > voided deposit_kept',
    'voided deposit_refunded > voided deposit_refunded',
    'voided pending_financial_settlement > voided deposit_kept',
  ])
  await expectEarningsToAddUp()
})

test.each([
  ['after a price rise a visit is billed as it was booked', 4_500_000, 4_500_000],
  ['what was booked without a price is billed at today’s', null, 6_000_000],
])('%s, and the refresh takes today’s', async (_, booked, billed) => {
  const visit = salon.visits
    .where('status', 'completed')
    .filter(({ id }) => !invoices(salon).where('appointmentId', id)[0])
    .find(({ services }) => services.map(({ id }) => id).join() === 'toranj-haircut')
  // The joined ids must equal one service, so the haircut is the visit's only one and its price is
  // the whole subtotal.
  if (!visit) throw new Error('No haircut is left to be billed')
  // The booked price is set before the service's own price rises, so the two differ when the visit
  // is billed.
  salon.visits.put({ ...visit, services: visit.services.map((service) => ({ ...service, price: booked })) })
  await servicesApi.updateBusinessService({ businessId: MAIN, id: 'toranj-haircut' }, { price: 6_000_000 })
  expect((await calls.createVisitInvoice(MAIN, visit.id)).subtotal?.rials).toBe(billed)
  expect((await calls.refreshInvoiceLines(MAIN, visit.id))?.subtotal?.rials).toBe(6_000_000)
})

test('a visit that was done can be billed once its member has left, but none that is still to come', async () => {
  const findVisit = (status: string) =>
    salon.visits
      .where('businessId', MAIN)
      .filter((visit) => visit.status === status && visit.items[0]?.personnelId === 'member-shiva')
      .find(({ id }) => !invoices(salon).where('appointmentId', id)[0])?.id ?? ''
  // The member leaves before either visit is billed, yet the completed one still shows the name on
  // its line.
  await personnelApi.deleteBusinessPersonnel({ businessId: MAIN, id: 'member-shiva' })
  const { lines } = await calls.createVisitInvoice(MAIN, findVisit('completed'))
  expect(lines[0]?.staffDisplayName).toBe(specialist.name)
  expect(await codeOf(calls.createVisitInvoice(MAIN, findVisit('scheduled')))).toBe('SALON_FINANCE_STAFF_MISSING')
})

test('what the books refuse', async () => {
  // Ten rials are enough: the receipt is refused because a declared transfer still waits for its
  // review, not because of its size.
  const beside = { invoiceId: 'invoice-declared-settlement', amountRials: 10, method: 'cash' } as const
  expect(await codeOf(financeDeskApi.finalize(MAIN, 'invoice-guest'))).toBe('SALON_FINANCE_GUEST_UNPAID')
  expect(await codeOf(calls.closeVisitInvoice(MAIN, 'invoice-deposit', {}))).toBe('SALON_FINANCE_VISIT_NOT_COMPLETED')
  expect(await codeOf(financeDeskApi.recordReceipt(MAIN, beside))).toBe('SALON_FINANCE_CLAIM_PENDING')
  // The invoice exists, but in the other business. It is answered as not found, just like an
  // unknown id.
  expect(await codeOf(financeDeskApi.invoice(SECOND, 'invoice-guest'))).toBe('NOT_FOUND')
  expect(await codeOf(calls.settleCancelledDeposit(MAIN, visitOf('invoice-deposit'), 'KEEP_DEPOSIT'))).toBe(
    'SALON_FINANCE_NO_DECISION_PENDING',
  )
})

test('a confirmation stands once the earnings are posted', async () => {
  const request = requests(salon).get('request-declared-settlement')
  const confirm = { verifiedAmountRials: request?.baseRials ?? 0 }
  // The order matters: confirming settles the balance, which closing requires, and closing posts
  // the earnings that then bar the reversal.
  await calls.confirmPaymentRequest(MAIN, 'request-declared-settlement', confirm)
  await calls.closeVisitInvoice(MAIN, 'invoice-declared-settlement', {
    approveFixedEarningOverflow: true,
    fixedOverflowReason: 'هدیه',
  })
  expect(await codeOf(calls.reversePaymentRequest(MAIN, 'request-declared-settlement', 'اشتباه'))).toBe(
    'SALON_FINANCE_EARNINGS_POSTED',
  )
})

test('claims that lapse by the clock are reconciled once, and move no money', async () => {
  const reasons = () =>
    Object.fromEntries(
      reconciliations(salon)
        .all()
        .map((item) => [item.paymentRequestId, item.reason]),
    )
  // Both claims have lapsed by then: the one declared in time was not reviewed, and the open one
  // is declared only after the jump.
  salon.clock.set(NOW + 4 * DAY_MS)
  await app.request('/__demo/finance/declare', {
    method: 'POST',
    headers: { 'x-demo-salon': salon.name, 'content-type': 'application/json' },
    body: JSON.stringify({ appointmentId: requests(salon).get('request-open')?.appointmentId }),
  })
  expect(await calls.listPaymentReviews(MAIN)).toEqual([])
  expect(reasons()).toMatchObject({ 'request-open': 'late_declare', 'request-declared-settlement': 'review_lapsed' })

  const before = count()
  const found = { requestId: 'request-open', outcome: 'money_received_slot_lost', note: 'رسیده بود' } as const
  // The same decision sent again gets the same answer, while a different outcome for a decided
  // claim is refused.
  expect(await financeDeskApi.reconcile(MAIN, found)).toEqual(await financeDeskApi.reconcile(MAIN, found))
  expect(await codeOf(financeDeskApi.reconcile(MAIN, { ...found, outcome: 'money_not_received' }))).toBe(
    'SALON_FINANCE_ALREADY_RECONCILED',
  )
  // Even `money_received_slot_lost` books no payment, and the decision goes into the existing
  // reconciliation instead of adding one.
  expect(count()).toEqual(before)
})

test('a window holds its `until` but not its `to`, and its table starts no formula', async () => {
  const [from, to] = ['2027-01-01T00:00:00.000Z', '2027-01-02T00:00:00.000Z']
  await financeDeskApi.recordExpense(MAIN, { category: '=SUM(A1)', amountRials: 10, occurredAt: from, payee: '@a\nb' })
  await financeDeskApi.recordExpense(MAIN, { category: 'فردا', amountRials: 20, occurredAt: to })
  // The expense at exactly `to` is missing from the chart, which shows that this end is open.
  expect((await readReport('expenses', { from, to })).donut).toEqual([{ name: '=SUM(A1)', y: 10 }])
  const file = await calls.exportFinanceReportV2(MAIN, 'expenses', { from, to })
  const table = Buffer.from(await file.arrayBuffer()).toString()
  // Expects the byte order mark, a header ending in CRLF, and an apostrophe before the equals
  // sign, which makes a spreadsheet show the cell as text.
  expect(table).toMatch(/^\ufeff.*\r\n.*"'=SUM\(A1\)",10/)
  expect(table).toContain(`"'@a`)

  const { occurredAt = '', amountRials } = payments(salon).get('payment-request-deposit') ?? {}
  // With both ends on the payment's own instant the sum still holds it, so the collection report
  // includes its last moment.
  expect((await calls.getCollectionReport(MAIN, occurredAt, occurredAt))?.confirmedBaseRials).toBe(amountRials)
})

test('the seed has open balances of different ages', async () => {
  // The chart has one slice for each age group, so more than one slice means that the debts differ
  // in age.
  expect((await readReport('receivables')).donut?.length).toBeGreaterThan(1)
})

test.each(['2026-03-20T20:31:00Z', '2026-05-15T19:00:00Z', '2026-12-26T15:00:00Z'])(
  'at %s the seed has a request in each status, and two to reconcile',
  (now) => {
    // Starts a separate salon at the given time, because the shared one is tied to `NOW`.
    const seeded = new Salons().start('seed', 'usual', Date.parse(now))
    // Lets the claims that are overdue by this clock lapse first, since the expected statuses and
    // the two reconciliations are those after expiry.
    expireRequests(seeded)
    expect(
      new Set(
        requests(seeded)
          .all()
          .map(({ status }) => status),
      ),
    ).toEqual(new Set(PAYMENT_REVIEW_STATUSES))
    expect(reconciliations(seeded).all()).toHaveLength(2)
  },
)
