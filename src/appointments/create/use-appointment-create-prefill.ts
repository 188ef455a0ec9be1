/*
 * Fills a new booking from its address: the customer, the day, a service and a follow-up. Each
 * value goes through useFirst, which waits until it is known and hands it to the draft store a
 * single time, so later renders and refetches don't undo what the user changes afterwards. The
 * hook returns which parts are still loading.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { customersApi } from '@/session/operations'
import { customerKeys } from '@/session/query-keys'
import { useBusinessQueryEnabled } from '@/session/workspace/WorkspaceContext'
import type { Customer } from '@/shared/lib/api/openapi/records/customers'
import {
  getLocalTodayDateKey,
  jalaliDate,
  LAST_JALALI_YEAR,
  toGregorianDateKey,
  toJalaliParts,
} from '@/shared/time/jalali-date'
import { startOfToday } from '@/shared/time/time-windows'
import type { AppointmentCreateParams } from '../create-paths'
import { useAppointmentDraftStore } from './appointment-draft.store'
import { toDraftService } from './services/service-cart-catalog'
import type { ServiceCart } from './services/use-appointment-service-cart'

/**
 * The result is an instant in UTC, and its date part can differ from the local day: local midnight
 * at UTC+03:30 is written as 20:30 of the day before. Make a Date of it before reading a day from
 * it, as readCreateDay does.
 */
export function parseCreateDateParam(text: string): string | undefined {
  const date = jalaliDate(text.trim())
  return date.isValid() ? date.toDate().toISOString() : undefined
}

/** The day that an address asks for; one that has passed or lies beyond the calendar becomes today. */
export function readCreateDay(text: string): string | undefined {
  const instant = parseCreateDateParam(text)
  // Unreadable text is not treated like a past day: it gives undefined, useFirst takes nothing,
  // and the draft keeps its date.
  if (!instant) return undefined
  const date = new Date(instant)
  const isBookable = date >= startOfToday() && toJalaliParts(date).year <= LAST_JALALI_YEAR
  return isBookable ? toGregorianDateKey(date) : getLocalTodayDateKey()
}

/** Takes the value once, when it is first there. */
function useFirst<Value>(value: Value | null | undefined, take: (value: Value) => void): void {
  const isTaken = useRef(false)
  // The effect runs only when the value changes, yet has to call the take of the latest render,
  // which sees the current cart.
  const takeNow = useEffectEvent(take)
  // Before the screen is painted, so that what is known already never shows as missing.
  useLayoutEffect(() => {
    // Null and undefined don't use up the one time; any other value does, even an empty text or 0.
    if (isTaken.current || value === null || value === undefined) return
    isTaken.current = true
    takeNow(value)
  }, [value])
}

function useAddressCustomer(businessId: string, id: string) {
  const cache = useQueryClient()
  return useQuery({
    queryKey: ['appointments', 'create-v2', 'customer', businessId, id],
    queryFn: async ({ signal }) => {
      const { data } = await customersApi.getBusinessCustomer({ businessId, id }, { signal })
      // A query function must not resolve to undefined, so a missing record becomes null, which
      // useFirst passes over.
      return data ?? null
    },
    enabled: useBusinessQueryEnabled({ businessId, enabled: id !== '' }),
    // A customer already in the cache stands in until the answer comes. useFirst takes this one,
    // and the fetched record then no longer changes the draft.
    placeholderData: () => cache.getQueryData<Customer>(customerKeys.detail(businessId, id)),
  })
}

/** Puts into the draft what the address has chosen ahead, each thing once, and tells what is still to come. */
export function useAppointmentCreatePrefill(businessId: string, params: AppointmentCreateParams, cart: ServiceCart) {
  const customer = useAddressCustomer(businessId, params.customerId)
  useFirst(customer.data, ({ id, name, phone, gender }) => {
    const draft = useAppointmentDraftStore.getState()
    // Whoever was picked by hand meanwhile stays.
    if (!draft.customer) draft.setCustomer({ id, name: name.trim() || phone || '', phone: phone ?? '', gender })
  })
  useFirst(readCreateDay(params.date), useAppointmentDraftStore.getState().setSelectedDate)

  const add = (id: string, isFollowUp: boolean) => {
    // Read at the time of the call, so the second add sees what the first has put in: the same id
    // in both params is added once.
    const { services, addService, setPersonnelId } = useAppointmentDraftStore.getState()
    const service = cart.resolveCatalogServiceById(id)
    if (!service || services.some((one) => one.id === id)) return
    addService({ ...toDraftService(service, cart.serviceCartCatalog), ...(isFollowUp && { isMaintenance: true }) })
    setPersonnelId('')
  }
  // Null until the catalogue lists the service, which makes useFirst wait for the catalogue.
  const whenListed = (id: string) => (id && cart.resolveCatalogServiceById(id) ? id : null)
  useFirst(whenListed(params.prefillServiceId), (id) => add(id, false))
  useFirst(whenListed(params.maintenanceServiceId), (id) => add(id, true))

  const hasService = Boolean(params.prefillServiceId || params.maintenanceServiceId)
  // isLoading stays false for a disabled query, so an address without a customer holds nothing up;
  // isPending would be true there.
  return { customer: customer.isLoading, service: hasService && cart.servicesQuery.isPending }
}
