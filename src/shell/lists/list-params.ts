/** The page that a list's address names: the first, where it names none. */
export function readPage(params: URLSearchParams): number {
  const page = Number(params.get('page'))
  return Number.isInteger(page) && page > 0 ? page : 1
}

/** What changes in an address: a parameter without a value goes, and one that isn't named stays as it is. */
export type ParamChanges = Readonly<Record<string, string>>

export function changeParams(params: URLSearchParams, changes: ParamChanges): URLSearchParams {
  const next = new URLSearchParams(params)
  for (const [name, value] of Object.entries(changes)) {
    if (value) next.set(name, value)
    else next.delete(name)
  }
  return next
}

/**
 * What the search box keeps when the search in the address changes; null lets it show that search. A text that has just
 * gone into the address is kept as it was typed, with the space at its end, so that a second name can follow.
 */
export function keepTypedSearch(typed: string | null, searchBefore: string, search: string): string | null {
  const text = typed?.trim()
  if (text === search) return typed
  return text && text !== searchBefore ? typed : null
}
