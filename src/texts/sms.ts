/**
 * An empty table, part of `texts` as the `sms` namespace.
 */
export const sms = {}
