import { type Mutation, onlineManager, type QueryClient } from '@tanstack/react-query'
import { holdReloadWhile } from '@/shared/app-release'
import { randomUuid } from '@/shared/random-uuid'
import { getSessionNumber, isSignedOut } from '@/shared/token-store'
import { i18n } from '@/texts'
import { hideStandingNotice, showStandingNotice } from '@/ui/toasts/StandingNotice'
import { toast } from '@/ui/toasts/toast'

/** For the connection, or behind another write; the user counts on it. */
export const isWaiting = ({ state, meta }: Mutation): boolean => state.isPaused && meta?.connectionToast !== false

const promised = new WeakSet<Mutation>()

/** The user was told that it will be done by itself, and nobody knows yet whether it was. */
export const isPromised = (write: Mutation): boolean => write.state.status === 'pending' && promised.has(write)

/** Each open page has a note and a lock of its own, both under one name. */
const PROMISES = 'kavendo.promised-writes:'

/**
 * A phone closes an app that is out of sight, and what was promised in it is gone. Only the next start can tell: it finds
 * the note, and nobody who holds the lock. The returned function notes whether anything is promised now.
 */
function keepNoteOfPromises(): (isAny: boolean) => void {
  const name = `${PROMISES}${randomUuid()}`
  let release: (() => void) | undefined
  return (isAny) => {
    if (isAny === Boolean(release)) return
    release?.()
    release = undefined
    try {
      if (!isAny) return localStorage.removeItem(name)
      localStorage.setItem(name, String(getSessionNumber()))
      const isKept = new Promise<void>((resolve) => {
        release = resolve
      })
      void navigator.locks.request(name, () => isKept)
    } catch {
      // Where the browser refuses either, nobody hears of it.
    }
  }
}

const BROKEN_PROMISE = { id: 'write-lost' }

/** The next user was promised nothing. */
export const forgetBrokenPromise = (): void => toast.dismiss(BROKEN_PROMISE.id)

function tellIfBroken(name: string): Promise<void> {
  return navigator.locks.request(name, { ifAvailable: true }, (lock) => {
    if (!lock) return
    const isHers = localStorage.getItem(name) === String(getSessionNumber()) && !isSignedOut()
    localStorage.removeItem(name)
    if (isHers) toast.warning(i18n.t('common:writeLostMessage'), { ...BROKEN_PROMISE, duration: 0 })
  })
}

async function tellOfBrokenPromises(): Promise<void> {
  try {
    await Promise.all(
      Object.keys(localStorage)
        .filter((name) => name.startsWith(PROMISES))
        .map(tellIfBroken),
    )
  } catch {
    // Then nothing was noted either.
  }
}

/**
 * Tells of the writes that wait for the connection, as long as one does or until the user closes the notice, and lets no
 * new release drop them; the returned function ends it.
 */
export function installWaitingWriteNotice(cache: QueryClient): () => void {
  void tellOfBrokenPromises()
  const notePromises = keepNoteOfPromises()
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
    notePromises(writes.getAll().some(isPromised))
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
