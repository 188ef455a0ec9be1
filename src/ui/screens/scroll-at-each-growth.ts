// No "pointerdown": the second half of a double tap, which is refused, has one, too.
const OWN_MOVES = ['mousedown', 'touchmove', 'wheel', 'keydown']

/** Until all of it has come, a page is too short to be scrolled to a place, or pushes it down: until the user moves on. */
export function scrollAtEachGrowth(element: Element, scroll: () => void): () => void {
  const growth = new ResizeObserver(scroll)
  const stop = () => {
    growth.disconnect()
    for (const move of OWN_MOVES) window.removeEventListener(move, stop, true)
  }
  growth.observe(element)
  for (const move of OWN_MOVES) window.addEventListener(move, stop, { capture: true, passive: true })
  return stop
}
