import type { BookingRulesForm } from '@/session/salon/booking-settings'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export type BookingRulesFormValues = BookingRulesForm
export type RuleName = keyof BookingRulesFormValues

/** What a record without rules shows. */
export const DEFAULT_BOOKING_RULES: BookingRulesFormValues = {
  minAdvanceHours: 0,
  maxAdvanceDays: 30,
  allowSelectStaff: false,
  allowSelectLocation: true,
}

const t = i18n.getFixedT(null, 'booking')
const wholeNumber = z.int(t('rules.validation.wholeNumber'))

export const bookingRulesSchema = z.object({
  minAdvanceHours: wholeNumber.min(0, t('rules.validation.minHours')).max(168, t('rules.validation.maxHours')),
  maxAdvanceDays: wholeNumber.min(1, t('rules.validation.minDays')).max(365, t('rules.validation.maxDays')),
  allowSelectStaff: z.boolean(),
  allowSelectLocation: z.boolean(),
})
