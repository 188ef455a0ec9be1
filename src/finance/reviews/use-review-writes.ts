/*
 * Bundles the writes on one payment request and works out how they ended. Each write notes the
 * status that the request had when it was started; once a newer status comes in through the props,
 * readOutcome compares the two. useReadOutcome gets that verdict together with the mutation, and
 * the two settled results give the latest failure. The answer to a confirmation is judged apart,
 * since it carries a status of its own.
 */
import { useState } from 'react'
import {
  type ConfirmBody,
  confirmPaymentRequest,
  rejectPaymentRequest,
  requestPaymentInformation,
  reversePaymentRequest,
} from '../data/calls'
import { paymentDependencies } from '../data/dependencies'
import type { PaymentRequest } from '../data/records'
import { getLatestFailure, type ReadOutcome, useFinanceMutation, useReadOutcome } from '../data/use-finance-mutation'

/**
 * The keys make up ReasonAction, so a further entry here also demands its final status in
 * STATUS_AFTER.
 */
const WITH_REASON = { info: requestPaymentInformation, reject: rejectPaymentRequest, reverse: reversePaymentRequest }

export type ReasonAction = keyof typeof WITH_REASON

const STATUS_AFTER: Record<ReasonAction | 'confirm', string> = {
  confirm: 'confirmed',
  info: 'additional_information_needed',
  reject: 'rejected',
  reverse: 'reversed',
}

/** What a reviewer can do with one request. */
export function useReviewWrites({ id, status }: PaymentRequest) {
  const [statusAtPress, setStatusAtPress] = useState(status)
  const confirm = useFinanceMutation((businessId, body: ConfirmBody) => {
    setStatusAtPress(status)
    return confirmPaymentRequest(businessId, id, body)
  }, paymentDependencies)
  const withReason = useFinanceMutation(
    (businessId, { action, reason }: { action: ReasonAction; reason: string }) => {
      setStatusAtPress(status)
      return WITH_REASON[action](businessId, id, reason)
    },
    // A declared transfer that is rejected becomes a reconciliation.
    [...paymentDependencies, 'reconciliations'],
  )
  // A colleague may have decided otherwise meanwhile.
  const readOutcome = (action: keyof typeof STATUS_AFTER): ReadOutcome => {
    // An unchanged status tells nothing about the write yet. After a press on reject, 'rejected'
    // gives 'done', while 'confirmed' gives 'overtaken'.
    if (status === statusAtPress) return 'open'
    return status === STATUS_AFTER[action] ? 'done' : 'overtaken'
  }
  const reasonOutcome = withReason.variables ? readOutcome(withReason.variables.action) : 'open'
  const settledConfirm = useReadOutcome(confirm, readOutcome('confirm'))
  const settledReason = useReadOutcome(withReason, reasonOutcome)
  const failure = getLatestFailure(settledConfirm, settledReason)
  // "Confirmed" must not go on standing under a request that was reversed since.
  const answered = settledReason.isSuccess && withReason.submittedAt > confirm.submittedAt ? null : confirm.data
  // A confirmation can succeed as a call and still answer with another status than 'confirmed':
  // that is the mismatch.
  const outcome: ConfirmOutcome | null = answered ? (answered.status === 'confirmed' ? 'confirmed' : 'mismatch') : null
  return { confirm: settledConfirm, withReason, reasonOutcome, outcome, failure }
}

export type ConfirmOutcome = 'confirmed' | 'mismatch'

export type ReviewWrites = ReturnType<typeof useReviewWrites>
