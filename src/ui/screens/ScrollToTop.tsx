import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'
import { scrollAtEachGrowth } from './scroll-at-each-growth'

/** By then a page that was read anew stands as it was left. */
const LOADING_MS = 10_000

/** How far each page in the history was scrolled when it was left, by the key of its entry. */
const tops = new Map<string, number>()

export const notePlace = (key: string) => void tops.set(key, window.scrollY)

/** Shows every new page from its top, and one that the way back leads to as it was left. */
export function ScrollToTop() {
  const { pathname, key } = useLocation()
  const isReturn = useNavigationType() === 'POP'
  // biome-ignore lint/correctness/useExhaustiveDependencies: the path is what asks for the scroll
  useLayoutEffect(() => {
    // Newer browsers answer with a promise, which an effect must not return.
    void window.scrollTo(0, 0)
  }, [pathname])
  // biome-ignore lint/correctness/useExhaustiveDependencies: every step back leads to another place, also on one path
  useLayoutEffect(() => {
    // The browser would take the place of a page for that of the one behind it, where the router undoes a step back.
    window.history.scrollRestoration = 'manual'
    if (!isReturn) return
    const top = tops.get(key) ?? 0
    const restore = () => void window.scrollTo(0, top)
    restore()
    if (top === 0) return
    const stop = scrollAtEachGrowth(document.body, restore)
    setTimeout(stop, LOADING_MS)
    return stop
  }, [key])
  return null
}
