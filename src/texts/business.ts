/**
 * An empty table, part of `texts` as the `business` namespace.
 */
export const business = {}
