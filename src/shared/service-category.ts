import type { Service } from './lib/api/openapi/records/services'

/** Lists call it `label` and a single service `name`; a cached list can hold both. Undefined without either. */
export function getCategoryName({ category }: Pick<Service, 'category'>): string | undefined {
  return category?.name?.trim() || category?.label?.trim() || undefined
}
