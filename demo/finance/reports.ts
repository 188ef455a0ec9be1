/*
 * Turns the stored entries into the salon's reports, as JSON and as CSV. A report is a function
 * from the call to plain rows; makeReport picks one by the id in the route, and both formats use
 * the same rows, so a change to a row changes the download too. Collections and earnings have
 * routes of their own and read since and until, while the v2 reports that take a range read from
 * and to.
 */
import Papa from 'papaparse'
import { DAY_MS, TEHRAN_OFFSET_MS, toIso } from '../clock'
import { readMoment } from '../http/answer'
import type { BusinessCall } from '../http/endpoint'
import { notAllowed, notFound } from '../http/refusal'
import { atDesk, MAY, readWindow } from './desk'
import { listEarnings } from './earnings'
import { earnings, invoices, payments } from './entries'
import { balanceOf, creditOf, customerNameOf, dueOf, listIncome, newestFirst, staffNameOf, sumOf } from './figures'
import { listExpenses } from './ledger'

type Row = Record<string, string | number | null>

/** The moment `until` still belongs to the range, unlike `to`. */
function readSinceUntil(query: URLSearchParams): (moment: string) => boolean {
  // Moments are compared as strings, so they need one common format. A missing bound leaves that
  // side open.
  const [since, until] = [readMoment(query, 'since'), readMoment(query, 'until')]
  return (moment) => (!since || moment >= since) && (!until || moment <= until)
}

function listCollections({ salon, business, query }: BusinessCall) {
  const isInside = readSinceUntil(query)
  return payments(salon)
    .where('businessId', business.id)
    .filter(({ reversedAt, occurredAt }) => !reversedAt && isInside(occurredAt))
    .sort(newestFirst('occurredAt'))
    .map(({ invoiceId, kind, method, amountRials, occurredAt }) => {
      const invoice = invoices(salon).get(invoiceId)
      return {
        invoiceId,
        customerName: invoice ? customerNameOf(salon, invoice) : null,
        method,
        occurredAt,
        depositBaseRials: kind === 'deposit' ? amountRials : 0,
        settlementBaseRials: kind === 'settlement' ? amountRials : 0,
      }
    })
}

function listEarningTotals({ salon, business, query }: BusinessCall) {
  const isInside = readSinceUntil(query)
  const posted = earnings(salon)
    .where('businessId', business.id)
    .filter(({ postedAt }) => isInside(postedAt))
  // One row for each member with an earning posted in the range; a payout alone doesn't bring her
  // in.
  return [...new Set(posted.map(({ personnelId }) => personnelId))]
    .map((personnelId) => {
      // The range is applied after listEarnings, because payouts cover the oldest earnings first
      // and that needs her whole history. With 300 earned before the range, 400 in it and 500 paid
      // out, the row shows 400 earned and 200 paid.
      const rows = listEarnings(salon, personnelId).filter(({ postedAt }) => isInside(postedAt))
      return {
        personnelId,
        staffDisplayName: staffNameOf(salon, personnelId),
        earningRials: sumOf(rows, ({ earningRials }) => earningRials),
        paidRials: sumOf(rows, ({ paidRials }) => paidRials),
      }
    })
    .sort((a, b) => b.earningRials - a.earningRials)
}

function toDonut<One>(rows: readonly One[], name: (row: One) => string, rials: (row: One) => number) {
  const sums = new Map<string, number>()
  for (const row of rows) sums.set(name(row), (sums.get(name(row)) ?? 0) + rials(row))
  return [...sums].map(([name, y]) => ({ name, y }))
}

/**
 * A bound belongs to the younger bucket: 30 days gives 0_30, 31 gives 31_60. A moment in the
 * future gives a negative count and lands in 0_30 as well.
 */
const bucketOf = (days: number) => (days <= 30 ? '0_30' : days <= 60 ? '31_60' : days <= 90 ? '61_90' : 'over_90')

function receivables({ salon, business, query }: BusinessCall) {
  const isInside = readWindow(query)
  // A kept deposit is income but has nothing due, so it drops out. The day is read after shifting
  // by Tehran's offset: 21:30 UTC is already 01:00 of the next day there. Age counts full days
  // since the moment of recognition, not calendar days.
  const rows = listIncome(salon, business.id)
    .filter(({ invoice, occurredAt }) => isInside(occurredAt) && dueOf(salon, invoice) > 0)
    .sort(newestFirst('occurredAt'))
    .map(({ invoice, occurredAt }) => ({
      invoiceId: invoice.id,
      customerName: customerNameOf(salon, invoice),
      openRials: dueOf(salon, invoice),
      recognizedOn: toIso(Date.parse(occurredAt) + TEHRAN_OFFSET_MS).slice(0, 10),
      bucket: bucketOf(Math.floor((salon.clock.now() - Date.parse(occurredAt)) / DAY_MS)),
    }))
  const receivablesByAging = toDonut(
    rows,
    ({ bucket }) => `finance.reports.buckets.${bucket}`,
    ({ openRials }) => openRials,
  )
  return {
    disclaimer: 'ماندهٔ امروزِ فاکتورهایی که درآمدشان در این بازه شناسایی شده است.',
    rows,
    charts: { receivablesByAging },
  }
}

