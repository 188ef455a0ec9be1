/*
 * Shows one visit with all that can be done to it. `VisitPage` reads the visit, derives the
 * allowed actions from it and the member's permissions, and keeps the state of the confirm dialog
 * and the reschedule drawer. `Visit` draws the loaded visit and owns the writes. The state sits
 * above `Loaded` because a link can ask for a dialog or the drawer too, not only the buttons on
 * the page. What is open is checked against the allowed actions again on each render.
 */
import { useQueryClient } from '@tanstack/react-query'
import { ChevronRight } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import { getReadState } from '@/session/read-state'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Loaded } from '@/shell/page/Loaded'
import { setAppointmentStatusTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { isWaiting } from '@/ui/press/pending-write'
import { PageStateScreen } from '@/ui/screens/StateScreen'
import { useSheetSubject } from '@/ui/sheets/use-sheet-subject'
import { useCurrentMinute } from '../use-current-minute'
import { isAutoCompletedAppointment } from '../visit/appointment-status'
import {
  type AppointmentAction,
  getAllowedAppointmentActions,
  hasPrimaryAppointmentActions,
} from '../visit/appointment-status-transitions'
import { useVisitWrite } from '../visit-data/appointment.mutations'
import { applyReadAppointmentToCache } from '../visit-data/appointment-cache'
import { useAppointmentDetailQuery } from '../visit-data/appointment-detail.query'
import { AppointmentDetailHeader } from './AppointmentDetailHeader'
import { AppointmentDetailSections } from './AppointmentDetailSections'
import { AppointmentDetailSkeleton } from './AppointmentDetailSkeleton'
import { AppointmentRescheduleDrawer } from './AppointmentRescheduleDrawer'
import { AppointmentStatusActions, canBecome } from './AppointmentStatusActions'
import { AppointmentStatusConfirmDialog } from './AppointmentStatusConfirmDialog'
import { useActionLink } from './use-action-link'
import { useVisitWrites } from './use-visit-writes'
import { describeVisitForTour } from './visit-tour'

export function AppointmentDetailPage() {
  const { appointmentId } = useParams()
  // Nothing that was typed or proposed for one visit may turn up on another.
  return <VisitPage key={appointmentId} appointmentId={appointmentId ?? ''} />
}

/**
 * Shared by all renders without a visit: no action is allowed until one is known.
 */
const NOTHING: ReadonlySet<AppointmentAction> = new Set()

function VisitPage({ appointmentId }: { appointmentId: string }) {
  useCurrentMinute()
  const businessId = useBusinessId()
  const { hasPermission } = usePermissions()
  const cache = useQueryClient()
  const visit = useAppointmentDetailQuery(businessId, appointmentId)
  // A visit reported as not found counts as absent even if an earlier reading is still in
  // `visit.data`, so no action is offered on it.
  const isGone = getReadState([visit], { notFound: true }) === 'notFound'
  const appointment = isGone ? undefined : (visit.data ?? undefined)
  const allowed = appointment ? getAllowedAppointmentActions(appointment, { hasPermission }) : NOTHING
  // May be set back during the render just below. React then renders again at once, and as the
  // condition is false by then, this happens only once.
  const [isRescheduling, setIsRescheduling] = useState(false)
  // Holds the status being asked about, separately from whether the dialog is open.
  const question = useSheetSubject<AppointmentStatus>()
  const { isPending: isWriting } = useVisitWrite(appointmentId)
  // A colleague may have cancelled it meanwhile, or it has begun.
  if (isRescheduling && appointment && !allowed.has('reschedule')) setIsRescheduling(false)

  // Passes each reading on with the time it was made. React Query keeps the same object when a
  // refetch brings equal data, so `dataUpdatedAt` is among the dependencies to let the newer time
  // through.
  useEffect(() => {
    if (appointment) applyReadAppointmentToCache(cache, businessId, appointment, visit.dataUpdatedAt)
  }, [cache, businessId, appointment, visit.dataUpdatedAt])
  // Held back while the visit is pending, when `allowed` is still empty and every linked action
  // would be turned down.
  useActionLink(!visit.isPending, (action) => {
    // What waits for the connection is taken back first: the page says so at its foot.
    if (isWriting || !allowed.has(action)) return
    // Cancelling from a link still goes through the confirm dialog; the link by itself writes
    // nothing.
    if (action === 'cancel') question.show(AppointmentStatus.Cancelled)
    else setIsRescheduling(true)
  })
  useTourSignal(setAppointmentStatusTourSignal, describeVisitForTour(businessId, appointment, allowed))

  // Only opening reads the visit again. The drawer opens without waiting for the answer, which
  // arrives through the same query.
  function changeRescheduling(isOpen: boolean) {
    setIsRescheduling(isOpen)
    // The old time would undo what a colleague has just moved.
    if (isOpen) void visit.refetch()
  }

  return (
    <Loaded
      query={visit}
      size="page"
      placeholder={<AppointmentDetailSkeleton />}
      notFound={<VisitNotFound />}
      retriesRefusal
    >
      {(shown) => (
        <Visit
          appointment={shown}
          allowed={allowed}
          question={question}
          isRescheduling={isRescheduling}
          onReschedulingChange={changeRescheduling}
        />
      )}
    </Loaded>
  )
}

function VisitNotFound() {
  const { t } = useTranslation('appointments')
  return (
    <PageStateScreen variant="not-found" title={t('detail.notFound')} description={t('detail.notFoundDescription')}>
      <Button asChild>
        <Link to="/appointments">
          <ChevronRight aria-hidden />
          {t('detail.backToList')}
        </Link>
      </Button>
    </PageStateScreen>
  )
}

interface VisitProps {
  appointment: Appointment
  allowed: ReadonlySet<AppointmentAction>
  /** What she is asked to confirm that the visit becomes. */
  question: ReturnType<typeof useSheetSubject<AppointmentStatus>>
  /**
   * Kept by `VisitPage` and changed only through the callback below, so that a link, the section's
   * button and the drawer share one state.
   */
  isRescheduling: boolean
  onReschedulingChange: (isRescheduling: boolean) => void
}

/**
 * Draws the header, the sections, the action bar, the dialog and the drawer around one
 * `useVisitWrites`, so that they all see the same pending write. The dialog is mounted by the
 * question's subject and shown by its `isOpen`; the drawer is mounted only while the visit may be
 * moved.
 */
function Visit({ appointment, allowed, question, isRescheduling, onReschedulingChange }: VisitProps) {
  const { write, decision, move } = useVisitWrites(appointment, isRescheduling)
  // Who may only move the visit can take that back too.
  const hasActions = hasPrimaryAppointmentActions(allowed) || isWaiting(write)
  // A colleague may have answered it meanwhile, or the visit has begun.
  const isOutdated = question.subject !== null && !canBecome(question.subject, allowed)
  if (question.isOpen && isOutdated && !write.isPending) question.setIsOpen(false)
  return (
    // The action bar stands at the very foot of the page.
    <Container className={hasActions ? 'pb-0' : undefined}>
      <div className="flex flex-1 flex-col gap-7">
        <AppointmentDetailHeader appointment={appointment} hasTour={hasActions || allowed.has('reschedule')} />
        <AppointmentDetailSections
          appointment={appointment}
          canReschedule={allowed.has('reschedule')}
          isBusy={write.isPending}
          onReschedule={() => onReschedulingChange(true)}
        />
      </div>
      {hasActions && (
        <AppointmentStatusActions
          allowed={allowed}
          isAutoCompleted={isAutoCompletedAppointment(appointment)}
          write={write}
          onDecide={question.show}
        />
      )}
      {question.subject && (
        <AppointmentStatusConfirmDialog
          open={question.isOpen}
          onOpenChange={question.setIsOpen}
          status={question.subject}
          decision={decision}
        />
      )}
      {allowed.has('reschedule') && (
        <AppointmentRescheduleDrawer
          appointment={appointment}
          open={isRescheduling}
          onOpenChange={onReschedulingChange}
          move={move}
        />
      )}
    </Container>
  )
}
