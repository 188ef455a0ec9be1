/**
 * An empty table that index.ts registers as the `notificationSettings` namespace.
 */
export const notificationSettings = {}
