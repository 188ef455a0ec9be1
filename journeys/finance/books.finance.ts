/*
 * Browser journeys through the expenses, ledger, earnings and reports of a salon's finance desk.
 * Figures are read from the API before a booking and compared with what the pages show after it,
 * so the tests lean on differences more than on fixed totals. Several make the server's answer
 * disappear after an expense was sent, then check that a retry or a second typing does not book it
 * twice. The clock is moved by hand where days and months matter, and those are Tehran's days
 * whatever the device says.
 */
import { readFile } from 'node:fs/promises'
import type { FinanceMonthSummary } from '../../src/shared/lib/api/openapi/records/finance'
import { getCurrentPersianMonthRange } from '../../src/shared/time/tehran-time'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  picker,
  SUNDAY_AT_TEN,
  sheet,
  test,
  text,
} from '../support/journey'
import { amount, choose, DESK, link, RETRY_SAME, readDesk, UNKNOWN } from './desk'

const { owner, specialist } = accounts
/**
 * Markup used as a plain name. A page that put it in as HTML would create an image with the source
 * x, which the first test looks for on the report page.
 */
const CATEGORY = '<img src=x onerror=alert(1)>'

test('an expense of this morning reads the same on every page, and in the file', async ({ page, salon, signIn }) => {
  const month = new URLSearchParams(getCurrentPersianMonthRange(new Date(SUNDAY_AT_TEN)))
  const before = await readDesk<FinanceMonthSummary>(salon, `/summary?${month}`)
  // The books count in rials and the pages show tomans, ten rials each. The expense entered below
  // is 4,321,000 tomans.
  const spent = before.expenseRials / 10 + 4_321_000
  const row = page.getByRole('listitem').filter({ hasText: CATEGORY })
  await signIn(owner)
  await page.goto('/finance/expenses')
  await link(page, 'ثبت هزینه').click()
  await field(page, 'مبلغ').fill('0')
  await button(page, 'ثبت هزینه').click()
  // A list given to toHaveText also fixes the number and order of the alerts: one for the empty
  // category, then one for the amount of zero.
  await expect(page.getByRole('main').getByRole('alert')).toHaveText([/این مورد را وارد کنید/, /بدون اعشار/])
  await field(page, 'دسته').fill(CATEGORY)
  await field(page, 'مبلغ').fill('۴٬۳۲۱٬۰۰۰')
  await page.getByLabel('تاریخ و ساعت هزینه').click()
  await button(page, 'انتخاب زمان').click()
  // One step up in the list of hours turns ten o'clock into nine, the 09:00 that the row shows
  // later.
  await page.getByRole('listbox', { name: 'ساعت' }).press('ArrowUp')
  await button(page, 'تایید').click()
  // The request is carried out but its answer is lost, so the page cannot know whether the expense
  // was booked.
  await salon.fail({ method: 'POST', path: `/v1${DESK}/expenses`, hangUp: 'after' })
  // A double tap can come before the button is drawn as busy.
  await button(page, 'ثبت هزینه').evaluate((shown: HTMLElement) => {
    // Both clicks run within one call inside the page, so nothing can be drawn between them. Two
    // clicks by Playwright would each wait for a usable button.
    shown.click()
    shown.click()
  })
  await button(page, RETRY_SAME).click()
  await expect(heading(page, CATEGORY)).toBeVisible()
  await page.goBack()
  await expect(row).toContainText(/۰۹:۰۰.*۴٬۳۲۱٬۰۰۰/)

  await page.goto('/finance/ledger')
  // Two taps and a retry must have left one booking. A second would put this total 4,321,000 too
  // high.
  await expect(amount(page, 'هزینهٔ عملیاتی', spent)).toBeVisible()
  await expect(row).toContainText('۴٬۳۲۱٬۰۰۰')
  await row.click()
  await expect(amount(page, 'خروج', 4_321_000)).toBeVisible()

  await page.goto('/finance')
  await expect(amount(page, 'هزینهٔ ثبت‌شده', spent)).toBeVisible()
  await link(page, 'گزارش مالی').click()
  await expect(page).toHaveURL(/returnTo=%2Ffinance&period=30d/)
  // This must match a single button now, as Playwright refuses a click on several. Once the block
  // is open, another button has the same name, and last() picks that one for the file.
  const expenses = button(page.getByRole('main'), 'هزینه‌ها')
  await expenses.click()
  // Two rows hold the category: one with its amount shortened to millions, one with it in full.
  await expect(row).toHaveText([/میلیون/, /۴٬۳۲۱٬۰۰۰/])
  await expect(heading(page, 'گزارش دفتر')).toBeInViewport()
  await expect(page.locator('img[src=x]')).toHaveCount(0)

  // Holding the file back keeps the export under way long enough to see that another export cannot
  // be started beside it.
  const release = await holdBack(page, /\/csv\?/)
  await expenses.last().click()
  await expect(button(page, 'وصول خدمات')).toBeDisabled()
  // Listened for before the release, or a quick download could be missed.
  const download = page.waitForEvent('download')
  release()
  expect((await download).suggestedFilename()).toBe('expenses.csv')
  const table = await readFile(await (await download).path(), 'utf8')
  // The file starts with a byte order mark, which readFile keeps as the first character.
  // Spreadsheet programs use it to recognise UTF-8.
  expect(table[0]).toBe('\ufeff')
  // The file is in rials: 4,321,000 tomans make 43210000.
  expect(table).toContain(`${CATEGORY},43210000`)
})

