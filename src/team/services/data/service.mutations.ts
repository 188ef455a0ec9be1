import { mutationOptions, type QueryClient } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { servicesApi } from '@/session/operations'
import { servicesQueryKeys } from '@/session/query-keys'
import { fetchBusinessServices } from '@/session/shared-queries'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getApiErrorCode } from '@/shared/lib/api/api-error-classifiers'
import type { Service, ServiceFields } from '@/shared/lib/api/openapi/records/services'
import { fetchServiceDetail } from './service.query'
import {
  applyServiceCreated,
  applyServiceDeleted,
  applyServiceUpdated,
  findCachedService,
  STALE_AFTER_SERVICE_WRITE,
} from './service-cache'
import {
  ALL_STAFF,
  lacksStaff,
  type StaffChange,
  type StaffSelection,
  saveServiceStaffAssignments,
  toStaffChange,
} from './staff-assignments'

export interface NewService {
  name: string
  /** The catalogue's item, whose name, category and duration it then gets. */
  catalogItemId?: string
  /** The service that it follows up. */
  baseServiceId?: string
}

export interface StoredService {
  id: string
  record: Service
  /** What it is known to hold, and so needn't be sent again. */
  holds: ServiceFields
}

export interface ServiceCreation {
  /** A service that an earlier try has stored is finished. */
  target: NewService | StoredService
  /** What it shall hold; what is empty is "" or null. */
  fields: ServiceFields
  /** Null leaves the members' lists alone. */
  staff: StaffSelection | null
  /** Hears what the next try has to start from, should this one fail. */
  onStored: (service: StoredService) => void
}

/** The service is stored, but a step after that has failed. */
export class PartlySavedError extends Error {
  override name = 'PartlySavedError'
}

export const isAlreadyAddedError = (error: unknown): boolean =>
  getApiErrorCode(error) === 'service_catalog_item_already_added'

const pickFields = (fields: ServiceFields, isWanted: (value: unknown, name: string) => boolean): ServiceFields =>
  Object.fromEntries(Object.entries(fields).filter(([name, value]) => isWanted(value, name)))

function toStored(record: Service): StoredService {
  const { id, name, duration, price, intervalDays, isActive = true } = record
  const categoryId = record.category?.id ?? record.categoryId ?? null
  const description = record.description ?? ''
  return { id, record, holds: { name, description, duration, price, isActive, categoryId, intervalDays } }
}

function createService(businessId: string, service: NewService, fields: ServiceFields) {
  const { name, catalogItemId, baseServiceId } = service
  const filter = { includeMaintenances: Boolean(baseServiceId) }
  return sendOnce({
    subject: ['createService', businessId, name, baseServiceId],
    send: async (options): Promise<StoredService> => {
      const telling = { ...options, ...QUIET }
      const filled = pickFields(fields, (value) => value !== '' && value !== null)
      const { data: record } = await (catalogItemId
        ? servicesApi.createBusinessServiceFromCatalog({ businessId }, { catalogItemId, price: fields.price }, telling)
        : servicesApi.createBusinessService({ businessId }, { ...filled, baseServiceId }, telling))
      if (!record?.id) throw new Error('Service id is required')
      return { id: record.id, record, holds: catalogItemId ? { ...fields, duration: record.duration } : fields }
    },
    // Asked ahead of the write as well: the held list may lack what a colleague has added under the same name.
    lookUp: async ({ signal, ...options }) =>
      (await fetchBusinessServices(businessId, filter, signal, options))
        .filter((record) => record.name.trim() === name && (record.baseServiceId || undefined) === baseServiceId)
        .map(toStored),
  })
}

function layOver(service: Service, changes: ServiceFields): Service {
  const keepsCategory = changes.categoryId === undefined || changes.categoryId === service.category?.id
  return { ...service, ...changes, category: keepsCategory ? service.category : null }
}

