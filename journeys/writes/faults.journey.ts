/*
 * Lets the service store a change and still answer with an error, then expects the message to show
 * and the save button to be disabled. Both rows go through the same steps with their own address,
 * request, change and button.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, test, text, toggle } from '../support/journey'

const FAULT = { status: 500, message: 'سرویس از کار افتاد.' }

for (const { title, page: address, request, change, save } of [
  {
    title: "the salon's week",
    page: '/settings/working-hours',
    request: { method: 'PUT', path: 'working-hours' },
    change: (page: Page) => toggle(page, 'سه‌شنبه').click(),
    save: 'ذخیره ساعات کاری',
  },
  {
    title: "a member's services",
    page: '/personnel/member-shiva/assignments',
    request: { method: 'PUT', path: 'personnel/:id/services' },
    change: (page: Page) => button(page, 'کوتاهی مو', { exact: false }).click(),
    save: 'ذخیره',
  },
]) {
  test(`when the service fails after it has stored ${title}, nothing is left to save`, async ({
    page,
    salon,
    signIn,
  }) => {
    await signIn(accounts.owner)
    await page.goto(address)
    const path = `/v1/business/:businessId/${request.path}`
    // The full path follows the spread and so replaces the short one from the row, giving for
    // instance /v1/business/:businessId/working-hours.
    await salon.fail({ ...request, path, refuse: FAULT, afterWork: true })
    await change(page)
    await button(page, save).click()
    await expect(text(page, FAULT.message)).toBeVisible()
    await expect(button(page, save)).toBeDisabled()
  })
}
