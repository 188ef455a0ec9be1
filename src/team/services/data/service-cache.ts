/*
 * Writes a created, changed or deleted service into the cached queries of its business. One
 * service can be held in several places: in lists with or without follow-ups, in its own detail,
 * and as a summary within its parent. The exported apply functions build one patch over these
 * places and hand it to applyWrite, along with the keys that the write makes stale. Lists and
 * parents that aren't held yet are left out, not created.
 */
import type { QueryClient } from '@tanstack/react-query'
import { assignableStaffQueryKeys, availableSlotsQueryKeys, servicesQueryKeys } from '@/session/query-keys'
import { personnelQueryKeys } from '@/session/salon/personnel.query'
import { applyWrite } from '@/session/writes/write-effects'
import type { MaintenanceServiceSummary, Service } from '@/shared/lib/api/openapi/records/services'
import { serviceDetailQuery } from './service.query'

/** With the services go the follow-ups that are due, who can be booked for them, and for how long. */
export const STALE_AFTER_SERVICE_WRITE = [
  ['business', 'services'],
  personnelQueryKeys.all,
  assignableStaffQueryKeys.all,
  availableSlotsQueryKeys.all,
]

/**
 * Either sign is enough: the flag, or a parent id that isn't blank.
 */
export const isMaintenanceServiceRecord = ({ isMaintenanceService, baseServiceId }: Service): boolean =>
  isMaintenanceService === true || Boolean(baseServiceId?.trim())

function toMaintenanceChildSummary(service: Service): MaintenanceServiceSummary | undefined {
  const { id, name, description, price, duration, intervalDays, isActive, createdAt, updatedAt } = service
  const baseServiceId = service.baseServiceId?.trim()
  // Without a parent there is nowhere to put a summary, and putService stops at undefined.
  if (!baseServiceId) return undefined
  return { id, name, description, price, duration, intervalDays, isActive, baseServiceId, createdAt, updatedAt }
}

/**
 * A known id is replaced where it stands; place counts only for a new one. In [a, b], putting b
 * keeps the order, while putting c first gives [c, a, b].
 */
function upsert<Entry extends { id: string }>(list: Entry[], entry: Entry, place: 'first' | 'last'): Entry[] {
  if (list.some(({ id }) => id === entry.id)) return list.map((old) => (old.id === entry.id ? entry : old))
  return place === 'first' ? [entry, ...list] : [...list, entry]
}

/**
 * Query keys match by their beginning, so this finds each held list variant of the one business
 * and none of another's.
 */
const readLists = (cache: QueryClient, businessId: string) =>
  cache.getQueriesData<Service[]>({ queryKey: [...servicesQueryKeys.all, businessId] })

/** As it was last read, on its own page or in a list. */
export function findCachedService(cache: QueryClient, businessId: string, serviceId: string): Service | undefined {
  const detail = cache.getQueryData(serviceDetailQuery(businessId, serviceId).queryKey)
  return (
    detail ??
    readLists(cache, businessId)
      .flatMap(([, list]) => list ?? [])
      .find(({ id }) => id === serviceId)
  )
}

function changeLists(
  cache: QueryClient,
  businessId: string,
  change: (list: Service[], holdsFollowUps: boolean) => Service[],
): void {
  for (const [queryKey, list] of readLists(cache, businessId)) {
    if (list) cache.setQueryData(queryKey, change(list, servicesQueryKeys.includesMaintenances(queryKey)))
  }
}

function patchParentMaintenanceServices(
  cache: QueryClient,
  businessId: string,
  parentId: string,
  change: (followUps: MaintenanceServiceSummary[]) => MaintenanceServiceSummary[],
): void {
  const patch = (parent: Service) => ({ ...parent, maintenanceServices: change(parent.maintenanceServices ?? []) })
  // An updater that returns undefined leaves the cache as it is, so no detail is made up for a
  // parent that was never read.
  cache.setQueryData(serviceDetailQuery(businessId, parentId).queryKey, (parent) => parent && patch(parent))
  changeLists(cache, businessId, (list) => list.map((entry) => (entry.id === parentId ? patch(entry) : entry)))
}

function putService(cache: QueryClient, businessId: string, service: Service, place: 'first' | 'last'): void {
  const isMaintenanceService = isMaintenanceServiceRecord(service)
  const summary = toMaintenanceChildSummary(service)
  const patch = () => {
    // Lists without follow-ups skip a follow-up. The flag is written out, so a record known as one
    // by its parent id alone carries it too.
    changeLists(cache, businessId, (list, holdsFollowUps) =>
      holdsFollowUps || !isMaintenanceService ? upsert(list, { ...service, isMaintenanceService }, place) : list,
    )
    cache.setQueryData(serviceDetailQuery(businessId, service.id).queryKey, service)
    if (!summary) return
    patchParentMaintenanceServices(cache, businessId, summary.baseServiceId, (list) => upsert(list, summary, 'first'))
  }
  applyWrite(cache, { staleKeys: STALE_AFTER_SERVICE_WRITE, patch })
}

export const applyServiceCreated = (cache: QueryClient, businessId: string, service: Service): void =>
  putService(cache, businessId, service, 'first')

export const applyServiceUpdated = (cache: QueryClient, businessId: string, service: Service): void =>
  putService(cache, businessId, service, 'last')

export function applyServiceDeleted(
  cache: QueryClient,
  businessId: string,
  serviceId: string,
  parentId?: string | null,
) {
  const isKept = ({ id }: { id: string }) => id !== serviceId
  // Removing cut takes out cut and the entries whose baseServiceId is cut; removing its follow-up
  // refill with parentId cut also drops the summary held inside cut.
  const patch = () => {
    // A follow-up can't be booked without the service that it follows.
    changeLists(cache, businessId, (list) => list.filter((entry) => isKept(entry) && entry.baseServiceId !== serviceId))
    if (parentId) patchParentMaintenanceServices(cache, businessId, parentId, (list) => list.filter(isKept))
  }
  applyWrite(cache, { staleKeys: STALE_AFTER_SERVICE_WRITE, patch, removedId: serviceId })
}
