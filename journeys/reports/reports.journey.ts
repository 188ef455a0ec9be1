/*
 * Compares the report pages with the appointments that the service holds, and checks how periods
 * and filters travel through addresses, other salons, tabs and history. Most tests read the book
 * through the API, work out the income themselves and wait until the page shows the same sum.
 * Others watch the requests or move the page's clock, because a period counted back from now must
 * move with the time. Failures, empty answers, downloads, roles and the first visit's tour make up
 * the rest. The dates rest on a fixed Sunday, 10 May 2026, at an offset of three and a half hours
 * from UTC.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import { PDFDocument } from 'pdf-lib'
import { readSheet } from 'read-excel-file/node'
import { normalizeDigits, toPersianDigits } from '../../src/shared/digits'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import {
  accounts,
  button,
  expect,
  heading,
  holdBack,
  persian,
  SALON,
  type Salon,
  sheet,
  test,
  text,
} from '../support/journey'

const { owner, receptionist, specialist, newcomer } = accounts

/**
 * Written as a route pattern, in the form in which the service is told what to fail and in which
 * it counts its calls.
 */
const REPORTS = '/v1/business/:businessId/reports'
const PAGES = ['income', 'services', 'customers', 'personnel', 'appointments']
/** The seven days before the journeys' Sunday, and the Sunday. */
const LAST_WEEK = { from: '2026-05-02T20:30:00.000Z', to: '2026-05-10T20:30:00.000Z' }
/**
 * Also compared with the page's address as a whole, so the order of from and to matters here.
 */
const inLastWeek = (report: string) => `/reports/${report}?${new URLSearchParams(LAST_WEEK)}`

const card = (page: Page, title: string) => page.locator('[data-slot=section]', { has: heading(page, title) })
const figure = (page: Page, label: string) => page.locator('[data-slot=report-figure]', { hasText: persian(label) })
/**
 * The svg is there only once the chart has been drawn, while the list beside it can be read
 * before.
 */
const drawing = (within: Locator) => within.getByRole('application').locator('svg')
/**
 * As an object the parameters compare without regard to their order, and one that should be gone
 * makes the comparison fail.
 */
const readAddress = (page: Page) => Object.fromEntries(new URL(page.url()).searchParams)
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)

/** Every amount in a text, in toman. */
const readAmounts = (words: string) =>
  [...normalizeDigits(words).matchAll(/([\d٬]+) تومان/g)].map(([, digits = '']) => Number(digits.replaceAll('٬', '')))

/**
 * Adds up every amount in the place, so a table is checked by its rows and a figure by its single
 * number. A place that also showed an average or a second total would not agree. With no amount
 * yet the sum is 0, and the poll goes on.
 */
const expectTotal = (place: Locator, toman: number) =>
  expect.poll(async () => sum(readAmounts(await place.innerText()))).toBe(toman)

/**
 * Prices are stored at ten times the toman: 2500000 counts as 250000. A missing price counts as 0.
 */
const priceOf = ({ services = [] }: Appointment) => sum(services.map(({ price }) => (price ?? 0) / 10))

