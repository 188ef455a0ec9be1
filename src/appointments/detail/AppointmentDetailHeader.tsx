/*
 * Renders the top of a visit's page: a warning if the visit was completed automatically, then the
 * customer with the status, the figures, and the buttons to call or open the customer. Everything
 * comes from the one `appointment` passed in; nothing here changes it. The parts cope with a
 * missing customer, phone or id by falling back or by disabling a button, so the layout keeps its
 * shape.
 */
import { Banknote, CalendarClock, Globe, Info, Phone, Timer } from 'lucide-react'
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useHasPermission } from '@/session/workspace/PermissionsContext'
import { PERMISSIONS } from '@/session/workspace/permission-catalogue'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { joinClassNames } from '@/shared/class-names'
import { callCustomer } from '@/shared/device/phone-link'
import { AppointmentSource } from '@/shared/lib/api/openapi/enumerations'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { formatPrice } from '@/shared/money'
import { formatDuration } from '@/shared/time/duration'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { TourReplayButton } from '@/shell/tours/TourReplayButton'
import { useTourRecord } from '@/shell/tours/tour-record'
import { Avatar } from '@/ui/Avatar'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { InlineNotice } from '@/ui/InlineNotice'
import { MaintenanceBadge } from '../rows/MaintenanceBadge'
import {
  getAppointmentStatusLabel,
  isAutoCompletedAppointment,
  isMaintenanceAppointment,
} from '../visit/appointment-status'
import { getCustomerLabel } from '../visit/customer-name'
import { getBookedServices } from '../visit/visit-segments'
import { getVisitTotals } from './visit-totals'

/**
 * Used both to look up the tour's record and to replay it, so the button's status belongs to the
 * tour it starts.
 */
const TOUR_ID = 'appointment-status'

interface AppointmentDetailHeaderProps {
  appointment: Appointment
  /** Whether the tour has anything to show on this visit. */
  hasTour: boolean
}

/** Who comes, when, for how long and for how much. */
export function AppointmentDetailHeader({ appointment, hasTour }: AppointmentDetailHeaderProps) {
  const { t } = useTranslation('appointments')
  return (
    <section aria-label={t('detail.title')} className="flex flex-col gap-4">
      {isAutoCompletedAppointment(appointment) && (
        <InlineNotice variant="warning" icon={<Info />} message={t('messages.autoCompletedBanner')} />
      )}
      <CustomerHeading appointment={appointment} hasTour={hasTour} />
      <VisitFigures appointment={appointment} />
      <CustomerButtons customer={appointment.customer} />
    </section>
  )
}

/**
 * Shows the avatar, name and badges. The avatar's seed is the customer's id, or the visit's own id
 * if that is missing or blank, so a visit without a customer still has a steady seed.
 */
function CustomerHeading({ appointment, hasTour }: AppointmentDetailHeaderProps) {
  const { t } = useTranslation('appointments')
  const businessId = useBusinessId()
  const { status: tourStatus } = useTourRecord(businessId, TOUR_ID)
  const { id, customer, source } = appointment
  // Label and colour are worked out from the whole appointment rather than from its status alone.
  const { label, variant } = getAppointmentStatusLabel(appointment)
  return (
    <div className="flex items-center gap-4 px-4">
      <Avatar size="lg" seed={customer?.id?.trim() || id} gender={customer?.gender} />
      <div className="flex min-w-0 flex-col gap-1">
        <div className="flex items-center gap-1">
          <h2 className="min-w-0 font-bold text-ink text-title-2 wrap-anywhere">{getCustomerLabel(customer?.name)}</h2>
          {hasTour && <TourReplayButton businessId={businessId} tourId={TOUR_ID} stepId="status" status={tourStatus} />}
        </div>
        <div className="flex flex-wrap gap-1.5">
          <span data-tour={TOUR_ANCHORS.appointmentStatus} className="flex">
            <Badge variant={variant}>{label}</Badge>
          </span>
          {source === AppointmentSource.Online && (
            <Badge variant="secondary">
              <Globe aria-hidden />
              {t('pendingCard.online')}
            </Badge>
          )}
          {isMaintenanceAppointment(appointment) && <MaintenanceBadge />}
        </div>
      </div>
    </div>
  )
}

