import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { usePermissions } from '@/session/PermissionsContext'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Button } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { toast } from '@/ui/toast'
import { useUpdateAppointmentStatusMutation } from '../appointment.mutations'
import { formatAppointmentTimeRange, formatUnresolvedDayLabel, getAppointmentDay } from '../appointment-lists'
import { useUnresolvedAppointments } from '../appointment-lists.query'
import { formatAppointmentServiceNames } from '../appointment-status'
import { getAllowedAppointmentActions } from '../appointment-status-transitions'
import { getCustomerLabel } from '../customer-name'
import { DecisionCard } from './DecisionCard'
import { useSteadyList } from './use-steady-list'

const FIRST_CARDS = 2
const MORE_CARDS = 20

/** Visits of past days whose outcome nobody recorded. A few at a time: today must not slip off the screen under them. */
export function UnresolvedSection({ businessId }: { businessId: string }) {
  const { t } = useTranslation('appointments')
  const { appointments } = useUnresolvedAppointments(businessId)
  const [count, setCount] = useState(FIRST_CARDS)
  const shown = appointments.slice(0, count)
  const isSteady = useSteadyList(shown)
  if (appointments.length === 0) return null
  return (
    <Section flush title={t('unresolvedSection.title')}>
      <ul aria-label={t('unresolvedSection.title')} className={isSteady ? undefined : 'pointer-events-none'}>
        {shown.map((appointment) => (
          <UnresolvedAppointmentCard key={appointment.id} businessId={businessId} appointment={appointment} />
        ))}
      </ul>
      {shown.length < appointments.length && (
        <div className="border-hairline border-t p-2">
          <Button variant="ghost" size="sm" className="w-full" onClick={() => setCount(count + MORE_CARDS)}>
            {t('history.loadMore')}
          </Button>
        </div>
      )}
    </Section>
  )
}

interface UnresolvedAppointmentCardProps {
  businessId: string
  appointment: Appointment
}

const OUTCOMES = [
  {
    action: 'complete',
    status: AppointmentStatus.Completed,
    labelKey: 'unresolvedSection.complete',
    variant: 'default',
  },
  { action: 'no_show', status: AppointmentStatus.NoShow, labelKey: 'unresolvedSection.noShow', variant: 'outline' },
] as const

function UnresolvedAppointmentCard({ businessId, appointment }: UnresolvedAppointmentCardProps) {
  const { t } = useTranslation('appointments')
  const navigate = useNavigate()
  const { hasPermission } = usePermissions()
  const { mutateAsync, isPending, variables } = useUpdateAppointmentStatusMutation()
  const allowed = getAllowedAppointmentActions(appointment, { hasPermission })
  const outcomes = OUTCOMES.filter(({ action }) => allowed.has(action))
  const record = async (status: AppointmentStatus) => {
    try {
      await mutateAsync({ businessId, appointmentId: appointment.id, status })
      toast.success(t('messages.statusUpdated'))
    } catch {
      // The member has been told; the card stays for another try.
    }
  }
  return (
    <DecisionCard
      day={formatUnresolvedDayLabel(getAppointmentDay(appointment))}
      customer={getCustomerLabel(appointment.customer?.name)}
      services={formatAppointmentServiceNames(appointment)}
      time={formatAppointmentTimeRange(appointment)}
      onOpen={() => navigate(`/appointments/${appointment.id}`)}
    >
      {outcomes.length > 0 &&
        outcomes.map(({ status, labelKey, variant }) => {
          const isSending = isPending && variables.status === status
          return (
            <Button
              key={status}
              size="sm"
              variant={variant}
              disabled={isPending}
              aria-busy={isSending}
              onClick={() => void record(status)}
            >
              {t(isSending ? 'detail.statusConfirm.submitting' : labelKey)}
            </Button>
          )
        })}
    </DecisionCard>
  )
}
