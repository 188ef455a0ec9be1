/*
 * Renders a tinted notice with an icon, a heading and, where given, a text and a row of actions.
 * `variant` picks one entry of `LOOKS`, whose class strings go to the card, the icon tile, the
 * heading and the action row. The string for the action row colours nothing itself: it redefines a
 * colour variable that the buttons inside inherit.
 */
import type { ComponentProps, ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Card } from './Card'

// Small buttons wear the pale tint of their colour, which is the card's own: on it they take a stronger one.
const LOOKS = {
  info: {
    card: 'border-accent-edge bg-accent-glow',
    tile: 'bg-accent/10 text-accent',
    title: 'text-accent-deep',
    action: '[--color-accent-tint:color-mix(in_srgb,var(--color-accent)_12%,white)]',
  },
  warning: {
    card: 'border-waiting-solid/25 bg-waiting-glow',
    tile: 'bg-waiting-tint text-waiting-solid',
    title: 'text-waiting',
    action: '[--color-waiting-tint:#fde68a]',
  },
  danger: {
    card: 'border-danger-solid/20 bg-danger-tint',
    tile: 'bg-danger-solid/10 text-danger-solid',
    title: 'text-danger',
    action: '[--color-danger-tint:color-mix(in_srgb,var(--color-danger-solid)_14%,white)]',
  },
}

/**
 * The native `title` attribute takes only a string and gives way to a heading that may be any
 * node.
 */
interface AlertCardProps extends Omit<ComponentProps<'div'>, 'title'> {
  variant?: keyof typeof LOOKS
  /**
   * Hidden from screen readers, so the title has to carry the meaning alone.
   */
  icon: ReactNode
  title: ReactNode
  description?: ReactNode
  /**
   * Only `undefined` and `null` leave the row out; a `false` from `condition && …` still renders
   * it, with its margin.
   */
  action?: ReactNode
}

/**
 * `children` among the props has no effect, since the card's own content wins over it.
 */
export function AlertCard({ variant = 'info', icon, title, description, action, className, ...props }: AlertCardProps) {
  const look = LOOKS[variant]
  return (
    <Card className={joinClassNames('flex items-start gap-3 p-card', look.card, className)} {...props}>
      <span
        aria-hidden
        className={joinClassNames(
          'flex size-10 shrink-0 items-center justify-center rounded-control [&_svg]:size-5 [&_svg]:stroke-[1.75]',
          look.tile,
        )}
      >
        {icon}
      </span>
      <div className="flex min-h-10 min-w-0 flex-1 flex-col justify-center">
        <h3 className={joinClassNames('font-semibold text-body-2 wrap-anywhere', look.title)}>{title}</h3>
        {/* An empty text keeps its line, so that a card whose text is still to come does not jump. */}
        {description !== undefined && description !== null && (
          <p className="min-h-6 text-body-2 text-ink wrap-anywhere">{description}</p>
        )}
        {action !== undefined && action !== null && (
          <div className={joinClassNames('mt-3 flex flex-col gap-2 *:w-full sm:flex-row sm:*:w-auto', look.action)}>
            {action}
          </div>
        )}
      </div>
    </Card>
  )
}
