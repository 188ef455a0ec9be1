import type { QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { personnelApi } from '@/session/operations'
import { takeTurnAtAssignments } from '@/session/salon/assignment-line'
import { invalidateAfterPersonnelChange } from '@/session/salon/personnel.mutations'
import { fetchPersonnelPage } from '@/session/salon/personnel.query'
import { getAssignedServiceIds } from '@/session/salon/personnel-names'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'

export type Member = Pick<BusinessPersonnel, 'id' | 'assignedServices'>

/** Who performs a service, as a form asks for it. */
export interface StaffSelection {
  staffMode: 'all' | 'specific'
  assignedStaffIds: string[]
}

/** By member: whether she performs a service from now on. Whoever isn't named goes on as she does. */
export type StaffChange = Record<string, boolean>

export const ALL_STAFF: StaffSelection = { staffMode: 'all', assignedStaffIds: [] }

const performs = (member: Member, serviceId: string) => getAssignedServiceIds(member).includes(serviceId)

/** What a form opens with: a service that nobody performs is offered to everybody. */
export function deriveInitialStaffSelection(
  members: readonly Member[],
  serviceId: string,
  underWay: StaffChange = {},
): StaffSelection {
  const performers = members.filter((member) => underWay[member.id] ?? performs(member, serviceId))
  if (performers.length === 0 || performers.length === members.length) return ALL_STAFF
  return { staffMode: 'specific', assignedStaffIds: performers.map(({ id }) => id) }
}

/** There is a team, and nobody in it performs the service. */
export const lacksStaff = (members: readonly Member[], serviceId: string): boolean =>
  members.length > 0 && !members.some((member) => performs(member, serviceId))

/**
 * The members who gain or lose the service by the selection. Those in `sent` are named even if the lists show no change
 * for them: the earlier change that named them may still be carried out.
 */
export function toStaffChange(
  members: readonly Member[],
  serviceId: string,
  selection: StaffSelection,
  sent: StaffChange = {},
): StaffChange {
  const isWanted = ({ id }: Member) => selection.staffMode === 'all' || selection.assignedStaffIds.includes(id)
  const touched = members.filter((member) => member.id in sent || isWanted(member) !== performs(member, serviceId))
  return Object.fromEntries(touched.map((member) => [member.id, isWanted(member)]))
}

/** The whole new list of each member whom the change concerns. */
export function computeStaffAssignmentChanges(members: readonly Member[], serviceId: string, change: StaffChange) {
  return members.flatMap((member) => {
    const isWanted = change[member.id]
    if (isWanted === undefined || isWanted === performs(member, serviceId)) return []
    const held = getAssignedServiceIds(member)
    const serviceIds = isWanted ? [...held, serviceId] : held.filter((id) => id !== serviceId)
    return { personnelId: member.id, serviceIds }
  })
}

async function sendStaffAssignments(
  cache: QueryClient,
  businessId: string,
  serviceId: string,
  decide: (members: readonly Member[]) => StaffChange,
): Promise<void> {
  // A member's list is replaced as a whole: made from an older copy, it would take away what was handed out since.
  const { items } = await fetchPersonnelPage(businessId, {}, undefined, QUIET)
  const results = await Promise.allSettled(
    computeStaffAssignmentChanges(items, serviceId, decide(items)).map(({ personnelId, serviceIds }) =>
      personnelApi.assignBusinessPersonnelServices({ businessId, id: personnelId }, { serviceIds }, QUIET),
    ),
  )
  if (results.length > 0) invalidateAfterPersonnelChange(cache)
  const failed = results.find((result) => result.status === 'rejected')
  if (failed) throw failed.reason
}

export const saveServiceStaffAssignments = (...save: Parameters<typeof sendStaffAssignments>): Promise<void> =>
  takeTurnAtAssignments(() => sendStaffAssignments(...save))
