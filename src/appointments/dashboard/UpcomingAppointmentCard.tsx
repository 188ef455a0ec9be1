/*
 * Draws one coming visit as a card with the customer, the day and hour, and the services with
 * their staff. The whole card is a button that opens the visit, and a second button for calling
 * appears when there is a phone number. A missing customer or staff name is replaced by a text.
 * The placeholder has the same two colourings, so the first card stands out while loading too.
 */
import { Phone } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { getPersonnelDisplayName } from '@/session/salon/personnel-names'
import { joinClassNames } from '@/shared/class-names'
import { callCustomer } from '@/shared/device/phone-link'
import type { Appointment, AppointmentPersonnel } from '@/shared/lib/api/openapi/records/appointments'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { i18n } from '@/texts'
import { Button } from '@/ui/Button'
import { formatAppointmentServiceNames } from '../visit/appointment-status'
import { addDays, isToday } from '../visit/salon-days'
import { getAppointmentDay } from '../visit/select-visits'
import { getAppointmentVisitSegments } from '../visit/visit-segments'

/** "امروز", "فردا", else the date. */
function formatUpcomingDay(day: Date): string {
  // Plain functions cannot call useTranslation, so they use the shared instance and must name the
  // namespace in the key.
  if (isToday(day)) return i18n.t('dashboard:upcomingAppointments.groups.today')
  // The visit's day is moved back by one and compared with today: seen on the 14th, a visit on the
  // 15th becomes the 14th and reads as tomorrow.
  if (isToday(addDays(day, -1))) return i18n.t('dashboard:upcomingAppointments.groups.tomorrow')
  return formatPersianDate(day, 'DD MMMM')
}

function getStaffLabel(personnel: AppointmentPersonnel | null | undefined): string {
  const name = personnel ? getPersonnelDisplayName(personnel).trim() : ''
  // A name of nothing but spaces has been trimmed away, and the exact word "Unknown" counts as no
  // name, so both end in the fallback text.
  return name && name !== 'Unknown' ? name : i18n.t('dashboard:upcomingAppointments.fallbackStaff')
}

interface UpcomingAppointmentCardProps {
  appointment: Appointment
  /** The very next one. */
  isPrimary: boolean
  onClick: () => void
}

export function UpcomingAppointmentCard({ appointment, isPrimary, onClick }: UpcomingAppointmentCardProps) {
  // Keys without a prefix are looked up in the first namespace; the second is there for the call
  // button's label.
  const { t } = useTranslation(['dashboard', 'appointments'])
  const { customer, personnel } = appointment
  // A number of nothing but spaces counts as none: the call button goes, and so does the room that
  // `pe-11` keeps for it beside the name.
  const phone = customer?.phone?.trim()
  // The hour comes from the visit's segments, while the day is worked out separately by
  // getAppointmentDay.
  const start = getAppointmentVisitSegments(appointment).displayStart
  // The outer div is `relative` because the call button is placed against it. The `bdi` keeps
  // hours before minutes inside a line that runs from right to left.
  return (
    // The call button lies on the card instead of in it: pressing the one never presses the other.
    <div className={joinClassNames('relative h-full rounded-card', isPrimary ? 'bg-accent-deep' : 'bg-accent-tint')}>
      <button
        type="button"
        onClick={onClick}
        className={joinClassNames(
          'focus-ring flex size-full flex-col rounded-card p-4 text-start transition-colors duration-120 focus-visible:-outline-offset-4',
          isPrimary
            ? 'text-white hover:bg-accent-pressed focus-visible:outline-white active:bg-accent-pressed'
            : 'text-ink hover:bg-accent-edge/40 active:bg-accent-edge/60',
        )}
      >
        <span className={joinClassNames('w-full truncate font-bold text-title-2', phone && 'pe-11')}>
          {customer?.name?.trim() || t('upcomingAppointments.fallbackCustomer')}
        </span>
        <span
          aria-hidden
          className={joinClassNames('my-3 h-px w-full', isPrimary ? 'bg-white/15' : 'bg-accent-edge/60')}
        />
        <span className="font-semibold text-body-2">
          {formatUpcomingDay(getAppointmentDay(appointment))} · {t('upcomingAppointments.timePrefix')}{' '}
          <bdi dir="ltr">{formatPersianDate(start, 'HH:mm')}</bdi>
        </span>
        <span className={joinClassNames('w-full truncate text-caption', isPrimary ? 'text-accent-edge' : 'text-ink-2')}>
          {t('upcomingAppointments.serviceByStaff', {
            service: formatAppointmentServiceNames(appointment),
            name: getStaffLabel(personnel),
          })}
        </span>
      </button>
      {phone && (
        <Button
          variant="ghost"
          icon
          aria-label={t('appointments:reschedule.callCustomer')}
          onClick={() => callCustomer(phone)}
          className={joinClassNames(
            'absolute end-1.25 top-2.5',
            isPrimary
              ? 'text-accent-edge hover:bg-white/10 focus-visible:outline-white active:bg-white/15'
              : 'hover:bg-accent-edge/60 active:bg-accent-edge',
          )}
        >
          <Phone aria-hidden />
        </Button>
      )}
    </div>
  )
}

/**
 * DashboardSkeleton repeats the height h-33.25. If the two differ, the page jumps when one
 * replaces the other.
 */
export function UpcomingCardPlaceholder({ isPrimary }: { isPrimary: boolean }) {
  // The bars have to show on both grounds: see-through white on the deep accent, the edge tone on
  // the tint.
  const shape = joinClassNames('animate-skeleton rounded-small', isPrimary ? 'bg-white/20' : 'bg-accent-edge/60')
  return (
    <div
      aria-hidden
      data-slot="skeleton"
      className={joinClassNames(
        'flex h-33.25 flex-col rounded-card p-4',
        isPrimary ? 'bg-accent-deep' : 'bg-accent-tint',
      )}
    >
      <span className={joinClassNames(shape, 'mt-1.5 h-5 w-36')} />
      <span className={joinClassNames(shape, 'mt-9 h-4 w-32')} />
      <span className={joinClassNames(shape, 'mt-2.5 h-3.5 w-44')} />
    </div>
  )
}
