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

const toHomeNumber = (typed: string) => sanitizePhoneNumber(typed).replace(/^(?:00)?98(?=[1-8]\d{9}$)/, '0')
const isPhone = (typed: string) => PHONE_CHARACTERS.test(typed) && PHONE.test(toHomeNumber(typed))

const t = i18n.getFixedT(null, 'business', 'profilePage.validation')
const text = z.string().trim()

const fields = z.object({
  name: text.min(1, t('nameRequired')).max(PROFILE_LIMITS.name, t('nameMax')).refine(isPersianName, t('namePersian')),
  description: text.max(PROFILE_LIMITS.description, t('aboutMax')),
  phone: text.refine((typed) => typed === '' || isPhone(typed), t('phoneInvalid')).overwrite(toHomeNumber),
  address: text.max(PROFILE_LIMITS.address, t('addressMax')),
  latitude: z.number().nullable(),
  longitude: z.number().nullable(),
})

export type BusinessProfileFormValues = z.infer<typeof fields>

export const PROFILE_VALUE_NAMES = fields.keyof().options

const isPinWhole = ({ latitude, longitude }: BusinessProfileFormValues) => (latitude === null) === (longitude === null)

export const businessProfileSchema = fields.refine(isPinWhole, { path: ['latitude'], message: t('pinIncomplete') })

export function toProfileFormValues(settings: BusinessSettings): BusinessProfileFormValues {
  return {
    name: settings.name ?? '',
    description: settings.description ?? '',
    phone: settings.phone ?? '',
    address: settings.address ?? '',
    latitude: settings.latitude ?? null,
    longitude: settings.longitude ?? null,
  }
}

export const TEXT_FIELDS = ['name', 'description', 'phone', 'address'] as const

/** The units in which the profile is saved. */
export type AutosaveField = (typeof TEXT_FIELDS)[number] | 'pin'

/** What saving one field sends, whatever stands in the others; null when it is unchanged or not valid. */
export function toProfilePatch(
  field: AutosaveField,
  values: BusinessProfileFormValues,
  stored: BusinessProfileFormValues,
): BusinessSettingsPatch | null {
  if (field === 'pin') {
    const { latitude, longitude } = values
    const hasMoved = latitude !== stored.latitude || longitude !== stored.longitude
    return hasMoved && isPinWhole(values) ? { latitude, longitude } : null
  }
  const { data: value } = fields.shape[field].safeParse(values[field])
  const isChanged = values[field] !== stored[field] && value !== stored[field]
  return value !== undefined && isChanged ? { [field]: value } : null
}
