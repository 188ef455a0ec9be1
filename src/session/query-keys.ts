import type { QueryKey } from '@tanstack/react-query'
import { type AppointmentListParams, normalizeAppointmentListParams, type TimeWindow } from '@/shared/time/time-windows'

type Id = string | null | undefined

// The keys under which the service's answers are kept. Marking or removing a key reaches every key that begins with it.
// Whoever has to know what a key was built of asks a function that stands here, beside what built it.

export const approvalsQueryKeys = {
  all: ['appointment-approvals'] as const,
  pending: (businessId: string) => ['appointment-approvals', 'pending', businessId] as const,
}

type AppointmentListQuestion = Omit<AppointmentListParams, 'businessId'> & { businessId: string }

function toListParts({ businessId, ...params }: AppointmentListQuestion) {
  const { page, limit, customerId, from, to } = normalizeAppointmentListParams({ businessId, ...params })
  return [businessId, page ?? null, limit ?? null, customerId ?? null, from ?? null, to ?? null] as const
}

/** What a list of visits was asked for: a page, a whole span of days, or the unresolved ones. */
export function readAppointmentListKey([, , ...parts]: QueryKey) {
  const [businessId, page, , customerId, from, to] = parts
  return { businessId, page, customerId, from, to }
}

export const appointmentsQueryKeys = {
  all: ['appointments'] as const,
  list: (question: AppointmentListQuestion) => ['appointments', 'list', ...toListParts(question)] as const,
  /** All pages of a span of days as one list. */
  whole: (businessId: string, days: TimeWindow) =>
    ['appointments', 'whole', ...toListParts({ businessId, ...days })] as const,
}

/**
 * Past visits without an outcome. They stand apart from the other visits, which are read anew whenever the device comes
 * back online: three months of a busy salon are too long for that.
 */
export const UNRESOLVED_APPOINTMENTS_QUERY_KEY = ['appointments-unresolved'] as const

export const unresolvedAppointmentsKey = (businessId: string, days: TimeWindow) =>
  [...UNRESOLVED_APPOINTMENTS_QUERY_KEY, 'list', ...toListParts({ businessId, ...days })] as const

export const isUnresolvedAppointmentsKey = ([first]: QueryKey): boolean =>
  first === UNRESOLVED_APPOINTMENTS_QUERY_KEY[0]

export const appointmentDetailQueryKeys = {
  all: ['appointment-detail'] as const,
  byId: (businessId: string, appointmentId: Id) =>
    ['appointment-detail', ...(appointmentId ? [businessId, appointmentId] : ['none', 'none'])] as const,
}

export const customerKeys = {
  all: ['customer'] as const,
  detail: (businessId: string, customerId: string) => ['customer', businessId, customerId] as const,
}

/** All that is known of a business's ratings, complaints and survey. */
export const feedbackKey = (businessId: string) => ['feedback', businessId] as const

/** Every page of the customers whose follow-up has fallen due. */
export const maintenanceDueKey = (businessId: string) =>
  ['business', 'services', 'maintenance-due', businessId] as const

export interface SlotsPanelKeyParams {
  businessId: string
  date: string | null | undefined
  serviceIds: readonly string[]
  locationId?: Id
  personnelId?: Id
  excludeAppointmentId?: Id
}

export const availableSlotsQueryKeys = {
  all: ['appointment-available-slots'] as const,
  panel: (params: SlotsPanelKeyParams) =>
    [
      'appointment-available-slots',
      'panel',
      params.businessId,
      params.date,
      params.serviceIds,
      params.locationId,
      params.personnelId,
      params.excludeAppointmentId,
    ] as const,
}

export const assignableStaffQueryKeys = {
  all: ['appointments', 'assignable-staff'] as const,
  byCart: (businessId: string, serviceIds: readonly string[], locationId?: Id) =>
    ['appointments', 'assignable-staff', businessId, [...serviceIds].sort().join(','), locationId ?? ''] as const,
}

export const BUSINESSES_QUERY_KEY = ['workspace', 'businesses'] as const
export const BUSINESS_PERMISSIONS_QUERY_KEY = ['business-permissions'] as const

export const businessSettingsQueryKeys = {
  byBusiness: (businessId: string) => ['business-settings', businessId] as const,
}

export const archivePrecheckQueryKeys = {
  byBusiness: (businessId: string) => ['business-archive-precheck', businessId] as const,
}

export interface ServicesListFilter {
  locationId?: Id
  includeMaintenances?: boolean
}

