/**
 * An empty table, part of `texts` as the `customers` namespace.
 */
export const customers = {}
