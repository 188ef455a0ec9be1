import { useWorkspaceStore } from '@/session/workspace.store'
import { clearPaymentReturnDestination } from './payment-return-destination'

/** Earlier versions noted a purchase in several records. */
function removeOldRecords(): void {
  try {
    for (const key of Object.keys(localStorage))
      if (key.startsWith('kavendo:checkout:v1:')) localStorage.removeItem(key)
  } catch {
    // What can't be removed can't be read either.
  }
}

/** The way back from a payment is forgotten with its business. The purchase itself stays: she may come back to it. */
export function installCheckoutBusinessCleanup(): void {
  removeOldRecords()
  let latest = useWorkspaceStore.getState().currentBusinessId
  useWorkspaceStore.subscribe(({ currentBusinessId }) => {
    if (latest && currentBusinessId && currentBusinessId !== latest) clearPaymentReturnDestination()
    latest = currentBusinessId ?? latest
  })
}
