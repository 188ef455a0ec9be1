import type { QueryClient, QueryKey, UseQueryResult } from '@tanstack/react-query'
import { isRecord } from '@/shared/record'

interface WithId {
  id: string
}

/** One page of a list as the service sends it. */
interface Paged {
  data?: unknown
}

interface UpsertOptions {
  prepend?: boolean
}

export function isNonBlankText(value: unknown): value is string {
  return typeof value === 'string' && value.trim() !== ''
}

export function isPresent<T>(value: T | null | undefined): value is T {
  return value !== null && value !== undefined
}

/** Whether a question about one business may be asked at all. */
export function isBusinessQueryEnabled(gate: {
  enabled?: boolean
  isAuthenticated: boolean
  businessId: string
}): boolean {
  return (gate.enabled ?? true) && gate.isAuthenticated && isNonBlankText(gate.businessId)
}

/** A refresh that fails behind data that is already there takes no screen away. */
export function isErrorWithoutData(query: { isError: boolean; data: unknown }): boolean {
  return query.isError && query.data === undefined
}

/** Offline, a question waits for the connection without ever failing; to whoever waits for the answer that is a failure too. */
export function isUnreadable(
  query: Pick<UseQueryResult, 'data' | 'isError' | 'isPaused'> & { isPlaceholderData?: boolean },
): boolean {
  return isErrorWithoutData(query) || (query.isPaused && (query.data === undefined || query.isPlaceholderData === true))
}

/**
 * The `placeholderData` of a list that is paged, searched or filtered: the old page stays until the new one is there.
 * The business, and whatever else is named, must be the same in both keys; else the list starts empty.
 * It is not for what can be pressed and may be gone: a free time of yesterday could be booked.
 */
export function keepPagedData(businessId: string | null | undefined, ...otherKeyParts: (string | null | undefined)[]) {
  const sameKeyParts = [businessId, ...otherKeyParts]
  return <Data>(previous: Data | undefined, previousQuery?: { queryKey: QueryKey }): Data | undefined =>
    sameKeyParts.every((part) => isPresent(part) && previousQuery?.queryKey.includes(part)) ? previous : undefined
}

/** Marks everything under the keys as stale and fetches anew what is on the screen; nobody waits for it. */
export function invalidateQueryKeys(cache: QueryClient, keys: readonly QueryKey[]): void {
  for (const queryKey of keys) void cache.invalidateQueries({ queryKey })
}

export function updateQueriesData<Data>(
  cache: QueryClient,
  queryKey: QueryKey,
  updater: (old: Data | undefined) => Data | undefined,
): void {
  cache.setQueriesData<Data>({ queryKey }, updater)
}

function hasId(entry: unknown, id: string): boolean {
  return isRecord(entry) && entry.id === id
}

function upsert(list: unknown[], item: WithId, { prepend = false }: UpsertOptions = {}): unknown[] {
  if (list.some((entry) => hasId(entry, item.id))) return list.map((entry) => (hasId(entry, item.id) ? item : entry))
  return prepend ? [item, ...list] : [...list, item]
}

const without = (list: unknown[], id: string) => list.filter((entry) => !hasId(entry, id))

function changeLists(cache: QueryClient, queryKey: QueryKey, change: (list: unknown[]) => unknown[]): void {
  updateQueriesData<unknown>(cache, queryKey, (old) => (Array.isArray(old) ? change(old) : old))
}

function changePages(cache: QueryClient, queryKey: QueryKey, change: (list: unknown[]) => unknown[]): void {
  updateQueriesData<Paged>(cache, queryKey, (old) =>
    Array.isArray(old?.data) ? { ...old, data: change(old.data) } : old,
  )
}

/** Replaces the item with the same id in every cached list under the key, or adds it. */
export function upsertIntoListCache(cache: QueryClient, key: QueryKey, item: WithId) {
  changeLists(cache, key, (list) => upsert(list, item))
}

export function removeFromListCache(cache: QueryClient, key: QueryKey, id: string) {
  changeLists(cache, key, (list) => without(list, id))
}

/** As `upsertIntoListCache`, for pages that hold their list under `data`. */
export function upsertIntoPagedCache(cache: QueryClient, key: QueryKey, item: WithId, options?: UpsertOptions) {
  changePages(cache, key, (list) => upsert(list, item, options))
}

export function removeFromPagedCache(cache: QueryClient, key: QueryKey, id: string) {
  changePages(cache, key, (list) => without(list, id))
}

export function removeQueriesWithKeyPart(cache: QueryClient, part: unknown): void {
  cache.removeQueries({ predicate: (query) => query.queryKey.includes(part) })
}
