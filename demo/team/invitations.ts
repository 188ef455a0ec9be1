/*
 * Takes a colleague from invitation to membership. A manager creates an invitation for a phone
 * number and gets a link with its token; the link opens a public preview, and the signed-in holder
 * of that number can accept it. An invitation is open while it is active, not yet accepted and not
 * past its end, and preview and acceptance use the same test. Cancelling and accepting replace the
 * record rather than delete it.
 */
import { z } from 'zod'
import type { PersonnelInvite, PersonnelJoinPreview } from '@/shared/lib/api/openapi/records/personnel'
import { DAY_MS, toIso } from '../clock'
import { phoneSchema } from '../endpoints/account'
import { created } from '../http/answer'
import { type Endpoint, inBusiness, open, requireActive, signedIn } from '../http/endpoint'
import { notFound, Refusal } from '../http/refusal'
import { notifyMembers } from '../messages'
import { SPECIALIST_CODES } from '../permissions'
import { formerMembers, newId, type Salon, type StoredInvite } from '../salon'
import { toPersonnel } from './members'

/**
 * The seed of the team uses it as well, so its invitations expire by the same rule.
 */
export const INVITE_LIFE_MS = 14 * DAY_MS

/**
 * Leaves out the token and shows just the last four digits of the phone.
 */
const toInvite = ({ id, displayName, phone, createdAt, isActive, acceptedAt }: StoredInvite): PersonnelInvite => ({
  id,
  invitedDisplayName: displayName,
  invitedPhoneSuffix: phone.slice(-4),
  createdAt,
  isActive,
  acceptedAt,
})

/** The invitation behind a link, as long as it can still be accepted. */
const isWaiting = (salon: Salon, invite: StoredInvite): boolean =>
  invite.isActive && !invite.acceptedAt && Date.parse(invite.expiresAt) > salon.clock.now()

/**
 * Names are trimmed before they are measured, so one of spaces alone is refused.
 */
const inviteSchema = z.object({
  phone: phoneSchema,
  invitedDisplayName: z.string().trim().min(1, 'نام نمایشی را وارد کنید.').max(255),
  message: z.string().trim().max(50, 'پیام نباید بیش از ۵۰ کاراکتر باشد.').optional(),
  serviceIds: z.array(z.string()).min(1, 'حداقل یک خدمت انتخاب کنید.'),
})

export const invitationEndpoints: readonly Endpoint[] = [
  inBusiness('GET /invite-links', ['personnel.read', 'personnel.create', 'staff.manage'], ({ salon, business }) =>
    salon.invites.where('businessId', business.id).map(toInvite),
  ),

  inBusiness(
    'POST /invite-links/new',
    ['personnel.create', 'staff.manage'],
    ({ salon, business, read, find, origin }) => {
      const { phone, invitedDisplayName, message, serviceIds } = read(inviteSchema)
      // Undefined if nobody has signed up with this phone, which is no obstacle: the invitation is
      // tied to the number, not to a user.
      const invited = salon.users.where('phone', phone)[0]
      const team = salon.members.where('businessId', business.id)
      // Just active members block the invitation. One who has been deactivated can be invited
      // again, and accepting makes her active.
      if (team.some(({ userId, isActive }) => isActive && userId === invited?.id)) {
        const message = 'این شماره از اعضای همین سالن است.'
        throw new Refusal(409, 'PERSONNEL_ALREADY_MEMBER', message, { fields: { phone: [message] } })
      }
      // Read once, so that createdAt and expiresAt lie exactly 14 days apart.
      const now = salon.clock.now()
      // The token is separate from the id: the id serves to cancel the invitation, the token to
      // open it. An empty message is stored as null.
      const invite = salon.invites.put({
        id: newId(),
        businessId: business.id,
        token: newId(),
        phone,
        displayName: invitedDisplayName,
        message: message || null,
        serviceIds: serviceIds.map((id) => find(salon.services, id).id),
        createdAt: toIso(now),
        expiresAt: toIso(now + INVITE_LIFE_MS),
        isActive: true,
        acceptedAt: null,
      })
      // The link is added here because toInvite does not give it; the list of invitations comes
      // without it.
      return created({ ...toInvite(invite), link: `${origin}/join/${invite.token}` })
    },
  ),

  inBusiness('DELETE /invite-links/:id', ['personnel.create', 'staff.manage'], ({ salon, find }) => {
    // The record stays, so the link still opens a preview, which then says that the invitation is
    // no longer valid.
    salon.invites.put({ ...find(salon.invites), isActive: false })
  }),

  open('GET /public/personnel/join/:token', ({ salon, id }): PersonnelJoinPreview => {
    // id holds the token from the path here, not the id of the invitation.
    const invite = salon.invites.where('token', id)[0]
    const business = invite && salon.businesses.get(invite.businessId)
    if (!invite || !business) throw notFound('این دعوت پیدا نشد.')
    // A spent invitation still gets a full preview with isValid false; just an unknown token or a
    // missing business is answered as not found.
    const isValid = isWaiting(salon, invite)
    return {
      isValid,
      error: isValid ? null : 'این دعوت پذیرفته، لغو یا منقضی شده است.',
      name: business.settings.name,
      owner: salon.users.get(business.ownerId)?.name,
      message: invite.message,
      invitedDisplayName: invite.displayName,
      invitedPhoneSuffix: invite.phone.slice(-4),
    }
  }),

  signedIn('POST /me/join/:token', ({ salon, user, id }) => {
    requireActive(user)
    const invite = salon.invites.where('token', id)[0]
    if (!invite) throw notFound('این دعوت پیدا نشد.')
    // Comes before the check of the phone, so a spent link gives 410 whoever opens it.
    if (!isWaiting(salon, invite)) throw new Refusal(410, 'INVITE_LINK_EXPIRED', 'این لینک دعوت منقضی شده است.')
    // Having the link is not enough: the account must have the invited number.
    if (invite.phone !== user.phone) {
      throw new Refusal(409, 'INVITE_PHONE_MISMATCH', 'این دعوت برای شماره دیگری فرستاده شده است.')
    }
    const { businessId, serviceIds } = invite
    // Who comes back keeps her id: by it her visits and what she is owed are found.
    const before = [salon.members, formerMembers(salon)]
      .flatMap((table) => table.where('businessId', businessId))
      .find(({ userId }) => userId === user.id)
    // With the old id this replaces an inactive record instead of adding a second one. Description
    // and notes carry over, while permissions, services and schedule start afresh and createdAt
    // becomes the day of the return.
    const joined = salon.members.put({
      id: before?.id ?? newId(),
      businessId,
      userId: user.id,
      isActive: true,
      description: before?.description ?? null,
      notes: before?.notes ?? null,
      createdAt: salon.clock.iso(),
      permissions: SPECIALIST_CODES,
      serviceIds,
      schedule: [],
    })
    // Somebody who returns from the former members would otherwise be in both tables. The delete
    // comes after the put, which has taken over the old details.
    formerMembers(salon).delete(joined.id)
    // Once acceptedAt is set the invitation is no longer waiting, so the link works a single time.
    salon.invites.put({ ...invite, acceptedAt: salon.clock.iso() })
    notifyMembers(salon, businessId, 'staff.manage', {
      type: 'PERSONNEL_ACCEPTED',
      title: 'دعوت پذیرفته شد',
      message: `${user.name} به تیم شما پیوست.`,
      createdAt: salon.clock.iso(),
    })
    return toPersonnel(salon, joined)
  }),
]
