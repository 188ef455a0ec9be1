/*
 * Stacks or lines up the caller's cards under an optional heading with an icon, a description and
 * actions. It holds no state, and parts that aren't given leave no empty element behind. The cards
 * themselves come as children and keep their own frames.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

const ICON_COLORS = { primary: 'text-accent', warning: 'text-waiting-solid', neutral: 'text-ink-3' }

interface SectionGroupProps {
  title?: ReactNode
  description?: ReactNode
  action?: ReactNode
  tourReplay?: ReactNode
  icon?: ReactNode
  /**
   * Tints the icon only; the title's colour follows the size.
   */
  color?: keyof typeof ICON_COLORS
  /** `compact` gives the small grey title that detail pages have above their cards. */
  size?: 'default' | 'compact'
  /** `row` sets the cards side by side where there is room. */
  direction?: 'column' | 'row'
  className?: string
  children?: ReactNode
}

/** Cards under one title, which starts where the texts inside the cards do. */
export function SectionGroup({
  title,
  description,
  action,
  tourReplay,
  icon,
  color = 'primary',
  size = 'default',
  direction = 'column',
  className,
  children,
}: SectionGroupProps) {
  // The description isn't counted: alone it still gets the padded block, but no empty title row
  // above it.
  const hasTitleRow = title || icon || action || tourReplay
  // With an icon the description is indented by 6.5 spacing units, the icon's 4.5 plus the gap of
  // 2, so it starts under the title; a change to either needs the same change there. In a row the
  // cards share the width equally from the md breakpoint up, and below it they stay stacked.
  return (
    <div data-slot="section-group" className={joinClassNames('flex flex-col gap-2', className)}>
      {(hasTitleRow || description) && (
        <div className="px-4">
          {hasTitleRow && (
            <div className="flex items-center justify-between gap-3">
              <div className="flex min-w-0 items-center gap-2">
                {icon && (
                  <span
                    className={joinClassNames('shrink-0 [&_svg]:size-4.5 [&_svg]:stroke-[1.75]', ICON_COLORS[color])}
                  >
                    {icon}
                  </span>
                )}
                {title && (
                  <h3
                    className={joinClassNames(
                      'min-w-0 wrap-anywhere',
                      size === 'compact' ? 'text-caption text-ink-3' : 'font-semibold text-body-2 text-ink',
                    )}
                  >
                    {title}
                  </h3>
                )}
              </div>
              {(tourReplay || action) && (
                <div className="flex h-6 shrink-0 items-center gap-2">
                  {tourReplay}
                  {action}
                </div>
              )}
            </div>
          )}
          {description && (
            <p className={joinClassNames('text-caption text-ink-3', Boolean(icon) && 'ps-6.5')}>{description}</p>
          )}
        </div>
      )}
      <div
        className={joinClassNames(
          'flex flex-col gap-3',
          direction === 'row' && 'md:flex-row md:items-start md:*:flex-1',
        )}
      >
        {children}
      </div>
    </div>
  )
}
