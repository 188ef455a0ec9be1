import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { beforeEach, expect, test, vi } from 'vitest'
import * as calls from '@/finance/books/calls'
import { financeDeskApi } from '@/finance/books/desk'
import { toFinanceFailure } from '@/finance/books/failure'
import { isWalkInDraft } from '@/finance/invoices/invoice-rules'
import { apiClient } from '@/session/api-client'
import { salonCustomerPaymentsApi, salonFinanceApi } from '@/session/operations'
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { owner } from '../accounts'
import { createDemoApp } from '../app'
import type { Salon } from '../salon'
import { Salons } from '../salons'
import { MAIN, SECOND } from '../seed/businesses'
import { Random } from '../seed/random'
import { earnings, invoices, payments, requests } from './entries'
import { sumOf } from './figures'

vi.mock('@/ui/toast', () => ({ toast: { error: vi.fn() } }))

// The app's own calls against the salon's books, over a line that fails when it is told to.

const NOW = Date.parse('2026-05-10T06:30:00Z')
const EVER = { from: '2020-01-01T00:00:00.000Z', to: '2030-01-01T00:00:00.000Z' }

type Mishap = 'lost before' | 'lost after' | 'turned away'

let salon: Salon
/** What happens to the next writes, one each. */
let mishaps: Mishap[]

beforeEach(async () => {
  const salons = new Salons()
  const app = createDemoApp(salons)
  salon = salons.start('books', 'usual', NOW)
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
    const mishap = config.method === 'get' ? undefined : mishaps.shift()
    const answer = mishap && mishap !== 'lost after' ? Response.json({}, { status: 429 }) : await ask(config)
    if (mishap && mishap !== 'turned away') throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config)
    const response = { status: answer.status, statusText: '', data: await answer.text(), headers: {}, config }
    if (answer.ok) return response
    throw new AxiosError('Refused', AxiosError.ERR_BAD_REQUEST, config, null, response)
  }
})

const count = () => ({
  invoices: invoices(salon).all().length,
  receivedRials: sumOf(payments(salon).all(), ({ amountRials, reversedAt }) => (reversedAt ? 0 : amountRials)),
  requests: requests(salon).all().length,
  earnings: earnings(salon).all().length,
})

interface Step {
  send: () => Promise<unknown>
  /** What it adds to the books when it is carried out, however often it is sent. */
  adds?: Partial<ReturnType<typeof count>>
}

const isOpenVisit = (invoice: LedgerInvoice) => Boolean(invoice.appointmentId) && invoice.documentStatus === 'draft'

/** Each picks its subject among the invoices as the desk lists them; some picks are there to be refused. */
const STEPS: Record<string, (random: Random, listed: LedgerInvoice[]) => Step | undefined> = {
  walkIn(random) {
    const customerId = random.chance(0.5) ? `toranj-customer-${random.between(1, 5)}` : undefined
    const lines = [{ serviceId: 'toranj-haircut', quantity: random.between(1, 2), agreedUnitRials: 4_500_000 }]
    const body = { customerId, discountRials: random.pick([0, 0, 333_333]), lines }
    return { send: () => financeDeskApi.createWalkIn(MAIN, body), adds: { invoices: 1 } }
  },
  receipt(random, listed) {
    const invoice = random.pick(listed.filter(({ openRials }) => openRials > 0))
    if (!invoice) return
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
    if (!visitId || requests(salon).where('appointmentId', visitId).length > 0) return
    const kind = random.pick(['deposit', 'settlement'] as const)
    return { send: () => calls.createPaymentRequest(MAIN, visitId, kind), adds: { requests: 1 } }
  },
  close(random, listed) {
    const paid = listed.filter((invoice) => isOpenVisit(invoice) && invoice.openRials === 0)
    const invoice = invoices(salon).get(random.pick(paid)?.id ?? '')
    const body = { approveFixedEarningOverflow: true, fixedOverflowReason: 'طبق توافق' } as const
    return (
      invoice && {
        send: () => calls.closeVisitInvoice(MAIN, invoice.id, body),
        adds: { earnings: invoice.lines.length },
      }
    )
  },
  decideOnDeposit(random, listed) {
    const visitId = listed.find(({ status }) => status === 'pending_financial_settlement')?.appointmentId
    const action = random.pick(['KEEP_DEPOSIT', 'REFUND_DEPOSIT'] as const)
    return visitId ? { send: () => calls.settleCancelledDeposit(MAIN, visitId, action) } : undefined
  },
}

/** As the user does: the same again for as long as nobody knows. True when it was carried out. */
async function sendUntilKnown({ send }: Step): Promise<boolean> {
  try {
    await send()
    return true
  } catch (error) {
    if (!toFinanceFailure(error).unknown) return false
    expect(error).toBeInstanceOf(AxiosError)
    expect(Object(error).response?.status ?? 0).toBeLessThan(500)
    return sendUntilKnown({ send })
  }
}

