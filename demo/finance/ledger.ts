/*
 * Records expenses and shows the salon's money as one list of movements. Expenses are stored
 * entries, while the movements are put together at each call from expenses, recognised income and
 * confirmed payouts, with the same fields so that they can be filtered and sorted as one. The list
 * and the detail route share that step, so an entry of the list can be looked up again by its kind
 * and id.
 */
import { z } from 'zod'
import type { FinanceMovement } from '@/shared/lib/api/openapi/records/finance'
import { toIso } from '../clock'
import { created, page } from '../http/answer'
import { notFound } from '../http/refusal'
import { newId, type Records } from '../salon'
import { atDesk, keyed, MAY, positiveRials, readWindow } from './desk'
import { expenses, payouts } from './entries'
import { customerNameOf, listIncome, newestFirst, staffNameOf } from './figures'

const name = z.string().trim().max(120)

/**
 * Trimming comes before the length check, so a category of spaces is refused.
 */
const expenseSchema = z.object({
  category: name.min(1, 'دستهٔ هزینه را بنویسید.'),
  amountRials: positiveRials,
  occurredAt: z.iso.datetime({ offset: true }),
  payee: name.optional(),
})

export const listExpenses = (records: Records, businessId: string, isInside: (moment: string) => boolean) =>
  expenses(records)
    .where('businessId', businessId)
    .filter(({ occurredAt }) => isInside(occurredAt))
    .sort(newestFirst('occurredAt'))

/** The expenses, and in the journal all income and what the staff were paid. */
function listMovements(records: Records, businessId: string): Required<FinanceMovement>[] {
  const spent = expenses(records).where('businessId', businessId)
  const paidOut = payouts(records)
    .where('businessId', businessId)
    .filter(({ status }) => status === 'confirmed')
  return [
    ...spent.map(({ id, category, occurredAt, amountRials }) => {
      return { kind: 'expense', direction: 'out', id, description: category, occurredAt, amountRials } as const
    }),
    ...listIncome(records, businessId).map(({ invoice, ...entry }) => {
      // listIncome lets a cancelled invoice through solely for a kept deposit, so a cancellation
      // is enough here to choose the deposit wording.
      const description = `${invoice.cancellation ? 'بیعانهٔ' : 'فاکتور'} ${customerNameOf(records, invoice) ?? 'مشتری مهمان'}`
      return { kind: 'journal', direction: 'in', id: invoice.id, description, ...entry } as const
    }),
    ...paidOut.map(({ id, personnelId, occurredAt, amountRials }) => {
      // An unknown name comes back as an empty string, which ?? would let through.
      const description = `پرداخت به ${staffNameOf(records, personnelId) || 'همکار'}`
      return { kind: 'journal', direction: 'out', id, description, occurredAt, amountRials } as const
    }),
  ]
}

export const ledgerEndpoints = [
  atDesk('GET /expenses', [MAY.invoice, MAY.report], ({ salon, business, query }) => ({
    items: listExpenses(salon, business.id, readWindow(query)).map(({ paid, ...listed }) => listed),
  })),

  atDesk('GET /expenses/:id', [MAY.invoice, MAY.report], ({ salon, find }) => find(expenses(salon))),

  keyed('POST /expenses', MAY.invoice, ({ salon, business, read }) => {
    // An absent or blank payee is stored as null, and the expense starts as unpaid.
    const { payee, occurredAt, ...sent } = read(expenseSchema)
    const expense = { ...sent, payee: payee || null, occurredAt: toIso(Date.parse(occurredAt)), paid: false }
    return created(expenses(salon).put({ id: newId(), businessId: business.id, ...expense }))
  }),

  atDesk('GET /movements', MAY.report, ({ salon, business, query }) => {
    const [isInside, kind] = [readWindow(query), query.get('kind')]
    const movements = listMovements(salon, business.id)
      .filter((movement) => isInside(movement.occurredAt) && (!kind || movement.kind === kind))
      .sort(newestFirst('occurredAt'))
    const { data, meta } = page(movements, query, ({ direction, ...listed }) => listed).body
    // Page 2 of 3 gives true, page 3 of 3 false. Without meta both sides are NaN, which compares
    // as false.
    return { items: data, hasMore: Number(meta?.page) < Number(meta?.totalPages) }
  }),

  atDesk('GET /movements/:kind/:id', MAY.report, ({ salon, business, params, id }) => {
    // Kind and id have to match together: the id of an expense under journal finds nothing.
    const movement = listMovements(salon, business.id).find((one) => one.kind === params.kind && one.id === id)
    if (!movement) throw notFound()
    return movement
  }),
]
