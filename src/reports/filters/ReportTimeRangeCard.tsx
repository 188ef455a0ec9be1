/*
 * Shows the report's period as a row of preset buttons and a custom button that opens the date
 * drawer. The period itself is held by `useReportFilters`; only the drawer's open state lives
 * here. A preset takes effect at the press, a custom range when the drawer applies it.
 */
import { CalendarDays } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { toGregorianDateKey } from '@/shared/time/jalali-date'
import { ChoiceButton } from '@/ui/ChoiceButton'
import { Section } from '@/ui/Section'
import { useReportFilters } from '../question/use-report-filters'
import { CustomRangeDrawer } from './CustomRangeDrawer'
import { formatReportRangeLabel, REPORT_PERIOD_OPTIONS } from './report-periods'

/** Chooses the period of whichever report stands on the same page. */
export function ReportTimeRangeCard() {
  const { t } = useTranslation('reports')
  const { timeRange, customRange, setPresetPeriod, setCustomRange } = useReportFilters()
  // Opening the drawer does not change `timeRange`, so after a cancel the earlier preset is still
  // the one marked as chosen.
  const [isDrawerOpen, setIsDrawerOpen] = useState(false)
  // Either end may be null and is then passed on as null, which makes the drawer start from its
  // own default days.
  const { start, end } = customRange
  return (
    <>
      <Section
        icon={<CalendarDays aria-hidden />}
        title={t('timeRange.selectRange')}
        subtitle={formatReportRangeLabel(timeRange, customRange)}
        action={
          <ChoiceButton isChosen={timeRange === 'custom'} onClick={() => setIsDrawerOpen(true)} className="mt-4">
            {t('timeRange.custom')}
          </ChoiceButton>
        }
        className="grid max-w-md grid-cols-5 gap-1.5"
      >
        {REPORT_PERIOD_OPTIONS.map(({ value, label }) => (
          <ChoiceButton
            key={value}
            className="px-0"
            isChosen={timeRange === value}
            onClick={() => setPresetPeriod(value)}
          >
            {label}
          </ChoiceButton>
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
