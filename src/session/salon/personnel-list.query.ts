/*
 * Reads one page of a business's team for the given filters, if the workspace's gate and the
 * user's right to read personnel allow it.
 */
import { useQuery } from '@tanstack/react-query'
import { keepPagedData } from '../query-helpers'
import { type QuerySettings, useBusinessQueryGate } from '../workspace/business-query-gate'
import { useHasPermission } from '../workspace/PermissionsContext'
import { PERMISSIONS } from '../workspace/permission-catalogue'
import {
  fetchPersonnelPage,
  type PersonnelFilters,
  type PersonnelPage,
  personnelListQueryKeys,
  toActiveFilter,
} from './personnel.query'

/** One page of the team. */
export function useBusinessPersonnelListQuery(
  businessId: string,
  { listFilters = {}, ...options }: QuerySettings<PersonnelPage> & { listFilters?: PersonnelFilters } = {},
) {
  // Cleaned once for both the key and the request, so a search typed with blanks around it shares
  // the cache entry of the same search without them.
  const filters = {
    ...listFilters,
    search: listFilters.search?.trim(),
    isActive: toActiveFilter(listFilters.isActive),
  }
  const canRead = useHasPermission(PERMISSIONS.PERSONNEL_READ)
  // The placeholder stands before the caller's options and can be replaced by them; the key, the
  // fetch function and the gate stand after and cannot.
  return useQuery({
    placeholderData: keepPagedData(businessId),
    ...options,
    queryKey: personnelListQueryKeys.byBusiness(businessId, filters),
    queryFn: ({ signal, meta }) => fetchPersonnelPage(businessId, filters, signal, meta),
    enabled: useBusinessQueryGate(businessId, options.enabled, canRead),
  })
}
