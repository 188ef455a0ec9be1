/*
 * Lets the user pick or clear the category of a service, with options from the catalogue in their
 * sort order. The chosen id lives in the surrounding form's categoryId, where an empty string
 * means no category. If the catalogue can't be read, a note takes the place of the hint, and
 * opening the drawer fetches it again.
 */
import { useController } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { isUnreadable } from '@/session/query-helpers'
import { Field } from '@/ui/fields/Field'
import { SelectDrawer } from '@/ui/fields/select/SelectDrawer'
import { useServiceCatalog } from '../data/service.query'
import { inSortOrder } from '../data/service-catalog'
import type { SharedServiceValues } from './service-form-rules'

interface ServiceCategoryPickerProps {
  required?: boolean
  hint?: string
  /** What the service calls its category, should the catalogue not list it. */
  fallbackCategoryName?: string
}

export function ServiceCategoryPicker({ required, hint, fallbackCategoryName }: ServiceCategoryPickerProps) {
  const { t } = useTranslation(['services', 'common'])
  const { field, fieldState } = useController<SharedServiceValues, 'categoryId'>({ name: 'categoryId' })
  const catalog = useServiceCatalog({ retryOnMount: false })
  const options = inSortOrder(catalog.data?.categories ?? []).map(({ id, name }) => ({ value: id, label: name }))
  // Without a fallback name, an unlisted id can be called deleted once the catalogue is there.
  // Before that it may simply not have loaded yet, so no option is added.
  const isNameKnown = Boolean(fallbackCategoryName) || catalog.data !== undefined
  if (field.value && isNameKnown && !options.some(({ value }) => value === field.value)) {
    // The array was freshly made by map above, so adding to it leaves the cached catalogue
    // untouched.
    options.unshift({ value: field.value, label: fallbackCategoryName || t('category.deleted') })
  }
  const isMissing = isUnreadable(catalog)
  const note = isMissing ? <span className="text-waiting">{t('category.loadErrorHint')}</span> : hint
  return (
    <Field
      label={t('fields.category')}
      required={required}
      error={fieldState.invalid}
      caption={fieldState.error?.message ?? note}
    >
      <SelectDrawer
        {...field}
        options={options}
        onClear={() => field.onChange('')}
        onOpenChange={(open) => open && isMissing && void catalog.refetch()}
        isLoading={catalog.isLoading}
        loadingText={t('common:loading')}
        clearText={t('category.clearCategory')}
        placeholder={t('category.placeholder')}
        title={t('category.title')}
        description={t('category.description')}
        searchPlaceholder={t('category.searchPlaceholder')}
        noResultsText={t('category.noCategories')}
      />
    </Field>
  )
}
