import { randomUuid } from '@/shared/random-uuid'

const KEY = 'kavendo:gateway-trip'

/** Which trip to the gateway was this tab's own. A copy of the tab has the same one, and speaks for no later one. */
export function readOwnTrip(): string | null {
  try {
    return sessionStorage.getItem(KEY)
  } catch {
    return null
  }
}

export function beginOwnTrip(): string {
  const trip = randomUuid()
  try {
    sessionStorage.setItem(KEY, trip)
  } catch {
    // Nobody then hears of its end, and the purchase stays in doubt.
  }
  return trip
}
