import { type Mutation, onlineManager, type QueryClient } from '@tanstack/react-query'
import { holdReloadWhile } from '@/shared/app-release'
import { i18n } from '@/texts'
import { hideStandingNotice, showStandingNotice } from '@/ui/toasts/StandingNotice'

/** For the connection, or behind another write; the user counts on it. */
export const isWaiting = ({ state, meta }: Mutation): boolean => state.isPaused && meta?.connectionToast !== false

const promised = new WeakSet<Mutation>()

/** The user was told that it will be done by itself, and nobody knows yet whether it was. */
export const isPromised = (write: Mutation): boolean => write.state.status === 'pending' && promised.has(write)

/**
 * Tells of the writes that wait for the connection, as long as one does or until the user closes the notice, and lets no
 * reload drop them; the returned function ends it.
 */
export function installWaitingWriteNotice(cache: QueryClient): () => void {
  const writes = cache.getMutationCache()
  const told = new Set<Mutation>()

  const followWaiting = () => {
    // A write that is queued behind another one is paused too, and needs no word while the device is online.
    const waiting = onlineManager.isOnline() ? [] : writes.getAll().filter(isWaiting)
    const isNews = waiting.some((write) => !told.has(write))
    if (isNews)
      showStandingNotice({ text: i18n.t('common:writeWaitsMessage'), brief: i18n.t('common:writeWaitsBrief') })
    else if (waiting.length === 0 && told.size > 0) hideStandingNotice()
    told.clear()
    for (const write of waiting) {
      told.add(write)
      promised.add(write)
    }
  }

  const stopWrites = writes.subscribe(followWaiting)
  const stopOnline = onlineManager.subscribe(followWaiting)
  const stopHolding = holdReloadWhile(() => cache.isMutating() > 0)
  return () => {
    stopHolding()
    stopWrites()
    stopOnline()
  }
}
