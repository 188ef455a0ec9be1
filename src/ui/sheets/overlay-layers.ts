import { createContext, use, useEffect, useEffectEvent, useId, useState, useSyncExternalStore } from 'react'

// Sheets and dialogs in the order they were opened. Two that are no relatives in the component tree would both
// answer one Escape; only the last one may.
interface Layer {
  id: string
  close: () => void
}
let openLayers: readonly Layer[] = []
const listeners = new Set<() => void>()

function setOpenLayers(layers: readonly Layer[]): void {
  openLayers = layers
  for (const listener of listeners) listener()
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** True while a sheet or dialog is open: what opens by itself waits until the user is done there. */
export function useIsLayerOpen(): boolean {
  return useSyncExternalStore(subscribe, isLayerOpen)
}

export const isLayerOpen = (): boolean => openLayers.length > 0

/** The phone's own back means the sheet on top, not the page beneath it. One that can't be dismissed stays. */
export const closeTopLayer = (): void => openLayers.at(-1)?.close()

/** True while a page waits behind a loading or connection screen: its open sheets are hidden with it and keep what was typed. */
export const PageHeldContext = createContext(false)

/** Tells the panel of an overlay to stay mounted although the overlay doesn't show. */
export const KeepPanelContext = createContext(false)

/** Hides an overlay while its page waits. The panel must outlive that: it holds what was typed. */
export function useHeldOverlay(open: boolean) {
  const isHeld = use(PageHeldContext)
  const [wasHeld, setWasHeld] = useState(false)
  const keepsPanel = open && (isHeld || wasHeld)
  if (keepsPanel !== wasHeld) setWasHeld(keepsPanel)
  return { isShown: open && !isHeld, keepsPanel }
}

interface CloseDetails {
  cancel: () => void
}

/**
 * The filter between an overlay's own wish to open or close (Escape, a press outside, a swipe) and the page that
 * holds its state: an overlay that can't be dismissed, or that lies under another one, stays.
 */
export function useOpenRequests(open: boolean, onOpenChange?: (open: boolean) => void, dismissible = true) {
  const id = useId()
  const close = useEffectEvent(() => {
    if (dismissible) onOpenChange?.(false)
  })
  useEffect(() => {
    if (!open) return
    setOpenLayers([...openLayers, { id, close: () => close() }])
    return () => setOpenLayers(openLayers.filter((layer) => layer.id !== id))
  }, [open, id])

  return (next: boolean, details: CloseDetails) => {
    if (!next && (!dismissible || openLayers.at(-1)?.id !== id)) details.cancel()
    else onOpenChange?.(next)
  }
}
