import { hashKey } from '@tanstack/react-query'
import { AxiosError } from 'axios'
import { digestText } from '@/shared/digest'
import { isOutcomeUnknown, isRefusal, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { getSessionNumber } from '@/shared/token-store'
import { HELD, type StoredRecord, tellRefusal, tellStoredBefore } from '../error-toasts'
import { endNote, findNote, noteForNextPage, noteFound, noteUnanswered, type PressNote } from './press-notes'
import { LOOK_UP_TIMEOUT_MS } from './unanswered-writes'

interface WithId {
  id: string
}

interface OnceOptions extends Partial<typeof HELD> {
  session?: number
  signal?: AbortSignal
}

interface OnceOnlyWrite<Answer, Found extends WithId> {
  /** What is made, for which business, and where it would be found: the customer, the number. */
  subject: readonly unknown[]
  /** What she may correct before the next press. */
  asks?: unknown
  /** The options belong to the request: they keep it from telling of a failure that the look-up may disprove. */
  send: (options: OnceOptions) => Promise<Answer>
  /** Asks the service, never the cache, for the records in that place. */
  lookUp: (options: OnceOptions) => Promise<readonly Found[]>
  /** Whether one that is new there is what this press asks for. Without it, each is. */
  isResult?: (found: Found) => boolean
  /** What was there before and so proves nothing. Without it, `lookUp` is asked once ahead of the write. */
  known?: readonly WithId[]
  /** Refusals that an earlier success would cause as well. */
  alsoAfter?: (error: unknown) => boolean
  /** For the toast that tells of what an earlier press has made. Without it the screen tells of `StoredBeforeError`. */
  describe?: (found: Found) => StoredRecord
  /** Goes on from what an earlier press has made, in place of telling. Until that has succeeded, the doubt remains. */
  adopt?: (found: Found) => Promise<Answer | Found>
}

/** Nothing was sent: an earlier press, of which nobody had heard, has made something else. */
export class StoredBeforeError<Found = unknown> extends Error {
  override name = 'StoredBeforeError'
  constructor(readonly record: Found) {
    super('An earlier press is stored')
  }
}

/** Neither a reload nor a lost line stops the service. */
const WORK_LASTS_MS = 5000
const LOOK_AGAIN_MS = 1000

interface Press<Answer, Found extends WithId> extends OnceOnlyWrite<Answer, Found> {
  session: number
  /** A digest of the subject. */
  slot: string
  /** A digest of what is asked for. */
  asked: string
  pressedAt: number
}

async function readRecords<Found extends WithId>({ lookUp, session }: Press<unknown, Found>) {
  try {
    return await lookUp({ ...HELD, session, signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS) })
  } catch (error) {
    // Some members may write what they may not read, and the customer may be gone. They can only try again.
    if (isRefusal(error)) return []
    throw error
  }
}

/** What is new there, the press's own result first. */
async function findMade<Found extends WithId>(press: Press<unknown, Found>, { known }: PressNote) {
  const { isResult = () => true } = press
  const made = (await readRecords(press)).filter(({ id }) => !known.includes(id))
  const result = made.find(isResult)
  return { result, found: result ?? made[0] }
}

/** While the service can't say, nothing is sent. She is told so at once: without its request a failure is not repeated. */
const failAtOnce = ({ message }: Error) => Promise.reject(new AxiosError(message, AxiosError.ERR_NETWORK))

async function findOnceDone<Found extends WithId>(press: Press<unknown, Found>, note: PressNote) {
  const isAtWork = Date.now() < note.workEndsAt
  const made = await findMade(press, note).catch(failAtOnce)
  if (made.found || !isAtWork) return made
  await new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS))
  return findOnceDone(press, note)
}

/** What an earlier press has made, if this one asks for just that. */
async function findAnswer<Answer, Found extends WithId>(press: Press<Answer, Found>) {
  const { slot, asked, adopt, describe } = press
  const earlier = findNote(slot)
  if (!earlier) return undefined
  const { result, found } = await findOnceDone(press, earlier)
  if (!found) return undefined
  if (adopt || (result && earlier.asked === asked)) {
    const answer = (await adopt?.(found)) ?? found
    endNote(press)
    return answer
  }
  endNote(press)
  noteFound(slot, earlier)
  const failure = new StoredBeforeError(found)
  if (describe) tellStoredBefore(failure, describe(found))
  throw failure
}

async function sendNoted<Answer, Found extends WithId>(press: Press<Answer, Found>): Promise<Answer | Found> {
  const { slot, asked, session } = press
  // Without an answer nothing is sent: a record of long ago could pass for the result of a write that failed.
  const known = (press.known ?? (await readRecords(press))).map(({ id }) => id)
  const note = { asked, known, workEndsAt: Date.now() + WORK_LASTS_MS }
  // Noted before it leaves: the page may be gone when the answer comes.
  noteForNextPage(slot, note)
  try {
    const answer = await press.send({ ...HELD, session })
    endNote(press)
    return answer
  } catch (error) {
    const isUnknown = isOutcomeUnknown(error)
    const mayBeDone = isUnknown || press.alsoAfter?.(error)
    const { result } = mayBeDone ? await findMade(press, note).catch(() => ({ result: undefined })) : {}
    if (result) {
      endNote(press)
      return result
    }
    // A service that has answered with a fault is no longer at work.
    if (isUnknown) noteUnanswered(slot, isRetryableNetworkError(error) ? note : { ...note, workEndsAt: 0 })
    else endNote(press)
    throw error
  }
}

async function sendOrFind<Answer, Found extends WithId>(write: OnceOnlyWrite<Answer, Found>): Promise<Answer | Found> {
  const session = getSessionNumber()
  const pressedAt = Date.now()
  const digest = (words: unknown) => digestText(hashKey([words])).catch(() => hashKey([words]))
  const [slot, asked] = await Promise.all([digest([session, write.subject]), digest(write.asks)])
  const press = { ...write, session, slot, asked, pressedAt }
  return (await findAnswer(press)) ?? sendNoted(press)
}

/** A press that equals one on its way joins it: two that waited for the connection set out together. */
const underWay = new Map<string, Promise<unknown>>()

/**
 * The body of a `mutationFn` whose write must not happen twice. A press without an answer is noted, and the next one of
 * its subject first asks the service what became of it. Nothing: the new press is sent. Just what she asks for now: that
 * is the answer. Something else: nothing is sent, and she is told what is stored and can open it. Then the doubt is over,
 * and one more press is sent like any other.
 */
export async function sendOnce<Answer, Found extends WithId>(
  write: OnceOnlyWrite<Answer, Found>,
): Promise<Answer | Found> {
  const key = hashKey([write.subject, write.asks])
  const sending = underWay.get(key) ?? sendOrFind(write).finally(() => underWay.delete(key))
  underWay.set(key, sending)
  try {
    // An equal press has an equal answer.
    return (await sending) as Answer | Found
  } catch (error) {
    tellRefusal(error)
    throw error
  }
}
