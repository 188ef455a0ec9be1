/*
 * Serves the campaign requests of a business: listing, drafting, editing, submitting, copying,
 * cancelling and revising. Input is read and checked first, then a snapshot of the recipients is
 * taken, and the campaign is stored last, so a refusal leaves the table as it was. Changes to a
 * stored campaign go through findCurrent, which demands the version the caller last saw. What
 * happens after submission, such as review and sending, is left to campaigns.ts.
 */
import { z } from 'zod'
import type { SmsCampaignFields } from '@/shared/lib/api/openapi/records/sms'
import { DAY_MS, tehranMinutes, toIso } from '../clock'
import { Answer, page } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { newId } from '../salon'
import { type Audience, hasUnknownToken, savedSegments, takeSnapshot } from './audiences'
import {
  campaigns,
  change,
  isCancellable,
  phaseOf,
  reserveCredit,
  type StoredCampaign,
  shortfallOf,
  toCampaign,
  withdraw,
} from './campaigns'

/**
 * Neither audience nor savedSegmentId is required here, because an edit may leave both out;
 * readAudience decides whether that is allowed.
 */
const fieldsSchema = z.object({
  title: z.string().trim().min(1, 'عنوان را وارد کنید.').max(200),
  body: z.string(),
  scheduledAt: z.iso.datetime({ offset: true }).nullable(),
  audience: z
    .object({
      schemaVersion: z.literal(1),
      preset: z.enum(['allCustomers', 'vip', 'birthdayThisMonth', 'neverVisited', 'frequent', 'newLast30Days']),
      presetVersion: z.literal(1),
    })
    .optional(),
  savedSegmentId: z.string().optional(),
  version: z.int().optional(),
})
/** Names the campaign beside whatever else is sent, which is read on its own. */
const versionSchema = z.looseObject({ version: z.int() })

/** Not 409: under that status the app would take any of these for a colleague's change. */
const refuse = (code: string, message: string) => new Refusal(422, code, message)
const forbiddenStep = () => refuse('SMS_CAMPAIGN_INVALID_TRANSITION', 'این کار در وضعیت فعلی پیام ممکن نیست.')

/**
 * A campaign of another business gets the same 404 as one that does not exist, so the answer does
 * not reveal that the id is in use.
 */
function findCampaign({ salon, business }: BusinessCall, id: string): StoredCampaign {
  const campaign = campaigns(salon).get(id)
  if (campaign?.businessId !== business.id) throw new Refusal(404, 'SMS_CAMPAIGN_NOT_FOUND', 'پیام گروهی پیدا نشد.')
  return campaign
}

/** The campaign, if the caller has seen it as it is now. */
function findCurrent(call: BusinessCall, id = call.id): StoredCampaign {
  const campaign = findCampaign(call, id)
  // Every change raises the version, including the steps a campaign takes by itself. A caller who
  // saw version 3 is refused once the campaign has reached 4.
  if (campaign.version !== call.read(versionSchema).version) {
    throw new Refusal(
      409,
      'SMS_CAMPAIGN_VERSION_CONFLICT',
      'این پیام در این فاصله تغییر کرده است. نسخهٔ تازه را ببینید.',
    )
  }
  return campaign
}

/**
 * The limit applies to the trimmed text before its tokens are filled: 700 characters are ten parts
 * of 70, and long names can push a single message beyond that.
 */
function checkBody(body: string): void {
  const { length } = [...body.trim()]
  if (length === 0) throw refuse('SMS_MESSAGE_EMPTY', 'متن پیام خالی است.')
  if (length > 700) throw refuse('SMS_MESSAGE_TOO_LONG', 'متن پیام بیش از اندازه بلند است.')
  if (hasUnknownToken(body)) throw refuse('SMS_CAMPAIGN_UNKNOWN_TOKEN', 'متن پیام متغیر ناشناخته دارد.')
}

/**
 * Null means "send as soon as it is approved" and passes. Otherwise the time must lie after now,
 * less than seven days ahead, and between 8:00 and 21:00 in Tehran. 20:59 is 1259 minutes, about
 * 20.98 hours, and passes; 21:00 is exactly 21 and is refused.
 */
