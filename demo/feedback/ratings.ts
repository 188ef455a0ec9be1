/*
 * Lets a business read its survey invitations and follow up on complaints. Lists, overview and
 * performance are computed from the stored invitations on each call, so they can't drift apart. An
 * invitation leaves through `toInvite`, which strips internal fields and free text; `toDetail`
 * puts the text back for a single one. Follow-up goes from acknowledged to resolved, though
 * acknowledging first isn't required. Consent is kept per customer in a table of its own.
 */
import { z } from 'zod'
import { FeedbackConsent, SmsChannel } from '@/shared/lib/api/openapi/enumerations'
import type {
  FeedbackInvite,
  FeedbackInviteDetail,
  FeedbackOverview,
  FeedbackPerformanceRow,
} from '@/shared/lib/api/openapi/records/feedback'
import { Answer, page } from '../http/answer'
import { type BusinessCall, inBusiness } from '../http/endpoint'
import { notFound, Refusal } from '../http/refusal'
import type { Salon } from '../salon'
import { consentOf, consents, type Invitation, invitations, isComplaint } from './records'

/**
 * An invitation moves up the list when it is sent and again when it is answered.
 */
const latestMoment = ({ submittedAt, sentAt, createdAt }: Invitation) => submittedAt ?? sentAt ?? createdAt
const newestFirst = (list: readonly Invitation[]) =>
  list.toSorted((one, other) => Date.parse(latestMoment(other)) - Date.parse(latestMoment(one)))

const listAll = ({ salon, business }: BusinessCall) => invitations(salon).where('businessId', business.id)
/**
 * Compares with undefined because most invitations have no rating yet, whatever their status says.
 */
const isRated = ({ rating }: Invitation) => rating !== undefined
const count = (list: readonly Invitation[], status: Invitation['status']) =>
  list.filter((one) => one.status === status).length
/**
 * Null stands for "nothing to measure", which differs from 0 percent and avoids dividing by zero.
 * 30 of 40 gives 75.
 */
const percent = (part: number, whole: number) => (whole === 0 ? null : (part / whole) * 100)
const averageOf = (rated: readonly Invitation[]) =>
  rated.length === 0 ? null : rated.reduce((sum, { rating = 0 }) => sum + rating, 0) / rated.length

/**
 * A missing member or user gives null, so old invitations can still be listed.
 */
const nameOfMember = (salon: Salon, personnelId: string) =>
  salon.users.get(salon.members.get(personnelId)?.userId ?? '')?.name ?? null

function toInvite(salon: Salon, invitation: Invitation): FeedbackInvite {
  // Lists show neither the comment nor the resolution note; taking them out here keeps them from
  // `told`, which is spread into the answer.
  const { businessId, dueAt, comment, resolutionNote, ...told } = invitation
  // Judged by the rating and not by the status, because a resolved complaint has the status
  // `submitted` and must still show as `handled`.
  const isDissatisfied = isComplaint(invitation)
  return {
    ...told,
    rating: told.rating ?? null,
    isDissatisfied,
    followUpStatus: isDissatisfied ? (told.resolvedAt ? 'handled' : 'open') : null,
    customerName: salon.customers.get(told.customerId)?.name,
    staffName: nameOfMember(salon, told.personnelId),
  }
}

function toDetail({ salon, can }: BusinessCall, invitation: Invitation): FeedbackInviteDetail {
  const { customerId, createdAt } = invitation
  const hers = invitations(salon).where('customerId', customerId)
  // The phone is given to those who may manage feedback; others get null. Earlier feedback means
  // rated invitations created strictly before this one, so the invitation never counts itself.
  return {
    ...toInvite(salon, invitation),
    comment: invitation.comment ?? null,
    resolutionNote: invitation.resolutionNote ?? null,
    customerPhone: can('feedback.manage') ? salon.customers.get(customerId)?.phone : null,
    customerTotalVisits: salon.visits.where('customerId', customerId).filter(({ status }) => status === 'completed')
      .length,
    previousFeedbackCount: hers.filter((one) => isRated(one) && one.createdAt < createdAt).length,
  }
}

const pageOf = ({ salon, query }: BusinessCall, list: readonly Invitation[]) =>
  page(newestFirst(list), query, (one) => toInvite(salon, one))

/**
 * The response rate weighs ratings against invitations left unanswered. Those pending, failed or
 * skipped had no chance of an answer and are left out: 30 rated and 10 unanswered give 75.
 */
function toOverview(all: readonly Invitation[]): FeedbackOverview {
  const rated = all.filter(isRated)
  return {
    averageCsat: averageOf(rated),
    responseRate: percent(rated.length, rated.length + count(all, 'unanswered')),
    unresolvedNegativeCount: count(all, 'unresolved'),
    failedCount: count(all, 'failed'),
    skippedCount: count(all, 'skipped'),
  }
}

/** The best rated first. */
function listPerformance(call: BusinessCall): FeedbackPerformanceRow[] {
  const { salon } = call
  // The Set leaves one row for each member who appears on an invitation, including members without
  // a rating so far.
  return [...new Set(listAll(call).map(({ personnelId }) => personnelId))]
    .map((personnelId) => {
      const hers = invitations(salon).where('personnelId', personnelId)
      const rated = hers.filter(isRated)
      // The sorting below treats a missing average as 0, which puts unrated members after the
      // rated ones. `negativeShare` is taken from the rated ones: 1 complaint in 4 ratings gives
      // 25.
      return {
        personnelId,
        staffName: nameOfMember(salon, personnelId),
        reviewCount: rated.length,
        averageRating: averageOf(rated),
        unansweredCount: count(hers, 'unanswered'),
        negativeShare: percent(rated.filter(isComplaint).length, rated.length),
      }
    })
    .sort((one, other) => (other.averageRating ?? 0) - (one.averageRating ?? 0))
}

