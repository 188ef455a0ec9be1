/*
 * Reads the stored messages of the calling business in three ways: those still pending, the whole
 * log page by page, and the number sent. All three go through one helper, which narrows the
 * messages to the business.
 */
import type { PendingSms, SmsReportSummary, SmsUsageLog } from '@/shared/lib/api/openapi/records/sms'
import { DAY_MS, toIso } from '../clock'
import { page } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import type { StoredSms } from '../salon'

/**
 * Counted from sentAt, so a message queued on Monday at 10:00 expires on Wednesday at 10:00.
 */
const QUEUE_LIFE_MS = 2 * DAY_MS

/**
 * Without a status it gives the messages of every state. The filter also makes a new array, which
 * the usage list can sort in place.
 */
const messagesOf = ({ salon, business }: BusinessCall, status?: StoredSms['status']) =>
  salon.sms.where('businessId', business.id).filter((message) => !status || message.status === status)

export const smsUsageEndpoints: readonly Endpoint[] = [
  inBusiness('GET /sms/pending', 'sms.view', (call): PendingSms[] =>
    messagesOf(call, 'pending').map(({ id, type, recipientPhone, sentAt }) => ({
      id,
      type,
      recipientPhone,
      expiresAt: toIso(Date.parse(sentAt) + QUEUE_LIFE_MS),
    })),
  ),

  inBusiness('GET /sms/usage', 'sms.view', (call) => {
    // ISO times in one format sort as text in the order of time.
    const newestFirst = messagesOf(call).sort((a, b) => (a.sentAt < b.sentAt ? 1 : -1))
    return page(newestFirst, call.query, ({ businessId, ...line }): SmsUsageLog => line)
  }),

  inBusiness(
    'GET /sms/reports/summary',
    'sms.view',
    (call): SmsReportSummary => ({ totalSent: messagesOf(call, 'sent').length }),
  ),
]
