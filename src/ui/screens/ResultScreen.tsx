/*
 * Fills a page with one outcome: an icon in a round tile, a title and a description, then details,
 * children and a row of actions. `variant` chooses icon and colours from one table, and `busy`
 * overrules both.
 */
import { CircleCheck, CircleX, Clock, Info } from 'lucide-react'
import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Spinner } from '../Spinner'

/**
 * The type of `variant` is read off these keys, so a new entry is accepted as a prop at once.
 */
const LOOKS = {
  success: { icon: CircleCheck, tile: 'bg-settled-tint text-settled' },
  error: { icon: CircleX, tile: 'bg-danger-tint text-danger-solid' },
  info: { icon: Info, tile: 'bg-accent-tint text-accent' },
  pending: { icon: Clock, tile: 'bg-waiting-tint text-waiting-solid' },
}

export interface ResultScreenProps {
  variant: keyof typeof LOOKS
  title: ReactNode
  /** Still finding out: a spinner turns in place of the icon. */
  busy?: boolean
  description?: ReactNode
  details?: ReactNode
  /** Buttons that share one row. */
  actions?: ReactNode
  children?: ReactNode
}

/** How something ended, a payment for example: one answer that fills the page. */
export function ResultScreen({ variant, title, busy, description, details, actions, children }: ResultScreenProps) {
  // With `busy` and "success" together the spinner turns on the neutral tile, so no outcome shows
  // before it is known.
  const { icon, tile } = LOOKS[variant]
  const Icon = busy ? Spinner : icon
  // `busy || undefined` leaves the attribute out when not busy, where `false` would be written as
  // "false". Only icon, title and description lie within `role="status"`, so details and buttons
  // aren't part of what is announced.
  return (
    <div
      aria-busy={busy || undefined}
      className="mx-auto flex min-h-[70dvh] w-full max-w-md flex-1 flex-col justify-center gap-7 px-3 py-7"
    >
      <div role="status" className="flex flex-col items-center gap-1 px-4 text-center">
        <span
          className={joinClassNames(
            'mb-3 flex size-16 items-center justify-center rounded-full',
            busy ? 'bg-sunken text-accent' : tile,
          )}
        >
          <Icon aria-hidden strokeWidth={1.75} className="size-8" />
        </span>
        <h1 className="font-semibold text-title-3 text-ink">{title}</h1>
        {description && <p className="text-body-2 text-ink-3">{description}</p>}
      </div>
      {details}
      {children}
      {actions && <div className="flex gap-2 [--kavendo-button-height:52px] *:min-w-0 *:flex-1">{actions}</div>}
    </div>
  )
}