test('an expense that is typed again with more details after a lost answer is asked about, and booked once', async ({
  page,
  salon,
  signIn,
}) => {
  const window = new URLSearchParams(getCurrentPersianMonthRange(new Date(SUNDAY_AT_TEN)))
  const countExpenses = async () => (await readDesk<{ items: unknown[] }>(salon, `/expenses?${window}`)).items.length
  const before = await countExpenses()
  const type = async (category: string, toman: string) => {
    await field(page, 'دسته').fill(category)
    await field(page, 'مبلغ').fill(toman)
  }
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(owner)
  await page.goto('/finance/expenses/create')
  await salon.fail({ method: 'POST', path: `/v1${DESK}/expenses`, hangUp: 'after' })
  await type('اجاره', '5000000')
  await button(page, 'ثبت هزینه').click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  // Seven minutes on and with a fresh page, the expense is typed with a payee and a longer
  // category. The amount alone stays the same, and the resemblance must still be noticed.
  await page.clock.setSystemTime(Date.parse(SUNDAY_AT_TEN) + 7 * 60_000)
  await page.reload()
  await field(page, 'گیرنده').fill('آقای نادری')
  await type('اجارهٔ سالن', '5000000')
  // At a desk the form is sent with Enter. Some of these come before the question has the focus, and some after.
  for (let press = 0; press < 12; press++) await page.keyboard.press('Enter')
  const question = sheet(page, 'ثبت مشابه')
  // The focus is on the question itself and not on one of its buttons, so the stray presses of
  // Enter cannot answer it.
  await expect(question).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(text(question, 'موضوع آن «اجاره» بود. مبلغ آن ۵٬۰۰۰٬۰۰۰')).toBeVisible()
  await button(question, RETRY_SAME).click()
  // The retry sends the first expense, so the page shows its short category and not the one typed
  // the second time.
  await expect(heading(page, 'اجاره')).toBeVisible()
  expect(await countExpenses()).toBe(before + 1)
})

test('after the rent’s answer is lost, the water bill is simply recorded, and the rent typed again is asked about', async ({
  page,
  salon,
  signIn,
}) => {
  // Starts from a page with the link to a new expense and stops after sending, because what
  // follows differs from call to call.
  const record = async (category: string, toman: string) => {
    await link(page, 'ثبت هزینه').click()
    await field(page, 'دسته').fill(category)
    await field(page, 'مبلغ').fill(toman)
    await button(page, 'ثبت هزینه').click()
  }
  const goBack = () => button(page, 'بازگشت').click()
  await signIn(owner)
  await page.goto('/finance/expenses')
  await salon.fail({ method: 'POST', path: `/v1${DESK}/expenses`, hangUp: 'after' })
  await record('اجاره', '5000000')
  await expect(text(page, UNKNOWN)).toBeVisible()
  await goBack()
  await record('قبض آب', '200000')
  // Another category and amount, so no question may come in between, although the rent is still
  // unresolved.
  await expect(heading(page, 'قبض آب')).toBeVisible()
  await goBack()
  // The water bill recorded in the meantime must not make the page forget the lost rent.
  await record('اجاره', '5000000')
  await expect(sheet(page, 'ثبت مشابه')).toBeVisible()
})

