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
import type { PaymentRequest } from '../books/records'
import { getLatestFailure, useFinanceMutation } from '../books/use-finance-mutation'

/** All that can be done to a visit's invoice. */
export function useInvoiceWrites(appointmentId: string, invoiceId: string) {
  const [createdLast, setCreatedLast] = useState<PaymentRequest | null>(null)
  const writes = {
    request: useFinanceMutation(async (businessId, kind: SalonPaymentRequestKind) => {
      // Shown at once, before the list is read again.
      setCreatedLast(await createPaymentRequest(businessId, appointmentId, kind))
    }, paymentDependencies),
    refresh: useFinanceMutation((businessId) => refreshInvoiceLines(businessId, appointmentId), paymentDependencies),
    discount: useFinanceMutation(
      (businessId, body: DiscountBody) => updateInvoiceDiscount(businessId, appointmentId, body),
      paymentDependencies,
    ),
    close: useFinanceMutation(
      (businessId, body: CloseBody) => closeVisitInvoice(businessId, invoiceId, body),
      paymentDependencies,
    ),
    decide: useFinanceMutation(
      (businessId, action: CancelledDepositAction) => settleCancelledDeposit(businessId, appointmentId, action),
      paymentDependencies,
    ),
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
