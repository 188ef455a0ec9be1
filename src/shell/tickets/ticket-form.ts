/*
 * Checks a new ticket's title and message, trimming both before their length is counted, with
 * limits of 3 to 255 and 10 to 2000 characters.
 */
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export const TITLE_MAX_LENGTH = 255
export const MESSAGE_MAX_LENGTH = 2000

export const createTicketSchema = z.object({
  title: z
    .string()
    .trim()
    .min(3, i18n.t('tickets:form.validation.titleMin'))
    .max(TITLE_MAX_LENGTH, i18n.t('tickets:form.validation.titleMax')),
  message: z
    .string()
    .trim()
    .min(10, i18n.t('tickets:form.validation.messageMin'))
    .max(MESSAGE_MAX_LENGTH, i18n.t('tickets:form.validation.messageMax')),
})
