import { buildBookingUrl } from '@/session/salon/booking-url'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'

export interface AppointmentInvoiceGateInput {
  appointmentStatus: string
  invoiceStatus: string
  remainingRials?: number | null
  confirmedDepositBaseRials: number
  earningsFinalized: boolean
  /** The salon has a card for transfers. Absent while nobody knows. */
  settingsActive?: boolean
  hasOpenSettlement: boolean
  /** The customer says that she has paid, and nobody has reviewed it. */
  hasDeclaredTransfer: boolean
  excessDepositRials: number
}

export type AppointmentInvoiceGate =
  | { kind: 'hidden'; reason: 'pending_approval' | 'rejected' | 'no_show' | 'hold' }
  | { kind: 'cancellation_done'; outcome: 'deposit_kept' | 'deposit_refunded' }
  | {
      kind:
        | 'cancellation'
        | 'locked'
        | 'review'
        | 'existing'
        | 'close'
        | 'settings_required'
        | 'settlement'
        | 'deposit_or_settlement'
    }

/** Somebody has said what becomes of a cancelled visit's deposit. */
export const isDepositDecided = (invoiceStatus: string): invoiceStatus is 'deposit_kept' | 'deposit_refunded' =>
  invoiceStatus === 'deposit_kept' || invoiceStatus === 'deposit_refunded'

function getCancelledGate(invoiceStatus: string): AppointmentInvoiceGate {
  if (invoiceStatus === 'pending_financial_settlement') return { kind: 'cancellation' }
  if (isDepositDecided(invoiceStatus)) return { kind: 'cancellation_done', outcome: invoiceStatus }
  return { kind: 'hidden', reason: 'rejected' }
}

/** The gate of a visit that is still to come or is done. */
function getPaymentGate(input: AppointmentInvoiceGateInput): AppointmentInvoiceGate {
  const isCompleted = input.appointmentStatus === AppointmentStatus.Completed
  // The declared money may be in the bank already. Asked for again, it is paid twice; a closed invoice can't take it.
  if (input.hasDeclaredTransfer) return { kind: 'review' }
  if (input.earningsFinalized) return { kind: 'locked' }
  if (input.hasOpenSettlement) return { kind: 'existing' }
  if ((input.remainingRials ?? 0) <= 0) {
    return { kind: isCompleted && input.excessDepositRials <= 0 ? 'close' : 'locked' }
  }
  if (input.settingsActive === false) return { kind: 'settings_required' }
  if (isCompleted) return { kind: 'settlement' }
  const isAhead = [AppointmentStatus.Confirmed, AppointmentStatus.Scheduled].some((s) => s === input.appointmentStatus)
  if (!isAhead) return { kind: 'hidden', reason: 'rejected' }
  return { kind: input.confirmedDepositBaseRials > 0 ? 'settlement' : 'deposit_or_settlement' }
}

/** Which payment controls a visit's invoice may offer. */
export function getAppointmentInvoiceGate(input: AppointmentInvoiceGateInput): AppointmentInvoiceGate {
  switch (input.appointmentStatus) {
    case AppointmentStatus.PendingApproval:
    case AppointmentStatus.Rejected:
    case AppointmentStatus.NoShow:
      return { kind: 'hidden', reason: input.appointmentStatus }
    case AppointmentStatus.AwaitingDeposit:
      return { kind: 'hidden', reason: 'hold' }
    case AppointmentStatus.Cancelled:
      return getCancelledGate(input.invoiceStatus)
    default:
      return getPaymentGate(input)
  }
}

interface PayUrlParts {
  slug: string | null | undefined
  appointmentId: string
  requestId: string
  status: string
}

/** The customer's page for an open payment request, under the salon's own booking address. */
export function buildAppointmentPayUrl({ slug, appointmentId, requestId, status }: PayUrlParts): string | null {
  const salon = buildBookingUrl(slug)?.replace(/\/$/, '')
  if (!salon || status !== 'open') return null
  return `${salon}/appointments/${encodeURIComponent(appointmentId)}/pay/${encodeURIComponent(requestId)}`
}
