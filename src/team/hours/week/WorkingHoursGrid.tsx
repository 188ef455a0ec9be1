/*
 * Draws a week in two ways: as a form with time pickers and switches, and as a plain table for
 * reading. In the form, each row binds one weekday of the shared WeekForm, and submitting goes to
 * that form's own handler. The table takes stored rows instead and needs no form state. The form
 * lays out its heading and rows with the same columns, so a change of COLUMNS moves both.
 */
import '@/texts/blockedTimes'
import { useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { toPersianDigits } from '@/shared/digits'
import type { Weekday } from '@/shared/lib/api/openapi/enumerations'
import type { WorkingHoursRow } from '@/shared/lib/api/openapi/records/scheduling'
import { isoToTimeOfDay } from '@/shared/time/time-of-day'
import { TimeOfDayPicker } from '@/ui/dates/TimeOfDayPicker'
import { Switch } from '@/ui/fields/Switch'
import type { WeekForm } from './use-week-form'
import { toWholeWeek, WEEKDAYS } from './working-hours-form'

/** With very large text, the day stands above its times. */
const COLUMNS =
  'grid grid-cols-[4.25rem_1fr_1fr_3.25rem] items-center gap-2 max-[272px]:grid-cols-[1fr_1fr_3.25rem] max-[272px]:*:first:col-span-full md:grid-cols-[8rem_10rem_10rem_1fr] md:gap-3'

/** On a phone the times take the room of their clocks. */
const TIME_FIELD = 'h-11 max-md:px-0 max-md:text-center max-md:*:last:hidden'

/** The seven days, each with its two times and its switch. */
export function WorkingHoursGrid({ form, readOnly = false }: { form: WeekForm; readOnly?: boolean }) {
  const { t } = useTranslation('personnel')
  // The id ties the form to the save button, which stands elsewhere on the page and submits by
  // that id. The column headings are hidden from screen readers, so each picker and switch in the
  // rows carries its own label.
  return (
    <form id={form.id} onSubmit={form.submit} className="-mb-1.5 divide-y divide-hairline">
      <div aria-hidden className={joinClassNames(COLUMNS, 'pb-2 text-caption text-ink-3')}>
        <span>{t('workingHours.grid.day')}</span>
        <span className="max-md:text-center">{t('workingHours.grid.openTime')}</span>
        <span className="max-md:text-center">{t('workingHours.grid.closeTime')}</span>
        <span className="justify-self-end whitespace-nowrap">{t('workingHours.grid.openClosed')}</span>
      </div>
      {WEEKDAYS.map((weekday) => (
        <WorkingHoursDayRow key={weekday} control={form.control} weekday={weekday} readOnly={readOnly} />
      ))}
    </form>
  )
}

interface WorkingHoursDayRowProps {
  control: WeekForm['control']
  /**
   * Also the name of the field in the form, so it must be a key of the form's values.
   */
  weekday: Weekday
  readOnly: boolean
}

function WorkingHoursDayRow({ control, weekday, readOnly }: WorkingHoursDayRowProps) {
  // Keys without a prefix are looked up in the first namespace, "personnel"; the second is there
  // for the placeholder of the time pickers.
  const { t } = useTranslation(['personnel', 'blockedTimes'])
  // The field's value is the whole day, not a single time, so each change must spread the old day
  // or lose the rest. Switching off a day of 09:00 to 18:00 changes only isOpen: the pickers are
  // disabled but keep both times, and switching it on again brings them back.
  const { value: day, onChange } = useController({ control, name: weekday }).field
  const name = t(`workingHours.days.${weekday}`)
  return (
    <div className={joinClassNames(COLUMNS, 'py-1.5')}>
      <span className={joinClassNames('text-body-2', day.isOpen ? 'font-semibold' : 'text-ink-3')}>{name}</span>
      {(['openTime', 'closeTime'] as const).map((time) => (
        <TimeOfDayPicker
          key={time}
          aria-label={`${name}، ${t(`workingHours.grid.${time}`)}`}
          placeholder={t('blockedTimes:form.timePlaceholder')}
          value={day[time]}
          onChange={(chosen) => onChange({ ...day, [time]: chosen })}
          disabled={readOnly || !day.isOpen}
          triggerClassName={TIME_FIELD}
        />
      ))}
      <Switch
        aria-label={name}
        className="justify-self-end"
        checked={day.isOpen}
        onCheckedChange={(isOpen) => onChange({ ...day, isOpen })}
        disabled={readOnly}
      />
    </div>
  )
}

/**
 * For reading only, hence a real table whose column and row headings screen readers can announce.
 * A closed day passes null to both cells, so times that its row may still hold aren't shown as
 * opening hours.
 */
export function WorkingHoursReadOnlyGrid({ rows }: { rows: readonly WorkingHoursRow[] }) {
  const { t } = useTranslation('personnel')
  return (
    <table className="-mb-2 w-full table-fixed text-body-2 [&_th]:text-start">
      <thead className="text-caption text-ink-3">
        <tr className="*:pb-2 *:font-normal">
          <th scope="col">{t('workingHours.grid.day')}</th>
          <th scope="col">{t('workingHours.grid.openTime')}</th>
          <th scope="col">{t('workingHours.grid.closeTime')}</th>
        </tr>
      </thead>
      <tbody>
        {toWholeWeek(rows).map(({ dayOfWeek, isOpen, openTime, closeTime }) => (
          <tr key={dayOfWeek} className="h-10 border-hairline border-t">
            <th scope="row" className={isOpen ? 'font-semibold' : 'font-normal text-ink-3'}>
              {t(`workingHours.days.${dayOfWeek}`)}
            </th>
            <TimeCell time={isOpen ? openTime : null} />
            <TimeCell time={isOpen ? closeTime : null} />
          </tr>
        ))}
      </tbody>
    </table>
  )
}

/**
 * A missing time becomes a dash. Others are first brought to a time of day and only then to
 * Persian digits, since the conversion needs the stored notation.
 */
function TimeCell({ time }: { time?: string | null }) {
  return time ? <td>{toPersianDigits(isoToTimeOfDay(time))}</td> : <td className="text-ink-3">-</td>
}
