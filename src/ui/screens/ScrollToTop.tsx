import { useLayoutEffect } from 'react'
import { useLocation } from 'react-router'

/** Shows every new page from its top. */
export function ScrollToTop() {
  const { pathname } = useLocation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the path is what asks for the scroll
  useLayoutEffect(() => {
    // Newer browsers answer with a promise, which an effect must not return.
    void window.scrollTo(0, 0)
  }, [pathname])
  return null
}
