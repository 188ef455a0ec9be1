/**
 * An empty table, part of `texts` as the `feedback` namespace.
 */
export const feedback = {}
