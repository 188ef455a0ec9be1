/*
 * Opens the dashboard in a browser and checks what it shows while the salon behind it is altered.
 * Tests make records through `salon.call`, narrow rights with `salon.allow`, break paths with
 * `salon.fail` and mend them with `salon.heal`, then read the page by role and Persian name.
 * Whatever must hold for the first load is arranged before `page.goto`, since the dashboard asks
 * its questions while it loads. A check that something is absent follows a wait for something
 * present, because a page that is still empty would pass it too.
 */
import type { Locator, Page } from '@playwright/test'
import { normalizeDigits, toPersianDigits } from '../../src/shared/digits'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  persian,
  SUNDAY_AT_TEN,
  sheet,
  test,
} from '../support/journey'

const { owner, receptionist, specialist, unregisteredPhone } = accounts
/**
 * Both are patterns for `salon.fail`, so `:businessId` stays in them as written. Paths given to
 * `salon.call` carry the real id instead.
 */
const INCOME = '/v1/business/:businessId/reports/income'
const VISITS = '/v1/business/:businessId/appointments'

/**
 * A locator is looked up afresh on every use, so these can be built before the region exists and
 * still hold after a reload.
 */
const today = (page: Page) => page.getByRole('region', { name: persian('خلاصه امروز') })
const upcoming = (page: Page) => page.getByRole('region', { name: persian('نوبت‌های پیش‌رو') })

const openTab = (page: Page, name: string) =>
  page
    .getByRole('navigation')
    .getByRole('button', { name: persian(name) })
    .click()

/** The first number in what the element says. */
async function readNumber(element: Locator): Promise<number> {
  // `\d` matches ASCII digits alone, so the Persian ones are converted first. The thousands
  // separator has to go as well: '۴۵۰٬۰۰۰' becomes '450٬000', then '450000', and gives 450000,
  // where the separator would have ended the match at 450. The text is read once, without waiting
  // for it to change, so a caller must know that the figure is fresh or poll for it.
  const text = normalizeDigits(await element.first().innerText())
  // Text without a digit gives NaN, not 0.
  return Number(/\d+/.exec(text.replaceAll('٬', ''))?.[0])
}

test('a new salon is led from step to step until its first visit stands on the dashboard', async ({
  page,
  salon,
  signIn,
}) => {
  const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن مهتاب' })
  // Records are added behind the page's back, which is why each step below reloads or opens the
  // dashboard again before it looks for progress.
  const add = (path: string, body: object) => salon.call<{ id: string }>(owner, 'POST', `/business/${id}/${path}`, body)
  await signIn(owner, { businessId: id })
  await page.goto('/dashboard')
  await expect(page.getByText('۰ از ۳')).toBeVisible()
  await expect(upcoming(page).getByRole('button', { name: persian('ثبت نوبت') })).toBeVisible()

  const service = await add('services', { name: 'کوتاهی مو', duration: 45, price: 4_000_000 })
  await page.reload()
  await expect(page.getByText('۱ از ۳')).toBeVisible()
  // One step of three is 33.3 percent, and the bar reports it as the whole number 33.
  await expect(page.getByRole('progressbar', { name: persian('پیشرفت راه‌اندازی') })).toHaveAttribute(
    'aria-valuenow',
    '33',
  )
  await expect(button(page, 'تعریف اولین خدمت', { exact: false })).toHaveCount(0)
  await button(page, 'ایجاد اولین مشتری', { exact: false }).click()
  await expect(page).toHaveURL(/\/customers\/create$/)

  const customer = await add('customers', { name: 'شهلا کامرانی', phone: '09121110022', gender: 'female' })
  // 86,400,000 ms are 24 hours, so the visit falls on the next day at the same hour and its card
  // must read "tomorrow, 10:00".
  const tomorrowAtTen = new Date(Date.parse(SUNDAY_AT_TEN) + 86_400_000).toISOString()
  await add('appointments', { customerId: customer.id, serviceIds: [service.id], scheduledDate: tomorrowAtTen })
  await page.goto('/dashboard')
  await expect(upcoming(page).getByRole('button', { name: persian('شهلا کامرانی') })).toContainText('فردا · ساعت ۱۰:۰۰')
  // With a service, a customer and a visit in place the guide is complete and must be gone, not
  // stand there as 3 of 3.
  await expect(heading(page, 'راه‌اندازی کسب‌وکار')).toHaveCount(0)
})

