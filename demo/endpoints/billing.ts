/*
 * Reports the SMS credits stored on the business and how many of its messages are still pending,
 * counted anew on each call.
 */
import type { SmsBalance } from '@/shared/lib/api/openapi/records/sms'
import { type Endpoint, inBusiness } from '../http/endpoint'

export const billingEndpoints: readonly Endpoint[] = [
  inBusiness('GET /sms/balance', 'sms.view', ({ salon, business }): SmsBalance => {
    const waiting = salon.sms.where('businessId', business.id).filter(({ status }) => status === 'pending')
    return { availableCredits: business.smsCredits, inQueueSms: waiting.length }
  }),
]
