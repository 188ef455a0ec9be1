import { useLayoutEffect, useState } from 'react'

/**
 * Stands in a panel that is drawn anew at each opening. A field with `autoFocus` has the focus before the kit notes
 * where it came from, so that it would be lost on closing.
 */
export function FocusReturn() {
  const [opener] = useState(() => document.activeElement)
  const [place] = useState(() => opener?.parentElement)
  const [pathname] = useState(() => window.location.pathname)
  useLayoutEffect(
    () => () =>
      queueMicrotask(() => {
        const isLost = document.activeElement === document.body
        // What was chosen may have taken the opener's place.
        const successor = opener?.isConnected ? opener : place?.querySelector('button')
        // It may also have led to another page, whose title then has the focus.
        const target = window.location.pathname === pathname ? successor : document.querySelector('h1')
        if (isLost && target instanceof HTMLElement) target.focus({ preventScroll: true })
      }),
    [opener, place, pathname],
  )
  return null
}
