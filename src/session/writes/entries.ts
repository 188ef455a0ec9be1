import { pickChanges } from '@/shared/same-value'

/** What a user has entered into a record that saves itself, as far as it is neither stored nor on its way. */
export interface Entries<Values> {
  /** Lies over the record on the screen. */
  shown: Partial<Values>
  /**
   * Of these, what was sent while it was being typed. It is shown as typed until the field is left: a service that trims
   * its texts would take the space from under the typing hand.
   */
  sent: Partial<Values>
  /** Of these, what the service has refused. As it stands it would only keep the others from being stored. */
  refused: Partial<Values>
}

export const NO_ENTRIES = { shown: {}, sent: {}, refused: {} }

function omitNames<Values extends object>(values: Partial<Values>, names: object): Partial<Values> {
  // The entries come from `values`, so each has the type of its name.
  return Object.fromEntries(Object.entries(values).filter(([name]) => !(name in names))) as Partial<Values>
}

export const pickNames = <Values extends object>(values: Partial<Values>, names: object): Partial<Values> =>
  omitNames(values, omitNames(values, names))

/** Who types back what the record holds has changed nothing: kept, it would later undo what a colleague has changed. */
export function enter<Values extends object>(
  { shown, sent, refused }: Entries<Values>,
  change: Partial<Values>,
  record: Partial<Values>,
): Entries<Values> {
  return {
    shown: { ...omitNames(shown, change), ...pickChanges(change, record) },
    sent: omitNames(sent, change),
    refused: omitNames(refused, change),
  }
}

export const getUnsent = <Values extends object>({ shown, sent, refused }: Entries<Values>): Partial<Values> =>
  pickChanges(pickChanges(shown, sent), refused)

/** After what `taken` names was sent in the middle of typing. */
export const keepTyped = <Values extends object>(entries: Entries<Values>, taken: object): Entries<Values> => ({
  ...entries,
  sent: { ...entries.sent, ...pickNames(entries.shown, taken) },
})

/** After what `taken` names was sent, or was the record's own. What is not right yet stays, and so does what was refused. */
export const drop = <Values extends object>(
  { shown, sent, refused }: Entries<Values>,
  taken: object,
): Entries<Values> => ({ shown: omitNames(shown, taken), sent: omitNames(sent, taken), refused })

/**
 * What a save has stored after all, although its answer was lost, is no change any more: kept, it would later undo what a
 * colleague has changed.
 */
export function dropStored<Values extends object>(
  entries: Entries<Values>,
  record: Partial<Values>,
  underWay: object,
): Entries<Values> {
  const stored = omitNames(entries.shown, { ...pickChanges(entries.shown, record), ...underWay })
  return Object.keys(stored).length === 0 ? entries : drop(entries, stored)
}

/** No field is being typed in any more, so each shows what was made of its text. */
export const leaveFields = <Values extends object>({ shown, sent, refused }: Entries<Values>): Entries<Values> => ({
  shown: pickChanges(shown, sent),
  sent: {},
  refused,
})

/** After a failure. What is newer, entered or on its way, takes the place of what has failed. */
export function putBack<Values extends object>(
  { shown, sent, refused }: Entries<Values>,
  failed: Partial<Values>,
  { isRefused, underWay }: { isRefused: boolean; underWay: object },
): Entries<Values> {
  const newer = { ...underWay, ...pickChanges(pickNames(shown, failed), failed) }
  const back = omitNames(failed, newer)
  return {
    shown: { ...shown, ...back },
    sent: omitNames(sent, back),
    refused: isRefused ? { ...refused, ...back } : refused,
  }
}
