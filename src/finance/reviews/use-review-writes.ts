import {
  type ConfirmBody,
  confirmPaymentRequest,
  rejectPaymentRequest,
  requestPaymentInformation,
  reversePaymentRequest,
} from '../books/calls'
import { paymentDependencies } from '../books/dependencies'
import { getLatestFailure, useFinanceMutation } from '../books/use-finance-mutation'

const WITH_REASON = { info: requestPaymentInformation, reject: rejectPaymentRequest, reverse: reversePaymentRequest }

export type ReasonAction = keyof typeof WITH_REASON

/** What a reviewer can do with one request. */
export function useReviewWrites(requestId: string) {
  const confirm = useFinanceMutation(
    (businessId, body: ConfirmBody) => confirmPaymentRequest(businessId, requestId, body),
    paymentDependencies,
  )
  const withReason = useFinanceMutation(
    (businessId, { action, reason }: { action: ReasonAction; reason: string }) =>
      WITH_REASON[action](businessId, requestId, reason),
    // A rejected claim is left to be reconciled.
    [...paymentDependencies, 'reconciliations'],
  )
  // "Confirmed" must not go on standing under a request that was reversed since.
  const answered = withReason.isSuccess && withReason.submittedAt > confirm.submittedAt ? null : confirm.data
  const outcome: ConfirmOutcome | null = answered ? (answered.status === 'confirmed' ? 'confirmed' : 'mismatch') : null
  return { confirm, withReason, outcome, failure: getLatestFailure(confirm, withReason) }
}

export type ConfirmOutcome = 'confirmed' | 'mismatch'

export type ReviewWrites = ReturnType<typeof useReviewWrites>
