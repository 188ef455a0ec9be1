/*
 * Fills the support area for the owner of the main business: two tickets, a row of invited
 * colleagues, some notifications, and a campaign of the second business that support has sent
 * back. Times are reckoned from the start of today in Tehran, so the stories keep their age
 * whenever the seed runs. The campaign and its notification are made together, because the second
 * points to the first.
 */
import type { TicketStatus } from '@/shared/lib/api/openapi/enumerations'
import type { SeedPlan } from '../area'
import { DAY_MS, HOUR_MS, startOfTehranDay, toIso } from '../clock'
import type { Records, StoredNotification } from '../salon'
import { MAIN, SECOND } from '../seed/businesses'
import { takeSnapshot } from '../sms/audiences'
import { campaigns } from '../sms/campaigns'
import { AGENT, tickets } from './tickets'

/**
 * The tickets, the invitations and the notifications all hang on this user id.
 */
const OWNER = 'user-negar'

/** An hour of a day gone by, in Tehran. */
type Moment = (daysAgo: number, hour: number) => string

export function seedSupport(records: Records, { now }: SeedPlan): void {
  // Hours may be fractions: at(4, 12.5) is 12:30 four days ago, and at(1, 11.1) is 11:06
  // yesterday.
  const at: Moment = (daysAgo, hour) => toIso(startOfTehranDay(now) - daysAgo * DAY_MS + hour * HOUR_MS)
  addTickets(records, at)
  addInvitedColleagues(records, at)
  addNotifications(records, at)
  addCampaignReview(records, at(4, 12.5))
}

function addTickets(records: Records, at: Moment): void {
  type Line = [createdAt: string, message: string]
  /** The owner and support take turns. */
  const add = (id: string, status: TicketStatus, title: string, [createdAt, message]: Line, ...later: Line[]) => {
    // Even places belong to support: of three later lines, the first and third are support's and
    // the second is the owner's. The status passed in has to fit the last speaker, as it is not
    // worked out here.
    const responses = later.map(([createdAt, message], index) => ({
      id: `${id}-${index}`,
      message,
      createdAt,
      isAdminResponse: index % 2 === 0,
      responderName: index % 2 === 0 ? AGENT : null,
    }))
    // The waiting time of a ticket is counted from updatedAt, so it has to be the time of the last
    // line, or of the opening if no line follows.
    const updatedAt = responses.at(-1)?.createdAt ?? createdAt
    const about = { id, userId: OWNER, title, status, priority: 'medium' } as const
    tickets(records).put({ ...about, message, responses, createdAt, updatedAt })
  }
  // Support spoke last, yesterday at 11:06, so the ticket is still within the three days after
  // which an answered one closes.
  add(
    'ticket-reminder',
    'responded',
    'پیامک یادآوری به یک مشتری نمی‌رسد',
    [at(2, 16.2), 'سلام. یکی از مشتری‌ها می‌گوید پیامک یادآوری نمی‌گیرد، ولی برای بقیه می‌رسد.'],
    [at(2, 17.75), 'سلام خانم رستمی. پیامک تأیید نوبت به ایشان می‌رسد؟'],
    [at(1, 9.4), 'پرسیدم؛ آن هم نمی‌رسد.'],
    [at(1, 11.1), 'شماره ایشان در پرونده یک رقم اشتباه دارد.\nآن را اصلاح کنید تا پیامک‌های بعدی برسد.'],
  )
  add(
    'ticket-address',
    'closed',
    'تغییر نشانی صفحه رزرو',
    [at(24, 12.5), 'می‌خواهم نشانی صفحه رزرو آنلاین را عوض کنم. از کجا باید اقدام کنم؟'],
    [at(24, 13.3), 'از تنظیمات، بخش رزرو آنلاین، می‌توانید نشانی را خودتان ویرایش کنید.'],
  )
}

