import type { QueryClient } from '@tanstack/react-query'
import { checkoutQueryKeys } from '@/session/query-keys'
import { useWorkspaceStore } from '@/session/workspace.store'
import { clearPaymentReturnDestination } from '../gateway/payment-return-destination'

// This file comes with the first screen: the records' schemas stay out of it.

export const CHECKOUT_PREFIX = 'kavendo:checkout:v1:'

function removeKeys(isUnwanted: (key: string) => boolean): void {
  try {
    for (const key of Object.keys(sessionStorage)) {
      if (key.startsWith(CHECKOUT_PREFIX) && isUnwanted(key)) sessionStorage.removeItem(key)
    }
  } catch {
    // Whoever needs the storage next tells that it fails.
  }
}

/** What earlier versions of the app kept about a purchase. */
export const removeRetiredCheckoutKeys = (): void =>
  removeKeys((key) => key.includes(':intent:') || key.endsWith(':active'))

export const clearCheckoutStorage = (): void => removeKeys(() => true)

let isCleanupInstalled = false

/**
 * Nothing of one business's purchase is carried into another. Signed out, there is none for a while: whoever has to
 * sign in again after paying still finds her payment. The records are each user's own.
 */
export function installCheckoutBusinessCleanup(cache: QueryClient): void {
  if (isCleanupInstalled) return
  isCleanupInstalled = true
  removeRetiredCheckoutKeys()
  let latest = useWorkspaceStore.getState().currentBusinessId
  useWorkspaceStore.subscribe(({ currentBusinessId }) => {
    const before = latest
    latest = currentBusinessId ?? before
    if (!before || before === latest) return
    clearCheckoutStorage()
    clearPaymentReturnDestination()
    cache.removeQueries({ queryKey: checkoutQueryKeys.quotes })
  })
}
