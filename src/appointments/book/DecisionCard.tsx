import type { ReactNode } from 'react'

interface DecisionCardProps {
  day: string
  customer: string
  services: string
  time: string
  onOpen: () => void
  /** The answers to choose from, for whoever may give them. The good outcome comes first, on every card. */
  children?: ReactNode
}

/** A visit that needs a decision; pressed beside its buttons it opens. */
export function DecisionCard({ day, customer, services, time, onOpen, children }: DecisionCardProps) {
  return (
    <li className="@container border-hairline">
      <div className="flex flex-col gap-2 p-card @xl:flex-row @xl:items-center @xl:gap-7">
        <button
          type="button"
          onClick={onOpen}
          className="focus-ring -mx-2 -mt-2 flex min-w-0 flex-1 items-center justify-between gap-3 rounded-control p-2 text-start transition-colors duration-120 hover:bg-canvas active:bg-sunken last:-mb-2 @xl:-mb-2"
        >
          <span className="min-w-0">
            <span className="block font-semibold text-caption text-waiting">{day}</span>
            <span className="block truncate font-semibold text-body-2 text-ink">{customer}</span>
            <span className="block truncate text-caption text-ink-3">{services}</span>
          </span>
          <span className="shrink-0 font-semibold text-body-2 text-ink">{time}</span>
        </button>
        {children && <div className="flex gap-2 *:flex-1 @xl:*:w-37 @xl:*:flex-none">{children}</div>}
      </div>
    </li>
  )
}
