import type { UseQueryResult } from '@tanstack/react-query'
import { isErrorWithoutData } from '@/session/query-helpers'

type Reading = Pick<UseQueryResult, 'data' | 'isError' | 'isPaused'> & { isPlaceholderData?: boolean }

/** Offline, a question waits for the connection without ever failing; with a customer on the phone that is a failure too. */
export const isUnreadable = (query: Reading): boolean =>
  isErrorWithoutData(query) || (query.isPaused && (query.data === undefined || query.isPlaceholderData === true))
