import { hashKey } from '@tanstack/react-query'
import { getHttpStatus, isOutcomeUnknown } from '@/shared/api-errors'
import { tellRefusal } from '../error-toasts'

interface WithId {
  id: string
}

export interface LookUpOptions {
  signal: AbortSignal
  skipErrorToast: true
}

interface OnceOnlyWrite<Answer, Found extends WithId> {
  /** What makes a second press the same write: its name, the business, and whatever `lookUp` compares. */
  subject: readonly unknown[]
  /** The options belong to the request: they keep it from telling of a failure that the look-up may disprove. */
  send: (options: { holdErrorToast: true }) => Promise<Answer>
  /** Asks the service, never the cache, for the records that look like this write's result. */
  lookUp: (options: LookUpOptions) => Promise<readonly Found[]>
  /** What was there before and so proves nothing. Without it, `lookUp` is asked once ahead of the write. */
  known?: readonly WithId[]
  /** Refusals that an earlier success would cause as well. */
  alsoAfter?: (error: unknown) => boolean
  /** Makes of the record that is found what this press asks for. Until that has succeeded, the doubt remains. */
  adopt?: (found: Found) => Promise<Answer | Found>
}

/** Whoever waits for the answer to a write has waited long already. */
const LOOK_UP_TIMEOUT_MS = 8000
/** Later than this, the same write is meant anew. */
const DOUBT_LASTS_MS = 30 * 60_000

/** A try of which nobody knows whether it was carried out. It outlives its page, which may be left and opened again. */
interface Doubt {
  error: unknown
  known: readonly WithId[]
  since: number
}
const doubts = new Map<string, Doubt>()

async function readMatches<Found extends WithId>({ lookUp }: OnceOnlyWrite<unknown, Found>) {
  try {
    return await lookUp({ signal: AbortSignal.timeout(LOOK_UP_TIMEOUT_MS), skipErrorToast: true })
  } catch (error) {
    // Some members may write what they may not read. They can only try again.
    if (getHttpStatus(error) === 403) return []
    throw error
  }
}

async function findNew<Found extends WithId>(write: OnceOnlyWrite<unknown, Found>, known: readonly WithId[]) {
  return (await readMatches(write)).find(({ id }) => !known.some((old) => old.id === id))
}

/** Tries that are on their way. Two that waited for the connection set out together; the second must not overtake. */
const underWay = new Map<string, Promise<unknown>>()

async function sendOrFind<Answer, Found extends WithId>(key: string, write: OnceOnlyWrite<Answer, Found>) {
  const { adopt = async (found: Found) => found } = write
  const twin = underWay.get(key)
  const earlier = doubts.get(key)
  const doubt = earlier && Date.now() - earlier.since < DOUBT_LASTS_MS ? earlier : undefined
  if (doubt) {
    // While the service can't say, nothing is sent again and the earlier failure stands.
    const found = await findNew(write, doubt.known).catch(() => Promise.reject(doubt.error))
    if (found) return adopt(found)
  }
  const known = doubt?.known ?? write.known ?? (await readMatches(write).catch(() => []))
  if (twin) {
    await twin.catch(() => {})
    const found = await findNew(write, known)
    if (found) return adopt(found)
  }
  try {
    return await write.send({ holdErrorToast: true })
  } catch (error) {
    if (isOutcomeUnknown(error)) doubts.set(key, { error, known, since: Date.now() })
    else if (!write.alsoAfter?.(error)) throw error
    const found = await findNew(write, known).catch(() => undefined)
    if (!found) throw error
    return adopt(found)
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
  const attempt = sendOrFind(key, write)
  underWay.set(key, attempt)
  try {
    const answer = await attempt
    doubts.delete(key)
    return answer
  } catch (error) {
    tellRefusal(error)
    throw error
  } finally {
    if (underWay.get(key) === attempt) underWay.delete(key)
  }
}
