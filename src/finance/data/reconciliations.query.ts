/*
 * Fetches the reconciliations of one business, checks their shape and offers them as a query hook.
 */
import { z } from '@/shared/zod'
import { financeDeskApi } from './desk'
import { useFinanceQuery } from './use-finance-query'

/**
 * Only `reason` is lenient: an unfamiliar one becomes `other`. A row that lacks another field
 * makes the parse throw, so the whole list fails.
 */
const reconciliationSchema = z.object({
  id: z.string(),
  paymentRequestId: z.string(),
  appointmentId: z.string(),
  reason: z
    .enum(['late_declare', 'review_lapsed', 'rejected_claim', 'customer_cancelled_after_claim', 'other'])
    .catch('other'),
  createdAt: z.string(),
})

/** A declared transfer that lapsed: somebody has to record whether its money came. */
export type FinanceReconciliation = ReturnType<typeof reconciliationSchema.parse>

const listReconciliations = async (businessId: string) =>
  reconciliationSchema.array().parse(await financeDeskApi.reconciliations(businessId))

export const useReconciliations = (enabled = true) => useFinanceQuery(['reconciliations'], listReconciliations, enabled)
