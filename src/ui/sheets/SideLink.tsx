import type { MouseEvent } from 'react'
import { Link, type LinkProps } from 'react-router'

interface SideLinkProps extends Omit<LinkProps, 'to' | 'onClick'> {
  to: string
  /** Of `useSideWay`: leaves the page, once it agrees to be left. */
  go: (path: string) => void
}

/** A link on a form that leads to further work. */
export function SideLink({ to, go, ...props }: SideLinkProps) {
  const follow = (event: MouseEvent) => {
    // A new tab or window leaves the form as it is.
    if (event.metaKey || event.ctrlKey || event.shiftKey) return
    event.preventDefault()
    go(to)
  }
  return <Link {...props} to={to} onClick={follow} />
}
