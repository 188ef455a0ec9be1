/*
 * Follows an SMS notification through to the message shown after a confirmation. The likely-sent
 * flag stays true throughout, so the first two rows prove that a recorded outcome outweighs it;
 * only the pending row relies on it.
 */
import { expect, test } from 'vitest'
import { getApprovalConfirmMessage, getSmsDeliveryOutcome } from './approval-outcome'

test.each([
  ['skipped', 'insufficient_balance_or_flush_pending', 'messages.approvalConfirmedSmsPending'],
  ['skipped', 'no_customer_phone', 'messages.statusUpdated'],
  ['pending', 'silence_deferred', 'messages.approvalConfirmed'],
] as const)('a confirmation whose SMS is %s with "%s" says %s', (status, error, messageKey) => {
  const outcome = getSmsDeliveryOutcome([{ channel: 'sms', status, error }])
  // A few credits are left, too few for this message.
  expect(getApprovalConfirmMessage(outcome, { smsPackageLikelySent: true }).messageKey).toBe(messageKey)
})
