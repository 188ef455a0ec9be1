import type { Service, ServiceFields } from '@/shared/lib/api/openapi/records/services'
import { ALL_STAFF } from '../data/staff-assignments'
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

function checkInterval(text: string): Problem | false {
  if (!text.trim()) return 'intervalDaysRequired'
  return !(readNumber(text) >= 1) && 'intervalDaysPositive'
}

/** The only new services of this form are follow-ups. */
export const checkFormValues = (values: ServiceFormValues, isNew: boolean): Problems<ServiceFormValues> => ({
  ...checkSharedValues(values),
  name: !values.name.trim() && 'nameRequired',
  baseServiceId: isNew && !values.baseServiceId && 'baseServiceRequired',
  intervalDays: (isNew || values.baseServiceId !== '') && checkInterval(values.intervalDays),
})

/** What was emptied is sent as empty: a field that is left out would stay as it was. */
export const toServiceFields = (values: ServiceFormValues, isMaintenance: boolean): ServiceFields => ({
  name: values.name,
  description: values.description,
  duration: readNumber(values.duration),
  price: tomanTextToRials(values.price),
  isActive: values.isActive,
  categoryId: (!isMaintenance && values.categoryId) || null,
  ...(isMaintenance && values.intervalDays.trim() && { intervalDays: readNumber(values.intervalDays) }),
})