async function expectBooksToAddUp(random: Random): Promise<LedgerInvoice[]> {
  const { items } = await financeDeskApi.invoices(MAIN)
  const paidOn = ({ id }: LedgerInvoice) =>
    sumOf(payments(salon).where('invoiceId', id), ({ amountRials, reversedAt }) => (reversedAt ? 0 : amountRials))
  const excessOn = (invoice: LedgerInvoice) => paidOn(invoice) + invoice.openRials - invoice.finalServiceRials
  const isSound = (one: LedgerInvoice) =>
    one.openRials >= 0 && excessOn(one) >= 0 && excessOn(one) * one.openRials === 0
  expect(items.filter((invoice) => !isSound(invoice))).toEqual([])

  const incomeOf = (invoice: LedgerInvoice) => {
    if (invoice.status === 'deposit_kept') return paidOn(invoice)
    const isDone = salon.visits.get(invoice.appointmentId ?? '')?.status === 'completed'
    return isDone || invoice.documentStatus === 'finalized' ? invoice.finalServiceRials : 0
  }
  expect((await financeDeskApi.summary(MAIN, EVER)).incomeRials).toBe(sumOf(items, incomeOf))

  const customerId =
    random.pick(items.slice(0, 10).flatMap((invoice) => invoice.customerId ?? [])) ?? 'toranj-customer-1'
  const hers = items.filter((invoice) => invoice.customerId === customerId)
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
  const random = new Random(26)
  const carriedOut = new Set<string>()
  let listed = await expectBooksToAddUp(random)
  for (let played = 0; played < 200; ) {
    const name = random.pick(Object.keys(STEPS)) ?? ''
    const step = STEPS[name]?.(random, listed)
    if (!step) continue
    played += 1
    // A write without a key is not repeated under one, so nothing ties a 429 to its first attempt.
    const isKeyed = !['billVisit', 'discount', 'askForTransfer'].includes(name)
    const lost = random.pick(['lost before', 'lost after'] as const)
    mishaps = random.pick<Mishap[]>([[], [lost], [lost, 'lost after'], isKeyed ? [lost, 'turned away'] : []])
    const expected = count()
    if (await sendUntilKnown(step)) {
      carriedOut.add(name)
      for (const [what, more] of Object.entries(step.adds ?? {}))
        Reflect.set(expected, what, Reflect.get(expected, what) + more)
    }
    expect(count(), `${name}, step ${played}`).toEqual(expected)
    listed = await expectBooksToAddUp(random)
  }
  expect([...carriedOut].sort()).toEqual(Object.keys(STEPS).sort())
})

const codeOf = (write: Promise<unknown>) => write.then(() => 'done').catch((error) => toFinanceFailure(error).code)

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
  expect(await send(1, key)).toEqual(await send(1, key))
  expect(await codeOf(send(2, key))).toBe('SALON_FINANCE_IDEMPOTENCY_CONFLICT')
  expect(await codeOf(send(1, {}))).toBe('SALON_FINANCE_IDEMPOTENCY_KEY_REQUIRED')
})

test('a visit is closed once it is paid, and a fixed wage above its line needs the approval', async () => {
  const visit = salon.visits
    .where('status', 'completed')
    .find(
      ({ id, items }) => items[0]?.personnelId === 'member-parisa' && !invoices(salon).where('appointmentId', id)[0],
    )
  const visitId = visit?.id ?? ''
  const { id } = await calls.createVisitInvoice(MAIN, visitId)
  expect((await calls.createVisitInvoice(MAIN, visitId)).id).toBe(id)
  const amountRials = (await calls.updateInvoiceDiscount(MAIN, visitId, { discountBps: 9000 }))?.remaining?.rials ?? 0
  const request = await calls.createPaymentRequest(MAIN, visitId, 'settlement')
  expect(await calls.createPaymentRequest(MAIN, visitId, 'settlement')).toEqual(request)
  expect(await codeOf(calls.closeVisitInvoice(MAIN, id, {}))).toBe('SALON_FINANCE_BALANCE_OPEN')

  await financeDeskApi.recordReceipt(MAIN, { invoiceId: id, amountRials, method: 'card_terminal' })
  expect(await calls.listPaymentInstructions(MAIN, visitId)).toMatchObject([{ status: 'cancelled' }])
  expect(await codeOf(calls.closeVisitInvoice(MAIN, id, {}))).toBe('SALON_FINANCE_FIXED_EARNING_OVERFLOW')
  const closed = await calls.closeVisitInvoice(MAIN, id, {
    approveFixedEarningOverflow: true,
    fixedOverflowReason: 'هدیه',
  })
  expect(sumOf(closed?.lines ?? [], (line) => line.earning?.rials ?? 0) + (closed?.salonShare?.rials ?? 0)).toBe(
    amountRials,
  )
})

test('what the books refuse', async () => {
  const visitOf = (id: string) => invoices(salon).get(id)?.appointmentId ?? ''
  const beside = { invoiceId: 'invoice-declared-settlement', amountRials: 10, method: 'cash' } as const
  expect(await codeOf(financeDeskApi.finalize(MAIN, 'invoice-guest'))).toBe('SALON_FINANCE_GUEST_UNPAID')
  expect(await codeOf(calls.closeVisitInvoice(MAIN, 'invoice-deposit', {}))).toBe('SALON_FINANCE_VISIT_NOT_COMPLETED')
  expect(await codeOf(financeDeskApi.recordReceipt(MAIN, beside))).toBe('SALON_FINANCE_CLAIM_PENDING')
  expect(await codeOf(financeDeskApi.invoice(SECOND, 'invoice-guest'))).toBe('NOT_FOUND')
  expect(await codeOf(calls.settleCancelledDeposit(MAIN, visitOf('invoice-deposit'), 'KEEP_DEPOSIT'))).toBe(
    'SALON_FINANCE_NO_DECISION_PENDING',
  )
})
