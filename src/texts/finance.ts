/**
 * An empty table, registered at the start only if `__SALON_FINANCE__` is set.
 */
export const finance = {}
