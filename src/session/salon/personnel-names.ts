/*
 * Works out what to call a member of the team and who among them is the owner. A record may carry
 * its person as `member` or as `owner`, so names and initials go through one helper that picks
 * between them, and a missing name ends in a fixed fallback.
 */
import type { AssignableStaff } from '@/shared/lib/api/openapi/records/appointments'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import { i18n } from '@/texts'
import { getInitials } from '@/ui/avatar-choice'

type Member = Pick<BusinessPersonnel, 'member' | 'owner'>

/** Stands for a missing name; screens put their own words in its place. */
const UNKNOWN_NAME = 'Unknown'

/**
 * `member` wins when a record has both.
 */
const getPerson = ({ member, owner }: Member) => member ?? owner

export function getPersonnelDisplayName(record: Member): string {
  const person = getPerson(record)
  // `||` also passes over blank text: a name of two spaces without an email gives the phone.
  return person?.name?.trim() || person?.email || person?.phone || UNKNOWN_NAME
}

/** The name for a screen of the team, where somebody without one is called so. */
export function getPersonnelTitle(record: Member): string {
  const name = getPersonnelDisplayName(record)
  return name === UNKNOWN_NAME ? i18n.t('personnel:inviteSms.unnamedInvitee') : name
}

export const getAssignableStaffName = ({ name }: Pick<AssignableStaff, 'name'>): string => name?.trim() || UNKNOWN_NAME

export function getPersonnelInitials(record: Member): string {
  const person = getPerson(record)
  return getInitials(person?.name) || person?.email?.charAt(0).toUpperCase() || '?'
}

/**
 * Entries without an id are dropped, and a record without the list gives an empty one.
 */
export const getAssignedServiceIds = ({ assignedServices = [] }: Pick<BusinessPersonnel, 'assignedServices'>) =>
  assignedServices.map(({ id }) => id).filter(Boolean)

export const findOwnerUserId = (members: readonly Member[]): string | undefined =>
  members.find(({ owner }) => owner?.id)?.owner?.id

/**
 * Without a known owner nobody counts as one. The given id may match the member's or the record's
 * own; failing that, a record whose member and owner are the same person still counts.
 */
export function isBusinessOwnerPersonnel(
  { id, member, owner }: Member & Pick<BusinessPersonnel, 'id'>,
  ownerUserId: string | undefined = owner?.id,
): boolean {
  if (!ownerUserId) return false
  return [member?.id, id].includes(ownerUserId) || (Boolean(member?.id) && member?.id === owner?.id)
}
