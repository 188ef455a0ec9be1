/*
 * Draws one entry of the menu as a router link with icon and label. Both values of `current` look
 * the same; only `aria-current` tells the open page from one above it.
 */
import type { LucideIcon } from 'lucide-react'
import { Link } from 'react-router'
import { joinClassNames } from '@/shared/class-names'

interface NavigationLinkProps {
  to: string
  label: string
  icon: LucideIcon
  /** "location": the open page lies below this one. */
  current?: 'page' | 'location'
  /**
   * Puts the target in place of the present history entry, so that the way back skips the page
   * left.
   */
  replace?: boolean
}

/**
 * `icon` is renamed because JSX needs a capital for a component. `<bdi>` keeps a label in another
 * script from disturbing the direction of the row.
 */
export function NavigationLink({ to, label, icon: Icon, current, replace }: NavigationLinkProps) {
  return (
    <Link
      to={to}
      replace={replace}
      aria-current={current}
      className={joinClassNames(
        'relative flex min-h-11 items-center gap-3 rounded-control px-3 py-1.5 text-body-2 transition-colors duration-120 focus-ring focus-visible:-outline-offset-2',
        'lg:min-h-10',
        current
          ? 'font-semibold text-accent-deep before:absolute before:inset-y-2.5 before:-start-3 before:w-0.75 before:rounded-e-full before:bg-accent'
          : 'text-ink-2 hover:bg-sunken active:bg-sunken',
      )}
    >
      <Icon aria-hidden className="size-5.5 shrink-0" strokeWidth={current ? 2 : 1.75} />
      <bdi className="min-w-0 wrap-anywhere">{label}</bdi>
    </Link>
  )
}
