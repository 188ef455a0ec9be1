/**
 * An empty table; index.ts needs just its type, for `LateTexts`.
 */
export const privacy = {}
