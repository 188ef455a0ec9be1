/*
 * Shows past visits grouped by month and day, with a search box above and a button for older pages
 * below. The search text lives in useListAddress and reaches the list deferred, while the visits
 * come from useAppointmentHistory and pass through Loaded. HistoryMonths then filters, searches
 * and groups them on the client, so a visit on a page not yet loaded is found only after that page
 * is read.
 */
import { memo, useDeferredValue } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { useListAddress } from '@/shell/lists/use-list-address'
import { Loaded } from '@/shell/page/Loaded'
import { Container } from '@/ui/Container'
import { SearchInput } from '@/ui/fields/SearchInput'
import { LoadMore } from '@/ui/lists/LoadMore'
import { ListSkeleton } from '@/ui/Placeholders'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { AppointmentScheduleProvider } from '../rows/AppointmentSchedule'
import {
  filterAppointmentsBySearch,
  filterHistoryAppointments,
  groupHistoryByMonthAndDay,
} from '../visit/select-visits'
import { useAppointmentHistory } from './appointment-history.query'
import { HistoryMonth } from './HistoryMonth'

/** The visits that are over, by month and day; the search looks through those that were read. */
export function AppointmentsHistoryPage() {
  const { t } = useTranslation('appointments')
  const history = useAppointmentHistory(useBusinessId())
  const { text, setText } = useListAddress()
  // The input shows text at once while the list gets this later copy. The delay pays off because
  // HistoryMonths is memoised: as long as search and appointments are unchanged, a keystroke skips
  // it.
  const search = useDeferredValue(text)
  return (
    <Container>
      <PageContent className="gap-4 pt-1">
        <SearchInput label={t('history.searchPlaceholder')} value={text} onChange={setText} />
        <Loaded
          query={history}
          placeholder={<ListSkeleton card rows={5} lines={3} leading="none" badge />}
          failure={{ title: t('errors.loadFailed') }}
        >
          {(appointments) => <HistoryMonths appointments={appointments} search={search} />}
        </Loaded>
        <LoadMore more={history.more} label={t('history.loadMore')} failureText={t('errors.loadFailed')} />
      </PageContent>
    </Container>
  )
}

// Kept from drawing anew at each letter, so that typing stays ahead of a long list.
const HistoryMonths = memo(function HistoryMonths({
  appointments,
  search,
}: {
  appointments: Appointment[]
  search: string
}) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  // Kept apart from the search result so that the empty panel can tell "no past visits" from
  // "nothing matches the search".
  const past = filterHistoryAppointments(appointments)
  const months = groupHistoryByMonthAndDay(filterAppointmentsBySearch(past, search))
  if (months.length === 0)
    return <EmptyStatePanel title={t(past.length === 0 ? 'history.empty' : 'history.searchEmpty')} />
  // Rows take their actions from this provider; pressing one opens the visit's own page.
  return (
    // What is over can't be moved any more.
    <AppointmentScheduleProvider
      openAppointment={({ id }) => navigate(`/appointments/${id}`)}
      requestReschedule={() => {}}
    >
      {months.map((month) => (
        <HistoryMonth key={month.id} {...month} />
      ))}
    </AppointmentScheduleProvider>
  )
})
