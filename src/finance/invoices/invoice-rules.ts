/*
 * Derives from an invoice's fields what it is called, which status it shows and what it allows,
 * for the list and the desk pages. A missing appointment makes it a walk-in, and the rules for
 * drafts, status and name build on that.
 */
import type { LedgerInvoice } from '@/shared/lib/api/openapi/records/finance'
import { matchesSearchText } from '@/shared/search'
import { i18n } from '@/texts'

const NOTHING_DUE = ['cancelled', 'settled', 'pending_financial_settlement']

export const isWalkIn = ({ appointmentId }: LedgerInvoice): boolean => !appointmentId

export const isWalkInDraft = (invoice: LedgerInvoice): boolean =>
  isWalkIn(invoice) && invoice.documentStatus === 'draft'

export const hasOpenBalance = ({ openRials, documentStatus }: LedgerInvoice): boolean =>
  openRials > 0 && documentStatus !== 'voided'

/** A guest has to pay first: nobody knows whom to ask for the rest later. */
export const canFinalize = (invoice: LedgerInvoice): boolean =>
  isWalkInDraft(invoice) && (invoice.openRials === 0 || Boolean(invoice.customerId))

/**
 * A walk-in goes by its document status, a visit's invoice by its `status`; a null or undefined
 * value becomes 'unknown'.
 */
export const getShownStatus = (invoice: LedgerInvoice): string =>
  (isWalkIn(invoice) ? invoice.documentStatus : invoice.status) ?? 'unknown'

export const getShownName = (invoice: LedgerInvoice): string =>
  invoice.customerName || i18n.t(isWalkIn(invoice) ? 'finance:desk.guest' : 'finance:desk.visitInvoice')

function isInView(invoice: LedgerInvoice, view: string | null): boolean {
  if (view === 'draft') return isWalkInDraft(invoice)
  // A view other than 'draft' or 'due', null included, lets everything through. With 50,000 open,
  // 'due' still hides an invoice whose status is 'settled'.
  return view !== 'due' || (hasOpenBalance(invoice) && !NOTHING_DUE.includes(invoice.status))
}

export const filterInvoices = (invoices: readonly LedgerInvoice[], view: string | null, search: string) =>
  invoices.filter((invoice) => isInView(invoice, view) && (!search || matchesSearchText(getShownName(invoice), search)))
