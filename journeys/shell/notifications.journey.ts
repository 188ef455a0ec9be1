/*
 * Follows notifications from the bell to the full list and on to what they tell of. The tests
 * check that marking them read empties the bell, that a failed read is not shown as an empty list,
 * and that a notification from another business moves the owner there only if she still has
 * access. Failures are set on the test server and lifted with heal, or played by a route in the
 * page.
 */
import { accounts, button, expect, heading, persian, sheet, test, toasts } from '../support/journey'

const { owner } = accounts

test('the owner reads all her notifications, and the bell stops counting', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const bell = page.locator('[data-tour="dashboard-notifications"]')
  // Any Persian digit but zero, so a bell that counts nothing does not pass.
  await expect(bell).toHaveText(/[۱-۹]/)
  await bell.getByRole('button').click()
  await expect(sheet(page).getByRole('listitem')).toHaveCount(5)
  await button(page, 'مشاهده همه').click()
  await expect(sheet(page)).toBeHidden()
  await expect(page.getByText('پریسا مرادی به تیم سالن پیوست.')).toBeVisible()

  const invitation = button(page, 'دعوت به همکاری', { exact: false })
  await invitation.click()
  // The server counts calls by method and route pattern, so this proves one notification was
  // marked as read, exactly once.
  await expect.poll(async () => (await salon.calls())['POST /v1/notifications/:id/read']).toBe(1)
  await expect(invitation).toBeEnabled()
  await button(page, 'خواندن همه').click()
  await expect(button(page, 'خواندن همه')).toBeHidden()
  await page.goBack()
  await expect(bell).toHaveText('')
})

test('notifications that could not be read are not none', async ({ page, salon, signIn }) => {
  await signIn(owner)
  // Fails often enough to outlast the app's own repeated tries until the server is healed.
  await salon.fail({ path: '/v1/notifications', times: 99, refuse: { status: 500 } })
  await page.goto('/notifications')
  await expect(heading(page, 'اتصال اینترنت برقرار نشد')).toBeVisible()
  await expect(page.getByText(persian('هیچ اطلاع‌رسانی‌ای وجود ندارد'))).toBeHidden()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(button(page, 'خواندن همه')).toBeVisible()
})

test('an empty list from before does not hide that the news could not be read', async ({ page, salon, signIn }) => {
  await signIn(owner)
  // The wide page keeps the bell beside the list, so it can be opened without leaving.
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.route(/v1\/notifications\?/, (route) => route.fulfill({ json: { success: true, data: [] } }))
  await page.goto('/notifications')
  await expect(page.getByText(persian('هیچ اطلاع‌رسانی‌ای وجود ندارد'))).toBeVisible()
  // The empty answer has to be taken away, or requests would never reach the server that now
  // fails.
  await page.unrouteAll()
  await salon.fail({ path: '/v1/notifications', times: 99, refuse: { status: 500 } })
  await page.locator('[data-tour="dashboard-notifications"]').getByRole('button').click()
  // The same heading stands in the sheet and, once that is closed, on the page, so each is looked
  // for in its own place.
  await expect(heading(sheet(page), 'اتصال اینترنت برقرار نشد')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(heading(page.getByRole('main'), 'اتصال اینترنت برقرار نشد')).toBeVisible()
})

test('a campaign review opens its campaign in the other business, and says where she is now', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/notifications')
  // Locators are looked up anew at each use, so these two also serve after the page has changed.
  const review = button(page, 'تخفیف ژلیش', { exact: false })
  const campaign = page.getByText('درصد تخفیف و مهلت آن را در متن بیاورید.')
  await review.click()
  await expect(toasts(page)).toHaveText(persian('شما در ناخن‌سرای یاس هستید'))
  await expect(page).toHaveURL(/\/customers\/sms-campaigns\/.+/)
  await expect(campaign).toBeVisible()
  // A full load shows that the change of business was kept and did not live only in the open page.
  await page.goto('/dashboard')
  await expect(page.getByRole('main').getByText(persian('ناخن‌سرای یاس'))).toBeVisible()

  await page.locator('[data-tour="dashboard-notifications"]').getByRole('button').click()
  await review.click()
  await expect(campaign).toBeVisible()
  // She is already in that business, so opening the campaign again must not announce a move.
  await expect(toasts(page)).toHaveCount(0)
})

test('a message about a salon that she has left keeps her in her own', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/notifications')
  await expect(button(page, 'تخفیف ژلیش', { exact: false })).toBeVisible()
  // Done behind the page's back after the list has come, so the notification is still there to
  // press although its business is closed to her.
  await salon.call(owner, 'DELETE', '/business/yas', { cancelFutureAppointments: true, reason: 'هزینه' })
  await button(page, 'تخفیف ژلیش', { exact: false }).click()
  await expect(page.getByText(persian('شما اجازه دسترسی به این صفحه را ندارید.'))).toBeVisible()
  await expect(page).toHaveURL('/notifications')
  // Loads everything again to make sure that the refused move did not leave the other business
  // chosen.
  await page.goto('/dashboard')
  await expect(page.getByRole('main').getByText(persian('سالن زیبایی ترنج'))).toBeVisible()
})
