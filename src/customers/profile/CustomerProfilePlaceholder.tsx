/*
 * Shows grey shapes in the layout of the customer profile and starts loading the customer at the
 * same time.
 */
import { useQuery } from '@tanstack/react-query'
import { useParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Container } from '@/ui/Container'
import { ListSkeleton, TextSkeleton } from '@/ui/Placeholders'
import { Skeleton } from '@/ui/Skeleton'
import { customerQuery } from './customer.query'

export function CustomerProfileSkeleton() {
  return (
    <Container aria-hidden className="gap-4">
      <div className="flex items-center gap-4 px-4">
        <Skeleton className="size-16 rounded-full" />
        <TextSkeleton />
      </div>
      <Skeleton className="mb-3 h-40 rounded-card" />
      <ListSkeleton card leading="none" />
    </Container>
  )
}

/** Stands in while the page's code is on the way; the customer is asked for meanwhile. */
export function CustomerProfilePlaceholder() {
  // The result is dropped on purpose. The call fills the cache under the key that customerQuery
  // builds, so a profile opening within five seconds finds the customer fresh.
  useQuery(customerQuery(useBusinessId(), useParams().customerId ?? ''))
  return <CustomerProfileSkeleton />
}
