import { hashKey } from '@tanstack/react-query'
import { digestText } from '@/shared/digest'
import { getHttpStatus, isOutcomeUnknown, SessionOverError } from '@/shared/lib/api/api-errors'
import { getSessionNumber, isSessionOver } from '@/shared/token-store'
import { asNews, HELD, QUIET, tellRefusal } from '../error-toasts'
import {
  endTry,
  findTry,
  type IsRecent,
  mayComeOfTry,
  type NotedTry,
  noteAnswer,
  noteFailure,
  noteTry,
  type Try,
} from './tries'
import { LOOK_UP_TIMEOUT_MS } from './unanswered-writes'

interface WithId {
  id: string
}

export interface LookUpOptions extends Partial<typeof QUIET & typeof HELD> {
  signal: AbortSignal
}

interface FoundAfterPress {
  /** Something was corrected since the press that may have made it. */
  isCorrected: boolean
  isRecent: IsRecent
  /** Whether one of the presses said the same as the record. If not, the record may be a colleague's. */
  isAsSent: (words: unknown) => Promise<boolean>
}

interface OnceOnlyWrite<Answer, Found extends WithId> {
  /** What makes a second press the same write: its name, the business, and whatever can't be corrected in between. */
  subject: readonly unknown[]
  /** What has to be known before anything is sent; when it fails, nothing is. */
  ahead?: () => Promise<void>
  /** The options belong to the request: they keep it from telling of a failure that the look-up may disprove. */
  send: (options: typeof HELD) => Promise<Answer>
  /** What may be corrected between two presses. */
  says?: unknown
  /**
   * Asks the service, never the cache, for the records among which this write's result would be. `isRecent` tells those
   * that an earlier press can have made.
   */
  lookUp: (options: LookUpOptions, isRecent: IsRecent) => Promise<readonly Found[]>
  /** Whether one that is new there is the result. Without it, each is. */
  isResult?: (found: Found) => boolean
  /** What was there before and so proves nothing. Without it, `lookUp` is asked once ahead of the write. */
  known?: readonly WithId[]
  /** Refusals that an earlier success would cause as well. */
  alsoAfter?: (error: unknown) => boolean
  /** Makes of the record that is found what this press asks for. Until that has succeeded, the doubt remains. */
  adopt?: (found: Found, about: FoundAfterPress) => Promise<Answer | Found>
}

/** Why earlier tries failed, as far as this page has seen it. */
const failures = new Map<string, unknown>()

type Search<Found extends WithId> = Pick<OnceOnlyWrite<unknown, Found>, 'lookUp' | 'isResult'>

async function readRecords<Found extends WithId>(
  { lookUp }: Search<Found>,
  isRecent: IsRecent,
  telling: Omit<LookUpOptions, 'signal'> = QUIET,
) {
  try {
    return await lookUp({ signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS), ...telling }, isRecent)
  } catch (error) {
    // Some members may write what they may not read. They can only try again.
    if (getHttpStatus(error) === 403) return []
    throw error
  }
}

async function findNew<Found extends WithId>(write: Search<Found>, { known, sentAt }: Try) {
  const { isResult = () => true } = write
  const records = await readRecords(write, mayComeOfTry(sentAt))
  return records.find((found) => !known.includes(found.id) && isResult(found))
}

const LOOK_AGAIN_MS = 1000

async function findOnceDone<Found extends WithId>(write: Search<Found>, earlier: NotedTry): Promise<Found | undefined> {
  const found = await findNew(write, earlier)
  const isAtWork = Date.now() < earlier.workEndsAt
  if (found || !isAtWork) return found
  await new Promise((resolve) => setTimeout(resolve, LOOK_AGAIN_MS))
  return findOnceDone(write, earlier)
}

