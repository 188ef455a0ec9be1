/*
 * Lays out the appointment book: online bookings to answer, past visits without an outcome, the
 * next visit and the week. The page itself reads only the pending approvals, because both its
 * first section and the tour signal need them; the other sections fetch by `businessId`.
 * `BookActions` wraps everything and provides the rows with their two actions, so a row deep in
 * the tree needs no handlers passed down. One quick actions sheet serves all the rows.
 */
import { History } from 'lucide-react'
import { type ReactNode, useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { useHeaderAction } from '@/shell/page/header-action.store'
import { LateSheet } from '@/shell/page/LateSheet'
import {
  setBookAppointmentTourSignal,
  setPendingConfirmationsTourSignal,
  useTourSignal,
} from '@/shell/tours/tour-signals'
import { Container } from '@/ui/Container'
import { PageContent } from '@/ui/screens/PageContent'
import { SteadyPlace } from '@/ui/screens/SteadyPlace'
import { useScrollAnchor } from '@/ui/screens/use-scroll-anchor'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { AppointmentScheduleProvider } from '../rows/AppointmentSchedule'
import { useCurrentMinute } from '../use-current-minute'
import { filterUpcomingPendingApprovals } from '../visit/select-visits'
import { usePendingApprovals } from '../visit-data/pending-approvals.query'
import { NextAppointmentSection } from './NextAppointmentSection'
import { PendingApprovalsSection } from './PendingApprovalsSection'
import { UnresolvedSection } from './UnresolvedSection'
import { WeeklySchedule } from './WeeklySchedule'

/**
 * Kept outside the components so that it is the same function on every render; the dynamic import
 * puts the sheet's code in a chunk of its own.
 */
const loadSheet = () => import('./AppointmentQuickActionsSheet')

/** The appointment book: what waits for an answer, then the days ahead. */
export function AppointmentsHomePage() {
  const { t } = useTranslation('appointments')
  const businessId = useBusinessId()
  useEffect(() => {
    // Stays when the page is left: the tour goes on to the booking page, which tells more.
    setBookAppointmentTourSignal({ businessId, hasMultiplePersonnel: false, isReady: true })
  }, [businessId])
  const navigate = useNavigate()
  useCurrentMinute()
  useHeaderAction({
    id: 'appointments-history',
    label: t('history.title'),
    icon: History,
    onClick: () => navigate('/appointments/history'),
  })
  const { data: approvals, isPending } = usePendingApprovals(businessId)
  // The list is also empty while nothing has been read yet, so its length alone cannot tell "none"
  // from "not known". The tour signal below therefore gets `isReady` beside `hasPending`.
  const upcomingApprovals = filterUpcomingPendingApprovals(approvals ?? [])
  useTourSignal(setPendingConfirmationsTourSignal, {
    businessId,
    isReady: !isPending,
    hasPending: upcomingApprovals.length > 0,
  })
  return (
    <BookActions>
      <Container>
        <PageContent ref={useScrollAnchor()}>
          <PendingApprovalsSection businessId={businessId} approvals={upcomingApprovals} />
          <SteadyPlace>
            <UnresolvedSection businessId={businessId} />
          </SteadyPlace>
          <NextAppointmentSection businessId={businessId} />
          <SteadyPlace>
            <WeeklySchedule businessId={businessId} />
          </SteadyPlace>
        </PageContent>
      </Container>
    </BookActions>
  )
}

/** Lets the rows open a visit, or the sheet of what can be done with it. */
function BookActions({ children }: { children: ReactNode }) {
  const navigate = useNavigate()
  // `show` is passed on as `requestReschedule`, so asking to move a visit from a row opens the
  // sheet with that visit as its `subject`. Until a first visit is shown there is no subject, and
  // the sheet's child renders nothing even if its code has arrived.
  const { subject, isOpen, setIsOpen, show } = useSheetSubject<Appointment>()
  return (
    <AppointmentScheduleProvider openAppointment={({ id }) => navigate(`/appointments/${id}`)} requestReschedule={show}>
      {children}
      <LateSheet load={loadSheet} open={isOpen} onOpenChange={setIsOpen}>
        {({ AppointmentQuickActionsSheet }, sheet) =>
          subject && <AppointmentQuickActionsSheet {...sheet} appointment={subject} />
        }
      </LateSheet>
    </AppointmentScheduleProvider>
  )
}
