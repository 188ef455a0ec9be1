import type { FinanceWindow } from '@/shared/lib/api/openapi/records/finance'
import { findVisitInvoice, getFinanceSettings, listPaymentInstructions } from './calls'
import { financeDeskApi } from './desk'
import { useFinanceQuery, useNewFigures } from './use-finance-query'

// The reads that several screens share.

export const useLedgerInvoices = (enabled = true) =>
  useFinanceQuery(['ledger-invoices', 'desk'], financeDeskApi.invoices, enabled)

export const useLedgerInvoice = (invoiceId: string, enabled = true) =>
  useFinanceQuery(['ledger-invoice', invoiceId], (id) => financeDeskApi.invoice(id, invoiceId), enabled)

export const useVisitInvoice = (appointmentId: string, enabled = true) =>
  useFinanceQuery(['invoice', appointmentId], (id) => findVisitInvoice(id, appointmentId), enabled)

/** Never from the cache: a customer may have declared a transfer since, and cash would be taken for the same money. */
export const useVisitRequests = (appointmentId: string) =>
  useNewFigures(useFinanceQuery(['instructions', appointmentId], (id) => listPaymentInstructions(id, appointmentId)))

export const useMonthSummary = (month: FinanceWindow) =>
  useFinanceQuery(['ledger-summary', month.from, month.to], (id) => financeDeskApi.summary(id, month))

export const useFinanceSettings = (enabled = true) => useFinanceQuery(['settings'], getFinanceSettings, enabled)
