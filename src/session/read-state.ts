import { getHttpStatus } from '@/shared/lib/api/api-errors'
import { isUnreadable } from './query-helpers'

/** As much of a query's result as it takes to show it. A hook that joins or reshapes queries answers with this too. */
export interface Read<Data = unknown> {
  data: Data | undefined
  error: unknown
  isError: boolean
  isPaused: boolean
  isEnabled: boolean
  isPlaceholderData?: boolean
  refetch: () => unknown
}

export type ReadState = 'notFound' | 'forbidden' | 'unreadable' | 'loading' | 'off' | 'ready'

/** The answers that a page has a screen of its own for. They are about its subject, which is the first read. */
interface OwnScreens {
  notFound?: boolean
  forbidden?: boolean
}

const isRefused = ({ error }: Read) => getHttpStatus(error) === 403

/** What a screen that needs all of these reads can show. */
export function getReadState(reads: readonly Read[], own: OwnScreens = {}): ReadState {
  const [subject] = reads
  // What is known to be gone or refused isn't shown from the cache either.
  if (own.notFound && subject && (getHttpStatus(subject.error) === 404 || subject.data === null)) return 'notFound'
  if (own.forbidden && subject && isRefused(subject)) return 'forbidden'

  const failed = reads.filter(isUnreadable)
  if (failed.length > 0) return failed.some(isRefused) ? 'forbidden' : 'unreadable'

  const missing = reads.filter(({ data }) => data === undefined)
  if (missing.length === 0) return 'ready'
  // A query that is switched off stays pending for ever.
  return missing.some(({ isEnabled }) => isEnabled) ? 'loading' : 'off'
}

/** A read that a screen can do without: while it is switched off, as for want of a right, it counts as `instead`. */
export function whenOff<Data, Instead>(read: Read<Data>, instead: Instead): Read<Data | Instead> {
  if (read.isEnabled) return read
  return { data: instead, error: null, isError: false, isPaused: false, isEnabled: false, refetch: () => {} }
}
