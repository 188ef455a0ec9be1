/**
 * An empty table that index.ts registers as the `dashboard` namespace.
 */
export const dashboard = {}
