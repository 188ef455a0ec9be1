/**
 * An empty table that index.ts registers as the `pwa` namespace.
 */
export const pwa = {}
