/*
 * Draws the heading of a page: its title as the `h1`, with an optional description, icon and
 * action. It has two layouts. A contained icon gets a tile with title and description side by side
 * to it; in all other cases icon, title and action share a row and the description follows below.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { ICON_TONES, type IconTone } from '../icon-tones'

interface PageHeaderProps {
  title: ReactNode
  description?: ReactNode
  action?: ReactNode
  icon?: ReactNode
  /** `contained` puts the icon in a tinted tile beside both lines. */
  iconVariant?: 'inline' | 'contained'
  /**
   * Colours the icon in both layouts; the tile's background takes it up in the contained one only.
   */
  iconColor?: IconTone
  className?: string
}

/**
 * Used by both layouts, so a change here reaches either. `min-w-0` lets the title shrink within
 * its row and wrap, where a long one would otherwise press against the action.
 */
const TITLE = 'min-w-0 font-bold text-ink text-title-2 wrap-anywhere'
const DESCRIPTION = 'text-caption text-ink-3 wrap-anywhere'

export function PageHeader({
  title,
  description,
  action,
  icon,
  iconVariant = 'inline',
  iconColor = 'primary',
  className,
}: PageHeaderProps) {
  const tone = ICON_TONES[iconColor]
  // Asking for `contained` without an icon falls through to the layout below, so no empty tile is
  // drawn. With an action everything lines up at the top, which keeps the button level with the
  // title when the text runs over several lines.
  if (icon && iconVariant === 'contained') {
    return (
      <header
        className={joinClassNames(
          'flex justify-between gap-3 px-4',
          action ? 'items-start' : 'items-center',
          className,
        )}
      >
        <div className={joinClassNames('flex min-w-0 gap-3', action ? 'items-start' : 'items-center')}>
          <span
            className={joinClassNames(
              'flex size-10 shrink-0 items-center justify-center rounded-control [&_svg]:size-5 [&_svg]:stroke-[1.75]',
              tone.background,
              tone.color,
            )}
          >
            {icon}
          </span>
          <div className="min-w-0">
            <h1 className={TITLE}>{title}</h1>
            {description && <p className={DESCRIPTION}>{description}</p>}
          </div>
        </div>
        {action && <div className="shrink-0">{action}</div>}
      </header>
    )
  }
  // The description stands outside the row, so it has the full width, also beneath the icon and
  // the action.
  return (
    <header className={joinClassNames('flex flex-col px-4', className)}>
      <div className="flex items-center justify-between gap-3">
        <div className="flex min-w-0 items-center gap-2.5">
          {icon && (
            <span className={joinClassNames('shrink-0 [&_svg]:size-5.5 [&_svg]:stroke-[1.75]', tone.color)}>
              {icon}
            </span>
          )}
          <h1 className={TITLE}>{title}</h1>
        </div>
        {action && <div className="shrink-0">{action}</div>}
      </div>
      {description && <p className={DESCRIPTION}>{description}</p>}
    </header>
  )
}
