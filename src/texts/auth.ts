/**
 * An empty table, reached in i18next under the `auth` namespace.
 */
export const auth = {}
