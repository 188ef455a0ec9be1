import { Search } from 'lucide-react'
import { useDeferredValue, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useWorkspaceStore } from '@/session/workspace.store'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Container } from '@/ui/Container'
import { Input } from '@/ui/fields/Input'
import { Skeleton } from '@/ui/Skeleton'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { EmptyStatePanel } from '@/ui/screens/EmptyStatePanel'
import { PageContent } from '@/ui/screens/PageContent'
import { AppointmentScheduleProvider } from '../rows/AppointmentSchedule'
import {
  filterAppointmentsBySearch,
  filterHistoryAppointments,
  groupHistoryByMonthAndDay,
} from '../visit/appointment-lists'
import { useAppointmentHistory } from './appointment-history.query'
import { HistoryMonth } from './HistoryMonth'

export function AppointmentsHistoryPage() {
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const navigate = useNavigate()
  return (
    businessId && (
      // What is over can't be moved any more.
      <AppointmentScheduleProvider
        openAppointment={({ id }) => navigate(`/appointments/${id}`)}
        requestReschedule={() => {}}
      >
        <AppointmentHistory key={businessId} businessId={businessId} />
      </AppointmentScheduleProvider>
    )
  )
}

function AppointmentHistory({ businessId }: { businessId: string }) {
  const { t } = useTranslation('appointments')
  const [search, setSearch] = useState('')
  return (
    <Container>
      <PageContent className="gap-4 pt-1">
        <Input
          type="search"
          prependIcon={<Search aria-hidden />}
          placeholder={t('history.searchPlaceholder')}
          aria-label={t('history.searchPlaceholder')}
          value={search}
          onChange={(event) => setSearch(event.target.value)}
        />
        <HistoryList businessId={businessId} search={useDeferredValue(search)} />
      </PageContent>
    </Container>
  )
}

function HistoryList({ businessId, search }: { businessId: string; search: string }) {
  const { t } = useTranslation('appointments')
  const { appointments, isLoading, isError, refetchMissing, hasMore, loadMore } = useAppointmentHistory(businessId)
  const history = filterHistoryAppointments(appointments)
  const months = groupHistoryByMonthAndDay(filterAppointmentsBySearch(history, search))
  const isFirstPageHere = appointments.length > 0 || !(isLoading || isError)
  return (
    <>
      {months.map((month) => (
        <HistoryMonth key={month.id} {...month} />
      ))}
      {isFirstPageHere && months.length === 0 && (
        <EmptyStatePanel title={t(history.length === 0 ? 'history.empty' : 'history.searchEmpty')} />
      )}
      {!isFirstPageHere && isLoading && <HistorySkeleton />}
      {isError && <ConnectionErrorState title={t('errors.loadFailed')} onRetry={refetchMissing} />}
      {isFirstPageHere && !isError && (hasMore || isLoading) && (
        <Button variant="outline" className="w-full" loading={isLoading} onClick={loadMore}>
          {t('history.loadMore')}
        </Button>
      )}
    </>
  )
}

const PLACEHOLDERS = ['a', 'b', 'c', 'd', 'e']

const HistorySkeleton = () => (
  <Card aria-hidden className="px-3.75 py-1.5">
    {PLACEHOLDERS.map((key) => (
      <div key={key} className="flex h-22 flex-col justify-center gap-2">
        <Skeleton className="h-4 w-32 rounded-small" />
        <Skeleton className="h-3.5 w-20 rounded-small" />
        <div className="flex items-center justify-between">
          <Skeleton className="h-3.5 w-24 rounded-small" />
          <Skeleton className="h-6 w-20 rounded-full" />
        </div>
      </div>
    ))}
  </Card>
)