test('the outcome of a visit moves the figures', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const alert = 'نوبت نیازمند تعیین وضعیت'
  const total = page.getByText(persian('مجموع'))
  const remaining = button(page, 'نوبت‌های مانده امروز', { exact: false })
  const earned = button(page, 'درآمد امروز', { exact: false })
  await expect(button(page, alert, { exact: false })).toBeVisible({ timeout: 30_000 })
  // All four figures are taken before anything is pressed, as the later checks compare against
  // this one moment and not against each other.
  const before = {
    waiting: await readNumber(button(page, alert, { exact: false })),
    total: await readNumber(total),
    remaining: await readNumber(remaining),
    earned: await readNumber(earned),
  }

  await button(page, alert, { exact: false }).click()
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
  await expect(page.getByText(persian('انجام شده', { exact: true }))).toBeVisible()
  await returnToDashboard(page)
  await expect(button(page, `${toPersianDigits(before.waiting - 1)} ${alert}`, { exact: false })).toBeVisible()
  // The total may arrive later than the alert, and `readNumber` does not wait, so the reading is
  // repeated until it has risen.
  await expect.poll(() => readNumber(total)).toBeGreaterThan(before.total)

  // The next customer cancels: one visit less is ahead, and nobody else stands first.
  const next = upcoming(page).getByRole('listitem').first()
  // `next` means whichever card is first at the time of use. Its present text is kept so that the
  // check after the cancellation can tell that another card has taken the place.
  const nextTexts = await next.innerText()
  await next.getByRole('button').first().click()
  await button(page, 'لغو نوبت').click()
  await button(page, 'تأیید').click()
  await expect(page.getByText(persian('لغو شده', { exact: true }))).toBeVisible()
  await returnToDashboard(page)
  // `useInnerText` compares like with like, since the kept text came from `innerText()` and the
  // matcher would otherwise read `textContent`. This wait also shows that the list is fresh before
  // the two single readings below.
  await expect(next).not.toHaveText(nextTexts, { useInnerText: true })
  // Exactly one less after two outcomes: the visit that was completed above no longer counted as
  // remaining, the cancelled one did.
  expect(await readNumber(remaining)).toBe(before.remaining - 1)
  // Today's income includes visits that are still ahead, so a cancellation lowers it.
  expect(await readNumber(earned)).toBeLessThan(before.earned)
})

/** The phone's back leads from a visit to the book. */
async function returnToDashboard(page: Page) {
  await page.goBack()
  await openTab(page, 'داشبورد')
}

test('the strip of visits begins with today’s, also when today is slow to come', async ({ page, salon, signIn }) => {
  const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن مهتاب' })
  const add = (path: string, body: object) => salon.call<{ id: string }>(owner, 'POST', `/business/${id}/${path}`, body)
  const service = await add('services', { name: 'کوتاهی مو', duration: 45, price: 4_000_000 })
  const customer = await add('customers', { name: 'شهلا کامرانی', phone: '09121110022', gender: 'female' })
  // Counted from 10:00, these give today at 12:00, tomorrow at 10:00 and tomorrow at 12:00: one
  // visit for the day that is held back and two that can arrive before it.
  for (const hours of [2, 24, 26]) {
    const scheduledDate = new Date(Date.parse(SUNDAY_AT_TEN) + hours * 3_600_000).toISOString()
    await add('appointments', { customerId: customer.id, serviceIds: [service.id], scheduledDate })
  }
  // Matches the first page of visits whose range ends on 10 May, which is today here. Other ranges
  // are answered at once, and `answerToday` lets this one through.
  const answerToday = await holdBack(page, /\/appointments\?page=1&.*&to=2026-05-10T/)
  await signIn(owner, { businessId: id })
  await page.goto('/dashboard')
  // While today is awaited, its placeholder must be in view, so that the later days do not take
  // the start of the strip.
  await expect(upcoming(page).locator('[data-slot=skeleton]').first()).toBeInViewport()
  answerToday()
  await expect(upcoming(page).getByRole('listitem')).toHaveCount(3)
  // A ratio of 1 asks for the whole button to be in view; a strip that had scrolled part of the
  // way would fail.
  await expect(upcoming(page).getByRole('button', { name: persian('امروز') })).toBeInViewport({ ratio: 1 })
})

