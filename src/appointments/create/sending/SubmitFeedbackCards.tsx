/*
 * Tells the user why a booking failed and offers a way on. One card carries the message, with a
 * link where there is somewhere to go; a second appears when another time is suggested. Whenever a
 * new failure arrives, the cards are scrolled into view.
 */
import { CalendarCheck, CalendarClock, CircleAlert } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatPersianDate } from '@/shared/time/jalali-date'
import { AlertCard } from '@/ui/AlertCard'
import { Button } from '@/ui/Button'
import type { BookingFailure } from './booking-errors'

interface SubmitFeedbackCardsProps {
  failure: BookingFailure
  onApplyConflictSuggestion: (startAt: string) => void
}

export function SubmitFeedbackCards({ failure, onApplyConflictSuggestion }: SubmitFeedbackCardsProps) {
  const { t } = useTranslation('appointments')
  const { submitError, bookedBefore, bookingDiagnostic, schedulingConflictSuggestion: suggestion } = failure
  // A visit that was booked before takes precedence over the diagnostic's link. With neither,
  // wayOn is undefined and the card has no button.
  const wayOn = bookedBefore
    ? { label: t('create.bookedBefore.open'), to: `/appointments/${encodeURIComponent(bookedBefore.id)}` }
    : bookingDiagnostic?.cta
  const cards = useRef<HTMLDivElement>(null)
  // The button that was pressed floats above the page's end, where the answer stands.
  useEffect(() => {
    if (!failure) return
    // A sheet that closes in the same moment holds the page still until then.
    const frame = requestAnimationFrame(() => cards.current?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }))
    // Drops a scroll that hasn't run yet when the cards go away or a newer failure replaces this
    // one. The effect compares failure by identity, so a second attempt with the same message
    // scrolls again if it brings a new object.
    return () => cancelAnimationFrame(frame)
  }, [failure])
  // The scroll margin leaves space below the cards, so that scrolling to the nearest edge doesn't
  // end with them under the floating bar.
  return (
    <div ref={cards} role="alert" className="flex scroll-mb-30 flex-col gap-3">
      <AlertCard
        variant={bookedBefore ? 'info' : 'danger'}
        icon={bookedBefore ? <CalendarCheck /> : <CircleAlert />}
        title={submitError}
        description={bookedBefore && t('create.bookedBefore.description')}
        action={
          wayOn && (
            <Button asChild variant="secondary" size="sm">
              <Link to={wayOn.to}>{wayOn.label}</Link>
            </Button>
          )
        }
      />
      {suggestion && (
        <AlertCard
          variant="warning"
          icon={<CalendarClock />}
          title={t('create.schedulingConflict.title')}
          description={formatPersianDate(suggestion, 'dddd D MMMM، HH:mm')}
          action={
            <Button type="button" variant="secondary" size="sm" onClick={() => onApplyConflictSuggestion(suggestion)}>
              {t('create.schedulingConflict.applySuggestion')}
            </Button>
          }
        />
      )}
    </div>
  )
}
