import { QUIET } from '@/session/error-toasts'
import {
  PERSONNEL_PAGE_SIZE,
  PERSONNEL_STATUS_FILTERS,
  type PersonnelStatusFilter,
} from '@/session/salon/personnel.query'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { useLastPage, useListAddress } from '@/shell/lists/use-list-address'

export type PersonnelDirectory = ReturnType<typeof usePersonnelDirectory>

/** What is typed, chosen and paged to, and the service's answer to it. */
export function usePersonnelDirectory(businessId: string) {
  const address = useListAddress(['status'])
  const { params, search, page, text, setText, choose, openPage } = address
  const status = PERSONNEL_STATUS_FILTERS.find((known) => known === params.get('status')) ?? 'all'

  const team = useBusinessPersonnelListQuery(businessId, {
    listFilters: {
      search,
      isActive: status === 'all' ? undefined : status === 'active',
      page,
      limit: PERSONNEL_PAGE_SIZE,
    },
    meta: QUIET,
    // A colleague who accepts her invitation does so on her own phone, without a word to this one.
    refetchOnMount: 'always',
  })
  useLastPage(address, team.isPlaceholderData ? undefined : team.data?.meta?.totalPages)

  return {
    team,
    text,
    setText,
    status,
    applyStatus: (next: PersonnelStatusFilter) => choose({ status: next === 'all' ? '' : next }),
    page,
    openPage,
    isFiltered: search !== '' || status !== 'all',
  }
}
