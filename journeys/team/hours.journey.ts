/*
 * Drives the pages for working hours and blocked times as the owner, a receptionist or one of two
 * specialists. Each test signs in and works through the forms, often with the helpers at the top,
 * then checks the page, the free times of a booking, or what the service has stored and how often
 * it was called. The salon fixture prepares the ground: it calls the service directly, makes
 * chosen requests fail until it is healed, and sets rights. Failures, held requests and waits for
 * an answer are set up before the step that meets them, as they would otherwise come too late.
 */
import type { Page } from '@playwright/test'
import { DAY_MS, timeOfDay } from '../../demo/clock'
import { toPersianDigits } from '../../src/shared/digits'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { WorkingHoursRow } from '../../src/shared/lib/api/openapi/records/scheduling'
import { dragFinger } from '../kit/kit-page'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  persian,
  picker,
  SALON,
  type Salon,
  sheet,
  test,
  toasts,
  toggle,
} from '../support/journey'
import { openFromMenu } from '../support/menu'
import { listen } from '../support/reader'
import { tapInTurn } from '../support/thumb'

const { owner, receptionist, specialist, secondSpecialist } = accounts
/**
 * These templates serve both as the path that salon.fail looks for and, after the method, as the
 * key in salon.calls, so the parameter names are part of the spelling.
 */
const OWN_WEEK = '/v1/business/:businessId/personnel/:id/working-hours'
const BLOCKS = '/v1/business/:businessId/blocked-times'
const MY_SCHEDULE = '/settings/my-schedule'
const FOLLOWING = 'در حال پیروی از ساعات کاری کسب‌وکار'
/** Two Tuesdays beyond the last visit in the book. */
const TUESDAYS = ['2026-06-02', '2026-06-09'] as const

/**
 * The first match is taken because the same words may stand in several elements, and Playwright
 * refuses to judge a locator that finds more than one. A count on it is therefore 0 or 1.
 */
const text = (page: Page, words: string) => page.getByText(persian(words)).first()
/**
 * The name is matched in part, since a row says more than its title, such as its date or its
 * repetition.
 */
const block = (page: Page, title: string) => button(page, title, { exact: false })
/**
 * Disabled times are left out, so a count of zero means that the time can't be chosen, whether or
 * not it is drawn. The time is given in Persian digits.
 */
const freeTime = (page: Page, time: string) => page.getByRole('radio', { name: new RegExp(time), disabled: false })

async function confirmSheet(page: Page) {
  await button(sheet(page), 'تایید').click()
  // Waits until the sheet is gone; the next picker opens a sheet of its own, and the locator must
  // not find the old one.
  await expect(sheet(page)).toHaveCount(0)
}

/**
 * Turns the wheel from its first row, one key press for each hour: 8 is Home and eight times
 * ArrowDown, which must end on ۰۸. The minutes are not touched, so the picker has to stand on a
 * full hour already, or the last check fails.
 */
async function setHour(page: Page, label: string, hour: number) {
  await picker(page, label).click()
  const wheel = sheet(page).getByRole('listbox', { name: 'ساعت' })
  const digits = toPersianDigits(String(hour).padStart(2, '0'))
  await wheel.press('Home')
  for (let step = 0; step < hour; step += 1) await wheel.press('ArrowDown')
  await expect(wheel.getByRole('option', { selected: true })).toHaveText(digits)
  // The difference is zero as long as nothing in the sheet is wider than the sheet itself.
  expect(await sheet(page).evaluate((panel) => panel.scrollWidth - panel.clientWidth)).toBe(0)
  await confirmSheet(page)
  await expect(picker(page, label)).toHaveText(`${digits}:۰۰`)
}

/**
 * Here the choice itself closes the sheet, so there is no confirming as in setHour.
 */
async function choose(page: Page, label: string, option: string) {
  await picker(page, label).click()
  await button(sheet(page), option, { exact: false }).click()
  await expect(sheet(page)).toHaveCount(0)
}

