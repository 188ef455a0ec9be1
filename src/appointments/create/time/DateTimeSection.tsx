/*
 * Lets the user choose the day and the start time of a visit, by hand or by a search for the first
 * free time. The draft store holds both choices; the cart supplies the services and the member,
 * and the query for the day's times follows from all of these. The search writes into the same
 * store, so its result reaches the date button, the grid and the end time the way a tap does.
 */
import { CalendarSearch, Clock } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { AppointmentSlotsPicker } from '@/appointments/free-times/AppointmentSlotsPicker'
import { getSchedulingContextSubtitle, isAhead } from '@/appointments/free-times/slots'
import { useAvailableSlots } from '@/appointments/free-times/slots.query'
import { jalaliDate, toGregorianDateKey } from '@/shared/time/jalali-date'
import { startOfToday } from '@/shared/time/time-windows'
import { TOUR_ANCHORS } from '@/shell/places/tour-anchors'
import { Button } from '@/ui/Button'
import { DatePickerButton } from '@/ui/dates/DatePickerButton'
import { FormSection } from '@/ui/fields/FormSection'
import { Spinner } from '@/ui/Spinner'
import { formatAppointmentEndTime, sumServiceTotals, useAppointmentDraftStore } from '../appointment-draft.store'
import type { ServiceCart } from '../services/use-appointment-service-cart'
import { usePicker } from '../use-picker'
import { useFirstAvailableSlotSearch } from './use-first-available-slot-search'

/**
 * Kept outside the component, so that each render hands usePicker the same function; the sheet's
 * code is fetched through it and not with this module.
 */
const loadPicker = () => import('@/ui/dates/DatePickerSheet')

/**
 * Today is not past at any hour, since its own start is not before itself. Yesterday's start is,
 * so yesterday is disabled in the sheet.
 */
const isPast = (day: Date): boolean => day < startOfToday()

interface DateTimeSectionProps {
  businessId: string
  cart: ServiceCart
}

export function DateTimeSection({ businessId, cart }: DateTimeSectionProps) {
  const { t } = useTranslation('appointments')
  const selectedDate = useAppointmentDraftStore((draft) => draft.selectedDate)
  const selectedSlotStartAt = useAppointmentDraftStore((draft) => draft.selectedSlotStartAt)
  const { setSelectedDate, setSelectedSlotStartAt } = useAppointmentDraftStore.getState()
  const { selectedServices, selectedServiceIds, effectivePersonnelId: personnelId } = cart
  // The fallback covers a date that can't be read as well as one that has passed. It isn't written
  // back: with yesterday in the draft, the button and the query both use today while the store
  // keeps yesterday until a day is picked or found.
  const chosenDay = jalaliDate(selectedDate)
  // A form that was left open overnight offers today.
  const day = chosenDay.isValid() && !isPast(chosenDay.toDate()) ? chosenDay.toDate() : startOfToday()
  const times = useAvailableSlots({ businessId, day, serviceIds: selectedServiceIds, personnelId })
  // Worked out on each render. Null counts as not passed, so clearing the time turns this false
  // and the effect below comes to rest.
  const hasPassed = selectedSlotStartAt !== null && !isAhead(selectedSlotStartAt)
  // The store is written after the render and not during it, because a write would update its
  // other subscribers in the middle of this one's render.
  useEffect(() => {
    if (hasPassed) setSelectedSlotStartAt(null)
  }, [hasPassed, setSelectedSlotStartAt])
  // showPersonnelSelect decides what a change of member does to a running search: where the user
  // can choose, the change ends it; where the app decides, the search starts over for the new
  // member.
  const firstSlot = useFirstAvailableSlotSearch({
    businessId,
    services: selectedServices,
    personnelId,
    canChooseStaff: cart.showPersonnelSelect,
  })
  const picker = usePicker(loadPicker)
  const grid = useRef<HTMLDivElement>(null)

  async function findFirstSlot() {
    // The search draws its result with flushSync before it resolves to true, so the checked input
    // is already in the grid when it is looked up here. After false nothing was chosen, and the
    // page stays where it is.
    const isFound = await firstSlot.chooseFirstSlot()
    // The time that was found may lie behind the button at the screen's foot, or below it.
    if (isFound) grid.current?.querySelector('input:checked')?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })
  }

  // The search button is off during a search, so a second tap can't start another beside it. The
  // search's alert is held back while the day's own times have failed to load.
  return (
    <FormSection
      title={t('create.datetime.sectionTitle')}
      subtitle={getSchedulingContextSubtitle(times.schedulingContext, t)?.subtitle}
      tourAnchor={TOUR_ANCHORS.appointmentDatetime}
      action={
        <Button
          type="button"
          variant="ghost"
          size="sm"
          className="-me-3.5"
          disabled={selectedServices.length === 0 || cart.hasNoCommonStaff || firstSlot.isSearching}
          aria-busy={firstSlot.isSearching}
          onClick={findFirstSlot}
        >
          {firstSlot.isSearching ? <Spinner /> : <CalendarSearch aria-hidden />}
          {t('create.wizard.firstAvailableSlot')}
        </Button>
      }
    >
      <DatePickerButton
        value={day}
        aria-label={t('create.datetime.dateAriaLabel')}
        open={picker.sheet.open}
        isOpening={picker.isOpening}
        onClick={picker.show}
        className="active:bg-sunken"
      />
      {picker.module && (
        <picker.module.DatePickerSheet
          {...picker.sheet}
          value={day}
          onChange={(picked) => setSelectedDate(toGregorianDateKey(picked))}
          disabled={isPast}
        />
      )}
      {firstSlot.outcome && !times.isError && (
        <p role="alert" className="text-caption text-danger">
          {t(firstSlot.outcome === 'failed' ? 'create.datetime.slotsError' : 'create.wizard.firstSlotNotFound')}
        </p>
      )}
      <div ref={grid} className="[&_input]:scroll-mt-20 [&_input]:scroll-mb-30">
        <AppointmentSlotsPicker
          {...times}
          selectedSlotStartAt={selectedSlotStartAt}
          onSelectSlot={setSelectedSlotStartAt}
          onRetry={() => void times.refetch()}
        />
      </div>
      <EndTimePreview
        end={formatAppointmentEndTime(selectedSlotStartAt, sumServiceTotals(selectedServices).totalDurationMinutes)}
      />
    </FormSection>
  )
}

function EndTimePreview({ end }: { end: string | null }) {
  const { t } = useTranslation('appointments')
  // The section works out the end from the chosen start and the cart's total minutes; without one
  // there is nothing to preview.
  if (!end) return null
  return (
    <div className="flex gap-2 text-caption text-ink-3">
      <Clock aria-hidden className="mt-0.5 size-4 shrink-0 text-ink-2" strokeWidth={1.75} />
      <div>
        <p className="font-semibold text-ink">{t('create.wizard.endTimePreview.title')}</p>
        <p>{t('create.wizard.endTimePreview.description', { end })}</p>
      </div>
    </div>
  )
}
