/*
 * Describes the online booking rules as a record that two people change at once. The owner sets
 * the minimum notice and the choice of staff on the page, while the colleague's change of the
 * maximum advance goes straight to the service. Lengths are stored in milliseconds but shown in
 * hours or days.
 */
import type { Page } from '@playwright/test'
import type { BookingSettings } from '../../src/shared/lib/api/openapi/records/booking'
import { accounts, button, expect, field, SALON, toggle } from '../support/journey'
import type { SharedRecord } from './record'

const HOUR = 3_600_000
const notice = (page: Page) => field(page, 'حداقل فاصله')
const openRules = (page: Page) => button(page, 'تنظیمات نوبت‌گیری آنلاین').click()

export const bookingRules: SharedRecord = {
  title: 'the rules of online booking',
  open: async (page) => {
    await page.goto('/settings')
    await openRules(page)
    await expect(notice(page)).toBeVisible()
  },
  leaveAndReturn: async (page) => {
    await page.goBack()
    await openRules(page)
  },
  changeFirst: async (page) => {
    await notice(page).fill('24')
    // There is no save button here, so leaving the field is what ends the edit.
    await notice(page).blur()
  },
  changeSecond: (page) => toggle(page, 'انتخاب پرسنل').click(),
  // Seven days are 7 × 24 × 3,600,000 = 604,800,000 ms, which the page has to show as 7.
  colleagueChanges: (salon) => salon.call(accounts.owner, 'PATCH', `${SALON}/booking`, { maxAdvance: 7 * 24 * HOUR }),
  readStored: async (salon) => {
    const { rules } = await salon.call<BookingSettings>(accounts.owner, 'GET', `${SALON}/booking`)
    return [rules?.minAdvance, rules?.maxAdvance, rules?.allowSelectStaff]
  },
  expected: [24 * HOUR, 7 * 24 * HOUR, false],
  expectShown: async (page) => {
    await expect(notice(page)).toHaveValue('24')
    await expect(field(page, 'حداکثر روزهای')).toHaveValue('7')
  },
}