/** Succeeds once the change is accepted; the record is read back only to make the cache exact. */
async function updateService(cache: QueryClient, businessId: string, id: string, changes: ServiceFields) {
  await servicesApi.updateBusinessService({ businessId, id }, changes, QUIET)
  const record = await fetchServiceDetail(businessId, id).catch(() => {
    const known = findCachedService(cache, businessId, id)
    return known && layOver(known, changes)
  })
  if (record) applyServiceUpdated(cache, businessId, record)
  else applyWrite(cache, { staleKeys: STALE_AFTER_SERVICE_WRITE })
}

async function sendMissingFields(cache: QueryClient, businessId: string, stored: StoredService, save: ServiceCreation) {
  const changes = pickFields(save.fields, (value, name) => value !== Reflect.get(stored.holds, name))
  if (Object.keys(changes).length === 0) return
  // Until the answer has come, nobody knows whether these hold the old values or the new.
  save.onStored({ ...stored, holds: pickFields(stored.holds, (_, name) => !(name in changes)) })
  await updateService(cache, businessId, stored.id, changes)
  save.onStored({ ...stored, holds: save.fields })
}

function failPartly(cause: unknown): never {
  throw new PartlySavedError('The service is stored, but not all that belongs to it', { cause })
}

const readAfterServiceFailure = (cache: QueryClient, error: unknown) =>
  readAfterFailure(cache, error instanceof PartlySavedError ? error.cause : error, STALE_AFTER_SERVICE_WRITE)

/** Stores a new service and hands it to its staff. */
export const createServiceMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'create-service'),
    retry: false,
    mutationFn: async (creation: ServiceCreation, { client }) => {
      const { target, fields, staff } = creation
      const stored = 'id' in target ? target : await createService(businessId, target, fields)
      if (stored === target) await sendMissingFields(client, businessId, stored, creation)
      else {
        creation.onStored(stored)
        applyServiceCreated(client, businessId, stored.record)
        await sendMissingFields(client, businessId, stored, creation).catch(failPartly)
      }
      if (!staff) return
      await saveServiceStaffAssignments(client, businessId, stored.id, (members) =>
        toStaffChange(members, stored.id, staff),
      ).catch(failPartly)
    },
    onError: (error, _, __, { client }) => {
      // The list that offered the item didn't know it yet.
      if (isAlreadyAddedError(error)) applyWrite(client, { staleKeys: [servicesQueryKeys.all] })
      readAfterServiceFailure(client, error)
    },
  })

/** What is changed of a stored service. All else stays as it is by then, whoever has changed it. */
export interface ServiceChanges extends ServiceFields {
  /** Null hands it to everybody, should still nobody perform it. */
  staff?: StaffChange | null
}

export const updateServiceMutation = (businessId: string, serviceId: string) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'update-service'), serviceId],
    // What waited for the connection goes out in the order of the presses.
    scope: { id: `service-${serviceId}` },
    retry: false,
    mutationFn: async ({ staff, ...fields }: ServiceChanges, { client }) => {
      const isChanged = Object.keys(fields).length > 0
      if (isChanged) await updateService(client, businessId, serviceId, fields)
      if (staff === undefined) return
      const handOut = saveServiceStaffAssignments(client, businessId, serviceId, (members) => {
        if (staff) return staff
        return lacksStaff(members, serviceId) ? toStaffChange(members, serviceId, ALL_STAFF) : {}
      })
      await (isChanged ? handOut.catch(failPartly) : handOut)
    },
    onError: (error, _, __, { client }) => readAfterServiceFailure(client, error),
  })

export const deleteServiceMutation = (businessId: string, { id, baseServiceId }: Service) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'delete-service'), id],
    mutationFn: () => servicesApi.deleteBusinessService({ businessId, id }, QUIET),
    onSuccess: (_, __, ___, { client }) => applyServiceDeleted(client, businessId, id, baseServiceId),
    onError: (error, _, __, { client }) => readAfterServiceFailure(client, error),
  })
