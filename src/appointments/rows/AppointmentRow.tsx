/*
 * Draws one visit as a wide button that opens it, with a second button for further actions where
 * the user has some. The outer component works out permissions and the look of the visit, and
 * passes the results to a memoised inner row. The inner row takes its handlers from the schedule
 * context, so no callback props have to be kept stable.
 */
import { ChevronLeft, EllipsisVertical } from 'lucide-react'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { usePermissions } from '@/session/workspace/PermissionsContext'
import { joinClassNames } from '@/shared/class-names'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Button } from '@/ui/Button'
import {
  type AppointmentDisplayVariant,
  formatAppointmentServiceNames,
  getAppointmentDisplayVariant,
  getDisplayVariantClassName,
  isMaintenanceAppointment,
} from '../visit/appointment-status'
import { type AppointmentAction, getAllowedAppointmentActions } from '../visit/appointment-status-transitions'
import { getCustomerLabel } from '../visit/customer-name'
import { formatAppointmentTimeRange } from '../visit/time-range'
import { useAppointmentSchedule } from './AppointmentSchedule'
import { AppointmentStatusBadge } from './AppointmentStatusBadge'
import { MaintenanceBadge } from './MaintenanceBadge'

/**
 * These are the actions that `MoreActionsSheet` can offer. An action added there belongs here too,
 * or a row that allows nothing else shows no dots.
 */
const SHEET_ACTIONS: AppointmentAction[] = ['call_customer', 'reschedule', 'cancel']

/** One visit in a day's card or in the history. Its page stands behind `AppointmentScheduleProvider`. */
export function AppointmentRow({ appointment }: { appointment: Appointment }) {
  // This part runs again on each render of the list and is kept cheap; the drawing is left to
  // `Row`.
  const { hasPermission } = usePermissions()
  const { variant } = getAppointmentDisplayVariant(appointment)
  const allowed = getAllowedAppointmentActions(appointment, { hasPermission })
  const hasMoreActions = SHEET_ACTIONS.some((action) => allowed.has(action))
  return <Row appointment={appointment} variant={variant} hasMoreActions={hasMoreActions} />
}

/**
 * `memo` compares these by identity. The variant and the flag are plain values, so working them
 * out anew does not redraw the row unless they differ. The appointment is compared as an object: a
 * changed visit must arrive as a new object, since one altered in place would not be redrawn.
 */
interface RowProps {
  appointment: Appointment
  variant: AppointmentDisplayVariant
  hasMoreActions: boolean
}

/** Of a busy week's 200 rows, a tap on a day or the turn of a minute draws only those that look different now. */
const Row = memo(function Row({ appointment, variant, hasMoreActions }: RowProps) {
  const { t } = useTranslation('appointments')
  // The context value stays the same object for the provider's life, so reading it here does not
  // undo the memo.
  const { openAppointment, showMoreActions } = useAppointmentSchedule()
  // A faded visit wears its variant's classes on the text alone, any other on the whole button.
  // That way the status badge and the arrow, which stand outside the text, are not faded along
  // with it.
  const isFaded = variant === 'neutralDisabled'
  // The dots are a sibling laid over the row, because a button may not stand inside another
  // button. A tap on them therefore does not open the visit as well, and `pe-9` keeps the name
  // from running under them.
  return (
    <div className="relative px-1.5 py-px">
      <button
        type="button"
        onClick={() => openAppointment(appointment)}
        className={joinClassNames(
          'grid w-full rounded-control border border-transparent p-2 text-start transition-colors duration-120 *:[grid-area:1/1]',
          'focus-ring hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken',
          !isFaded && getDisplayVariantClassName(variant),
        )}
      >
        <span className={joinClassNames('min-w-0', isFaded && getDisplayVariantClassName(variant))}>
          <span className={joinClassNames('flex items-center gap-2', hasMoreActions && 'pe-9')}>
            <span className="truncate font-semibold text-body-2 text-ink">
              {getCustomerLabel(appointment.customer?.name)}
            </span>
            {isMaintenanceAppointment(appointment) && <MaintenanceBadge className={isFaded ? 'text-ink' : undefined} />}
          </span>
          <span className={joinClassNames('block truncate text-caption', isFaded ? 'text-ink' : 'text-ink-3')}>
            {formatAppointmentServiceNames(appointment)}
          </span>
          <span className="block min-h-6 pt-0.5 font-semibold text-caption text-ink">
            {formatAppointmentTimeRange(appointment)}
          </span>
        </span>
        <span className="-me-0.5 flex items-center gap-1.5 self-end justify-self-end">
          <AppointmentStatusBadge appointment={appointment} />
          <ChevronLeft aria-hidden strokeWidth={1.75} className="size-5 text-icon-faint" />
        </span>
      </button>
      {hasMoreActions && (
        <span className="absolute end-1.5 top-1.5">
          <Button
            variant="ghost"
            size="xs"
            icon
            aria-label={t('row.moreActions')}
            onClick={() => showMoreActions(appointment)}
            className="text-ink-3"
          >
            <EllipsisVertical aria-hidden />
          </Button>
        </span>
      )}
    </div>
  )
})
