import type { Service } from '@/shared/lib/api/openapi/records/services'
import { formatPrice } from '@/shared/money'
import { formatDuration } from '@/shared/time/duration'
import type { DraftService } from '../appointment-draft.store'

/** What can be booked: a service, or the follow-up of one. */
export interface CatalogService {
  id: string
  name: string
  /** Minutes. */
  duration: number
  /** Rials. */
  price: number
  isMaintenance: boolean
  /** The service that a follow-up follows. */
  parentServiceName?: string
}

export interface ServiceCartCatalogEntry {
  id: string
  isMaintenanceService: boolean
  baseServiceId: string | null
  isActive: boolean
}

/** Every service of the business by its id, also those that can't be booked. */
export type ServiceCartCatalog = ReadonlyMap<string, ServiceCartCatalogEntry>

export type CartConflict = 'maintenance-with-parent' | 'parent-with-maintenance'

type Offer = Pick<Service, 'isActive'>

const isOffered = ({ isActive }: Offer): boolean => isActive !== false

/** Follow-ups come on their own, under the service that they follow, or both. */
export function listBookableMaintenanceServices(services: readonly Service[]): Service[] {
  const listed = new Map(services.map((service) => [service.id, service]))
  const found = new Map<string, Service>()
  for (const service of services) {
    const followUps: Service[] = service.isMaintenanceService ? [service] : (service.maintenanceServices ?? [])
    const parent = service.isMaintenanceService ? listed.get(service.baseServiceId ?? '') : service
    for (const followUp of followUps) {
      const isBookable = isOffered(followUp) && (!parent || isOffered(parent))
      if (isBookable && !found.has(followUp.id)) found.set(followUp.id, { ...followUp, isMaintenanceService: true })
    }
  }
  return [...found.values()]
}

export function toCatalogService(
  { id, name, duration, price, isMaintenanceService }: Service,
  parentServiceName?: string,
): CatalogService {
  const isMaintenance = isMaintenanceService === true
  return { id, name, duration: duration ?? 0, price: price ?? 0, isMaintenance, parentServiceName }
}

/** Services first, then the follow-ups. */
export function listCatalogServices(services: readonly Service[]): CatalogService[] {
  const names = new Map(services.map(({ id, name }) => [id, name]))
  return [
    ...services
      .filter((service) => isOffered(service) && !service.isMaintenanceService)
      .map((service) => toCatalogService(service)),
    ...listBookableMaintenanceServices(services).map((service) =>
      toCatalogService(service, names.get(service.baseServiceId ?? '')),
    ),
  ]
}

export function buildServiceCartCatalog(services: readonly Service[]): ServiceCartCatalog {
  const toEntry = (service: Service): ServiceCartCatalogEntry => ({
    id: service.id,
    isMaintenanceService: service.isMaintenanceService === true,
    baseServiceId: service.baseServiceId?.trim() || null,
    isActive: isOffered(service),
  })
  const catalog = new Map(services.map((service) => [service.id, toEntry(service)]))
  for (const { id, maintenanceServices = [] } of services) {
    for (const followUp of maintenanceServices) {
      if (catalog.has(followUp.id)) continue
      const baseServiceId = followUp.baseServiceId?.trim() || id
      catalog.set(followUp.id, toEntry({ ...followUp, isMaintenanceService: true, baseServiceId }))
    }
  }
  return catalog
}

export function toDraftService(
  { id, name, price, duration, parentServiceName, isMaintenance }: CatalogService,
  catalog: ServiceCartCatalog,
): DraftService {
  const entry = catalog.get(id)
  return {
    id,
    name,
    price,
    duration,
    parentServiceName,
    isMaintenance: entry?.isMaintenanceService ?? isMaintenance,
    baseServiceId: entry?.baseServiceId ?? null,
  }
}

const follows = (followUp: ServiceCartCatalogEntry | undefined, serviceId: string): boolean =>
  followUp?.isMaintenanceService === true && followUp.baseServiceId === serviceId

/** Why the service can't join the cart: nobody has a service and its own follow-up on one visit. */
export function findCartConflict(
  cartIds: readonly string[],
  serviceId: string,
  catalog: ServiceCartCatalog,
): CartConflict | null {
  const service = catalog.get(serviceId)
  if (!service || cartIds.includes(serviceId)) return null
  for (const id of cartIds) {
    if (follows(service, id)) return 'maintenance-with-parent'
    if (follows(catalog.get(id), serviceId)) return 'parent-with-maintenance'
  }
  return null
}

/** An address can bring both into the cart, past the rule above. */
export function hasParentMaintenanceConflict(cartIds: readonly string[], catalog: ServiceCartCatalog): boolean {
  return cartIds.some((id) => cartIds.some((other) => follows(catalog.get(id), other)))
}

export const joinServiceNames = (services: readonly Pick<CatalogService, 'name'>[]): string =>
  services.map(({ name }) => name).join('، ')

/** Duration and price in one line; what is missing or free is left out. */
export const describeService = ({ duration, price }: Pick<DraftService, 'duration' | 'price'>): string =>
  [duration && formatDuration(duration), price && formatPrice(price)].filter(Boolean).join(' · ')
