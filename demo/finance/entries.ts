import { defineTable } from '../salon'

// The one set of entries. No total, balance or status of an invoice is stored: figures.ts works them out.

export interface StoredLine {
  id: string
  serviceId: string
  serviceName: string
  /** Who did the work; nobody for a walk-in. */
  personnelId: string | null
  quantity: number
  unitRials: number
}

export type CancellationState = 'cancelled' | 'pending_financial_settlement' | 'deposit_kept' | 'deposit_refunded'

export interface StoredInvoice {
  id: string
  businessId: string
  /** Null for a walk-in. */
  appointmentId: string | null
  /** Null for a guest. */
  customerId: string | null
  /** Her name at that time. It stays when her record is deleted. */
  customerName: string | null
  createdAt: string
  lines: readonly StoredLine[]
  discountRials: number
  /** When it became income: the visit was completed, or the walk-in finalised. */
  recognizedAt: string | null
  /** When a visit's invoice was closed and its earnings posted. */
  closedAt: string | null
  cancellation: { state: CancellationState; at: string } | null
}

/** Money that came in for an invoice. */
export interface StoredPayment {
  id: string
  businessId: string
  invoiceId: string
  kind: 'deposit' | 'settlement'
  method: 'cash' | 'card_terminal' | 'bank_transfer'
  /** Of a transfer the base, without its suffix. */
  amountRials: number
  occurredAt: string
  accountId: string | null
  /** The request that a transfer answered. */
  requestId: string | null
  /** A reversed payment counts nowhere. */
  reversedAt: string | null
}

export type RequestStatus =
  | 'open'
  | 'awaiting_confirmation'
  | 'additional_information_needed'
  | 'confirmed'
  | 'rejected'
  | 'cancelled'
  | 'reversed'
  | 'expired'
  | 'review_lapsed'

/** Asks a customer for a transfer, to the card that the salon had then. */
export interface StoredRequest {
  id: string
  businessId: string
  invoiceId: string
  appointmentId: string
  kind: 'deposit' | 'settlement'
  status: RequestStatus
  baseRials: number
  /** Added to a deposit, so that equal ones can be told apart in the bank. */
  suffixToman: number
  cardNumber: string
  accountHolderName: string
  createdAt: string
  expiresAt: string
  declaredAt: string | null
  sourceCardLast4: string | null
}

export interface StoredReconciliation {
  id: string
  businessId: string
  paymentRequestId: string
  appointmentId: string
  reason: 'late_declare' | 'review_lapsed' | 'rejected_claim' | 'customer_cancelled_after_claim' | 'other'
  createdAt: string
  /** Null while it is open. */
  outcome: string | null
}

/** A member's part of one line of a closed invoice. */
export interface StoredEarning {
  id: string
  businessId: string
  invoiceId: string
  lineId: string
  personnelId: string
  earningRials: number
  postedAt: string
}

/** Money handed to a member; one that failed pays nothing. */
export interface StoredPayout {
  id: string
  businessId: string
  personnelId: string
  amountRials: number
  status: 'confirmed' | 'failed'
  occurredAt: string
}

export interface StoredExpense {
  id: string
  businessId: string
  category: string
  amountRials: number
  occurredAt: string
  payee: string | null
  paid: boolean
}

export interface StoredAccount {
  id: string
  businessId: string
  kind: 'cash' | 'card_terminal'
  displayName: string
  isActive: boolean
}

export type DepositPolicy = 'KEEP_DEPOSIT' | 'REFUND_DEPOSIT' | 'MANAGER_DECISION'

/** Under the id of its business; there is none until a card is stored. */
export interface StoredSettings {
  id: string
  cardNumber: string
  accountHolderName: string
  defaultDepositBaseRials: number
  isActive: boolean
  onlineCollectionMode: 'none' | 'card_to_card'
  cancellationPolicy: Record<'onCustomerCancel' | 'onSalonCancel', DepositPolicy>
}

export const invoices = defineTable<StoredInvoice>()
export const payments = defineTable<StoredPayment>()
export const requests = defineTable<StoredRequest>()
export const reconciliations = defineTable<StoredReconciliation>()
export const earnings = defineTable<StoredEarning>()
export const payouts = defineTable<StoredPayout>()
export const expenses = defineTable<StoredExpense>()
export const accounts = defineTable<StoredAccount>()
export const settings = defineTable<StoredSettings>()
/** Under her id: a member who gets a fixed sum for each line instead of a share. */
export const fixedWages = defineTable<{ id: string; rials: number }>()
