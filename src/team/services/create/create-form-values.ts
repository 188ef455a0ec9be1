import { checkSharedValues, type Problems, type SharedServiceValues } from '../form/service-form-rules'

/** In place of a catalogue item: a service under a name of the salon's own. */
export const CUSTOM_SERVICE_VALUE = '__custom__'

export interface ServiceCreateFormValues extends SharedServiceValues {
  catalogItemId: string
  customName: string
}

export const NOTHING_CHOSEN = { catalogItemId: '', customName: '', categoryId: '', duration: '', price: '' }

export function checkCreateValues(
  values: ServiceCreateFormValues,
  hasCategories: boolean,
): Problems<ServiceCreateFormValues> {
  const isCustom = values.catalogItemId === CUSTOM_SERVICE_VALUE
  const lacksName = isCustom && !values.customName.trim()
  return {
    ...checkSharedValues(values),
    catalogItemId: values.catalogItemId ? lacksName && 'nameRequired' : 'catalogItemRequired',
    categoryId: isCustom && hasCategories && !values.categoryId && 'categoryRequired',
  }
}