test('the call button calls the next customer and leaves her visit closed', async ({ page, signIn }) => {
  await signIn(specialist)
  await page.goto('/dashboard')
  const call = upcoming(page)
    .getByRole('button', { name: persian('تماس با مشتری') })
    .first()
  // The button sits on a card that itself opens the visit, so touch and keyboard are both tried:
  // neither may reach the card as well.
  for (const press of [() => call.tap(), () => call.press('Enter')]) {
    // The wait begins before the press, or a request sent at once would be missed. The pattern
    // wants 09 and nine more digits, eleven in all.
    const dialled = page.waitForRequest(/^tel:09\d{9}$/)
    await press()
    await dialled
    await expect(page).toHaveURL(/\/dashboard$/)
  }
  // The first button is the card itself, and the same key on it does open the visit.
  await upcoming(page).getByRole('button').first().press('Enter')
  await expect(page).toHaveURL(/\/appointments\/.+/)
})

test('a customer whose time has come leaves the next five by herself', async ({ page, signIn }) => {
  await signIn(specialist)
  await page.goto('/dashboard')
  const cards = upcoming(page).getByRole('listitem')
  const remaining = button(page, 'نوبت‌های مانده امروز', { exact: false })
  await expect(cards.first()).toContainText('امروز · ساعت ۱۰:۴۵')
  const before = await readNumber(remaining)
  // '47:00' is 47 minutes, so 10:00 becomes 10:47, two minutes after the first visit's time.
  // Nothing is reloaded: the page has to notice by its own clock.
  await page.clock.fastForward('47:00')
  await expect(cards.first()).toContainText('امروز · ساعت ۱۲:۱۵')
  // Still five, because the next visit in line moves up into the free place.
  await expect(cards).toHaveCount(5)
  expect(await readNumber(remaining)).toBe(before - 1)
})

test('the income of a dashboard that was left open goes on from now, and stays while it is read', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const total = page.getByText(persian('در بازه انتخاب‌شده'))
  await expect(total).toBeVisible()
  // Held back after the first total has come, and never released, so the refresh stays unanswered
  // to the end of the test.
  await holdBack(page, /reports\/income\?/)
  const asks = page.waitForRequest(/reports\/income\?.*to=2026-05-10T14/)
  // Setting the time fires no timers, so it is the visibility event below that makes the page ask
  // again. The pattern above wants hour 14 in UTC, which proves that the range ends at the new now
  // and not at the time of opening.
  await page.clock.setSystemTime('2026-05-10T14:30:00.000Z')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await asks
  // The old total has to stay while the new answer is outstanding.
  await expect(total).toBeVisible()
})

test('only who has read the settings is told that the booking address is missing', async ({ page, salon, signIn }) => {
  const address = button(page, 'آدرس عمومی وب‌سایت', { exact: false })
  const openDashboard = async () => {
    await page.goto('/dashboard')
    // The SMS credit is the sign that the cards have loaded; without this wait, counting no
    // address button would prove nothing.
    await expect(button(page, 'اعتبار پیامک', { exact: false })).toContainText('۲۴۰')
  }
  // From here the address is truly missing. The three rounds differ in what the member can know of
  // it: no right to read, a right but a failing answer, and at last a proper answer.
  await salon.call(owner, 'PATCH', '/business/toranj/booking/slug', { slug: null })
  await signIn(receptionist)
  await openDashboard()
  await expect(address).toHaveCount(0)

  await salon.allow(receptionist, ['sms.view', 'business.settings.read'])
  await salon.fail({ path: '/v1/business/:businessId/booking', times: 99, refuse: { status: 500 } })
  await openDashboard()
  await expect(address).toHaveCount(0)

  await salon.heal()
  await openDashboard()
  await expect(address).toBeVisible()
})

