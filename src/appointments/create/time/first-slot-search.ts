import { type DaySlots, isAhead } from '@/appointments/free-times/slots'
import { addDays } from '@/appointments/visit/salon-days'
import { startOfToday } from '@/shared/time/time-windows'

/** Today and the days after it. */
export const FIRST_SLOT_SEARCH_DAYS = 21

interface FirstSlot {
  day: Date
  startTime: string
}

/** Asks for one day after the other until one has a free time ahead; fails when a day can't be read. */
export async function findFirstAvailableSlot(loadDay: (day: Date) => Promise<DaySlots>): Promise<FirstSlot | null> {
  const today = startOfToday()
  for (let offset = 0; offset < FIRST_SLOT_SEARCH_DAYS; offset += 1) {
    const day = addDays(today, offset)
    const { slots } = await loadDay(day)
    const slot = slots.find(({ isAvailable, startTime }) => isAvailable && isAhead(startTime))
    if (slot) return { day, startTime: slot.startTime }
  }
  return null
}
