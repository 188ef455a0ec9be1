import { checkSharedValues, type Problems, type SharedServiceValues } from '../form/service-form-rules'

/** In place of a catalogue item: a service under a name of the salon's own. */
export const CUSTOM_SERVICE_VALUE = '__custom__'

export interface ServiceCreateFormValues extends SharedServiceValues {
  catalogItemId: string
  customName: string
}

export const NOTHING_CHOSEN = { catalogItemId: '', customName: '', categoryId: '', duration: '', price: '' }

interface CreateRules {
  hasCategories: boolean
  /** Without that right, what comes from the catalogue keeps the catalogue's duration. */
  mayChange: boolean
}

export function checkCreateValues(
  values: ServiceCreateFormValues,
  { hasCategories, mayChange }: CreateRules,
): Problems<ServiceCreateFormValues> {
  const isCustom = values.catalogItemId === CUSTOM_SERVICE_VALUE
  const lacksName = isCustom && !values.customName.trim()
  const shared = checkSharedValues(values)
  return {
    ...shared,
    duration: (isCustom || mayChange) && shared.duration,
    catalogItemId: values.catalogItemId ? lacksName && 'nameRequired' : 'catalogItemRequired',
    categoryId: isCustom && hasCategories && !values.categoryId && 'categoryRequired',
  }
}
