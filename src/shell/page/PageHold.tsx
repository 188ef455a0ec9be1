import { type ReactNode, use, useLayoutEffect, useRef, useState } from 'react'
import { useLocation } from 'react-router'
import { PageHeldContext } from '@/ui/sheets/overlay-layers'

/** A hidden page has no height, so the browser forgets how far it was scrolled. */
function useKeptScroll(isCovered: boolean, pathname: string) {
  const kept = useRef({ pathname, top: 0 })
  useLayoutEffect(() => {
    if (isCovered) return
    if (kept.current.pathname === pathname) window.scrollTo(0, kept.current.top)
    const remember = () => {
      kept.current = { pathname, top: window.scrollY }
    }
    window.addEventListener('scroll', remember, { passive: true })
    return () => window.removeEventListener('scroll', remember)
  }, [isCovered, pathname])
}

interface PageHoldProps {
  /** What stands in front of the page for now. */
  cover: ReactNode
  children: ReactNode
}

/**
 * A page that was shown once stays mounted behind a loading or connection screen, hidden and out of reach, with all
 * that was typed into it and into its open sheets. One that hasn't been shown yet waits until nothing covers it.
 */
export function PageHold({ cover, children }: PageHoldProps) {
  const { pathname } = useLocation()
  const [shownPath, setShownPath] = useState<string>()
  if (!cover && shownPath !== pathname) setShownPath(pathname)
  const isCovered = Boolean(cover)
  // One hold may stand inside another.
  const isHeld = use(PageHeldContext) || isCovered
  useKeptScroll(isCovered, pathname)
  return (
    <>
      {cover}
      {(!isCovered || shownPath === pathname) && (
        <PageHeldContext value={isHeld}>
          <div hidden={isCovered} inert={isCovered} className="flex min-w-0 flex-1 flex-col">
            {children}
          </div>
        </PageHeldContext>
      )}
    </>
  )
}
