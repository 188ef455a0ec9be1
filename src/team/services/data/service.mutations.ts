import { mutationOptions, type QueryClient, useIsMutating, useMutation } from '@tanstack/react-query'
import { QUIET } from '@/session/error-toasts'
import { servicesApi } from '@/session/operations'
import { servicesQueryKeys } from '@/session/query-keys'
import { fetchBusinessServices } from '@/session/shared-queries'
import { sendOnce } from '@/session/writes/send-once'
import { applyWrite, readAfterFailure } from '@/session/writes/write-effects'
import { businessWriteKey } from '@/session/writes/write-key'
import { getApiErrorCode } from '@/shared/api-error-classifiers'
import type { Service, ServiceFields } from '@/shared/lib/api/openapi/records/services'
import { fetchServiceDetail } from './service.query'
import {
  applyServiceCreated,
  applyServiceDeleted,
  applyServiceUpdated,
  STALE_AFTER_SERVICE_WRITE,
} from './service-cache'
import { type StaffSelection, saveServiceStaffAssignments } from './staff-assignments'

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

export interface ServiceSave {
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

function createService(cache: QueryClient, businessId: string, service: NewService, fields: ServiceFields) {
  const { name, catalogItemId, baseServiceId } = service
  const filter = { includeMaintenances: Boolean(baseServiceId) }
  return sendOnce({
    subject: ['createService', businessId, name, baseServiceId],
    send: async (): Promise<StoredService> => {
      const filled = pickFields(fields, (value) => value !== '' && value !== null)
      const { data: record } = await (catalogItemId
        ? servicesApi.createBusinessServiceFromCatalog({ businessId }, { catalogItemId, price: fields.price }, QUIET)
        : servicesApi.createBusinessService({ businessId }, { ...filled, baseServiceId }, QUIET))
      if (!record?.id) throw new Error('Service id is required')
      return { id: record.id, record, holds: catalogItemId ? { ...fields, duration: record.duration } : fields }
    },
    lookUp: async ({ signal, ...quiet }) =>
      (await fetchBusinessServices(businessId, filter, signal, quiet))
        .filter((record) => record.name.trim() === name && (record.baseServiceId || undefined) === baseServiceId)
        .map(toStored),
    known: cache.getQueryData<Service[]>(servicesQueryKeys.byBusiness(businessId, filter)),
  })
}

/** Done once the change is accepted; reading it back only makes the cache exact. */
async function updateService(cache: QueryClient, businessId: string, service: Service, changes: ServiceFields) {
  await servicesApi.updateBusinessService({ businessId, id: service.id }, changes, QUIET)
  const keepsCategory = changes.categoryId === undefined || changes.categoryId === service.category?.id
  const expected = { ...service, ...changes, category: keepsCategory ? service.category : null }
  const record = await fetchServiceDetail(businessId, service.id).catch(() => expected)
  applyServiceUpdated(cache, businessId, record)
  return record
}

async function sendMissingFields(cache: QueryClient, businessId: string, stored: StoredService, save: ServiceSave) {
  const changes = pickFields(save.fields, (value, name) => value !== Reflect.get(stored.holds, name))
  if (Object.keys(changes).length === 0) return
  // Until the answer has come, nobody knows whether these hold the old values or the new.
  save.onStored({ ...stored, holds: pickFields(stored.holds, (_, name) => !(name in changes)) })
  const record = await updateService(cache, businessId, stored.record, changes)
  save.onStored({ ...stored, record, holds: save.fields })
}

function failPartly(cause: unknown): never {
  throw new PartlySavedError('The service is stored, but not all that belongs to it', { cause })
}

/** Stores a service, new or changed, and hands it to its staff. */
export const saveServiceMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'save-service'),
    retry: false,
    mutationFn: async (save: ServiceSave, { client }) => {
      const { target, fields, staff } = save
      const stored = 'id' in target ? target : await createService(client, businessId, target, fields)
      if (stored === target) await sendMissingFields(client, businessId, stored, save)
      else {
        save.onStored(stored)
        applyServiceCreated(client, businessId, stored.record)
        await sendMissingFields(client, businessId, stored, save).catch(failPartly)
      }
      if (staff) await saveServiceStaffAssignments(client, businessId, stored.id, staff).catch(failPartly)
    },
    onError: (error, _, __, { client }) => {
      // The list that offered the item didn't know it yet.
      if (isAlreadyAddedError(error)) applyWrite(client, { staleKeys: [servicesQueryKeys.all] })
      readAfterFailure(client, error instanceof PartlySavedError ? error.cause : error, STALE_AFTER_SERVICE_WRITE)
    },
  })

export const updateServiceMutation = (businessId: string, serviceId: string) =>
  mutationOptions({
    mutationKey: [...businessWriteKey(businessId, 'update-service'), serviceId],
    retry: false,
    mutationFn: ({ service, changes }: { service: Service; changes: ServiceFields }, { client }) =>
      updateService(client, businessId, service, changes),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_SERVICE_WRITE),
  })

export function useUpdateService(businessId: string, serviceId: string) {
  const options = updateServiceMutation(businessId, serviceId)
  // Asked of the cache: whatever sent the change may have been paged away and back meanwhile.
  return { update: useMutation(options), isUpdating: useIsMutating({ mutationKey: options.mutationKey }) > 0 }
}

export const deleteServiceMutation = (businessId: string) =>
  mutationOptions({
    mutationKey: businessWriteKey(businessId, 'delete-service'),
    mutationFn: ({ id }: Service) => servicesApi.deleteBusinessService({ businessId, id }, QUIET),
    onSuccess: (_, { id, baseServiceId }, __, { client }) => applyServiceDeleted(client, businessId, id, baseServiceId),
    onError: (error, _, __, { client }) => readAfterFailure(client, error, STALE_AFTER_SERVICE_WRITE),
  })

export const useDeleteService = (businessId: string) => useMutation(deleteServiceMutation(businessId))