/**
 * Fills in the form but does not send it, so that a caller can still set type, repetition and
 * hours, or arrange a failure, before pressing the button. The day is the 22nd of the month that
 * the sheet opens on; in Ordibehesht 1405 that is a Tuesday.
 */
async function fillBlock(page: Page, title: string) {
  await page.getByRole('link', { name: persian('ایجاد زمان بسته') }).click()
  await field(page, 'عنوان').fill(title)
  await picker(page, 'تاریخ').click()
  await sheet(page).locator('[data-day]', { hasText: '۲۲' }).click()
  await confirmSheet(page)
}

/** A booking of something that only the specialist does. */
async function prepareBooking(page: Page, salon: Salon) {
  await page.setViewportSize({ width: 1280, height: 800 })
  // Booking is opened 60 days ahead, as both dates in TUESDAYS have to be within reach.
  await salon.call(owner, 'PATCH', `${SALON}/booking`, { maxAdvance: 60 * DAY_MS })
  const [customer] = await salon.call<Customer[]>(owner, 'GET', `${SALON}/customers`)
  // Returns a way to open the page instead of opening it: the caller has to sign in first, and may
  // go to several dates with the same customer.
  return (date: string) =>
    page.goto(`/appointments/create?customer=${customer?.id}&prefillServiceId=toranj-keratin&date=${date}`)
}

test('a weekday that is closed has no times, and has them back when it opens', async ({ page, salon, signIn }) => {
  const openBooking = await prepareBooking(page, salon)
  await signIn(owner)
  await openBooking(TUESDAYS[0])
  await expect(freeTime(page, '۱۰:۰۰')).toBeVisible()

  // Flips whatever is stored, so the first call closes Tuesday and the second opens it again. It
  // starts from the booking page and goes back there, where the free times are then checked.
  async function switchTuesday() {
    await openFromMenu(page, 'ساعات کاری کسب‌وکار')
    await expect(button(page, 'ذخیره ساعات کاری')).toBeDisabled()
    await toggle(page, 'سه‌شنبه').click()
    // The wait begins before the press; a quick answer would otherwise be over before anybody
    // listened.
    const saved = page.waitForResponse((answer) => answer.request().method() === 'PUT')
    await button(page, 'ذخیره ساعات کاری').press('Enter')
    await saved
    await expect(text(page, 'ساعات کاری کسب‌وکار ذخیره شد.')).toBeVisible()
    await page.goBack()
  }
  await switchTuesday()
  await expect(text(page, 'در این روز زمانی برای نوبت در دسترس نیست.')).toBeVisible()
  await switchTuesday()
  await expect(freeTime(page, '۱۰:۰۰')).toBeVisible()
  // One PUT for closing and one for opening: a press that saved twice would show here.
  expect((await salon.calls())['PUT /v1/business/:businessId/working-hours']).toBe(2)
})

test('a new salon stores the hours that it is shown with one press', async ({ page, salon, signIn }) => {
  const { id: businessId } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  // Asks the service itself, so it tells what is stored and not what the form shows.
  const readWeek = () => salon.call<WorkingHoursRow[]>(owner, 'GET', `/business/${businessId}/working-hours`)
  await signIn(owner, { businessId })
  await page.goto('/settings/working-hours')
  const save = button(page, 'ذخیره ساعات کاری')
  // Nothing has been edited, yet saving is possible: the week on the screen is a proposal, and the
  // service still holds no rows, as the next check shows.
  await expect(save).toBeEnabled()
  expect(await readWeek()).toEqual([])
  await save.click()
  await expect(text(page, 'ساعات کاری کسب‌وکار ذخیره شد.')).toBeVisible()
  await expect(save).toBeDisabled()
  expect((await readWeek()).filter(({ isOpen }) => isOpen)).toHaveLength(7)
})

