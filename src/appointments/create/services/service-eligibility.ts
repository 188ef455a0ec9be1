/*
 * Decides whether a service can join the cart, without touching any state. The staff are first
 * turned into a map from service to members; the evaluation then looks for one member who is in
 * the sets of all services concerned.
 */
import type { AssignableStaff } from '@/shared/lib/api/openapi/records/appointments'
import { canAddService } from '../appointment-draft.store'

export type ServiceEligibilityReason = 'none' | 'cart-conflict' | 'max-services' | 'no-shared-staff'

/** Whether a service can join the cart. */
export interface ServiceEligibility {
  selectable: boolean
  reason: ServiceEligibilityReason
}

/** The members who do each service, by the service's id. */
export type EligibleStaff = ReadonlyMap<string, ReadonlySet<string>>

/** `staff` are those who can do the whole cart. */
export function mapEligibleStaff(
  catalogServiceIds: readonly string[],
  staff: readonly AssignableStaff[],
): EligibleStaff {
  const eligible = new Map(catalogServiceIds.map((id) => [id, new Set<string>()]))
  for (const { id, assignedServices = [] } of staff) {
    // An assignment to a service outside the given ids has no set and is skipped.
    for (const service of assignedServices) eligible.get(service.id)?.add(id)
  }
  if ([...eligible.values()].some((members) => members.size > 0)) return eligible
  // A salon that hasn't said who does what lets everybody do everything.
  const everybody = new Set(staff.map(({ id }) => id))
  return new Map(catalogServiceIds.map((id) => [id, everybody]))
}

/**
 * Takes the members of the first service and keeps those found in the set of each other one. No
 * services give nobody, and so does an id that the map lacks.
 */
export function getStaffWhoCanPerformAll(serviceIds: readonly string[], eligible: EligibleStaff): string[] {
  const [first, ...others] = serviceIds
  if (first === undefined) return []
  return [...(eligible.get(first) ?? [])].filter((member) => others.every((id) => eligible.get(id)?.has(member)))
}

interface EligibilityQuestion {
  serviceId: string
  selectedServiceIds: readonly string[]
  eligibleStaffByServiceId: EligibleStaff
  hasCartConflict: boolean
}

/**
 * The order decides which reason is told. A selected service passes first, so it can be taken out
 * of a full cart. The first service passes even if nobody is listed for it.
 */
export function evaluateServiceEligibility({
  serviceId,
  selectedServiceIds,
  eligibleStaffByServiceId,
  hasCartConflict,
}: EligibilityQuestion): ServiceEligibility {
  const answer = (reason: ServiceEligibilityReason) => ({ selectable: reason === 'none', reason })
  if (selectedServiceIds.includes(serviceId)) return answer('none')
  if (hasCartConflict) return answer('cart-conflict')
  if (!canAddService(selectedServiceIds.length)) return answer('max-services')
  const isDone = getStaffWhoCanPerformAll([...selectedServiceIds, serviceId], eligibleStaffByServiceId).length > 0
  return answer(isDone || selectedServiceIds.length === 0 ? 'none' : 'no-shared-staff')
}
