import { useWorkspaceStore } from '@/session/workspace.store'
import { Card } from '@/ui/Card'
import { Container } from '@/ui/Container'
import { Skeleton } from '@/ui/Skeleton'
import { usePrefetchBookingData } from './booking-data'

const BLOCKS = [
  { name: 'customer', height: 'h-16' },
  { name: 'service', height: 'h-16' },
  { name: 'time', height: 'h-12' },
  { name: 'notes', height: 'h-24' },
]

/** The shape of the page while its code is on the way; its data is asked for meanwhile. */
export function CreatePagePlaceholder() {
  usePrefetchBookingData(useWorkspaceStore((store) => store.currentBusinessId))
  return (
    <Container aria-hidden data-slot="page-skeleton" className="pb-3">
      <Card className="divide-y divide-hairline">
        {BLOCKS.map(({ name, height }) => (
          <div key={name} className="flex flex-col gap-4 px-3.75 py-4">
            <Skeleton className="my-1 h-4 w-24 rounded-full" />
            <Skeleton className={height} />
          </div>
        ))}
      </Card>
      <Skeleton className="mt-auto h-13" />
    </Container>
  )
}
