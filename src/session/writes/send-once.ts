import { hashKey } from '@tanstack/react-query'
import { AxiosError } from 'axios'
import { digestText } from '@/shared/digest'
import { isOutcomeUnknown, isRefusal, isRetryableNetworkError } from '@/shared/lib/api/api-errors'
import { getSessionNumber } from '@/shared/token-store'
import { HELD, type StoredRecord, tellRefusal, tellStoredBefore } from '../error-toasts'
import { findNoteOfEarlierPage, type PressNote, storeNote } from './press-notes'
import { LOOK_UP_TIMEOUT_MS } from './unanswered-writes'
import { hearNow } from './unseen-answers'

interface WithId {
  id: string
}

interface OnceOptions extends Partial<typeof HELD> {
  session?: number
  signal?: AbortSignal
}

interface OnceOnlyWrite<Answer, Found extends WithId> {
  /** What is made, for which business, and whatever else makes it another thing. */
  kind: readonly unknown[]
  /** What she may correct before the next press. */
  asks?: unknown
  /** Where its result is looked for: the customer, the number. After a reload only a press for the same place is known. */
  place?: unknown
  /** The options belong to the request: they keep it from telling of a failure that the look-up may disprove. */
  send(options: OnceOptions): Promise<Answer>
  /** Asks the service, never the cache, for the records in that place. */
  lookUp(options: OnceOptions): Promise<readonly Found[]>
  /** Whether one that is new there is what this press asks for. Without it, each is. */
  isResult?(found: Found): boolean
  /** What was there before and so proves nothing. Without it, `lookUp` is asked once ahead of the write. */
  known?: readonly WithId[]
  /** Refusals that an earlier success would cause as well. */
  alsoAfter?(error: unknown): boolean
  /** For the toast that tells of what an earlier press has made. Without it the screen tells of `StoredBeforeError`. */
  describe?(found: Found): StoredRecord
  /** Brings the answer that is found up to date. Until that has succeeded, the doubt remains. */
  adopt?(found: Found): Promise<Answer | Found>
}

/** Nothing was sent: an earlier press, of which nobody had heard, has made something else. */
export class StoredBeforeError<Found = unknown> extends Error {
  override name = 'StoredBeforeError'
  constructor(readonly record: Found) {
    super('An earlier press is stored')
  }
}

interface Press<Found extends WithId> extends PressNote {
  write: OnceOnlyWrite<unknown, Found>
  session: number
  /** Where the next page finds it, if the browser can make digests. */
  slot?: string
}

/** The presses of this page that got no answer. */
const unanswered = new Set<Press<WithId>>()
/** A press that equals one on its way joins it: two that waited for the connection set out together. */
const underWay = new Map<string, Promise<unknown>>()

/** Neither a reload nor a lost line stops the service. */
const WORK_LASTS_MS = 5000
const LOOK_AGAIN_MS = 1000

async function readRecords<Found extends WithId>({ write, session }: Pick<Press<Found>, 'write' | 'session'>) {
  try {
    return await write.lookUp({ ...HELD, session, signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS) })
  } catch (error) {
    // Some members may write what they may not read, and the customer may be gone. They can only try again.
    if (isRefusal(error)) return []
    throw error
  }
}

const isResultOf = <Found extends WithId>({ isResult }: OnceOnlyWrite<unknown, Found>, found: Found): boolean =>
  isResult?.(found) ?? true

const findResult = async <Found extends WithId>(press: Press<Found>): Promise<Found | undefined> =>
  (await readRecords(press)).find((found) => !press.known.includes(found.id) && isResultOf(press.write, found))

/** While the service can't say, nothing is sent. She is told so at once: without its request a failure is not repeated. */
const failAtOnce = ({ message }: Error) => Promise.reject(new AxiosError(message, AxiosError.ERR_NETWORK))

async function findOnceDone<Found extends WithId>(press: Press<Found>): Promise<Found | undefined> {
  const isAtWork = Date.now() < press.workEndsAt
  const found = await findResult(press).catch(failAtOnce)
  if (found || !isAtWork) return found
  await new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS))
  return findOnceDone(press)
}

function end(press: Press<WithId>, answer?: PressNote['answer']): void {
  unanswered.delete(press)
  const { slot, asked, known } = press
  if (slot) storeNote(slot, answer && { asked, known, workEndsAt: 0, answer })
}

/** Long enough to see what she is told: until then a press is the second half of a double tap. */
const TOLD_MS = 500

/** What may have become of the earlier presses of its kind. */
function listUnanswered<Found extends WithId>(write: OnceOnlyWrite<unknown, Found>, session: number, slot?: string) {
  // Of one kind, all look for the same kind of record.
  const ofKind = [...unanswered].filter(
    (press): press is Press<Found> => press.session === session && hashKey(press.write.kind) === hashKey(write.kind),
  )
  const note = slot && findNoteOfEarlierPage(slot)
  // Nobody knows any more which of the records there it has made.
  return note ? [...ofKind, { ...note, write: { ...write, isResult: undefined }, session, slot }] : ofKind
}

async function sendOrFind<Answer, Found extends WithId>(write: OnceOnlyWrite<Answer, Found>): Promise<Answer | Found> {
  const session = getSessionNumber()
  const slot = await digestText(hashKey([write.kind, write.place ?? write.asks])).catch(() => undefined)
  const asked = await digestText(hashKey([write.asks])).catch(() => hashKey([write.asks]))
  const take = async (press: Press<Found>, found: Found) => {
    const answer = (await write.adopt?.(found)) ?? found
    end(press, hearNow())
    return answer
  }
  for (const earlier of listUnanswered(write, session, slot)) {
    const found = await findOnceDone(earlier)
    if (!found) {
      end(earlier)
      continue
    }
    if (earlier.asked === asked && isResultOf(write, found)) return take(earlier, found)
    setTimeout(() => end(earlier), TOLD_MS)
    throw tellStoredBefore(new StoredBeforeError(found), earlier.write.describe?.(found))
  }
  // Without an answer nothing is sent: a record of long ago could pass for the result of a write that failed.
  const known = (write.known ?? (await readRecords({ write, session }))).map(({ id }) => id)
  const press: Press<Found> = { write, session, slot, asked, known, workEndsAt: Date.now() + WORK_LASTS_MS }
  // Noted before it leaves: the page may be gone when the answer comes.
  if (slot) storeNote(slot, { asked, known, workEndsAt: press.workEndsAt })
  try {
    const answer = await write.send({ ...HELD, session })
    end(press, hearNow())
    return answer
  } catch (error) {
    const isUnknown = isOutcomeUnknown(error)
    // A service that has answered with a fault is no longer at work.
    if (!isRetryableNetworkError(error)) press.workEndsAt = 0
    if (isUnknown) unanswered.add(press)
    else end(press)
    const found = (isUnknown || write.alsoAfter?.(error)) && (await findResult(press).catch(() => undefined))
    if (found) return take(press, found)
    throw error
  }
}

/**
 * The body of a `mutationFn` whose write must not happen twice. A press without an answer is noted, and the next one of
 * its kind first asks the service what became of it. Nothing: the new press is sent. Just what she asks for now: that is
 * the answer. Something else: nothing is sent, and she is told what is stored and can open it. Asked once, the doubt is
 * over, so one more press makes a record of its own.
 */
export async function sendOnce<Answer, Found extends WithId>(
  write: OnceOnlyWrite<Answer, Found>,
): Promise<Answer | Found> {
  const key = hashKey([write.kind, write.asks])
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
