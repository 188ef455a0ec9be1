/*
 * Gives the main business a past of group messages: two saved customer lists, then one campaign
 * for each plan, with a log entry for every message that was tried. The customers must be in the
 * records beforehand, since the lists are cut from them. The counts on a campaign and the states
 * of its log entries come from the same numbers, so they agree.
 */
import type { SmsCampaignStatus } from '@/shared/lib/api/openapi/enumerations'
import type { SmsCampaignAudiencePreset } from '@/shared/lib/api/openapi/records/sms'
import { DAY_MS, HOUR_MS, startOfTehranDay, toIso } from '../clock'
import type { Records } from '../salon'
import { MAIN } from '../seed/businesses'
import { type Audience, countCredits, savedSegments, takeSnapshot } from './audiences'
import { campaigns } from './campaigns'

/**
 * daysAgo may be a fraction: 0.1 puts the draft 2.4 hours back. The audience 'list' is no preset
 * but stands for the saved colour segment.
 */
type Plan = [
  daysAgo: number,
  status: SmsCampaignStatus,
  audience: SmsCampaignAudiencePreset | 'list',
  title: string,
  body: string,
]

/** Oldest first. None waits for support, whose answer would ring the bell of a salon that has just opened. */
const PLANS: readonly Plan[] = [
  [150, 'SENT', 'vip', 'ساعت کاری تازه', '{{name}} عزیز، از این هفته پنجشنبه‌ها تا ساعت ۲۰ پذیرای شما هستیم.'],
  [120, 'CANCELLED', 'allCustomers', 'تعطیلی سالن', '{{business_name}} فردا به دلیل تعمیرات تعطیل است.'],
  [95, 'SENT', 'list', 'کلاس خودآرایی', '{{name}} جان، ثبت‌نام کلاس خودآرایی آغاز شد. {{business_phone}}'],
  [80, 'EXPIRED', 'neverVisited', 'اولین مراجعه', 'برای اولین مراجعه به {{business_name}} یک هدیه کنار گذاشته‌ایم.'],
  [61, 'SENT', 'birthdayThisMonth', 'هدیه تولد', '{{name}} عزیز، تولدتان مبارک! این ماه براشینگ مهمان ما هستید.'],
  [
    40,
    'FAILED',
    'newLast30Days',
    'خوشامد به تازه‌واردها',
    '{{gender_prefix}} {{name}}، به {{business_name}} خوش آمدید.',
  ],
  [24, 'SENT', 'list', 'مراقبت از رنگ مو', '{{name}} جان، برای ماندگاری رنگ از شامپوی بدون سولفات استفاده کنید.'],
  [12, 'PARTIALLY_SENT', 'vip', 'هفته کراتین', '{{name}} عزیز، این هفته کراتین با ۲۰ درصد تخفیف انجام می‌شود.'],
  [
    4,
    'AWAITING_CREDITS',
    'allCustomers',
    'جشنواره سالگرد',
    '{{name}} عزیز، {{business_name}} پنج‌ساله شد! تا پایان ماه همه خدمات با ۱۵ درصد تخفیف انجام می‌شود.',
  ],
  [3, 'CHANGES_REQUESTED', 'vip', 'قرعه‌کشی ماه', '{{name}} جان، در قرعه‌کشی ما شرکت کنید و جایزه ببرید.'],
  [1, 'SCHEDULED', 'birthdayThisMonth', 'تبریک تولد این ماه', '{{name}} عزیز، تولدتان مبارک! {{business_name}}'],
  [0.1, 'DRAFT', 'list', 'یادآوری ترمیم', '{{name}} جان، وقت ترمیم {{last_service}} رسیده است. منتظرتان هستیم.'],
]

function countFailed(status: SmsCampaignStatus, total: number): number {
  // Rounded up, so that a campaign sent in part has a failure as soon as it has a message: 13
  // messages give 3 failed and 10 sent.
  if (status === 'PARTIALLY_SENT') return Math.ceil(total / 6)
  return status === 'FAILED' ? total : 0
}

export function seedCampaigns(records: Records, now: number): void {
  const ids = records.customers.where('businessId', MAIN).map(({ id }) => id)
  // Kept in a variable because the plans marked 'list' address these same customers. With fewer
  // than 18 customers the slice is just shorter.
  const colour = savedSegments(records).put({
    id: 'segment-colour',
    businessId: MAIN,
    name: 'مشتریان رنگ و لایت',
    description: 'کسانی که هر فصل برای رنگ می‌آیند.',
    customerIds: ids.slice(0, 18),
  })
  // Starts where the colour segment ends, so no customer is in both.
  savedSegments(records).put({
    id: 'segment-brides',
    businessId: MAIN,
    name: 'عروس‌های امسال',
    customerIds: ids.slice(18, 25),
  })

  for (const [index, [daysAgo, status, group, title, body]] of PLANS.entries()) {
    // The id follows from the place in PLANS, so the first plan ends in 000000000001 at each
    // seeding. Inserting a plan shifts the ids of those after it.
    const id = `00000000-0000-4000-8000-${String(index + 1).padStart(12, '0')}`
    const changedAt = now - daysAgo * DAY_MS
    const audience: Audience = group === 'list' ? { customerIds: colour.customerIds } : { preset: group }
    const snapshot = takeSnapshot(records, { businessId: MAIN, audience, body }, now)
    // In the other states no message counts as tried; the empty list then makes failed and sent 0
    // and leaves the log below without entries.
    const tried = ['SENT', 'PARTIALLY_SENT', 'FAILED'].includes(status) ? snapshot.messages : []
    const failed = countFailed(status, tried.length)
    const isScheduled = status === 'SCHEDULED'
    // Credits are reserved just for the scheduled campaign, whose messages are still to go out, at
    // 11:00 in Tehran three days from today.
    campaigns(records).put({
      id,
      businessId: MAIN,
      version: 1,
      status,
      title,
      body,
      audience,
      snapshot,
      changedAt,
      failed,
      sent: tried.length - failed,
      reserved: isScheduled ? countCredits(snapshot.messages) : 0,
      scheduledAt: isScheduled ? toIso(startOfTehranDay(now) + 3 * DAY_MS + 11 * HOUR_MS) : null,
      createdAt: toIso(changedAt - HOUR_MS),
      lastReviewReason: status === 'CHANGES_REQUESTED' ? 'نام سالن و مهلت قرعه‌کشی را در متن بیاورید.' : null,
    })
    // The first places are the failed ones: of 12 messages sent in part, 0 and 1 are logged as
    // failed and 2 to 11 as sent.
    for (const [place, { phone }] of tried.entries()) {
      records.sms.put({
        id: `${id}-${place}`,
        businessId: MAIN,
        type: 'marketing',
        recipientPhone: phone,
        status: place < failed ? 'failed' : 'sent',
        sentAt: toIso(changedAt),
      })
    }
  }
}
