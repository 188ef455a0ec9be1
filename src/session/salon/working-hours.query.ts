import { mutationOptions, type QueryMeta, queryOptions, useMutation, useQuery } from '@tanstack/react-query'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { workingHoursApi } from '../operations'
import { requireBusinessId } from '../query-helpers'
import { availableSlotsQueryKeys } from '../query-keys'
import type { BusinessId } from '../workspace/business-query-gate'
import { useBusinessQueryEnabled } from '../workspace/WorkspaceContext'
import { applyWrite, readAfterFailure } from '../writes/write-effects'

export const businessWorkingHoursQueryKeys = {
  byBusiness: (businessId: BusinessId) => ['business-working-hours', businessId || 'none'] as const,
}

const businessWorkingHoursQuery = (businessId: BusinessId) =>
  queryOptions({
    queryKey: businessWorkingHoursQueryKeys.byBusiness(businessId),
    queryFn: async ({ signal, meta }) => {
      const id = requireBusinessId(businessId)
      const { data } = await workingHoursApi.getBusinessWorkingHours({ businessId: id }, { signal, ...meta })
      return Array.isArray(data) ? data : []
    },
  })

interface WeekQuestion {
  businessId: BusinessId
  enabled?: boolean
  meta?: QueryMeta
}

/** The week in which the business is open. */
export function useBusinessWorkingHours({ businessId, enabled, meta }: WeekQuestion) {
  return useQuery({
    ...businessWorkingHoursQuery(businessId),
    meta,
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}

interface SavedWeek {
  businessId: BusinessId
  workingHours: WorkingHoursRow[]
}

export const saveBusinessWorkingHoursMutation = mutationOptions({
  mutationFn: async ({ businessId: id, workingHours }: SavedWeek) => {
    const businessId = requireBusinessId(id)
    const { data } = await workingHoursApi.setBusinessWorkingHours(
      { businessId },
      { schedule: workingHours },
      { skipErrorToast: true },
    )
    // Without a list in the answer, what was sent is what the service now keeps.
    return Array.isArray(data) ? data : workingHours
  },
  onSuccess: (saved, { businessId }, _, { client }) => {
    const { queryKey } = businessWorkingHoursQuery(businessId)
    void client.cancelQueries({ queryKey })
    client.setQueryData(queryKey, saved)
    applyWrite(client, { staleKeys: [availableSlotsQueryKeys.all] })
  },
  onError: (error, { businessId }, _, { client }) =>
    readAfterFailure(client, error, [
      businessWorkingHoursQueryKeys.byBusiness(businessId),
      availableSlotsQueryKeys.all,
    ]),
})

export const useSaveBusinessWorkingHours = () => useMutation(saveBusinessWorkingHoursMutation)
