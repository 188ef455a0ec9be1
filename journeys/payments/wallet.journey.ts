/*
 * Plays the wallet page from top-up and gift code to ledger, receipts and the outcomes that an
 * address can carry. The journeys act through the page and compare what it shows with the ledger
 * and the number of requests that the service reports. The sums start from a balance of 3,000,000
 * in 25 ledger lines: a top-up of 1,000,000 makes 4,000,000, and a gift of 750,000 makes
 * 3,750,000. Faults and a stalled gateway are set up before the press they are meant for, since
 * they act on requests that come later.
 */
import type { Locator, Page } from '@playwright/test'
import { GIFT_CODES } from '../../demo/payments/gift-codes'
import type { WalletLedgerEntry } from '../../src/shared/lib/api/openapi/records/billing'
import { accounts, button, expect, field, heading, test, text, toasts } from '../support/journey'
import { countPosts, endAtGateway, figure, read, restorePage, stallGateway } from './paying'

/**
 * The currency word keeps list items without an amount out of the count.
 */
const lines = (page: Page) => page.getByRole('main').getByRole('listitem').filter({ hasText: 'ریال' })
const balance = (page: Page) => figure(page, 'موجودی قابل استفاده')
const goOn = (page: Page) => button(page, 'ادامه پرداخت')

