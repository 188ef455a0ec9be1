import { isSameValue, pickChanges } from '@/shared/same-value'

/** What the form of a stored record knows of it. */
export interface KnownRecord<Values> {
  stored: Values
  /** What was sent and doesn't show in the record yet: the service may hold it by now, or soon will. */
  sent: Partial<Values>
}

function pickFields<Values extends object>(
  values: Partial<Values>,
  isWanted: (name: keyof Values) => boolean,
): Partial<Values> {
  const fields = Object.entries(values).filter(([name]) => isWanted(name as keyof Values))
  // The entries come from `values`, so each has the type of its name.
  return Object.fromEntries(fields) as Partial<Values>
}

/** What is to be sent. Who sets a field back to its old value while the service may hold a newer one changes it too. */
export function findChanges<Values extends object>(
  values: Values,
  { stored, sent }: KnownRecord<Values>,
): Partial<Values> {
  const changed = pickChanges<Values>(values, stored)
  return pickFields<Values>(values, (name) => name in changed || name in sent)
}

/** What she has set back while the service may hold it as it was sent: no less to be saved than what is new. */
export function findSetBack<Values extends object>(
  values: Values,
  { stored, sent }: KnownRecord<Values>,
): Partial<Values> {
  const inDoubt = pickChanges<Values>(sent, values)
  return pickFields<Values>(values, (name) => name in inDoubt && isSameValue(values[name], stored[name]))
}

/**
 * What stays in the form when `newer` comes. In a field that was set back, it stays over what she had sent herself, but
 * not over what a colleague has made of it since.
 */
export function findKept<Values extends object>(
  values: Values,
  known: KnownRecord<Values>,
  newer: Values,
): Partial<Values> {
  const { stored, sent } = known
  return pickFields<Values>(
    findChanges(values, known),
    (name) => !isSameValue(values[name], stored[name]) || isSameValue(newer[name], sent[name]),
  )
}

export const noteSent = <Values extends object>(
  { stored, sent }: KnownRecord<Values>,
  underWay: Partial<Values>,
): KnownRecord<Values> => ({ stored, sent: { ...sent, ...underWay } })

/** What the service has refused, it doesn't hold. Set back, such a field is as untouched as any other. */
export const forgetRefused = <Values extends object>(
  { stored, sent }: KnownRecord<Values>,
  refused: object,
): KnownRecord<Values> => ({ stored, sent: pickFields<Values>(sent, (name) => !(name in refused)) })

/** Of a field that has changed, the newer record tells all that there is to know. */
export function follow<Values extends object>(known: KnownRecord<Values>, newer: Values): KnownRecord<Values> {
  const news = pickChanges<Values>(newer, known.stored)
  return { stored: newer, sent: pickFields<Values>(known.sent, (name) => !(name in news)) }
}
