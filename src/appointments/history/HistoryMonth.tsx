/*
 * Draws one month of past visits: a heading, then a card for each day with its label and rows. The
 * groups arrive ready-made and are drawn in the order given, without sorting or filtering here.
 */
import { Card } from '@/ui/Card'
import { AppointmentRows } from '../rows/AppointmentRows'
import { DayGrid } from '../rows/DayGrid'
import type { HistoryMonthGroup } from '../visit/select-visits'

export function HistoryMonth({ monthLabel, dayGroups }: HistoryMonthGroup) {
  return (
    <section className="flex flex-col gap-2">
      <h2 className="px-4 font-semibold text-body-2 text-ink">{monthLabel}</h2>
      <DayGrid>
        {dayGroups.map(({ id, dayLabel, items }) => (
          <Card key={id}>
            <h3 className="px-card pt-3.5 pb-1 font-semibold text-caption text-ink-3">{dayLabel}</h3>
            <div className="pb-1.5">
              <AppointmentRows appointments={items} />
            </div>
          </Card>
        ))}
      </DayGrid>
    </section>
  )
}
