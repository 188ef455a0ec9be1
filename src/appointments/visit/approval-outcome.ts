import type { AppointmentNotification } from '@/shared/lib/api/openapi/records/appointments'
import type { TextKey } from '@/texts'
import type { ToastType } from '@/ui/toasts/toast'

interface ApprovalAnswer {
  data?: { success?: boolean | null; notifications?: AppointmentNotification[] | null } | null
}

export function parseApprovalResponse(answer: ApprovalAnswer | null | undefined) {
  return { success: answer?.data?.success ?? true, notifications: answer?.data?.notifications ?? [] }
}

export type SmsDeliveryOutcome = 'sent' | 'failed' | 'awaiting_credit' | 'skipped' | 'none'

/** What became of the customer's SMS; one that is still on its way has no outcome yet. */
export function getSmsDeliveryOutcome(notifications: readonly AppointmentNotification[]): SmsDeliveryOutcome {
  const messages = notifications.filter(({ channel }) => channel === 'sms')
  const statuses = messages.map(({ status }) => status)
  if (statuses.includes('sent')) return 'sent'
  if (statuses.includes('failed')) return 'failed'
  if (messages.some(({ error }) => /insufficient_balance/i.test(error ?? ''))) return 'awaiting_credit'
  return statuses.length > 0 && statuses.every((status) => status === 'skipped') ? 'skipped' : 'none'
}

interface ApprovalMessage {
  messageKey: TextKey<'appointments'>
  variant: ToastType
}

/** What the member reads after confirming an online booking. */
export function getApprovalConfirmMessage(
  outcome: SmsDeliveryOutcome,
  { smsPackageLikelySent }: { smsPackageLikelySent: boolean },
): ApprovalMessage {
  // For example, the customer has no phone: nothing went out, and nothing will.
  if (outcome === 'skipped') return { messageKey: 'messages.statusUpdated', variant: 'success' }
  if (outcome === 'failed') return { messageKey: 'messages.approvalConfirmedSmsFailed', variant: 'warning' }
  return outcome === 'sent' || (outcome === 'none' && smsPackageLikelySent)
    ? { messageKey: 'messages.approvalConfirmed', variant: 'success' }
    : { messageKey: 'messages.approvalConfirmedSmsPending', variant: 'info' }
}
