/*
 * Shows the page that creates a follow-up service. The page first reads the services of the
 * business, because a parent named by the caller has to be among them; if it isn't, a way to the
 * general create page is shown in place of the form. The form then checks what is typed against
 * the follow-up rules and hands one bundle of target, fields and staff to the creation hook.
 */
import { zodResolver } from '@hookform/resolvers/zod'
import { useForm } from 'react-hook-form'
import { useTranslation } from 'react-i18next'
import { QUIET } from '@/session/error-toasts'
import { useBusinessServices } from '@/session/salon/services.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { Loaded } from '@/shell/page/Loaded'
import { usePageTitleOverride } from '@/shell/page/page-title.store'
import { Container } from '@/ui/Container'
import { FormSkeleton } from '@/ui/Placeholders'
import { useServiceTeam } from '../form/ServiceStaffSection'
import { toSchema } from '../form/service-form-rules'
import { useServiceCreation } from '../form/use-service-creation'
import { SERVICE_CREATE_PATH } from '../service-paths'
import { MissingService } from './MissingService'
import { ServiceForm } from './ServiceForm'
import { checkFormValues, type ServiceFormValues, toFormValues, toServiceFields } from './service-form-values'

/** Adds a follow-up; without a `parentId` the form asks to which service. */
export function MaintenanceCreatePage({ parentId }: { parentId: string }) {
  const { t } = useTranslation('services')
  // The read is needed for the check of the parent below; its failure is told on the page by
  // `failure`.
  const services = useBusinessServices(useBusinessId(), { meta: QUIET })
  usePageTitleOverride('services:create.maintenance.title')
  return (
    <Container className="pb-0">
      <Loaded
        query={services}
        size="page"
        placeholder={<FormSkeleton fields={4} />}
        failure={{ title: t('create.messages.loadErrorTitle'), description: t('create.messages.loadErrorDescription') }}
      >
        {(parents) =>
          parentId && !parents.some(({ id }) => id === parentId) ? (
            <MissingService
              title={t('maintenance.parentNotFoundTitle')}
              way={t('maintenance.parentNotFoundCta')}
              to={SERVICE_CREATE_PATH}
            />
          ) : (
            <MaintenanceCreateForm parentId={parentId} />
          )
        }
      </Loaded>
    </Container>
  )
}

/**
 * Mounted only after the list has come, and then with an empty `parentId` or one found in the
 * list. An empty one becomes the starting `baseServiceId`, to be filled in by the picker.
 */
function MaintenanceCreateForm({ parentId }: { parentId: string }) {
  const { t } = useTranslation('services')
  // The page doesn't wait for the team: the read is passed on in whatever state it is, and the
  // form can be filled in meanwhile.
  const team = useServiceTeam()
  const creation = useServiceCreation()
  const form = useForm<ServiceFormValues>({
    resolver: zodResolver(toSchema((values: ServiceFormValues) => checkFormValues(values, true))),
    defaultValues: toFormValues({ baseServiceId: parentId }),
  })

  function create(values: ServiceFormValues) {
    // The parent is taken from the form's values and not from the prop, which is empty when she
    // picks the service herself.
    const { baseServiceId, staffMode, assignedStaffIds } = values
    // Trimmed once, so that the target and the success message carry the same name.
    const name = values.name.trim()
    creation.send({
      target: { name, baseServiceId },
      fields: toServiceFields(values),
      staff: { staffMode, assignedStaffIds },
      success: t('create.messages.success', { name }),
    })
  }

  return (
    <ServiceForm
      form={form}
      parentId={parentId}
      team={team}
      save={creation}
      isStored={creation.isStored}
      isFixed={creation.isFixed}
      onSubmit={create}
    />
  )
}
