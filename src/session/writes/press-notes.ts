import { DOUBLE_TAP_MS } from '@/ui/press/double-tap'
import { onPageReturn } from '../page-return'
import { isAnswerUnseen } from './unseen-answers'

/** A press for something new, as long as nobody has seen what became of it. */
export interface PressNote {
  /** A digest of what was asked for. */
  asked: string
  /** Ids of the records that were there before, and so prove nothing. */
  known: readonly string[]
  /** Until then the service may still be at work on it. */
  workEndsAt: number
  /** From then on nobody asks about it. Not set before she knows that the answer is missing. */
  endsAt?: number
}

/** Whoever presses later means something new. */
const ASKED_ABOUT_MS = 60 * 60_000

/** What a tab notes of unanswered writes under such a key is forgotten at the sign-out. */
export const WRITES_PREFIX = 'kavendo.writes.'
const NOTES_KEY = `${WRITES_PREFIX}presses`

function readStored(): Record<string, PressNote> {
  try {
    return JSON.parse(sessionStorage.getItem(NOTES_KEY) ?? '{}')
  } catch {
    return {}
  }
}

/**
 * The presses without an answer, by digests of their subjects. Those of the page before are read once: later the
 * storage also holds what is still under way on this page, and that is left alone.
 */
const unanswered = new Map<string, PressNote>()
for (const [slot, note] of Object.entries(readStored())) noteUnanswered(slot, note)

export function findNote(slot: string): PressNote | undefined {
  const note = unanswered.get(slot)
  return (note?.endsAt ?? 0) > Date.now() ? note : undefined
}

/** For the next page, should this one be loaded anew before anybody sees the answer. */
export function noteForNextPage(slot: string, note?: PressNote): void {
  // Where the browser makes no digests, it would name people and their numbers.
  if (!crypto.subtle) return
  try {
    sessionStorage.setItem(NOTES_KEY, JSON.stringify({ ...readStored(), [slot]: note }))
  } catch {
    // The press then doesn't outlive a reload.
  }
}

/** After a press without an answer. */
export function noteUnanswered(slot: string, note: PressNote): void {
  const told = { endsAt: Date.now() + ASKED_ABOUT_MS, ...note }
  unanswered.set(slot, told)
  if (globalThis.document?.visibilityState === 'hidden') {
    // The phone was put down right after the press: she hears of it when she looks again.
    const stop = onPageReturn(() => {
      stop()
      if (unanswered.get(slot) === told) noteUnanswered(slot, note)
    })
  } else noteForNextPage(slot, told)
}

/** After she was told what it has made: long enough to see that. Until then a press is the second half of a double tap. */
export const noteFound = (slot: string, note: PressNote): void =>
  void unanswered.set(slot, { ...note, endsAt: Date.now() + DOUBLE_TAP_MS })

/** After an answer. One that nobody has seen is left for the next page to find. */
export function endNote({ slot, pressedAt }: { slot: string; pressedAt: number }): void {
  unanswered.delete(slot)
  if (!isAnswerUnseen(pressedAt)) noteForNextPage(slot)
}

export function forgetUnansweredWrites(): void {
  unanswered.clear()
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(WRITES_PREFIX)) sessionStorage.removeItem(key)
  } catch {
    // Nothing was stored there either.
  }
}
