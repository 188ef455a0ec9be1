/**
 * An empty table that index.ts registers as the `reports` namespace.
 */
export const reports = {}
