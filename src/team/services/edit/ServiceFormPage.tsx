import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useParams } from 'react-router'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { usePageTitleOverride } from '@/shell/page/page-title.store'
import { Button } from '@/ui/Button'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { PageStateScreen } from '@/ui/screens/StateScreen'
import { useServiceCatalog, useServiceDetail } from '../data/service.query'
import { isMaintenanceServiceRecord } from '../data/service-cache'
import { resolveServiceCategory } from '../data/service-catalog'
import { deriveInitialStaffSelection } from '../data/staff-assignments'
import { useFreshServiceTeam, useServiceTeam } from '../form/ServiceStaffSection'
import { useServicesReturnPath } from '../form/use-service-save'
import { SERVICE_CREATE_PATH } from '../service-paths'
import { ServiceForm } from './ServiceForm'
import { toFormValues } from './service-form-values'

const placeholder = <FormSkeleton fields={4} />

/** Changes one service, a main one or a follow-up. */
export function ServiceFormPage() {
  const { serviceId = '' } = useParams()
  return <ServiceEditor key={serviceId} serviceId={serviceId} />
}

function ServiceEditor({ serviceId }: { serviceId: string }) {
  const { t } = useTranslation('services')
  const returnPath = useServicesReturnPath()
  const detail = useServiceDetail(useBusinessId(), serviceId)
  const catalog = useServiceCatalog()
  // Saved from an older copy of the team, the form would take the service from whoever got it since.
  const { team, isReading } = useFreshServiceTeam()
  usePageTitleOverride(
    detail.data && isMaintenanceServiceRecord(detail.data) ? 'services:edit.maintenance.title' : null,
  )
  return (
    <Container className="pb-0">
      <Loaded
        query={[detail, team]}
        size="page"
        placeholder={placeholder}
        failure={{ title: t('edit.messages.loadError'), description: t('create.messages.loadErrorDescription') }}
        notFound={<Missing title={t('edit.messages.notFound')} way={t('edit.buttons.backToList')} to={returnPath} />}
      >
        {([service, { items }]) => {
          const category = resolveServiceCategory(service, catalog.data?.categories ?? [])
          const staff = deriveInitialStaffSelection(items, service.id)
          return (
            <OnceRead isReading={isReading || detail.isFetching || catalog.isLoading}>
              <ServiceForm
                service={service}
                team={team}
                categoryName={category.name}
                defaultValues={{ ...toFormValues(service), ...staff, categoryId: category.id }}
              />
            </OnceRead>
          )
        }}
      </Loaded>
    </Container>
  )
}

/** Adds a follow-up; without a `parentId` the form asks to which service. */
export function MaintenanceCreatePage({ parentId }: { parentId: string }) {
  const { t } = useTranslation('services')
  const services = useBusinessServices(useBusinessId(), { meta: QUIET })
  const team = useServiceTeam()
  usePageTitleOverride('services:create.maintenance.title')
  return (
    <Container className="pb-0">
      <Loaded
        query={services}
        size="page"
        placeholder={placeholder}
        failure={{ title: t('create.messages.loadErrorTitle'), description: t('create.messages.loadErrorDescription') }}
      >
        {(parents) =>
          parentId && !parents.some(({ id }) => id === parentId) ? (
            <Missing
              title={t('maintenance.parentNotFoundTitle')}
              way={t('maintenance.parentNotFoundCta')}
              to={SERVICE_CREATE_PATH}
            />
          ) : (
            <ServiceForm team={team} defaultValues={toFormValues({ baseServiceId: parentId })} />
          )
        }
      </Loaded>
    </Container>
  )
}

/** A form is filled once, so it waits for what is being read again; later readings leave it alone. */
function OnceRead({ isReading, children }: { isReading: boolean; children: ReactNode }) {
  const [isRead, setIsRead] = useState(!isReading)
  if (!isRead && !isReading) setIsRead(true)
  return isRead ? children : placeholder
}

function Missing({ title, way, to }: { title: string; way: string; to: string }) {
  return (
    <PageStateScreen variant="not-found" title={title}>
      <Button asChild variant="outline" size="sm">
        <Link to={to}>{way}</Link>
      </Button>
    </PageStateScreen>
  )
}
