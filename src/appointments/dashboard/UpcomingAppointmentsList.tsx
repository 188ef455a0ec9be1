/*
 * Shows the next visits as a row of cards and covers what can surround them: loading, failure and
 * an empty list. Visits that are given stay on show in the first two cases, with placeholders
 * after them or a failure card below. The count and the empty message wait until the list is fully
 * known.
 */
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { CardFailure } from './CardFailure'
import { CardScroller } from './CardScroller'
import { UpcomingAppointmentCard, UpcomingCardPlaceholder } from './UpcomingAppointmentCard'

interface UpcomingAppointmentsListProps {
  /**
   * The soonest must come first: position alone decides which card gets the primary look.
   */
  appointments: Appointment[]
  /** There may be more of them than those given. */
  isLoading: boolean
  onAppointmentClick: (appointment: Appointment) => void
  /** Whether an empty list offers to book a visit. */
  canCreate: boolean
  onCreate: () => void
  /** Given when there may be more of them that could not be read. */
  onRetry?: () => void
}

export function UpcomingAppointmentsList({
  appointments,
  isLoading,
  onRetry,
  ...props
}: UpcomingAppointmentsListProps) {
  const { t } = useTranslation(['dashboard', 'appointments'])
  const title = t('upcomingAppointments.title')
  // While something is loading or could not be read, a count could be too low and an empty list
  // could be wrong, so both are held back.
  const isKnown = !isLoading && !onRetry
  // One visit gives [visit, null, null]. With none the list is [null, null], and the first
  // placeholder takes the primary look.
  const cards = isLoading ? [...appointments, null, null] : appointments
  // A placeholder has no id and is keyed by its index. The first item is keyed `next` either way,
  // so its list element stays when a visit takes the placeholder's place. The failure card is
  // hidden while loading, when placeholders stand for what is awaited.
  return (
    <section aria-label={title} data-tour={TOUR_ANCHORS.dashboardUpcoming} className="flex min-w-0 flex-col gap-2">
      <div className="flex items-center justify-between gap-3 px-4">
        <h2 className="font-semibold text-body-2 text-ink">{title}</h2>
        {isKnown && appointments.length > 0 && (
          <span className="text-caption text-ink-3">
            {t('upcomingAppointments.subtitleWithCount', { count: toPersianDigits(appointments.length) })}
          </span>
        )}
      </div>
      {cards.length > 0 && (
        <CardScroller appointments={appointments}>
          {cards.map((appointment, index) => (
            // The browser keeps the card in view that stands at the strip's start: there it is always the next visit's.
            <li key={index === 0 ? 'next' : (appointment?.id ?? index)}>
              {appointment ? (
                <UpcomingAppointmentCard
                  appointment={appointment}
                  isPrimary={index === 0}
                  onClick={() => props.onAppointmentClick(appointment)}
                />
              ) : (
                <UpcomingCardPlaceholder isPrimary={index === 0} />
              )}
            </li>
          ))}
        </CardScroller>
      )}
      {onRetry && !isLoading && (
        <Card>
          <CardFailure message={t('appointments:errors.loadFailed')} onRetry={onRetry} />
        </Card>
      )}
      {isKnown && appointments.length === 0 && <NoUpcomingAppointments {...props} />}
    </section>
  )
}

/**
 * Mounted only when the list is known to be empty. Without `canCreate` the sentence stands alone,
 * with no link to book a visit.
 */
function NoUpcomingAppointments({
  canCreate,
  onCreate,
}: Pick<UpcomingAppointmentsListProps, 'canCreate' | 'onCreate'>) {
  const { t } = useTranslation('dashboard')
  return (
    <div className="flex flex-col items-start gap-1 rounded-card bg-sunken p-4">
      <p className="text-pretty text-caption text-ink-2">{t('upcomingAppointments.empty.description')}</p>
      {canCreate && (
        <Button variant="link" size="sm" onClick={onCreate} className="px-0">
          {t('upcomingAppointments.empty.linkCta')}
        </Button>
      )}
    </div>
  )
}
