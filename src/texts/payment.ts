/**
 * An empty table; index.ts imports its type alone, for `LateTexts`.
 */
export const payment = {}
