/**
 * An empty table that index.ts registers as the `signup` namespace.
 */
export const signup = {}
