/*
 * Draws the title, body and schedule sections of the campaign form. The blocks keep no values of
 * their own: they read and write the form that is handed to them, and show the messages which
 * validation has left on it. The schedule spans two form fields, the switch and the time, and the
 * block keeps them in step.
 */
import { useRef } from 'react'
import { useController, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { toPersianDigits } from '@/shared/digits'
import { DatePicker } from '@/ui/dates/DatePicker'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { Switch } from '@/ui/fields/Switch'
import { TextField } from '@/ui/fields/TextField'
import { CampaignBodyField } from '../body/CampaignBodyField'
import { isScheduleDayDisabled, isScheduleTimeAllowed } from '../record/campaign-schedule'
import { type CampaignForm, MAX_TITLE_LENGTH } from './campaign-form'

// Each block watches only its own field, so a keystroke draws nothing else.
interface BlockProps {
  form: CampaignForm
  disabled: boolean
}

export function TitleBlock({ form: { control }, disabled }: BlockProps) {
  const { t } = useTranslation('smsCampaigns')
  // Counts the text as typed, outer spaces included, while the schema measures it trimmed: ' ab '
  // shows 4 here and is checked as 2.
  const { length } = useWatch({ control, name: 'title' })
  return (
    <FormSection required title={t('form.title')}>
      <TextField
        required
        control={control}
        name="title"
        label={t('form.title')}
        showLabel={false}
        autoComplete="off"
        placeholder={t('form.titlePlaceholder')}
        maxLength={MAX_TITLE_LENGTH}
        disabled={disabled}
        hint={t('form.titleCount', { count: toPersianDigits(length), max: toPersianDigits(MAX_TITLE_LENGTH) })}
      />
    </FormSection>
  )
}

export function BodyBlock({ form: { control }, disabled }: BlockProps) {
  const { t } = useTranslation('smsCampaigns')
  const { field, fieldState } = useController({ control, name: 'body' })
  return (
    <FormSection required title={t('form.body')}>
      <CampaignBodyField field={field} error={fieldState.error?.message} disabled={disabled} />
    </FormSection>
  )
}

export function ScheduleBlock({ form, disabled }: BlockProps) {
  const { t } = useTranslation('smsCampaigns')
  const { field: enabled } = useController({ control: form.control, name: 'scheduleEnabled' })
  const { field: time, fieldState } = useController({ control: form.control, name: 'scheduledAt' })
  const picker = useRef<HTMLDivElement>(null)
  // Switching on leaves the time null, and the schema refuses that until one is picked. Switching
  // off has to undo the time as well as the switch.
  const toggle = (isOn: boolean) => {
    // The picker is drawn only while the switch is on, so the scroll waits a frame for it to be
    // there.
    enabled.onChange(isOn)
    // It opens at the end of the form, behind the floating buttons.
    if (isOn) return void requestAnimationFrame(() => picker.current?.scrollIntoView({ block: 'center' }))
    // Without these two steps the old time and its error would be back as soon as the schedule is
    // switched on again.
    time.onChange(null)
    form.clearErrors('scheduledAt')
  }
  return (
    <FormSection
      title={t('form.schedule')}
      action={
        <Switch aria-label={t('form.schedule')} checked={enabled.value} onCheckedChange={toggle} disabled={disabled} />
      }
    >
      {enabled.value && (
        <Field ref={picker} error={fieldState.invalid} caption={fieldState.error?.message ?? t('form.scheduleHint')}>
          <DatePicker
            mode="datetime"
            aria-label={t('times.scheduledAt')}
            placeholder={t('form.schedulePlaceholder')}
            value={time.value}
            onChange={(picked) => {
              // The value goes in before the check, because `trigger` validates what the form
              // holds at that moment. A time that can't be used is thus told right after picking,
              // in place of the hint.
              time.onChange(picked)
              void form.trigger('scheduledAt')
            }}
            disabled={disabled || ((day) => isScheduleDayDisabled(day))}
            isAppointmentStartAllowed={(wall) => isScheduleTimeAllowed(wall)}
            filterTimeOptionsToValidSlots
            // The picker's own idea of the past goes by the device's zone.
            allowPastTimesOnToday
          />
        </Field>
      )}
    </FormSection>
  )
}
