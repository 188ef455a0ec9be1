/*
 * Plays purchases whose end the service reports to a colleague's request, and then looks at what
 * the owner's own page tells her and at what has been sold. Balances and the next check are set
 * through salon.control before the step that depends on them. Her page then has to call the
 * outcome unclear, and countSales proves that asking or confirming again led to no second sale.
 * One journey is the counterpart: nobody steps in between, and she is told of the success. The
 * sums rest on two prices, 2,000,000 for SMALL and 3,800,000 for MEDIUM, split between wallet and
 * gateway.
 */
import { accounts, button, expect, test, text } from '../support/journey'
import {
  check,
  confirm,
  countSales,
  due,
  goToGatewayWithoutWallet,
  letTimeRunOut,
  MEDIUM,
  openCheckout,
  orderAsColleague,
  payAndLoseTheWayBack,
  reachGateway,
  SMALL,
  success,
  UNCLEAR,
  UNDER_REVIEW,
  UNKNOWN,
} from './paying'

// The service tells the end of a purchase once, and here it has told somebody else.

test.beforeEach(({ signIn }) => signIn(accounts.owner))

for (const { way, ask } of [
  { way: 'the page asks by itself', ask: 'wait' },
  { way: 'she asks', ask: 'press' },
  { way: 'she opens another package', ask: 'open' },
]) {
  test(`what the wallet has paid is not bought again when ${way}`, async ({ page, salon }) => {
    await salon.control('/payments/wallet', { balance: 9_000_000 })
    // An earlier purchase of the same day is not taken for this one.
    await orderAsColleague(salon, SMALL)
    await openCheckout(page, SMALL)
    // Has to be set before she confirms. With 300,000 ms the page asks again by itself once the
    // clock is moved on that far; without a delay the journey presses the button instead.
    await salon.control('/payments/next-check', {
      nextAction: 'WAIT',
      retryAfterMs: ask === 'press' ? undefined : 300_000,
    })
    await confirm(page).click()
    await expect(text(page, UNDER_REVIEW)).toBeVisible()
    // This order ends her waiting purchase instead of adding a third, and takes the DONE that her
    // page would have received.
    expect(await orderAsColleague(salon, SMALL)).toMatchObject({ nextAction: 'DONE' })
    if (ask === 'press') await check(page).click()
    else {
      if (ask === 'open') await openCheckout(page, MEDIUM)
      await expect(text(page, UNDER_REVIEW)).toBeVisible()
      await page.clock.fastForward(300_000)
    }
    await expect(text(page, UNCLEAR)).toBeVisible()
    // Two sales of 2,000,000 make 4,000,000. The balance of 9,000,000 would have covered a third,
    // so a double purchase would show here.
    expect(await countSales(salon)).toEqual({ purchases: 2, fromWallet: 4_000_000, online: 0 })
  })
}

test('what the wallet has paid is told to whoever waits for it, also after another purchase on the same day', async ({
  page,
  salon,
}) => {
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await orderAsColleague(salon, SMALL)
  await openCheckout(page, SMALL)
  await salon.control('/payments/next-check', { nextAction: 'WAIT' })
  await confirm(page).click()
  await check(page).click()
  await expect(success(page)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 2, fromWallet: 4_000_000, online: 0 })
})

// With no refill the gateway takes the whole 3,800,000. Otherwise the wallet has given 3,000,000
// and the gateway the remaining 800,000.
for (const { wallet, refill, online } of [
  { wallet: 'an empty wallet', refill: 0, online: 3_800_000 },
  { wallet: 'a wallet that was filled again', refill: 1_000_000, online: 800_000 },
]) {
  test(`who has paid at the gateway is not told to pay again, with ${wallet}`, async ({ page, salon }) => {
    if (refill) await payAndLoseTheWayBack(page)
    else {
      await salon.control('/payments/wallet', { balance: 0 })
      await openCheckout(page, MEDIUM)
      await confirm(page).click()
      await expect(button(page, 'پرداخت')).toBeVisible()
      // Pays without following the redirect, so the app's return page is not opened and her
      // browser learns nothing of the payment.
      await page.request.post(`${page.url()}?outcome=pay`, { maxRedirects: 0 })
    }
    expect(await orderAsColleague(salon, MEDIUM, refill > 0)).toMatchObject({ nextAction: 'DONE' })
    await salon.control('/payments/wallet', { balance: refill })
    await openCheckout(page, MEDIUM)
    await check(page).click()
    await expect(text(page, UNCLEAR)).toBeVisible()
    expect(await countSales(salon)).toMatchObject({ purchases: 1, online })
  })
}

test('nor after the time for paying is over', async ({ page, salon }) => {
  await payAndLoseTheWayBack(page)
  await orderAsColleague(salon, MEDIUM)
  // Enough to buy the package again from the wallet alone, so a second sale would not fail for
  // want of money.
  await salon.control('/payments/wallet', { balance: 9_000_000 })
  await letTimeRunOut(page, salon)
  await openCheckout(page, MEDIUM)
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 3_000_000, online: 800_000 })
})

test('nor does a copied tab let her pay again, where an earlier attempt has failed', async ({ page, salon }) => {
  await goToGatewayWithoutWallet(page, salon)
  // The wait for the new tab begins before the tab is opened, or its event could be missed.
  const copying = page.waitForEvent('popup')
  await page.evaluate(() => void open(location.href))
  const copy = await copying
  await button(page, 'پرداخت ناموفق').click()
  await confirm(page).click()
  await reachGateway(page, '۳٬۸۰۰٬۰۰۰')
  await page.request.post(`${page.url()}?outcome=pay`, { maxRedirects: 0 })
  // The copy still stands at the first attempt, which has failed, while the second has been paid
  // from the other tab.
  await button(copy, 'پرداخت').click()
  await expect(text(copy, UNKNOWN)).toBeVisible()
  expect(await orderAsColleague(salon, MEDIUM, false)).toMatchObject({ nextAction: 'DONE' })
  await letTimeRunOut(page, salon)
  await check(copy).click()
  await expect(text(copy, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 0, online: 3_800_000 })
})

test('nor does the order, after she has gone back to the gateway and paid there after all', async ({ page, salon }) => {
  await goToGatewayWithoutWallet(page, salon)
  // Kept because the page leaves the gateway, and the payment below still goes to this first
  // address.
  const gateway = page.url()
  await openCheckout(page, MEDIUM)
  await check(page).click()
  await expect(due(page)).toHaveText('۳٬۸۰۰٬۰۰۰ ریال')
  await page.request.post(`${gateway}?outcome=pay`, { maxRedirects: 0 })
  expect(await orderAsColleague(salon, MEDIUM, false)).toMatchObject({ nextAction: 'DONE' })
  await letTimeRunOut(page, salon)
  await openCheckout(page, MEDIUM)
  await confirm(page).click()
  await expect(text(page, UNCLEAR)).toBeVisible()
  expect(await countSales(salon)).toEqual({ purchases: 1, fromWallet: 0, online: 3_800_000 })
})
