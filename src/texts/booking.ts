/**
 * An empty table that index.ts registers as the `booking` namespace.
 */
export const booking = {}