test('an edit outlives a returning connection and a refusal, and the book follows it', async ({
  page,
  salon,
  signIn,
}) => {
  const { id: businessId } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  await page.setViewportSize({ width: 360, height: 740 })
  await signIn(owner, { businessId })
  await page.goto('/settings/working-hours')
  await toggle(page, 'سه‌شنبه').click()
  // An end at eight is one that saving will refuse. Together with the closed Tuesday it is the
  // edit that must survive the second reading of the hours.
  await setHour(page, 'دوشنبه، تا ساعت', 8)
  // The page is as wide as the screen of 360, so nothing sticks out sideways.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(360)

  await page.context().setOffline(true)
  // Playwright reads this as minutes and seconds: eleven minutes pass while the line is down.
  await page.clock.fastForward('11:00')
  // Listens before the line returns, since the new reading may start at once.
  const readAgain = page.waitForResponse(/working-hours/)
  await page.context().setOffline(false)
  await readAgain
  await button(page, 'ذخیره ساعات کاری').click()
  await expect(toasts(page).filter({ hasText: persian('ساعت پایان کار باید پس از ساعت شروع باشد.') })).toHaveCount(1)
  // Still off after both the new reading and the refusal; neither put the stored week back into
  // the form.
  await expect(toggle(page, 'سه‌شنبه')).not.toBeChecked()

  await setHour(page, 'دوشنبه، تا ساعت', 16)
  await button(page, 'ذخیره ساعات کاری').click()
  await expect(text(page, 'ساعات کاری کسب‌وکار ذخیره شد.')).toBeVisible()
  await openFromMenu(page, 'نوبت‌ها')
  // The 22nd of Ordibehesht is a Tuesday, so the book shows as closed the day that was switched
  // off above.
  await expect(button(page, 'سه‌شنبه، ۲۲ اردیبهشت تعطیل', { exact: false })).toBeVisible()
})

test("a specialist narrows the business's week for herself, and can't widen it", async ({ page, salon, signIn }) => {
  const openBooking = await prepareBooking(page, salon)
  await signIn(specialist)
  await openBooking(TUESDAYS[0])
  await expect(freeTime(page, '۱۰:۰۰')).toBeVisible()
  await openFromMenu(page, 'برنامه من')
  await expect(text(page, FOLLOWING)).toBeVisible()
  await toggle(page, 'تنظیم ساعات شخصی').click()

  await setHour(page, 'سه‌شنبه، از ساعت', 8)
  await button(page, 'ذخیره ساعات اختصاصی').click()
  await expect(toasts(page)).toHaveText([persian('ساعات کاری پرسنل باید در بازه ساعات کاری کسب‌وکار باشد: سه‌شنبه')])
  // A missing key means that no PUT arrived: the page itself refused the eight o'clock start.
  expect((await salon.calls())[`PUT ${OWN_WEEK}`]).toBeUndefined()

  await setHour(page, 'سه‌شنبه، از ساعت', 12)
  await button(page, 'ذخیره ساعات اختصاصی').click()
  await expect(text(page, 'ساعات اختصاصی ذخیره شد.')).toBeVisible()
  await page.goBack()
  await expect(freeTime(page, '۱۲:۰۰')).toBeVisible()
  // Checked after twelve o'clock has appeared. On a list that is still loading, a count of zero
  // would pass at once and prove nothing.
  await expect(freeTime(page, '۱۰:۰۰')).toHaveCount(0)
})

