import { type MutationKey, mutationOptions, type QueryKey } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { personnelApi, workingHoursApi } from '@/session/operations'
import { availableSlotsQueryKeys } from '@/session/query-keys'
import { businessWorkingHoursQuery, readBusinessWorkingHours } from '@/session/salon/working-hours.query'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { personnelWorkingHoursQuery, readPersonnelWorkingHours } from './personnel-hours.query'
import { layDaysOver } from './working-hours-form'

interface StoredWeek {
  mutationKey: MutationKey
  queryKey: QueryKey
  read: () => Promise<WorkingHoursRow[]>
  /** Answers with the week that the service keeps from now on. */
  store: (schedule: WorkingHoursRow[]) => Promise<WorkingHoursRow[]>
}

/** A week is stored whole, so the changed days are laid over the one that is stored by then: others plan it too. */
function changeWeek({ mutationKey, queryKey, read, store }: StoredWeek) {
  const staleKeys = [queryKey, availableSlotsQueryKeys.all]
  return mutationOptions({
    mutationKey,
    // One after the other: side by side, each would store the other's days as it has read them.
    scope: { id: mutationKey.join() },
    mutationFn: async (changedDays: WorkingHoursRow[]) => store(layDaysOver(await read(), changedDays)),
    // The answer stands in until the week is read again, so a read that fails takes nothing back.
    onSuccess: (schedule, _, __, { client }) =>
      applyWrite(client, { staleKeys, patch: () => client.setQueryData(queryKey, schedule) }),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, staleKeys),
  })
}

export type WeekMutation = ReturnType<typeof changeWeek>

export const changeBusinessWeekMutation = (businessId: string) =>
  changeWeek({
    mutationKey: businessWriteKey(businessId, 'changeBusinessWeek'),
    queryKey: businessWorkingHoursQuery(businessId).queryKey,
    read: () => readBusinessWorkingHours(businessId, QUIET),
    store: async (schedule) => {
      const { data } = await workingHoursApi.setBusinessWorkingHours({ businessId }, { schedule }, QUIET)
      // Without a list in the answer, what was sent is what the service now keeps.
      return Array.isArray(data) ? data : schedule
    },
  })

export const changePersonnelWeekMutation = (businessId: string, id: string) =>
  changeWeek({
    mutationKey: [...businessWriteKey(businessId, 'changePersonnelWeek'), id],
    queryKey: personnelWorkingHoursQuery(businessId, id).queryKey,
    read: async () => {
      const own = await readPersonnelWorkingHours(businessId, id, QUIET)
      // Her first own week starts from the business's, which she has followed until now.
      return own.length > 0 ? own : readBusinessWorkingHours(businessId, QUIET)
    },
    store: async (schedule) => {
      await personnelApi.setBusinessPersonnelWorkingHours({ businessId, id }, { schedule }, QUIET)
      return schedule
    },
  })
