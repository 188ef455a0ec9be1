/** Persian letters with the joiners between them; digits and marks of the script pass as well. Its field takes `persianDigits`. */
export const PERSIAN_NAME_REGEX = /^(?:[\u0600-\u06ff ]|\u200c|\u200d)+$/

export const isPersianName = (text: string): boolean => PERSIAN_NAME_REGEX.test(text)