test('a week that was not read is not replaced, and one that was stored is saved', async ({ page, salon, signIn }) => {
  // Nine refusals and not one, so that a page which asks again by itself is refused again. The
  // heal below ends them.
  await salon.fail({ method: 'GET', path: OWN_WEEK, times: 9, refuse: { status: 500 } })
  await signIn(secondSpecialist)
  await page.goto(MY_SCHEDULE)
  await expect(text(page, 'ساعات کاری بارگذاری نشد.')).toBeVisible()
  await expect(block(page, 'کلاس آموزشی')).toBeVisible()
  // Without the stored week there is nothing to save from; a save button here could replace hours
  // that nobody has seen.
  await expect(button(page, 'ذخیره ساعات اختصاصی')).toHaveCount(0)
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(picker(page, 'دوشنبه، از ساعت')).toHaveText('۱۰:۰۰')

  // What is read once the week is stored fails.
  await page.route(/personnel\/.*working-hours/, async (route) => {
    // The order matters. The PUT is first carried out, then reading is made to fail, and the page
    // gets its answer last. Were the answer handed over sooner, the page could read the week
    // before the failure was in place.
    const answer = await route.fetch()
    if (route.request().method() === 'PUT')
      await salon.fail({ method: 'GET', path: OWN_WEEK, times: 9, refuse: { status: 500 } })
    await route.fulfill({ response: answer })
  })
  await toggle(page, 'دوشنبه').click()
  await button(page, 'ذخیره ساعات اختصاصی').click()
  // A list of one text also demands exactly one toast, so the failed reading must not add a
  // message of its own.
  await expect(toasts(page)).toHaveText([persian('ساعات اختصاصی ذخیره شد.')])
  await expect(toggle(page, 'دوشنبه')).not.toBeChecked()
  await expect(picker(page, 'دوشنبه، از ساعت')).toHaveText('۱۰:۰۰')
  await expect(button(page, 'ذخیره ساعات اختصاصی')).toBeDisabled()
  await salon.heal()
  const week = await salon.call<WorkingHoursRow[]>(owner, 'GET', `${SALON}/personnel/member-parisa/working-hours`)
  // The edit touched Monday alone. The break at 14 has to be there in all seven rows, the closed
  // Monday's too.
  expect(week.map(({ breakStartTime }) => breakStartTime)).toEqual(Array(7).fill(timeOfDay(14)))
})

test("who may not read the salon's hours changes her own, and enters her time off", async ({ page, salon, signIn }) => {
  // Both rights concern her own schedule; none for reading the business's hours is among them.
  await salon.allow(secondSpecialist, ['personnel.working_hours.self_manage', 'personnel.blocked_time.self_manage'])
  await signIn(secondSpecialist)
  await page.goto(MY_SCHEDULE)
  await toggle(page, 'دوشنبه').click()
  await button(page, 'ذخیره ساعات اختصاصی').click()
  await expect(text(page, 'ساعات اختصاصی ذخیره شد.')).toBeVisible()
  await fillBlock(page, 'عروسی خواهرم')
  await button(page, 'ایجاد').click()
  await expect(block(page, 'عروسی خواهرم')).toBeVisible()
})

test("hours that are being changed stay when the line comes back and the salon's hours with it", async ({
  page,
  context,
  signIn,
}) => {
  const ownWeek = page.waitForResponse(/personnel\/.*\/working-hours/)
  const businessWeek = /business\/[^/]*\/working-hours/
  await page.route(
    businessWeek,
    async (route) => {
      // Holds the business's hours back until her own week has arrived, then cuts the line and
      // drops the request. She thus edits with her own hours at hand and the business's still
      // missing.
      await ownWeek
      await context.setOffline(true)
      await route.abort()
    },
    { times: 1 },
  )
  await signIn(secondSpecialist)
  await page.goto(MY_SCHEDULE)
  await toggle(page, 'دوشنبه').click()
  // The held route served one request, so this one goes through. The wait is set before the line
  // returns.
  const back = page.waitForResponse(businessWeek)
  await context.setOffline(false)
  // A response is reported when its headers arrive; finished waits for the body as well, so the
  // checks below do not run ahead of the answer.
  await (await back).finished()
  await expect(button(page, 'ذخیره ساعات اختصاصی')).toBeEnabled()
  await expect(toggle(page, 'دوشنبه')).not.toBeChecked()
})

