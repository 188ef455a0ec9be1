/*
 * Joins the endpoints for tickets, referrals, notifications and automatic messages into one area,
 * with its seed and the release of held messages as its catch-up step.
 */
import type { Area } from '../area'
import { releaseHeldSms, smsEventEndpoints } from './automatic-sms'
import { notificationEndpoints } from './notifications'
import { referralEndpoints } from './referral'
import { seedSupport } from './seed'
import { ticketEndpoints } from './tickets'

export const area: Area = {
  endpoints: [...ticketEndpoints, ...referralEndpoints, ...notificationEndpoints, ...smsEventEndpoints],
  seed: seedSupport,
  catchUp: releaseHeldSms,
}
