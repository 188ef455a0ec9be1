import { digestText } from '@/shared/digest'
import { isRecord } from '@/shared/record'
import { getSessionNumber } from '@/shared/token-store'

/** A write that was sent, until its answer says what became of it. */
interface Try {
  /** Ids of the records that were there before, and so prove nothing. */
  known: readonly string[]
  sentAt: number
  session: number
}

const TRIES_KEY = 'kavendo.writes.tries'
/** Later than this, the same write is meant anew. */
const TRY_LASTS_MS = 30 * 60_000

/** The rest is for phones whose clock is an hour off. */
const RESULT_MAY_DATE_BACK_MS = TRY_LASTS_MS + 90 * 60_000

/** An older record is never a try's result, however alike the two are. */
export const mayComeOfTry = ({ createdAt }: { createdAt: string }): boolean =>
  Date.parse(createdAt) > Date.now() - RESULT_MAY_DATE_BACK_MS

/** Where the browser stores nothing, a try is known for as long as the app is open. */
const tries = new Map<string, Try>()

function isOpen(entry: unknown): entry is Try {
  if (!isRecord(entry) || !Array.isArray(entry.known)) return false
  return entry.session === getSessionNumber() && Date.now() - Number(entry.sentAt) < TRY_LASTS_MS
}

/** Under digests of the writes, since these name people and their numbers. */
function readStored(): Map<string, Try> {
  const stored: unknown = JSON.parse(sessionStorage.getItem(TRIES_KEY) ?? '{}')
  const entries: [string, unknown][] = isRecord(stored) ? Object.entries(stored) : []
  return new Map(entries.filter((entry): entry is [string, Try] => isOpen(entry[1])))
}

async function store(write: string, entry?: Try): Promise<void> {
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

async function findStored(write: string): Promise<Try | undefined> {
  try {
    const slot = await digestText(write)
    return readStored().get(slot)
  } catch {
    return undefined
  }
}

/** The earlier try of the same write of which nobody knows what became: what was there before it. */
export async function findTry(write: string): Promise<readonly string[] | undefined> {
  const entry = tries.get(write) ?? (await findStored(write))
  return isOpen(entry) ? entry.known : undefined
}

export async function noteTry(write: string, known: readonly string[]): Promise<void> {
  const entry = { known, sentAt: Date.now(), session: getSessionNumber() }
  tries.set(write, entry)
  await store(write, entry)
}

export async function endTry(write: string): Promise<void> {
  tries.delete(write)
  await store(write)
}

export function forgetTries(): void {
  tries.clear()
  try {
    sessionStorage.removeItem(TRIES_KEY)
  } catch {
    // Nothing was stored there either.
  }
}
