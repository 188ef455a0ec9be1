import { useLayoutEffect, useState } from 'react'

/**
 * Stands in a panel that is drawn anew at each opening. A field with `autoFocus` has the focus before the kit notes
 * where it came from, so that it would be lost on closing.
 */
export function FocusReturn() {
  const [opener] = useState(() => document.activeElement)
  useLayoutEffect(
    () => () =>
      queueMicrotask(() => {
        const isLost = document.activeElement === document.body
        if (isLost && opener instanceof HTMLElement) opener.focus({ preventScroll: true })
      }),
    [opener],
  )
  return null
}