function checkSendTime(scheduledAt: string | null, now: number): void {
  if (!scheduledAt) return
  const moment = Date.parse(scheduledAt)
  const hour = tehranMinutes(moment) / 60
  if (moment <= now) throw refuse('SMS_CAMPAIGN_SCHEDULE_IN_PAST', 'زمان ارسال گذشته است.')
  if (moment >= now + 7 * DAY_MS) throw refuse('SMS_CAMPAIGN_SCHEDULE_TOO_FAR', 'زمان ارسال بیش از اندازه دور است.')
  if (hour < 8 || hour >= 21) throw refuse('SMS_CAMPAIGN_SCHEDULE_QUIET_HOURS', 'در این ساعت پیامک فرستاده نمی‌شود.')
}

/**
 * A preset wins over a saved list if both are sent. The kept audience is passed in by an edit
 * alone, so a new campaign must name its recipients.
 */
function readAudience({ salon, business }: BusinessCall, fields: SmsCampaignFields, kept?: Audience): Audience {
  if (fields.audience) return { preset: fields.audience.preset }
  if (fields.savedSegmentId) {
    const segment = savedSegments(salon).get(fields.savedSegmentId)
    // Covers both a list that is gone and one that belongs to another business.
    if (segment?.businessId !== business.id) throw refuse('CUSTOMER_SELECTION_INVALID', 'این فهرست دیگر وجود ندارد.')
    return { customerIds: segment.customerIds }
  }
  if (!kept) throw refuse('SMS_CAMPAIGN_SEGMENT_REQUIRED', 'گیرندگان پیام مشخص نیست.')
  return kept
}

type Content = Pick<StoredCampaign, 'businessId' | 'title' | 'body' | 'scheduledAt' | 'audience'>

const withSnapshot = ({ salon }: BusinessCall, content: Content) => ({
  ...content,
  snapshot: takeSnapshot(salon, content, salon.clock.now()),
})

function readContent(call: BusinessCall, kept?: Audience) {
  const fields = call.read(fieldsSchema)
  const { title, body } = fields
  checkBody(body)
  checkSendTime(fields.scheduledAt, call.salon.clock.now())
  // Brings whatever offset the client used into one form, on which the string comparison in
  // continueRequest depends.
  const scheduledAt = fields.scheduledAt && toIso(Date.parse(fields.scheduledAt))
  return withSnapshot(call, {
    businessId: call.business.id,
    title,
    body,
    scheduledAt,
    audience: readAudience(call, fields, kept),
  })
}

/** Not stored yet: a submission that is refused leaves nothing behind. */
const newDraft = ({ salon }: BusinessCall, content: Content & Pick<StoredCampaign, 'snapshot'>): StoredCampaign => ({
  ...content,
  id: newId(),
  version: 1,
  status: 'DRAFT',
  createdAt: salon.clock.iso(),
  changedAt: salon.clock.now(),
  lastReviewReason: null,
  reserved: 0,
  sent: 0,
  failed: 0,
})

/**
 * Resumes a campaign that was short of credit. It keeps the snapshot it already has and goes
 * straight to review, without SNAPSHOTTING again. The shortfall is checked before reserveCredit,
 * which would otherwise store the campaign as AWAITING_CREDITS once more and raise its version
 * instead of telling the caller.
 */
function continueRequest({ salon }: BusinessCall, campaign: StoredCampaign): StoredCampaign {
  if (campaign.scheduledAt && campaign.scheduledAt <= salon.clock.iso()) {
    throw refuse('SMS_CAMPAIGN_SCHEDULE_PASSED', 'زمان ارسال این پیام گذشته است.')
  }
  if (shortfallOf(salon, campaign) > 0) throw refuse('SMS_INSUFFICIENT_CREDITS', 'اعتبار پیامک کافی نیست.')
  return reserveCredit(salon, campaign)
}

/**
 * Starts the request of a draft, or resumes one that waits for credit. Credit is not looked at for
 * a draft yet; reserveCredit does that when the snapshot step is over.
 */
