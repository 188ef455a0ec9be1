/*
 * Lets the member move a visit to another day and time. The choice is a day and a slot start kept
 * together: the day decides which slots are loaded, and the start is what gets sent. Picking a day
 * clears the start, picking a slot fills it, and saving sends it through the visit's move write. A
 * refusal can bring back a suggested time, which is offered above the date picker and replaces
 * both halves of the choice when applied.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { toPersianDigits } from '@/shared/digits'
import { getHttpStatus } from '@/shared/lib/api/api-errors'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { startOfDay, startOfToday } from '@/shared/time/time-windows'
import { Button } from '@/ui/Button'
import { DatePicker } from '@/ui/dates/DatePicker'
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet'
import { AppointmentSlotsPicker } from '../free-times/AppointmentSlotsPicker'
import {
  getSchedulingContextSubtitle,
  isAhead,
  normalizeSlotTime,
  parseSchedulingWriteConflict,
} from '../free-times/slots'
import { useAvailableSlots } from '../free-times/slots.query'
import { getBookedServices } from '../visit/visit-segments'
import type { useVisitWrites } from './use-visit-writes'
import { formatVisitStart } from './visit-start'

/**
 * Date.parse gives NaN for text it can't read; such a start falls back to today instead of handing
 * an invalid date to the picker.
 */
const isReadable = (instant: string) => !Number.isNaN(Date.parse(instant))

/** A day, and a start on it as the service wrote it; empty until one is picked. */
const chooseStart = (slotStart: string) => ({
  day: isReadable(slotStart) ? startOfDay(new Date(slotStart)) : startOfToday(),
  slotStart,
})

/** Begins anew with the visit's own time at every opening, and follows it until another one is picked. */
function useNewStart({ scheduledDate }: Appointment, open: boolean) {
  // The initializer runs on the first render only; later openings are handled by the comparison
  // below.
  const [choice, setChoice] = useState(() => chooseStart(scheduledDate))
  // The visit's time that the choice was last matched against, or null while the sheet is closed.
  const [followed, setFollowed] = useState<string | null>(null)
  const current = open ? scheduledDate : null
  // State is set during render, so React renders again before painting and the old choice never
  // shows. The condition must turn false after setFollowed, or the renders would not end.
  if (followed !== current) {
    setFollowed(current)
    // On opening, followed is null, so nothing counts as picked and the choice is reset. While
    // open, if the visit moves from 10:00 to 11:00, a choice still at 10:00 goes along, but one at
    // 12:00 or a cleared one stays.
    const isPicked = followed !== null && choice.slotStart !== followed
    if (current !== null && !isPicked) setChoice(chooseStart(current))
  }
  return [choice, setChoice] as const
}

interface AppointmentRescheduleDrawerProps {
  appointment: Appointment
  open: boolean
  onOpenChange: (open: boolean) => void
  /**
   * Derived from the hook's return type, so the two can't drift apart.
   */
  move: ReturnType<typeof useVisitWrites>['move']
}

export function AppointmentRescheduleDrawer({
  appointment,
  open,
  onOpenChange,
  move,
}: AppointmentRescheduleDrawerProps) {
  const { t } = useTranslation('appointments')
  const businessId = useBusinessId()
  const [choice, setChoice] = useNewStart(appointment, open)
  const [suggested, setSuggestedDateTime] = useState<string | null>(null)
  const { day } = choice
  // A time that passes while the sheet is open is not to be had any more.
  const slotStart = isAhead(choice.slotStart) ? choice.slotStart : ''
  // Checked at each render like the chosen start, so a suggestion whose time has passed is no
  // longer offered.
  const suggestedDateTime = suggested && isAhead(suggested) ? suggested : null
  // What is left in slotsState goes to the picker as it is. The visit passes its own id as the one
  // to exclude, and its booked services and personnel narrow the search.
  const { slots, schedulingContext, refetch, ...slotsState } = useAvailableSlots({
    businessId,
    day,
    serviceIds: getBookedServices(appointment).map(({ id }) => id),
    personnelId: appointment.personnel?.id,
    excludeAppointmentId: appointment.id,
    enabled: open,
  })

  // The previous suggestion goes first, so it doesn't stand beside the outcome of the new attempt.
  const save = () => {
    setSuggestedDateTime(null)
    void move.send(
      { businessId, appointmentId: appointment.id, payload: { newDateTime: slotStart } },
      {
        success: t('messages.rescheduleSuccess'),
        onDone: () => onOpenChange(false),
        // A conflict or a 422 clears the start but keeps the day, which disables the confirm
        // button until another slot is picked. After other failures the choice stays, so the same
        // time can be sent again.
        onFailed: (error) => {
          const conflict = parseSchedulingWriteConflict(error)
          setSuggestedDateTime(conflict?.suggestedScheduledDate ?? null)
          // The time is not to be had: it must not look chosen still.
          if (conflict || getHttpStatus(error) === 422) setChoice({ day, slotStart: '' })
        },
      },
    )
  }

  return (
    <ConfirmSheet
      open={open}
      onOpenChange={onOpenChange}
      title={t('detail.reschedule.title')}
      description={getSchedulingContextSubtitle(schedulingContext, t)?.subtitle ?? t('detail.reschedule.description')}
      variant="default"
      aboveButtons={
        slotStart &&
        t('detail.reschedule.selectedTime', { time: toPersianDigits(normalizeSlotTime(slotStart) ?? slotStart) })
      }
      confirmLabel={t('detail.reschedule.save')}
      cancelLabel={t('detail.reschedule.cancel')}
      busyLabel={t('detail.reschedule.saving')}
      confirmDisabled={!slotStart}
      write={move}
      onConfirm={save}
    >
      <div className="flex flex-col gap-5">
        {suggestedDateTime !== null && (
          <div
            role="status"
            className="flex flex-col items-start gap-3 rounded-control bg-waiting-tint p-4 text-waiting"
          >
            <p className="text-caption">
              {t('detail.reschedule.suggestion')}
              <span className="block font-semibold">{formatVisitStart(suggestedDateTime)}</span>
            </p>
            <Button
              variant="secondary"
              size="sm"
              onClick={() => {
                // The day is taken from the suggestion too: with Monday open and Tuesday 10:00
                // suggested, the slots of Tuesday are loaded and 10:00 is selected.
                setChoice(chooseStart(suggestedDateTime))
                setSuggestedDateTime(null)
              }}
            >
              {t('detail.reschedule.applySuggestion')}
            </Button>
          </div>
        )}
        <DatePicker
          value={day}
          placeholder={t('detail.reschedule.datePlaceholder')}
          disabled={(candidate) => startOfDay(candidate) < startOfToday()}
          onChange={(picked) => setChoice({ day: startOfDay(picked), slotStart: '' })}
        />
        <AppointmentSlotsPicker
          {...slotsState}
          slots={slots}
          selectedSlotStartAt={slotStart || null}
          onSelectSlot={(picked) => setChoice({ day, slotStart: picked })}
          onRetry={() => void refetch()}
        />
      </div>
    </ConfirmSheet>
  )
}
