import { onlineManager, type QueryClient } from '@tanstack/react-query'
import { clearLocalCaches } from '@/session/local-caches'

/**
 * Forgets what was read from the service and reads anew what is on the screen; fails when that can't be had.
 * The screen keeps what it shows until then, and writes that wait for a connection are no cache: they stay.
 */
export async function clearAppCache(cache: QueryClient): Promise<void> {
  if (!onlineManager.isOnline()) throw new Error('No connection to read anything anew')
  await clearLocalCaches()
  cache.removeQueries({ type: 'inactive' })
  await cache.refetchQueries({ type: 'active' }, { throwOnError: true })
}
