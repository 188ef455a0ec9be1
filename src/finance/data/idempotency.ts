import { hashKey } from '@tanstack/react-query'
import { HELD } from '@/session/error-toasts'
import { isAnswerUnseen } from '@/session/writes/unseen-answers'
import { digestText } from '@/shared/digest'
import { randomUuid } from '@/shared/random-uuid'
import { isTurnedAway, leaveOutcomeOpen, toFinanceFailure } from './failure'

/** Kept until it is known what became of a write. Sent again under the same key, it is carried out once at most. */
export interface FinanceIntent {
  key: string
  startedAt: string
  /** When (ms) the user said first that another entry was not this one. */
  toldApartAt?: number
  /** An equal one that this was told apart from, and whose outcome is still unknown. */
  earlier?: FinanceIntent
}

/** Asked for longer at every equal entry, say the next haircut, the user would soon answer without reading. */
const TOLD_APART_FOR_MS = 30 * 60_000

/**
 * What to do when an equal write was sent before and nobody knows its outcome:
 * - no choice: go on under its key, as a retry.
 * - `ask`: send nothing and throw `UnsettledIntent`, so that a form can ask: two guests may have the same haircut.
 * - `separate`: send it under a key of its own.
 * - an intent: go on under that key, even if its write was settled meanwhile.
 */
export type IntentChoice = 'ask' | 'separate' | FinanceIntent

export class UnsettledIntent<Payload = unknown> extends Error {
  override name = 'UnsettledIntent'

  constructor(
    readonly intent: FinanceIntent,
    /** What was sent then. Under its key nothing else may go out. */
    readonly payload: Payload,
  ) {
    super('An equal write is not settled')
  }
}

/** Stands in for a session storage that the browser refuses. */
const remembered = new Map<string, FinanceIntent>()

export async function intentStorageKey(businessId: string, operation: string, payload: unknown): Promise<string> {
  return `kavendo:finance:intent:${await digestText(hashKey([businessId, operation, payload]))}`
}

function dropForgotten(intent: FinanceIntent | undefined): FinanceIntent | undefined {
  if (!intent) return undefined
  const { toldApartAt = Infinity } = intent
  const earlier = dropForgotten(intent.earlier)
  return Date.now() - toldApartAt < TOLD_APART_FOR_MS ? { ...intent, earlier } : earlier
}

function readFinanceIntent(slot: string): FinanceIntent | undefined {
  try {
    return dropForgotten(JSON.parse(sessionStorage.getItem(slot) || 'null') ?? remembered.get(slot))
  } catch {
    return dropForgotten(remembered.get(slot))
  }
}

function storeFinanceIntent(slot: string, intent: FinanceIntent): void {
  remembered.set(slot, intent)
  try {
    sessionStorage.setItem(slot, JSON.stringify(intent))
  } catch {
    // It then lasts as long as the page.
  }
}

/** What is left of an intent and its earlier ones without that key. */
function leaveOut(key: string, intent: FinanceIntent | undefined): FinanceIntent | undefined {
  if (!intent || intent.key === key) return intent?.earlier
  return { ...intent, earlier: leaveOut(key, intent.earlier) }
}

function clearFinanceIntent(slot: string, key: string): void {
  const left = leaveOut(key, readFinanceIntent(slot))
  if (left) {
    storeFinanceIntent(slot, left)
    return
  }
  remembered.delete(slot)
  try {
    sessionStorage.removeItem(slot)
  } catch {
    // Nothing was stored there either.
  }
}

/** An equal write that was sent before, if nobody knows its outcome. */
export const findUnsettled = async (businessId: string, operation: string, payload: unknown) =>
  readFinanceIntent(await intentStorageKey(businessId, operation, payload))

/** The user has said that her new entry is not this one. */
export async function tellApart(businessId: string, operation: string, payload: unknown): Promise<void> {
  const slot = await intentStorageKey(businessId, operation, payload)
  const intent = readFinanceIntent(slot)
  if (intent) storeFinanceIntent(slot, { toldApartAt: Date.now(), ...intent })
}

function findEarlierIntent(slot: string, payload: unknown, choice?: IntentChoice): FinanceIntent | undefined {
  if (choice === 'separate') return undefined
  if (typeof choice === 'object') return choice
  const stored = readFinanceIntent(slot)
  if (stored && choice === 'ask') throw new UnsettledIntent(stored, payload)
  return stored
}

/** Sends a write that moves money, so that repeating it after an unknown outcome can't move it twice. */
export async function runIdempotent<Answer>(
  businessId: string,
  operation: string,
  payload: unknown,
  write: (intent: FinanceIntent) => Promise<Answer>,
  choice?: IntentChoice,
): Promise<Answer> {
  const pressedAt = Date.now()
  if (choice === 'separate') await tellApart(businessId, operation, payload)
  const slot = await intentStorageKey(businessId, operation, payload)
  // Nothing is awaited from here to the storing: two equal writes that start together must find one key.
  const earlier = findEarlierIntent(slot, payload, choice)
  // Sent again, an entry that was told apart is in question once more.
  const { key, startedAt } = earlier ?? { key: randomUuid(), startedAt: new Date().toISOString() }
  const intent = { key, startedAt }
  storeFinanceIntent(slot, { ...intent, earlier: leaveOut(intent.key, readFinanceIntent(slot)) })
  try {
    const answer = await write(intent)
    if (!isAnswerUnseen(pressedAt)) clearFinanceIntent(slot, intent.key)
    return answer
  } catch (error) {
    if (earlier && error instanceof Error && isTurnedAway(error)) leaveOutcomeOpen(error)
    if (!toFinanceFailure(error).unknown) clearFinanceIntent(slot, intent.key)
    throw error
  }
}

/** The options of the request that carries an intent. */
export const keyedBy = ({ key }: FinanceIntent) => ({ ...HELD, headers: { 'Idempotency-Key': key } })
