/*
 * Six styled divs that make up a card: the bordered frame and the parts that go inside it. They
 * share no state or context, so the caller's nesting alone decides the layout. Each takes
 * className out of its props and joins it after its own classes, then spreads the other props
 * last, so a caller can pass children, handlers or even another data-slot.
 */
import type { ComponentProps } from 'react'
import { joinClassNames } from '@/shared/class-names'

export function Card({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="card"
      className={joinClassNames('rounded-card border border-line bg-surface', className)}
      {...props}
    />
  )
}

export function CardHeader({ className, ...props }: ComponentProps<'div'>) {
  return <div data-slot="card-header" className={joinClassNames('flex flex-col p-card', className)} {...props} />
}

export function CardTitle({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="card-title"
      className={joinClassNames('font-semibold text-body-2 text-ink', className)}
      {...props}
    />
  )
}

export function CardDescription({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div data-slot="card-description" className={joinClassNames('text-caption text-ink-3', className)} {...props} />
  )
}

/** Follows a header, whose inset already parts the two; alone it is given its own top inset by the caller. */
export function CardContent({ className, ...props }: ComponentProps<'div'>) {
  return <div data-slot="card-content" className={joinClassNames('p-card pt-0', className)} {...props} />
}

/**
 * Has no top padding, like the content: the bottom inset of the part before it makes the gap, and
 * two insets would double it.
 */
export function CardFooter({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="card-footer"
      className={joinClassNames('flex items-center gap-2 p-card pt-0', className)}
      {...props}
    />
  )
}

// The minifier renames functions; whoever sorts children by name needs these to last.
Card.displayName = 'Card'
CardHeader.displayName = 'CardHeader'
CardTitle.displayName = 'CardTitle'
CardDescription.displayName = 'CardDescription'
CardContent.displayName = 'CardContent'
CardFooter.displayName = 'CardFooter'
