import { i18n, type TextNamespace, type Texts } from './index'

type SubtreePath<T> = {
  [K in keyof T & string]: T[K] extends string | readonly string[] ? never : K | `${K}.${SubtreePath<T[K]>}`
}[keyof T & string]

/** A table of labels, named by its place in the texts: `'notifications:types'`. */
export type LabelTable = { [N in TextNamespace]: `${N}:${SubtreePath<Texts[N]>}` }[TextNamespace]

/**
 * The label of a value that the service sends. The service may know more values than the table:
 * those show the fallback, or themselves when there is none.
 */
export function serverLabel(table: LabelTable, value: string, fallback = value): string {
  const colon = table.indexOf(':')
  const label: unknown = i18n.getResource('fa', table.slice(0, colon), `${table.slice(colon + 1)}.${value}`)
  return typeof label === 'string' ? label : fallback
}
