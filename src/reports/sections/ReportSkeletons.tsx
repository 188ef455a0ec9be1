/*
 * Draws the placeholders of a loading report: a card with a header line, filled with either one
 * block of a given height or five rows. Both share one card that is hidden from screen readers, so
 * a loading message for them has to come from elsewhere.
 */
import type { ReactNode } from 'react'
import { Card, CardContent, CardHeader } from '@/ui/Card'
import { Skeleton } from '@/ui/Skeleton'

function LoadingCard({ children }: { children: ReactNode }) {
  return (
    <Card aria-hidden>
      <CardHeader className="flex-row items-center gap-2.5">
        <Skeleton className="my-0.75 size-4.5 rounded-full" />
        <Skeleton className="h-4 w-32 rounded-small" />
      </CardHeader>
      <CardContent>{children}</CardContent>
    </Card>
  )
}

/**
 * React reads a number as pixels, so 288 becomes 288px; a string such as the default goes through
 * unchanged.
 */
export function ReportChartSkeleton({ height = '12rem' }: { height?: number | string }) {
  return (
    <LoadingCard>
      <Skeleton style={{ height }} />
    </LoadingCard>
  )
}

export function ReportListSkeleton() {
  return (
    <LoadingCard>
      {Array.from({ length: 5 }, (_, row) => row).map((row) => (
        <div key={row} className="flex h-16 items-center justify-between">
          <Skeleton className="h-4 w-40 rounded-small" />
          <Skeleton className="h-4 w-16 rounded-small" />
        </div>
      ))}
    </LoadingCard>
  )
}
