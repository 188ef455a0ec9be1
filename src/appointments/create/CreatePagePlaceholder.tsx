import { useBusinessId } from '@/session/workspace/use-business-id'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { usePrefetchBookingData } from './booking-data'

/** The shape of the page while its code is on the way; its data is asked for meanwhile. */
export function CreatePagePlaceholder() {
  usePrefetchBookingData(useBusinessId())
  return (
    <Container aria-hidden data-slot="page-skeleton" className="pb-3">
      <FormSkeleton fields={['picker', 'picker', 'field', 'textarea']} />
    </Container>
  )
}
