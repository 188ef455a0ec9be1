/*
 * Shows an icon beside a message, with an optional title above it, in the colours of one of three
 * tones. The role makes it a polite live region, so a screen reader can announce changes to its
 * text without moving the focus.
 */
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'

/**
 * The keys are also the type of the variant prop, so a tone added here can be used at once.
 */
const NOTICE_VARIANT_STYLES = {
  info: { frame: 'border-accent-edge bg-accent-tint/80 text-accent-deep', icon: 'text-accent' },
  warning: { frame: 'border-waiting-solid/25 bg-waiting-tint/70 text-waiting', icon: 'text-waiting-solid' },
  danger: { frame: 'border-rose/20 bg-rose-tint/80 text-rose', icon: 'text-rose' },
}

interface InlineNoticeProps {
  variant?: keyof typeof NOTICE_VARIANT_STYLES
  /**
   * Hidden from assistive technology, so the title or message has to carry its meaning.
   */
  icon: ReactNode
  title?: ReactNode
  message: ReactNode
  className?: string
}

/** A banner inside a page. */
export function InlineNotice({ variant = 'info', icon, title, message, className }: InlineNoticeProps) {
  const styles = NOTICE_VARIANT_STYLES[variant]
  return (
    <div
      role="status"
      data-slot="inline-notice"
      className={joinClassNames(
        'flex items-start gap-2.5 rounded-control border px-card py-3 text-caption',
        styles.frame,
        className,
      )}
    >
      <span aria-hidden className={joinClassNames('mt-0.5 shrink-0 [&_svg]:size-4 [&_svg]:stroke-[1.75]', styles.icon)}>
        {icon}
      </span>
      <div className="min-w-0 flex-1 wrap-anywhere">
        {title && <p className="font-semibold">{title}</p>}
        <div className={title ? 'mt-0.5' : undefined}>{message}</div>
      </div>
    </div>
  )
}
