import { useState } from 'react'
import type { CancelledDepositAction, SalonPaymentRequestKind } from '@/shared/lib/api/openapi/enumerations'
import {
  type CloseBody,
  closeVisitInvoice,
  createPaymentRequest,
  type DiscountBody,
  refreshInvoiceLines,
  settleCancelledDeposit,
  updateInvoiceDiscount,
} from '../books/calls'
import { paymentDependencies } from '../books/dependencies'
import { isActionableRequest, type PaymentRequest, type SalonVisitInvoice } from '../books/records'
import { getLatestFailure, useFinanceMutation, useReadOutcome } from '../books/use-finance-mutation'
import { isDepositDecided } from './invoice-gate'

/** All that can be done to a visit's invoice. */
export function useInvoiceWrites(
  appointmentId: string,
  invoice: SalonVisitInvoice,
  requests: readonly PaymentRequest[] = [],
) {
  const [createdLast, setCreatedLast] = useState<PaymentRequest | null>(null)
  const request = useFinanceMutation(async (businessId, kind: SalonPaymentRequestKind) => {
    // Shown at once, before the list is read again.
    setCreatedLast(await createPaymentRequest(businessId, appointmentId, kind))
  }, paymentDependencies)
  const close = useFinanceMutation(
    (businessId, body: CloseBody) => closeVisitInvoice(businessId, invoice.id, body),
    paymentDependencies,
  )
  const decide = useFinanceMutation(
    (businessId, action: CancelledDepositAction) => settleCancelledDeposit(businessId, appointmentId, action),
    paymentDependencies,
  )
  const writes = {
    request: useReadOutcome(
      request,
      requests.some((listed) => listed.kind === request.variables && isActionableRequest(listed)),
    ),
    refresh: useFinanceMutation((businessId) => refreshInvoiceLines(businessId, appointmentId), paymentDependencies),
    discount: useFinanceMutation(
      (businessId, body: DiscountBody) => updateInvoiceDiscount(businessId, appointmentId, body),
      paymentDependencies,
    ),
    close: useReadOutcome(close, invoice.earningsFinalizedAt !== null),
    decide: useReadOutcome(decide, isDepositDecided(invoice.status)),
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
