import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietly } from '@/session/error-toasts'
import { personnelApi } from '@/session/operations'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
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

/** A member's own week, read anew for the page that changes it. Switched off for who may not read it. */
export function usePersonnelWorkingHours(businessId: string, personnelId = '') {
  const { hasPermission } = usePermissions()
  const canRead = [PERMISSIONS.PERSONNEL_READ, PERMISSIONS.WORKING_HOURS_SELF_MANAGE].some(hasPermission)
  return useQuery({
    ...personnelWorkingHoursQuery(businessId, personnelId),
    enabled: useBusinessQueryEnabled({ businessId, enabled: canRead && personnelId !== '' }),
    refetchOnMount: 'always',
  })
}
