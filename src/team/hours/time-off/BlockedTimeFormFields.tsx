/*
 * Draws the fields of the blocked time form in three blocks: details, schedule and scope. It keeps
 * no values of its own: each input shows what it is given and reports a partial change upwards,
 * and the new values come back as props. The chosen type and recurrence decide which date and time
 * fields appear, while the mode and the edit state decide what is required, locked or worded
 * differently.
 */
import { useTranslation } from 'react-i18next'
import { BlockedTimeKind, BlockedTimeRecurrence } from '@/shared/lib/api/openapi/enumerations'
import { DatePicker } from '@/ui/dates/DatePicker'
import { TimeOfDayPicker } from '@/ui/dates/TimeOfDayPicker'
import { Field } from '@/ui/fields/Field'
import { FormSection } from '@/ui/fields/FormSection'
import { Input } from '@/ui/fields/Input'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { Textarea } from '@/ui/fields/Textarea'
import { Section } from '@/ui/Section'
import {
  ALL_LOCATIONS_OPTION,
  type BlockedTimeFieldErrors,
  type BlockedTimeFormValues,
  isPastDay,
} from './blocked-time-form'
import type { BlockedTimeFormMode } from './scheduling-routes'

interface BlockedTimeFormFieldsProps {
  mode: BlockedTimeFormMode
  isEditing: boolean
  /** The time that is closed is not the user's own. */
  isColleagues: boolean
  /**
   * The single source for each input. A change that the parent doesn't write back won't show in
   * the fields.
   */
  values: BlockedTimeFormValues
  /** Those that are to be shown. */
  errors: BlockedTimeFieldErrors
  /**
   * Gets only the fields that changed. One call may carry two of them, as when a single day sets
   * both its start and its end.
   */
  onChange: (change: Partial<BlockedTimeFormValues>) => void
}

export function BlockedTimeFormFields(props: BlockedTimeFormFieldsProps) {
  return (
    <Section flush>
      <DetailsBlock {...props} />
      <ScheduleBlock {...props} />
      <ScopeBlock {...props} />
    </Section>
  )
}

/**
 * Gives each block the translator and a lookup that turns a field's problem into props for Field.
 */
function useFormTexts(errors: BlockedTimeFieldErrors) {
  const { t } = useTranslation('blockedTimes', { keyPrefix: 'form' })
  const errorOf = (field: keyof BlockedTimeFormValues) => {
    const problem = errors[field]
    // A problem x gives error true and the text at form.validation.x, so each problem the
    // validation can return needs a text of that name. Without a problem the result is undefined,
    // and spreading that adds no props.
    return problem && { error: true, caption: t(`validation.${problem}`) }
  }
  return { t, errorOf }
}

/**
 * Only the title can show an error here. It is passed twice, to Field for the caption and to Input
 * for its own error state.
 */
function DetailsBlock({ mode, values, errors, onChange }: BlockedTimeFormFieldsProps) {
  const { t, errorOf } = useFormTexts(errors)
  return (
    <FormSection title={t('detailsSectionTitle')}>
      <Field required label={t('titleLabel')} {...errorOf('title')}>
        <Input
          value={values.title}
          error={Boolean(errors.title)}
          placeholder={t(mode === 'location' ? 'locationTitlePlaceholder' : 'titlePlaceholder')}
          onChange={(event) => onChange({ title: event.target.value })}
        />
      </Field>
      <Field label={t('descriptionLabel')}>
        <Textarea
          rows={3}
          value={values.description}
          placeholder={t('descriptionPlaceholder')}
          onChange={(event) => onChange({ description: event.target.value })}
        />
      </Field>
    </FormSection>
  )
}

