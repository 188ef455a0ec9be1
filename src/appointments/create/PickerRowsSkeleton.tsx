import { Skeleton } from '@/ui/Skeleton'

/**
 * Serves as the row keys and as the upper limit: a count of 3 draws three rows, a count of 8 still
 * draws five.
 */
const ROWS = ['a', 'b', 'c', 'd', 'e']

/** Rows of a picker that are still loading. */
export function PickerRowsSkeleton({ count, hasAvatar = false }: { count: number; hasAvatar?: boolean }) {
  return (
    <div aria-busy>
      {ROWS.slice(0, count).map((row) => (
        <div key={row} className="flex h-16 items-center gap-3">
          {hasAvatar && <Skeleton className="size-10 rounded-full" />}
          <div className="flex flex-1 flex-col gap-2">
            <Skeleton className="h-3.5 w-2/5 rounded-full" />
            <Skeleton className="h-3 w-3/5 rounded-full" />
          </div>
        </div>
      ))}
    </div>
  )
}