test('an owner tops up, and wallet, account sheet, ledger and receipt agree', async ({ page, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/wallet')
  await button(page, 'افزایش اعتبار').click()
  // Fifty is below the minimum, so the first press has to end in a message and leave the form open
  // for the second amount.
  await field(page, 'مبلغ').fill('۵۰')
  await goOn(page).click()
  await expect(toasts(page)).toHaveText([/کمتر از حد مجاز است. مبلغ بیشتری وارد کنید/])
  await button(page, '۱٬۰۰۰٬۰۰۰').click()
  await goOn(page).click()
  await endAtGateway(page, '۱٬۰۰۰٬۰۰۰')
  await expect(heading(page, 'پرداخت با موفقیت انجام شد')).toBeVisible()
  // Going back to the finished payment must not count it again, so the balance has to stay at
  // 4,000,000.
  await page.goBack()
  await expect(heading(page, 'این پرداخت قبلاً ثبت شده است.')).toBeVisible()
  await expect(balance(page)).toHaveText('۴٬۰۰۰٬۰۰۰ ریال')
  await page.getByRole('main').getByRole('link', { name: 'بازگشت' }).click()

  await expect(lines(page).first()).toContainText('افزایش اعتبار+۱٬۰۰۰٬۰۰۰ ریال')
  await expect(balance(page)).toHaveText('۴٬۰۰۰٬۰۰۰ ریال')
  // The limit of 100 is well above the 26 lines, so the sum covers the whole ledger and not just
  // its first page.
  const ledger = await read<WalletLedgerEntry[]>(salon, '/wallet/ledger?limit=100')
  // Credits add and other lines subtract, so the 25 earlier lines come to 3,000,000 and the top-up
  // brings the total to the balance shown.
  const sum = ledger.reduce((total, line) => total + (line.direction === 'credit' ? 1 : -1) * line.amountNet, 0)
  expect([ledger.length, sum]).toEqual([26, 4_000_000])

  await button(page, 'صورتحساب‌ها').click()
  await button(page, 'موارد بیشتر').click()
  await expect(lines(page)).toHaveCount(13)
  await button(page, 'رسید افزایش اعتبار', { exact: false }).first().click()
  await expect(figure(page, 'مبلغ کل')).toHaveText('۱٬۰۰۰٬۰۰۰ ریال')
  await expect(text(page, '۱ عدد · ۱٬۰۰۰٬۰۰۰ ریال')).toBeVisible()
  await expect(figure(page, 'مالیات')).toBeHidden()
  await page.goto('/dashboard')
  await button(page, accounts.owner.name).click()
  await expect(button(page, 'کیف پول ۴٬۰۰۰٬۰۰۰ ریال')).toBeVisible()
})

/** Both halves of a double tap, before the first has been drawn. */
const pressTwice = (pressed: Locator) =>
  pressed.evaluate((element: HTMLElement) => {
    // Both clicks run in one script in the page. Two clicks by Playwright would each wait for the
    // button to be ready, and the second could find it disabled already.
    element.click()
    element.click()
  })

test('a top-up never starts later by itself, and two presses ask for one', async ({ page, context, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/wallet')
  await button(page, 'افزایش اعتبار').click()
  // The press made offline must fail for good. If it were kept and sent after the connection is
  // back, the count at the end would be 2.
  await context.setOffline(true)
  await goOn(page).click()
  await expect(text(page, 'افزایش اعتبار ممکن نشد').first()).toBeVisible()
  await context.setOffline(false)

  const gateway = await stallGateway(page)
  await pressTwice(goOn(page))
  await gateway.asked
  await expect(button(page, 'در حال انتقال به درگاه…')).toBeDisabled()
  await restorePage(page)
  await expect(goOn(page)).toBeEnabled()
  // One request in all: none from the press made offline, and one from the double tap.
  expect(await countPosts(salon, '/wallet/top-up')).toBe(1)
})

test('a gift stands first in a ledger of three pages, and is given once', async ({ page, salon, signIn }) => {
  async function redeem() {
    await button(page, 'ثبت کد هدیه').click()
    await expect(field(page, 'کد')).toHaveValue('')
    // The spaces around the code stand for a careless paste, and the gift has to be given all the
    // same.
    await field(page, 'کد').fill(` ${GIFT_CODES.good} `)
    await pressTwice(button(page, 'ثبت کد'))
  }
  await signIn(accounts.owner)
  await page.goto('/wallet')
  await expect(lines(page)).toHaveCount(10)
  // The failed reads must leave the ten lines in place. After the retry, one more press completes
  // the three pages: 10, 20, then 25 lines.
  await salon.fail({ path: '/v1/business/:businessId/wallet/ledger', times: 2, refuse: { status: 500 } })
  await button(page, 'مشاهده موارد بیشتر').click()
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(lines(page)).toHaveCount(10)
  await button(page, 'تلاش مجدد').click()
  await button(page, 'مشاهده موارد بیشتر').click()
  await expect(lines(page)).toHaveCount(25)

  await redeem()
  await expect(lines(page)).toHaveCount(26)
  await expect(lines(page).first()).toContainText('کد هدیه+۷۵۰٬۰۰۰ ریال')
  await expect(balance(page)).toHaveText('۳٬۷۵۰٬۰۰۰ ریال')
  // The double tap in redeem has sent a single request, which fits the one new line and the one
  // gift in the balance.
  expect(await countPosts(salon, '/wallet/gift/redeem')).toBe(1)

  // She has seen it: an answer that came just before a reload would be told again.
  await page.clock.fastForward('01:00')
  await page.reload()
  await redeem()
  await expect(toasts(page)).toHaveText([/این کد هدیه قبلاً استفاده شده است/])
})

test('a gift whose answer got lost is told as given, not as used before', async ({ page, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/wallet')
  await expect(lines(page)).toHaveCount(10)
  await button(page, 'ثبت کد هدیه').click()
  await field(page, 'کد').fill(GIFT_CODES.good)
  // The service does the work first and then answers 504, so the gift is given although the page
  // hears of a failure.
  const lost = { afterWork: true, refuse: { status: 504 } }
  const ledger = { path: '/v1/business/:businessId/wallet/ledger', ...lost }
  // Once the answer to the gift is lost, the next fault takes the ledger's answer too, so the page
  // can't learn from there that the gift has arrived.
  await salon.fail({ method: 'POST', path: '/v1/business/:businessId/wallet/gift/redeem', ...lost, next: ledger })
  await button(page, 'ثبت کد').click()
  await expect(toasts(page)).toHaveCount(1)
  await page.reload()
  await expect(lines(page).first()).toContainText('کد هدیه+۷۵۰٬۰۰۰ ریال')
  await button(page, 'ثبت کد هدیه').click()
  await field(page, 'کد').fill(GIFT_CODES.good)
  await button(page, 'ثبت کد').click()
  // The same code entered again is answered with the success she missed. The balance shows a
  // single gift: 3,000,000 and 750,000, not twice 750,000.
  await expect(text(page, '۷۵۰٬۰۰۰ ریال به موجودی اضافه شد')).toBeVisible()
  await expect(balance(page)).toHaveText('۳٬۷۵۰٬۰۰۰ ریال')

  await button(page, 'ثبت کد هدیه').click()
  await field(page, 'کد').fill(GIFT_CODES.good)
  await button(page, 'ثبت کد').click()
  // Now that she has been told, the code counts as used.
  await expect(text(page, 'این کد هدیه قبلاً استفاده شده است')).toBeVisible()
})

test('a manager sees the wallet, and neither top-up nor gift code', async ({ page, signIn }) => {
  await signIn(accounts.manager)
  await page.goto('/wallet')
  await expect(balance(page)).toHaveText('۳٬۰۰۰٬۰۰۰ ریال')
  await expect(text(page, 'با صاحب کسب‌وکار هماهنگ کنید')).toBeVisible()
  await expect(button(page, 'صورتحساب‌ها')).toBeVisible()
  // Checked after the visible parts, because a hidden button would also be reported on a page that
  // has not loaded yet.
  await expect(button(page, 'افزایش اعتبار')).toBeHidden()
  await expect(button(page, 'ثبت کد هدیه')).toBeHidden()
})

test('an outcome in the address of the wallet is told once and dropped', async ({ page, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/wallet?status=failed&ref=payment_failed')
  await expect(toasts(page)).toHaveText([/افزایش اعتبار انجام نشد/])
  await expect(page).toHaveURL('/wallet')
})

test('a top-up that is only known to be settled is called neither paid nor failed', async ({ page, signIn }) => {
  await signIn(accounts.owner)
  // The address says failed, but the reference says already completed, and the message has to
  // follow the reference.
  await page.goto('/wallet?status=failed&ref=already_completed')
  await expect(toasts(page)).toHaveText([/پیش‌تر به پایان رسیده است/])
  await page.goto('/payment/checkouts/return?status=failed&ref=already_completed')
  await expect(heading(page, 'این پرداخت پیش‌تر به پایان رسیده است')).toBeVisible()
  await expect(balance(page)).toHaveText('۳٬۰۰۰٬۰۰۰ ریال')
  // Again the status alone would read as a failure, yet without the gateway's word the result has
  // to be called unknown.
  await page.goto('/payment/checkouts/return?status=failed&ref=gateway_status_missing')
  await expect(heading(page, 'نتیجه پرداخت مشخص نیست')).toBeVisible()
})
