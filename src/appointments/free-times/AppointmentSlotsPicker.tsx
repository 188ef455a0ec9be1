/*
 * Draws the start times of a day as one group of radio buttons, or the state that stands in for
 * them. The picker holds no state: the parent passes in the slots, the chosen start and the
 * query's flags, and hears back through onSelectSlot and onRetry. A choice travels from the radio
 * in SlotButton through SlotList to the parent, which must pass the new start back down before the
 * button looks selected.
 */
import { Info } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import type { AvailableSlot } from '@/shared/lib/api/openapi/records/appointments'
import { Button } from '@/ui/Button'
import { Skeleton } from '@/ui/Skeleton'
import { formatSlotLabel, groupSlotsByPeriod } from './slots'

const GRID = 'grid grid-cols-4 gap-2'
/**
 * Eight keys fill two rows of the four-column grid while the times load.
 */
const PLACEHOLDERS = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h']

interface AppointmentSlotsPickerProps {
  slots: AvailableSlot[]
  selectedSlotStartAt: string | null
  /** Gets the start as the service wrote it. */
  onSelectSlot: (startTime: string) => void
  isLoading: boolean
  isError: boolean
  onRetry: () => void
  prerequisitesMet: boolean
}

/** The start times of one day, by period. */
export function AppointmentSlotsPicker({
  slots,
  selectedSlotStartAt,
  onSelectSlot,
  isLoading,
  isError,
  onRetry,
  prerequisitesMet,
}: AppointmentSlotsPickerProps) {
  const { t } = useTranslation('appointments')
  // The order of these checks matters: without a service there is nothing to load, and an empty
  // list means "no free times" only once loading and failure are ruled out. Moving the length
  // check up would show that hint during loading.
  if (!prerequisitesMet) return <Hint>{t('create.datetime.selectServiceFirst')}</Hint>
  if (isLoading) return <SlotsPlaceholder />
  if (isError) return <SlotsError onRetry={onRetry} />
  if (slots.length === 0) return <Hint>{t('create.datetime.slotsEmpty')}</Hint>
  return <SlotList slots={slots} selectedSlotStartAt={selectedSlotStartAt} onSelectSlot={onSelectSlot} />
}

function Hint({ children }: { children: ReactNode }) {
  return (
    <p className="flex gap-2 text-caption text-ink-3">
      <Info aria-hidden className="mt-0.5 size-4 shrink-0 stroke-[1.75]" />
      {children}
    </p>
  )
}

function SlotsPlaceholder() {
  const { t } = useTranslation('appointments')
  return (
    <div role="status" aria-busy aria-label={t('create.datetime.slotsLoading')} className={GRID}>
      {PLACEHOLDERS.map((key) => (
        <Skeleton key={key} className="h-11" />
      ))}
    </div>
  )
}

function SlotsError({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation('appointments')
  return (
    <div role="alert" className="flex flex-col items-start gap-3">
      <p className="text-caption text-danger">{t('create.datetime.slotsError')}</p>
      <Button type="button" variant="secondary" size="sm" onClick={onRetry}>
        {t('create.datetime.retry')}
      </Button>
    </div>
  )
}

type SlotListProps = Pick<AppointmentSlotsPickerProps, 'slots' | 'selectedSlotStartAt' | 'onSelectSlot'>

/**
 * Selection is compared by instant, not by text: 2026-03-01T06:00:00Z and
 * 2026-03-01T09:30:00+03:30 mark the same button. The callback still hands over the slot's own
 * spelling.
 */
function SlotList({ slots, selectedSlotStartAt, onSelectSlot }: SlotListProps) {
  const { t } = useTranslation('appointments')
  // The shared name makes the radios of all periods one group for the browser, so arrow keys cross
  // from one period to the next; the generated id keeps two pickers on one page apart.
  const name = useId()
  // One instant can be written in several ways.
  const selectedStart = Date.parse(selectedSlotStartAt ?? '')
  return (
    <div role="radiogroup" aria-label={t('create.datetime.slotsAriaLabel')} className="flex flex-col gap-4">
      {groupSlotsByPeriod(slots).map((group) => (
        <div key={group.period} className="flex flex-col gap-2">
          <p className="text-caption text-ink-3">{t(`create.datetime.periods.${group.period}`)}</p>
          <div className={GRID}>
            {group.slots.map((slot) => (
              <SlotButton
                key={`${slot.startTime}/${slot.endTime}`}
                name={name}
                slot={slot}
                isSelected={Date.parse(slot.startTime) === selectedStart}
                onSelect={() => onSelectSlot(slot.startTime)}
              />
            ))}
          </div>
        </div>
      ))}
    </div>
  )
}

const FREE = 'bg-sunken font-semibold text-ink active:bg-line'
const SELECTED = 'bg-accent font-semibold text-white active:bg-accent-pressed'
const TAKEN = 'text-ink-off line-through'

interface SlotButtonProps {
  name: string
  slot: AvailableSlot
  isSelected: boolean
  onSelect: () => void
}

/**
 * The radio lies over the whole label without a look of its own, so the label carries the colours
 * and, through has-focus-visible, the focus ring. Availability is checked before selection: a
 * chosen slot that has since been taken is struck through and can't be pressed, though its radio
 * stays checked.
 */
function SlotButton({ name, slot, isSelected, onSelect }: SlotButtonProps) {
  return (
    <label
      className={joinClassNames(
        'relative grid h-11 place-items-center rounded-control text-body-2 transition-colors duration-120',
        'has-focus-visible:outline-2 has-focus-visible:outline-accent has-focus-visible:outline-offset-2',
        slot.isAvailable ? (isSelected ? SELECTED : FREE) : TAKEN,
      )}
    >
      <input
        type="radio"
        name={name}
        checked={isSelected}
        disabled={!slot.isAvailable}
        onChange={onSelect}
        className="absolute inset-0 cursor-pointer appearance-none rounded-control outline-none disabled:cursor-default"
      />
      {formatSlotLabel(slot)}
    </label>
  )
}