/** What an earlier write has made although nobody has heard of it, for a form that has turned to somebody else since. */
export async function findUnheard<Found extends WithId>(
  subject: readonly unknown[],
  search: Search<Found>,
): Promise<Found | undefined> {
  const earlier = await findTry(hashKey(subject))
  return earlier && findOnceDone(search, earlier)
}

function digestWords(says: unknown): Promise<string> {
  const words = hashKey([says])
  return digestText(words).catch(() => words)
}

/** A try on its way. Two that waited for the connection set out together; the second must not overtake. */
interface Attempt {
  /** As it was sent, once it has been. */
  sent?: Try
  end?: Promise<unknown>
}

const underWay = new Map<string, Attempt>()

async function sendOrFind<Answer, Found extends WithId>(
  key: string,
  write: OnceOnlyWrite<Answer, Found>,
  session: number,
  attempt: Attempt,
) {
  const twin = underWay.get(key)
  await write.ahead?.()
  const earlier = await findTry(key)
  const { sentAt } = earlier ?? { sentAt: Date.now() }
  const isRecent = mayComeOfTry(sentAt)
  const said = await digestWords(write.says)
  const withThis = (saidBefore: readonly string[] = []) => [...new Set(saidBefore).add(said)]
  const adopt = async (found: Found, allSaid: readonly string[]) => {
    const isAsSent = async (words: unknown) => allSaid.includes(await digestWords(words))
    return write.adopt?.(found, { isCorrected: allSaid.length > 1, isRecent, isAsSent }) ?? found
  }
  if (earlier) {
    await noteTry(key, { ...earlier, said: withThis(earlier.said) })
    // While the service can't say, nothing is sent again and the earlier failure stands.
    const found = await findOnceDone(write, earlier).catch((error) =>
      Promise.reject(asNews(failures.get(key) ?? error)),
    )
    if (found) return adopt(found, withThis(earlier.said))
  }
  // Without an answer nothing is sent: a record of long ago could pass for the result of a write that failed.
  const known = earlier?.known ?? (write.known ?? (await readRecords(write, isRecent, HELD))).map(({ id }) => id)
  await twin?.end?.catch(() => {})
  // The twin may have been done before this one had read what is there.
  const sent = { known, sentAt, ...twin?.sent, said: withThis((twin?.sent ?? earlier)?.said) }
  attempt.sent = sent
  if (twin) {
    const found = await findNew(write, sent)
    if (found) return adopt(found, sent.said)
  }
  // Noted before it leaves: the page may be gone when the answer comes.
  await noteTry(key, sent)
  if (isSessionOver(session)) {
    await endTry(key)
    throw new SessionOverError()
  }
  try {
    return await write.send(HELD)
  } catch (error) {
    if (isSessionOver(session)) throw error
    const isUnknown = isOutcomeUnknown(error)
    if (isUnknown) failures.set(key, error)
    else if (!earlier) await endTry(key)
    if (!isUnknown && !write.alsoAfter?.(error)) throw error
    const found = await findNew(write, sent).catch(() => undefined)
    if (!found) throw error
    return adopt(found, [said])
  }
}

/**
 * The body of a `mutationFn` whose write must not happen twice. When its outcome is unknown the service is asked for
 * the result, at once and again before a second press sends anything; a new record that is found is the answer.
 */
export async function sendOnce<Answer, Found extends WithId>(
  write: OnceOnlyWrite<Answer, Found>,
): Promise<Answer | Found> {
  const key = hashKey(write.subject)
  const session = getSessionNumber()
  const attempt: Attempt = {}
  const end = sendOrFind(key, write, session, attempt)
  attempt.end = end
  underWay.set(key, attempt)
  try {
    const answer = await end
    failures.delete(key)
    await noteAnswer(key)
    return answer
  } catch (error) {
    // Whoever is signed in by now has sent nothing.
    if (isSessionOver(session)) throw new SessionOverError()
    noteFailure(key, error)
    tellRefusal(error)
    throw error
  } finally {
    if (underWay.get(key) === attempt) underWay.delete(key)
  }
}
