/*
 * Lays out a row with an optional icon tile, a title, an optional description, and an action at
 * the far end. It holds no state and handles no presses.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { ICON_TONES, type IconTone } from '../icon-tones'

export interface IconInfoRowProps {
  icon?: ReactNode
  title: ReactNode
  description?: ReactNode
  /** A switch, a button or a value at the end of the row. */
  action?: ReactNode
  className?: string
  iconColor?: IconTone
  /** Dims the row; its action is disabled by the page. */
  disabled?: boolean
}

/**
 * The text column may shrink while the icon and the action keep their width, so a long title wraps
 * and doesn't push the action out. `disabled` changes the opacity alone; an action passed in still
 * answers to presses unless the caller disables it too.
 */
export function IconInfoRow({
  icon,
  title,
  description,
  action,
  className,
  iconColor = 'neutral',
  disabled = false,
}: IconInfoRowProps) {
  // Gives the tile its background and icon color; without an icon it goes unused.
  const tone = ICON_TONES[iconColor]
  return (
    <div className={joinClassNames('flex items-center justify-between gap-3', disabled && 'opacity-70', className)}>
      <div className="flex min-w-0 items-center gap-3">
        {icon && (
          <span
            className={joinClassNames(
              'flex size-10 shrink-0 items-center justify-center rounded-small [&_svg]:size-5 [&_svg]:stroke-[1.75]',
              tone.background,
              tone.color,
            )}
          >
            {icon}
          </span>
        )}
        <div className="min-w-0">
          <div className="font-semibold text-body-2 text-ink">{title}</div>
          {description && <div className="text-caption text-ink-3">{description}</div>}
        </div>
      </div>
      {action && <div className="flex shrink-0 items-center">{action}</div>}
    </div>
  )
}
