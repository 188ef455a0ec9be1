import { type Mutation, onlineManager, type QueryClient } from '@tanstack/react-query'
import { holdReloadWhile } from '@/shared/app-release'
import { getSessionNumber, isSignedOut } from '@/shared/token-store'
import { i18n } from '@/texts'
import { hideStandingNotice, showStandingNotice } from '@/ui/toasts/StandingNotice'
import { toast } from '@/ui/toasts/toast'
import { WRITES_PREFIX } from './tries'

/** For the connection, or behind another write; the user counts on it. */
export const isWaiting = ({ state, meta }: Mutation): boolean => state.isPaused && meta?.connectionToast !== false

const promised = new WeakSet<Mutation>()

/** The user was told that it will be done by itself, and nobody knows yet whether it was. */
export const isPromised = (write: Mutation): boolean => write.state.status === 'pending' && promised.has(write)

const WAITING_KEY = `${WRITES_PREFIX}waiting`

/** A phone closes an app that is out of sight, and what waited in it is gone. Only the next start can tell. */
function noteWaiting(isAny: boolean): void {
  try {
    if (isAny) sessionStorage.setItem(WAITING_KEY, String(getSessionNumber()))
    else sessionStorage.removeItem(WAITING_KEY)
  } catch {
    // Then nobody hears of it.
  }
}

function tellOfLostWrites(): void {
  try {
    const isHers = sessionStorage.getItem(WAITING_KEY) === String(getSessionNumber()) && !isSignedOut()
    if (isHers) toast.warning(i18n.t('common:writeLostMessage'), { duration: 0 })
  } catch {
    // Nothing was noted there either.
  }
  noteWaiting(false)
}

/**
 * Tells of the writes that wait for the connection, as long as one does or until the user closes the notice, and lets no
 * new release drop them; the returned function ends it.
 */
export function installWaitingWriteNotice(cache: QueryClient): () => void {
  tellOfLostWrites()
  const writes = cache.getMutationCache()
  const told = new Set<Mutation>()

  const followWaiting = () => {
    // A write that is queued behind another one is paused too, and needs no word while the device is online.
    const waiting = onlineManager.isOnline() ? [] : writes.getAll().filter(isWaiting)
    const isNews = waiting.some((write) => !told.has(write))
    if (isNews)
      showStandingNotice({ text: i18n.t('common:writeWaitsMessage'), brief: i18n.t('common:writeWaitsBrief') })
    else if (waiting.length === 0 && told.size > 0) hideStandingNotice()
    if (isNews || waiting.length < told.size) noteWaiting(waiting.length > 0)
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
