/*
 * Holds the rules for a profile's name and email, and the text that stands for a profile's name.
 * Both schemas trim before they measure, so surrounding spaces neither count nor reach the parsed
 * value.
 */
import { getUserDisplayName } from '@/session/account/session-state'
import type { UserProfile } from '@/shared/lib/api/openapi/records/account'
import { PERSIAN_NAME_REGEX } from '@/shared/persian-name'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export const PERSIAN_ONLY_MESSAGE = i18n.t('common:validation.persianLettersOnly')

/** A person's own name, as colleagues and customers see it. */
export const personNameSchema = z
  .string()
  .trim()
  .min(2, 'نام باید حداقل ۲ کاراکتر باشد')
  .max(200, 'نام نمی‌تواند بیشتر از ۲۰۰ کاراکتر باشد')
  .regex(PERSIAN_NAME_REGEX, PERSIAN_ONLY_MESSAGE)

export const profileNameSchema = z.object({ name: personNameSchema })

/**
 * The pipe checks the format only once the field is known to be filled, so a blank one gives a
 * single message.
 */
export const profileEmailSchema = z.object({
  email: z
    .string()
    .trim()
    .min(1, 'ایمیل الزامی است')
    .pipe(z.email('فرمت ایمیل معتبر نیست').max(255, 'ایمیل نمی‌تواند بیشتر از ۲۵۵ کاراکتر باشد')),
})

/**
 * The dash stands in for null and undefined only.
 */
export const formatProfileDisplayName = (profile: UserProfile | null | undefined): string =>
  getUserDisplayName(profile) ?? '—'
