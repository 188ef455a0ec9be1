interface ScrollBox {
  scrollLeft: number
  scrollWidth: number
  clientWidth: number
}

/** At which ends of a scrolling tab list more tabs hide. Right-to-left boxes count their offset downwards from 0. */
export function getTabListEdges(box: ScrollBox, isRightToLeft: boolean): { start: boolean; end: boolean } {
  const range = box.scrollWidth - box.clientWidth
  if (range <= 1) return { start: false, end: false }
  const position = isRightToLeft ? Math.abs(box.scrollLeft) : box.scrollLeft
  return { start: position > 1, end: position < range - 1 }
}
