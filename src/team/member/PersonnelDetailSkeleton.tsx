import { Container } from '@/ui/Container'
import { ListSkeleton, TextSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'

export function PersonnelDetailSkeleton() {
  return (
    <Container aria-hidden>
      <div className="flex items-center gap-4 px-4">
        <Skeleton className="size-16 rounded-full" />
        <TextSkeleton />
      </div>
      <Skeleton className="mt-14 mb-14 h-40 rounded-card" />
      <ListSkeleton card rows={3} leading="none" />
    </Container>
  )
}

export function PersonnelTabSkeleton() {
  return (
    <Container aria-hidden className="pt-1">
      <ListSkeleton card />
    </Container>
  )
}
