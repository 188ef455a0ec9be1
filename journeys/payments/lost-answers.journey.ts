/*
 * Drives the checkout in a browser through purchases whose answer does not reach the owner, and
 * holds that none of them is paid twice. An order and a check of its outcome are both POSTs to the
 * same checkout path, so a fault set with salon.fail hits whichever comes next, and its place in
 * the test decides which step goes unheard. The salon fixture holds the faults, the wallet and the
 * sales that all tabs of a test share. After the mishap the tests read what the page tells her,
 * and most compare it with the service's own count of sales.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, persian, test, text, toasts } from '../support/journey'
import { reloadOverAnswer } from '../support/slow-reload'
import {
  back,
  buySmall,
  CHECKOUT,
  check,
  confirm,
  countSales,
  due,
  figure,
  goToGateway,
  LOST_ANSWER,
  MEDIUM,
  openCheckout,
  orderAsColleague,
  payAndLoseTheWayBack,
  reachGateway,
  readCredits,
  SMALL,
  success,
  UNCLEAR,
  UNDER_REVIEW,
  UNKNOWN,
} from './paying'

/** The way out of an unclear end. */
const toCredit = (page: Page) => page.getByRole('link', { name: persian('بازگشت به پیامک') })

test.beforeEach(({ signIn }) => signIn(accounts.owner))

test('a check whose answer is lost never leads to the gateway again', async ({ page, salon }) => {
  await goToGateway(page)
  // Set once the gateway is reached: the order is a POST to the checkout path too, and with an
  // earlier fault it would lose its answer in place of the check.
  await salon.fail(LOST_ANSWER)
  await button(page, 'پرداخت').click()
  await expect(text(page, 'پرداخت را تکرار نکنید')).toBeVisible()
  // The first reload discards what the document held in memory, so the warning has to be kept
  // outside it; the second shows that displaying the warning does not use it up.
  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await expect(page).toHaveURL(/\/payment\/result/)
  // The purchase did go through: 240 credits before it and 1000 from the package make 1240.
  expect(await readCredits(salon)).toBe(1240)
})

test('nor does the checkout, when it asks again by itself', async ({ page, salon }) => {
  await goToGateway(page)
  // The first check is told to wait 300,000 ms, five minutes, after which the page asks again
  // without a press.
  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 300_000 })
  await button(page, 'پرداخت').click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  // Set after the first check has been answered, so that the automatic one is left without an
  // answer.
  await salon.fail(LOST_ANSWER)
  await page.clock.fastForward(300_000)
  await expect(check(page)).toBeEnabled()
  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await expect(page).toHaveURL(/\/payment\/checkouts\/new/)
})

