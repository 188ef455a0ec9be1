/*
 * Buys message packages through the real checkout pages, while the salon fixture sets up the
 * service behind them and reads back what was sold. A purchase goes from a quote, which splits the
 * price between wallet and gateway, through the confirm button to the gateway and back to a page
 * that checks the result. Many tests break that path at some point and then count purchases, so
 * that nothing is paid twice or lost. The sums rest on a wallet of 3,000,000 rials, 240 credits,
 * and packages of 2,000,000 rials for 500 credits and 3,800,000 for 1,000.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, field, heading, holdBack, persian, test, text, toasts } from '../support/journey'
import {
  back,
  buySmall,
  CHECKOUT,
  confirm,
  countPosts,
  countSales,
  due,
  EARLIER,
  endAtGateway,
  figure,
  goToGateway,
  MEDIUM,
  openCheckout,
  payAndLoseTheWayBack,
  reachGateway,
  read,
  readBalance,
  readCredits,
  restorePage,
  SMALL,
  stallGateway,
  success,
  UNDER_REVIEW,
  waitUntil,
} from './paying'

const walletSwitch = (page: Page) => page.getByRole('switch', { name: persian('استفاده از کیف پول') })

test.beforeEach(({ signIn }) => signIn(accounts.owner))

test('an owner without credit buys a package with wallet and gateway, once, and the waiting message goes out', async ({
  page,
  salon,
}) => {
  // Credits go to zero before the booking is confirmed, so its message can't be sent and has to
  // wait in the queue.
  await salon.set({ smsCredits: { credits: 0 } })
  const [booking] = await read<{ id: string }[]>(salon, '/appointments/approvals/pending')
  await salon.call(accounts.owner, 'POST', `/business/toranj/appointments/approvals/${booking?.id}/confirm`, {})
  expect(await read(salon, '/sms/balance')).toEqual({ availableCredits: 0, inQueueSms: 1 })

  await openCheckout(page, MEDIUM)
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
  // The wallet gives its whole 3,000,000 of the 3,800,000, which leaves 800,000 for the gateway.
  // With the switch off the full price is due.
  await expect(figure(page, 'سهم کیف پول')).toHaveText('−۳٬۰۰۰٬۰۰۰ ریال')
  await walletSwitch(page).click()
  await expect(due(page)).toHaveText('۳٬۸۰۰٬۰۰۰ ریال')
  await walletSwitch(page).click()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await expect(confirm(page)).toBeEnabled()
  // Both clicks happen in one script, with no round trip between them, so the second comes before
  // Playwright could notice a disabled button.
  await confirm(page).evaluate((pressed: HTMLElement) => {
    pressed.click()
    pressed.click()
  })
  await endAtGateway(page, '۸۰۰٬۰۰۰')

  await expect(success(page)).toBeVisible()
  await expect(text(page, EARLIER)).toBeHidden()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(back(page)).toHaveAttribute('href', '/settings/sms')
  // The purchase, and its one check.
  expect(await countPosts(salon, '/checkout')).toBe(2)
  // The package brings 1,000 credits, and the waiting message uses up one at once.
  expect(await read(salon, '/sms/balance')).toEqual({ availableCredits: 999, inQueueSms: 0 })
  expect(await readBalance(salon)).toBe(0)
})

test('the wallet pays all, once; a reload tells it again, and the same package shows what is left', async ({
  page,
  salon,
}) => {
  await page.goto('/settings/sms')
  await buySmall(page).click()
  // The wallet covers the 2,000,000 alone, so no gateway is involved.
  await expect(due(page)).toHaveText('۰ ریال')
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  await page.reload()
  await expect(success(page)).toBeVisible()
  await expect(text(page, EARLIER)).toBeHidden()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  // The reload shows the result again from the same purchase and must not make a second one.
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
  await back(page).click()
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
  await buySmall(page).click()
  // 1,000,000 is left in the wallet, half the price of the same package. The credits went from 240
  // to 740.
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  await expect(text(page, 'موجودی: ۱٬۰۰۰٬۰۰۰ ریال')).toBeVisible()
  expect(await readCredits(salon)).toBe(740)
})

test('an owner who looks at her purchase again after 20 minutes finds her credit, and not the same order', async ({
  page,
}) => {
  await openCheckout(page, SMALL)
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  await page.clock.fastForward('20:00')
  // Moving the clock does not hide or show the tab, so the event that a return to it would fire is
  // sent by hand.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
})

test('a payment that fails, runs out of time and then has to be waited for is one purchase', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await expect(text(page, 'پرداخت شما ناموفق بود')).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(walletSwitch(page)).toBeChecked()
  // The split is settled with the first try: the wallet's share can't be changed while the same
  // purchase is being paid.
  await expect(walletSwitch(page)).toBeDisabled()
  await confirm(page).click()
  await endAtGateway(page, '۸۰۰٬۰۰۰', 'پایان مهلت پرداخت')
  await expect(text(page, 'زمان پرداخت به پایان رسیده است')).toBeVisible()
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')

  // Has to be set before the payment, because the return from the gateway asks for the result
  // straight away.
  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 300_000 })
  await button(page, 'پرداخت').click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  // Asking for the small package still leads to the medium one, as long as its payment is
  // undecided.
  await openCheckout(page, SMALL)
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
  // Exactly the five minutes after which the service wants to be asked again.
  await page.clock.fastForward(300_000)
  await expect(success(page)).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  // 240 and 1,000: three tries at the gateway, credited once.
  expect(await readCredits(salon)).toBe(1240)
})

test('an owner who comes back from the gateway by Back sees her order, and pays it', async ({
  browser,
  baseURL,
  extraHTTPHeaders,
  signIn,
  salon,
}) => {
  // With a clock of its own a page is never kept for the way back.
  await salon.set({ now: new Date().toISOString() })
  const page = await (await browser.newContext({ baseURL, extraHTTPHeaders })).newPage()
  await signIn(accounts.owner, { page })
  await openCheckout(page, MEDIUM)
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')
  // The page may come back just as it was left, so it has to find the open order again, under the
  // same tracking code.
  await page.goBack()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await confirm(page).click()
  await endAtGateway(page, '۸۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('the day after she has left the gateway without paying, an owner buys as if nothing had been', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await waitUntil(page, salon, '2026-05-11T05:30:00.000Z')
  // The order from the day before must not stand in the way, nor count as a purchase: the total
  // stays at one.
  await goToGateway(page)
  await endAtGateway(page, '۸۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toMatchObject({ purchases: 1 })
})

test('an owner who has closed the bank’s page after paying is told so before her next purchase', async ({
  page,
  salon,
}) => {
  await payAndLoseTheWayBack(page)
  // She asks for the small package but first gets the result of the medium one, marked as an
  // earlier purchase.
  await openCheckout(page, SMALL)
  await expect(success(page)).toBeVisible()
  await expect(text(page, EARLIER)).toBeVisible()
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
  await back(page).click()
  await buySmall(page).click()
  // The full price is due, since the earlier purchase has emptied the wallet.
  await expect(due(page)).toHaveText('۲٬۰۰۰٬۰۰۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 1 })
})

test('an owner who has paid, and comes back only days later, buys nothing new by her next press', async ({
  page,
  salon,
}) => {
  await payAndLoseTheWayBack(page)
  await waitUntil(page, salon, '2026-05-12T06:30:00.000Z')
  await openCheckout(page, MEDIUM)
  // Here the press itself brings up the earlier payment. It must end in that success and not in a
  // second order.
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  await expect(text(page, EARLIER)).toBeVisible()
  expect(await countSales(salon)).toMatchObject({ purchases: 1 })
})

test('a rest below the minimum of the gateway is paid online in full, or after a top-up', async ({ page, salon }) => {
  await salon.control('/payments/wallet', { balance: 1_950_000 })
  // The wallet falls 50,000 short. That rest is below the minimum, and so is the whole price of
  // 2,000,000, which leaves the top-up as the way on.
  await salon.control('/payments/gateway-minimum', { rials: 2_500_000 })
  await openCheckout(page, SMALL)
  await expect(text(page, 'از حداقل درگاه کمتر است')).toBeVisible()
  await button(page, 'افزایش اعتبار کیف پول').click()
  await button(page, 'ادامه پرداخت').click()
  await endAtGateway(page, '۵۰۰٬۰۰۰', 'پرداخت ناموفق')
  await expect(heading(page, 'پرداخت ناموفق بود')).toBeVisible()

  // Now the whole price is above the minimum while the rest of 50,000 is still below it, so paying
  // everything online is offered.
  await salon.control('/payments/gateway-minimum', { rials: 100_000 })
  await back(page).click()
  await button(page, 'پرداخت کل مبلغ به‌صورت آنلاین').click()
  await endAtGateway(page, '۲٬۰۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  // Neither the failed top-up nor the online payment has touched the wallet.
  expect(await readBalance(salon)).toBe(1_950_000)
})

test('after a payment that failed, the wallet pays for another package that it covers', async ({ page, salon }) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await expect(figure(page, 'کد پیگیری')).toBeVisible()
  await openCheckout(page, SMALL)
  // The failed payment must not keep hold of its share of the wallet, or the 2,000,000 would not
  // be covered.
  await expect(due(page)).toHaveText('۰ ریال')
  await expect(text(page, 'کیف پول موجودی ندارد')).toBeHidden()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('a purchase from the wallet that has failed is paid online, once the wallet almost covers it', async ({
  page,
  salon,
}) => {
  await openCheckout(page, SMALL)
  // Set after the quote and before the press, so that it meets the check of this purchase.
  await salon.control('/payments/next-check', { nextAction: 'FAILED' })
  await confirm(page).click()
  await expect(text(page, 'خرید انجام نشد')).toBeVisible()
  await expect(confirm(page)).toBeEnabled()
  // Changes the wallet behind the page's back. The next press rests on an old quote and has to
  // show the new amounts instead of buying.
  await salon.control('/payments/wallet', { balance: 1_950_000 })
  await confirm(page).click()
  await expect(toasts(page)).toContainText(persian('مبلغ‌های تازه را ببینید'))
  await button(page, 'پرداخت کل مبلغ به‌صورت آنلاین').click()
  await endAtGateway(page, '۲٬۰۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  // The failed try from the wallet leaves no trace in the sales: one purchase, paid online in
  // full.
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 0, online: 2_000_000 })
})

test('a package that can’t be bought any more is not looked for without end', async ({ page }) => {
  await openCheckout(page, 'sold-out')
  await expect(text(page, 'این بسته در دسترس نیست')).toBeVisible()
  // The loading text has to go, or the page would still be asking for a package that it can't get.
  await expect(text(page, 'دریافت اطلاعات بسته')).toBeHidden()
  await expect(confirm(page)).toBeDisabled()
})

test('nothing is confirmed without a quote', async ({ page, salon }) => {
  // Refused before the page opens, so the first quote fails. The retry gets one, and only then can
  // the button be pressed.
  await salon.fail({ path: `${CHECKOUT}/quote`, refuse: { status: 500 } })
  await openCheckout(page, SMALL)
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(confirm(page)).toBeDisabled()
  await button(page, 'تلاش مجدد').click()
  await expect(confirm(page)).toBeEnabled()
})

test('a purchase that the service has stopped cannot be paid again until the stop was seen', async ({
  page,
  salon,
}) => {
  const stop = heading(page, 'برای پیگیری با پشتیبانی تماس بگیرید')
  await goToGateway(page)
  await salon.control('/payments/next-check', { nextAction: 'CONTACT_SUPPORT' })
  await button(page, 'پرداخت').click()
  await expect(stop).toBeVisible()
  await page.getByRole('link', { name: 'ارتباط با پشتیبانی' }).click()
  await expect(page).toHaveURL('/tickets')
  // Leaving for the support page does not clear the stop: it meets her again at the next checkout,
  // and buying works only after she has gone back from it.
  await openCheckout(page, MEDIUM)
  await expect(stop).toBeVisible()
  await back(page).click()
  await button(page, 'خرید بسته نقره‌ای').click()
  await expect(confirm(page)).toBeEnabled()
})

test('who has to sign in again after paying is led to her payment', async ({ page, salon }) => {
  await goToGateway(page)
  // The session ends while she is at the gateway, so the return finds her signed out and has to
  // keep its target through sign-in and the choice of salon.
  await salon.revoke(accounts.owner)
  await button(page, 'پرداخت').click()
  await field(page, 'شماره موبایل').fill(accounts.owner.phone)
  await button(page, 'ادامه').click()
  await field(page, 'رمز عبور').fill(accounts.owner.password)
  await button(page, 'ورود').click()
  await button(page, 'سالن زیبایی ترنج', { exact: false }).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('an owner who leaves a slow purchase and comes back is told of it before she can buy again', async ({
  page,
  salon,
}) => {
  await page.goto('/settings/sms')
  await buySmall(page).click()
  // Holds the answer to the purchase until release is called, which keeps it undecided while she
  // leaves and returns.
  const release = await holdBack(page, /\/checkout$/)
  // The wait is set up before the click, or a quick request could slip by unseen.
  const isSent = page.waitForRequest(/\/checkout$/)
  await confirm(page).click()
  await isSent
  await back(page).click()
  await buySmall(page).click()
  await expect(heading(page, 'در حال بررسی نتیجه پرداخت')).toBeVisible()
  release()
  await expect(toasts(page)).toHaveText([/بسته پیامک به اعتبار شما اضافه شد/])
  // The new quote already counts the first purchase: 1,000,000 of the wallet is left towards
  // 2,000,000.
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  expect(await countPosts(salon, '/checkout')).toBe(1)
})

test('a success written into the address buys nothing', async ({ page, salon }) => {
  await goToGateway(page)
  const returned = page.waitForRequest(/\/payment\/checkouts\/return/)
  await button(page, 'پرداخت ناموفق').click()
  // The true id of the failed checkout, taken from the address by which the gateway sends her
  // back.
  const checkoutId = new URL((await returned).url()).searchParams.get('checkoutId')
  await expect(confirm(page)).toBeVisible()
  // Counted once the page has settled, so that posts made by the real return are not blamed on the
  // made-up ones.
  const posts = await countPosts(salon, '/checkout')

  await page.goto('/payment/checkouts/return?status=success&checkoutId=foreign')
  await expect(page).toHaveURL('/settings/sms')
  expect(await countPosts(salon, '/checkout')).toBe(posts)
  // With her own id, too, the status in the address is not believed: the order is still unpaid and
  // the credits stay at 240.
  await page.goto(`/payment/checkouts/return?status=success&checkoutId=${checkoutId}`)
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  expect(await readCredits(salon)).toBe(240)
})

test('the button is busy while the browser leaves, and works again when Back restores the page', async ({ page }) => {
  await openCheckout(page, MEDIUM)
  const gateway = await stallGateway(page)
  await confirm(page).click()
  // The browser has asked for the gateway but gets no answer yet, so the checkout page is still
  // there to look at.
  await gateway.asked
  await expect(button(page, 'در حال بارگذاری')).toBeDisabled()
  // A restored page keeps its old state, busy button included, so it has to free itself before she
  // can pay.
  await restorePage(page)
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')
})