test("a colleague's time off is planned though her hours can't be read", async ({ page, salon, signIn }) => {
  await salon.fail({ method: 'GET', path: OWN_WEEK, times: 99, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto('/personnel/member-parisa/schedule')
  await expect(text(page, 'ساعات کاری بارگذاری نشد.')).toBeVisible()
  // The hours can't be saved while they are unread, but the blocked time below does not depend on
  // them.
  await expect(button(page, 'ذخیره ساعات کاری')).toHaveCount(0)
  await fillBlock(page, 'عروسی خواهرم')
  await button(page, 'ایجاد').click()
  await expect(block(page, 'عروسی خواهرم')).toBeVisible()
})

test("a new salon's owner saves her own hours before the business has any", async ({ page, salon, signIn }) => {
  const { id: businessId } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  await signIn(owner, { businessId })
  await page.goto(MY_SCHEDULE)
  // A new business has no stored hours, so the nine o'clock that Friday shows is a proposal.
  await expect(page.getByRole('row', { name: 'جمعه' })).toContainText('۰۹:۰۰')
  await toggle(page, 'تنظیم ساعات شخصی').click()
  await toggle(page, 'جمعه').click()
  await button(page, 'ذخیره ساعات اختصاصی').click()
  await expect(text(page, 'ساعات اختصاصی ذخیره شد.')).toBeVisible()
})

test('a specialist closes an hour of every Tuesday, and frees it with a swipe', async ({ page, salon, signIn }) => {
  const openBooking = await prepareBooking(page, salon)
  await signIn(specialist)
  await page.goto(MY_SCHEDULE)
  await fillBlock(page, 'باشگاه')
  await choose(page, 'نوع', 'بازه ساعتی')
  await choose(page, 'تکرار', 'هفتگی')
  await setHour(page, 'از ساعت', 13)
  await setHour(page, 'تا ساعت', 14)
  // The second click must not create a second block: one deletion below has to leave none.
  await button(page, 'ایجاد').dblclick()
  await expect(block(page, 'باشگاه')).toContainText(persian('هر سه‌شنبه'))

  // The two dates lie three and four weeks after the day in the form, so they show that the block
  // repeats. It runs from 13 to 14 and its end is open: 14:00 can be booked, 13:00 can't.
  for (const date of TUESDAYS) {
    await openBooking(date)
    await expect(freeTime(page, '۱۴:۰۰')).toBeVisible()
    await expect(freeTime(page, '۱۳:۰۰')).toHaveCount(0)
  }

  await openFromMenu(page, 'برنامه من')
  await block(page, 'باشگاه').evaluate((row) => row.scrollIntoView({ block: 'center' }))
  // The swipe to the left does not delete yet; it brings up a sheet whose button does.
  await dragFinger(page, block(page, 'باشگاه'), { stops: [{ x: -200 }] })
  await tapInTurn(button(sheet(page), 'حذف'))
  await expect(text(page, 'زمان بسته حذف شد')).toBeVisible()
  await expect(sheet(page)).toHaveCount(0)
  await expect(block(page, 'باشگاه')).toHaveCount(0)
  // Back leads to the booking page of the second Tuesday, where the hour is on offer again.
  await page.goBack()
  await expect(freeTime(page, '۱۳:۰۰')).toBeVisible()
})

test('a blocked time is removed by ear, without a swipe', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/personnel/member-shiva/schedule')
  const rows = page.locator('[data-slot=swipeable-row]')
  // Three rows before and two after: exactly one has gone.
  await expect(rows).toHaveCount(3)
  await (await listen(page)).press('حذف')
  await button(sheet(page), 'حذف').click()
  await expect(text(page, 'زمان بسته حذف شد')).toBeVisible()
  await expect(rows).toHaveCount(2)
})

test('a block needs a title and a date, and is listed once though its answer was lost', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(specialist)
  await page.goto(MY_SCHEDULE)
  await page.getByRole('link', { name: persian('ایجاد زمان بسته') }).click()
  await button(page, 'ایجاد').click()
  // The list fixes number and order: both messages appear after one press, the title's first.
  await expect(page.getByRole('main').getByRole('alert')).toHaveText(['عنوان را وارد کنید', 'تاریخ را انتخاب کنید'])
  await button(page, 'انصراف').click()

  await fillBlock(page, 'عروسی خواهرم')
  // The block is stored and the connection then breaks off, so the page can't tell from the answer
  // whether it was saved.
  await salon.fail({ method: 'POST', path: BLOCKS, hangUp: 'after' })
  await button(page, 'ایجاد').click()
  await expect(toasts(page)).toHaveText([persian('زمان بسته ثبت شد')])
  await expect(block(page, 'عروسی خواهرم')).toContainText('۲۲ اردیبهشت ۱۴۰۵، تمام روز')
  // One POST in all: the page reported success without sending the block again.
  expect((await salon.calls())[`POST ${BLOCKS}`]).toBe(1)
})

