/*
 * Holds the values, limits and checks of the invite form. The form starts from the defaults, the
 * schema trims and checks what was typed, and `toInviteRequest` turns the parsed values into the
 * request body.
 */
import type { CreatePersonnelInviteRequest } from '@/shared/lib/api/openapi/records/personnel'
import { isValidMobileNumber, sanitizePhoneNumber } from '@/shared/phone'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

/** What a manager fills in to invite a member of staff. */
export interface InviteFormValues {
  phone: string
  invitedDisplayName: string
  message: string
  locationIds: string[]
  serviceIds: string[]
}

export const INVITE_FORM_DEFAULTS: InviteFormValues = {
  phone: '',
  invitedDisplayName: '',
  message: '',
  locationIds: [],
  serviceIds: [],
}

/** In the order in which they stand on the page. */
export const INVITE_FIELDS = ['invitedDisplayName', 'phone', 'locationIds', 'serviceIds', 'message'] as const

/** It has to fit into the SMS. */
export const INVITE_MESSAGE_LENGTH = 50

/**
 * A function, so that the messages are looked up when the schema is built and not when the module
 * loads. `abort` on the phone stops an empty value at the first check; without it the same field
 * would get both messages.
 */
export const buildInviteFormSchema = () =>
  z.object({
    phone: z
      .string()
      .trim()
      .min(1, { error: i18n.t('personnel:inviteWizard.validation.phoneRequired'), abort: true })
      .refine(isValidMobileNumber, i18n.t('personnel:inviteWizard.validation.phoneInvalid')),
    invitedDisplayName: z
      .string()
      .trim()
      .min(1, i18n.t('personnel:inviteWizard.validation.nameRequired'))
      .max(255, i18n.t('personnel:inviteWizard.validation.nameMax')),
    message: z.string().trim().max(INVITE_MESSAGE_LENGTH, i18n.t('personnel:inviteWizard.validation.messageMax')),
    locationIds: z.array(z.string()),
    serviceIds: z.array(z.string().min(1)).min(1, i18n.t('personnel:inviteWizard.validation.serviceRequired')),
  })

/** Takes what the schema has passed. */
export function toInviteRequest(values: InviteFormValues): CreatePersonnelInviteRequest {
  // `locationIds` stays behind on purpose of the request's shape, and a message that was trimmed
  // to nothing becomes undefined.
  const { phone, invitedDisplayName, message, serviceIds } = values
  return { phone: sanitizePhoneNumber(phone), invitedDisplayName, message: message || undefined, serviceIds }
}
