import type { QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { personnelApi } from '@/session/operations'
import { invalidateAfterPersonnelChange } from '@/session/salon/personnel.mutations'
import { fetchPersonnelPage } from '@/session/salon/personnel.query'
import { getAssignedServiceIds } from '@/session/salon/personnel-names'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'

type Members = readonly Pick<BusinessPersonnel, 'id' | 'assignedServices'>[]

/** Who performs a service. */
export interface StaffSelection {
  staffMode: 'all' | 'specific'
  assignedStaffIds: string[]
}

export const ALL_STAFF: StaffSelection = { staffMode: 'all', assignedStaffIds: [] }

/** A service that nobody performs opens as everybody's, and saving makes that true. */
export function deriveInitialStaffSelection(members: Members, serviceId: string): StaffSelection {
  const performers = members.filter((member) => getAssignedServiceIds(member).includes(serviceId))
  if (performers.length === 0 || performers.length === members.length) return ALL_STAFF
  return { staffMode: 'specific', assignedStaffIds: performers.map(({ id }) => id) }
}

/** The whole new list of each member who gains or loses the service. */
export function computeStaffAssignmentChanges(members: Members, serviceId: string, selection: StaffSelection) {
  return members.flatMap((member) => {
    const held = getAssignedServiceIds(member)
    const isWanted = selection.staffMode === 'all' || selection.assignedStaffIds.includes(member.id)
    if (isWanted === held.includes(serviceId)) return []
    const serviceIds = isWanted ? [...new Set([...held, serviceId])] : held.filter((id) => id !== serviceId)
    return { personnelId: member.id, serviceIds }
  })
}

async function sendStaffAssignments(
  cache: QueryClient,
  businessId: string,
  serviceId: string,
  selection: StaffSelection,
): Promise<void> {
  // A member's list is replaced as a whole: made from an older copy, it would take away what was handed out since.
  const { items } = await fetchPersonnelPage(businessId, {}, undefined, QUIET)
  const results = await Promise.allSettled(
    computeStaffAssignmentChanges(items, serviceId, selection).map(({ personnelId, serviceIds }) =>
      personnelApi.assignBusinessPersonnelServices({ businessId, id: personnelId }, { serviceIds }, QUIET),
    ),
  )
  if (results.length > 0) invalidateAfterPersonnelChange(cache)
  const failed = results.find((result) => result.status === 'rejected')
  if (failed) throw failed.reason
}

let lastInLine: Promise<unknown> = Promise.resolve()

/** One after the other: side by side, two saves would each replace the members' lists with their own reading. */
export function saveServiceStaffAssignments(...save: Parameters<typeof sendStaffAssignments>): Promise<void> {
  const saving = lastInLine.then(() => sendStaffAssignments(...save))
  lastInLine = saving.catch(() => {})
  return saving
}
