import type { Page } from '@playwright/test'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  persian,
  type Salon,
  test,
  text,
  toasts,
} from '../support/journey'
import {
  back,
  buySmall,
  CHECKOUT,
  check,
  confirm,
  countPosts,
  countSales,
  due,
  endAtGateway,
  figure,
  goToGateway,
  goToGatewayWithoutWallet,
  LOST_ANSWER,
  letTimeRunOut,
  MEDIUM,
  openCheckout,
  reachGateway,
  read,
  readBalance,
  readCredits,
  restorePage,
  SMALL,
  stallGateway,
  success,
  UNCLEAR,
  UNDER_REVIEW,
  UNKNOWN,
} from './paying'

const walletSwitch = (page: Page) => page.getByRole('switch', { name: persian('استفاده از کیف پول') })

test.beforeEach(({ signIn }) => signIn(accounts.owner))

test('an owner without credit buys a package with wallet and gateway, once, and the waiting message goes out', async ({
  page,
  salon,
}) => {
  await salon.set({ smsCredits: { credits: 0 } })
  const [booking] = await read<{ id: string }[]>(salon, '/appointments/approvals/pending')
  await salon.call(accounts.owner, 'POST', `/business/toranj/appointments/approvals/${booking?.id}/confirm`, {})
  expect(await read(salon, '/sms/balance')).toEqual({ availableCredits: 0, inQueueSms: 1 })

  await openCheckout(page, MEDIUM)
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
  await expect(figure(page, 'سهم کیف پول')).toHaveText('−۳٬۰۰۰٬۰۰۰ ریال')
  await walletSwitch(page).click()
  await expect(due(page)).toHaveText('۳٬۸۰۰٬۰۰۰ ریال')
  await walletSwitch(page).click()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await expect(confirm(page)).toBeEnabled()
  await confirm(page).evaluate((pressed: HTMLElement) => {
    pressed.click()
    pressed.click()
  })
  await endAtGateway(page, '۸۰۰٬۰۰۰')

  await expect(success(page)).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(back(page)).toHaveAttribute('href', '/settings/sms')
  // The purchase, and its one check.
  expect(await countPosts(salon, '/checkout')).toBe(2)
  expect(await read(salon, '/sms/balance')).toEqual({ availableCredits: 999, inQueueSms: 0 })
  expect(await readBalance(salon)).toBe(0)
})

test('a payment that fails, runs out of time and then has to be waited for is one purchase', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await expect(text(page, 'پرداخت ناموفق بود')).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(walletSwitch(page)).toBeChecked()
  await expect(walletSwitch(page)).toBeDisabled()
  await confirm(page).click()
  await endAtGateway(page, '۸۰۰٬۰۰۰', 'پایان مهلت پرداخت')
  await expect(text(page, 'زمان پرداخت به پایان رسیده است')).toBeVisible()
  await back(page).click()
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')

  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 300_000 })
  await button(page, 'پرداخت').click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  await page.reload()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  await expect(check(page)).toBeHidden()
  await page.clock.fastForward(300_000)
  await expect(success(page)).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  expect(await readCredits(salon)).toBe(1240)
})

test('the wallet pays all, once; a reload tells it again, and the same package shows what is left', async ({
  page,
  salon,
}) => {
  await page.goto('/settings/sms')
  await buySmall(page).click()
  await expect(due(page)).toHaveText('۰ ریال')
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  await page.reload()
  await expect(success(page)).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
  await back(page).click()
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
  await buySmall(page).click()
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  await expect(text(page, 'موجودی: ۱٬۰۰۰٬۰۰۰ ریال')).toBeVisible()
  expect(await readCredits(salon)).toBe(740)
})

