/*
 * Describes the survey settings as a record that two people can change at once. The page changes
 * the manager's alert and the delay, while the colleague switches the whole survey off, so three
 * separate fields show whose change was lost, if any.
 */
import type { Page } from '@playwright/test'
import type { FeedbackSettings } from '../../src/shared/lib/api/openapi/records/feedback'
import { accounts, button, expect, picker, SALON, sheet, toggle } from '../support/journey'
import type { SharedRecord } from './record'

const SETTINGS = `${SALON}/feedback/settings`
const alert = (page: Page) => toggle(page, 'هشدار پیامکی مدیر')
const delay = (page: Page) => picker(page, 'زمان ارسال پیامک نظرسنجی')
const openSettings = (page: Page) => button(page, 'تنظیمات رضایت‌سنجی').click()

export const survey: SharedRecord = {
  title: 'the survey',
  open: async (page) => {
    await page.goto('/customers/feedback')
    await openSettings(page)
    await expect(alert(page)).toBeVisible()
  },
  leaveAndReturn: async (page) => {
    await page.goBack()
    await openSettings(page)
  },
  // A click only flips the toggle, so the expected true holds as long as the alert starts switched
  // off.
  changeFirst: (page) => alert(page).click(),
  changeSecond: async (page) => {
    await delay(page).click()
    await sheet(page).getByText('بلافاصله').click()
  },
  colleagueChanges: (salon) => salon.call(accounts.owner, 'PUT', SETTINGS, { isEnabled: false }),
  readStored: async (salon) => {
    const stored = await salon.call<FeedbackSettings>(accounts.owner, 'GET', SETTINGS)
    // The order is that of the expected values: alert on, 0 minutes for sending at once, survey
    // off.
    return [stored.managerAlertSmsEnabled, stored.smsDelayMinutes, stored.isEnabled]
  },
  expected: [true, 0, false],
  expectShown: async (page) => {
    await expect(alert(page)).toBeChecked()
    await expect(delay(page)).toContainText('بلافاصله')
    await expect(toggle(page, 'فعال‌سازی رضایت‌سنجی')).not.toBeChecked()
  },
}
