import type { TourAnchor } from '../places/tour-anchors'

const RETRY_MS = 50
const PATIENCE_MS = 1000

/** The first element of that name that is laid out. */
export function findVisibleAnchor(anchor: TourAnchor): Element | undefined {
  return [...document.querySelectorAll(`[data-tour="${anchor}"]`)].find(
    (element) => element.getClientRects().length > 0,
  )
}

const isPageLoading = () => document.querySelector('main [data-slot="skeleton"]') !== null

interface Search {
  onFound: (element: Element) => void
  onMissing: () => void
}

/** Looks until the element is there, or has had its time on a page that is no longer loading. The returned function gives up. */
export function searchAnchor(anchor: TourAnchor, { onFound, onMissing }: Search): () => void {
  let waited = 0
  const look = () => {
    const element = findVisibleAnchor(anchor)
    if (!element && waited < PATIENCE_MS) {
      waited = isPageLoading() ? 0 : waited + RETRY_MS
      return
    }
    clearInterval(timer)
    if (element) onFound(element)
    else onMissing()
  }
  const timer = setInterval(look, RETRY_MS)
  return () => clearInterval(timer)
}
