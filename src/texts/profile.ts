/**
 * An empty table, part of `texts` as the `profile` namespace.
 */
export const profile = {}
