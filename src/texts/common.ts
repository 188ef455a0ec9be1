/**
 * An empty table that index.ts registers as the `common` namespace.
 */
export const common = {}
