/**
 * An empty table that index.ts registers as the `appointments` namespace.
 */
export const appointments = {}
