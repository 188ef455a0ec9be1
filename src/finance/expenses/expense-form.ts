/*
 * Checks a typed expense and turns it into a request body; the page and its inputs share the
 * length limit.
 */
import type { FinanceExpenseBody } from '@/shared/lib/api/openapi/records/finance'
import { z } from '@/shared/zod'
import { parseTomanToRials } from '../data/money'

export const MAX_NAME_LENGTH = 120

export interface ExpenseValues {
  category: string
  amount: string
  payee: string
  moment: Date
}

/**
 * Trimmed before it is measured, so outer spaces don't count towards the limit and a category of
 * spaces fails min(1).
 */
const name = z.string().trim().max(MAX_NAME_LENGTH)

const expenseSchema = z.object({
  category: name.min(1),
  amountRials: z.int(),
  occurredAt: z.string(),
  payee: name.transform((payee) => payee || undefined),
})

/** The body to send, or the fields that stand in its way. */
export function readExpense({ category, amount, payee, moment }: ExpenseValues) {
  // An unusable amount or date must reach the schema as a refused value. toJSON gives null for an
  // invalid date, where toISOString would throw.
  const { data, error } = expenseSchema.safeParse({
    category,
    amountRials: parseTomanToRials(amount),
    occurredAt: moment.toJSON(),
    payee,
  })
  const body: FinanceExpenseBody | null = data ?? null
  return { body, refused: error?.issues.map(({ path }) => path[0]) ?? [] }
}
