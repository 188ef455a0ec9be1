import { zodResolver } from '@hookform/resolvers/zod'
import { type Mutation, type MutationKey, useMutation } from '@tanstack/react-query'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import type { Read } from '@/session/read-state'
import type { PersonnelPage } from '@/session/salon/personnel.query'
import { useBusinessId } from '@/session/workspace/use-business-id'
import { usePendingWrites } from '@/session/writes/pending-writes'
import { isRefusedForSure } from '@/session/writes/unanswered-writes'
import { useChangesUnderWay, useRecordVersions } from '@/session/writes/under-way'
import { useWrite } from '@/session/writes/use-write'
import { getApiErrorMessage } from '@/shared/lib/api/api-errors'
import type { BusinessPersonnel } from '@/shared/lib/api/openapi/records/personnel'
import type { Service } from '@/shared/lib/api/openapi/records/services'
import { isSameValue } from '@/shared/same-value'
import { useRecordForm } from '@/ui/fields/use-record-form'
import { toast } from '@/ui/toasts/toast'
import { PartlySavedError, type ServiceChanges, updateServiceMutation } from '../data/service.mutations'
import { useServiceCatalog } from '../data/service.query'
import { isMaintenanceServiceRecord } from '../data/service-cache'
import { resolveServiceCategory } from '../data/service-catalog'
import { deriveInitialStaffSelection, toStaffChange } from '../data/staff-assignments'
import { toSchema } from '../form/service-form-rules'
import { useServicesReturnPath } from '../form/use-services-return-path'
import { ServiceForm } from './ServiceForm'
import {
  checkFormValues,
  type ServiceFormValues,
  toRecordValues,
  toServiceChanges,
  toServiceFields,
} from './service-form-values'

interface StoredServiceFormProps {
  service: Service
  team: Read<PersonnelPage>
  members: BusinessPersonnel[]
}

/** The list has a switch of its own for this, and what is set there is taken back there. */
const isOfForm = ({ state }: Mutation) => Object.keys(state.variables as ServiceChanges).join() !== 'isActive'

/** Changes a service, and leaves to everybody else what she hasn't touched. */
export function StoredServiceForm({ service, team, members }: StoredServiceFormProps) {
  const { t } = useTranslation('services')
  const navigate = useNavigate()
  const returnPath = useServicesReturnPath()
  const category = resolveServiceCategory(service, useServiceCatalog().data?.categories ?? [])
  const mutation = updateServiceMutation(useBusinessId(), service.id)
  const update = useMutation(mutation)
  const save = useWrite(update)
  const earlier = usePendingWrites({ mutationKey: mutation.mutationKey, predicate: isOfForm })
  const record = { service, categoryId: category.id, team: members }
  const { form, readChanges, hasChangedSince, hasUnsavedEdits } = useServiceRecordForm(
    record,
    mutation.mutationKey,
    findSentStaff(update),
  )

  const describeFailure = (error: unknown) =>
    error instanceof PartlySavedError
      ? t('create.messages.partlySaved')
      : getApiErrorMessage(error, t('edit.messages.error'))

  /** Also what waits since before the page was left and opened again. */
  function withdraw() {
    save.withdraw()
    earlier.withdraw()
  }

  const leave = () => navigate(returnPath, { replace: true })

  function submit(values: ServiceFormValues) {
    const changes = readChanges(values)
    const success = t('edit.messages.success', { name: values.name.trim() })
    if (Object.keys(changes).length === 0) {
      // Nothing to send, so neither is there a connection to wait for.
      toast.success(success)
      return void leave()
    }
    const sent = form.getValues()
    void save.send(changes, {
      success,
      onDone: () => hasChangedSince(sent) || leave(),
      onFailed: (error) => toast.error(describeFailure(error)),
    })
  }

  return (
    <ServiceForm
      form={form}
      service={service}
      parentId={service.baseServiceId?.trim() ?? ''}
      categoryName={category.name}
      team={team}
      save={{ ...save, withdraw }}
      hasUnsavedEdits={hasUnsavedEdits}
      onSubmit={submit}
    />
  )
}

interface ServiceRecord {
  service: Service
  categoryId: string
  team: BusinessPersonnel[]
}

/**
 * How the last save has changed the staff, as far as the service may hold it. A refusal ends that, unless it came after
 * some of several members had got the service: all other fields are sent first.
 */
function findSentStaff({ variables = {}, error }: { variables?: ServiceChanges; error: unknown }) {
  const { staff, ...fields } = variables
  const isOneStep = Object.keys(fields).length > 0 || Object.keys(staff ?? {}).length === 1
  return isOneStep && isRefusedForSure(error) ? undefined : staff
}

function useServiceRecordForm(record: ServiceRecord, mutationKey: MutationKey, sentStaff: ServiceChanges['staff']) {
  const underWay: ServiceChanges = Object.assign({}, ...useChangesUnderWay<ServiceChanges>(mutationKey))
  // The staff was chosen by looking at the team as it was then. That team is kept as long as the choice is unsaved:
  // compared with it, the choice tells who gains and who loses the service.
  const [seenTeam, setSeenTeam] = useState(record.team)
  const seen = { ...record, team: seenTeam }
  const isFollowUp = isMaintenanceServiceRecord(record.service)
  const [staffAtOpening] = useState(underWay.staff)
  const versions = useRecordVersions(mutationKey, (changes: ServiceChanges[]) =>
    toRecordValues(seen, Object.assign({}, ...changes)),
  )
  const { form, getChanges, hasChangedSince } = useRecordForm({
    ...versions,
    refused: {
      ...versions.refused,
      ...(sentStaff !== undefined && deriveInitialStaffSelection(seenTeam, record.service.id)),
    },
    resolver: zodResolver(toSchema((values: ServiceFormValues) => checkFormValues(values, false, isFollowUp))),
  })
  const { staffMode, assignedStaffIds } = form.formState.dirtyFields
  if (record.team !== seenTeam && !staffMode && !assignedStaffIds) setSeenTeam(record.team)

  const readChanges = (values: ServiceFormValues) =>
    toServiceChanges(values, getChanges(), seen, [staffAtOpening, sentStaff])

  // The same price or staff can be entered in several ways.
  const readAll = (values: ServiceFormValues) => ({
    ...toServiceFields(values),
    staff: toStaffChange(record.team, record.service.id, values),
  })
  const hasUnsavedEdits = () => !isSameValue(readAll(form.getValues()), readAll(toRecordValues(record, underWay)))

  return { form, readChanges, hasChangedSince, hasUnsavedEdits }
}