/** A row for each invoice that was overpaid, so one customer can have several. */
function payables({ salon, business, query }: BusinessCall) {
  const isInside = readWindow(query)
  // The range tests the last payment that the table returns for the invoice; createdAt stands in
  // when there is none.
  const rows = invoices(salon)
    .where('businessId', business.id)
    .filter((invoice) => creditOf(salon, invoice) > 0)
    .filter(({ id, createdAt }) => isInside(payments(salon).where('invoiceId', id).at(-1)?.occurredAt ?? createdAt))
    .map((invoice) => ({
      customerId: invoice.customerId,
      customerName: customerNameOf(salon, invoice),
      balanceRials: creditOf(salon, invoice),
    }))
  return { rows }
}

const REFUND_COLUMNS = [
  { key: 'customerName', labelKey: 'finance.reports.columns.customer', format: 'text' },
  { key: 'depositRials', labelKey: 'finance.reports.columns.amount', format: 'rial' },
  { key: 'status', labelKey: 'finance.reports.columns.status', format: 'status' },
  { key: 'decidedAt', labelKey: 'finance.reports.columns.created', format: 'date' },
]

function refunds({ salon, business, query }: BusinessCall) {
  const isInside = readWindow(query)
  const rows = invoices(salon)
    .where('businessId', business.id)
    .flatMap((invoice) => {
      const { id, cancellation } = invoice
      if (cancellation?.state !== 'deposit_refunded' || !isInside(cancellation.at)) return []
      const depositRials = balanceOf(salon, invoice).paid
      return {
        invoiceId: id,
        customerName: customerNameOf(salon, invoice),
        depositRials,
        status: cancellation.state,
        decidedAt: cancellation.at,
      }
    })
  return { rows: rows.sort(newestFirst('decidedAt')), columns: REFUND_COLUMNS }
}

function expenses({ salon, business, query }: BusinessCall) {
  const rows = listExpenses(salon, business.id, readWindow(query)).map(({ businessId, paid, ...expense }) => ({
    ...expense,
    status: paid ? 'paid' : 'unpaid',
  }))
  const expensesByCategory = toDonut(
    rows,
    ({ category }) => category,
    ({ amountRials }) => amountRials,
  )
  return { rows, charts: { expensesByCategory } }
}

/** This salon pays no advances, counts no drawer and closes no period. */
const nothing = () => ({ rows: [] })

/**
 * The keys are the ids that the route accepts. A Map has no inherited keys, so an id such as
 * constructor ends in notFound like other unknown ones.
 */
const REPORTS = new Map<string, (call: BusinessCall) => { rows: Row[]; columns?: typeof REFUND_COLUMNS }>(
  Object.entries({
    receivables,
    payables,
    refunds,
    expenses,
    advances: nothing,
    'cash-variances': nothing,
    changes: nothing,
  }),
)

function makeReport(call: BusinessCall) {
  const make = REPORTS.get(call.id)
  if (!make) throw notFound()
  return make(call)
}

/** The byte order mark tells a spreadsheet that it is UTF-8; the apostrophe, that a typed text is no formula. */
function toCsv({ can }: BusinessCall, rows: Row[]): Response {
  // The CSV routes ask for the export right; this adds the report right, so a download needs both.
  if (!can(MAY.report)) throw notAllowed()
  // The header comes from the keys of the first row, so the rows of a report need the same keys.
  // Without rows, the file holds just the byte order mark.
  const table = Papa.unparse(rows, { escapeFormulae: /^[=+\-@\t\r]/ })
  return new Response(`\ufeff${table}`, { headers: { 'content-type': 'text/csv; charset=utf-8' } })
}

export const reportEndpoints = [
  atDesk('GET /reports/collections', MAY.report, (call) => ({ items: listCollections(call) })),

  atDesk('GET /reports/collections.csv', MAY.export, (call) => toCsv(call, listCollections(call))),

  atDesk('GET /reports/earnings', MAY.report, (call) => ({
    scopeLabel: 'کارکردی که در این بازه ثبت شده است.',
    items: listEarningTotals(call),
  })),

  atDesk('GET /reports/v2/:id', MAY.report, (call) => {
    // A report with its own columns answers its rows under statistics; the others have them at the
    // top level.
    const { rows, columns, ...rest } = makeReport(call)
    return columns ? { ...rest, statistics: { columns, rows } } : { ...rest, rows }
  }),

  atDesk('GET /reports/v2/:id/csv', MAY.export, (call) => toCsv(call, makeReport(call).rows)),
]
