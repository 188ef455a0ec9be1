import { isRecord } from '@/shared/record'
import { getSessionNumber } from '@/shared/token-store'
import { type Heard, isSeen, thisPage } from './unseen-answers'

/** What the next page has to know of a press that made something new, should this one be loaded anew. */
export interface PressNote {
  /** A digest of what was asked for. */
  asked: string
  /** Ids of the records that were there before, and so prove nothing. */
  known: readonly string[]
  /** Until then the service may still be at work on it. */
  workEndsAt: number
  answer?: Heard
}

interface StoredNote extends PressNote {
  page: number
  session: number
}

/** What a tab notes of unanswered writes under such a key is forgotten at the sign-out. */
export const WRITES_PREFIX = 'kavendo.writes.'
const NOTES_KEY = `${WRITES_PREFIX}presses`

const isOpen = (note: unknown): note is StoredNote =>
  isRecord(note) && Array.isArray(note.known) && note.session === getSessionNumber()

function readNotes(): [string, StoredNote][] {
  try {
    const stored: unknown = JSON.parse(sessionStorage.getItem(NOTES_KEY) ?? '{}')
    const notes: [string, unknown][] = isRecord(stored) ? Object.entries(stored) : []
    return notes.filter((entry): entry is [string, StoredNote] => isOpen(entry[1]) && !isSeen(entry[1].answer))
  } catch {
    return []
  }
}

/** `slot` is a digest, since the presses name people and their numbers. Without a note, it is emptied. */
export function storeNote(slot: string, note?: PressNote): void {
  const others = readNotes().filter(([name]) => name !== slot)
  const own = note ? [[slot, { ...note, page: thisPage, session: getSessionNumber() }]] : []
  try {
    sessionStorage.setItem(NOTES_KEY, JSON.stringify(Object.fromEntries([...others, ...own])))
  } catch {
    // The press then doesn't outlive a reload.
  }
}

/** This page knows its own presses better. */
export const findNoteOfEarlierPage = (slot: string): PressNote | undefined =>
  readNotes().find(([name, { page }]) => name === slot && page !== thisPage)?.[1]

export function forgetUnansweredWrites(): void {
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(WRITES_PREFIX)) sessionStorage.removeItem(key)
  } catch {
    // Nothing was stored there either.
  }
}
