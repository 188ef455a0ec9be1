/**
 * An empty table, part of `texts` as the `schedule` namespace.
 */
export const schedule = {}