test('the way to a blocked time asks before it drops unsaved hours', async ({ page, signIn }) => {
  await signIn(secondSpecialist)
  await page.goto(MY_SCHEDULE)
  await toggle(page, 'دوشنبه').click()
  const add = page.getByRole('link', { name: persian('ایجاد زمان بسته') })
  await add.click()
  await button(sheet(page), 'ادامه ویرایش').click()
  // Staying must keep the edit, and the question has to come up again at the next attempt to
  // leave.
  await expect(toggle(page, 'دوشنبه')).not.toBeChecked()
  await add.click()
  await button(sheet(page), 'خروج بدون ذخیره').click()
  await expect(field(page, 'عنوان')).toBeVisible()
})

test("the owner lengthens the salon's day and a member's, and changes her leave", async ({ page, salon, signIn }) => {
  // The row is found by this description below. Once the description is cleared, the row goes by
  // مرخصی.
  await salon.call(owner, 'PATCH', `${SALON}/blocked-times/block-leave`, { description: 'سفر شمال' })
  await signIn(owner)
  await page.goto('/personnel/member-shiva/schedule')
  await button(page, 'برنامه پایه کسب‌وکار است.', { exact: false }).click()
  // The salon's day is lengthened first, because a member's hours have to lie within it: with the
  // salon open until 22, her 21 fits.
  await setHour(page, 'دوشنبه، تا ساعت', 22)
  await button(page, 'ذخیره ساعات کاری').click()
  await expect(text(page, 'ساعات کاری کسب‌وکار ذخیره شد.')).toBeVisible()
  await page.goBack()
  await toggle(page, 'تنظیم ساعات اختصاصی').click()
  await setHour(page, 'دوشنبه، تا ساعت', 21)
  await button(page, 'ذخیره ساعات کاری').click()
  await expect(text(page, 'ذخیره ساعات کاری پرسنل با موفقیت انجام شد')).toBeVisible()

  await block(page, 'سفر شمال').click()
  await expect(text(page, `جزئیات زمان بسته ${specialist.name}`)).toBeVisible()
  await expect(picker(page, 'تکرار')).toBeDisabled()
  await field(page, 'توضیحات').clear()
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL('/personnel/member-shiva/schedule')
  // After a reload the values come from what was stored and not from the forms just left.
  await page.reload()
  await expect(picker(page, 'دوشنبه، تا ساعت')).toHaveText('۲۱:۰۰')
  await expect(block(page, 'مرخصی')).toContainText(specialist.name)
  await expect(block(page, 'مرخصی')).not.toContainText('سفر شمال')
})

