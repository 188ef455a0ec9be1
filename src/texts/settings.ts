/**
 * An empty table, part of `texts` as the `settings` namespace.
 */
export const settings = {}
