/*
 * Keeps the rules of the customer form apart from its display: the schema, the starting values,
 * the test for unsaved input and the way into a request body. It also reads a contact out of
 * untyped navigation state.
 */
import { Gender } from '@/shared/lib/api/openapi/enumerations'
import type { CreateCustomerRequest } from '@/shared/lib/api/openapi/records/customers'
import { PERSIAN_NAME_REGEX } from '@/shared/persian-name'
import { sanitizePhoneNumber } from '@/shared/phone'
import { isRecord } from '@/shared/record'
import { toBirthDateIso } from '@/shared/time/birth-date'
import { z } from '@/shared/zod'
import type { PickedContact } from '@/shell/contacts/contact-picker'
import { i18n } from '@/texts'

const NAME_LENGTH = 200

/**
 * The messages are looked up when the schema is built, not when a fault occurs. The name is
 * trimmed before its checks, so blanks alone count as missing. Only an exactly empty email skips
 * its check; two spaces are a fault.
 */
export const buildCustomerCreateSchema = (t = i18n.t) =>
  z.object({
    name: z
      .string()
      .trim()
      .min(1, t('customers:validation.nameRequired'))
      .max(NAME_LENGTH, t('customers:validation.nameMaxLength'))
      .regex(PERSIAN_NAME_REGEX, t('common:validation.persianLettersOnly')),
    phone: z.string().min(1, t('customers:validation.phoneRequired')),
    email: z
      .string()
      .refine((text) => text === '' || z.email().safeParse(text).success, t('customers:validation.emailInvalid')),
    notes: z.string(),
    birthdate: z.string(),
    gender: z.enum(Gender, t('customers:validation.genderRequired')),
  })

export type CustomerFormValues = z.infer<ReturnType<typeof buildCustomerCreateSchema>>

/**
 * Unset texts are '' and not undefined, so they can be trimmed without a check.
 */
export const EMPTY_CUSTOMER_FORM: CustomerFormValues = {
  name: '',
  phone: '',
  email: '',
  notes: '',
  birthdate: '',
  gender: Gender.Female,
}

/** Whether leaving the form would throw something away. */
export const hasCustomerFormInput = ({ gender, ...texts }: CustomerFormValues, defaultGender: Gender): boolean =>
  gender !== defaultGender || Object.values(texts).some((text) => text.trim())

/**
 * `|| undefined` leaves an optional field out of the JSON: notes of ' ' are trimmed to '' and not
 * sent.
 */
export const toCreateCustomerBody = (values: CustomerFormValues): CreateCustomerRequest => ({
  name: values.name.trim(),
  phone: sanitizePhoneNumber(values.phone),
  gender: values.gender,
  email: values.email.trim() || undefined,
  notes: values.notes.trim() || undefined,
  birthdate: toBirthDateIso(values.birthdate) || undefined,
})

/** The contact that another page picked and handed over in the navigation's state. */
export function readImportedContact(state: unknown): PickedContact | null {
  // The state can be anything, null included, so both parts must prove to be strings; one alone
  // yields null.
  const { name, phone } = isRecord(state) && isRecord(state.importedContact) ? state.importedContact : {}
  return typeof name === 'string' && typeof phone === 'string' ? { name, phone } : null
}
