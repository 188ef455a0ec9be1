/**
 * An empty table, part of `texts` as the `notifications` namespace.
 */
export const notifications = {}
