import { Card } from '@/ui/Card'
import { TextSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'

/** Stands for a day that is still loading; nothing in it can be pressed. */
export function DaySkeleton({ hasVisits }: { hasVisits: boolean }) {
  return (
    <Card aria-hidden className="flex flex-col gap-7 p-card">
      <div className="flex items-center justify-between">
        <TextSkeleton />
        <Skeleton className="size-8 rounded-small" />
      </div>
      {hasVisits && (
        <>
          <TextSkeleton />
          <TextSkeleton />
        </>
      )}
    </Card>
  )
}
