/*
 * Takes the owner through orders and checks that are refused, cut off, delayed or answered to
 * someone else, and compares what the page shows with what the service has sold. Each test brings
 * the checkout to a certain point, sets a fault or changes the wallet, and then acts again by a
 * press, a reload, a second tab or a move of the clock. The order of these steps matters, because
 * a fault on the checkout path can hit an order as well as a check. Where the outcome cannot be
 * told, the page has to show her credit before and after, from which she can judge for herself.
 */
import type { Route } from '@playwright/test'
import { accounts, button, expect, heading, holdBack, persian, test, text, toasts } from '../support/journey'
import { reloadOverAnswer } from '../support/slow-reload'
import {
  back,
  buySmall,
  CHECKOUT,
  check,
  confirm,
  countSales,
  doubt,
  due,
  EARLIER,
  figure,
  goToGateway,
  LOST_ANSWER,
  MEDIUM,
  openCheckout,
  orderAsColleague,
  payAndLoseTheWayBack,
  reachGateway,
  SMALL,
  success,
  UNDER_REVIEW,
  waitUntil,
} from './paying'

// Whatever goes wrong on the way, she has what she has paid for, and has paid once.

const FROM_WALLET = { purchases: 1, fromWallet: 2_000_000, online: 0 }
/**
 * The silver package costs 3,800,000. The wallet gives all of its 3,000,000 and the gateway takes
 * the rest.
 */
const WITH_GATEWAY = { purchases: 1, fromWallet: 3_000_000, online: 800_000 }

test.beforeEach(({ signIn }) => signIn(accounts.owner))

