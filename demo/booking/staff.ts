import type { Salon, StoredMember } from '../salon'

/** Those who can do everything in the cart. As long as a salon hasn't said who does what, everybody does everything. */
export function listAbleMembers(salon: Salon, businessId: string, serviceIds: readonly string[]): StoredMember[] {
  const team = salon.members.where('businessId', businessId).filter(({ isActive }) => isActive)
  if (team.every((member) => !member.serviceIds.length)) return team
  return team.filter((member) => serviceIds.every((id) => member.serviceIds.includes(id)))
}
