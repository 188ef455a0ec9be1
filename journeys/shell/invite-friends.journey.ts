/*
 * Follows an invitation from the copied link to the new colleague's account, then checks how the
 * owner's page shows her history when parts of it cannot be read. The first test plays both people
 * in one browser context, one after the other, and asks the server for the result. The second
 * makes single requests fail or wait and counts the rows after each step.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, field, heading, holdBack, persian, test } from '../support/journey'

const { owner, unregisteredPhone } = accounts

const card = (page: Page, title: string) => page.locator('[data-slot="section"]', { has: heading(page, title) })
const historyRows = (page: Page) => card(page, 'تاریخچه دعوت‌ها').getByRole('listitem')

test('a colleague joins by the copied link, and the history grows by her', async ({ page, context, salon, signIn }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await signIn(owner)
  await page.goto('/settings/invite-friends')
  await expect(card(page, 'آمار دعوت‌ها')).toContainText('۵۰۰٬۰۰۰')
  await button(page, 'کپی لینک').click()
  await expect(page.getByText('لینک دعوت کپی شد.')).toBeVisible()
  const link = await page.evaluate(() => navigator.clipboard.readText())
  // Pages of one context share localStorage, so the new page would open as the owner if her tokens
  // stayed.
  await page.evaluate(() => localStorage.removeItem('kavendo.auth.tokens'))
  await page.close()

  const hers = await context.newPage()
  // A code that is only a space is no invitation, and the visitor lands on the plain sign-in page.
  await hers.goto('/r/%20')
  await expect(hers).toHaveURL('/auth/sign-in')
  await hers.goto(link)
  await expect(hers.getByText(persian('با دعوت دوستتان وارد می‌شوید.'))).toBeVisible()
  await field(hers, 'شماره موبایل').fill(unregisteredPhone)
  await button(hers, 'ادامه').click()
  await expect(field(hers, 'کد تایید')).toBeFocused()
  // The code can be read only after it was sent, which the focused code field above shows.
  await hers.keyboard.insertText(await salon.lastCode(unregisteredPhone))
  await field(hers, 'نام و نام خانوادگی').fill('ندا کاظمی')
  await field(hers, 'رمز عبور').fill('Mahoor-1405')
  await button(hers, 'ادامه').click()
  await expect(heading(hers, 'ایجاد کسب‌وکار')).toBeVisible()

  const history = await salon.call<{ status: string }[]>(owner, 'GET', '/me/referral/history?limit=50')
  // The limit of 50 brings the whole history at once: the 25 entries that the next test counts,
  // and hers, which comes first.
  expect([history.length, history[0]?.status]).toEqual([26, 'qualified'])
})

test('the history grows by ten, and what could not be read is neither 0 nor the end', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  // Only the long read fails. The rows are read in smaller pages and still come, while two of the
  // three figures have to show a dash instead of 0.
  await page.route(/referral\/history\?.*limit=50/, (route) => route.fulfill({ status: 422, json: { success: false } }))
  await page.goto('/settings/invite-friends')
  await expect(card(page, 'آمار دعوت‌ها').getByRole('definition')).toHaveText(['۲۱', '—', '—'])
  await expect(historyRows(page)).toHaveCount(10)

  await salon.fail({ path: '/v1/me/referral/history', refuse: { status: 422 } })
  await button(page, 'نمایش بیشتر').click()
  await expect(page.getByText('بارگذاری تاریخچه با مشکل مواجه شد.')).toBeVisible()
  await expect(historyRows(page)).toHaveCount(10)
  // Trying again fetches the page that failed, so the rows go from 10 to 20 with none lost or
  // doubled.
  await button(page, 'تلاش دوباره').click()
  await expect(historyRows(page)).toHaveCount(20)

  const release = await holdBack(page, /referral\/history\?.*page=3/)
  await button(page, 'نمایش بیشتر').click()
  await expect(button(page, 'در حال بارگذاری')).toBeVisible()
  release()
  // The third page brings the last 5 after 10 and 10, and with nothing left the button for more
  // goes away.
  await expect(historyRows(page)).toHaveCount(25)
  await expect(button(page, 'نمایش بیشتر')).toBeHidden()
  await expect(historyRows(page).filter({ hasText: 'پاداش داده شد' })).toContainText(['کیف پول', '۱۰۰ اعتبار پیامک'])
})
