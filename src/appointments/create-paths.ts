import type { MaintenanceSuggestion } from '@/shared/lib/api/openapi/records/services'

const CREATE_PATH = '/appointments/create'
const MAINTENANCE_STEP = 3

/** What an address may choose ahead for a new visit. */
export interface AppointmentCreateParams {
  customerId: string
  /** An instant, or a plain "YYYY-MM-DD" for that local day. */
  date: string
  /** A follow-up for the cart, and the service that it follows. */
  maintenanceServiceId: string
  parentServiceId: string
  prefillServiceId: string
  locationId: string
  step: number | null
}

type GivenParams = { [Field in keyof AppointmentCreateParams]?: AppointmentCreateParams[Field] | null }

/** The query's keys in the order in which addresses carry them. */
const TEXT_KEYS = [
  ['customer', 'customerId'],
  ['date', 'date'],
  ['maintenanceServiceId', 'maintenanceServiceId'],
  ['parentServiceId', 'parentServiceId'],
  ['prefillServiceId', 'prefillServiceId'],
  ['locationId', 'locationId'],
] as const

export function buildAppointmentCreatePath(params: GivenParams = {}): string {
  const query = new URLSearchParams()
  for (const [key, field] of TEXT_KEYS) {
    const value = params[field]?.trim()
    if (value) query.set(key, value)
  }
  if (params.step != null) query.set('step', String(params.step))
  return query.toString() ? `${CREATE_PATH}?${query}` : CREATE_PATH
}

export function parseAppointmentCreateParams(query: URLSearchParams): AppointmentCreateParams {
  const read = (key: string) => query.get(key)?.trim() ?? ''
  const step = Number(read('step') || Number.NaN)
  return {
    customerId: read('customer'),
    date: read('date'),
    maintenanceServiceId: read('maintenanceServiceId'),
    parentServiceId: read('parentServiceId'),
    prefillServiceId: read('prefillServiceId'),
    locationId: read('locationId'),
    step: step >= 1 && step <= 4 ? step : null,
  }
}

export function buildMaintenanceCreatePath({ step = MAINTENANCE_STEP, ...params }: GivenParams): string {
  return buildAppointmentCreatePath({ ...params, step })
}

/** Old links named the services otherwise. */
export function buildLegacyMaintenanceCreatePath(query: URLSearchParams): string {
  const read = (...keys: string[]) => keys.map((key) => query.get(key)?.trim()).find(Boolean)
  return buildMaintenanceCreatePath({
    customerId: read('customerId', 'customer'),
    parentServiceId: read('maintainedServiceId', 'parentServiceId'),
    maintenanceServiceId: read('maintenanceServiceId'),
    date: read('date'),
  })
}

type BookableSuggestion = Pick<MaintenanceSuggestion, 'serviceId' | 'baseServiceId' | 'prefill'>

export function buildMaintenanceSuggestionBookingPath(
  { serviceId, baseServiceId, prefill }: BookableSuggestion,
  customerId: string,
): string {
  return buildMaintenanceCreatePath({
    customerId: prefill ? prefill.customerId : customerId,
    parentServiceId: baseServiceId,
    maintenanceServiceId: prefill ? prefill.serviceIds[0] : serviceId,
  })
}

/** Where a first service is defined, and back to the booking in progress. */
export const buildServiceCreateReturnPath = (returnPath: string): string =>
  `/services/create?${new URLSearchParams({ returnTo: returnPath })}`