/** With the two of the common seed and the two rewards, the owner's history holds 25 entries. */
function addInvitedColleagues(records: Records, at: Moment): void {
  for (let number = 1; number <= 21; number++) {
    // Numbers 1 and 2, the most recent, have not finished their profile. They show as pending in
    // the history, and the other 19 count towards the milestones.
    const isFinished = number > 2
    // Each number lies five days further back, up to 105 days. The remainder spreads the hours
    // between 9 and 20: number 1 comes at 12:42 and number 3 at 09:06.
    records.users.put({
      id: `user-invited-${number}`,
      phone: `0990777${String(number).padStart(4, '0')}`,
      name: isFinished ? 'همکار دعوت‌شده' : '',
      email: null,
      isEmailVerified: false,
      status: isFinished ? 'active' : 'pending_profile',
      passwordHash: null,
      referralCode: `INVITED${number}`,
      invitedBy: OWNER,
      createdAt: at(number * 5, 9 + ((number * 3.7) % 11)),
    })
  }
}

function addNotifications(records: Records, at: Moment): void {
  // The id is made from the type, so a second notification of the same type would replace the
  // first. The four below differ in type.
  const add = (news: Omit<StoredNotification, 'id' | 'userId'>) =>
    records.notifications.put({ id: `notification-${news.type}`, userId: OWNER, businessId: MAIN, ...news })
  add({
    type: 'MAINTENANCE_REMINDER',
    title: 'زمان ترمیم رسیده است',
    message: 'چند مشتری این هفته به ترمیم نیاز دارند.',
    createdAt: at(5, 9),
    isRead: true,
  })
  // The one unread entry of these four; the campaign review below is unread as well.
  add({
    type: 'PERSONNEL_INVITE',
    title: 'دعوت‌نامه فرستاده شد',
    message: 'مینا جعفری به همکاری دعوت شد.',
    createdAt: at(6, 14.5),
    isRead: false,
  })
  add({
    type: 'APPOINTMENT_CANCELLED',
    title: 'لغو نوبت',
    message: 'یک مشتری نوبت آنلاین خود را لغو کرد.',
    createdAt: at(8, 18.25),
    isRead: true,
  })
  add({
    type: 'PERSONNEL_ACCEPTED',
    title: 'همکار تازه',
    message: 'پریسا مرادی به تیم سالن پیوست.',
    createdAt: at(40, 11.4),
    isRead: true,
  })
}

/** A campaign of the second business. Only its metadata says so, which is why every business lists the news. */
function addCampaignReview(records: Records, reviewedAt: string): void {
  // The time of the review serves as the campaign's last change and as the moment of its snapshot,
  // and the notification carries the same time.
  const changedAt = Date.parse(reviewedAt)
  // Shared by the snapshot and the stored campaign, so that both have the same audience and text.
  const message = {
    businessId: SECOND,
    audience: { preset: 'allCustomers' },
    body: '{{name}} جان، این ماه ژلیش را با تخفیف انجام می‌دهیم. {{business_name}}',
  } as const
  // The fourth group of the id is 8001, where the main business's campaigns have 8000, so the two
  // seeds cannot overwrite each other. The counts are 0 because a campaign sent back for changes
  // has sent nothing.
  const { id, title } = campaigns(records).put({
    ...message,
    id: '00000000-0000-4000-8001-000000000001',
    version: 1,
    status: 'CHANGES_REQUESTED',
    title: 'تخفیف ژلیش',
    snapshot: takeSnapshot(records, message, changedAt),
    changedAt,
    failed: 0,
    sent: 0,
    reserved: 0,
    scheduledAt: null,
    createdAt: toIso(changedAt - HOUR_MS),
    lastReviewReason: 'درصد تخفیف و مهلت آن را در متن بیاورید.',
  })
  // It has no businessId on purpose: the list lets such a notification through whatever business
  // is asked for.
  records.notifications.put({
    id: 'notification-campaign',
    userId: OWNER,
    type: 'SMS_CAMPAIGN_REVIEW',
    title: 'پیام گروهی نیاز به اصلاح دارد',
    message: `پشتیبانی «${title}» را بررسی کرد.`,
    createdAt: reviewedAt,
    isRead: false,
    metadata: { campaignId: id, businessId: SECOND },
  })
}
