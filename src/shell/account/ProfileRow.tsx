import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Separator } from '@/ui/Separator'

interface ProfileRowProps {
  /** Null where the group's own title says it. */
  label: string | null
  value?: ReactNode
  /** Addresses, numbers and codes read from left to right. */
  isLtr?: boolean
  valueClassName?: string
  /** Badges and buttons; they take a line of their own where the value needs the width. */
  end?: ReactNode
}

export function ProfileRow({ label, value, isLtr = false, valueClassName, end }: ProfileRowProps) {
  return (
    <div className="flex min-h-16 flex-wrap items-center gap-x-3 gap-y-2 px-card py-2.5">
      <div className="min-w-0 grow basis-40">
        {label && <p className={value ? 'text-caption text-ink-3' : 'font-semibold text-body-2 text-ink'}>{label}</p>}
        {value && (
          <p
            dir={isLtr ? 'ltr' : undefined}
            className={joinClassNames(
              'font-semibold text-body-2 text-ink wrap-anywhere',
              isLtr && 'text-end',
              valueClassName,
            )}
          >
            {value}
          </p>
        )}
      </div>
      {end && <div className="ms-auto flex items-center gap-2">{end}</div>}
    </div>
  )
}

/** What the user has not given yet. */
export function MissingValue({ children }: { children: ReactNode }) {
  return <span className="font-normal text-ink-3">{children}</span>
}

export function RowDivider() {
  return <Separator className="mx-card w-auto bg-hairline" />
}
