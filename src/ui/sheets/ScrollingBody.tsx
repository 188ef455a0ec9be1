import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

/** A long text has nothing to take the focus, and without the focus the keys can't scroll it. */
function keepInReachOfKeys(body: HTMLDivElement) {
  const observer = new ResizeObserver(() => {
    if (body.scrollHeight > body.clientHeight && !body.querySelector('a, button, input, textarea')) body.tabIndex = 0
    else body.removeAttribute('tabindex')
  })
  observer.observe(body)
  return () => observer.disconnect()
}

/** The part of a sheet or dialog that takes the height that is left, and scrolls. */
export function ScrollingBody({ className, ...props }: Omit<ComponentProps<'div'>, 'ref'>) {
  return (
    <div
      {...props}
      ref={keepInReachOfKeys}
      className={joinClassNames(
        'focus-ring min-h-0 flex-1 overflow-y-auto overscroll-contain focus-visible:-outline-offset-2',
        className,
      )}
    />
  )
}
