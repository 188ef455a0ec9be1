import { accounts, button, expect, persian, test } from '../support/journey'

const { owner } = accounts

test('an app that was open during a release starts anew when a picker’s code is gone', async ({ page, signIn }) => {
  let isOldRelease = true
  await page.route(/CustomerPickerDrawer/, (route) =>
    isOldRelease ? route.fulfill({ status: 404 }) : route.continue(),
  )
  await signIn(owner)
  const idleTry = page.waitForResponse(/CustomerPickerDrawer/)
  await page.goto('/appointments/create')
  await idleTry
  const choose = button(page, 'انتخاب مشتری', { exact: false })
  await expect(choose).toBeVisible()

  const restart = page.waitForRequest((request) => request.isNavigationRequest())
  const loaded = page.waitForEvent('load')
  await choose.click()
  await restart
  isOldRelease = false
  await loaded
  await choose.click()
  await expect(page.getByRole('dialog').getByRole('searchbox')).toBeVisible()
})

test('a failure is told although the line dropped before the toasts’ code came', async ({ page, signIn }) => {
  await page.route(/AppToaster|CustomerPickerDrawer|favicon/, (route) => route.abort())
  await signIn(owner)
  await page.goto('/appointments/create')
  await button(page, 'انتخاب مشتری', { exact: false }).click()
  const message = page.getByText(persian('خطا در ارتباط با سرور'))
  await expect(message).toBeVisible()
  await expect(message).toBeHidden()
})
