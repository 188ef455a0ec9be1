import { type RefObject, useLayoutEffect, useRef } from 'react'

interface Anchor {
  element: HTMLElement
  top: number
}

/** Where it lies on the page, however far that is scrolled, or scaled back behind a sheet. */
const getTop = (element: Element | null): number =>
  element instanceof HTMLElement ? element.offsetTop + getTop(element.offsetParent) : 0

const findSeen = (parent: Element, edge: number) =>
  [...parent.children].filter(
    (element): element is HTMLElement =>
      element instanceof HTMLElement && getTop(element) + element.offsetHeight > edge,
  )

/** The row that the view begins with, and after it what it lies in. */
function findRow(parent: Element, edge: number): HTMLElement[] {
  const [first] = findSeen(parent, edge)
  if (!first) return []
  return getTop(first) < edge ? [...findRow(first, edge), first] : [first]
}

/** Where the row goes, its list stays, so that the next one comes up in its place; where the list goes, too, what is below. */
function findAnchors(content: Element, edge: number): Anchor[] {
  const elements = [...findRow(content, edge), ...findSeen(content, edge).slice(1)]
  return elements.map((element) => ({ element, top: getTop(element) }))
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
