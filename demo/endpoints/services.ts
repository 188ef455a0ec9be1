/*
 * Manages the services a business offers, including follow-up services, which point to their main
 * service through `baseServiceId`. Creation by hand and from the catalogue both end in
 * `addService`, while reading and updating go through `toService`, which adds the category and the
 * follow-ups to the stored record. Both links are looked up on each answer and not stored with the
 * main service. Deleting a service also clears it from the members who perform it.
 */
import { z } from 'zod'
import type { MaintenanceServiceSummary, Service, ServiceCatalog } from '@/shared/lib/api/openapi/records/services'
import { catalogue } from '../catalogue'
import { created } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness, signedIn } from '../http/endpoint'
import { notFound, Refusal } from '../http/refusal'
import { newId, type Salon, type StoredService } from '../salon'

/** For an item of the catalogue that suggests no duration. */
const USUAL_MINUTES = 30

/**
 * The handlers derive their own versions from this schema: creating makes `isActive` optional,
 * updating makes each field optional, and adding from the catalogue borrows the price rule.
 */
const serviceSchema = z.object({
  name: z.string().trim().min(1, 'نام خدمت را وارد کنید.').max(255),
  description: z.string().trim().max(2000).nullish(),
  duration: z.int().min(1, 'مدت خدمت حداقل ۱ دقیقه است.').max(240, 'مدت خدمت حداکثر ۲۴۰ دقیقه است.'),
  price: z.int().min(0).nullish(),
  isActive: z.boolean(),
  categoryId: z.string().nullish(),
  baseServiceId: z.string().nullish(),
  intervalDays: z.int('فاصله یادآوری باید عدد صحیح باشد.').min(1, 'فاصله یادآوری حداقل ۱ روز است.').nullish(),
})

/**
 * The shorter form in which a follow-up is nested under its main service. The fallback to an empty
 * string satisfies the type, since records found by `baseServiceId` have one.
 */
const toFollowUp = (service: StoredService): MaintenanceServiceSummary => {
  const { businessId, categoryId, sourceCatalogItemId, ...rest } = service
  return { ...rest, baseServiceId: service.baseServiceId ?? '' }
}

function toService(salon: Salon, service: StoredService): Service {
  const { businessId, ...rest } = service
  // A service without a category, or with an id the catalogue doesn't know, gets null.
  const category = catalogue.find(({ id }) => id === service.categoryId)
  return {
    ...rest,
    isMaintenanceService: Boolean(service.baseServiceId),
    maintenanceServices: salon.services.where('baseServiceId', service.id).map(toFollowUp),
    category: category ? { id: category.id, name: category.name } : null,
  }
}

/**
 * The list gives the category's name as `label`, where a single service gives it as `name`. A null
 * category stays null.
 */
function toListEntry(salon: Salon, service: StoredService): Service {
  const { category, ...rest } = toService(salon, service)
  return { ...rest, category: category && { id: category.id, label: category.name } }
}

function addService({ salon, business }: BusinessCall, service: Omit<StoredService, 'id' | 'businessId'>) {
  const createdAt = salon.clock.iso()
  // Spread last in `addService`, so the new id, the owner and the dates win over whatever the
  // caller passes. Both dates come from one reading of the clock and are equal on a new service.
  const own = { id: newId(), businessId: business.id, createdAt, updatedAt: createdAt }
  return created(toService(salon, salon.services.put({ ...service, ...own })))
}

/** What follows a service can't itself be followed. */
function requireParent({ salon, find }: BusinessCall, baseServiceId: string | null | undefined): void {
  // Null and undefined mean a main service and need no check. Otherwise the parent is looked up,
  // and refused if it has a parent itself.
  if (baseServiceId && find(salon.services, baseServiceId).baseServiceId) {
    throw new Refusal(422, 'SERVICE_PARENT_INVALID', 'خدمت اصلی نمی‌تواند خودش ترمیم باشد.')
  }
}

