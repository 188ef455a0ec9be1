import type { QueryClient } from '@tanstack/react-query'
import { checkoutQueryKeys } from '@/session/query-keys'
import { useSessionStore } from '@/session/session.store'
import { useWorkspaceStore } from '@/session/workspace.store'
import { type Heard, hearNow, isSeen } from '@/session/writes/unseen-answers'
import { clearPaymentReturnDestination } from '../gateway/payment-return-destination'

// This file comes with the first screen: the records' schemas stay out of it.

export const CHECKOUT_PREFIX = 'kavendo:checkout:v1:'
export const END_RECORD = 'ended'

interface HeardEnd extends Heard {
  checkoutId: string
}

/** Of the tab alone: what one tab has heard while it was loaded anew is no news to the others. */
const HEARD_END_KEY = 'kavendo.checkout-end'

export function noteHeardEnd(checkoutId: string): void {
  const heard: HeardEnd = { checkoutId, ...hearNow() }
  try {
    sessionStorage.setItem(HEARD_END_KEY, JSON.stringify(heard))
  } catch {
    // A reload over an answer then leads to the order.
  }
}

/** The purchase that was over while the page was loaded anew, until its buyer has seen that. */
export function readUnseenEndId(): string | undefined {
  try {
    const heard: HeardEnd | null = JSON.parse(sessionStorage.getItem(HEARD_END_KEY) ?? 'null')
    return heard && !isSeen(heard) ? heard.checkoutId : undefined
  } catch {
    return undefined
  }
}

export function noteEndSeen(): void {
  try {
    sessionStorage.removeItem(HEARD_END_KEY)
  } catch {
    // Nothing was stored there either.
  }
}

function removeKeys(storage: 'localStorage' | 'sessionStorage', isUnwanted: (key: string) => boolean): void {
  try {
    const store = globalThis[storage]
    for (const key of Object.keys(store)) if (key.startsWith(CHECKOUT_PREFIX) && isUnwanted(key)) store.removeItem(key)
  } catch {
    // Whoever needs the storage next tells that it fails.
  }
}

let isCleanupInstalled = false

/**
 * An outcome that was told is forgotten with the session. What is still open, or has ended nobody knows how, stays under
 * the key of its buyer and business: whoever signs in again, or comes back from another business, finds her payment.
 */
export function installCheckoutBusinessCleanup(cache: QueryClient): void {
  if (isCleanupInstalled) return
  isCleanupInstalled = true
  // Earlier versions kept purchases for each tab.
  removeKeys('sessionStorage', () => true)
  useSessionStore.subscribe(({ isAuthenticated }, before) => {
    const isOver = before.isAuthenticated && !isAuthenticated
    if (isOver && !readUnseenEndId()) removeKeys('localStorage', (key) => key.endsWith(`:${END_RECORD}`))
  })
  let latest = useWorkspaceStore.getState().currentBusinessId
  useWorkspaceStore.subscribe(({ currentBusinessId }) => {
    const before = latest
    latest = currentBusinessId ?? before
    if (!before || before === latest) return
    clearPaymentReturnDestination()
    cache.removeQueries({ queryKey: checkoutQueryKeys.quotes })
  })
}
