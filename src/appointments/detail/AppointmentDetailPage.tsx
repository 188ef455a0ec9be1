import { useQueryClient } from '@tanstack/react-query'
import { ChevronRight } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useLocation, useNavigate, useParams } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { useWorkspaceStore } from '@/session/workspace.store'
import { getHttpStatus } from '@/shared/api-errors'
import type { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { setAppointmentStatusTourSignal, useTourSignal } from '@/shell/tours/tour-signals'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { ConnectionErrorState } from '@/ui/screens/ConnectionErrorState'
import { NotFoundState, PAGE_STATE_HEIGHT } from '@/ui/screens/StateScreen'
import { useCurrentMinute } from '../use-current-minute'
import { isAutoCompletedAppointment } from '../visit/appointment-status'
import {
  type AppointmentAction,
  getAllowedAppointmentActions,
  hasPrimaryAppointmentActions,
} from '../visit/appointment-status-transitions'
import { applyReadAppointmentToCache } from '../visit-data/appointment-cache'
import { useAppointmentDetailQuery } from '../visit-data/appointment-detail.query'
import { AppointmentDetailHeader } from './AppointmentDetailHeader'
import { AppointmentDetailSections } from './AppointmentDetailSections'
import { AppointmentDetailSkeleton } from './AppointmentDetailSkeleton'
import { AppointmentRescheduleDrawer } from './AppointmentRescheduleDrawer'
import { AppointmentStatusActions } from './AppointmentStatusActions'
import { AppointmentStatusConfirmDialog } from './AppointmentStatusConfirmDialog'
import { useVisitWrites } from './use-visit-writes'
import { describeVisitForTour } from './visit-tour'

export function AppointmentDetailPage() {
  const { appointmentId } = useParams()
  // Nothing that was typed or proposed for one visit may turn up on another.
  return <VisitPage key={appointmentId} appointmentId={appointmentId ?? ''} />
}

const NOTHING: ReadonlySet<AppointmentAction> = new Set()

function VisitPage({ appointmentId }: { appointmentId: string }) {
  useCurrentMinute()
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  const { hasPermission } = usePermissions()
  const cache = useQueryClient()
  const { data, dataUpdatedAt, error, isError, isPaused, refetch } = useAppointmentDetailQuery(
    businessId,
    appointmentId,
  )
  const isGone = getHttpStatus(error) === 404 || data === null
  const appointment = isGone ? undefined : (data ?? undefined)
  const allowed = appointment ? getAllowedAppointmentActions(appointment, { hasPermission }) : NOTHING
  const [isRescheduling, setIsRescheduling] = useState(false)

  useEffect(() => {
    if (businessId && appointment) applyReadAppointmentToCache(cache, businessId, appointment, dataUpdatedAt)
  }, [cache, businessId, appointment, dataUpdatedAt])
  useRescheduleLink(Boolean(appointment) || isError || isGone, () => setIsRescheduling(allowed.has('reschedule')))
  useTourSignal(
    setAppointmentStatusTourSignal,
    businessId ? describeVisitForTour(businessId, appointment, allowed) : null,
  )

  if (isGone) return <VisitNotFound />
  if (appointment) {
    return (
      <Visit
        appointment={appointment}
        allowed={allowed}
        isRescheduling={isRescheduling}
        onReschedulingChange={setIsRescheduling}
      />
    )
  }
  if (!isError && !isPaused) return <AppointmentDetailSkeleton />
  return (
    <Container>
      <ConnectionErrorState size="page" onRetry={() => void refetch()} />
    </Container>
  )
}

/** Other pages ask for the new time through `?action=reschedule`, which is answered once, when the visit is there. */
function useRescheduleLink(isSettled: boolean, onRequest: () => void) {
  const { search, hash, state } = useLocation()
  const navigate = useNavigate()
  const isRequested = isSettled && new URLSearchParams(search).get('action') === 'reschedule'
  const answer = useEffectEvent(() => {
    const query = new URLSearchParams(search)
    query.delete('action')
    void navigate({ search: query.toString(), hash }, { replace: true, state })
    onRequest()
  })
  useEffect(() => {
    if (isRequested) answer()
  }, [isRequested])
}

function VisitNotFound() {
  const { t } = useTranslation('appointments')
  return (
    <Container>
      <NotFoundState
        size="page"
        className={PAGE_STATE_HEIGHT}
        title={t('detail.notFound')}
        description={t('detail.notFoundDescription')}
      >
        <Button asChild>
          <Link to="/appointments">
            <ChevronRight aria-hidden />
            {t('detail.backToList')}
          </Link>
        </Button>
      </NotFoundState>
    </Container>
  )
}

interface VisitProps {
  appointment: Appointment
  allowed: ReadonlySet<AppointmentAction>
  isRescheduling: boolean
  onReschedulingChange: (isRescheduling: boolean) => void
}

function Visit({ appointment, allowed, isRescheduling, onReschedulingChange }: VisitProps) {
  const { isBusy, decide, move } = useVisitWrites(appointment)
  const [pendingAction, setPendingAction] = useState<AppointmentStatus | null>(null)
  const [isAsking, setIsAsking] = useState(false)
  const [rejectReason, setRejectReason] = useState('')
  const hasActions = hasPrimaryAppointmentActions(allowed)

  const ask = (status: AppointmentStatus) => {
    setPendingAction(status)
    setIsAsking(true)
  }
  // The question itself stays: the dialog still shows it on its way out.
  const close = () => {
    setIsAsking(false)
    setRejectReason('')
  }
  const confirm = async () => {
    if (pendingAction && (await decide(pendingAction, rejectReason))) close()
  }

  return (
    // The action bar stands at the very foot of the page.
    <Container className={hasActions ? 'pb-0' : undefined}>
      <div className="flex flex-1 flex-col gap-7">
        <AppointmentDetailHeader appointment={appointment} hasTour={hasActions || allowed.has('reschedule')} />
        <AppointmentDetailSections
          appointment={appointment}
          canReschedule={allowed.has('reschedule')}
          isBusy={isBusy}
          onReschedule={() => onReschedulingChange(true)}
        />
      </div>
      {hasActions && (
        <AppointmentStatusActions
          allowed={allowed}
          isAutoCompleted={isAutoCompletedAppointment(appointment)}
          isBusy={isBusy}
          onDecide={ask}
        />
      )}
      <AppointmentStatusConfirmDialog
        open={isAsking}
        onOpenChange={(open) => !open && close()}
        pendingAction={pendingAction}
        rejectReason={rejectReason}
        onRejectReasonChange={setRejectReason}
        isBusy={isBusy}
        onConfirm={() => void confirm()}
      />
      {allowed.has('reschedule') && (
        <AppointmentRescheduleDrawer
          appointment={appointment}
          open={isRescheduling}
          onOpenChange={onReschedulingChange}
          isBusy={isBusy}
          move={move}
        />
      )}
    </Container>
  )
}
