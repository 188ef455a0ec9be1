/*
 * Reads the query to show either the catalogue form or the follow-up form, and sends the
 * custom-service address on to the create page with its name and return path.
 */
import { Navigate, useSearchParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { EarlierWrites } from '@/session/writes/EarlierWrites'
import { sanitizeReturnPath } from '@/shell/places/auth-paths'
import { Container } from '@/ui/Container'
import { createServiceMutation, type ServiceCreation } from '../data/service.mutations'
import { MaintenanceCreatePage } from '../edit/MaintenanceCreatePage'
import { buildServiceCreatePath, clampServiceName } from '../service-paths'
import { ServiceCatalogCreateForm } from './ServiceCatalogCreateForm'

/**
 * A target that is stored already carries its name on the record.
 */
const nameOf = ({ target }: ServiceCreation) => ('record' in target ? target.record.name : target.name)

/** A new service or, where the address says so, a new follow-up. */
export function ServiceCreatePage() {
  const { mutationKey } = createServiceMutation(useBusinessId())
  const [query] = useSearchParams()
  const parentId = query.get('baseServiceId')?.trim() ?? ''
  // A blank parent counts as none: with only spaces in baseServiceId, the follow-up form opens
  // just when maintenance=1, and then with parentId ''.
  const isFollowUp = parentId || query.get('maintenance') === '1'
  // The key remounts the follow-up form when the parent changes, so its state starts afresh.
  return (
    <>
      <Container className="flex-none pb-0">
        <EarlierWrites mutationKey={mutationKey} describe={nameOf} />
      </Container>
      {isFollowUp ? (
        <MaintenanceCreatePage key={parentId} parentId={parentId} />
      ) : (
        <ServiceCatalogCreateForm customName={clampServiceName(query.get('name') ?? '')} />
      )}
    </>
  )
}

export function CreateCustomServiceRedirect() {
  const [query] = useSearchParams()
  const returnTo = sanitizeReturnPath(query.get('returnTo'))
  return <Navigate replace to={buildServiceCreatePath({ returnTo, name: query.get('name') })} />
}
