/*
 * Answers the requests about a salon's team: listing and reading members, changing or removing
 * one, and handling a member's permissions. The rights named to inBusiness are the first
 * condition, and the handlers add finer ones that depend on whose record it is. Stored members
 * leave through show, which builds on toPersonnel and adds the notes for those who may edit them.
 * Addresses under /personnel take a member's id, those under /members a user's id.
 */
import { z } from 'zod'
import type { BusinessPersonnel, PersonnelUser } from '@/shared/lib/api/openapi/records/personnel'
import { matchesSearchText } from '@/shared/search'
import { page } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness } from '../http/endpoint'
import { notAllowed, notFound } from '../http/refusal'
import { PERMISSION_CODES } from '../permissions'
import { formerMembers, type Salon, type StoredMember } from '../salon'

/**
 * Copies four named fields, so whatever else is stored about a user stays out of the answer. An
 * unknown id gives undefined.
 */
function toPerson(salon: Salon, userId: string): PersonnelUser | undefined {
  const user = salon.users.get(userId)
  return user && { id: user.id, name: user.name, email: user.email, phone: user.phone }
}

export function toPersonnel(salon: Salon, member: StoredMember): BusinessPersonnel {
  // What is named here is kept out of rest and so out of the answer. Notes are among it, which is
  // why show has to put them back.
  const { userId, permissions, serviceIds, schedule, notes, ...rest } = member
  return {
    ...rest,
    member: toPerson(salon, userId),
    owner: toPerson(salon, salon.businesses.get(member.businessId)?.ownerId ?? ''),
    assignedServices: serviceIds.flatMap((id) => {
      // An id whose service no longer exists drops out of the list instead of leaving a gap.
      const service = salon.services.get(id)
      return service ? { id, name: service.name } : []
    }),
  }
}

/**
 * With personnel.update one may edit anybody here; with staff.manage alone, just one's own record.
 */
const mayEdit = ({ member, can }: BusinessCall, { id }: StoredMember) =>
  can('personnel.update') || (id === member.id && can('staff.manage'))

/** What was noted about a member is for whoever may edit it. */
const show = (call: BusinessCall, member: StoredMember): BusinessPersonnel => ({
  ...toPersonnel(call.salon, member),
  ...(mayEdit(call, member) && { notes: member.notes }),
})

/** Whose rights are changed: never one's own or the owner's. */
function findSubordinate({ salon, business, user, id }: BusinessCall): StoredMember {
  // The id in the address is a user's, and one user can be a member of several salons, so the
  // search stays within this business.
  const member = salon.members.where('businessId', business.id).find(({ userId }) => userId === id)
  if (!member) throw notFound()
  if (id === user.id || id === business.ownerId) throw notAllowed('دسترسی این عضو را نمی‌توانید تغییر دهید.')
  return member
}

/**
 * Trimming comes before the length check, so blanks around a text of 1000 characters don't count.
 * A text of blanks alone arrives as an empty one.
 */
const changesSchema = z.object({
  description: z.string().trim().max(1000, 'توضیحات نباید بیش از ۱۰۰۰ کاراکتر باشد.').optional(),
  notes: z.string().trim().max(1000, 'یادداشت نباید بیش از ۱۰۰۰ کاراکتر باشد.').optional(),
  isActive: z.boolean().optional(),
})

/** A text that was left out stays; an empty one clears. */
const changeText = (stored: string | null, sent: string | undefined) => (sent === undefined ? stored : sent || null)

export const memberEndpoints: readonly Endpoint[] = [
  inBusiness('GET /permissions', 'member', ({ member }) => member.permissions),

  // Without the right to see the team a member still finds themselves in it.
  inBusiness('GET /personnel', 'member', (call) => {
    const { salon, business, member, can, query } = call
    const search = query.get('search') ?? ''
    const isActive = query.get('isActive')
    // A member passes if the caller may see her, if her state equals the one asked for, and if her
    // name or phone fits the search. The state is compared as text, so 'true' finds the active
    // ones, and leaving it out finds both.
    const found = salon.members.where('businessId', business.id).filter((one) => {
      const user = salon.users.get(one.userId)
      return (
        (can('personnel.read') || one.id === member.id) &&
        (!isActive || String(one.isActive) === isActive) &&
        [user?.name, user?.phone].some((text) => matchesSearchText(text ?? '', search))
      )
    })
    return page(found, query, (one) => show(call, one))
  }),

  inBusiness('GET /personnel/:id', 'member', (call) => {
    const found = call.find(call.salon.members)
    if (found.id !== call.member.id && !call.can('personnel.read')) throw notAllowed()
    return show(call, found)
  }),

  inBusiness('PATCH /personnel/:id', ['personnel.update', 'staff.manage'], (call) => {
    const { salon, business, find, read } = call
    const found = find(salon.members)
    if (!mayEdit(call, found)) throw notAllowed()
    const { description, notes, isActive = found.isActive } = read(changesSchema)
    // When isActive isn't sent it keeps its stored value, so an active owner's description or
    // notes can still be changed.
    if (!isActive && found.userId === business.ownerId) throw notAllowed('مالک کسب‌وکار را نمی‌توان غیرفعال کرد.')
    const changed = salon.members.put({
      ...found,
      isActive,
      description: changeText(found.description, description),
      notes: changeText(found.notes, notes),
    })
    return show(call, changed)
  }),

  inBusiness('DELETE /personnel/:id', 'personnel.delete', ({ salon, business, find }) => {
    const found = find(salon.members)
    if (found.userId === business.ownerId) throw notAllowed('مالک کسب‌وکار را نمی‌توان از تیم حذف کرد.')
    const timeOff = salon.blockedTimes.all().filter(({ personnelId }) => personnelId === found.id)
    for (const { id } of timeOff) salon.blockedTimes.delete(id)
    salon.members.delete(found.id)
    // The record is kept whole, with its id, so that who joins again can be given the same one and
    // what is booked under that id still belongs to her.
    formerMembers(salon).put(found)
  }),

  inBusiness('GET /members/:userId/permissions', ['staff.manage', 'personnel.update'], (call) => {
    const member = call.salon.members.where('businessId', call.business.id).find(({ userId }) => userId === call.id)
    if (!member) throw notFound()
    return { permissionKeys: member.permissions }
  }),

  inBusiness('PATCH /members/:userId/permissions', ['staff.manage', 'personnel.update'], (call) => {
    const member = findSubordinate(call)
    const { permissionKeys } = call.read(z.object({ permissionKeys: z.array(z.enum(PERMISSION_CODES)) }))
    // The whole list that was sent is checked, including codes the member already has: whoever
    // lacks one of those can't send it along either.
    if (permissionKeys.some((code) => !call.can(code))) {
      throw notAllowed('دسترسی‌ای را که خودتان ندارید نمی‌توانید بدهید.')
    }
    // The list replaces the former permissions and doesn't add to them; a code that was sent twice
    // is stored once.
    call.salon.members.put({ ...member, permissions: [...new Set(permissionKeys)] })
    return { permissionKeys }
  }),
]