test("a manager who is not on the roster has no schedule, and still plans a colleague's", async ({ page, signIn }) => {
  // The question mark in the pattern limits the empty answer to the list with its query; an
  // address such as /personnel/member-shiva is not caught.
  await page.route(/\/personnel\?/, (route) => route.fulfill({ json: { success: true, data: [] } }))
  await signIn(owner)
  await page.goto(MY_SCHEDULE)
  await expect(text(page, 'به‌عنوان پرسنل ثبت نشده است.')).toBeVisible()
  await expect(page.getByRole('link', { name: 'رفتن به پرسنل' })).toBeVisible()

  await page.goto('/personnel/member-shiva/schedule')
  await fillBlock(page, 'دوره آموزشی')
  await expect(text(page, `برای ${specialist.name} نوبت ثبت نمی‌شود.`)).toBeVisible()
  await expect(text(page, 'برای نوبت‌های شماست')).toHaveCount(0)
  // The scope is remembered from the new block's form and must read the same when the stored block
  // is opened.
  const scope = await picker(page, 'محدوده').innerText()
  await button(page, 'ایجاد').click()
  await block(page, 'دوره آموزشی').click()
  await expect(picker(page, 'محدوده')).toHaveText(scope)
  await expect(text(page, `جزئیات زمان بسته ${specialist.name}`)).toBeVisible()
})

test('without the right, hours are only looked at, and a failure is not called "not found"', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(receptionist)
  await page.goto('/personnel/member-parisa/schedule')
  await expect(page.getByRole('row', { name: 'دوشنبه' })).toContainText('۱۹:۰۰')
  await expect(page.getByRole('main').getByRole('switch')).toHaveCount(0)
  await expect(heading(page, 'زمان‌های بسته')).toHaveCount(0)
  await page.goto('/settings/working-hours')
  await expect(text(page, 'مجوز ویرایش ساعات کاری کسب‌وکار را ندارید.')).toBeVisible()
  await expect(toggle(page, 'جمعه')).toBeDisabled()

  // While the service fails, the page has to offer another try. It may say that the block was not
  // found once the service answers again, which the step after the heal checks.
  await salon.fail({ method: 'GET', path: `${BLOCKS}/:id`, times: 9, refuse: { status: 500 } })
  await page.goto('/blocked-times/block-leave/edit')
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(text(page, 'این زمان بسته پیدا نشد')).toBeVisible()
  // A refusal for want of rights is a third case: it gets its own heading, neither "try again" nor
  // "not found".
  await salon.fail({ method: 'GET', path: '/v1/business/:businessId/personnel', times: 9, refuse: { status: 403 } })
  await page.goto('/blocked-times/create')
  await expect(heading(page, 'عدم دسترسی')).toBeVisible()
  await salon.heal()

  await salon.allow(receptionist, ['appointment.read'])
  await page.goto(MY_SCHEDULE)
  await expect(text(page, 'مجوز ویرایش ساعات اختصاصی را ندارید.')).toBeVisible()
  await expect(text(page, FOLLOWING)).toHaveCount(0)
})

test('old addresses land on their pages, and Back does not return to them', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/settings')
  for (const [old, now] of [
    ['/working-hours', '/settings/working-hours'],
    ['/settings/operations', '/settings/working-hours'],
    ['/blocked-times', MY_SCHEDULE],
    ['/blocked-time', MY_SCHEDULE],
  ] as const) {
    await page.goto(old)
    await expect(page).toHaveURL(now)
    // The redirect has to replace the old address in the history. If it stayed there, Back would
    // land on it and be sent forward again, and /settings would not be reached.
    await page.goBack()
    await expect(page).toHaveURL('/settings')
  }
})

// The group exists for the setting below: test.use holds for the group it stands in, so the tests
// above run without a first visit.
test.describe(() => {
  test.use({ firstVisit: true })

  test('at the first visit a tour shows hours, time off and saving', async ({ page, signIn }) => {
    await page.setViewportSize({ width: 1280, height: 800 })
    await signIn(specialist)
    await page.goto(MY_SCHEDULE)
    await button(page, 'متوجه شدم').click()
    // The order is that of the tour, since each press moves it one step on. Saving is the step
    // after these two and is checked without a further press.
    for (const anchor of ['schedule-hours', 'schedule-time-off']) {
      await expect(page.locator(`[data-tour=${anchor}].driver-active-element`)).toBeVisible()
      await button(page, 'بعدی').click()
    }
    await expect(page.locator('[data-tour=schedule-save].driver-active-element')).toBeVisible()
  })
})
