/*
 * Holds the rules of the profile form and the conversions around them. Settings become form values
 * without gaps, each field is judged by its own part of the schema, and the valid ones become a
 * flat patch.
 */
import type { BusinessSettings, BusinessSettingsPatch } from '@/shared/lib/api/openapi/records/business'
import { isPersianName } from '@/shared/persian-name'
import { sanitizePhoneNumber } from '@/shared/phone'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export const PROFILE_LIMITS = { name: 255, description: 2000, phone: 20, address: 255 }

/** Digits of any keyboard, and what people write between them. */
const PHONE_CHARACTERS = /^[\p{Nd}\p{Cf}\s()+-]+$/u
/** A mobile number, or a landline with or without its area code. */
const PHONE = /^(?:0[1-9]\d{9}|[2-8]\d{7})$/

/**
 * The prefix 98 or 0098 becomes 0 only before exactly ten digits that start with 1 to 8:
 * 982122334455 turns into 02122334455.
 */
const toHomeNumber = (typed: string) => sanitizePhoneNumber(typed).replace(/^(?:00)?98(?=[1-8]\d{9}$)/, '0')
/**
 * The characters are tested as typed, before the number is cleaned up.
 */
const isPhone = (typed: string) => PHONE_CHARACTERS.test(typed) && PHONE.test(toHomeNumber(typed))

/**
 * The messages are looked up once, while the schema is built, so the texts must be ready when this
 * module loads.
 */
const t = i18n.getFixedT(null, 'business', 'profilePage.validation')
/**
 * Trimming comes before the checks that follow, so a name of one space counts as empty.
 */
const text = z.string().trim()
const degrees = z.number().nullable()

const businessProfileSchema = z.object({
  name: text.min(1, t('nameRequired')).max(PROFILE_LIMITS.name, t('nameMax')).refine(isPersianName, t('namePersian')),
  description: text.max(PROFILE_LIMITS.description, t('aboutMax')),
  phone: text.refine((typed) => typed === '' || isPhone(typed), t('phoneInvalid')).overwrite(toHomeNumber),
  address: text.max(PROFILE_LIMITS.address, t('addressMax')),
  pin: z
    .object({ latitude: degrees, longitude: degrees })
    .refine(({ latitude, longitude }) => (latitude === null) === (longitude === null), t('pinIncomplete')),
})

/** The profile in the units in which it is saved. */
export type BusinessProfileFormValues = z.infer<typeof businessProfileSchema>
type AutosaveField = keyof BusinessProfileFormValues
export type Pin = BusinessProfileFormValues['pin']

export const toProfileFormValues = (settings: BusinessSettings): BusinessProfileFormValues => ({
  name: settings.name ?? '',
  description: settings.description ?? '',
  phone: settings.phone ?? '',
  address: settings.address ?? '',
  pin: { latitude: settings.latitude ?? null, longitude: settings.longitude ?? null },
})

/**
 * The field must be a key of the schema, since the cast checks nothing.
 */
const judge = (field: string, value: unknown) => businessProfileSchema.shape[field as AutosaveField].safeParse(value)

export const findProfileProblem = (field: AutosaveField, value: unknown): string | undefined =>
  judge(field, value).error?.issues[0]?.message

/** The fields that can be saved, as they will be stored, whatever stands in the others. */
export function pickValidFields(entered: Partial<BusinessProfileFormValues>): Partial<BusinessProfileFormValues> {
  const valid = Object.entries(entered).flatMap(([field, value]) => {
    const { success, data } = judge(field, value)
    // The parsed data is kept, not the entry: trimmed, and with the phone in its home form.
    return success ? [[field, data]] : []
  })
  return Object.fromEntries(valid)
}

/**
 * Without a pin the patch has no coordinates at all; a cleared pin sends both as null.
 */
export const toProfilePatch = ({ pin, ...texts }: Partial<BusinessProfileFormValues>): BusinessSettingsPatch => ({
  ...texts,
  ...pin,
})
