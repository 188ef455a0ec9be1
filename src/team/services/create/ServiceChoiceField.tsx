/*
 * Ties the service choice of the surrounding form to a drawer: a catalogue item, or a typed name
 * that the catalogue lacks. Picking, naming and clearing all go through one reset of that form,
 * which blanks the earlier choice but keeps the staff fields. The drawer shows what catalogItemId
 * holds, so a typed name gets an option of its own under the custom value.
 */
import { useController, useFormContext, useWatch } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { Field } from '@/ui/fields/Field'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import type { SelectOption } from '@/ui/fields/select/select-options'
import type { FlatCatalogItem } from '../data/service-catalog'
import { toDurationFieldValue } from '../form/service-form-rules'
import { clampServiceName } from '../service-paths'
import { CUSTOM_SERVICE_VALUE, NOTHING_CHOSEN, type ServiceCreateFormValues } from './create-form-values'

interface ServiceChoiceFieldProps {
  items: readonly FlatCatalogItem[]
  defaultCategoryId: string
  isLoading: boolean
  disabled: boolean
}

/** An item of the catalogue, or a name that the catalogue lacks. */
export function ServiceChoiceField({ items, defaultCategoryId, ...state }: ServiceChoiceFieldProps) {
  const { t } = useTranslation(['services', 'common'])
  const { control, getValues, reset } = useFormContext<ServiceCreateFormValues>()
  const { field, fieldState } = useController({ control, name: 'catalogItemId' })
  const customName = useWatch({ control, name: 'customName' })
  const options: SelectOption[] = [
    ...(customName ? [{ value: CUSTOM_SERVICE_VALUE, label: customName }] : []),
    ...items.map(({ id, name, categoryName }) => ({ value: id, label: name, keywords: [categoryName] })),
  ]

  // The order of the spreads matters: the blanks wipe the five choice fields of the current
  // values, and the new values win over both. Reset also makes the result the form's new defaults.
  const startWith = (values: Partial<ServiceCreateFormValues>) =>
    reset({ ...getValues(), ...NOTHING_CHOSEN, ...values })

  function chooseItem(catalogItemId: string) {
    // Going on with the current item would overwrite a duration edited since, and with the custom
    // option it would blank the name.
    if (catalogItemId === field.value) return
    const minutes = items.find(({ id }) => id === catalogItemId)?.suggestedDurationMinutes
    // The price typed so far is passed on, as the blanks would wipe it; chooseName lets it go.
    startWith({ catalogItemId, duration: toDurationFieldValue(minutes), price: getValues('price') })
  }

  const chooseName = (name: string) =>
    startWith({
      catalogItemId: CUSTOM_SERVICE_VALUE,
      customName: clampServiceName(name),
      categoryId: defaultCategoryId,
    })

  return (
    <Field required label={t('create.selectLabel')} error={fieldState.invalid} caption={fieldState.error?.message}>
      <SelectDrawer
        {...field}
        {...state}
        creatable
        options={options}
        onChange={chooseItem}
        onCreateOption={chooseName}
        onClear={field.value ? () => startWith({}) : undefined}
        createText={(name) => t('create.createNamed', { name })}
        clearText={t('create.clearSelection')}
        placeholder={t('create.selectPlaceholder')}
        title={t('create.selectTitle')}
        description={t('create.selectDescription')}
        searchPlaceholder={t('create.search')}
        noResultsText={t('create.noResults')}
        loadingText={t('common:loading')}
      />
    </Field>
  )
}
