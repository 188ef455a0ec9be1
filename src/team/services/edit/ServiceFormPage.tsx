/*
 * Opens the edit form of the service named in the address. The service and the team are read side
 * by side, and the form is shown only when both are there, because it starts from the service's
 * values and the members' lists together. A service that isn't found gets a screen with a way
 * back.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { usePageTitleOverride } from '@/shell/page/page-title.store'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { useServiceDetail } from '../data/service.query'
import { isMaintenanceServiceRecord } from '../data/service-cache'
import { useServiceTeam } from '../form/ServiceStaffSection'
import { useServicesReturnPath } from '../form/use-services-return-path'
import { MissingService } from './MissingService'
import { StoredServiceForm } from './StoredServiceForm'

/** Changes one service, a main one or a follow-up. */
export function ServiceFormPage() {
  const { serviceId = '' } = useParams()
  // The key remounts the editor when the address moves to another service, for example from a
  // parent to its follow-up, so no typed values or write state carry over.
  return <ServiceEditor key={serviceId} serviceId={serviceId} />
}

function ServiceEditor({ serviceId }: { serviceId: string }) {
  const { t } = useTranslation('services')
  const returnPath = useServicesReturnPath()
  const detail = useServiceDetail(useBusinessId(), serviceId)
  const team = useServiceTeam()
  // Null, for a main service or while nothing is loaded, leaves the title without an override.
  usePageTitleOverride(
    detail.data && isMaintenanceServiceRecord(detail.data) ? 'services:edit.maintenance.title' : null,
  )
  // The results reach the function in the order of `query`: first the service, then the page of
  // members.
  return (
    <Container className="pb-0">
      <Loaded
        query={[detail, team]}
        size="page"
        placeholder={<FormSkeleton fields={4} />}
        failure={{ title: t('edit.messages.loadError'), description: t('create.messages.loadErrorDescription') }}
        notFound={
          <MissingService title={t('edit.messages.notFound')} way={t('edit.buttons.backToList')} to={returnPath} />
        }
      >
        {([service, { items }]) => <StoredServiceForm service={service} members={items} team={team} />}
      </Loaded>
    </Container>
  )
}
