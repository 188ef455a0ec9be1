import type { ListMeta } from '../../pagination-meta'
import type { SalonFinanceMovementKind } from '../enumerations'

// Every amount of the salon's books is a whole number of rials.

/** Two instants; `to` is the first one outside. */
export interface FinanceWindow {
  from: string
  to: string
}

/** An invoice as the desk lists it: of a visit, or of somebody who walked in. */
export interface LedgerInvoice {
  id: string
  appointmentId?: string | null
  /** Null for a guest. */
  customerId: string | null
  customerName: string | null
  documentStatus?: 'draft' | 'finalized' | 'voided'
  /** Read for a visit's invoice. */
  status: string
  openRials: number
  finalServiceRials: number
  discountRials: number
  /** Only where a single invoice was asked for. */
  lines?: { id: string; serviceName: string; quantity: number; amountRials: number }[]
}

export interface WalkInLine {
  serviceId: string
  quantity: number
  agreedUnitRials: number
  priceChangeReason?: string
}

export interface WalkInBody {
  customerId?: string
  discountRials: number
  lines: WalkInLine[]
}

export interface FinanceAccount {
  id: string
  isActive: boolean
  /** The method of the receipts that it takes. */
  kind: string
  displayName: string
}

export interface FinanceReceipt {
  invoiceId: string
  amountRials: number
  method: 'cash' | 'card_terminal'
  financialAccountId?: string
}

export interface FinanceReceiptResult {
  observedRials: number
  /** Taken off the balance. */
  allocatedRials: number
  /** Left to the customer's credit. */
  creditRials: number
  invoiceRemainderRials: number
}

export interface FinanceMonthSummary {
  incomeRials: number
  expenseRials: number
  netRials: number
}

export interface FinanceExpenseBody {
  category: string
  amountRials: number
  occurredAt: string
  payee?: string
}

export interface FinanceExpense extends Omit<FinanceExpenseBody, 'payee'> {
  id: string
  payee?: string | null
  /** Only where a single expense was asked for. */
  paid?: boolean
}

export interface FinanceMovement {
  kind: SalonFinanceMovementKind
  id: string
  description?: string | null
  occurredAt: string
  amountRials: number
  /** Only where a single movement was asked for. */
  direction?: 'in' | 'out'
}

export interface CustomerPayment {
  id: string
  kind: string
  status: string
  /** Of the customer's credit. */
  direction?: 'in' | 'out' | null
  occurredAt: string
  amountRials: number
  proofCount: number
  appointmentId?: string | null
}

export interface CustomerPaymentTotals {
  confirmedCollectedBaseRials: number
  openInvoiceRials: number
  creditBalanceRials: number
}

export interface CustomerPaymentsPage {
  data: CustomerPayment[]
  meta: ListMeta & { summary: CustomerPaymentTotals }
}
