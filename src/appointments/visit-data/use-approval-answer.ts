import { useTranslation } from 'react-i18next'
import { hasSmsCredits, useSmsBalanceQuery } from '@/session/salon/sms-balance.query'
import { useWrite } from '@/session/writes/use-write'
import { toast } from '@/ui/toasts/toast'
import { getApprovalConfirmMessage, getSmsDeliveryOutcome, type SmsDeliveryOutcome } from '../visit/approval-outcome'
import { useConfirmAppointmentApprovalMutation, useRejectAppointmentApprovalMutation } from './appointment.mutations'

/**
 * Confirms or rejects an online booking and tells what came of it, also when its card is gone by then. Both promise
 * whether it was carried out; of a failure the member has been told.
 */
export function useApprovalAnswer(businessId: string) {
  const { t } = useTranslation('appointments')
  const { data: smsBalance, refetch } = useSmsBalanceQuery({ businessId })
  const confirmation = useWrite(useConfirmAppointmentApprovalMutation())
  const rejection = useWrite(useRejectAppointmentApprovalMutation())

  /** Not waited for: the question must not stay open, ready to be answered again, while the credit is read. */
  const tellOutcome = async (outcome: SmsDeliveryOutcome) => {
    // Whether an SMS that still waits will go out depends on the credit, which others may have used up meanwhile.
    const balance = outcome === 'none' && smsBalance ? (await refetch()).data : smsBalance
    const { messageKey, variant } = getApprovalConfirmMessage(outcome, { smsPackageLikelySent: hasSmsCredits(balance) })
    toast[variant](t(messageKey))
  }

  const confirm = (appointmentId: string): Promise<boolean> =>
    confirmation.send(
      { businessId, appointmentId },
      {
        success: ({ notifications }) => {
          void tellOutcome(getSmsDeliveryOutcome(notifications))
          return undefined
        },
      },
    )

  const reject = (appointmentId: string, typedReason: string): Promise<boolean> => {
    const reason = typedReason.trim()
    const success = t(reason ? 'messages.approvalRejectedWithReason' : 'messages.approvalRejected', { reason })
    return rejection.send({ businessId, appointmentId, payload: reason ? { reason } : {} }, { success })
  }

  return { confirm, isConfirming: confirmation.isPending, reject }
}
