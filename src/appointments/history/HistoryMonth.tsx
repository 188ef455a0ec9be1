import { Card } from '@/ui/Card'
import { SectionGroup } from '@/ui/SectionGroup'
import { AppointmentRows } from '../AppointmentRows'
import type { HistoryDayGroup } from '../appointment-lists'
import { DayGrid } from '../DayGrid'

export function HistoryMonth({ label, days }: { label: string; days: HistoryDayGroup[] }) {
  return (
    <SectionGroup title={label}>
      <DayGrid>
        {days.map(({ id, dayLabel, items }) => (
          <Card key={id}>
            <h4 className="px-3.75 pt-3.5 pb-1 font-semibold text-caption text-ink-3">{dayLabel}</h4>
            <div className="pb-1.5">
              <AppointmentRows appointments={items} />
            </div>
          </Card>
        ))}
      </DayGrid>
    </SectionGroup>
  )
}
