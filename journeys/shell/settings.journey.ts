/*
 * Walks through the settings page as a specialist and as the owner: which rows lead somewhere, how
 * the version history and the cache behave, when the booking state is shown, and how the app gets
 * installed. Rows are found by their names within the main area. Server failures are set before
 * the step that should meet them, and the browser's install offer is played by a made-up event.
 */
import type { Page } from '@playwright/test'
import { accounts, expect, persian, sheet, test } from '../support/journey'

const { owner, specialist } = accounts

const row = (page: Page, name: string) => page.getByRole('main').getByRole('button', { name: persian(name) })

test('every setting that a specialist sees can be opened', async ({ page, signIn }) => {
  await signIn(specialist)
  await page.goto('/settings')
  const sections = page.getByRole('main').locator('section[data-tour]')
  // Reading the names below does not wait, so one known row has to be there first. Otherwise the
  // loop could run over an empty list and prove nothing.
  await expect(row(page, 'مدیریت خدمات')).toBeVisible()
  await expect(row(page, 'پروفایل کسب‌وکار')).toHaveCount(0)
  // The names are read once at the start, and each round comes back to the same page for the next.
  for (const name of await sections.getByRole('button').allInnerTexts()) {
    await row(page, name).click()
    await expect(page).not.toHaveURL(/\/settings$/)
    await expect(page.getByText(persian('عدم دسترسی'))).toHaveCount(0)
    await page.goBack()
  }
})

test('all versions are told of, and a cleared cache is filled again', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/settings')
  await row(page, 'حریم خصوصی و پشتیبانی').click()
  await row(page, 'تاریخچه تغییرات').click()
  const history = sheet(page, 'تاریخچه تغییرات')
  // Matches versions that end in .0, such as v1.4.0, and leaves out v1.4.2.
  await expect(history.getByText(/^v\d+\.\d+\.0$/)).toHaveCount(26)
  await page.keyboard.press('Escape')
  await expect(history).toBeHidden()

  const readProfile = async () => (await salon.calls())['GET /v1/users/me']
  const before = await readProfile()
  await row(page, 'پاک‌سازی حافظهٔ پنهان').click()
  await expect(page.getByText(persian('حافظهٔ پنهان برنامه با موفقیت پاک شد.'))).toBeVisible()
  // Clearing has to fetch the profile again exactly once. A route that was not called yet is
  // missing from the counts, so it is taken as 0.
  expect(await readProfile()).toBe((before ?? 0) + 1)

  await salon.fail({ path: '/v1/users/me', times: 9, refuse: { status: 500 } })
  await row(page, 'پاک‌سازی حافظهٔ پنهان').click()
  await expect(page.getByText(persian('پاک‌سازی حافظهٔ پنهان با مشکل مواجه شد.'))).toBeVisible()
})

test('the state of online booking shows only when it is known', async ({ page, salon, signIn }) => {
  await salon.fail({ path: '/v1/business/:businessId/booking', times: 9, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto('/settings')
  // Moves the page's clock on by five seconds, so timers due by then fire without a real wait.
  await page.clock.runFor(5000)
  // The whole text is the row's name, so neither on nor off is claimed while the state cannot be
  // read.
  await expect(row(page, 'تنظیمات وب‌سایت')).toHaveText(persian('تنظیمات وب‌سایت', { exact: true }))
  await salon.heal()
  await page.reload()
  await expect(row(page, 'تنظیمات وب‌سایت')).toContainText('فعال')
})

/** What a browser does that can install the app by itself. */
const offerInstaller = (page: Page, outcome: 'accepted' | 'dismissed') =>
  page.evaluate((outcome) => {
    // Carries the two members of the browser's install event that matter here: prompt, which does
    // nothing, and the answer, already settled.
    const installer = { prompt: async () => {}, userChoice: Promise.resolve({ outcome }) }
    window.dispatchEvent(Object.assign(new Event('beforeinstallprompt'), installer))
  }, outcome)

test('the app is installed with one button; who declines is shown the steps', async ({ page, signIn }) => {
  const panel = sheet(page, 'کاوندو را نصب کنید')
  const install = panel.getByRole('button', { name: persian('نصب اپلیکیشن') })
  await signIn(owner)
  await page.goto('/settings')
  await page.getByRole('button', { name: persian('کاوندو را نصب کنید') }).click()
  await offerInstaller(page, 'dismissed')
  await install.click()
  // After a refusal the button has nothing left to offer, so the manual steps take its place.
  await expect(panel.getByText(persian('برای کاربران آیفون'))).toBeVisible()
  await expect(install).toBeHidden()

  // A new offer brings the button back in the panel that is still open, and accepting it closes
  // the panel.
  await offerInstaller(page, 'accepted')
  await install.click()
  await expect(panel).toBeHidden()
})
