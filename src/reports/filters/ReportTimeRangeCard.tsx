import { CalendarDays } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { toGregorianDateKey } from '@/shared/jalali-date'
import { Button, type ButtonProps } from '@/ui/Button'
import { Section } from '@/ui/Section'
import { useReportFilters } from '../question/use-report-filters'
import { CustomRangeDrawer } from './CustomRangeDrawer'
import { formatReportRangeLabel, REPORT_PERIOD_OPTIONS } from './report-periods'

/** Chooses the period of whichever report stands on the same page. */
export function ReportTimeRangeCard() {
  const { t } = useTranslation('reports')
  const { timeRange, customRange, setPresetPeriod, setCustomRange } = useReportFilters()
  const [isDrawerOpen, setIsDrawerOpen] = useState(false)
  const { start, end } = customRange
  return (
    <>
      <Section
        icon={<CalendarDays aria-hidden />}
        title={t('timeRange.selectRange')}
        subtitle={formatReportRangeLabel(timeRange, customRange)}
        action={
          <RangeButton isChosen={timeRange === 'custom'} onClick={() => setIsDrawerOpen(true)} className="mt-4 px-3">
            {t('timeRange.custom')}
          </RangeButton>
        }
        className="grid max-w-md grid-cols-5 gap-1.5"
      >
        {REPORT_PERIOD_OPTIONS.map(({ value, label }) => (
          <RangeButton key={value} isChosen={timeRange === value} onClick={() => setPresetPeriod(value)}>
            {label}
          </RangeButton>
        ))}
      </Section>
      <CustomRangeDrawer
        open={isDrawerOpen}
        onOpenChange={setIsDrawerOpen}
        initialStart={start && toGregorianDateKey(start)}
        initialEnd={end && toGregorianDateKey(end)}
        onApply={setCustomRange}
      />
    </>
  )
}

function RangeButton({ isChosen, className, ...props }: ButtonProps & { isChosen: boolean }) {
  return (
    <Button
      {...props}
      size="sm"
      variant="outline"
      aria-pressed={isChosen}
      className={joinClassNames(
        'px-0 text-caption',
        isChosen && 'border-accent bg-accent text-white hover:bg-accent-pressed active:bg-accent-pressed',
        className,
      )}
    />
  )
}