/** Last week as the book has it. */
async function readBook(salon: Salon) {
  const visits: Appointment[] = []
  // Goes on as long as every page so far was full. With 140 visits, page 2 brings 40 and 140 is
  // not 200, so it stops. With exactly 200, a third page comes back empty and ends it.
  for (let page = 1; visits.length === (page - 1) * 100; page += 1) {
    const question = new URLSearchParams({ ...LAST_WEEK, limit: '100', page: String(page) })
    visits.push(...(await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${question}`)))
  }
  // The visits keep every status, as callers also look for open ones, but only completed ones
  // earn.
  return { visits, income: sum(visits.filter(({ status }) => status === 'completed').map(priceOf)) }
}

async function filterBy(page: Page, ...labels: string[]) {
  await button(page, 'فیلترهای گزارش').click()
  for (const label of labels) await sheet(page).locator('label').getByText(label, { exact: true }).click()
  await button(page, 'اعمال فیلتر').click()
  // Until the sheet has gone it would cover the page and catch the next click.
  await expect(sheet(page)).toBeHidden()
}

test('the income agrees with the book, and grows with a visit that is completed', async ({ page, salon, signIn }) => {
  const { visits, income } = await readBook(salon)
  // ISO dates compare as text. Any time on 10 May is longer than the bare date and so sorts after
  // it, which leaves only visits of earlier days.
  const open = visits.find(({ status, scheduledDate }) => status === 'confirmed' && scheduledDate < '2026-05-10')
  if (!open) throw new Error('The salon has no past visit without an outcome.')
  await signIn(owner)
  await page.goto('/dashboard')
  await button(page, 'درآمد امروز', { exact: false }).click()
  await button(page, 'بازه دلخواه').click()
  // A start after the Sunday is refused, and the field says so instead of the report changing.
  await page.getByLabel('از تاریخ').fill('2026-05-11')
  await button(page, 'اعمال بازه').click()
  await expect(page.getByLabel('از تاریخ')).toHaveAttribute('aria-invalid', 'true')
  await page.getByLabel('از تاریخ').fill('2026-05-03')
  await button(page, 'اعمال بازه').click()
  await expectTotal(figure(page, 'درآمد کل'), income)

  // Without loading the app anew, so that it still holds the report.
  await page.evaluate((address) => {
    // The call to pushState fires no event of its own, so popstate is sent by hand to make the
    // router read the new address. The idx goes on counting, as it would after an ordinary link.
    history.pushState({ idx: history.state.idx + 1 }, '', address)
    dispatchEvent(new PopStateEvent('popstate'))
  }, `/appointments/${open.id}`)
  await page.setViewportSize({ width: 1280, height: 800 })
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
  await expect(text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.')).toBeVisible()
  await expect(sheet(page, 'اتمام خدمات')).toBeHidden()
  await page.goBack()
  // The app still holds the report with the old sum, so this passes only if completing the visit
  // has made it read the report again.
  await expectTotal(figure(page, 'درآمد کل'), income + priceOf(open))

  await page.reload()
  // The chosen days in the Persian calendar: 3 May is 13 Ordibehesht 1405, and 10 May is the 20th.
  // They survive the reload.
  await expect(text(page, '۱۳ اردیبهشت — ۲۰ ۱۴۰۵')).toBeVisible()
  await button(page, 'بازه دلخواه').click()
  // The address ends at the midnight after 10 May, yet the field must name 10 May as the last day.
  await expect(page.getByLabel('تا تاریخ')).toHaveValue('2026-05-10')
})

test('services and members add up to the income, and go by their names', async ({ page, salon, signIn }) => {
  const { visits, income } = await readBook(salon)
  // As a service's name this has to appear letter by letter. If it were put into the page as HTML,
  // an image would turn up, which the check for img[src=x] rules out.
  const markup = '<img src=x onerror=alert(1)>'
  const done = visits.filter(({ status }) => status === 'completed').flatMap(({ services = [] }) => services)
  // Left undivided, as it only serves to rank the services.
  const earnedBy = (id: string) => sum(done.filter((one) => one.id === id).map(({ price }) => price ?? 0))
  // The service that earned most takes the new name, so that the name has a share to stand beside
  // in the list and the chart.
  const [best] = done.toSorted((a, b) => earnedBy(b.id) - earnedBy(a.id))
  await salon.call(owner, 'PATCH', `${SALON}/services/${best?.id}`, { name: markup })
  await signIn(owner)

  // Holds the chart library until it is released, so that the list is seen to work without the
  // drawing.
  const releaseCharts = await holdBack(page, /\/echarts[^/]*\.js/)
  await page.goto(inLastWeek('income'))
  await expectTotal(figure(page, 'درآمد کل'), income)
  const donut = card(page, 'درآمد به تفکیک خدمات')
  await expect(donut.getByRole('listitem').filter({ hasText: markup })).toBeVisible()
  // The services' ids begin with this word, so it would show up if an id stood in for a name.
  await expect(donut).not.toContainText('toranj')
  await expect(drawing(donut)).toHaveCount(0)
  releaseCharts()
  await expect(drawing(donut)).toBeVisible()
  // The arrow key moves to a part of the chart, whose name must then be given as text.
  await donut.getByRole('application').press('ArrowRight')
  await expect(donut.getByRole('application').getByText(markup)).toBeVisible()
  await expect(page.locator('img[src=x]')).toHaveCount(0)

  await page.goto(inLastWeek('services'))
  await expectTotal(card(page, 'جدول خدمات'), income)
  await expect(card(page, 'جدول خدمات').getByText(markup, { exact: true })).toBeVisible()

  await page.goto(inLastWeek('personnel'))
  await expectTotal(figure(page, 'مجموع درآمد'), income)
  await filterBy(page, specialist.name)
  await expect(card(page, 'درآمد به تفکیک پرسنل').getByRole('listitem')).toHaveText([persian(specialist.name)])
  // The list is down to one member, but the total is still expected to be the whole income.
  await expectTotal(figure(page, 'مجموع درآمد'), income)
})

test('a filter holds only once it is applied, and only follow-ups are grouped', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/reports/services?period=3m')
  await filterBy(page, 'ترمیم', 'بر اساس خدمت والد', 'کاشت ناخن')
  await expect(text(page, 'ترمیم · بر اساس خدمت والد · ۱ خدمت انتخاب‌شده')).toBeVisible()
  await expect(card(page, 'جدول خدمات').getByRole('listitem')).toHaveText([/^کاشت ناخن/])

  // Clearing and then cancelling must leave the applied filter alone. The service that is still in
  // the address further down proves it.
  await button(page, 'فیلترهای گزارش').click()
  await button(page, 'پاک کردن فیلتر').click()
  await button(page, 'لغو').click()
  // Grouping by parent belongs to follow-ups, so changing to the standard kind has to take it out
  // of the address.
  await filterBy(page, 'عادی')
  await expect
    .poll(() => readAddress(page))
    .toEqual({ period: '3m', serviceKind: 'standard', serviceIds: 'toranj-nails' })
  // Another period replaces only the period, and the filters stay.
  await button(page, '۷ روز').click()
  await expect
    .poll(() => readAddress(page))
    .toEqual({ period: '7d', serviceKind: 'standard', serviceIds: 'toranj-nails' })
})

test('in another salon a report keeps its period, and drops the members and services of the first', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.setViewportSize({ width: 1280, height: 800 })
  const openSalon = async (name: string) => {
    await page
      .getByRole('banner')
      .getByRole('button', { name: persian(owner.name) })
      .click()
    await button(page, 'تغییر کسب‌وکار').click()
    await button(sheet(page), name, { exact: false }).click()
    await button(page, 'تأیید').click()
  }
  await page.goto('/reports/personnel?period=3m&serviceIds=toranj-nails')
  await filterBy(page, specialist.name)
  await openSalon('ناخن‌سرای یاس')
  // Members and services belong to one salon, so their ids would mean nothing in the next. The
  // period does not depend on the salon.
  await expect.poll(() => readAddress(page)).toEqual({ period: '3m' })
  await expect(figure(page, 'مجموع درآمد')).toBeVisible()

  // Both salons' rights are known by now, so that nothing covers the report while the notification leads away from it.
  await filterBy(page, owner.name)
  await openSalon('سالن زیبایی ترنج')
  await expect.poll(() => readAddress(page)).toEqual({ period: '3m' })
  await filterBy(page, specialist.name)
  await page.locator('[data-tour="dashboard-notifications"]').getByRole('button').click()
  await button(page, 'تخفیف ژلیش', { exact: false }).click()
  await expect(page.getByText('درصد تخفیف و مهلت آن را در متن بیاورید.')).toBeVisible()
  // The entry gone back to was left with a member in its address, and only the period may remain
  // of it.
  await page.goBack()
  await expect.poll(() => readAddress(page)).toEqual({ period: '3m' })
})

test('the last of two hundred services is reached by scrolling, and can be chosen', async ({ page, salon, signIn }) => {
  await salon.reset({ seed: 'busy' })
  await signIn(owner)
  await page.goto('/reports/appointments?period=7d')
  await button(page, 'فیلترهای گزارش').click()
  const rows = sheet(page).locator('label')
  await rows.first().click()
  // Only part of the long list is drawn at first, so the last row does not exist until it is
  // scrolled to.
  expect(await rows.count()).toBeLessThan(50)
  const services = await salon.call<{ id: string; name: string }[]>(owner, 'GET', `${SALON}/services`)
  // Each scroll to the last row brings further ones, so it is repeated until the rows match the
  // service's own count.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded()
    expect(await rows.count()).toBe(services.length)
  }).toPass({ intervals: [50] })
  await rows.last().click()
  await button(page, 'اعمال فیلتر').click()
  // The first and last rows must be the first and last services, which ties the sheet's order to
  // the service's.
  await expect.poll(() => readAddress(page).serviceIds).toBe(`${services[0]?.id},${services.at(-1)?.id}`)
})

test('the busiest hour is the book’s, and one service narrows the heatmap alone', async ({ page, salon, signIn }) => {
  // Rejected visits do not count. The hour is local: 3.5 hours are added and the UTC hour is read,
  // so 06:30Z gives 10 wherever the test runs.
  const hours = (await readBook(salon)).visits
    .filter(({ status }) => status !== 'rejected')
    .map(({ scheduledDate }) => new Date(Date.parse(scheduledDate) + 3.5 * 3_600_000).getUTCHours())
  const count = (hour: number) => hours.filter((one) => one === hour).length
  // Of two equally busy hours the earlier one wins, so the expected answer does not hang on the
  // order of the visits.
  const [busiest] = hours.toSorted((a, b) => count(b) - count(a) || a - b)
  await signIn(owner)
  await page.goto('/settings')
  await text(page.getByRole('main'), 'گزارش نوبت‌ها').click()
  await button(page, '۷ روز').click()
  await button(page, 'بازه دلخواه').click()
  await button(page, 'هفته گذشته').click()
  await expect.poll(() => readAddress(page)).toEqual(LAST_WEEK)
  const expectSummary = async () => {
    // The number is tied to the start and to the label's first word, so that 20 cannot pass for
    // 120 or 201.
    await expect(figure(page, 'کل نوبت‌ها')).toHaveText(new RegExp(`^${toPersianDigits(hours.length)}کل`))
    await expect(figure(page, 'شلوغ‌ترین ساعت')).toHaveText(new RegExp(`^${toPersianDigits(`${busiest}:00`)}`))
  }
  await expectSummary()
  const heatmap = drawing(card(page, 'ساعات پرتردد'))
  await expect(heatmap).toContainText('جمعه')
  // Kept to show that the filter changes the drawing, as the weekday names alone look the same
  // before and after.
  const ofAll = (await heatmap.textContent()) ?? ''

  await filterBy(page, 'کوتاهی مو')
  await expect(text(page, 'فیلتر خدمت فقط بخش تحلیل نوبت‌ها را محدود می‌کند')).toBeVisible()
  await expect(heatmap).toContainText('جمعه')
  await expect(heatmap).not.toHaveText(ofAll)
  // The same summary as before the filter: the total and the busiest hour still cover all
  // services.
  await expectSummary()

  // One step back leaves the reports, so changing the period and the filter must not have added
  // entries to the history.
  await page.goBack()
  await expect(page).toHaveURL('/settings')
})

test('what could not be read says so, and leaves the rest standing', async ({ page, context, salon, signIn }) => {
  // The rule lasts for 99 calls so that a retry by the app itself would fail too, and the error
  // stays until the service is healed.
  await salon.fail({ path: `${REPORTS}/customers/segments`, times: 99, refuse: { status: 404, message: 'پیام سرویس' } })
  await signIn(owner)
  await page.goto('/reports/customers')
  const segments = card(page, 'بخش‌بندی مشتریان')
  await expect(button(segments, 'تلاش مجدد')).toBeVisible()
  await expect(card(page, 'مشتریان برتر').getByRole('listitem')).toHaveCount(10)
  // The service's own words are not for the reader. The page has to put the failure in its own.
  await expect(text(page, 'پیام سرویس')).toHaveCount(0)
  await salon.heal()
  await button(segments, 'تلاش مجدد').click()
  await expect(text(segments, 'مشتری بازگشتی')).toBeVisible()
  // One call that failed and one after the press: a 404 is not asked for again by itself.
  expect((await salon.calls())[`GET ${REPORTS}/customers/segments`]).toBe(2)

  await context.setOffline(true)
  await button(page, '۷ روز').click()
  await expect(heading(page, 'خطا در دریافت گزارش')).toHaveCount(2)
  // The figures have to come back with the connection, without a press on retry.
  await context.setOffline(false)
  await expect(figure(page, 'کل مشتریان')).toContainText(/[۰-۹]/)

  await salon.fail({
    path: '/v1/business/:businessId/personnel',
    times: 99,
    refuse: { status: 403, message: 'پیام سرویس' },
  })
  await page.goto('/reports/personnel')
  await button(page, 'فیلترهای گزارش').click()
  await expect(button(sheet(page), 'تلاش مجدد')).toBeVisible()
  await expect(text(page, 'پیام سرویس')).toHaveCount(0)
})

test('a new business, or an answer without figures, has empty reports and none that keeps loading', async ({
  page,
  salon,
  signIn,
}) => {
  // The newcomer needs a business before there are reports to open, so it is made before signing
  // in.
  await salon.call(newcomer, 'POST', '/business', { name: 'سالن نو' })
  await signIn(newcomer)
  const expectEmpty = async (words: string) => {
    for (const report of PAGES) {
      await page.goto(`/reports/${report}`)
      await expect(text(page, words).first()).toBeVisible()
      // A skeleton that stays would mean a report still waiting for figures that will never come.
      await expect(page.locator('[data-slot=skeleton]')).toHaveCount(0)
    }
  }
  await expectEmpty('داده‌ای برای نمایش وجود ندارد')
  // From here on each report is answered with an object that has no fields, which must read as
  // empty and not break the page.
  await page.route(/\/v1\/.*\/reports\//, (route) => route.fulfill({ json: { data: {} } }))
  await expectEmpty('داده‌ای برای')
})

test('the owner takes the report along, and is told of no download that did not happen', async ({
  page,
  salon,
  signIn,
}) => {
  const { income } = await readBook(salon)
  await signIn(owner)
  await page.goto(inLastWeek('income'))
  await expectTotal(figure(page, 'درآمد کل'), income)
  const save = async (format: string) => {
    // The wait is set up before the click. A download that began sooner would be missed.
    const [download] = await Promise.all([page.waitForEvent('download'), button(page, format).click()])
    await expect(text(page, `فایل ${format} با موفقیت دانلود شد`)).toBeVisible()
    return download
  }
  const workbook = await save('Excel')
  // The name carries local days: 2 May 20:30Z is midnight on 3 May, and the end at 20:30Z on 10
  // May closes that day.
  expect(workbook.suggestedFilename()).toBe('report-2026-05-03-2026-05-10.xlsx')
  // The sheet holds the income as a number, not as formatted text, so it can be reckoned with.
  expect(await readSheet(await workbook.path())).toContainEqual(['درآمد کل (تومان)', income])
  const pdf = await PDFDocument.load(await readFile(await (await save('PDF')).path()))
  expect(pdf.getPageCount()).toBeGreaterThan(0)

  // The service now answers with an address instead of the file, and the page opens it in a
  // window.
  await salon.control('/reports/export', { way: 'address' })
  await page.reload()
  await Promise.all([page.waitForEvent('popup'), button(page, 'Excel').click()])
  await expect(text(page, 'فایل Excel با موفقیت دانلود شد')).toBeVisible()

  // Runs at every load from now on, so a reload must follow. A null from window.open is what a
  // browser returns when it blocks a window.
  await page.addInitScript(() => Object.assign(window, { open: () => null }))
  await page.reload()
  await button(page, 'PDF').click()
  // The browser has blocked the window: the file waits for a press of its own.
  await Promise.all([page.waitForEvent('popup'), page.getByRole('link', { name: 'PDF' }).click()])

  await salon.control('/reports/export', { way: 'failure' })
  await page.reload()
  await button(page, 'PDF').click()
  await expect(text(page, 'خطا در دانلود گزارش. لطفا دوباره تلاش کنید.')).toBeVisible()
  // No word of success may stand beside the error, and the other format can still be tried.
  await expect(text(page, 'با موفقیت')).toHaveCount(0)
  await expect(button(page, 'Excel')).toBeEnabled()
})

test('dates that were chosen on Sunday open no report on Monday', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(owner)
  const openReport = (name: string) => page.getByRole('link', { name: persian(name) }).click()
  await page.goto(inLastWeek('income'))
  await openReport('گزارش خدمات')
  await expect(page).toHaveURL(inLastWeek('services'))
  // Only the page's clock moves, to Monday morning. The chosen dates were meant for Sunday, so the
  // next link falls back to the usual thirty days.
  await page.clock.setSystemTime('2026-05-11T05:00:00.000Z')
  await openReport('گزارش پرسنل')
  await expect(page).toHaveURL('/reports/personnel')
  await expect(text(page, '۳۰ روز گذشته')).toBeVisible()

  await button(page, '۷ روز').click()
  await expect(page).toHaveURL('/reports/personnel?period=7d')
  // Choosing seven days replaced the entry of the staff report, so one step back reaches the
  // services with their dates.
  await page.goBack()
  await expect(page).toHaveURL(inLastWeek('services'))
  // A phone that has closed the app overnight loads it anew.
  await page.reload()
  await openReport('گزارش نوبت‌ها')
  await expect(page).toHaveURL('/reports/appointments')
})

test('dates hold for the next report, though another tab has opened others', async ({ page, context, signIn }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(owner)
  await page.goto(inLastWeek('income'))
  await expect(figure(page, 'درآمد کل')).toContainText('تومان')
  // A page of the same context shares its storage, so the period opened there could leak into this
  // tab if it were kept in common.
  const other = await context.newPage()
  await other.goto('/reports/income?since=2026-04-21&until=2026-04-22')
  await expect(figure(other, 'درآمد کل')).toContainText('تومان')
  await page.getByRole('link', { name: persian('گزارش خدمات') }).click()
  await expect(page).toHaveURL(inLastWeek('services'))
})

test('a report that was left open shows this afternoon’s figures, and the next day this morning’s week', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  /** A script's event leaves the page no time to move its week before the old one is read again, so that hears of none. */
  const comeBackAt = async (time: string, { bubbles = false } = {}) => {
    await page.clock.setSystemTime(time)
    await page.evaluate((init) => document.dispatchEvent(new Event('visibilitychange', init)), { bubbles })
  }
  // The local Sunday, from midnight to midnight.
  const today = new URLSearchParams({ from: '2026-05-09T20:30:00.000Z', to: '2026-05-10T20:30:00.000Z' })
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${today}`)
  const income = sum(visits.filter(({ status }) => status === 'completed').map(priceOf))
  const open = visits.find(({ status }) => status === 'confirmed')
  if (!open) throw new Error('The salon has nothing left to do today.')
  await signIn(owner)
  await page.goto(`/reports/income?${today}`)
  await expectTotal(figure(page, 'درآمد کل'), income)
  // The service has a clock of its own, so both are moved to the same afternoon.
  await salon.set({ now: '2026-05-10T14:30:00.000Z' })
  await salon.call(owner, 'PATCH', `${SALON}/appointments/${open.id}`, { status: 'completed' })
  await comeBackAt('2026-05-10T14:30:00.000Z', { bubbles: true })
  await expectTotal(figure(page, 'درآمد کل'), income + priceOf(open))

  // Gives the end of the next asked period, cut to the hour, as in 2026-05-10T14. It has to be
  // called before the step that causes the request, and awaited after it.
  const nextQuestion = async () => {
    const request = await page.waitForRequest(/reports\/income\?/)
    return new URL(request.url()).searchParams.get('to')?.slice(0, 13)
  }
  const afterChoice = nextQuestion()
  await button(page, '۷ روز').click()
  expect(await afterChoice).toBe('2026-05-10T14')
  // The words alone stand there before the question has been asked.
  await expect(figure(page, 'درآمد کل')).toContainText('تومان')
  // A phone wakes before its connection does.
  await context.setOffline(true)
  await comeBackAt('2026-05-10T16:00:00.000Z')
  await expect(figure(page, 'درآمد کل')).toContainText('تومان')
  const afterConnection = nextQuestion()
  await context.setOffline(false)
  // Coming back without a connection could ask nothing. The question that follows must end at 16,
  // the hour of the return, not at 14.
  expect(await afterConnection).toBe('2026-05-10T16')

  const afterReturn = nextQuestion()
  await comeBackAt('2026-05-11T05:00:00.000Z')
  expect(await afterReturn).toBe('2026-05-11T05')

  // The period is already chosen, yet pressing it again must count it anew from the present hour.
  await page.clock.setSystemTime('2026-05-11T08:00:00.000Z')
  const afterPress = nextQuestion()
  await button(page, '۷ روز').click()
  expect(await afterPress).toBe('2026-05-11T08')
})

test('a report opened at six counts the afternoon, over the period chosen before', async ({ page, signIn }) => {
  // Every question to a report, in order, with the year and seconds cut off: income 05-03T06:30
  // 05-10T06:30. Each check compares all that has come since the last one, so a question asked
  // twice shows up as well.
  const asked: string[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    const [, report] = pathname.match(/^\/v1\/.*\/reports\/(.*)/) ?? []
    const [from = '', to = ''] = ['from', 'to'].map((name) => searchParams.get(name)?.slice(5, 16))
    if (report) asked.push(`${report} ${from} ${to}`)
  })
  await page.setViewportSize({ width: 1280, height: 800 })
  await signIn(owner)
  await page.goto('/reports/income')
  // Without a choice the period is thirty days: 10 April to 10 May.
  await expect.poll(() => asked).toEqual(['income 04-10T06:30 05-10T06:30'])
  await button(page, '۷ روز').click()
  await expect.poll(() => asked.slice(1)).toEqual(['income 05-03T06:30 05-10T06:30'])

  await page.clock.setSystemTime('2026-05-10T14:30:00.000Z')
  // Two quick presses on the link may cost one question only, and it has to end at the new time.
  await page.getByRole('link', { name: persian('گزارش خدمات') }).dblclick()
  await expect.poll(() => asked.slice(2)).toEqual(['income/services 05-03T14:30 05-10T14:30'])
  await button(page, '۳ ماه').click()
  // Three months are counted by the calendar, from 10 February to 10 May, not as ninety days.
  await expect.poll(() => asked.slice(3)).toEqual(['income/services 02-10T14:30 05-10T14:30'])
  await page.goBack()
  // The income report returns with the seven days it was left with, but ending at the present
  // time.
  await expect.poll(() => asked.slice(4)).toEqual(['income 05-03T14:30 05-10T14:30'])

  // The chosen period has to outlast a visit to a page outside the reports.
  await page.getByRole('link', { name: persian('کیف پول') }).click()
  await expect(page).toHaveURL('/wallet')
  await page.getByRole('link', { name: persian('گزارش پرسنل') }).click()
  await expect.poll(() => asked.slice(5)).toEqual(['personnel 05-03T14:30 05-10T14:30'])
})

