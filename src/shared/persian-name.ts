/** Persian letters with the joiners between them; digits and marks of the script pass as well. Its field takes `persianDigits`. */
export const PERSIAN_NAME_REGEX = /^(?:[\u0600-\u06ff ]|\u200c|\u200d)+$/

export const isPersianName = (text: string): boolean => PERSIAN_NAME_REGEX.test(text)

const FIXED_SPACES = /[\u00a0\u2000-\u200a\u202f\u205f\u3000]/g
const INVISIBLE_MARKS = /[\u00ad\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g

/** A name copied from a chat brings along what nobody sees: marks of direction, and spaces that don't break. */
export const tidyName = (text: string): string => text.replace(FIXED_SPACES, ' ').replace(INVISIBLE_MARKS, '')
