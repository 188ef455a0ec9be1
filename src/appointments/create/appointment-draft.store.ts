import { create } from 'zustand'
import { isNonBlankText } from '@/session/query-helpers'
import { formatPersianDate, getLocalTodayDateKey, jalaliDate } from '@/shared/time/jalali-date'

export const MAX_DRAFT_SERVICES = 20

export interface DraftCustomer {
  id: string
  name: string
  phone: string
  /** Only chooses the portrait. */
  gender?: string | null
}

export interface DraftService {
  id: string
  name: string
  /** Rials. */
  price?: number | null
  /** Minutes. */
  duration?: number | null
  isMaintenance?: boolean
  parentServiceName?: string | null
  baseServiceId?: string | null
}

export type PersonnelMode = 'any' | 'specific'

export interface AppointmentDraft {
  customer: DraftCustomer | null
  services: DraftService[]
  personnelMode: PersonnelMode
  /** Whom the user has picked; empty while any free member will do. */
  personnelId: string
  /** "YYYY-MM-DD" */
  selectedDate: string
  /** As the service sent it. */
  selectedSlotStartAt: string | null
  notes: string
}

interface AppointmentDraftStore extends AppointmentDraft {
  setCustomer: (customer: DraftCustomer | null) => void
  setServices: (services: DraftService[]) => void
  /** Says whether there was room for it. */
  addService: (service: DraftService) => boolean
  removeService: (id: string) => void
  setPersonnelMode: (mode: PersonnelMode) => void
  setPersonnelId: (id: string) => void
  setPersonnelAssignment: (mode: PersonnelMode, id: string) => void
  setSelectedDate: (day: string) => void
  setSelectedSlotStartAt: (startAt: string | null) => void
  setScheduleSelection: (day: string, startAt: string | null) => void
  setNotes: (notes: string) => void
  reset: () => void
}

const ANYONE = { personnelMode: 'any', personnelId: '' } as const
const NO_SLOT = { selectedSlotStartAt: null }

const createDraft = (): AppointmentDraft => ({
  customer: null,
  services: [],
  ...ANYONE,
  selectedDate: getLocalTodayDateKey(),
  ...NO_SLOT,
  notes: '',
})

const isSameCustomer = (a: DraftCustomer | null, b: DraftCustomer | null): boolean =>
  a?.id === b?.id && a?.name === b?.name && a?.phone === b?.phone

const changes = (draft: AppointmentDraft, patch: Partial<AppointmentDraft>): boolean =>
  Object.entries(patch).some(([field, value]) => !Object.is(Reflect.get(draft, field), value))

/** A time is free for one cart, member and day: whatever changes one of them drops it. */
function toCart(services: DraftService[]): Partial<AppointmentDraft> {
  return { services, ...NO_SLOT, ...(services.length === 0 && ANYONE) }
}

/** The visit being booked. It outlives the screens on which it is put together. */
export const useAppointmentDraftStore = create<AppointmentDraftStore>((set, get) => {
  /** Screens that read the draft are drawn again only when something in it is new. */
  const change = (patch: Partial<AppointmentDraft>) => set((draft) => (changes(draft, patch) ? patch : draft))
  const assign = (personnelMode: PersonnelMode, id: string) => {
    const assignment = { personnelMode, personnelId: personnelMode === 'any' ? '' : id }
    if (changes(get(), assignment)) set({ ...assignment, ...NO_SLOT })
  }
  return {
    ...createDraft(),
    setCustomer: (customer) => {
      if (!isSameCustomer(get().customer, customer)) set({ customer })
    },
    setServices: (services) => {
      const distinct = services.filter(({ id }, index) => services.findIndex((other) => other.id === id) === index)
      set(toCart(distinct.slice(0, MAX_DRAFT_SERVICES)))
    },
    addService: (service) => {
      const { services } = get()
      const fits = canAddService(services.length) && services.every(({ id }) => id !== service.id)
      if (fits) set(toCart([...services, service]))
      return fits
    },
    removeService: (id) => {
      const { services } = get()
      const rest = services.filter((service) => service.id !== id)
      if (rest.length < services.length) set(toCart(rest))
    },
    setPersonnelMode: (mode) => assign(mode, get().personnelId),
    setPersonnelId: (id) => assign(isNonBlankText(id) ? 'specific' : 'any', id),
    setPersonnelAssignment: assign,
    setSelectedDate: (selectedDate) => {
      if (selectedDate !== get().selectedDate) set({ selectedDate, ...NO_SLOT })
    },
    setSelectedSlotStartAt: (selectedSlotStartAt) => change({ selectedSlotStartAt }),
    setScheduleSelection: (selectedDate, selectedSlotStartAt) => change({ selectedDate, selectedSlotStartAt }),
    setNotes: (notes) => change({ notes }),
    reset: () => set(createDraft()),
  }
})

export const canAddService = (count: number, limit = MAX_DRAFT_SERVICES): boolean => count < limit

export function sumServiceTotals(services: readonly Pick<DraftService, 'price' | 'duration'>[]) {
  const sum = (read: (service: Pick<DraftService, 'price' | 'duration'>) => number | null | undefined) =>
    services.reduce((total, service) => total + (read(service) || 0), 0)
  return { totalPrice: sum(({ price }) => price), totalDurationMinutes: sum(({ duration }) => duration) }
}

/** Absent when the service is to pick a member. */
export function resolveDraftPersonnelId(
  draft: Pick<AppointmentDraft, 'personnelMode' | 'personnelId'>,
): string | undefined {
  return draft.personnelMode === 'specific' ? draft.personnelId.trim() || undefined : undefined
}

export type AppointmentDraftReadiness = Omit<AppointmentDraft, 'notes'> & { isPersonnelSelectionRequired: boolean }

/** Whether everything is chosen that a booking needs. */
export function isAppointmentDraftReady(draft: AppointmentDraftReadiness): boolean {
  const isMemberMissing =
    draft.isPersonnelSelectionRequired && draft.personnelMode === 'specific' && !isNonBlankText(draft.personnelId)
  return (
    isNonBlankText(draft.customer?.id) &&
    draft.services.length > 0 &&
    isNonBlankText(draft.selectedDate) &&
    isNonBlankText(draft.selectedSlotStartAt) &&
    !isMemberMissing
  )
}

/** Day and time at which the visit ends, for display. */
export function formatAppointmentEndTime(startAt: string | null | undefined, minutes: number): string | null {
  if (!isNonBlankText(startAt) || minutes <= 0) return null
  const end = jalaliDate(startAt).add(minutes, 'minute')
  return formatPersianDate(end, 'dddd D MMMM YYYY، HH:mm') || null
}