test('what cannot be read costs its own card, which can be asked for again', async ({ page, salon, signIn }) => {
  // 99 is more failures than the page will use up, so automatic retries fail too until `heal`.
  await salon.fail({ path: INCOME, times: 99, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto('/dashboard')
  await expect(today(page).getByText(persian('تومان'))).toBeVisible()
  await expect(upcoming(page).getByRole('listitem')).toHaveCount(5)
  await expect(page.getByText(persian('نمودار بارگذاری نشد'))).toBeVisible()
  await expect(page.getByText(persian('مجموع'))).toHaveCount(0)
  await salon.heal()
  await button(page, 'تلاش مجدد', { exact: false }).click()
  await expect(page.getByText(persian('در بازه انتخاب‌شده'))).toBeVisible()
  await expect(page.getByRole('application')).toBeVisible()

  // Without today's visits the figures are unknown, not 0.
  await salon.fail({ path: VISITS, times: 99, refuse: { status: 500 } })
  await page.reload()
  // One dash for each of the three figures. A 0 would claim that the day is empty.
  await expect(today(page).getByText('—')).toHaveCount(3)
  await expect(page.getByText(persian('در بازه انتخاب‌شده'))).toBeVisible()
  await salon.heal()
  // One press in the strip of visits brings back today's figures as well.
  await upcoming(page)
    .getByRole('button', { name: persian('تلاش مجدد') })
    .click()
  await expect(today(page).getByText(persian('تومان'))).toBeVisible()
})

test('a member who sees no customers is not told that there are none', async ({ page, salon, signIn }) => {
  // The rights leave out customers, so an empty customer step would be a guess from data she
  // cannot read.
  await salon.allow(specialist, ['appointment.read', 'service.read'])
  await signIn(specialist)
  await page.goto('/dashboard')
  await expect(button(page, 'نوبت نیازمند تعیین وضعیت', { exact: false })).toBeVisible({ timeout: 30_000 })
  await expect(heading(page, 'راه‌اندازی کسب‌وکار')).toHaveCount(0)
})

test('slow figures hold up neither the other cards nor let the chart go first', async ({ page, signIn }) => {
  const answerToday = await holdBack(page, /\/appointments\?page=1&.*&to=2026-05-10T/)
  const chartCode: string[] = []
  // Listens before the page opens, so that no request for the chart's code escapes the list.
  page.on('request', (request) => {
    if (request.url().includes('/echarts')) chartCode.push(request.url())
  })
  await signIn(owner)
  await page.goto('/dashboard')
  await expect(page.getByText(persian('در بازه انتخاب‌شده'))).toBeVisible()
  await expect(button(page, 'اعتبار پیامک', { exact: false })).toBeVisible()
  await expect(today(page).getByText(persian('تومان'))).toBeHidden()
  // This looks once and does not wait, so it stands after the checks that prove the other cards
  // have loaded.
  expect(chartCode).toEqual([])

  answerToday()
  await expect(today(page).getByText(persian('تومان'))).toBeVisible()
  await expect(page.getByRole('application')).toBeVisible()
  // The code is fetched once, and not before today's figures were let through.
  expect(chartCode).toHaveLength(1)
})

test('from a new number to the first booking and a dashboard that tells of it', async ({ page, salon }) => {
  await page.goto('/')
  await field(page, 'شماره موبایل').fill(unregisteredPhone)
  await button(page, 'ادامه').click()
  await expect(heading(page, 'کد تایید')).toBeVisible()
  // Typed at the keyboard and not into a field, so the code input must have taken the focus by
  // itself.
  await page.keyboard.type(await salon.lastCode(unregisteredPhone))
  await field(page, 'نام و نام خانوادگی').fill('ندا کاظمی')
  await field(page, 'رمز عبور').fill('Mahoor-1405')
  await button(page, 'ادامه').click()
  await field(page, 'نام کسب‌وکار').fill('سالن ماهور')
  await button(page, 'ایجاد کسب‌وکار').click()
  await expect(heading(page, 'ندا کاظمی، خوش آمدید')).toBeVisible()
  await expect(page.getByText('۰ از ۳')).toBeVisible()

  await button(page, 'تعریف اولین خدمت', { exact: false }).click()
  await page.getByRole('combobox', { name: persian('خدمت') }).click()
  await button(sheet(page), 'کوتاهی مو').click()
  await field(page, 'قیمت').fill('450000')
  await button(page, 'ایجاد خدمت').click()
  await expect(page.getByRole('link', { name: persian('ویرایش کوتاهی مو') })).toBeVisible()
  await page.goBack()
  await expect(page.getByText('۱ از ۳')).toBeVisible()

  // The customer step is passed over on purpose: the booking form can create the customer on the
  // way.
  await button(page, 'ثبت اولین نوبت', { exact: false }).click()
  await button(page, 'انتخاب مشتری', { exact: false }).click()
  await button(page, 'افزودن مشتری جدید').click()
  const form = sheet(page, 'مشتری جدید')
  await form.getByLabel(persian('نام و نام خانوادگی')).fill('شهلا کامرانی')
  await form.getByLabel(persian('شماره تماس')).fill('09121110022')
  await button(page, 'افزودن').click()
  await expect(form).toBeHidden()
  await button(page, 'انتخاب خدمت').click()
  await sheet(page)
    .getByRole('button', { name: persian('کوتاهی مو') })
    .click()
  await button(page, 'تایید').click()
  await button(page, 'اولین نوبت خالی').click()
  await expect(page.getByRole('radio', { checked: true })).toBeInViewport()
  await button(page, 'ثبت نوبت').click()
  await expect(page).toHaveURL(/\/appointments$/)

  await page
    .getByRole('navigation')
    .getByRole('button', { name: persian('داشبورد') })
    .click()
  await expect(upcoming(page).getByRole('button', { name: persian('شهلا کامرانی') })).toContainText('امروز')
  // The price of 450000 counts as today's income although the visit is still to come.
  await expect(today(page).getByText('۴۵۰٬۰۰۰')).toBeVisible()
  await expect(heading(page, 'راه‌اندازی کسب‌وکار')).toHaveCount(0)
})

test('waiting bookings that she may not see leave nothing to try again', async ({ page, salon, signIn }) => {
  // A 403 is a settled answer that a second try would not change, unlike the 500 in the tests
  // above, so no retry may be offered.
  await salon.fail({ path: `${VISITS}/approvals/pending`, times: 99, refuse: { status: 403 } })
  await signIn(owner)
  await page.goto('/dashboard')
  await expect(button(page, 'نوبت نیازمند تعیین وضعیت', { exact: false })).toBeVisible()
  await expect(button(page, 'تلاش', { exact: false })).toHaveCount(0)
})

test('at a desk the page does not move aside while the salon opens', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1280, height: 800 })
  // The pattern ends after `business`, so it holds the list of salons and not the paths below it.
  const release = await holdBack(page, /\/v1\/business$/)
  await signIn(owner)
  await page.goto('/dashboard')
  const title = page.getByRole('heading', { level: 1 })
  await expect(title).toBeVisible()
  const atFirst = await title.boundingBox()
  release()
  await expect(upcoming(page)).toBeVisible()
  // Just the horizontal place is compared; the title may move down, but not sideways.
  expect((await title.boundingBox())?.x).toBe(atFirst?.x)
})
