import { updatePersonnelMutation } from '@/session/salon/personnel.mutations'
import { useChangesUnderWay } from '@/session/writes/under-way'
import type { BusinessPersonnel, PersonnelChanges } from '@/shared/lib/api/openapi/records/personnel'

/** A member's record with what is still being saved of it. */
export function useAwaitedMember(businessId: string, personnel: BusinessPersonnel): BusinessPersonnel {
  const { mutationKey } = updatePersonnelMutation(businessId, personnel.id)
  return Object.assign({}, personnel, ...useChangesUnderWay<PersonnelChanges>(mutationKey))
}
