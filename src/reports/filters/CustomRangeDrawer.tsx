/*
 * Lets the user pick a report period, either by a quick button or by typing two dates, and hands
 * it to `onApply` as a pair of Dates. The typed texts live in a working copy that is renewed at
 * each opening, and they are parsed afresh on each render. Both ways end in `apply`, which passes
 * the range on and then closes the drawer.
 */
import { useTranslation } from 'react-i18next'
import { toGregorianDateKey } from '@/shared/time/jalali-date'
import { Button } from '@/ui/Button'
import { Field } from '@/ui/fields/Field'
import { Input } from '@/ui/fields/Input'
import { FormSheet } from '@/ui/sheets/FormSheet'
import { type DayRange, getLastDays, parseDayRange } from './report-periods'
import { useWorkingCopy } from './use-working-copy'

/**
 * `days` counts the days before today, and today is added: 7 picked on 3 May runs from 26 April to
 * 3 May. It is also the React key, so no two entries may share a number.
 */
const QUICK_RANGES = [
  { label: 'timeRange.lastWeek', days: 7 },
  { label: 'timeRange.lastTwoWeeks', days: 14 },
  { label: 'timeRange.lastMonth', days: 30 },
  { label: 'timeRange.lastThreeMonths', days: 90 },
] as const

interface CustomRangeDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  /** Gregorian "YYYY-MM-DD". */
  initialStart: string | null
  initialEnd: string | null
  onApply: (start: Date, end: Date) => void
}

export function CustomRangeDrawer({ initialStart, initialEnd, onApply, ...drawer }: CustomRangeDrawerProps) {
  const { t } = useTranslation('reports')
  // One missing end drops the other too, and the last seven days stand in. This is worked out on
  // each render, but the working copy takes it only when the drawer opens, so typing is not
  // overwritten.
  const initial = initialStart && initialEnd ? [initialStart, initialEnd] : getLastDays(7).map(toGregorianDateKey)
  const [[from = '', to = ''], setTexts] = useWorkingCopy(drawer.open, initial)
  const isFilled = from !== '' && to !== ''
  const typed = parseDayRange(from, to)
  // A null range does nothing, so submitting two filled but impossible dates leaves the drawer
  // open with both fields marked.
  const apply = (range: DayRange | null) => {
    if (!range) return
    onApply(...range)
    drawer.onOpenChange(false)
  }
  return (
    <FormSheet
      {...drawer}
      title={t('timeRange.drawerTitle')}
      description={t('timeRange.drawerDescription')}
      write={null}
      preventOpenAutoFocus
      canSubmit={isFilled}
      cancelLabel={t('timeRange.cancel')}
      submitLabel={t('timeRange.apply')}
      onSubmit={() => apply(typed)}
    >
      <div className="grid grid-cols-2 gap-2">
        <h3 className="col-span-2 font-semibold text-body-2">{t('timeRange.quickSelect')}</h3>
        {QUICK_RANGES.map(({ label, days }) => (
          <Button
            key={days}
            type="button"
            variant="outline"
            size="sm"
            className="h-11"
            onClick={() => apply(getLastDays(days))}
          >
            {t(label)}
          </Button>
        ))}
        <h3 className="col-span-2 mt-3 font-semibold text-body-2">{t('timeRange.customDatesGregorian')}</h3>
        <Field label={t('timeRange.fromDate')}>
          <Input
            type="date"
            dir="ltr"
            value={from}
            error={isFilled && !typed}
            onChange={({ target }) => setTexts([target.value, to])}
          />
        </Field>
        <Field label={t('timeRange.toDate')}>
          <Input
            type="date"
            dir="ltr"
            value={to}
            error={isFilled && !typed}
            onChange={({ target }) => setTexts([from, target.value])}
          />
        </Field>
      </div>
    </FormSheet>
  )
}
