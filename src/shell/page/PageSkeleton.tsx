import { Container } from '@/ui/Container'
import { Skeleton } from '@/ui/Skeleton'

/** Stands in for a page whose code is on its way; one that comes quickly never shows it. */
export function PageSkeleton() {
  return (
    <Container aria-hidden data-slot="page-skeleton" className="gap-3 pt-1">
      <Skeleton className="h-24 rounded-card" />
      <Skeleton className="h-44 rounded-card" />
      <Skeleton className="h-44 rounded-card" />
    </Container>
  )
}
