/*
 * Holds the accepted ranges of the booking rules in a zod schema and turns its issues into
 * messages by field name; a field without an entry is valid.
 */
import type { BookingRulesForm } from '@/session/salon/booking-settings'
import { z } from '@/shared/zod'
import { i18n } from '@/texts'

export type RuleName = keyof BookingRulesForm

const t = i18n.getFixedT(null, 'booking')
const wholeNumber = z.int(t('rules.validation.wholeNumber'))

const bookingRulesSchema = z.object({
  minAdvanceHours: wholeNumber.min(0, t('rules.validation.minHours')).max(168, t('rules.validation.maxHours')),
  maxAdvanceDays: wholeNumber.min(1, t('rules.validation.minDays')).max(365, t('rules.validation.maxDays')),
  allowSelectStaff: z.boolean(),
  allowSelectLocation: z.boolean(),
})

/** What keeps a rule from being saved. The others are saved all the same. */
export function findRuleProblems(rules: BookingRulesForm): Partial<Record<RuleName, string>> {
  const issues = bookingRulesSchema.safeParse(rules).error?.issues ?? []
  // If a field has several issues, the last message wins, because a later entry overwrites an
  // earlier one of the same name.
  return Object.fromEntries(issues.map(({ path, message }) => [path[0], message]))
}
