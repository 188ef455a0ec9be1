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

export interface AppointmentDraft {
  customer: DraftCustomer | null
  services: DraftService[]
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
  setPersonnelId: (id: string) => void
  setSelectedDate: (day: string) => void
  setSelectedSlotStartAt: (startAt: string | null) => void
  setScheduleSelection: (day: string, startAt: string | null) => void
  setNotes: (notes: string) => void
  reset: () => void
}

const NO_SLOT = { selectedSlotStartAt: null }

const createDraft = (): AppointmentDraft => ({
  customer: null,
  services: [],
  personnelId: '',
  selectedDate: getLocalTodayDateKey(),
  ...NO_SLOT,
  notes: '',
})

const isSameCustomer = (a: DraftCustomer | null, b: DraftCustomer | null): boolean =>
  a?.id === b?.id && a?.name === b?.name && a?.phone === b?.phone

const changes = (draft: AppointmentDraft, patch: Partial<AppointmentDraft>): boolean =>
  Object.entries(patch).some(([field, value]) => !Object.is(Reflect.get(draft, field), value))

/**
 * A time is free for one cart, member and day: whatever changes one of them drops it. The member stays, also while the
 * cart is empty: that is how one service is exchanged for another.
 */
const toCart = (services: DraftService[]): Partial<AppointmentDraft> => ({ services, ...NO_SLOT })

/** The visit being booked. It outlives the screens on which it is put together. */
export const useAppointmentDraftStore = create<AppointmentDraftStore>((set, get) => {
  /** Screens that read the draft are drawn again only when something in it is new. */
  const change = (patch: Partial<AppointmentDraft>) => set((draft) => (changes(draft, patch) ? patch : draft))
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
    setPersonnelId: (personnelId) => {
      if (personnelId !== get().personnelId) set({ personnelId, ...NO_SLOT })
    },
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

/** Whether everything is chosen that a booking needs. */
export const isAppointmentDraftReady = (draft: AppointmentDraft): boolean =>
  isNonBlankText(draft.customer?.id) &&
  draft.services.length > 0 &&
  isNonBlankText(draft.selectedDate) &&
  isNonBlankText(draft.selectedSlotStartAt)

/** Day and time at which the visit ends, for display. */
export function formatAppointmentEndTime(startAt: string | null | undefined, minutes: number): string | null {
  if (!isNonBlankText(startAt) || minutes <= 0) return null
  const end = jalaliDate(startAt).add(minutes, 'minute')
  return formatPersianDate(end, 'dddd D MMMM YYYY، HH:mm') || null
}