test('an owner whose wallet has paid, and who gets no answer, sees by her credit that she has bought', async ({
  page,
  salon,
}) => {
  await openCheckout(page, SMALL)
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  await expect(doubt(page)).toBeVisible()
  // The 240 was read before the order and has to be kept through it, since the service by then
  // reports 740. The difference of 500 is the package.
  await expect(figure(page, 'اعتبار پیامک پیش از خرید')).toHaveText('۲۴۰')
  await expect(figure(page, 'اعتبار پیامک اکنون')).toHaveText('۷۴۰')
  await page.reload()
  await expect(doubt(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
  await page.getByRole('link', { name: persian('بازگشت به پیامک') }).click()
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
  await buySmall(page).click()
  await expect(due(page)).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
})

test('she sees that she has bought, also where the messages that wait for credit take all of it', async ({
  page,
  salon,
}) => {
  // Follows the real sales: 650 messages wait before the purchase and 650 - 500 = 150 after it.
  // With no credit available the page shows these as -650 and -150, so the gain of 500 is still
  // visible.
  const countWaiting = async () => 650 - 500 * (await countSales(salon)).purchases
  await page.route(/\/sms\/balance/, async (route) =>
    route.fulfill({ json: { success: true, data: { availableCredits: 0, inQueueSms: await countWaiting() } } }),
  )
  await openCheckout(page, SMALL)
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  await expect(figure(page, 'اعتبار پیامک پیش از خرید')).toHaveText('‎−۶۵۰')
  await expect(figure(page, 'اعتبار پیامک اکنون')).toHaveText('‎−۱۵۰')
})

test('an order that never arrived is begun anew where SMS are bought', async ({ page, salon }) => {
  await openCheckout(page, SMALL)
  // Without afterWork the service refuses the order and does nothing, so her credit stays at 240
  // and a new order is right.
  await salon.fail({ method: 'POST', path: CHECKOUT, refuse: { status: 503 } })
  await confirm(page).click()
  await expect(figure(page, 'اعتبار پیامک اکنون')).toHaveText('۲۴۰')
  await page.getByRole('link', { name: persian('بازگشت به پیامک') }).click()
  await buySmall(page).click()
  await confirm(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})

test('an order for the gateway that got no answer stands there again, and is paid once', async ({ page, salon }) => {
  await openCheckout(page, MEDIUM)
  await salon.fail(LOST_ANSWER)
  await confirm(page).click()
  // The order does exist at the service although its answer was lost. The page finds it again by
  // its tracking code, and the next press goes on with it, so one purchase is counted.
  await expect(figure(page, 'کد پیگیری')).toHaveText('۱۰۴۱')
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')
  await button(page, 'پرداخت').click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(WITH_GATEWAY)
})

test('a check that finds no line is made again, by a press or when she comes back to the page', async ({
  page,
  salon,
}) => {
  await goToGateway(page)
  // The connection breaks twice before any work is done: once for the check on the return from the
  // gateway, once for the press below. The third check gets through.
  await salon.fail({ method: 'POST', path: CHECKOUT, hangUp: 'before', times: 2 })
  await button(page, 'پرداخت').click()
  await expect(heading(page, 'نتیجه پرداخت مشخص نیست')).toBeVisible()
  await expect(due(page)).toBeHidden()
  // Begins to listen before the press, as the failure could otherwise come before anyone waits for
  // it.
  const lost = page.waitForEvent('requestfailed')
  await check(page).click()
  await lost
  await expect(check(page)).toBeEnabled()
  // Stands in for her coming back to the page. The button had to be enabled first, so that this
  // check does not meet one that is still running.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await expect(success(page)).toBeVisible()
  // She has only now paid for this, so it must not be told as an earlier purchase.
  await expect(text(page, EARLIER)).toBeHidden()
  expect(await countSales(salon)).toEqual(WITH_GATEWAY)
})

for (const { meanwhile, balance } of [
  { meanwhile: 'spends the rest of her wallet', balance: 0 },
  { meanwhile: 'fills her wallet', balance: 9_000_000 },
]) {
  test(`an owner who has paid, and whose check gets no answer while she ${meanwhile}, pays once`, async ({
    page,
    salon,
  }) => {
    await goToGateway(page)
    await salon.fail(LOST_ANSWER)
    await button(page, 'پرداخت').click()
    // The button comes back when the unheard check is over; the wallet is changed only after that.
    await expect(check(page)).toBeEnabled()
    await salon.control('/payments/wallet', { balance })
    await openCheckout(page, SMALL)
    await expect(doubt(page)).toBeVisible()
    await expect(text(page, 'بسته نقره‌ای')).toBeVisible()
    // She opened the small package, but the doubt is about the silver one: 240 + 1000 = 1240.
    await expect(figure(page, 'اعتبار پیامک اکنون')).toHaveText('۱٬۲۴۰')
    expect(await countSales(salon)).toEqual(WITH_GATEWAY)
  })
}

test('what the wallet has paid is not bought again when a colleague is told of it', async ({ page, salon }) => {
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await openCheckout(page, SMALL)
  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 300_000 })
  await confirm(page).click()
  await expect(text(page, UNDER_REVIEW)).toBeVisible()
  // The colleague's order for the same package learns of the finished purchase while the owner's
  // page is still waiting out its five minutes.
  expect(await orderAsColleague(salon, SMALL)).toMatchObject({ nextAction: 'DONE' })
  await page.clock.fastForward(300_000)
  // The page asks again by itself and can no longer learn how its purchase ended. The wallet still
  // has 7,000,000, so a fresh order would succeed; the page has to show its doubt instead.
  await expect(doubt(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})

test('nor is what she has paid at the gateway, hours later', async ({ page, salon }) => {
  await payAndLoseTheWayBack(page)
  await orderAsColleague(salon, MEDIUM)
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  // Moves the service's time and the browser's together, so that neither sees the other as hours
  // off.
  await waitUntil(page, salon, '2026-05-10T12:30:00.000Z')
  await openCheckout(page, MEDIUM)
  await expect(doubt(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(WITH_GATEWAY)
})

test('two tabs that wait for the same purchase buy it once, and both tell of it', async ({ page, context, salon }) => {
  await openCheckout(page, SMALL)
  await salon.control('/payments/next-check', { nextAction: 'WAIT', retryAfterMs: 60_000 })
  await confirm(page).click()
  const otherTab = await context.newPage()
  await openCheckout(otherTab, SMALL)
  for (const tab of [page, otherTab]) await expect(text(tab, UNDER_REVIEW)).toBeVisible()
  // The clock belongs to the context, so both tabs reach the end of their wait together and ask at
  // about the same time.
  await context.clock.fastForward(60_000)
  for (const tab of [page, otherTab]) await expect(success(tab)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})

test('who presses in a second tab because the first is slow buys once, and both tell of it', async ({
  page,
  context,
  salon,
}) => {
  await openCheckout(page, SMALL)
  const otherTab = await context.newPage()
  await openCheckout(otherTab, SMALL)
  // Both tabs must have loaded their amounts before the first press, so that the second acts
  // without knowing of the first.
  for (const tab of [page, otherTab]) await expect(due(tab)).toHaveText('۰ ریال')
  // Keeps the first tab's order back until release is called, which lets the second tab press
  // while the first is still waiting.
  const release = await holdBack(page, /\/checkout$/, 'POST')
  await confirm(page).click()
  await expect(confirm(otherTab)).toBeEnabled()
  await confirm(otherTab).click()
  release()
  for (const tab of [page, otherTab]) await expect(success(tab)).toBeVisible()
  await expect(text(otherTab, EARLIER)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})

test('an order that was open while another tab has bought, or a colleague has filled the wallet, shows the new split first', async ({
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
  await back(otherTab).click()
  await expect(text(otherTab, '۷۴۰ اعتبار')).toBeVisible()
  // The split on this page is out of date, so the press orders nothing and brings the new one. The
  // small package has left 1,000,000 in the wallet, and 3,800,000 - 1,000,000 = 2,800,000 is due.
  await confirm(page).click()
  await expect(toasts(page)).toContainText(persian('مبلغ‌های تازه را ببینید'))
  await expect(due(page)).toHaveText('۲٬۸۰۰٬۰۰۰ ریال')
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await confirm(page).click()
  await expect(due(page)).toHaveText('۰ ریال')
  // The one sale is the small package from the other tab. Neither press in the first tab has
  // bought the silver one.
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})

test('a reload while the wallet pays does not lead to paying again', async ({ page, salon }) => {
  await openCheckout(page, SMALL)
  const isCarriedOut = new Promise<void>((resolve) => {
    const carryOutUnheard = async (route: Route) => {
      await route.fetch()
      resolve()
    }
    // Unheard for one request: the service does the work, but the page gets no reply. Later
    // requests to this path pass as usual.
    void page.route(/\/checkout$/, carryOutUnheard, { times: 1 })
  })
  await confirm(page).click()
  await isCarriedOut
  await page.reload()
  await expect(doubt(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
  // What comes late shows while she looks.
  await salon.set({ smsCredits: { credits: 1240 } })
  await expect(figure(page, 'اعتبار پیامک اکنون')).toHaveText('۱٬۲۴۰')
})

test('nor does an answer that only the page hears that is about to go', async ({ page, salon }) => {
  await openCheckout(page, SMALL)
  // The answer arrives in a document that is being replaced, so the next one can tell of the
  // success only if the news outlasts the reload.
  await reloadOverAnswer(page, /\/checkout$/, () => confirm(page).click())
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual(FROM_WALLET)
})
