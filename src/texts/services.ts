/**
 * An empty table that index.ts registers as the `services` namespace.
 */
export const services = {}
