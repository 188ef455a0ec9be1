import { mutationOptions, queryOptions, useQuery } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { personnelApi } from '@/session/operations'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'

const personnelWorkingHoursQuery = (businessId: string, id: string) =>
  queryOptions({
    queryKey: personnelQueryKeys.workingHours(businessId, id),
    queryFn: async ({ signal }) =>
      (await personnelApi.getBusinessPersonnelWorkingHours({ businessId, id }, { signal, ...QUIET })).data ?? [],
  })

/** A member's own week; empty while she follows the business's. Switched off for who may not read it. */
export function usePersonnelWorkingHours(businessId: string, personnelId = '') {
  const { hasPermission } = usePermissions()
  const canRead = [PERMISSIONS.PERSONNEL_READ, PERMISSIONS.WORKING_HOURS_SELF_MANAGE].some(hasPermission)
  return useQuery({
    ...personnelWorkingHoursQuery(businessId, personnelId),
    enabled: useBusinessQueryEnabled({ businessId, enabled: canRead && personnelId !== '' }),
  })
}

interface SavedWeek {
  businessId: string
  personnelId: string
  schedule: WorkingHoursRow[]
}

const getStaleKeys = ({ businessId, personnelId }: SavedWeek) => [
  personnelQueryKeys.workingHours(businessId, personnelId),
  availableSlotsQueryKeys.all,
]

export const savePersonnelWorkingHoursMutation = mutationOptions({
  mutationFn: async ({ businessId, personnelId: id, schedule }: SavedWeek) => {
    await personnelApi.setBusinessPersonnelWorkingHours({ businessId, id }, { schedule }, QUIET)
    return schedule
  },
  // What was sent stands in until the week is read again, so a read that fails takes nothing back.
  onSuccess: (schedule, week, _, { client }) =>
    applyWrite(client, {
      staleKeys: getStaleKeys(week),
      patch: () =>
        client.setQueryData(personnelWorkingHoursQuery(week.businessId, week.personnelId).queryKey, schedule),
    }),
  onError: (error, week, _, { client }) => readAfterFailure(client, error, getStaleKeys(week)),
})