test('a receptionist reads the reports but takes none along', async ({ page, signIn }) => {
  await signIn(receptionist)
  await page.goto('/reports')
  await expect(page).toHaveURL('/reports/income')
  await expect(figure(page, 'درآمد کل')).toContainText('تومان')
  // The whole export section is absent, not merely disabled.
  await expect(text(page, 'خروجی و اشتراک‌گذاری')).toHaveCount(0)
})

test('a specialist is kept out of the reports', async ({ page, signIn }) => {
  await signIn(specialist)
  // An address that names no report gets the same refusal, so the role is judged before the
  // report's name.
  for (const address of ['/reports/personnel', '/reports/no-such-report']) {
    await page.goto(address)
    await expect(heading(page, 'عدم دسترسی')).toBeVisible()
  }
})

test.describe('at the first visit', () => {
  // Turns on what a newcomer sees, which the other tests go without.
  test.use({ firstVisit: true, viewport: { width: 1280, height: 800 } })

  for (const [report, steps] of Object.entries({
    income: ['این عدد از کجا می‌آید؟', 'بازه گزارش'],
    services: ['بازه گزارش'],
  })) {
    test(`the tour of the ${report} report has its own steps`, async ({ page, signIn }) => {
      await signIn(owner)
      await page.goto(`/reports/${report}`)
      // This press comes before the report's own steps, and the same words end the last of them.
      await button(page, 'متوجه شدم').click()
      for (const step of steps) {
        const tour = sheet(page, step)
        // Each step is found by its title, so the order is checked too. For income it is next and
        // then done, and for services, with a single step, done at once.
        await button(tour, step === steps.at(-1) ? 'متوجه شدم' : 'بعدی').click()
      }
      await expect(page.locator('.driver-overlay')).toHaveCount(0)
    })
  }
})
