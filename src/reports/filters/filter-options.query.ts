import { useQuery } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import type { Read } from '@/session/read-state'
import { fetchPersonnelPage } from '@/session/salon/personnel.query'
import { getPersonnelDisplayName } from '@/session/salon/personnel-names'
import { businessServicesQuery } from '@/session/salon/services.query'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { Service } from '@/shared/lib/api/openapi/records/services'

export interface FilterChoice {
  id: string
  label: string
}

export type FilterOptions = Read<FilterChoice[]>

// Read quietly: the drawer tells of a failure itself.

/** Asked also without the right to read the team: the refusal is an answer that the drawer can show. */
export function usePersonnelFilterOptions(businessId: string): FilterOptions {
  return useQuery({
    queryKey: ['reports-filter-personnel', businessId],
    queryFn: async ({ signal }) => {
      const { items } = await fetchPersonnelPage(businessId, { page: 1, limit: 100 }, signal, QUIET)
      return items.map((record) => ({ id: record.id, label: getPersonnelDisplayName(record) }))
    },
    enabled: useBusinessQueryEnabled({ businessId }),
  })
}

/** Outside the hook, or the query would make its two hundred choices anew at every tick. */
const toServiceChoices = (services: Service[]) => services.map(({ id, name }) => ({ id, label: name }))

export function useServiceFilterOptions(businessId: string, enabled = true): FilterOptions {
  return useQuery({
    ...businessServicesQuery(businessId),
    select: toServiceChoices,
    meta: QUIET,
    enabled: useBusinessQueryEnabled({ businessId, enabled }),
  })
}