export const servicesQueryKeys = {
  all: ['business', 'services', 'list'] as const,
  byBusiness: (businessId: string, { locationId, includeMaintenances }: ServicesListFilter = {}) =>
    [
      ...servicesQueryKeys.all,
      businessId,
      locationId?.trim() || 'all',
      includeMaintenances ? 'with-maintenance' : 'no-maintenance',
    ] as const,
  /** Whether the list under the key holds follow-ups as well. */
  includesMaintenances: (queryKey: QueryKey): boolean => queryKey.includes('with-maintenance'),
}

export const bookingSettingsQueryKeys = {
  all: (businessId: string) => ['business', businessId, 'booking'] as const,
  detail: (businessId: string) => [...bookingSettingsQueryKeys.all(businessId), 'settings'] as const,
}

export const smsQueryKeys = {
  all: ['sms'] as const,
  business: (businessId: string) => ['sms', businessId] as const,
  balance: (businessId: string) => ['sms', businessId, 'balance'] as const,
  packages: (businessId: string) => ['sms', businessId, 'packages'] as const,
  pending: (businessId: string) => ['sms', businessId, 'pending'] as const,
  usage: (businessId: string) => ['sms', businessId, 'usage'] as const,
  summary: (businessId: string) => ['sms', businessId, 'summary'] as const,
}

export const walletQueryKeys = {
  business: (businessId: string) => ['wallet', businessId] as const,
  balance: (businessId: string) => ['wallet', businessId, 'balance'] as const,
  ledger: (businessId: string, params: object = {}) => ['wallet', businessId, 'ledger', params] as const,
  invoices: (businessId: string, params: object = {}) => ['wallet', businessId, 'invoices', params] as const,
  invoice: (businessId: string, invoiceId: Id) => ['wallet', businessId, 'invoice', invoiceId] as const,
}

export const checkoutQueryKeys = {
  quotes: ['checkout-quote'] as const,
  quote: (businessId: string, productType: string, productId: string, useWallet: boolean) =>
    [...checkoutQueryKeys.quotes, businessId, productType, productId, useWallet] as const,
  purchase: (userId: string, businessId: string) => ['checkout-purchase', userId, businessId] as const,
  product: (businessId: string, product: object) => ['checkout-product', businessId, product] as const,
}

export const reportQueryKeys = {
  business: (businessId: string) => ['reports', businessId] as const,
  report: (businessId: string, name: string, parameters: string) => ['reports', businessId, name, parameters] as const,
}

export const PROFILE_QUERY_KEY = ['auth', 'profile'] as const

export const smsEventsQueryKeys = {
  byBusiness: (businessId: string) => ['business-sms-events', businessId] as const,
}

export const referralQueryKeys = {
  all: ['referral'] as const,
  me: () => ['referral', 'me'] as const,
  history: (page: number, limit: number) => ['referral', 'history', page, limit] as const,
  preview: (code: string) => ['referral', 'preview', code] as const,
}

export const ticketsQueryKeys = {
  all: ['tickets'] as const,
  list: () => ['tickets', 'list'] as const,
  detail: (id: Id) => ['tickets', 'detail', id] as const,
}

/** What belongs to the signed-in user, whichever business is open. */
export const SESSION_QUERY_KEYS = [['auth'], BUSINESSES_QUERY_KEY, ticketsQueryKeys.all, referralQueryKeys.all] as const

/** What each write makes stale. */
export const queryInvalidationSets = {
  checkout: {
    afterFulfillment: (businessId: string) => [walletQueryKeys.business(businessId), smsQueryKeys.business(businessId)],
  },
  appointments: {
    afterWrite: (businessId: string) => [
      approvalsQueryKeys.all,
      availableSlotsQueryKeys.all,
      reportQueryKeys.business(businessId),
      // The customer is told of it, which may cost a credit.
      smsQueryKeys.business(businessId),
    ],
    /** Whatever holds a visit, and with it the name of its customer. */
    holders: [appointmentsQueryKeys.all, UNRESOLVED_APPOINTMENTS_QUERY_KEY, appointmentDetailQueryKeys.all],
  },
  customers: {
    listPrefix: (businessId: string) => ['business', businessId, 'customers'] as const,
  },
  businessSettings: {
    afterUpdate: (businessId: string) => [bookingSettingsQueryKeys.detail(businessId)],
  },
  workspace: {
    afterArchive: (businessId: string) => [
      businessSettingsQueryKeys.byBusiness(businessId),
      appointmentsQueryKeys.all,
      bookingSettingsQueryKeys.detail(businessId),
    ],
  },
}
