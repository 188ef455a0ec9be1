/*
 * Shows the past visits without an outcome in a strip that scrolls sideways, each with buttons to
 * record what happened. The whole list comes from one hook, but only a first part of it is
 * rendered; scrolling towards the end adds more. Each card tracks its own write by the visit's id,
 * so one card being sent does not block its neighbours.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import { AppointmentStatus } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { useSteadyRows } from '@/ui/lists/use-steady-rows'
import { useSteadyStrip } from '@/ui/lists/use-steady-strip'
import { ActionsUnlessWaiting } from '@/ui/press/ActionsUnlessWaiting'
import { Section } from '@/ui/Section'
import { formatAppointmentServiceNames } from '../visit/appointment-status'
import { getAllowedAppointmentActions } from '../visit/appointment-status-transitions'
import { getCustomerLabel } from '../visit/customer-name'
import { formatDayLabel } from '../visit/salon-days'
import { getAppointmentDay } from '../visit/select-visits'
import { formatAppointmentTimeRange } from '../visit/time-range'
import { useVisitWrite } from '../visit-data/appointment.mutations'
import { useStatusChange } from '../visit-data/use-status-change'
import { useUnresolvedAppointments } from '../visit-data/visits-by-day.query'
import { DecisionCard } from './DecisionCard'

/**
 * Both the number of cards at the start and the step by which the strip grows.
 */
const CARDS_AT_ONCE = 20

/** Visits of past days whose outcome nobody recorded. They lie side by side: today must not slip off the screen under them. */
export function UnresolvedSection({ businessId }: { businessId: string }) {
  const { t } = useTranslation('appointments')
  const { appointments, isComplete } = useUnresolvedAppointments(businessId)
  const [count, setCount] = useState(CARDS_AT_ONCE)
  const shown = appointments.slice(0, count)
  const list = useSteadyRows<HTMLUListElement>(shown)
  useSteadyStrip(list, shown.length)
  // Must stay below the hooks: returning earlier would change how many of them run from one render
  // to the next.
  if (appointments.length === 0) return null
  // The badge waits for `isComplete`, as its number is simply the length of the list at hand. A
  // card takes 19rem but at most 86% of the strip: in one 320px wide that is about 275px, so the
  // edge of the next card shows that there is more. A single card grows to the full width.
  return (
    <Section
      flush
      title={t('unresolvedSection.title')}
      action={
        isComplete && (
          <Badge variant="warning">{t('pendingSection.count', { count: toPersianDigits(appointments.length) })}</Badge>
        )
      }
    >
      <ul
        ref={list}
        aria-label={t('unresolvedSection.title')}
        onScroll={({ currentTarget: row }) => {
          // What is left to scroll, in pixels. In a right-to-left page `scrollLeft` runs from 0
          // into the negative, hence `Math.abs`. With a `scrollWidth` of 6000, a `clientWidth` of
          // 400 and a `scrollLeft` of -5300, 300 are left; that is less than one width, so more
          // cards are added before the end is reached.
          const ahead = row.scrollWidth - row.clientWidth - Math.abs(row.scrollLeft)
          // The cap by `appointments.length` keeps the count from climbing with every scroll event
          // at the end. With 45 visits it goes 20, 40, 60 and then 65, where it stays, and setting
          // the same number again changes nothing.
          if (ahead < row.clientWidth) setCount(Math.min(count, appointments.length) + CARDS_AT_ONCE)
        }}
        className={joinClassNames(
          'flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain [scrollbar-width:thin]',
          '*:shrink-0 *:grow *:basis-[min(19rem,86%)] *:snap-start *:not-first:border-s',
        )}
      >
        {shown.map((appointment) => (
          <UnresolvedAppointmentCard key={appointment.id} businessId={businessId} appointment={appointment} />
        ))}
      </ul>
    </Section>
  )
}

interface UnresolvedAppointmentCardProps {
  businessId: string
  appointment: Appointment
}

/**
 * The order is the order of the buttons, with the good outcome first as `DecisionCard` asks.
 * `action` is what the permission check knows, `status` is what gets sent.
 */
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
  const { change, sendingStatus } = useStatusChange(businessId, appointment.id)
  // Disables both buttons while a write on this visit is pending, whereas `sendingStatus` tells
  // which of the two shows itself as busy.
  const write = useVisitWrite(appointment.id)
  const allowed = getAllowedAppointmentActions(appointment, { hasPermission })
  // May end up empty, for example when the user lacks the permission; the card then has no buttons
  // but can still be opened.
  const outcomes = OUTCOMES.filter(({ action }) => allowed.has(action))
  return (
    <DecisionCard
      day={formatDayLabel(getAppointmentDay(appointment))}
      customer={getCustomerLabel(appointment.customer?.name)}
      services={formatAppointmentServiceNames(appointment)}
      time={formatAppointmentTimeRange(appointment)}
      onOpen={() => navigate(`/appointments/${appointment.id}`)}
    >
      {outcomes.length > 0 && (
        <ActionsUnlessWaiting write={write} size="sm">
          {outcomes.map(({ status, labelKey, variant }) => (
            <Button
              key={status}
              size="sm"
              variant={variant}
              disabled={write.isPending}
              loading={sendingStatus === status}
              busyLabel={t('detail.statusConfirm.submitting')}
              onClick={() => void change(status)}
            >
              {t(labelKey)}
            </Button>
          ))}
        </ActionsUnlessWaiting>
      )}
    </DecisionCard>
  )
}
