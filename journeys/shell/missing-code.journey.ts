/*
 * Takes pieces of the app's code away, by a 404 as after a release or by a dropped line, and
 * checks how the app recovers. Each test blocks the script files it needs by their names, then
 * watches whether the app reloads, shows a message or waits for a press. The last one also holds a
 * write back, since a reload would lose it.
 */
import { accounts, button, expect, field, holdBack, persian, sheet, test } from '../support/journey'

const { owner } = accounts

test('an app that was open during a release starts anew when a picker’s code is gone', async ({ page, signIn }) => {
  let isOldRelease = true
  await page.route(/CustomerPickerDrawer/, (route) =>
    isOldRelease ? route.fulfill({ status: 404 }) : route.continue(),
  )
  await signIn(owner)
  // The page asks for the picker's code by itself before any press. Waiting for that failed try
  // makes the press below meet code already known to be missing.
  const idleTry = page.waitForResponse(/CustomerPickerDrawer/)
  await page.goto('/appointments/create')
  await idleTry
  const choose = button(page, 'انتخاب مشتری', { exact: false })
  await expect(choose).toBeVisible()

  // Both waits are set up before the press, as the reload may start at once.
  const restart = page.waitForRequest((request) => request.isNavigationRequest())
  const loaded = page.waitForEvent('load')
  await choose.click()
  await restart
  // Switched while the reload is under way, so the new page gets the code when it asks for the
  // picker.
  isOldRelease = false
  await loaded
  await choose.click()
  await expect(sheet(page).getByRole('searchbox')).toBeVisible()
})

test('a failure is told although the line dropped before the toasts’ code came', async ({ page, signIn }) => {
  await page.route(/AppToaster|CustomerPickerDrawer|favicon/, (route) => route.abort())
  await signIn(owner)
  await page.goto('/appointments/create')
  await button(page, 'انتخاب مشتری', { exact: false }).click()
  const message = page.getByText(persian('خطا در ارتباط با سرور'))
  await expect(message).toBeVisible()
  // The message must also leave by itself, like any other.
  await expect(message).toBeHidden()
})

test('an app whose own code did not come is started by a press, once the line is back', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(owner)
  // Only the first request for the main script fails, so a later press can succeed.
  await page.route(/assets\/index-/, (route) => route.abort(), { times: 1 })
  await page.goto('/customers/create')
  const start = button(page, 'تلاش مجدد')
  await expect(start).toBeVisible()
  await context.setOffline(true)
  // The press without a line has to fail and leave the button in place for the next one.
  await Promise.all([page.waitForEvent('requestfailed'), start.click()])
  await context.setOffline(false)
  await start.click()
  await expect(field(page, 'شماره تماس')).toBeVisible()
})

test('a page whose code is missing starts the app anew only when no write would be lost', async ({
  page,
  context,
  signIn,
}) => {
  await page.route(/CustomersHubPage/, (route) => route.fulfill({ status: 404 }))
  await signIn(owner)
  await page.goto('/customers/create')
  await field(page, 'نام و نام خانوادگی').fill('شهلا کامرانی')
  await field(page, 'شماره تماس').fill('09121110022')
  // Keeps the new customer from reaching the server even after the line is back, so the write
  // stays open until it is released.
  const release = await holdBack(page, /\/v1\/business\/toranj\/customers$/)
  await context.setOffline(true)
  await button(page, 'افزودن مشتری').click()
  await expect(page.getByText(persian('پس از وصل شدن، خودکار انجام می‌شود.'))).toBeVisible()
  await button(page, 'بازگشت').click()
  const retry = button(page, 'تلاش مجدد')
  await expect(retry).toBeVisible()

  await context.setOffline(false)
  await retry.click()
  // With the write still open, the press may only try the page again. A reload here would drop the
  // new customer.
  await expect(retry).toBeEnabled()
  // The page also tries again by itself soon after the line is back.
  const restart = page.waitForEvent('load')
  release()
  await expect(page.getByText(persian('مشتری با موفقیت ایجاد شد.'))).toBeVisible()
  // The write is confirmed by now, so nothing is lost and the same press may start the app anew.
  await retry.click()
  await restart
})
