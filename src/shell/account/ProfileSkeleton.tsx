/*
 * Draws placeholder shapes for the profile page while it loads. The head is a component of its
 * own, which ProfileLoadError also shows above its card. Both skeletons are hidden from screen
 * readers, since empty shapes have nothing to say.
 */
import { Container } from '@/ui/Container'
import { Skeleton } from '@/ui/Skeleton'
import { PageContent } from '@/ui/screens/PageContent'

export function ProfileHeroSkeleton() {
  return (
    <div aria-hidden className="flex items-center gap-4 px-4">
      <Skeleton className="size-16 shrink-0 rounded-full" />
      <div className="flex flex-1 flex-col gap-2">
        <Skeleton className="h-6 w-2/5" />
        <Skeleton className="h-5 w-24 rounded-full" />
        <Skeleton className="h-4 w-3/5" />
      </div>
    </div>
  )
}

export function ProfileSkeleton() {
  return (
    <Container aria-hidden>
      <PageContent>
        <ProfileHeroSkeleton />
        <Skeleton className="h-22 rounded-card" />
        <Skeleton className="h-44 rounded-card" />
      </PageContent>
    </Container>
  )
}