function submit(call: BusinessCall, campaign: StoredCampaign): StoredCampaign {
  const { salon } = call
  if (campaign.status === 'AWAITING_CREDITS') return continueRequest(call, campaign)
  if (phaseOf(campaign) !== 'drafting') throw forbiddenStep()
  // Checked again because a stored draft may have been saved long ago and its time may have passed
  // since.
  checkSendTime(campaign.scheduledAt, salon.clock.now())
  // The snapshot of the draft may be out of date, so the recipients are matched anew against the
  // customers of this moment.
  const { snapshot } = withSnapshot(call, campaign)
  if (snapshot.messages.length === 0)
    throw refuse('SMS_CAMPAIGN_EMPTY_RECIPIENTS', 'در این گروه کسی شمارهٔ معتبر ندارد.')
  // For a campaign submitted without being saved first, this is the first time it is stored, and
  // it starts out with version 2.
  return change(salon, campaign, { status: 'SNAPSHOTTING', snapshot })
}

/** A write answers with the campaign as it is afterwards. */
const write = (route: string, message: string, run: (call: BusinessCall) => StoredCampaign) =>
  inBusiness(route, 'sms.send', (call) => new Answer({ data: toCampaign(call.salon, run(call)), message }))

export const campaignEndpoints: readonly Endpoint[] = [
  inBusiness('GET /customers/segments', 'customer.read', ({ salon, business, query }) =>
    page(savedSegments(salon).where('businessId', business.id), query, ({ id, name, description }) => ({
      id,
      name,
      description,
    })),
  ),

  inBusiness('GET /sms/campaigns', 'sms.view', ({ salon, business, query }) =>
    page(campaigns(salon).where('businessId', business.id).toReversed(), query, (campaign) =>
      toCampaign(salon, campaign),
    ),
  ),

  inBusiness('GET /sms/campaigns/:id', 'sms.view', (call) => toCampaign(call.salon, findCampaign(call, call.id))),

  write('POST /sms/campaigns', 'پیش‌نویس ذخیره شد.', (call) =>
    campaigns(call.salon).put(newDraft(call, readContent(call))),
  ),

  write('PATCH /sms/campaigns/:id', 'تغییرها ذخیره شد.', (call) => {
    const campaign = findCurrent(call)
    // An edit leaves the status alone, so a campaign in CHANGES_REQUESTED stays there until it is
    // submitted or revised.
    if (phaseOf(campaign) !== 'drafting') throw refuse('SMS_CAMPAIGN_NOT_EDITABLE', 'این پیام دیگر قابل ویرایش نیست.')
    return change(call.salon, campaign, readContent(call, campaign.audience))
  }),

  write('POST /sms/campaigns/submit', 'درخواست ثبت شد.', (call) => {
    // With an id the stored campaign is submitted as it is, and any title or text sent beside it
    // is ignored. Without one the whole content is read from the request.
    const { id } = call.read(z.looseObject({ id: z.string().optional() }))
    return submit(call, id ? findCurrent(call, id) : newDraft(call, readContent(call)))
  }),

  write('POST /sms/campaigns/:id/duplicate', 'نسخهٔ تازه ساخته شد.', (call) => {
    // No version is asked for, as the source is not changed. The copy gets its own snapshot and no
    // send time, since the old time may be over.
    const { businessId, title, body, audience } = findCampaign(call, call.id)
    return campaigns(call.salon).put(
      newDraft(call, withSnapshot(call, { businessId, title, body, audience, scheduledAt: null })),
    )
  }),

  write('POST /sms/campaigns/:id/cancel', 'ارسال لغو شد.', (call) => {
    const campaign = findCurrent(call)
    // Drafts can be cancelled as well as waiting campaigns; once sending has begun it is too late.
    if (!isCancellable(campaign)) throw forbiddenStep()
    return withdraw(call.salon, campaign, { status: 'CANCELLED' })
  }),

  write('POST /sms/campaigns/:id/revise', 'پیام به پیش‌نویس برگشت.', (call) => {
    const campaign = findCurrent(call)
    if (!isCancellable(campaign)) throw forbiddenStep()
    // The reserved credit is returned, and as a draft takes no step by itself, the campaign then
    // rests until it is submitted again.
    return withdraw(call.salon, campaign, { status: 'DRAFT' })
  }),
]
