import { useEffect } from 'react'
import { useWorkspaceStore } from '@/session/workspace.store'

// Through these a page tells the tours what it shows and whether that has loaded.

interface PageSignal {
  businessId: string
  isReady: boolean
}

export interface AppointmentStatusTourSignal extends PageSignal {
  isAutoCompleted: boolean
  statusGroup: 'pending_approval' | 'scheduled' | 'confirmed' | 'other'
  visitStarted: boolean
  hasConfirm: boolean
  hasReject: boolean
  hasCancel: boolean
  hasComplete: boolean
  hasNoShow: boolean
  hasReschedule: boolean
}

export interface CustomerProfileTourSignal extends PageSignal {
  canBook: boolean
  canEditVip: boolean
}

export interface FollowUpDueTourSignal extends PageSignal {
  showFilters: boolean
}

export interface PendingConfirmationsTourSignal extends PageSignal {
  hasPending: boolean
}

export interface BookAppointmentTourSignal extends PageSignal {
  hasMultiplePersonnel: boolean
}

export interface ScheduleTourSignal {
  businessId: string
  isTeam: boolean
  showTimeOff: boolean
  canSave: boolean
}

export interface ServicesTourSignal extends PageSignal {
  hasPersonnel: boolean
}

export interface CustomersListTourSignal {
  businessId: string
  /** Null while loading. */
  totalItems: number | null
  isLoading: boolean
  hasError: boolean
  hasActiveSearch: boolean
}

export type TourSurfaceId =
  | 'business-profile'
  | 'website-booking'
  | 'website-publish'
  | 'website-appearance'
  | 'reports'
  | 'personnel'
  | 'wallet'
  | 'services'
  | 'sms'
  | 'schedule'
  | 'notifications'

interface TourSurface extends PageSignal {
  surfaceId: TourSurfaceId
}

export interface TourSignals {
  appointmentStatus: AppointmentStatusTourSignal
  customerProfile: CustomerProfileTourSignal
  followUpDue: FollowUpDueTourSignal
  pendingConfirmations: PendingConfirmationsTourSignal
  bookAppointment: BookAppointmentTourSignal
  schedule: ScheduleTourSignal
  services: ServicesTourSignal
  appointmentsSchedule: PageSignal
  dashboard: PageSignal
  customersList: CustomersListTourSignal
  surface: TourSurface
}

export type TourSignalValues = { [Name in keyof TourSignals]: TourSignals[Name] | null }

let values: TourSignalValues = {
  appointmentStatus: null,
  customerProfile: null,
  followUpDue: null,
  pendingConfirmations: null,
  bookAppointment: null,
  schedule: null,
  services: null,
  appointmentsSchedule: null,
  dashboard: null,
  customersList: null,
  surface: null,
}
const listeners = new Set<() => void>()

function isSame(a: object | null, b: object | null): boolean {
  if (!a || !b) return a === b
  const entries = Object.entries(a)
  return entries.length === Object.keys(b).length && entries.every(([key, value]) => Reflect.get(b, key) === value)
}

function signalSetter<Name extends keyof TourSignals>(name: Name) {
  return (value: TourSignals[Name] | null): void => {
    if (isSame(values[name], value)) return
    values = { ...values, [name]: value }
    for (const listener of listeners) listener()
  }
}

/** All signals in one object, which is a new one after every change. */
export const getTourSignals = (): TourSignalValues => values

export function subscribeTourSignals(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

export const setAppointmentStatusTourSignal = signalSetter('appointmentStatus')
export const setCustomerProfileTourSignal = signalSetter('customerProfile')
export const setFollowUpDueTourSignal = signalSetter('followUpDue')
export const setPendingConfirmationsTourSignal = signalSetter('pendingConfirmations')
export const setBookAppointmentTourSignal = signalSetter('bookAppointment')
export const setScheduleTourSignal = signalSetter('schedule')
export const setServicesTourSignal = signalSetter('services')
export const setAppointmentsScheduleTourSignal = signalSetter('appointmentsSchedule')
export const setDashboardTourSignal = signalSetter('dashboard')
export const setCustomersListTourSignal = signalSetter('customersList')
const setTourSurfaceSignal = signalSetter('surface')

/** Publishes a page's signal while the page is mounted; null as long as the page has nothing that a tour could show. */
export function useTourSignal<Signal>(setSignal: (value: Signal | null) => void, value: Signal | null): void {
  // The setter ignores what says the same, so this may run after every render.
  useEffect(() => setSignal(value))
  useEffect(() => () => setSignal(null), [setSignal])
}

/** For settings pages and the like: says which page is mounted and whether its content is there. */
export function useTourSurface(surfaceId: TourSurfaceId, isReady: boolean): void {
  const businessId = useWorkspaceStore((store) => store.currentBusinessId)
  useEffect(() => {
    if (!businessId) return
    setTourSurfaceSignal({ surfaceId, businessId, isReady })
    return () => {
      const { surface } = values
      // The next page may have published before this one is cleaned up.
      if (surface?.surfaceId === surfaceId && surface.businessId === businessId) setTourSurfaceSignal(null)
    }
  }, [surfaceId, businessId, isReady])
}
