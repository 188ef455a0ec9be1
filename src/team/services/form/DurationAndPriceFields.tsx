/*
 * Renders the duration and price inputs side by side for a form of shared service values. Both
 * fields take their state from the surrounding react-hook-form context, so a FormProvider has to
 * stand above them. The duration is picked from a list and kept as text, while the price is typed
 * in toman.
 */
import { useController, useFormContext } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { formatDuration, getDurationOptions } from '@/shared/time/duration'
import { CurrencyAmountField } from '@/ui/fields/CurrencyAmountField'
import { Field } from '@/ui/fields/Field'
import { FormGrid } from '@/ui/fields/FormSection'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { parseDurationMinutes, type SharedServiceValues } from './service-form-rules'

interface DurationAndPriceFieldsProps {
  /** The catalogue tells the duration, and the user can't change it. */
  isDurationFixed?: boolean
}

export function DurationAndPriceFields({ isDurationFixed = false }: DurationAndPriceFieldsProps) {
  const { t } = useTranslation(['services', 'common'])
  const { control } = useFormContext<SharedServiceValues>()
  return (
    <FormGrid recipe="form-1-2">
      <DurationField isFixed={isDurationFixed} />
      <CurrencyAmountField
        required
        control={control}
        name="price"
        label={t('fields.price')}
        placeholder={t('fields.pricePlaceholder')}
        postfix={t('common:units.toman')}
      />
    </FormGrid>
  )
}

function DurationField({ isFixed }: { isFixed: boolean }) {
  const { t } = useTranslation(['services', 'common'])
  const { field, fieldState } = useController<SharedServiceValues, 'duration'>({ name: 'duration' })
  const usual = getDurationOptions()
  const current = parseDurationMinutes(field.value)
  // A stored duration may be missing from the usual choices. It is then put first, since the
  // drawer would otherwise have no option that matches the field's value. If 25 isn't among them,
  // the list starts with 25; an empty field parses to null and adds nothing.
  const offered = current && !usual.includes(current) ? [current, ...usual] : usual
  return (
    <Field
      required={!isFixed}
      label={t('fields.duration')}
      error={fieldState.invalid}
      caption={fieldState.error?.message ?? t(isFixed ? 'fields.durationFixed' : 'fields.durationHint')}
    >
      <SelectDrawer
        {...field}
        disabled={isFixed}
        searchable={false}
        options={offered.map((minutes) => ({ value: String(minutes), label: formatDuration(minutes) }))}
        title={t('common:durationPicker.title')}
        placeholder={t(isFixed ? 'fields.durationUnknown' : 'common:durationPicker.empty')}
      />
    </Field>
  )
}
