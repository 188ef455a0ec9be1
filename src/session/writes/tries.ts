import { digestText } from '@/shared/digest'
import { isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { isRecord } from '@/shared/record'
import { getSessionNumber } from '@/shared/token-store'
import { type Heard, hearNow, isSeen } from './unseen-answers'

/** A write that was sent, until its answer says what became of it. */
export interface Try {
  /** Ids of the records that were there before, and so prove nothing. */
  known: readonly string[]
  /** When it first left. */
  sentAt: number
  /** Digests of all that it has said: any of these may have reached the service. */
  said: readonly string[]
}

export interface NotedTry extends Try {
  /** When it was last pressed. */
  pressedAt: number
  /** Until then the service may still be at work on it. */
  workEndsAt: number
  session: number
  /** What became of it is known, unless nobody has seen that. */
  answer?: Heard
}

/** What a tab notes of unanswered writes under such a key is forgotten at the sign-out. */
export const WRITES_PREFIX = 'kavendo.writes.'
const TRIES_KEY = `${WRITES_PREFIX}tries`
/** Later than this, the same write from another form is meant anew. */
const TRY_LASTS_MS = 30 * 60_000
/** Neither a reload nor a lost line stops the service. */
const WORK_LASTS_MS = 10_000
/** After a lost line she presses again at once, and waits. */
const WORK_AFTER_LOST_LINE_MS = 5000
/** For phones whose clock is an hour off. */
const CLOCKS_DIFFER_MS = 90 * 60_000

export type IsRecent = (record: { createdAt: string }) => boolean

/** An older record is never a try's result, however alike the two are. */
export const mayComeOfTry =
  (sentAt: number): IsRecent =>
  ({ createdAt }) =>
    Date.parse(createdAt) > sentAt - CLOCKS_DIFFER_MS

/** Where the browser stores nothing, a try is known for as long as the app is open. */
const tries = new Map<string, NotedTry & { isFormOpen: () => boolean }>()
const writesByFailure = new WeakMap<object, Set<string>>()

function isNoted(entry: unknown): entry is NotedTry {
  return isRecord(entry) && Array.isArray(entry.known) && entry.session === getSessionNumber()
}

const isFresh = ({ pressedAt }: NotedTry): boolean => Date.now() - pressedAt < TRY_LASTS_MS

/** Under digests of the writes, since these name people and their numbers. */
function readStored(): Map<string, NotedTry> {
  const stored: unknown = JSON.parse(sessionStorage.getItem(TRIES_KEY) ?? '{}')
  const entries: [string, unknown][] = isRecord(stored) ? Object.entries(stored) : []
  return new Map(entries.filter((entry): entry is [string, NotedTry] => isNoted(entry[1]) && isFresh(entry[1])))
}

async function store(write: string, entry?: NotedTry): Promise<void> {
  try {
    const slot = await digestText(write)
    const stored = readStored()
    if (entry) stored.set(slot, entry)
    else stored.delete(slot)
    sessionStorage.setItem(TRIES_KEY, JSON.stringify(Object.fromEntries(stored)))
  } catch {
    // It then doesn't outlive a reload.
  }
}

async function findStored(write: string): Promise<NotedTry | undefined> {
  try {
    const slot = await digestText(write)
    const entry = readStored().get(slot)
    return isSeen(entry?.answer) ? undefined : entry
  } catch {
    return undefined
  }
}

/** The earlier try of the same write of which nobody knows what became. */
export async function findTry(write: string): Promise<NotedTry | undefined> {
  const entry = tries.get(write)
  if (!entry) return findStored(write)
  return isNoted(entry) && (entry.isFormOpen() || isFresh(entry)) ? entry : undefined
}

export async function noteTry(write: string, { known, sentAt, said }: Try): Promise<void> {
  const pressedAt = Date.now()
  const workEndsAt = pressedAt + WORK_LASTS_MS
  const entry = { known, sentAt, said, pressedAt, workEndsAt, session: getSessionNumber() }
  // While the write is under way its form counts as open: the answer may be long in coming.
  tries.set(write, { ...entry, isFormOpen: () => true })
  await store(write, entry)
}

export function noteFailure(write: string, failure: unknown): void {
  const entry = tries.get(write)
  if (entry) entry.workEndsAt = isRetryableNetworkError(failure) ? entry.pressedAt + WORK_AFTER_LOST_LINE_MS : 0
  if (failure instanceof Error) writesByFailure.set(failure, new Set(writesByFailure.get(failure)).add(write))
}

/** However long a form stands there with its failure, another press on it means the same write. */
export function keepTryWhile(isFormOpen: () => boolean, failure: unknown): void {
  const writes = failure instanceof Error && writesByFailure.get(failure)
  for (const write of writes || []) {
    const entry = tries.get(write)
    if (entry) entry.isFormOpen = isFormOpen
  }
}

/** Ends it for this page; the next one may have to find out what became of it. */
export async function noteAnswer(write: string): Promise<void> {
  const answer = hearNow()
  const entry = await findTry(write)
  tries.delete(write)
  await store(write, entry && { ...entry, workEndsAt: 0, answer })
}

export async function endTry(write: string): Promise<void> {
  tries.delete(write)
  await store(write)
}

export function forgetTries(): void {
  tries.clear()
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(WRITES_PREFIX)) sessionStorage.removeItem(key)
  } catch {
    // Nothing was stored there either.
  }
}
