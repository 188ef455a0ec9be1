// Tehran has kept +03:30 all year round since 2022, so a day is a sum and no library is needed.
export const TEHRAN_OFFSET_MS = 3.5 * 3_600_000
export const MINUTE_MS = 60_000
export const HOUR_MS = 3_600_000
export const DAY_MS = 86_400_000

/** The salon's one clock. It runs on from the moment it was last set to. */
export class Clock {
  private ahead = 0

  constructor(now: number) {
    this.set(now)
  }

  set(now: number): void {
    this.ahead = now - Date.now()
  }

  now(): number {
    return Date.now() + this.ahead
  }

  iso(): string {
    return toIso(this.now())
  }
}

export const toIso = (moment: number): string => new Date(moment).toISOString()

/** The midnight that began the moment's day in Tehran. */
export function startOfTehranDay(moment: number): number {
  return moment - ((((moment + TEHRAN_OFFSET_MS) % DAY_MS) + DAY_MS) % DAY_MS)
}

/** Minutes since midnight in Tehran. */
export function tehranMinutes(moment: number): number {
  return Math.floor((moment - startOfTehranDay(moment)) / MINUTE_MS)
}

/** Place of the moment's day in the salon's week: 0 is Saturday, 6 is Friday. */
export function tehranWeekday(moment: number): number {
  return (new Date(moment + TEHRAN_OFFSET_MS).getUTCDay() + 1) % 7
}

/** A time of day as the service keeps it: that hour in Tehran on 1 January 1970. */
export const timeOfDay = (hours: number, minutes = 0): string =>
  toIso((hours * 60 + minutes) * MINUTE_MS - TEHRAN_OFFSET_MS)

/** The span of a block of whole days, counted from the moment's day. Such days are written in UTC. */
export function wholeDays(moment: number, first: number, last = first): { startsAt: string; endsAt: string } {
  const midnight = startOfTehranDay(moment) + TEHRAN_OFFSET_MS
  return { startsAt: toIso(midnight + first * DAY_MS), endsAt: toIso(midnight + (last + 1) * DAY_MS - 1) }
}
