import { type ReactNode, type RefObject, useEffect, useRef } from 'react'

export interface StickyActionBarProps {
  children?: ReactNode
  tourAnchor?: string
}

/** Less is a browser's own bar, which comes and goes while she scrolls. */
const KEYBOARD_MIN_HEIGHT = 100

/**
 * For the browser, a field under the bar is in sight. While she types in one above it, the page's view ends where the bar
 * begins. At other times it doesn't: the page would jump whenever a sheet gives back the focus.
 */
function useFieldsAbove(bar: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const { style } = document.documentElement
    let height = window.innerHeight
    const followKeyboard = () => {
      const covered = height - window.innerHeight
      height = window.innerHeight
      if (!bar.current || Math.abs(covered) < KEYBOARD_MIN_HEIGHT) return
      style.scrollPaddingBottom = ''
      const field = document.querySelector('main :read-write:focus')
      if (covered < 0 || !field || bar.current.contains(field)) return
      style.scrollPaddingBottom = `${height - bar.current.getBoundingClientRect().top}px`
      field.scrollIntoView({ block: 'nearest' })
    }
    window.addEventListener('resize', followKeyboard)
    return () => {
      window.removeEventListener('resize', followKeyboard)
      style.scrollPaddingBottom = ''
    }
  }, [bar])
}

/**
 * The final actions of a page: floats on the canvas at the foot of the screen, and the content fades out under it. A tap
 * beside its buttons is no tap on what it hides.
 */
export function StickyActionBar({ children, tourAnchor }: StickyActionBarProps) {
  const bar = useRef<HTMLDivElement>(null)
  useFieldsAbove(bar)
  return (
    <div
      ref={bar}
      data-slot="sticky-action-bar"
      data-tour={tourAnchor}
      className="sticky bottom-(--kavendo-page-bottom) z-20 mt-auto flex items-center gap-2 bg-linear-to-t from-60% from-canvas to-transparent pt-7 pb-3 [--kavendo-button-height:52px]"
    >
      {children}
    </div>
  )
}
