/*
 * Covers the credit for text messages when it is missing, unreadable or out of date, and what each
 * user may do about it. The credit is set through `salon` before the page opens, so the page
 * starts from a known balance. The steps of a purchase come from the payment helpers. Common to
 * the failure tests is that an unknown amount or list must be shown as unknown, not as nothing or
 * as its last value, until a retry or a new connection brings the real one.
 */
import { back, buySmall, confirm, success } from '../payments/paying'
import { accounts, button, expect, heading, persian, test } from '../support/journey'

const { owner, receptionist } = accounts
const APPROVALS = '/business/toranj/appointments/approvals'

test('without credit a confirmation waits, and a receptionist sees it but cannot buy', async ({
  page,
  salon,
  signIn,
}) => {
  // Has to come before the confirmation below: with credit left, its message would not wait in the
  // queue.
  await salon.set({ smsCredits: { credits: 0 } })
  const [booking] = await salon.call<{ id: string }[]>(owner, 'GET', `${APPROVALS}/pending`)
  await salon.call(owner, 'POST', `${APPROVALS}/${booking?.id}/confirm`, {})
  await signIn(receptionist)
  await page.goto('/settings/sms-packages')

  // The address of the packages leads a receptionist back to the overview, where the queue can be
  // seen but nothing bought.
  await expect(page).toHaveURL('/settings/sms')
  await expect(page.getByText('۱ پیامک در صف هستند')).toHaveCount(2)
  // The number is masked: 09 and two digits, four stars, then the last three digits.
  await expect(page.getByRole('listitem').filter({ hasText: 'انقضا' })).toHaveText(
    /تأیید نوبت۰۹[۰-۹]{2}\*{4}[۰-۹]{3}انقضا/,
  )
  await expect(page.getByText(persian('فقط صاحب کسب‌وکار'))).toBeVisible()
  await expect(button(page.getByRole('main'), 'خرید', { exact: false })).toHaveCount(0)
})

test('packages that could not be read are not called none', async ({ page, salon, signIn }) => {
  // Only the packages fail and the balance can still be read, so the page has to show the one and
  // offer a retry for the other.
  await salon.fail({ path: '/v1/business/:businessId/sms/packages', times: 99, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto('/settings/sms')
  await expect(page.getByText('۲۴۰ اعتبار')).toBeVisible()
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(heading(page, 'بسته‌ای در دسترس نیست')).toBeHidden()

  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(page.getByText('بسته طلایی')).toBeVisible()
  await expect(page.getByText('بسته نوروزی')).toBeHidden()
  await button(page, 'خرید بسته').click()
  await expect(page).toHaveURL(/\/payment\/checkouts\/new\?productType=SMS_PACKAGE&productId=sms-500&/)
})

test('an old balance never leads to another purchase', async ({ page, salon, signIn, context }) => {
  const unreadable = heading(page, 'اعتبار پیامک بارگذاری نشد')
  const balance = page.getByText('۵۰۰ اعتبار', { exact: true })
  await salon.set({ smsCredits: { credits: 0 } })
  await signIn(owner)
  await page.goto('/settings/sms')
  await buySmall(page).click()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  // The last balance read is the 0 from before the purchase. Showing it offline would invite the
  // owner to buy again, so the page has to say that it cannot tell.
  await context.setOffline(true)
  await back(page).click()
  await expect(unreadable).toBeVisible()
  await context.setOffline(false)
  await expect(balance).toBeVisible()

  // A colleague may have bought since.
  await salon.fail({ path: '/v1/business/:businessId/sms/balance', times: 99, refuse: { status: 500 } })
  // After eleven minutes even the correct 500 is too old to stand once a new read fails.
  await page.clock.fastForward('11:00')
  // Tells the page that it is being looked at again; the event bubbles so that a listener on the
  // window hears it too.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await expect(unreadable).toBeVisible()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(balance).toBeVisible()
})
