import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { Customer, CustomerChanges } from '@/shared/lib/api/openapi/records/customers'
import { isPersianName } from '@/shared/persian-name'
import { fromBirthDateIso, toBirthDateIso } from '@/shared/time/birth-date'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export type CustomerEditableField = 'name' | 'email' | 'birthdate' | 'gender' | 'notes'

export const getCustomerFieldLabel = (field: CustomerEditableField): string =>
  i18n.t(`customers:detail.${field === 'name' ? 'fullName' : field}`)

/** What the field's control starts with; empty when the customer has none. */
export function getCustomerFieldValue(customer: Customer, field: CustomerEditableField): string {
  const stored = customer[field]?.trim() ?? ''
  return field === 'birthdate' ? fromBirthDateIso(stored) : stored
}

export function validateCustomerField(field: CustomerEditableField, typed: string): string | null {
  const value = typed.trim()
  if (field === 'name' && !value) return i18n.t('customers:validation.nameRequired')
  if (field === 'name' && !isPersianName(value)) return i18n.t('common:validation.persianLettersOnly')
  if (field === 'email' && value && !z.email().safeParse(value).success) {
    return i18n.t('customers:validation.emailInvalid')
  }
  if (field === 'gender' && value !== Gender.Male && value !== Gender.Female) {
    return i18n.t('customers:validation.genderRequired')
  }
  return null
}

/** An emptied field goes as null: a patch without its key would change nothing and succeed. */
export function buildCustomerFieldPatch(field: CustomerEditableField, typed: string): CustomerChanges {
  const value = typed.trim()
  if (field === 'name') return { name: value }
  if (field === 'gender') return { gender: value === Gender.Male ? Gender.Male : Gender.Female }
  return { [field]: (field === 'birthdate' ? toBirthDateIso(value) : value) || null }
}

/** Encoded, or a "?" in a stored address could add recipients and a text to the mail. */
export const getMailLink = (email: string): string => `mailto:${encodeURIComponent(email).replace('%40', '@')}`
