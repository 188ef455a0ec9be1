import { useState } from 'react'
import { QUIET } from '@/session/error-toasts'
import { PERSONNEL_PAGE_SIZE, type PersonnelStatusFilter } from '@/session/salon/personnel.query'
import { useBusinessPersonnelListQuery } from '@/session/salon/personnel-list.query'
import { useDebounce } from '@/ui/use-debounce'

export type PersonnelDirectory = ReturnType<typeof usePersonnelDirectory>

/** What is typed, chosen and paged to, and the service's answer to it. */
export function usePersonnelDirectory(businessId: string) {
  const [text, setText] = useState('')
  const typed = useDebounce(text)
  const [view, setView] = useState<{ search: string; status: PersonnelStatusFilter; page: number }>({
    search: typed,
    status: 'all',
    page: 1,
  })
  if (view.search !== typed) setView({ ...view, search: typed, page: 1 })
  const { search, status, page } = view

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
  const lastPage = team.isPlaceholderData ? undefined : team.data?.meta?.totalPages
  if (lastPage && page > lastPage) setView({ ...view, page: lastPage })

  return {
    team,
    text,
    setText,
    status,
    applyStatus: (next: PersonnelStatusFilter) => setView(next === status ? view : { search, status: next, page: 1 }),
    page,
    openPage: (next: number) => setView({ ...view, page: next }),
    isFiltered: search !== '' || status !== 'all',
  }
}
