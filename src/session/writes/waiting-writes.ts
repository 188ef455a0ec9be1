import { onlineManager, type QueryClient } from '@tanstack/react-query'
import { holdReloadWhile } from '@/shared/app-release'
import { i18n } from '@/texts'
import { toast } from '@/ui/toasts/toast'

const NOTICE = { id: 'write-waits', duration: 6000 }

/** Tells once of each write that waits for the connection, and lets no reload drop it; the returned function ends it. */
export function installWaitingWriteNotice(cache: QueryClient): () => void {
  const writes = cache.getMutationCache()
  const told = new Set<number>()

  // A write that is queued behind another one is paused too, and needs no word while the device is online.
  const tellOfWaiting = () => {
    if (onlineManager.isOnline()) return
    for (const { mutationId, state, meta } of writes.getAll()) {
      if (!state.isPaused || meta?.connectionToast === false || told.has(mutationId)) continue
      told.add(mutationId)
      toast.info(i18n.t('common:writeWaitsMessage'), NOTICE)
    }
  }

  const stopWrites = writes.subscribe(tellOfWaiting)
  const stopOnline = onlineManager.subscribe((isOnline) => {
    if (!isOnline) return tellOfWaiting()
    if (told.size > 0) toast.dismiss(NOTICE.id)
    told.clear()
  })
  const stopHolding = holdReloadWhile(() => cache.isMutating() > 0)
  return () => {
    stopHolding()
    stopWrites()
    stopOnline()
  }
}
