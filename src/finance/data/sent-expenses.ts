import type { FinanceExpenseBody } from '@/shared/lib/api/openapi/records/finance'
import { getTehranTodayKey } from '@/shared/time/tehran-time'

const dayOf = ({ occurredAt }: FinanceExpenseBody) => getTehranTodayKey(new Date(occurredAt))

const SENT_KEY = 'kavendo:finance:sent-expenses'

function readStored(): FinanceExpenseBody[] {
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(SENT_KEY) ?? '[]')
    return Array.isArray(stored) ? stored : []
  } catch {
    return []
  }
}

/** The expenses that were sent and are not known to be recorded, the latest first. A reload keeps them. */
let sent = readStored()

function keep(expenses: FinanceExpenseBody[]): void {
  sent = expenses
  try {
    sessionStorage.setItem(SENT_KEY, JSON.stringify(sent))
  } catch {
    // They then last as long as the page.
  }
}

/** Those that the user was asked about and has said not to mean. */
const toldApart = new WeakSet<FinanceExpenseBody>()

const listOthers = (expense: FinanceExpenseBody) => sent.filter((other) => other !== expense)

export const listSentExpenses = (): readonly FinanceExpenseBody[] => sent

export const noteSentExpense = (expense: FinanceExpenseBody): void => keep([expense, ...listOthers(expense)])

export const forgetSentExpense = (expense: FinanceExpenseBody): void => keep(listOthers(expense))

/** Asked about it at every further expense of that kind, she would soon answer without reading. */
export const tellApart = (expense: FinanceExpenseBody): void => void toldApart.add(expense)

/** Typed again after a reload, the same expense has a later time, and perhaps a payee or a corrected amount. */
export const mayBeRepeated = (earlier: FinanceExpenseBody, expense: FinanceExpenseBody): boolean =>
  earlier.category === expense.category &&
  dayOf(earlier) === dayOf(expense) &&
  (!toldApart.has(earlier) || earlier.amountRials === expense.amountRials)