test('nor does a press on a purchase that may be paid already', async ({ page, salon }) => {
  await goToGateway(page)
  await salon.fail(LOST_ANSWER)
  await button(page, 'پرداخت').click()
  await expect(text(page, 'پرداخت را تکرار نکنید')).toBeVisible()
  await openCheckout(page, MEDIUM)
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await expect(text(page, UNKNOWN)).toBeVisible()
  // An amount to pay would invite a second payment while the first may already have been taken.
  await expect(due(page)).toBeHidden()
  await check(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()

  // Who has been warned and still wants another package can have it.
  await toCredit(page).click()
  await expect(buySmall(page)).toBeVisible()
  await openCheckout(page, MEDIUM)
  await confirm(page).click()
  // The first purchase has used up the wallet's 3,000,000, so the gateway asks for the full price
  // of 3,800,000 and not for 800,000 again.
  await reachGateway(page, '۳٬۸۰۰٬۰۰۰')
})

// MEDIUM is the package she has paid for, SMALL a different one. A wallet of 9,000,000 covers
// either, so a mistaken second purchase could go through without the gateway and would show in
// fromWallet; with 0 it would have to lead to the gateway.
for (const { meanwhile, walletBalance, wanted } of [
  { meanwhile: 'looks at another package', walletBalance: 0, wanted: MEDIUM },
  { meanwhile: 'fills her wallet', walletBalance: 9_000_000, wanted: MEDIUM },
  { meanwhile: 'wants another package instead', walletBalance: 0, wanted: SMALL },
  { meanwhile: 'wants another one, which her wallet covers', walletBalance: 9_000_000, wanted: SMALL },
]) {
  test(`an owner who has paid, gets no answer and ${meanwhile} pays once`, async ({ page, salon }) => {
    await payAndLoseTheWayBack(page)
    await openCheckout(page, MEDIUM)
    await salon.fail(LOST_ANSWER)
    await check(page).click()
    // The toast marks the end of the unheard check. The wallet must not change before that, or the
    // check might meet the new balance.
    await expect(toasts(page)).toHaveCount(1)
    await salon.control('/payments/wallet', { balance: walletBalance })
    await openCheckout(page, SMALL)
    // The address asks for the small package, yet the page shows the silver one, since that
    // purchase is still unsettled.
    await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
    await openCheckout(page, wanted)
    await check(page).click()
    await expect(text(page, UNCLEAR)).toBeVisible()
    // One silver package at 3,800,000: the wallet's 3,000,000 and 800,000 from the gateway. The
    // balance set above is untouched.
    expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
  })
}

test('an owner whose wallet has paid, and who gets no answer, sees her credit before she can buy again', async ({
  page,
  salon,
}) => {
  await openCheckout(page, SMALL)
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await toCredit(page).click()
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
  await buySmall(page).click()
  // The wallet had 3,000,000 and paid 2,000,000 for the first package. The 1,000,000 that is left
  // goes towards the next one, so 1,000,000 of its 2,000,000 is still due.
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  await expect(text(page, 'موجودی: ۱٬۰۰۰٬۰۰۰ ریال')).toBeVisible()
})

test('an owner who has paid and never hears of it buys nothing more before she has gone from that warning to her credit', async ({
  page,
  context,
  salon,
}) => {
  await openCheckout(page, SMALL)
  const openedEarlier = await context.newPage()
  await openCheckout(openedEarlier, SMALL)
  // This tab has to be ready to order before there is any purchase, so that it later acts on a
  // view that knows nothing of the doubt.
  await expect(confirm(openedEarlier)).toBeEnabled()
  await payAndLoseTheWayBack(page)
  await openCheckout(page, MEDIUM)
  await salon.fail(LOST_ANSWER)
  await check(page).click()
  await expect(toasts(page)).toHaveCount(1)
  // With this much in the wallet nothing but the warning stands between her and a second purchase.
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await check(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()

  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await openCheckout(page, SMALL)
  await expect(text(page, UNCLEAR)).toBeVisible()
  await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  // The old tab still offers its button. The press has to end in the same warning and buy nothing,
  // as the unchanged sales below confirm.
  await confirm(openedEarlier).click()
  await expect(text(openedEarlier, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })

  // Following this link to her credit is what lifts the block; reloading or opening another
  // package above did not. There she finds 240 + 1000 = 1240 credits.
  await toCredit(page).click()
  await expect(text(page, '۱٬۲۴۰ اعتبار')).toBeVisible()
  await buySmall(page).click()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toMatchObject({ purchases: 2 })
})

test('an order that got no answer, and is then paid in a second tab, is not paid again in the first', async ({
  page,
  context,
  salon,
}) => {
  await openCheckout(page, MEDIUM)
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  // Waits until the first tab has lost its answer, so that the order already exists when the
  // second tab asks for the same package.
  await expect(toasts(page)).toHaveCount(1)
  const otherTab = await context.newPage()
  await goToGateway(otherTab)
  await button(otherTab, 'پرداخت').click()
  await expect(success(otherTab)).toBeVisible()
  // The first tab still shows an order to confirm. Its press must find the purchase paid in the
  // other tab, not begin a new one.
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('a reload while the wallet pays does not lead to paying again', async ({ page, salon }) => {
  await openCheckout(page, SMALL)
  const isCarriedOut = new Promise<void>((resolve) => {
    // The request is passed on to the service, but the route is never fulfilled, so the page goes
    // on waiting. The promise resolves once the service has replied, which puts the reload after
    // the money has been taken.
    void page.route(/\/checkout$/, async (route) => {
      await route.fetch()
      resolve()
    })
  })
  await confirm(page).click()
  await isCarriedOut
  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
})

for (const { phone, fails } of [
  { phone: 'an iPhone', fails: false },
  { phone: 'an iPhone', fails: true },
  { phone: 'any other phone', fails: true },
]) {
  const end = fails ? ' after a reload that has failed' : ''
  test(`nor does an answer that only the page hears that is about to go, on ${phone}${end}`, async ({
    page,
    salon,
  }) => {
    // An init script runs before the page's own scripts, also in the document after the reload.
    // Its listener is therefore registered first and can keep beforeunload from the page's
    // listeners. It has to be added before the checkout is opened, as it does not reach a document
    // that is already loaded.
    if (phone === 'an iPhone') {
      // It tells no page of its end.
      await page.addInitScript(() =>
        addEventListener('beforeunload', (event) => event.stopImmediatePropagation(), { capture: true }),
      )
    }
    await openCheckout(page, SMALL)
    await reloadOverAnswer(page, /\/checkout$/, () => confirm(page).click(), { fails })
    await expect(success(page)).toBeVisible()
    expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })
    // Once she has seen it, she can buy more.
    await back(page).click()
    await buySmall(page).click()
    await expect(confirm(page)).toBeEnabled()
  })
}

test('nor does a check whose answer only that page hears', async ({ page, salon }) => {
  await payAndLoseTheWayBack(page)
  await openCheckout(page, MEDIUM)
  // Here the unheard request is a check on a purchase paid at the gateway, not an order paid by
  // the wallet.
  await reloadOverAnswer(page, /\/checkout$/, () => check(page).click())
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('an owner whose wallet a colleague fills while her order is open reads the new amounts first, and hears of a doubt', async ({
  page,
  salon,
}) => {
  await openCheckout(page, MEDIUM)
  await expect(due(page)).toHaveText('۸۰۰٬۰۰۰ ریال')
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  // The page still shows 800,000 due, but the wallet now covers all 3,800,000. This press buys
  // nothing and brings the new amounts; the next one agrees to them.
  await confirm(page).click()
  await expect(toasts(page)).toContainText(persian('مبلغ‌های تازه را ببینید'))
  await expect(due(page)).toHaveText('۰ ریال')
  expect(await countSales(salon)).toMatchObject({ purchases: 0 })
  // Set after the refused press, so that the lost answer belongs to the order that is really
  // carried out.
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await page.reload()
  await expect(text(page, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_800_000, online: 0 })
})

test('an owner who has left the warning by the header is told why the next purchase is refused', async ({
  page,
  salon,
}) => {
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await openCheckout(page, SMALL)
  // Without afterWork the order is refused before anything is done, though the page cannot know
  // that and warns all the same. The final count has no wallet purchase in it.
  await salon.fail({ method: 'POST', path: CHECKOUT, refuse: { status: 503 } })
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await button(page.getByRole('banner'), 'بازگشت').click()
  // Ordered without the wallet, so the whole 3,800,000 is paid online and can be told apart from
  // anything the owner buys out of her 9,000,000.
  const { paymentUrl } = await orderAsColleague(salon, MEDIUM, false)
  await salon.control('/payments/next-check', { nextAction: 'WAIT' })
  // Pays at the gateway without opening it in the page. The redirect is not followed, so no return
  // page gets to ask about the payment.
  await page.request.post(`/__demo/gateway${new URL(paymentUrl).pathname}?outcome=pay`, { maxRedirects: 0 })
  await buySmall(page).click()
  await confirm(page).click()
  await expect(toasts(page)).toContainText(persian('پرداخت خرید قبلی در حال بررسی است'))
  await expect(text(page, UNCLEAR)).toBeHidden()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 0, online: 3_800_000 })
})

test('an owner who has left the warning hears of that purchase when the next one is refused because of it', async ({
  page,
  salon,
}) => {
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await openCheckout(page, SMALL)
  await salon.control('/payments/next-check', { nextAction: 'WAIT' })
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  await toCredit(page).click()
  await button(page, 'خرید بسته نقره‌ای').click()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  // The success shown belongs to the small package ordered before, so the toast has to say that
  // the silver one she has just confirmed was not bought.
  await expect(toasts(page)).toContainText('خرید تازه‌ای انجام نشده است')
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 2_000_000, online: 0 })

  await openCheckout(page, MEDIUM)
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  // Now that the first purchase is settled, the second goes through: 2,000,000 + 3,800,000 =
  // 5,800,000.
  expect(await countSales(salon)).toEqual({ purchases: 2, fromWallet: 5_800_000, online: 0 })
})

