/*
 * Reads and changes a business's feedback settings, both under `feedback.manage`. A change is laid
 * over the stored settings, its review links are filtered and given their click counts, and the
 * result is stored whole before it is shown by the same function that serves the read. The
 * catalogue is not part of what is stored here: it limits which platforms a link may name and goes
 * out with each answer.
 */
import { z } from 'zod'
import type { FeedbackSettings } from '@/shared/lib/api/openapi/records/feedback'
import { type BusinessCall, inBusiness } from '../http/endpoint'
import { invalid } from '../http/refusal'
import { settingsOf, surveySettings } from './records'

const CATALOGUE = [
  { platform: 'google', label: 'گوگل مپ' },
  { platform: 'neshan', label: 'نشان' },
  { platform: 'balad', label: 'بلد' },
  { platform: 'custom', label: 'لینک اختصاصی' },
]

const address = z
  .string()
  .max(512)
  .refine(
    (text) => /^https:\/\/[^\s/]+\.\S+$/i.test(text) && URL.canParse(text),
    'آدرس باید پیوندی کامل با https باشد.',
  )

const changeSchema = z
  .object({
    isEnabled: z.boolean(),
    apologyMessage: z.string().trim().max(1000, 'متن پاسخ بیش از اندازه بلند است.'),
    smsDelayMinutes: z.int().min(0).max(1440),
    managerAlertSmsEnabled: z.boolean(),
    publicReviewEnabled: z.boolean(),
    publicReviews: z
      .array(
        z.object({
          platform: z.enum(CATALOGUE.map(({ platform }) => platform)),
          url: address.nullable(),
          isPrimary: z.boolean(),
        }),
      )
      .max(CATALOGUE.length),
  })
  .partial()

function showSettings({ salon, business }: BusinessCall): FeedbackSettings {
  const { id, ...settings } = settingsOf(salon, business.id)
  return { ...settings, publicReviewCatalog: CATALOGUE }
}

export const settingsEndpoints = [
  inBusiness('GET /feedback/settings', 'feedback.manage', showSettings),
  inBusiness('PUT /feedback/settings', 'feedback.manage', (call) => {
    const before = settingsOf(call.salon, call.business.id)
    const merged = { ...before, ...call.read(changeSchema) }
    // Clicks belong to an address: another one starts at none.
    const publicReviews = merged.publicReviews
      .filter(({ url }) => url !== null)
      .map((link) => ({
        ...link,
        clickCount: before.publicReviews.find(({ url }) => url === link.url)?.clickCount ?? 0,
      }))
    // Judged on the merged state: switching reviews on may rely on links stored earlier, and
    // emptying the list while they are on is refused before anything is stored.
    if (merged.publicReviewEnabled && publicReviews.length === 0) throw invalid({ publicReviews: ['URL_REQUIRED'] })
    surveySettings(call.salon).put({ ...merged, publicReviews })
    return showSettings(call)
  }),
]
