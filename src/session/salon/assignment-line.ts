import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'
import { personnelApi } from '../operations'

let lastInLine: Promise<unknown> = Promise.resolve()

/**
 * For writes that replace members' lists of services, from a member's page or from a service's. One after the other: side
 * by side, each would store the lists as it has read them, without what the other has changed.
 */
export function takeTurnAtAssignments<Answer>(replace: () => Promise<Answer>): Promise<Answer> {
  const turn = lastInLine.then(replace)
  lastInLine = turn.catch(() => {})
  return turn
}

export function storeAssignedServices(
  member: { businessId: string; id: string },
  serviceIds: string[],
  options?: RequestOptions,
): Promise<unknown> {
  const proof = {
    read: (request: RequestOptions) => personnelApi.getBusinessPersonnel(member, request),
    holds: { assignedServices: serviceIds.map((id) => ({ id })) },
  }
  return personnelApi.assignBusinessPersonnelServices(member, { serviceIds }, { ...options, proof })
}
