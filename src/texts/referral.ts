/**
 * An empty table, part of `texts` as the `referral` namespace.
 */
export const referral = {}
