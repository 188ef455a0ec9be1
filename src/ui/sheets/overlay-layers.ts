import { createContext, use, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { noteSheetOpening } from '../press/double-tap'

// Sheets and dialogs in the order they were opened. Two that are no relatives in the component tree would both
// answer one Escape; only the last one may.
interface Layer {
  order: number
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

/**
 * For the frame around the panel: on its way out an overlay takes no tap, and lets none through to the page behind it.
 */
export const TAPS_END_HERE = 'data-closed:pointer-events-auto! data-closed:*:pointer-events-none'

interface CloseDetails {
  cancel: () => void
}

let openings = 0

/**
 * Connects a sheet or dialog with the page that opens it. While that page waits behind a loading screen, the overlay is
 * hidden, but its panel stays mounted with what was typed. Escape, a press outside and a swipe are refused where the
 * overlay can't be dismissed or lies under another one.
 */
export function useOverlay(open: boolean, onOpenChange: ((open: boolean) => void) | undefined, dismissible: boolean) {
  const isHeld = use(PageHeldContext)
  const [wasHeld, setWasHeld] = useState(false)
  const keepsPanel = open && (isHeld || wasHeld)
  if (keepsPanel !== wasHeld) setWasHeld(keepsPanel)
  const isShown = open && !isHeld

  // Counted at the opening: after a wait all come back at once, the inner ones first.
  const order = useRef(0)
  useEffect(() => {
    if (!open) return
    order.current = ++openings
    noteSheetOpening()
  }, [open])

  const close = useEffectEvent(() => {
    if (dismissible) onOpenChange?.(false)
  })
  useEffect(() => {
    if (!isShown) return
    const layer = { order: order.current, close: () => close() }
    setOpenLayers([...openLayers, layer].sort((one, other) => one.order - other.order))
    return () => setOpenLayers(openLayers.filter((other) => other !== layer))
  }, [isShown])

  const requestOpen = (next: boolean, details: CloseDetails) => {
    if (!next && (!dismissible || openLayers.at(-1)?.order !== order.current)) details.cancel()
    else onOpenChange?.(next)
  }
  return { isShown, keepsPanel, requestOpen }
}
