/**
 * An empty table; index.ts takes only its type, for `LateTexts`.
 */
export const blockedTimes = {}
