import type { Service, ServiceFields } from '@/shared/lib/api/openapi/records/services'
import type { ServiceChanges } from '../data/service.mutations'
import {
  ALL_STAFF,
  deriveInitialStaffSelection,
  lacksStaff,
  type Member,
  type StaffChange,
  toStaffChange,
} from '../data/staff-assignments'
import {
  checkSharedValues,
  type Problem,
  type Problems,
  readNumber,
  rialsToTomanText,
  type SharedServiceValues,
  toDurationFieldValue,
  tomanTextToRials,
} from '../form/service-form-rules'

export interface ServiceFormValues extends SharedServiceValues {
  name: string
  description: string
  isActive: boolean
  baseServiceId: string
  intervalDays: string
}

export const toFormValues = (service: Partial<Service>): ServiceFormValues => ({
  name: service.name ?? '',
  description: service.description ?? '',
  duration: toDurationFieldValue(service.duration),
  price: rialsToTomanText(service.price),
  categoryId: '',
  isActive: service.isActive ?? true,
  baseServiceId: service.baseServiceId?.trim() ?? '',
  intervalDays: String(service.intervalDays ?? ''),
  ...ALL_STAFF,
})

interface StoredRecord {
  service: Service
  categoryId: string
  team: readonly Member[]
}

/** What the form of a stored service shows, also of changes that are still on their way. */
export function toRecordValues({ service, categoryId, team }: StoredRecord, underWay: ServiceChanges = {}) {
  return {
    ...toFormValues({ ...service, ...underWay }),
    ...deriveInitialStaffSelection(team, service.id, underWay.staff ?? {}),
    categoryId: underWay.categoryId === undefined ? categoryId : (underWay.categoryId ?? ''),
  }
}

function checkInterval(text: string): Problem | false {
  if (!text.trim()) return 'intervalDaysRequired'
  return !(readNumber(text) >= 1) && 'intervalDaysPositive'
}

/** The only new services of this form are follow-ups. */
export const checkFormValues = (
  values: ServiceFormValues,
  isNew: boolean,
  isFollowUp = isNew,
): Problems<ServiceFormValues> => ({
  ...checkSharedValues(values),
  name: !values.name.trim() && 'nameRequired',
  baseServiceId: isNew && !values.baseServiceId && 'baseServiceRequired',
  intervalDays: isFollowUp && checkInterval(values.intervalDays),
})

/** The type asks for every field, so that a new one isn't forgotten here. Only follow-ups have an `intervalDays`. */
type AllServiceFields = Required<Omit<ServiceFields, 'intervalDays'>> & Pick<ServiceFields, 'intervalDays'>

/** What was emptied is sent as empty: a field that is left out would stay as it was. */
export const toServiceFields = (values: ServiceFormValues): AllServiceFields => ({
  name: values.name,
  description: values.description,
  duration: readNumber(values.duration),
  price: tomanTextToRials(values.price),
  isActive: values.isActive,
  categoryId: values.categoryId || null,
  ...(values.intervalDays.trim() && { intervalDays: readNumber(values.intervalDays) }),
})

/**
 * What is sent when a stored service is saved: the fields that were changed, and who gains or loses the service.
 * `sentStaff` holds earlier changes of its staff that may still be carried out.
 */
export function toServiceChanges(
  values: ServiceFormValues,
  changed: Partial<ServiceFormValues>,
  { service, team }: Pick<StoredRecord, 'service' | 'team'>,
  sentStaff: readonly ServiceChanges['staff'][] = [],
): ServiceChanges {
  const fields = Object.entries(toServiceFields(values)).filter(([name]) => name in changed)
  const changes: ServiceChanges = Object.fromEntries(fields)
  if ('staffMode' in changed || 'assignedStaffIds' in changed) {
    const toEverybody = toStaffChange(team, service.id, ALL_STAFF)
    const sent: StaffChange = Object.assign({}, ...sentStaff.map((staff) => (staff === null ? toEverybody : staff)))
    changes.staff = toStaffChange(team, service.id, values, sent)
  }
  // The form has offered it to everybody, and saving makes that true.
  else if (lacksStaff(team, service.id)) changes.staff = null
  return changes
}
