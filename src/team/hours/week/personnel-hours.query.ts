import { queryOptions, useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { QUIET, quietly } from '@/session/error-toasts'
import { personnelApi } from '@/session/operations'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import { useBusinessWorkingHours } from '@/session/salon/working-hours.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { RequestOptions } from '@/shared/lib/api/openapi/http-client'

/** The member's own week; empty while she follows the business's. */
export const readPersonnelWorkingHours = async (businessId: string, id: string, options: RequestOptions) =>
  (await personnelApi.getBusinessPersonnelWorkingHours({ businessId, id }, options)).data ?? []

export const personnelWorkingHoursQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: personnelQueryKeys.workingHours(businessId, id),
    queryFn: ({ signal }) => readPersonnelWorkingHours(businessId, id, quietly(signal)),
  })

export type PersonnelWeek = ReturnType<typeof usePersonnelWeek>

/** When a member works, read anew for the page that changes it. Switched off for who may not read it. */
export function usePersonnelWeek(personnelId = '') {
  const businessId = useBusinessId()
  const { hasPermission } = usePermissions()
  const enabled = [PERMISSIONS.PERSONNEL_READ, PERMISSIONS.WORKING_HOURS_SELF_MANAGE].some(hasPermission)
  const business = useBusinessWorkingHours({ businessId, enabled, meta: QUIET, refetchOnMount: 'always' })
  const own = useQuery({
    ...personnelWorkingHoursQuery(businessId, personnelId),
    enabled: useBusinessQueryEnabled({ businessId, enabled: enabled && personnelId !== '' }),
    refetchOnMount: 'always',
  })
  // The page waits until both have come or failed, so that what stands below doesn't move. From then on it stays open.
  const [isOpen, setIsOpen] = useState(false)
  if (!isOpen && personnelId && !own.isLoading && !business.isLoading) setIsOpen(true)
  const inherits = own.data?.length === 0
  /** Without a week of her own she follows the business's, and starts from it. */
  const read = inherits ? business : own
  return {
    read,
    inherits,
    rows: read.data,
    within: business.data,
    isOpening: !isOpen,
  }
}
