import { type RefObject, useEffect } from 'react'

/** Less than this is a browser bar, not a keyboard. */
const KEYBOARD_MIN_HEIGHT = 50

function clearPlacement(panel: HTMLElement) {
  panel.style.removeProperty('height')
  panel.style.removeProperty('bottom')
}

/** Lifts the panel onto the keyboard and, where it is taller than what remains visible, cuts it to that. */
function placeAboveKeyboard(panel: HTMLElement, viewport: VisualViewport) {
  clearPlacement(panel)
  if (panel.offsetHeight > viewport.height) panel.style.height = `${viewport.height}px`
  const hidden = panel.offsetTop + panel.offsetHeight - (viewport.offsetTop + viewport.height)
  if (hidden > 0) panel.style.bottom = `${hidden}px`
  document.activeElement?.scrollIntoView({ block: 'nearest' })
}

/**
 * Keeps a sheet whole while the on-screen keyboard is open, and puts it back as soon as the keyboard closes, even
 * when the field keeps the focus. Browsers that shrink the page for the keyboard never get here.
 */
export function useDrawerKeyboardReset(ref: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const panel = ref.current
    if (!panel) return
    const viewport = window.visualViewport
    const reset = () => clearPlacement(panel)
    const follow = () => {
      if (!viewport || viewport.scale > 1) return
      const covered = window.innerHeight - viewport.height
      if (covered < KEYBOARD_MIN_HEIGHT) reset()
      else if (covered > KEYBOARD_MIN_HEIGHT && panel.contains(document.activeElement))
        placeAboveKeyboard(panel, viewport)
    }
    viewport?.addEventListener('resize', follow)
    panel.addEventListener('focusin', follow)
    document.addEventListener('focusout', reset, true)
    return () => {
      viewport?.removeEventListener('resize', follow)
      panel.removeEventListener('focusin', follow)
      document.removeEventListener('focusout', reset, true)
      reset()
    }
  }, [ref])
}
