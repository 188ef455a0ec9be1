/*
 * Shows when a follow-up service is due after the one it belongs to: its name, a status badge, the
 * cycle in days, the days since the baseline and, if known, the baseline date. One computed status
 * steers the badge, the note about an existing booking and whether a booking link appears. The
 * link carries the suggestion and the customer to the booking page.
 */
import { CalendarPlus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { toPersianDigits } from '@/shared/digits'
import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { Badge, type BadgeVariant } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { buildMaintenanceSuggestionBookingPath } from '../create-paths'
import { getMaintenanceSuggestionStatus, type MaintenanceSuggestionStatus } from '../visit/appointment-status'

/**
 * Being a Record over the status type, this stops compiling when a status is added without a
 * badge. The keys also complete the text key maintenance.status.*, so each needs a translation.
 */
const STATUS_BADGES: Record<MaintenanceSuggestionStatus, BadgeVariant> = {
  due: 'warning',
  booked: 'default',
  early: 'outline',
}

interface MaintenanceSuggestionBlockProps {
  suggestion: MaintenanceSuggestion
  customerId: string
  /**
   * Not enough by itself: a suggestion already booked shows no link even when this is true.
   */
  canBook: boolean
}

/** When the service above it should be followed up. */
export function MaintenanceSuggestionBlock({ suggestion, customerId, canBook }: MaintenanceSuggestionBlockProps) {
  const { t } = useTranslation('appointments')
  const status = getMaintenanceSuggestionStatus(suggestion)
  // Converted once and used in two sentences; 30 becomes ۳۰.
  const interval = toPersianDigits(suggestion.intervalDays)
  // The count is passed as a string of Persian digits, so it is put into the text as it stands.
  const daysSince = t('maintenance.daysSince', { count: toPersianDigits(suggestion.daysSinceBaseline) })
  return (
    <div className="flex flex-col gap-3 border-hairline border-t bg-canvas px-card py-3 md:flex-row md:items-end md:justify-between">
      <div className="min-w-0 text-caption text-ink-3 wrap-anywhere">
        <div className="flex items-start justify-between gap-3 md:justify-start">
          <p className="min-w-0 font-semibold text-body-2 text-ink">{suggestion.maintenanceServiceName}</p>
          <Badge variant={STATUS_BADGES[status]}>{t(`maintenance.status.${status}`)}</Badge>
        </div>
        <p>{t('maintenance.cycleAfterParent', { parent: suggestion.parentServiceName, interval })}</p>
        <p>{`${daysSince} · ${t('maintenance.intervalDaysShort', { count: interval })}`}</p>
        {suggestion.timerBaselineDate && (
          <p>
            {`${t('maintenance.timerBaseline')}: ${formatPersianDate(suggestion.timerBaselineDate, 'D MMMM YYYY')}`}
          </p>
        )}
        {status === 'booked' && <p className="text-accent-deep">{t('maintenance.hasFutureMaintenanceBooked')}</p>}
      </div>
      {status !== 'booked' && canBook && (
        <Button variant="outline" size="sm" asChild className="max-md:w-full">
          <Link to={buildMaintenanceSuggestionBookingPath(suggestion, customerId)}>
            <CalendarPlus aria-hidden />
            {t('maintenance.actions.book')}
          </Link>
        </Button>
      )}
    </div>
  )
}
