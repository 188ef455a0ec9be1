/*
 * Plays an iPhone home-screen app and checks two things that happen outside its page: files handed
 * to the share sheet, and payments made on a gateway page above the app. Before each test a fake
 * share function that notes file names is put into the page, and the owner is signed in. The
 * payment test holds the gateway back and gets a function that pays later, so it decides whether
 * the app asks before or after the money has moved.
 */
import type { Locator, Page } from '@playwright/test'
import { check, confirm, countPosts, countSales, figure, stallGateway, success } from '../payments/paying'
import { accounts, button, expect, field, heading, test, text } from '../support/journey'

/**
 * Lives only in the browser page, where the script below puts it on window, so it can be read only
 * inside page.evaluate.
 */
declare const shared: string[]

/** An iPhone shares nothing that comes long after the press: so it is with the first file here. */
test.beforeEach(async ({ page, signIn }) => {
  // The script runs again in each document that is loaded. After a goto the list is empty and the
  // first share is refused once more, which is why the QR card is later expected alone in the
  // list.
  await page.addInitScript(() => {
    const shared: string[] = []
    let isLate = true
    Object.assign(window, { shared })
    Object.assign(navigator, {
      standalone: true,
      async share({ files = [] }: ShareData) {
        if (isLate) {
          isLate = false
          throw new DOMException('', 'NotAllowedError')
        }
        shared.push(...files.map(({ name }) => name))
      },
    })
  })
  await signIn(accounts.owner)
})

test("from an iPhone's home screen a report and the QR card are shared, and nothing is called saved", async ({
  page,
}) => {
  let downloads = 0
  page.on('download', () => downloads++)
  const readShared = () => page.evaluate(() => shared)
  await page.goto('/reports/income')
  await button(page, 'Excel').click()
  // The first share was refused, so the app has to keep the file and offer this button, whose
  // fresh press may share. The PDF below needs no second press, as the one refusal in this
  // document is spent.
  await button(page, 'ذخیره یا ارسال').click()
  await expect.poll(readShared).toEqual([expect.stringMatching(/^report-.*\.xlsx$/)])
  await button(page, 'PDF').click()
  await expect.poll(readShared).toHaveLength(2)
  await expect(text(page, 'دانلود شد')).toHaveCount(0)

  await page.goto('/settings/website')
  await button(page, 'نمایش کد QR').click()
  await button(page, 'دانلود بنر QR').click()
  await button(page, 'ذخیره یا ارسال').click()
  await expect.poll(readShared).toEqual(['kavendo-booking-qr.jpg'])
  await expect(text(page, 'بنر QR ذخیره شد')).toHaveCount(0)
  expect(downloads).toBe(0)
})

test('a report offered to the owner is gone for whoever signs in next', async ({ page, salon }) => {
  const offer = button(page, 'ذخیره یا ارسال')
  const signInAs = async ({ phone, password }: typeof accounts.owner) => {
    await field(page, 'شماره موبایل').fill(phone)
    await page.keyboard.press('Enter')
    await field(page, 'رمز عبور').fill(password)
    await page.keyboard.press('Enter')
  }
  await page.goto('/reports/income')
  await button(page, 'Excel').click()
  await expect(offer).toBeVisible()
  await salon.revoke(accounts.owner)
  // Another period makes the page ask the server again, and only then does the revoked session
  // lead to the sign-in form.
  await button(page, '۷ روز').click()
  await expect(field(page, 'شماره موبایل')).toBeVisible()
  await expect(offer).toBeHidden()

  await signInAs(accounts.owner)
  await button(page, 'سالن زیبایی ترنج', { exact: false }).click()
  // Once its first refusal is spent the fake share would succeed and no offer would appear, so
  // from here each share is rejected.
  await page.evaluate(() => Object.assign(navigator, { share: () => Promise.reject(new Error('late')) }))
  await button(page, 'Excel').click()
  await expect(offer).toBeVisible()
  // Only a wide page has it at hand, and the offer would not outlive a reload.
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.getByRole('link', { name: 'خروج' }).click()
  await signInAs(accounts.receptionist)
  // Waiting for the dashboard first makes sure that the offer is absent from a finished page and
  // not just from one still loading.
  await expect(heading(page, 'داشبورد')).toBeVisible()
  await expect(offer).toBeHidden()
})

/** The payment page opens above the app: gives what pays there. */
async function openPaymentPage(page: Page, press: Locator) {
  // Must be in place before the press, or the request for the payment page could get past it.
  const { asked } = await stallGateway(page)
  await press.click()
  const address = (await asked).url()
  // The payment is posted beside the page and its redirect is not followed, so the app can learn
  // of it only by asking.
  return () => page.request.post(`${address}?outcome=pay`, { maxRedirects: 0 })
}

test('who closes the payment page goes on from the app behind it, and pays once', async ({ page, salon }) => {
  const unknown = heading(page, 'نتیجه پرداخت مشخص نیست')
  await page.goto('/settings/sms')
  await button(page, 'خرید بسته نقره‌ای').click()
  await openPaymentPage(page, confirm(page))
  await expect(unknown).toBeVisible()
  // Nothing was paid on the first payment page, so this check leads back to a purchase that can be
  // confirmed again.
  await check(page).click()
  const payPurchase = await openPaymentPage(page, confirm(page))
  await expect(unknown).toBeVisible()
  await payPurchase()
  await check(page).click()
  await expect(success(page)).toBeVisible()
  // Two payment pages were opened but one was paid, so one purchase is counted.
  expect(await countSales(salon)).toMatchObject({ purchases: 1, online: 800_000 })

  await page.goto('/wallet')
  await button(page, 'افزایش اعتبار').click()
  const payTopUp = await openPaymentPage(page, button(page, 'ادامه پرداخت'))
  await expect(unknown).toBeVisible()
  await expect(figure(page, 'موجودی قابل استفاده')).toHaveText('۰ ریال')
  await payTopUp()
  await button(page, 'بررسی موجودی کیف پول').click()
  await expect(figure(page, 'موجودی قابل استفاده')).toHaveText('۵۰۰٬۰۰۰ ریال')
  await page.getByRole('main').getByRole('link', { name: 'بازگشت' }).click()
  await expect(page).toHaveURL('/wallet')
  // Coming back and asking for the balance must not order the top-up a second time.
  expect(await countPosts(salon, '/wallet/top-up')).toBe(1)
})
