/*
 * Describes the salon finance requests of a business, from receipts and invoices to payouts and
 * reports. Both classes build their paths on one prefix, so each request needs a businessId.
 * Reading goes by GET, changes by POST, PUT or PATCH. Steps such as confirm or close stand at the
 * end of a path, after the id that they concern.
 */
import { ApiOperations, answer, data, json, query } from './operation'
import type { Paging } from './records/envelope'
import type { CustomerPaymentsPage, FinanceAccount, FinanceExpense, FinanceMonthSummary, FinanceMovement, FinanceReceiptResult, FinanceWindow, LedgerInvoice, WalkInBody } from './records/finance'

/**
 * Left without an annotation, the constant keeps its literal type, in which {businessId} is
 * visible to the compiler; declared as string it would lose that.
 */
const finance = '/v1/business/{businessId}/salon-finance'

export class SalonFinanceApi extends ApiOperations {
  recordSalonFinanceReceipt = this.operation('POST', `${finance}/receipts`, json(), data<FinanceReceiptResult>())
  /**
   * The array comes inside an items field, so callers read items instead of looping over the
   * answer itself.
   */
  listSalonFinanceAccounts = this.operation('GET', `${finance}/accounts`, data<{ items: FinanceAccount[] }>())
  recordSalonFinanceExpense = this.operation('POST', `${finance}/expenses`, json(), data<FinanceExpense>())
  /**
   * The same FinanceWindow type serves the expenses, the month summary, the movements and the v2
   * export.
   */
  listSalonFinanceExpenses = this.operation('GET', `${finance}/expenses`, query<FinanceWindow>(), data<{ items: FinanceExpense[] }>())
  createSalonFinanceWalkInInvoice = this.operation('POST', `${finance}/walk-in-invoices`, json<WalkInBody>(), data<LedgerInvoice>())
  /**
   * Finalizing describes no body, whereas closing an invoice, under the same invoiceId, sends
   * JSON.
   */
  finalizeSalonFinanceInvoice = this.operation('POST', `${finance}/invoices/{invoiceId}/finalize`)
  getSalonFinanceMonthSummary = this.operation('GET', `${finance}/summary`, query<FinanceWindow>(), data<FinanceMonthSummary>())
  /**
   * A page number is compulsory and no total is declared: hasMore is what tells a caller whether
   * to ask for page 2 after page 1. The kind is typed as any text, so the compiler does not hold
   * it to a word list.
   */
  listSalonFinanceMovements = this.operation('GET', `${finance}/movements`, query<FinanceWindow & { page: number; kind?: string }>(), data<{ items: FinanceMovement[]; hasMore: boolean }>())
  /**
   * Kind and id address a movement together, so whoever keeps the id must keep the kind with it.
   */
  getSalonFinanceMovement = this.operation('GET', `${finance}/movements/{kind}/{movementId}`, data<FinanceMovement>())
  getSalonFinanceExpense = this.operation('GET', `${finance}/expenses/{expenseId}`, data<FinanceExpense>())
  listSalonFinanceLedgerInvoices = this.operation('GET', `${finance}/ledger-invoices`, data<{ items: LedgerInvoice[] }>())
  getSalonFinanceLedgerInvoice = this.operation('GET', `${finance}/ledger-invoices/{invoiceId}`, data<LedgerInvoice>())
  listSalonFinanceV2Report = this.operation('GET', `${finance}/reports/v2/{kind}`, query())
  /**
   * The format of the request matters: under 'json', or with none set, readBody in the HTTP client
   * tries to parse a text answer and turns CSV into a network error. Under 'blob' it passes the
   * file through.
   */
  exportSalonFinanceV2Report = this.operation('GET', `${finance}/reports/v2/{kind}/csv`, query<FinanceWindow>(), answer<Blob>())
  getSalonFinanceSettings = this.operation('GET', `${finance}/settings`)
  updateSalonFinanceSettings = this.operation('PUT', `${finance}/settings`, json())
  updateSalonOnlineCollectionMode = this.operation('PATCH', `${finance}/settings/collection-mode`, json())
  listSalonPaymentReconciliations = this.operation('GET', `${finance}/reconciliations`)
  reconcileSalonPaymentRequest = this.operation('POST', `${finance}/payment-requests/{requestId}/reconcile`, json())
  updateSalonCancellationPolicy = this.operation('PATCH', `${finance}/settings/cancellation-policy`, json())
  createSalonVisitInvoice = this.operation('POST', `${finance}/appointments/{appointmentId}/invoice`)
  /**
   * Same path as creating the invoice; the method alone separates reading from creating. The
   * payment requests of an appointment follow the same pattern.
   */
  getSalonVisitInvoice = this.operation('GET', `${finance}/appointments/{appointmentId}/invoice`)
  settleSalonCancelledDeposit = this.operation('POST', `${finance}/appointments/{appointmentId}/cancellation-settlement`, json())
  updateSalonVisitInvoiceDiscount = this.operation('POST', `${finance}/appointments/{appointmentId}/invoice/discount`, json())
  /**
   * No body is described, so a caller names the appointment but sends no lines.
   */
  updateSalonVisitInvoiceLines = this.operation('POST', `${finance}/appointments/{appointmentId}/invoice/lines/refresh`)
  createSalonPaymentRequest = this.operation('POST', `${finance}/appointments/{appointmentId}/payment-requests`, json())
  listSalonVisitPaymentInstructions = this.operation('GET', `${finance}/appointments/{appointmentId}/payment-requests`)
  /**
   * Confirming, asking for information, rejecting, reversing and reconciling go by requestId, not
   * by the appointmentId under which the request was created.
   */
  confirmSalonPaymentRequest = this.operation('POST', `${finance}/payment-requests/{requestId}/confirm`, json())
  updateSalonPaymentNeedsInformation = this.operation('POST', `${finance}/payment-requests/{requestId}/needs-information`, json())
  rejectSalonPaymentRequest = this.operation('POST', `${finance}/payment-requests/{requestId}/reject`, json())
  reverseSalonPaymentRequest = this.operation('POST', `${finance}/payment-requests/{requestId}/reverse`, json())
  closeSalonVisitInvoice = this.operation('POST', `${finance}/invoices/{invoiceId}/close`, json())
  /**
   * The fixed word me takes the place of a personnelId, which the next request needs.
   */
  listMySalonEarnings = this.operation('GET', `${finance}/earnings/me`)
  listSalonPersonnelEarnings = this.operation('GET', `${finance}/personnel/{personnelId}/earnings`)
  createSalonStaffPayout = this.operation('POST', `${finance}/personnel/{personnelId}/payouts`, json())
  listSalonCollectionReport = this.operation('GET', `${finance}/reports/collections`, query())
  listSalonEarningsReport = this.operation('GET', `${finance}/reports/earnings`, query())
  /**
   * Both bounds are compulsory texts, and as with the v2 export the CSV must not be read as JSON.
   */
  exportSalonCollectionReport = this.operation('GET', `${finance}/reports/collections.csv`, query<{ since: string; until: string }>(), answer<Blob>())
  listSalonPaymentReviews = this.operation('GET', `${finance}/payment-reviews`, query())
}

export class SalonCustomerPaymentsApi extends ApiOperations {
  listSalonCustomerPayments = this.operation('GET', `${finance}/customers/{customerId}/payments`, query<Paging>(), answer<CustomerPaymentsPage>())
}
