import { useState } from 'react'
import {
  type ConfirmBody,
  confirmPaymentRequest,
  rejectPaymentRequest,
  requestPaymentInformation,
  reversePaymentRequest,
} from '../books/calls'
import { paymentDependencies } from '../books/dependencies'
import type { PaymentRequest } from '../books/records'
import { getLatestFailure, useFinanceMutation, useReadOutcome } from '../books/use-finance-mutation'

const WITH_REASON = { info: requestPaymentInformation, reject: rejectPaymentRequest, reverse: reversePaymentRequest }

export type ReasonAction = keyof typeof WITH_REASON

/** What a reviewer can do with one request. */
export function useReviewWrites({ id, status }: PaymentRequest) {
  const [statusAtPress, setStatusAtPress] = useState(status)
  const hasMovedOn = status !== statusAtPress
  const confirm = useFinanceMutation((businessId, body: ConfirmBody) => {
    setStatusAtPress(status)
    return confirmPaymentRequest(businessId, id, body)
  }, paymentDependencies)
  const withReason = useFinanceMutation(
    (businessId, { action, reason }: { action: ReasonAction; reason: string }) => {
      setStatusAtPress(status)
      return WITH_REASON[action](businessId, id, reason)
    },
    // A rejected claim is left to be reconciled.
    [...paymentDependencies, 'reconciliations'],
  )
  const failure = getLatestFailure(useReadOutcome(confirm, hasMovedOn), useReadOutcome(withReason, hasMovedOn))
  // "Confirmed" must not go on standing under a request that was reversed since.
  const answered = withReason.isSuccess && withReason.submittedAt > confirm.submittedAt ? null : confirm.data
  const outcome: ConfirmOutcome | null = answered ? (answered.status === 'confirmed' ? 'confirmed' : 'mismatch') : null
  return { confirm, withReason, hasMovedOn, outcome, failure }
}

export type ConfirmOutcome = 'confirmed' | 'mismatch'

export type ReviewWrites = ReturnType<typeof useReviewWrites>