/**
 * Sums up the visit in three tiles. Below the `md` width the grid has two columns, so the amount,
 * as the third tile, spans both instead of leaving a gap beside it.
 */
function VisitFigures({ appointment }: { appointment: Appointment }) {
  const { t } = useTranslation('appointments')
  // Duration and price come from the same booked services, so the two totals describe the same
  // work.
  const { duration, price } = getVisitTotals(getBookedServices(appointment))
  // Time and date are two patterns over the same start, and so cannot drift apart.
  const format = (pattern: string) => formatPersianDate(appointment.scheduledDate, pattern)
  return (
    <dl className="grid grid-cols-2 items-end gap-x-4 gap-y-5 rounded-card border border-line bg-surface px-card pt-2.25 pb-card md:grid-cols-3">
      <AppointmentStatTile
        icon={<CalendarClock />}
        caption={t('detailMeta.scheduleTime')}
        value={
          <>
            <span className="block font-bold text-figure">{format('HH:mm')}</span>
            {format('D MMMM YYYY')}
          </>
        }
      />
      <AppointmentStatTile
        icon={<Timer />}
        caption={t('detail.stats.totalDuration')}
        value={formatDuration(duration)}
      />
      <AppointmentStatTile
        icon={<Banknote />}
        caption={t('detail.stats.totalAmount')}
        value={formatPrice(price)}
        className="max-md:col-span-2"
      />
    </dl>
  )
}

interface AppointmentStatTileProps {
  icon: ReactNode
  value: ReactNode
  caption: string
  className?: string
}

/**
 * The caption comes first in the markup, as a `dl` needs its `dt` before the `dd`, while
 * `flex-col-reverse` shows the value above it. Swapping the elements to match the picture would
 * break the pairing for screen readers. The icon is hidden from them because the caption already
 * says what the figure is.
 */
function AppointmentStatTile({ icon, value, caption, className }: AppointmentStatTileProps) {
  return (
    <div className={joinClassNames('flex min-w-0 flex-col-reverse', className)}>
      <dt className="flex items-center gap-2 text-caption text-ink-3">
        <span aria-hidden className="text-icon-faint [&_svg]:size-4.5 [&_svg]:stroke-[1.75]">
          {icon}
        </span>
        {caption}
      </dt>
      <dd className="font-semibold text-body-2 text-ink">{value}</dd>
    </div>
  )
}

/**
 * Both buttons are drawn in every case and disabled when they lead nowhere, which keeps the two
 * columns filled.
 */
function CustomerButtons({ customer }: Pick<Appointment, 'customer'>) {
  const { t } = useTranslation('appointments')
  // Without this right the profile is shown as a plain disabled button; a link cannot be disabled
  // the way a button can.
  const canOpenProfile = useHasPermission(PERMISSIONS.CUSTOMER_READ)
  // A phone number of nothing but spaces becomes an empty string, which disables the call button
  // just as a missing number does.
  const phone = customer?.phone?.trim()
  return (
    <div className="grid grid-cols-2 gap-2 lg:grid-cols-[200px_200px]">
      <Button tinted disabled={!phone} onClick={() => phone && callCustomer(phone)}>
        <Phone aria-hidden />
        {t('reschedule.callCustomer')}
      </Button>
      {customer?.id && canOpenProfile ? (
        <Button variant="outline" asChild>
          <Link to={`/customers/${encodeURIComponent(customer.id)}`}>{t('reschedule.viewCustomer')}</Link>
        </Button>
      ) : (
        <Button variant="outline" disabled>
          {t('reschedule.viewCustomer')}
        </Button>
      )}
    </div>
  )
}