test('a rest below the minimum of the gateway is paid online in full, or after a top-up', async ({ page, salon }) => {
  await salon.control('/payments/wallet', { balance: 1_950_000 })
  await salon.control('/payments/gateway-minimum', { rials: 2_500_000 })
  await openCheckout(page, SMALL)
  await expect(text(page, 'از حداقل درگاه کمتر است')).toBeVisible()
  await button(page, 'افزایش اعتبار کیف پول').click()
  await button(page, 'ادامه پرداخت').click()
  await endAtGateway(page, '۵۰۰٬۰۰۰', 'پرداخت ناموفق')
  await expect(heading(page, 'پرداخت ناموفق بود')).toBeVisible()

  await salon.control('/payments/gateway-minimum', { rials: 100_000 })
  await back(page).click()
  await button(page, 'پرداخت کل مبلغ به‌صورت آنلاین').click()
  await endAtGateway(page, '۲٬۰۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  expect(await readBalance(salon)).toBe(1_950_000)
})

test('a package that can’t be bought any more is not looked for without end', async ({ page }) => {
  await openCheckout(page, 'sold-out')
  await expect(text(page, 'این بسته در دسترس نیست')).toBeVisible()
  await expect(text(page, 'دریافت اطلاعات بسته')).toBeHidden()
  await expect(confirm(page)).toBeDisabled()
})

/** The wallet pays for all of it, and the service has yet to say what became of that. */
async function buySlowly(page: Page, salon: Salon) {
  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 60_000 })
  await openCheckout(page, SMALL)
  await confirm(page).click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
}

