/*
 * Carries a feedback invitation from a completed visit to an answer. The visit listener queues it
 * with a `dueAt`, and `runSurvey` moves what is due by the salon's clock: a pending one is sent,
 * skipped or put off, an unanswered one gets its answer. Both steps return a changed record and
 * leave storing it to `runSurvey`, so the table holds the state between runs.
 */
import type { FeedbackFailureReason } from '@/shared/lib/api/openapi/records/feedback'
import { MINUTE_MS, toIso } from '../clock'
import type { Listeners } from '../events'
import { findSilenceEnd, sendSms } from '../messages'
import type { Salon } from '../salon'
import { isSmsEventOn } from '../sms-events'
import { commentsFor } from './comments'
import {
  consentOf,
  consents,
  draftInvitation,
  type Invitation,
  invitations,
  isComplaint,
  settingsOf,
  withAnswer,
} from './records'

const SMS_EVENT = 'feedback'

export const inviteAfterVisit: Listeners['visitStatusChanged'] = (salon, { visit }) => {
  const now = salon.clock.now()
  const invitation = draftInvitation(visit, now)
  // A visit that was completed automatically is completed once more when a member confirms it.
  if (visit.status !== 'completed' || invitations(salon).get(invitation.id)) return
  const dueAt = now + settingsOf(salon, visit.businessId).smsDelayMinutes * MINUTE_MS
  invitations(salon).put({ ...invitation, dueAt })
}

export const forgetCustomer: Listeners['customerRemoved'] = (salon, { customer }) => {
  for (const { id } of invitations(salon).where('customerId', customer.id)) invitations(salon).delete(id)
  consents(salon).delete(customer.id)
}

/**
 * The first obstacle in this order is the one reported: a customer without a phone who has also
 * opted out counts as `no_customer_phone`. Zero credits count as an empty wallet.
 */
function findObstacle(salon: Salon, { businessId, customerId }: Invitation): FeedbackFailureReason | undefined {
  if (!settingsOf(salon, businessId).isEnabled || !isSmsEventOn(salon, businessId, SMS_EVENT)) return 'feature_disabled'
  if (!salon.customers.get(customerId)?.phone) return 'no_customer_phone'
  if (consentOf(salon, customerId) === 'opted_out') return 'customer_opted_out'
  return salon.businesses.get(businessId)?.smsCredits ? undefined : 'insufficient_wallet_balance'
}

function send(salon: Salon, invitation: Invitation, at: number): Invitation {
  const failureReason = findObstacle(salon, invitation)
  // Without a `dueAt` no later run picks it up.
  if (failureReason) return { ...invitation, status: 'skipped', failureReason, dueAt: undefined }
  // Through the silence it stays in the queue: nobody answers a message that she hasn't got.
  const business = salon.businesses.get(invitation.businessId)
  const silenceEnd = business && findSilenceEnd(business, salon.clock.now())
  if (silenceEnd) return { ...invitation, dueAt: silenceEnd }
  sendSms(salon, invitation.businessId, SMS_EVENT, salon.customers.get(invitation.customerId)?.phone)
  // Dated from the planned moment, not from now, so a late run still records the message at the
  // time it was due.
  return { ...invitation, status: 'unanswered', sentAt: toIso(at), dueAt: at + MINUTE_MS }
}

/** The survey page is somebody else's, so the customers answer by themselves: by the last digit of their number. */
const RATING_BY_DIGIT = [5, 1, 2, 3, 4, 5, 4, 5, 5, 5]

function answer(salon: Salon, invitation: Invitation, at: number): Invitation {
  const { businessId, customerId } = invitation
  // A number ending in 1 gives rating 1 and the comment at 1 modulo the list's length. Without a
  // phone the digit is 0 and the rating 5.
  const digit = Number(salon.customers.get(customerId)?.phone?.at(-1) ?? 0)
  const rating = RATING_BY_DIGIT[digit] ?? 5
  const comments = commentsFor(rating)
  if (isComplaint({ rating }) && settingsOf(salon, businessId).managerAlertSmsEnabled) {
    const owner = salon.users.get(salon.businesses.get(businessId)?.ownerId ?? '')
    sendSms(salon, businessId, 'system', owner?.phone)
  }
  return withAnswer(invitation, rating, comments[digit % comments.length], at)
}

export function runSurvey(salon: Salon): void {
  const table = invitations(salon)
  const now = salon.clock.now()
  // Sending goes first and the second query sees its results: with a `dueAt` of 10:00 and the
  // clock at 10:05, an invitation is sent for 10:00 and answered for 10:01 in one run.
  for (const [status, step] of [
    ['pending', send],
    ['unanswered', answer],
  ] as const) {
    for (const invitation of table.where('status', status)) {
      if (invitation.dueAt !== undefined && invitation.dueAt <= now)
        table.put(step(salon, invitation, invitation.dueAt))
    }
  }
}
