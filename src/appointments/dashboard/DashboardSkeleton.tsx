/*
 * Draws the greeting and two blocks below it as placeholders, inside the same Container and
 * PageContent as the real page, so that little moves when that takes over.
 */
import { Container } from '@/ui/Container'
import { Skeleton } from '@/ui/Skeleton'
import { PageContent } from '@/ui/screens/PageContent'
import { DashboardHeroSkeleton } from './DashboardHeroSkeleton'
import { MorningWash } from './MorningWash'

/** The shape of the page while its code is on the way. */
export function DashboardSkeleton() {
  // The first block's h-33.25 is also the height of UpcomingCardPlaceholder; change both together.
  return (
    <div aria-hidden data-slot="page-skeleton" className="relative isolate flex flex-1 flex-col">
      <MorningWash />
      <Container>
        <PageContent>
          <DashboardHeroSkeleton />
          <div className="flex flex-col gap-2">
            <Skeleton className="mx-4 my-1 h-4 w-28 rounded-small" />
            <Skeleton className="h-33.25 rounded-card" />
          </div>
          <Skeleton className="h-50 rounded-card" />
        </PageContent>
      </Container>
    </div>
  )
}
