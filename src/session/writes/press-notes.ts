import { isRecord } from '@/shared/record'
import { type Heard, hearNow, isSeen, thisPage } from './unseen-answers'

/** A press for something new, as long as nobody has seen what became of it. */
export interface PressNote {
  /** A digest of what was asked for. */
  asked: string
  /** Ids of the records that were there before, and so prove nothing. */
  known: readonly string[]
  /** Until then the service may still be at work on it. */
  workEndsAt: number
  /** A moment after she was told what it has made. */
  endsAt?: number
}

interface StoredNote extends PressNote {
  page: number
  answer?: Heard
}

/** What a tab notes of unanswered writes under such a key is forgotten at the sign-out. */
export const WRITES_PREFIX = 'kavendo.writes.'
const NOTES_KEY = `${WRITES_PREFIX}presses`

const isUnseen = (entry: [string, unknown]): entry is [string, StoredNote] =>
  isRecord(entry[1]) && Array.isArray(entry[1].known) && !isSeen(entry[1].answer as Heard | undefined)

function readStored(): [string, StoredNote][] {
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(NOTES_KEY) ?? '{}')
    return isRecord(stored) ? Object.entries(stored).filter(isUnseen) : []
  } catch {
    return []
  }
}

/** The presses of this page that got no answer, by digests of their subjects. */
const unanswered = new Map<string, PressNote>()

/** What is still under way on this page is left alone. */
export function findNote(slot: string): PressNote | undefined {
  const stored = readStored().find(([name, { page }]) => name === slot && page !== thisPage)?.[1]
  const note = unanswered.get(slot) ?? stored
  return note && (note.endsAt ?? Infinity) > Date.now() ? note : undefined
}

/** For the next page, should this one be loaded anew before anybody sees the answer. */
export function noteForNextPage(slot: string, note?: PressNote, answer?: Heard): void {
  // Where the browser makes no digests, it would name people and their numbers.
  if (!crypto.subtle) return
  const others = readStored().filter(([name]) => name !== slot)
  const own = note ? [[slot, { ...note, answer, page: thisPage }]] : []
  try {
    sessionStorage.setItem(NOTES_KEY, JSON.stringify(Object.fromEntries([...others, ...own])))
  } catch {
    // The press then doesn't outlive a reload.
  }
}

/** After a press without an answer. */
export const noteUnanswered = (slot: string, note: PressNote): void => void unanswered.set(slot, note)

/** After an answer. With its note, the next page can tell whether anybody has seen it. */
export function endNote(slot: string, note?: PressNote): void {
  unanswered.delete(slot)
  noteForNextPage(slot, note, hearNow())
}

export function forgetUnansweredWrites(): void {
  unanswered.clear()
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(WRITES_PREFIX)) sessionStorage.removeItem(key)
  } catch {
    // Nothing was stored there either.
  }
}