test('a desk that was left open overnight shows the new day and the new month', async ({ page, signIn }) => {
  // This is 21:30 in Tehran, three and a half hours ahead of UTC, on the last evening of the
  // month. The new day and month begin at 20:30 UTC, the start that the awaited request must
  // carry.
  await page.clock.setSystemTime('2026-05-21T18:00:00Z')
  await signIn(owner)
  await page.goto('/finance')
  await expect(text(page, 'پنجشنبه ۳۱ اردیبهشت')).toBeVisible()
  // The desk may notice the new day by itself, before she looks at it again.
  const summary = page.waitForRequest(
    (request) =>
      request.url().includes('salon-finance/summary') &&
      new URL(request.url()).searchParams.get('from') === '2026-05-21T20:30:00.000Z',
  )
  await page.clock.setSystemTime('2026-05-22T05:00:00Z')
  // Moving the clock does not tell the page anything by itself; this event stands for her looking
  // at the tab again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(text(page, 'جمعه ۱ خرداد')).toBeVisible()
  await summary

  await page.goto('/finance/expenses/create')
  const moment = picker(page, 'تاریخ و ساعت هزینه')
  await expect(moment).toContainText('۱ خرداد')
  await page.clock.setSystemTime('2026-05-23T05:00:00Z')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  // The time in the form was not touched, so it moves on with the day instead of keeping
  // yesterday's date.
  await expect(moment).toContainText('۲ خرداد')
})

test('the ledger turns its pages, and another choice starts at the first', async ({ page, signIn }) => {
  const rows = page.getByRole('main').getByRole('listitem')
  await signIn(owner)
  await page.goto('/finance/ledger')
  await choose(page, 'دوره', 'ماه گذشته')
  await expect(rows).toHaveCount(20)
  await button(page, 'صفحهٔ بعد').click()
  // The way back being open shows that the second page has arrived.
  await expect(button(page, 'صفحهٔ قبل')).toBeEnabled()
  await expect(rows.first()).toBeInViewport()
  await choose(page, 'نوع ثبت', 'هزینه')
  // Six rows fit on one page of twenty. Had the list stayed on its second page, it would be empty.
  await expect(rows).toHaveCount(6)
  await expect(button(page, 'صفحهٔ بعد')).toBeHidden()
})

test('a member who may only see her own earnings lands on them', async ({ page, salon, signIn }) => {
  await salon.allow(specialist, ['salonFinance.earnings.self'])
  await signIn(specialist)
  await page.goto('/finance')
  await expect(page).toHaveURL('/finance/earnings')
  const rows = page.getByRole('main').getByRole('listitem')
  await expect(rows).toHaveCount(30)
  await button(page, 'نمایش ردیف‌های بیشتر').click()
  // Counting starts at zero, so this is the 31st row, the first one beyond the initial thirty.
  await expect(rows.nth(30)).toBeVisible()
  await expect(rows.filter({ hasNotText: specialist.name })).toHaveCount(0)
  // With no right to see others, she gets no field to choose a colleague.
  await expect(page.getByRole('combobox')).toHaveCount(0)
  await page.goto('/finance/reports')
  await expect(text(page, 'به این بخش دسترسی ندارید.')).toBeVisible()
})

test.describe('on a device behind UTC', () => {
  test.use({ timezoneId: 'America/Los_Angeles' })

  test('a reader of reports pays and exports nothing, and one failing report costs one block', async ({
    page,
    salon,
    signIn,
  }) => {
    await salon.allow(specialist, ['salonFinance.report', 'personnel.read'])
    await signIn(specialist)
    await page.goto('/finance/earnings')
    await choose(page, 'انتخاب همکار', owner.name)
    await expect(text(page, 'جمع کارکرد')).toBeVisible()
    await expect(button(page, 'پرداخت قطعی')).toBeHidden()

    // Both refusals must be used up while the page loads, because the retry by hand further down
    // has to succeed.
    await salon.fail({ path: `/v1${DESK}/reports/collections`, times: 2, refuse: { status: 500 } })
    // The unknown kind in the address must not keep the page from opening.
    await page.goto('/finance/reports?period=7d&kind=unknown')
    await expect(text(page, 'این بخش بارگذاری نشد.')).toHaveCount(1)
    await expect(heading(page, 'سن مطالبات')).toBeVisible()
    await expect(text(page.getByRole('main'), 'پرداخت‌شده').first()).toBeVisible()
    await expect(text(page, 'خروجی CSV به اجازهٔ گزارش')).toBeVisible()

    // This is 10:00 on 11 May in Tehran but still 23:30 on 10 May in Los Angeles. The seven days
    // must end with 10 May in Tehran, at 20:29:59.999 UTC; counted by the device's date they would
    // end a day too early.
    await page.clock.setSystemTime('2026-05-11T06:30:00Z')
    const retry = page.waitForRequest(/reports\/collections/)
    await button(page, 'تلاش مجدد').click()
    expect(Object.fromEntries(new URL((await retry).url()).searchParams)).toEqual({
      since: '2026-05-03T20:30:00.000Z',
      until: '2026-05-10T20:29:59.999Z',
    })
    await expect(text(page, 'پایهٔ تأییدشده').first()).toBeVisible()
    await expect(button(page, 'وصول خدمات')).toBeHidden()
  })
})