function ScheduleBlock({ isEditing, values, errors, onChange }: BlockedTimeFormFieldsProps) {
  const { t, errorOf } = useFormTexts(errors)
  // Only a date range has an end date to fill in. For the other recurrences that field is hidden
  // and the start date is labelled simply as the date.
  const isRange = values.recurrenceMode === BlockedTimeRecurrence.DateRange
  // For a single day the end follows the start: picking the 5th reports startDate and endDate both
  // as the 5th. For a range the spread adds nothing, and picking the 5th leaves the end as it was.
  const isOnce = values.recurrenceMode === BlockedTimeRecurrence.Once
  // Spread into both date pickers, so that the same test for past days applies to the start and
  // the end.
  const datePicker = { placeholder: t('datePlaceholder'), disabled: isPastDay }
  // Recurrence can be chosen only while creating; when editing, the hint both locks the choice and
  // says why. Changing the type reports the type alone, so times already entered stay in the
  // values while their pickers are hidden. The names startTime and endTime also serve as text keys
  // and error keys, so renaming one touches all three.
  return (
    <FormSection title={t('scheduleSectionTitle')}>
      <div className="grid gap-x-3 gap-y-4 md:grid-cols-2">
        <ChoiceField
          label={t('typeLabel')}
          value={values.type}
          options={[
            { value: BlockedTimeKind.FullDay, label: t('type.fullDay') },
            { value: BlockedTimeKind.TimeRange, label: t('type.timeRange') },
          ]}
          onChange={(type) => onChange({ type })}
        />
        <ChoiceField
          label={t('recurrenceLabel')}
          value={values.recurrenceMode}
          options={[
            { value: BlockedTimeRecurrence.Once, label: t('recurrence.once') },
            { value: BlockedTimeRecurrence.DateRange, label: t('recurrence.dateRange') },
            { value: BlockedTimeRecurrence.Weekly, label: t('recurrence.weekly') },
          ]}
          onChange={(recurrenceMode) => onChange({ recurrenceMode })}
          lockedHint={isEditing ? t('recurrenceLockedHint') : undefined}
        />
        <Field required label={t(isRange ? 'startDateLabel' : 'dateLabel')} {...errorOf('startDate')}>
          <DatePicker
            {...datePicker}
            value={values.startDate}
            onChange={(startDate) => onChange({ startDate, ...(isOnce && { endDate: startDate }) })}
          />
        </Field>
        {isRange && (
          <Field required label={t('endDateLabel')} {...errorOf('endDate')}>
            <DatePicker {...datePicker} value={values.endDate} onChange={(endDate) => onChange({ endDate })} />
          </Field>
        )}
        {values.type === BlockedTimeKind.TimeRange && (
          <div className="grid grid-cols-2 gap-3">
            {(['startTime', 'endTime'] as const).map((field) => (
              <Field key={field} required label={t(`${field}Label`)} {...errorOf(field)}>
                <TimeOfDayPicker
                  placeholder={t('timePlaceholder')}
                  value={values[field]}
                  onChange={(time) => onChange({ [field]: time })}
                />
              </Field>
            ))}
          </div>
        )}
      </div>
    </FormSection>
  )
}

interface ChoiceFieldProps<Value> {
  label: string
  value: Value
  options: { value: Value; label: string }[]
  onChange: (value: Value) => void
  /** Why the choice can't be changed. */
  lockedHint?: string
}

/**
 * A select for a small fixed set of values. Giving lockedHint does two things: it disables the
 * drawer and stands as the caption below it. What the drawer reports is looked up among the
 * options, which restores its exact type; an unknown value falls back to the current one, so the
 * parent never receives a value that isn't offered.
 */
function ChoiceField<Value extends string>({ label, value, options, onChange, lockedHint }: ChoiceFieldProps<Value>) {
  return (
    <Field required label={label} caption={lockedHint}>
      <SelectDrawer
        title={label}
        placeholder={label}
        searchable={false}
        disabled={lockedHint !== undefined}
        options={options}
        value={value}
        onChange={(chosen) => onChange(options.find((option) => option.value === chosen)?.value ?? value)}
      />
    </Field>
  )
}

/** Branches are switched off, so none stands among the options. */
function ScopeBlock({ mode, isEditing, isColleagues, values, errors, onChange }: BlockedTimeFormFieldsProps) {
  const { t, errorOf } = useFormTexts(errors)
  // This text lies outside the form prefix, so it is fetched separately. It serves as both the
  // label of the option for all locations and the placeholder when none is set.
  const everywhere = useTranslation('blockedTimes').t('list.allLocations')
  const isLocation = mode === 'location'
  // The personal hint speaks of "your" appointments.
  const hint = isColleagues ? undefined : t(isLocation ? 'locationScopeHint' : 'locationHint')
  // While editing, the note that the location is locked takes precedence over the other hints, and
  // the drawer is disabled. For a new block of the user's own, the hint depends on the mode; for a
  // colleague's there is none. Clearing reports locationId as undefined, which the drawer then
  // shows as an empty value.
  return (
    <FormSection
      title={t(isLocation ? 'locationScopeSectionTitle' : 'scopeSectionTitle')}
      subtitle={isEditing ? t('locationLockedHint') : hint}
    >
      <Field required={isLocation} label={t('locationLabel')} {...errorOf('locationId')}>
        <SelectDrawer
          title={t('locationLabel')}
          placeholder={isLocation ? t('locationRequiredPlaceholder') : everywhere}
          searchable={false}
          disabled={isEditing}
          options={isLocation ? [] : [{ value: ALL_LOCATIONS_OPTION, label: everywhere }]}
          value={values.locationId ?? ''}
          onChange={(locationId) => onChange({ locationId })}
          onClear={() => onChange({ locationId: undefined })}
        />
      </Field>
    </FormSection>
  )
}
