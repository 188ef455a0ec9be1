/*
 * Checks the switches of the automatic messages from two sides: what the page shows after a
 * reload, and what a switch does to a visit and to the SMS credit. After a switch is flipped the
 * page is loaded again or the business changed, so that the answer comes from the service and not
 * from the page's memory. The failure test covers two separate reads, the list of events and the
 * business record, which can fail independently.
 */
import { accounts, button, expect, heading, persian, sheet, test, toggle } from '../support/journey'

const { owner, receptionist } = accounts

const SILENCE = 'فعال‌سازی پنجره سکوت'

test('with the confirmation switched off no SMS goes out, and the visit says why', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/settings/notifications')
  await toggle(page, 'تأیید نوبت').click()
  await expect(toggle(page, 'تأیید نوبت')).not.toBeChecked()
  await page.reload()
  await expect(toggle(page, 'لغو نوبت')).toBeChecked()
  await expect(toggle(page, 'تأیید نوبت')).not.toBeChecked()

  // Read before and after the approval: an equal balance shows that nothing was charged.
  const readCredit = () => salon.call(owner, 'GET', '/business/toranj/sms/balance')
  const credit = await readCredit()
  const [waiting] = await salon.call<{ id: string }[]>(owner, 'GET', '/business/toranj/appointments/approvals/pending')
  await page.goto(`/appointments/${waiting?.id}`)
  await button(page, 'تأیید نوبت').click()
  await button(page, 'تأیید').click()
  await expect(page.getByText(persian('در تنظیمات غیرفعال است.')).first()).toBeVisible()
  // Being hidden also holds on a page that has not answered yet, so this follows the visible
  // reason.
  await expect(page.getByText(/پیامک.*ارسال شد/)).toBeHidden()
  expect(await readCredit()).toEqual(credit)
})

test('a receptionist can move no switch, and still reads a template', async ({ page, signIn }) => {
  await signIn(receptionist)
  await page.goto('/settings/notifications')
  const row = page.getByRole('listitem').filter({ has: toggle(page, 'یادآوری نوبت') })
  await expect(row).toContainText('فقط مشاهده')
  await expect(row.getByRole('switch')).toBeDisabled()
  await expect(toggle(page, SILENCE)).toBeDisabled()
  await button(row, 'پیش‌نمایش قالب').click()
  const preview = sheet(page, 'یادآوری نوبت')
  await expect(preview).toContainText('متغیرهای قالب: name, time, salon')
  // toContainText folds white space; the raw text is needed to see that the template's line break
  // is kept and {salon} stays unfilled.
  expect(await preview.innerText()).toContain('هستیم.\n{salon}')
  await button(preview, 'بستن').last().click()
  await expect(preview).toBeHidden()
})

test('the silence window is kept, for its own business alone', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/settings/notifications')
  await toggle(page, SILENCE).click()
  await expect(toggle(page, SILENCE)).toBeChecked()
  await page.reload()
  await expect(toggle(page, SILENCE)).toBeChecked()

  await page.goto('/workspace')
  await button(page, 'ناخن‌سرای یاس', { exact: false }).click()
  // The next page is opened after the change of business is through; otherwise it might still show
  // the first one's setting.
  await expect(page).toHaveURL('/dashboard')
  await page.goto('/settings/notifications')
  await expect(toggle(page, SILENCE)).not.toBeChecked()
})

test('settings that could not be read show as neither empty nor off', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await salon.fail({ path: '/v1/business/:businessId/sms-events', times: 99, refuse: { status: 500 } })
  await salon.fail({ path: '/v1/business/:businessId', times: 99, refuse: { status: 500 } })
  await page.goto('/settings/notifications')
  const failure = heading(page, 'بارگذاری تنظیمات با خطا مواجه شد')
  await expect(failure).toBeVisible()
  await expect(page.getByRole('switch')).toHaveCount(0)
  await expect(page.getByText('رویداد پیامکی برای نمایش وجود ندارد.')).toBeHidden()

  await salon.heal()
  // heal lifted both failures, so the one on the record is set again. The events now load, while
  // the silence switch stays away, since its value comes with the record.
  await salon.fail({ path: '/v1/business/:businessId', times: 99, refuse: { status: 500 } })
  await button(page, 'تلاش مجدد').click()
  await expect(toggle(page, 'تأیید نوبت')).toBeChecked()
  await expect(failure).toBeVisible()
  await expect(toggle(page, SILENCE)).toBeHidden()
})

test.describe('at the first visit', () => {
  test.use({ firstVisit: true })

  test('a tour points at the automatic messages', async ({ page, signIn }) => {
    await page.setViewportSize({ width: 1280, height: 800 })
    await signIn(owner)
    await page.goto('/settings/notifications')
    await button(page, 'متوجه شدم').click()
    // driver.js puts this class on the element it points at.
    await expect(page.locator('[data-tour=notification-events].driver-active-element')).toBeVisible()
    await expect(sheet(page, 'پیامک‌های خودکار')).toContainText(persian('هر پیامک خودکار اعتبار مصرف می‌کند'))
  })
})
