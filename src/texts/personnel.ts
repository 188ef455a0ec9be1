/**
 * An empty table that index.ts registers as the `personnel` namespace.
 */
export const personnel = {}
