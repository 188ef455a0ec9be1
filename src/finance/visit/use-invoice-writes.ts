import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { CancelledDepositAction, SalonPaymentRequestKind } from '@/shared/lib/api/openapi/enumerations'
import {
  type CloseBody,
  closeVisitInvoice,
  createPaymentRequest,
  type DiscountBody,
  refreshInvoiceLines,
  requireNothingDeclared,
  settleCancelledDeposit,
  updateInvoiceDiscount,
} from '../books/calls'
import { paymentDependencies } from '../books/dependencies'
import { isActionableRequest, type PaymentRequest, type SalonVisitInvoice } from '../books/records'
import { getLatestFailure, type ReadOutcome, useFinanceMutation, useReadOutcome } from '../books/use-finance-mutation'
import { financeQueryKey } from '../books/use-finance-query'
import { isDepositDecided } from './invoice-gate'
import { hasDiscount } from './panel-rules'

const STATUS_AFTER: Record<CancelledDepositAction, string> = {
  KEEP_DEPOSIT: 'deposit_kept',
  REFUND_DEPOSIT: 'deposit_refunded',
}

/** These writes answer with the invoice as it has become: on a slow line it shows long before it is read again. */
function useInvoiceWrite<Body = void>(
  appointmentId: string,
  write: (businessId: string, body: Body) => Promise<SalonVisitInvoice | null>,
) {
  const cache = useQueryClient()
  return useFinanceMutation(async (businessId, body: Body) => {
    const invoice = await write(businessId, body)
    if (invoice) cache.setQueryData(financeQueryKey(businessId, 'invoice', appointmentId), invoice)
  }, paymentDependencies)
}

/** All that can be done to a visit's invoice. */
export function useInvoiceWrites(
  appointmentId: string,
  invoice: SalonVisitInvoice,
  requests: readonly PaymentRequest[] = [],
) {
  const [createdLast, setCreatedLast] = useState<PaymentRequest | null>(null)
  const request = useFinanceMutation(async (businessId, kind: SalonPaymentRequestKind) => {
    await requireNothingDeclared(businessId, appointmentId)
    // Shown at once, before the list is read again.
    setCreatedLast(await createPaymentRequest(businessId, appointmentId, kind))
  }, paymentDependencies)
  const refresh = useInvoiceWrite(appointmentId, (businessId) => refreshInvoiceLines(businessId, appointmentId))
  const discount = useInvoiceWrite(appointmentId, (businessId, body: DiscountBody) =>
    updateInvoiceDiscount(businessId, appointmentId, body),
  )
  const close = useInvoiceWrite(appointmentId, async (businessId, body: CloseBody) => {
    await requireNothingDeclared(businessId, appointmentId)
    return closeVisitInvoice(businessId, invoice.id, body)
  })
  const decide = useInvoiceWrite(appointmentId, (businessId, action: CancelledDepositAction) =>
    settleCancelledDeposit(businessId, appointmentId, action),
  )

  const isRequested = requests.some((listed) => listed.kind === request.variables && isActionableRequest(listed))
  const readDecision = (): ReadOutcome => {
    if (!decide.variables || !isDepositDecided(invoice.status)) return 'open'
    return invoice.status === STATUS_AFTER[decide.variables] ? 'done' : 'overtaken'
  }
  const writes = {
    request: useReadOutcome(request, isRequested ? 'done' : 'open'),
    refresh,
    discount: useReadOutcome(discount, hasDiscount(invoice, discount.variables) ? 'done' : 'open'),
    close: useReadOutcome(close, invoice.earningsFinalizedAt ? 'done' : 'open'),
    decide: useReadOutcome(decide, readDecision()),
  }
  // A request carries no key: while one may exist unseen, nothing else asks for or takes this money.
  const uncertainRequest = writes.request.error?.unknown ? writes.request.error : null
  return {
    ...writes,
    createdLast,
    failure: getLatestFailure(...Object.values(writes)) ?? uncertainRequest,
    isRequestUncertain: uncertainRequest !== null,
  }
}

export type InvoiceWrites = ReturnType<typeof useInvoiceWrites>
