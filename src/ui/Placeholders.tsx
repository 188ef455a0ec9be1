import { joinClassNames } from '@/shared/class-names'
import { Card } from './Card'
import { Skeleton } from './Skeleton'

const count = (length: number) => Array.from({ length }, (_, index) => index)

const LEADING = { tile: 'size-10', avatar: 'size-10 rounded-full', none: null }
const ROW_HEIGHTS = { 1: 'h-13', 2: 'h-16', 3: 'h-22' }

interface ListSkeletonProps {
  rows?: number
  leading?: keyof typeof LEADING
  /** Of text in each row. */
  lines?: keyof typeof ROW_HEIGHTS
  /** A badge at the far edge of each row. */
  badge?: boolean
  /** Brings its own card; without it the rows stand in the caller's. */
  card?: boolean
  /** `px-0` in a sheet, which has its own inset. */
  className?: string
}

/** Rows that are still loading, as high as those of an `ActionList`. */
export function ListSkeleton({ rows = 4, leading = 'tile', lines = 2, badge, card, className }: ListSkeletonProps) {
  const Frame = card ? Card : 'div'
  return (
    <Frame aria-hidden className={joinClassNames('divide-y divide-hairline px-card', className)}>
      {count(rows).map((row) => (
        <div key={row} className={joinClassNames('box-content flex items-center gap-3', ROW_HEIGHTS[lines])}>
          {LEADING[leading] && <Skeleton className={joinClassNames('shrink-0', LEADING[leading])} />}
          <TextSkeleton lines={lines} className="flex-1" />
          {badge && <Skeleton className="h-6 w-16 shrink-0 rounded-full" />}
        </div>
      ))}
    </Frame>
  )
}

/** A title and the quiet lines under it. */
export function TextSkeleton({ lines = 2, className }: { lines?: number; className?: string }) {
  return (
    <div aria-hidden className={joinClassNames('flex min-w-0 flex-col gap-2', className)}>
      <Skeleton className="h-4 w-32 max-w-full rounded-small" />
      {count(lines - 1).map((line) => (
        <Skeleton key={line} className={joinClassNames('h-3.5 max-w-full rounded-small', line % 2 ? 'w-24' : 'w-44')} />
      ))}
    </div>
  )
}

const FIELD_HEIGHTS = { field: 'h-12', picker: 'h-16', textarea: 'h-24' }

interface FormSkeletonProps {
  /** How many plain fields, or the kind of each. */
  fields?: number | readonly (keyof typeof FIELD_HEIGHTS)[]
  /** The form's main button, at the foot of the page. */
  action?: boolean
}

/** A form that is still loading: one card of titled blocks. */
export function FormSkeleton({ fields = 3, action = true }: FormSkeletonProps) {
  const kinds = typeof fields === 'number' ? count(fields).map(() => 'field' as const) : fields
  return (
    <div aria-hidden className={joinClassNames('flex flex-col gap-7', action && 'flex-1')}>
      <Card className="divide-y divide-hairline">
        {count(kinds.length).map((block) => (
          <div key={block} className="flex flex-col gap-4 px-card py-4">
            <Skeleton className="my-1 h-4 w-24 rounded-small" />
            <Skeleton className={FIELD_HEIGHTS[kinds[block] ?? 'field']} />
          </div>
        ))}
      </Card>
      {action && <Skeleton className="mt-auto h-13" />}
    </div>
  )
}

interface CardSkeletonProps {
  /** Of text, the title among them. */
  lines?: number
  /** The height of a figure, chart or picture under the text: `h-40`. */
  block?: string
  className?: string
}

/** A card that is still loading. */
export function CardSkeleton({ lines = 3, block, className }: CardSkeletonProps) {
  return (
    <Card aria-hidden className={joinClassNames('flex flex-col gap-4 p-card', className)}>
      <TextSkeleton lines={lines} className="py-1" />
      {block && <Skeleton className={block} />}
    </Card>
  )
}
