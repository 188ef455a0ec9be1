/*
 * Stands in for the appointment page while its data loads: a round picture beside two text lines,
 * a wide card, two buttons, then two larger cards that share a row on wide screens. It takes no
 * props and keeps no state, and aria-hidden keeps the empty shapes from being announced by screen
 * readers.
 */
import { Container } from '@/ui/Container'
import { Skeleton } from '@/ui/Skeleton'
import { PageContent } from '@/ui/screens/PageContent'

export function AppointmentDetailSkeleton() {
  return (
    <Container aria-hidden>
      <PageContent>
        <div className="flex flex-col gap-4">
          <div className="flex items-center gap-4 px-4">
            <Skeleton className="size-16 rounded-full" />
            <div className="flex flex-col gap-2">
              <Skeleton className="h-7 w-37 rounded-small" />
              <Skeleton className="h-6 w-24 rounded-full" />
            </div>
          </div>
          <Skeleton className="h-43 rounded-card md:h-27" />
          <div className="grid grid-cols-2 gap-2 lg:grid-cols-[200px_200px]">
            <Skeleton className="h-11" />
            <Skeleton className="h-11" />
          </div>
        </div>
        <div className="grid gap-7 lg:grid-cols-2 lg:gap-5">
          <Skeleton className="h-44 rounded-card" />
          <Skeleton className="h-44 rounded-card" />
        </div>
      </PageContent>
    </Container>
  )
}
