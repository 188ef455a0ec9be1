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
} from '../data/calls'
import { paymentDependencies } from '../data/dependencies'
import { isActionableRequest, type PaymentRequest, type SalonVisitInvoice } from '../data/records'
import { getLatestFailure, type ReadOutcome, useFinanceMutation, useReadOutcome } from '../data/use-finance-mutation'
import { financeQueryKey } from '../data/use-finance-query'
import { isDepositDecided } from './invoice-gate'
import { hasDiscount } from './panel-rules'

const STATUS_AFTER: Record<CancelledDepositAction, string> = {
  KEEP_DEPOSIT: 'deposit_kept',
  REFUND_DEPOSIT: 'deposit_refunded',
}

/** A write that answers with the changed invoice. It shows at once: on a slow line, reading it again takes long. */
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
  // The sum that was shown at the press is kept with the write. If the answer gets lost, another sum in the record
  // tells that the refresh was carried out.
  const refresh = useInvoiceWrite(appointmentId, (businessId, _shownRials: number | undefined) =>
    refreshInvoiceLines(businessId, appointmentId),
  )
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
    refresh: useReadOutcome(refresh, invoice.subtotal?.rials === refresh.variables ? 'open' : 'done'),
    discount: useReadOutcome(discount, hasDiscount(invoice, discount.variables) ? 'done' : 'open'),
    close: useReadOutcome(close, invoice.earningsFinalizedAt ? 'done' : 'open'),
    decide: useReadOutcome(decide, readDecision()),
  }
  // A payment request is sent without a key. While nobody knows whether it exists, nothing else may ask for its money.
  const uncertainRequest = writes.request.error?.unknown ? writes.request.error : null
  return {
    ...writes,
    createdLast,
    failure: getLatestFailure(...Object.values(writes)) ?? uncertainRequest,
    isRequestUncertain: uncertainRequest !== null,
  }
}

export type InvoiceWrites = ReturnType<typeof useInvoiceWrites>
