// A birth date is a day, not a moment: on the wire it stands as that day's midnight in UTC, so no time zone moves it.

/** The wire form of the value's local calendar day; the empty text when the value can't be read. */
export function toBirthDateIso(value: Date | string): string {
  const date = new Date(value)
  if (Number.isNaN(date.getTime())) return ''
  return new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate())).toISOString()
}

/** Local midnight of the stored day, for pickers and date texts; the empty text when it can't be read. */
export function fromBirthDateIso(stored: string): string {
  const date = new Date(stored)
  if (Number.isNaN(date.getTime())) return ''
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate()).toISOString()
}