/**
 * Passes resolved complaints too, since their rating stays low. The two endpoints that call it
 * check for earlier handling themselves.
 */
function findComplaint({ salon, find }: BusinessCall): Invitation {
  const invitation = find(invitations(salon))
  if (!isComplaint(invitation)) throw new Refusal(409, 'FEEDBACK_NOT_NEGATIVE', 'این نظر نیازی به پیگیری ندارد.')
  return invitation
}

/**
 * The id is passed explicitly because these addresses name it `customerId` and not `id`.
 */
const findCustomer = ({ salon, find, params }: BusinessCall) => find(salon.customers, params.customerId)
const listOfCustomer = (call: BusinessCall) => invitations(call.salon).where('customerId', findCustomer(call).id)

function findReachableCustomer(call: BusinessCall) {
  const customer = findCustomer(call)
  // Consent concerns SMS, so a customer without a number is answered as not found.
  if (!customer.phone) throw notFound('برای این مشتری شماره‌ای ثبت نشده است.')
  return customer
}

/**
 * The channel must be a known one, but just the state is stored.
 */
const consentSchema = z.object({ channel: z.enum(SmsChannel), state: z.enum(FeedbackConsent) })
const resolutionSchema = z.object({ resolutionNote: z.string().max(2000).optional() })

/**
 * The fixed addresses stand before `/feedback/:id`, or `overview` would be taken for an
 * invitation's id. Keep that order when adding one.
 */
export const ratingEndpoints = [
  inBusiness('GET /feedback', 'feedback.view', (call) => {
    const status = call.query.get('status')
    // Without a status the whole list is paged; an unknown status matches nothing and gives an
    // empty page.
    return pageOf(
      call,
      listAll(call).filter((one) => !status || one.status === status),
    )
  }),
  inBusiness('GET /feedback/overview', 'feedback.view', (call) => toOverview(listAll(call))),
  inBusiness('GET /feedback/performance', 'feedback.view', listPerformance),
  inBusiness('GET /feedback/personnel/:personnelId', 'feedback.view', (call) =>
    pageOf(
      call,
      listAll(call).filter((one) => one.personnelId === call.id && isRated(one)),
    ),
  ),

  inBusiness('GET /feedback/customers/:customerId/export', 'feedback.view', (call) => ({
    invites: newestFirst(listOfCustomer(call)).map((one) => toInvite(call.salon, one)),
  })),
  inBusiness('GET /feedback/customers/:customerId/consent', 'feedback.manage', (call) => ({
    channel: SmsChannel.Sms,
    state: consentOf(call.salon, findReachableCustomer(call).id),
  })),
  inBusiness('PUT /feedback/customers/:customerId/consent', 'feedback.manage', (call) => {
    // Stored under the customer's id, so a new choice replaces the former one.
    const { state } = consents(call.salon).put({
      id: findReachableCustomer(call).id,
      state: call.read(consentSchema).state,
    })
    const message = `پیامک نظرسنجی برای این مشتری ${state === FeedbackConsent.OptedIn ? 'فعال' : 'غیرفعال'} شد.`
    return new Answer({ data: { channel: SmsChannel.Sms, state }, message })
  }),
  inBusiness('DELETE /feedback/customers/:customerId', 'feedback.manage', (call) => {
    // The record stays with its rating and dates, so averages and response rate are unchanged.
    for (const one of listOfCustomer(call)) invitations(call.salon).put({ ...one, comment: undefined })
    return new Answer({})
  }),

  inBusiness('GET /feedback/:id', 'feedback.view', (call) => toDetail(call, call.find(invitations(call.salon)))),
  // It succeeds a second time and changes nothing: a PATCH whose answer was lost is repeated.
  inBusiness('PATCH /feedback/:id/acknowledge', 'feedback.manage', (call) => {
    const complaint = findComplaint(call)
    // Keeps the moment of the first acknowledgement when the call is repeated.
    if (!complaint.acknowledgedAt) invitations(call.salon).put({ ...complaint, acknowledgedAt: call.salon.clock.iso() })
    return new Answer({ message: 'مشاهده شکایت ثبت شد.' })
  }),
  // Whoever comes second is told so, or her note would be dropped without a word.
  inBusiness('PATCH /feedback/:id/resolve', 'feedback.manage', (call) => {
    const complaint = findComplaint(call)
    const resolution = call.read(resolutionSchema)
    if (complaint.resolvedAt) throw new Refusal(409, 'FEEDBACK_RESOLVED', 'این شکایت پیش از این پیگیری شده است.')
    // The status leaves `unresolved`, which lowers the overview's count of open complaints by one.
    // The rating is untouched, so the answer still counts as dissatisfied.
    const closed = { status: 'submitted', resolvedAt: call.salon.clock.iso() } as const
    // `closed` comes last so that its status replaces the complaint's. The note is optional and
    // may be absent.
    invitations(call.salon).put({ ...complaint, ...resolution, ...closed })
    return new Answer({ message: 'پیگیری ثبت شد.' })
  }),
]
