import { useLayoutEffect } from 'react'
import { useLocation, useNavigationType } from 'react-router'

/** How far each page in the history was scrolled, by the key of its entry. */
const tops = new Map<string, number>()

/** Shows every new page from its top, and one that the way back leads to as it was left. */
export function ScrollToTop() {
  const { pathname, key } = useLocation()
  const isReturn = useNavigationType() === 'POP'
  // biome-ignore lint/correctness/useExhaustiveDependencies: the path is what asks for the scroll
  useLayoutEffect(() => {
    // Newer browsers answer with a promise, which an effect must not return.
    void window.scrollTo(0, (isReturn && tops.get(key)) || 0)
  }, [pathname])
  useLayoutEffect(() => {
    const remember = () => void tops.set(key, window.scrollY)
    remember()
    window.addEventListener('scroll', remember, { passive: true })
    return () => window.removeEventListener('scroll', remember)
  }, [key])
  return null
}
