import { useSyncExternalStore } from 'react'
import { useIsLayerOpen } from '@/ui/sheets/overlay-layers'
import { useTourStage } from './tour-stage'

function isTyping(): boolean {
  const field = document.activeElement
  return (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) && field.value !== ''
}

function subscribeTyping(listener: () => void): () => void {
  const stop = new AbortController()
  for (const event of ['focusin', 'focusout', 'input']) {
    // While the focus moves, it is nowhere for a moment.
    document.addEventListener(event, () => setTimeout(listener), { signal: stop.signal })
  }
  return () => stop.abort()
}

/** Whether something may open by itself without cutting in on a sheet, a tour or half a word. */
export function useIsQuietMoment(): boolean {
  const isTourShown = useTourStage((stage) => stage.isShown)
  const isBusyTyping = useSyncExternalStore(subscribeTyping, isTyping)
  return !useIsLayerOpen() && !isTourShown && !isBusyTyping
}
