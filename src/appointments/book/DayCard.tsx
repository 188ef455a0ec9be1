/*
 * Draws one day as a card: a header that selects the day, the rows of its visits and, where
 * `onCreate` is given, a button to book another. The card holds no state; selection comes in
 * through `isSelected` and goes out through `onSelect`. `DayHeader` works out its counts from the
 * same `appointments` that the rows show, so the two cannot drift apart.
 */
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import type { Appointment } from '@/shared/lib/api/openapi/records/appointments'
import { Badge } from '@/ui/Badge'
import { Button } from '@/ui/Button'
import { AppointmentRows } from '../rows/AppointmentRows'
import { countPendingApproval, formatDayLabel, isToday } from '../visit/salon-days'

interface DayCardProps {
  day: Date
  appointments: Appointment[]
  isSelected: boolean
  onSelect: () => void
  /** Given while another visit may be booked from here. */
  onCreate?: () => void
}

/** A day with its visits. */
export function DayCard({ day, appointments, isSelected, onSelect, onCreate }: DayCardProps) {
  const { t } = useTranslation('appointments')
  // The card must clip with `overflow-clip` and not with `overflow-hidden`: the latter would make
  // the card a scroll container, and the sticky button would hold on to the card instead of the
  // scrolling page. The button's `-mb-1.5` cancels the `pb-1.5` of the box around it, so it ends
  // flush with the card's edge.
  return (
    <section
      aria-label={formatDayLabel(day)}
      className={joinClassNames(
        'overflow-clip rounded-card border border-line bg-surface',
        isToday(day) && 'border-accent-edge',
        isSelected && 'ring-2 ring-accent-edge',
      )}
    >
      <DayHeader day={day} appointments={appointments} isSelected={isSelected} onSelect={onSelect} />
      <div className="pb-1.5">
        <AppointmentRows appointments={appointments} />
        {onCreate && (
          // A full day is several screens long: the button stays in sight.
          <div className="sticky bottom-(--kavendo-page-bottom) -mb-1.5 border-hairline border-t bg-surface p-card">
            <Button variant="outline" size="sm" className="w-full" onClick={onCreate}>
              {t('dayStatus.createForDay')}
            </Button>
          </div>
        )}
      </div>
    </section>
  )
}

function DayHeader({ day, appointments, isSelected, onSelect }: Omit<DayCardProps, 'onCreate'>) {
  const { t } = useTranslation('appointments')
  // Pending visits are part of the total, not an addition to it: with 5 visits of which 2 wait,
  // the line reads 5 and then 2, and the square shows 5.
  const pendingCount = countPendingApproval(appointments)
  // The focus outline is drawn inwards because the card around it clips whatever reaches over its
  // edge. The square at the end is hidden from screen readers, since its number is already in the
  // text line.
  return (
    <button
      type="button"
      aria-pressed={isSelected}
      onClick={onSelect}
      className="focus-ring flex w-full items-center justify-between gap-3 rounded-card p-card text-start transition-colors duration-120 hover:bg-canvas focus-visible:-outline-offset-2 active:bg-sunken"
    >
      <span>
        <span className="flex items-center gap-2 font-semibold text-body-2 text-ink">
          {formatDayLabel(day)}
          {isToday(day) && <Badge>{t('timeline.today')}</Badge>}
        </span>
        <span className="block text-caption text-ink-3">
          {t('timeline.appointmentCount', { count: toPersianDigits(appointments.length) })}
          {pendingCount > 0 && (
            <>
              {' · '}
              <span className="text-waiting">
                {t('dayStatus.pendingCount', { count: toPersianDigits(pendingCount) })}
              </span>
            </>
          )}
        </span>
      </span>
      <span
        aria-hidden
        className={joinClassNames(
          'flex h-8 min-w-8 shrink-0 items-center justify-center rounded-small px-2 font-semibold text-body-2',
          isToday(day) ? 'bg-accent text-white' : 'bg-sunken text-ink',
        )}
      >
        {toPersianDigits(appointments.length)}
      </span>
    </button>
  )
}
