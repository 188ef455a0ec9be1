export const MINUTE_MS = 60_000
export const HOUR_MS = 3_600_000
export const DAY_MS = 86_400_000
/** The salon's clock; it keeps no daylight saving time. */
export const TEHRAN_OFFSET_MS = 3.5 * HOUR_MS
