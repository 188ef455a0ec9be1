import type { FinanceExpenseBody } from '@/shared/lib/api/openapi/records/finance'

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

const listOthers = (expense: FinanceExpenseBody) => sent.filter((other) => other !== expense)

export const listSentExpenses = (): readonly FinanceExpenseBody[] => sent

export const noteSentExpense = (expense: FinanceExpenseBody): void => keep([expense, ...listOthers(expense)])

export const forgetSentExpense = (expense: FinanceExpenseBody): void => keep(listOthers(expense))