test('what the wallet pays is not bought again by itself when the answer to a check is lost', async ({
  page,
  salon,
}) => {
  await buySlowly(page, salon)
  await salon.fail(LOST_ANSWER)
  await page.clock.fastForward(60_000)
  await expect(toasts(page)).toHaveCount(1)
  await page.reload()
  await expect(text(page, UNKNOWN)).toBeVisible()
  await page.clock.fastForward(600_000)
  await check(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('two tabs that wait for the same purchase buy it once, and both tell of it', async ({ page, context, salon }) => {
  await buySlowly(page, salon)
  const otherTab = await context.newPage()
  await openCheckout(otherTab, SMALL)
  await expect(text(otherTab, UNDER_REVIEW)).toBeVisible()
  await context.clock.fastForward(60_000)
  await expect(success(page)).toBeVisible()
  await expect(success(otherTab)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('a form that was open before another tab has bought shows the new split first', async ({
  page,
  context,
  salon,
}) => {
  await openCheckout(page, MEDIUM)
  const otherTab = await context.newPage()
  await openCheckout(otherTab, SMALL)
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await confirm(otherTab).click()
  await expect(success(otherTab)).toBeVisible()
  await confirm(page).click()
  await expect(text(page, 'خرید دیگری انجام شد')).toBeVisible()
  await expect(due(page)).toHaveText('۲٬۸۰۰٬۰۰۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 1 })
  await confirm(page).click()
  await reachGateway(page, '۲٬۸۰۰٬۰۰۰')
})

test('who presses in a second tab because the first is slow buys once, and both tell of it', async ({
  page,
  context,
  salon,
}) => {
  await openCheckout(page, SMALL)
  const otherTab = await context.newPage()
  await openCheckout(otherTab, SMALL)
  await expect(due(page)).toHaveText('۰ ریال')
  const release = await holdBack(page, /\/checkout$/, 'POST')
  await confirm(page).click()
  await expect(confirm(otherTab)).toBeEnabled()
  await confirm(otherTab).click()
  release()
  for (const tab of [page, otherTab]) await expect(success(tab)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('a tab that is behind shows the success of another one, however late', async ({ page, context, salon }) => {
  await goToGateway(page)
  const tabBehind = await context.newPage()
  await openCheckout(tabBehind, MEDIUM)
  await expect(figure(tabBehind, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await button(page, 'پرداخت').click()
  await expect(success(page)).toBeVisible()
  await salon.set({ now: '2026-05-10T07:00:00.000Z' })
  await context.clock.setSystemTime(new Date('2026-05-10T07:00:00.000Z'))
  await check(tabBehind).click()
  await expect(success(tabBehind)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('a purchase that is paid and still being checked is found from another package and from a new tab', async ({
  page,
  context,
  salon,
}) => {
  await goToGateway(page)
  await salon.control('/payments/next-check', { nextAction: 'WAIT' })
  await button(page, 'پرداخت').click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  await openCheckout(page, SMALL)
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()

  const newTab = await context.newPage()
  await openCheckout(newTab, SMALL)
  await check(newTab).click()
  await expect(success(newTab)).toBeVisible()
  await expect(figure(newTab, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(toasts(newTab)).toHaveText([/خرید تازه‌ای انجام نشده است/])
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('after a payment that failed, the wallet pays for another package that it covers', async ({ page, salon }) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await expect(figure(page, 'کد پیگیری')).toBeVisible()
  await openCheckout(page, SMALL)
  await expect(due(page)).toHaveText('۰ ریال')
  await expect(text(page, 'کیف پول موجودی ندارد')).toBeHidden()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('a purchase that has failed and whose time has run out shows its new split before that is charged', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await salon.control('/payments/next-check', { nextAction: 'FAILED' })
  await confirm(page).click()
  await expect(text(page, 'خرید انجام نشد')).toBeVisible()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await salon.set({ now: '2026-05-10T07:00:00.000Z' })
  // Pressed again at once, the button would take it for a double tap.
  await page.clock.fastForward(30 * 60_000)
  await salon.control('/payments/wallet', { balance: 5_000_000 })
  await confirm(page).click()
  await expect(text(page, 'مهلت این پرداخت تمام شده است')).toBeVisible()
  await expect(due(page)).toHaveText('۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 0 })
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_800_000, online: 0 })
})

test('a left purchase whose rest has become too small for the gateway stands in nobody’s way', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await button(page, 'پرداخت ناموفق').click()
  await expect(figure(page, 'کد پیگیری')).toBeVisible()
  await salon.set({ now: '2026-05-10T07:00:00.000Z' })
  await page.clock.setSystemTime(new Date('2026-05-10T07:00:00.000Z'))
  await salon.control('/payments/wallet', { balance: 3_750_000 })
  await confirm(page).click()
  await expect(text(page, 'مهلت این پرداخت تمام شده است')).toBeVisible()
  await button(page, 'پرداخت کل مبلغ به‌صورت آنلاین').click()
  await reachGateway(page, '۳٬۸۰۰٬۰۰۰')
})

test('nor does a purchase from the wallet that has failed, once the wallet almost covers it', async ({
  page,
  salon,
}) => {
  await openCheckout(page, SMALL)
  await salon.control('/payments/next-check', { nextAction: 'FAILED' })
  await confirm(page).click()
  await expect(text(page, 'خرید انجام نشد')).toBeVisible()
  await expect(confirm(page)).toBeEnabled()
  await salon.control('/payments/wallet', { balance: 1_950_000 })
  await confirm(page).click()
  await expect(toasts(page)).toContainText(persian('مبلغ‌های تازه را ببینید'))
  await button(page, 'پرداخت کل مبلغ به‌صورت آنلاین').click()
  await endAtGateway(page, '۲٬۰۰۰٬۰۰۰')
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 0, online: 2_000_000 })
})

test('a check that finds no line can be asked again', async ({ page, salon }) => {
  await goToGateway(page)
  await salon.fail({ method: 'POST', path: CHECKOUT, hangUp: 'before' })
  await button(page, 'پرداخت').click()
  await button(page, 'تلاش دوباره').click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('who has to sign in again after paying is led to her payment', async ({ page, salon }) => {
  await goToGateway(page)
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
  const release = await holdBack(page, /\/checkout$/)
  await confirm(page).click()
  await back(page).click()
  await buySmall(page).click()
  await expect(heading(page, 'در حال ثبت و پرداخت خرید')).toBeVisible()
  release()
  await expect(toasts(page)).toHaveText([/بسته پیامک به اعتبار شما اضافه شد/])
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  expect(await countPosts(salon, '/checkout')).toBe(1)
})

test('a success written into the address buys nothing', async ({ page, salon }) => {
  await goToGateway(page)
  const returned = page.waitForRequest(/\/payment\/checkouts\/return/)
  await button(page, 'پرداخت ناموفق').click()
  const checkoutId = new URL((await returned).url()).searchParams.get('checkoutId')
  await expect(confirm(page)).toBeVisible()

  await page.goto('/payment/checkouts/return?status=success&checkoutId=foreign')
  await expect(page).toHaveURL('/settings/sms')
  expect(await countPosts(salon, '/checkout')).toBe(1)
  const openSuccess = () =>
    page.goto(`/payment/checkouts/return?status=success&checkoutId=${checkoutId}`, { waitUntil: 'commit' })
  await salon.fail(LOST_ANSWER)
  await openSuccess()
  await check(page).click()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await openSuccess()
  await reachGateway(page, '۸۰۰٬۰۰۰')
  expect(await readCredits(salon)).toBe(240)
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
  await openCheckout(page, MEDIUM)
  await expect(stop).toBeVisible()
  await expect(page.getByRole('link', { name: 'ارتباط با پشتیبانی' })).toHaveAttribute('href', '/tickets')
  await back(page).click()
  await openCheckout(page, MEDIUM)
  await expect(confirm(page)).toBeEnabled()
})

test('nothing is confirmed without a quote', async ({ page, salon }) => {
  await salon.fail({ path: `${CHECKOUT}/quote`, refuse: { status: 500 } })
  await openCheckout(page, SMALL)
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(confirm(page)).toBeDisabled()
  await button(page, 'تلاش مجدد').click()
  await expect(confirm(page)).toBeEnabled()
})

test('the button is busy while the browser leaves, and works again when Back restores the page', async ({ page }) => {
  await openCheckout(page, MEDIUM)
  const gateway = await stallGateway(page)
  await confirm(page).click()
  await gateway.asked
  await expect(button(page, 'در حال بارگذاری')).toBeDisabled()
  await restorePage(page)
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await check(page).click()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')
})

test('an owner who leaves the gateway for another package sees what that costs once the first is known to be unpaid', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await openCheckout(page, SMALL)
  await expect(text(page, UNKNOWN)).toBeVisible()
  await check(page).click()
  await expect(text(page, 'بسته برنزی')).toBeVisible()
  await expect(due(page)).toHaveText('۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 0 })
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

test('an owner who leaves while her unpaid purchase is checked comes back to that check, then to the order', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await page.goto('/settings/sms')
  await buySmall(page).click()
  const release = await holdBack(page, /\/checkout$/, 'POST')
  await check(page).click()
  await back(page).click()
  await buySmall(page).click()
  await expect(heading(page, 'در حال بررسی نتیجه پرداخت')).toBeVisible()
  release()
  await expect(due(page)).toHaveText('۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 0 })
})

test('an owner who has not paid and leaves the page open past the time is shown what is due now', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  await openCheckout(page, MEDIUM)
  await expect(check(page)).toBeEnabled()
  await letTimeRunOut(page, salon)
  await check(page).click()
  await expect(text(page, 'مهلت این پرداخت تمام شده است')).toBeVisible()
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
})

test('without a share of the wallet nothing tells whether she has paid, so she looks at her credit first', async ({
  page,
  salon,
}) => {
  await goToGatewayWithoutWallet(page, salon)
  await openCheckout(page, MEDIUM)
  await expect(check(page)).toBeEnabled()
  await letTimeRunOut(page, salon)
  await check(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await page.getByRole('link', { name: persian('بازگشت به پیامک') }).click()
  await button(page, 'خرید بسته نقره‌ای').click()
  await confirm(page).click()
  await reachGateway(page, '۳٬۸۰۰٬۰۰۰')
})