for (const ending of ['پرداخت ناموفق', 'پایان مهلت پرداخت']) {
  test(`whoever has paid and goes back past an earlier attempt (${ending}) is not told that she has not paid`, async ({
    browser,
    baseURL,
    extraHTTPHeaders,
    signIn,
    salon,
  }) => {
    // With a clock of its own a page has no record of how it was reached.
    await salon.set({ now: new Date().toISOString() })
    // A context made by hand does not get the options of the page fixture, so the base URL, the
    // headers and the sign-in are passed on here.
    const page = await (await browser.newContext({ baseURL, extraHTTPHeaders })).newPage()
    await signIn(accounts.owner, { page })
    await goToGateway(page)
    await button(page, ending).click()
    // After the expired attempt she must first go back to reach the order; after the failed one it
    // can be confirmed at once.
    if (ending === 'پایان مهلت پرداخت') await back(page).click()
    await confirm(page).click()
    await reachGateway(page, '۸۰۰٬۰۰۰')
    await page.request.post(`${page.url()}?outcome=pay`, { maxRedirects: 0 })
    // The history now holds pages from before the payment. Neither step back may show the old
    // failure or an amount due.
    await page.goBack()
    await expect(text(page, UNKNOWN)).toBeVisible()
    await page.goBack()
    await expect(text(page, UNKNOWN)).toBeVisible()
    await expect(due(page)).toBeHidden()
    await expect(toasts(page)).toHaveCount(0)
    await check(page).click()
    await expect(success(page)).toBeVisible()
    expect(await countSales(salon)).toMatchObject({ purchases: 1, online: 800_000 })
  })
}
