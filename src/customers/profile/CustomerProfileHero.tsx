/*
 * Draws the top of a customer's profile: a header with avatar, name and badges, and a card of
 * three visit counts. The header shows the customer with edits that are still under way laid over
 * the stored record, while the card takes its counts straight from its props. The card keeps no
 * state: a pressed count hands its filter to the parent, which decides what to show. The booking
 * row is drawn only when there is a path for it, and navigates there by itself.
 */
import { CalendarCheck, CalendarClock, CalendarDays, CalendarPlus, ChevronLeft, UserRound } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { DashboardMetricTile } from '@/appointments/dashboard/DashboardMetricTile'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { formatNumber } from '@/shared/digits'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { Avatar } from '@/ui/Avatar'
import { Badge } from '@/ui/Badge'
import { ActionListItem } from '@/ui/lists/ActionList'
import { Section } from '@/ui/Section'
import { showCustomerName } from '../customer-name'
import { useAwaitedCustomer } from './details/use-awaited-customer'
import type { CustomerAppointmentFilter } from './visits/customer-appointments'

/**
 * The status lookup and the replay button both take this id. They have to agree, or the button
 * would be given the status of another tour.
 */
const TOUR_ID = 'customer-profile'

export function CustomerProfileHero({ customer: stored }: { customer: Customer }) {
  const { t } = useTranslation('customers')
  // Everything below reads this merged copy, so a name, gender or VIP mark that was just changed
  // shows here before the stored record has it.
  const customer = useAwaitedCustomer(stored)
  const businessId = useBusinessId()
  const { status } = useTourRecord(businessId, TOUR_ID)
  return (
    <section
      aria-label={t('detail.title')}
      data-tour={TOUR_ANCHORS.customerProfileHero}
      className="flex items-center gap-4 px-4"
    >
      <Avatar size="lg" seed={customer.id} gender={customer.gender} />
      <div className="flex min-w-0 flex-col gap-1">
        <div className="flex items-center gap-1">
          <h2 className="min-w-0 font-bold text-ink text-title-2 wrap-anywhere">{showCustomerName(customer.name)}</h2>
          <TourReplayButton businessId={businessId} tourId={TOUR_ID} stepId="hero" status={status} />
        </div>
        <div className="flex flex-wrap gap-1.5">
          <Badge variant="secondary">
            <UserRound aria-hidden />
            {t('detail.hero.badge')}
          </Badge>
          {customer.isVip && <Badge variant="gold">{t('badges.vip')}</Badge>}
        </div>
      </div>
    </section>
  )
}

/**
 * Ties each tile's text, count and list together: "completed" is labelled by
 * detail.stats.completed, reads stats.completedVisits and opens the "past" filter. The const
 * assertion keeps the strings literal, which lets field index the stats and filter pass as a
 * CustomerAppointmentFilter.
 */
const FIGURES = [
  { name: 'total', field: 'totalAppointments', filter: 'all', Icon: CalendarDays },
  { name: 'completed', field: 'completedVisits', filter: 'past', Icon: CalendarCheck },
  { name: 'upcoming', field: 'upcoming', filter: 'upcoming', Icon: CalendarClock },
] as const

interface CustomerStatsCardProps {
  /**
   * May be missing on a customer; each tile then shows a formatted 0 rather than staying blank.
   */
  stats: Customer['stats']
  /** Null for who may not book. */
  bookPath: string | null
  /**
   * Gets the filter of the pressed tile, also when its count is 0.
   */
  onShow: (filter: CustomerAppointmentFilter) => void
}

/** The service's counts; each leads to the visits that it counts. */
export function CustomerStatsCard({ stats, bookPath, onShow }: CustomerStatsCardProps) {
  const { t } = useTranslation('customers')
  const navigate = useNavigate()
  return (
    <Section flush>
      <fieldset aria-label={t('detail.statsTitle')} className="grid min-w-0 grid-cols-3 gap-4 p-card">
        {FIGURES.map(({ name, field, filter, Icon }) => (
          <DashboardMetricTile
            key={name}
            icon={<Icon />}
            value={formatNumber(stats?.[field] ?? 0)}
            label={t(`detail.stats.${name}`)}
            onClick={() => onShow(filter)}
          />
        ))}
      </fieldset>
      {bookPath && (
        <div data-tour={TOUR_ANCHORS.customerProfileBook} className="border-hairline border-t">
          <ActionListItem
            grouped
            size="sm"
            title={t('detail.actions.book')}
            titleClassName="text-accent-pressed"
            leadingIcon={<CalendarPlus aria-hidden />}
            leadingIconColor="primary"
            trailingIcon={<ChevronLeft aria-hidden />}
            onClick={() => navigate(bookPath)}
          />
        </div>
      )}
    </Section>
  )
}
