import { type RefObject, useLayoutEffect, useRef } from 'react'

interface Anchor {
  element: HTMLElement
  top: number
}

/** Where it lies on the page, however far that is scrolled, or scaled back behind a sheet. */
const getTop = (element: Element | null): number =>
  element instanceof HTMLElement ? element.offsetTop + getTop(element.offsetParent) : 0

/** What begins in the view, from its top edge down. */
function findAnchors(parent: Element, edge: number): Anchor[] {
  return [...parent.children].flatMap((element) => {
    if (!(element instanceof HTMLElement)) return []
    const top = getTop(element)
    if (top >= edge) return top < edge + window.innerHeight ? { element, top } : []
    return top + element.offsetHeight > edge ? findAnchors(element, edge) : []
  })
}

/**
 * Holds what is being read in its place while rows come and go above it, for browsers that don't do so by themselves, such
 * as Safari. As in the others, a page that stands at its top shows what is new there.
 */
export function useScrollAnchor(): RefObject<HTMLDivElement | null> {
  const ref = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const content = ref.current
    if (!content || CSS.supports('overflow-anchor', 'auto')) return
    let place = 0
    let anchors: Anchor[] = []
    const look = () => {
      place = window.scrollY
      // The header covers as much of the page as it takes above the content.
      anchors = place > 0 ? findAnchors(content, place + getTop(content)) : []
    }
    const hold = () => {
      const anchor = anchors.find(({ element }) => element.offsetParent)
      const moved = anchor ? getTop(anchor.element) - anchor.top : 0
      // Counted from the noted place: a page that got shorter may have been scrolled back already.
      if (moved !== 0) window.scrollBy(0, place + moved - window.scrollY)
      look()
    }
    // A visit that moves to another day leaves the size as it is, and a phone that is turned leaves the rows.
    const rows = new MutationObserver(hold)
    const size = new ResizeObserver(hold)
    rows.observe(content, { childList: true, subtree: true })
    size.observe(content)
    window.addEventListener('scroll', look, { passive: true })
    return () => {
      rows.disconnect()
      size.disconnect()
      window.removeEventListener('scroll', look)
    }
  }, [])
  return ref
}