/**
 * The list hides follow-ups unless `includeMaintenances` is exactly `true`; they still appear
 * inside their main service.
 */
export const serviceEndpoints: readonly Endpoint[] = [
  signedIn('GET /service-catalog', (): ServiceCatalog => ({ categories: [...catalogue] })),

  inBusiness('GET /services', 'service.read', ({ salon, business, query }) =>
    salon.services
      .where('businessId', business.id)
      .filter(({ baseServiceId }) => !baseServiceId || query.get('includeMaintenances') === 'true')
      .map((service) => toListEntry(salon, service)),
  ),

  inBusiness('POST /services', 'service.create', (call) => {
    const body = call.read(serviceSchema.partial({ isActive: true }))
    requireParent(call, body.baseServiceId)
    // The default stands before the body, so a sent `isActive: false` wins.
    return addService(call, { isActive: true, ...body })
  }),

  inBusiness('POST /services/from-catalog', 'service.create', (call) => {
    const { catalogItemId, price } = call.read(
      z.object({ catalogItemId: z.string(), price: serviceSchema.shape.price }),
    )
    // Two lookups, because the service needs the category's id as well as the item's own values.
    const category = catalogue.find(({ items }) => items.some(({ id }) => id === catalogItemId))
    const item = category?.items.find(({ id }) => id === catalogItemId)
    if (!category || !item) throw notFound('این خدمت در فهرست پیشنهادی نیست.')
    const services = call.salon.services.where('businessId', call.business.id)
    // Compared by catalogue id and not by name, so renaming the service doesn't allow a second
    // copy. Once it is deleted, the item can be added again.
    if (services.some(({ sourceCatalogItemId }) => sourceCatalogItemId === item.id)) {
      throw new Refusal(409, 'service_catalog_item_already_added', 'این خدمت پیش‌تر اضافه شده است.')
    }
    return addService(call, {
      name: item.name,
      duration: item.suggestedDurationMinutes ?? USUAL_MINUTES,
      price,
      isActive: true,
      categoryId: category.id,
      sourceCatalogItemId: item.id,
    })
  }),

  inBusiness('GET /services/:id', 'service.read', ({ salon, find }) => toService(salon, find(salon.services))),

  inBusiness('PATCH /services/:id', 'service.update', (call) => {
    const { salon, find, read } = call
    const service = find(salon.services)
    // Fields that weren't sent are absent here, so the spread below keeps their stored values. A
    // sent null does overwrite, for instance to remove a price.
    const changes = read(serviceSchema.partial())
    requireParent(call, changes.baseServiceId)
    return toService(salon, salon.services.put({ ...service, ...changes, updatedAt: salon.clock.iso() }))
  }),

  inBusiness('DELETE /services/:id', 'service.delete', ({ salon, find }) => {
    const service = find(salon.services)
    // The ids are collected before anything is deleted, because the follow-ups are found through
    // the service's id and the members are cleaned with the same list.
    const gone = [service, ...salon.services.where('baseServiceId', service.id)].map(({ id }) => id)
    for (const id of gone) salon.services.delete(id)
    // Without this step members would keep ids of services that no longer exist.
    for (const member of salon.members.where('businessId', service.businessId)) {
      salon.members.put({ ...member, serviceIds: member.serviceIds.filter((id) => !gone.includes(id)) })
    }
  }),

  inBusiness('PUT /personnel/:id/services', ['personnel.assign', 'personnel.update'], ({ salon, find, read }) => {
    const member = find(salon.members)
    const sent = read(z.object({ serviceIds: z.array(z.string()) }))
    // Repeats are dropped, so a, b, a is stored as a, b. Each id is looked up before the member is
    // written, so a refused id leaves the old list in place.
    const serviceIds = [...new Set(sent.serviceIds)].map((id) => find(salon.services, id).id)
    salon.members.put({ ...member, serviceIds })
    return { serviceIds }
  }),
]
