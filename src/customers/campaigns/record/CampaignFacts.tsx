/*
 * Lays out label and value pairs as a description list, with an optional hint below a pair.
 */
import { joinClassNames } from '@/shared/class-names'

export interface CampaignFact {
  /**
   * Also serves as the React key, so no two facts in one list may share a label.
   */
  label: string
  value: string
  /**
   * Takes a line of its own across both columns; an empty one is left out.
   */
  hint?: string
}

/** Who gets the message, what it costs and when it goes. */
export function CampaignFacts({ facts, className }: { facts: readonly CampaignFact[]; className?: string }) {
  return (
    <dl className={joinClassNames('divide-y divide-hairline', className)}>
      {facts.map(({ label, value, hint }) => (
        <div key={label} className="grid grid-cols-[auto_1fr] items-baseline gap-x-4 py-3.5">
          <dt className="text-caption text-ink-3">{label}</dt>
          <dd className="text-end font-semibold text-body-2 wrap-anywhere">{value}</dd>
          {hint && <dd className="col-span-2 text-caption text-ink-3">{hint}</dd>}
        </div>
      ))}
    </dl>
  )
}
