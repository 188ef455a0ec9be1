/*
 * Walks through the salon's book in a browser: bookings that wait for an answer, past visits
 * without an outcome, the days of the week and the history. The tests read what to expect from the
 * salon's own interface through salon.call, act on the page by roles and Persian names, and
 * compare the two. Answers that fail or are held back, a lost connection and a clock moved by hand
 * bring about the states that are hard to meet otherwise. Days begin at midnight in Tehran, which
 * the times here write in UTC.
 */
import type { Locator, Page } from '@playwright/test'
import type { Appointment, AvailableSlot, PendingApproval } from '../../src/shared/lib/api/openapi/records/appointments'
import type { SmsBalance } from '../../src/shared/lib/api/openapi/records/sms'
import { accounts, button, expect, holdBack, persian, SALON, type Salon, sheet, test } from '../support/journey'
import { clickAgain } from '../support/thumb'

const { owner, receptionist } = accounts
/**
 * Tehran is three and a half hours ahead of UTC, so 20:30 on the 9th is the midnight with which
 * the 10th of May begins, the day that SUNDAY names. The other day limits here are made the same
 * way.
 */
const TODAY = '2026-05-09T20:30:00.000Z'
const SUNDAY = 'یکشنبه، ۲۰ اردیبهشت'
const THURSDAY = 'پنج‌شنبه، ۲۴ اردیبهشت'

const day = (page: Page, label: string) => page.getByRole('region', { name: persian(label) })
const waiting = (page: Page) => page.getByRole('list', { name: persian('در انتظار تأیید') }).getByRole('listitem')
const unresolved = (page: Page) =>
  page.getByRole('list', { name: persian('نیازمند تعیین وضعیت') }).getByRole('listitem')

/**
 * Changes digits alone: '0912' becomes '۰۹۱۲', and other characters stay as they are.
 */
const toPersian = (digits: string) => digits.replace(/\d/g, (digit) => '۰۱۲۳۴۵۶۷۸۹'[Number(digit)] ?? digit)

/**
 * Asks for one page of 100 visits; a span that holds more needs a further call with a higher page.
 */
function listVisits(salon: Salon, from: string, to: string, page = 1): Promise<Appointment[]> {
  const question = new URLSearchParams({ from, to, page: String(page), limit: '100' })
  return salon.call(owner, 'GET', `${SALON}/appointments?${question}`)
}

/**
 * Takes the first visit that fits, and throws if there is none or if that one has no customer. The
 * customer is written into the result again so that its type no longer allows for a missing one.
 */
async function findVisit(visits: Appointment[] | Promise<Appointment[]>, isWanted = (_visit: Appointment) => true) {
  const found = (await visits).find(isWanted)
  if (!found?.customer) throw new Error('The salon has no such visit.')
  return { ...found, customer: found.customer }
}

test('an online booking is confirmed in one tap, and what became of the SMS is told', async ({
  page,
  salon,
  signIn,
}) => {
  const readCredit = async () => (await salon.call<SmsBalance>(owner, 'GET', `${SALON}/sms/balance`)).availableCredits
  const approvals = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  // Locators look for their element when they are used, so they can be made before the page is
  // open.
  const [first, second] = approvals.map(({ customerName }) => waiting(page).filter({ hasText: customerName ?? '' }))
  // Read before the first confirmation, as the number to compare with afterwards.
  const credit = await readCredit()
  if (!first || !second) throw new Error('Nobody waits for an answer.')
  await signIn(owner)
  await page.goto('/appointments')
  await expect(waiting(page)).toHaveCount(2)

  await first.getByRole('button', { name: persian('تأیید', { exact: true }) }).click()
  await expect(page.getByText(persian('نوبت تایید شد و پیامک برای مشتری ارسال شد.'))).toBeVisible()
  await expect(first).toBeHidden()
  // One confirmation costs one message, so the balance is lower by exactly one.
  expect(await readCredit()).toBe((credit ?? 0) - 1)

  // Without credit the second booking is still confirmed; what changes is the message, which says
  // that the SMS goes out once there is credit again.
  await salon.set({ smsCredits: { credits: 0 } })
  await second.getByRole('button', { name: persian('تأیید', { exact: true }) }).click()
  await expect(page.getByText(persian('پیامک پس از افزایش اعتبار ارسال خواهد شد.'))).toBeVisible()
  await expect(second).toBeHidden()
})

test('two bookings that are confirmed one after the other are told of in one place', async ({
  page,
  salon,
  signIn,
}) => {
  const approvals = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  await signIn(owner)
  await page.goto('/appointments')
  for (const { customerName } of approvals.slice(0, 2)) {
    const card = waiting(page).filter({ hasText: customerName ?? '' })
    await button(card, 'تأیید').click()
    await expect(card).toBeHidden()
  }
  // The second message has to take the place of the first: two of them side by side would give a
  // count of two.
  await expect(page.getByText(persian('نوبت تایید شد و پیامک برای مشتری ارسال شد.'))).toHaveCount(1)
})

test('a double tap on the last booking that waits leaves the visits below it alone', async ({
  page,
  salon,
  signIn,
}) => {
  // One booking is left waiting, so confirming it empties the list and what stands below moves up
  // to where the thumb is.
  const [, ...others] = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  for (const { id } of others) await salon.call(owner, 'POST', `${SALON}/appointments/approvals/${id}/reject`, {})
  await signIn(owner)
  await page.goto('/appointments')
  await expect(unresolved(page).first()).toBeVisible()
  const count = await unresolved(page).count()
  await waiting(page)
    .getByRole('button', { name: persian('تأیید', { exact: true }) })
    .click()
  await expect(waiting(page)).toHaveCount(0)
  await clickAgain(page)
  // A trial tap waits until the button could be pressed but doesn't press it. The count is
  // compared after that, when the rows take taps again.
  await unresolved(page).first().getByRole('button').last().tap({ trial: true })
  await expect(unresolved(page)).toHaveCount(count)
  // Calls are counted by method and address pattern; undefined means that no visit was changed at
  // all.
  expect((await salon.calls())['PATCH /v1/business/:businessId/appointments/:id']).toBeUndefined()
})

test('an online booking is turned down from the book, and its row says so', async ({ page, salon, signIn }) => {
  const [first] = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  const name = first?.customerName ?? ''
  const card = waiting(page).filter({ hasText: name })
  const panel = sheet(page, 'لغو نوبت')
  await signIn(receptionist)
  await page.goto('/appointments')
  await card.getByRole('button', { name: persian('لغو', { exact: true }) }).click()
  // The blanks around the reason are typed on purpose: the message below has to show it without
  // them.
  await panel.getByRole('textbox').fill(' جا نداریم ')
  await panel.getByRole('button', { name: persian('لغو', { exact: true }) }).click()
  await expect(page.getByText(persian('نوبت رد شد. دلیل: جا نداریم', { exact: true }))).toBeVisible()
  await expect(panel).toBeHidden()
  await expect(card).toBeHidden()
  // A rejected booking leaves the waiting list but keeps its row in the day.
  await expect(day(page, SUNDAY).getByRole('button', { name })).toContainText('رد شده')
})

test('who is asked about a booking that a colleague answers meanwhile is asked no longer, and begins the next one anew', async ({
  page,
  salon,
  signIn,
}) => {
  const [first] = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  const reject = (card: Locator) => card.getByRole('button', { name: persian('لغو', { exact: true }) }).click()
  const reason = sheet(page, 'لغو نوبت').getByRole('textbox')
  await signIn(receptionist)
  await page.goto('/appointments')
  await reject(waiting(page).filter({ hasText: first?.customerName ?? '' }))
  await reason.fill('جا نداریم')
  // The owner answers the same booking while the receptionist's sheet is open with a reason half
  // written.
  await salon.call(owner, 'POST', `${SALON}/appointments/approvals/${first?.id}/confirm`, {})
  // She looks at the app again.
  await page.evaluate(() => window.dispatchEvent(new Event('visibilitychange')))
  // Without a title the locator means a sheet of whatever name, so none may be left open.
  await expect(sheet(page)).toBeHidden()
  await reject(waiting(page).first())
  // The reason written for the first booking must not turn up as the reason for the next.
  await expect(reason).toHaveValue('')
})

test('who may only read the book finds nothing to answer or to book in it', async ({ page, salon, signIn }) => {
  await salon.allow(receptionist, ['appointment.read'])
  await signIn(receptionist)
  await page.goto('/appointments')
  await expect(waiting(page)).toHaveCount(2)
  // Two buttons for two cards leave no room for a confirm and a cancel on each of them.
  await expect(waiting(page).getByRole('button')).toHaveCount(2)
  // The closed Friday, which leads to a new booking for those who may book, must lead nowhere
  // here.
  await page.getByRole('button', { name: persian('جمعه، ۲۵ اردیبهشت تعطیل') }).click()
  await expect(page).toHaveURL('/appointments')
})

test('a free day is booked with one tap, a full one with two', async ({ page, signIn }) => {
  await signIn(receptionist)
  await page.goto('/appointments')
  await page.getByRole('button', { name: persian('جمعه، ۲۵ اردیبهشت تعطیل') }).click()
  // 20:30 UTC on the 14th is midnight in Tehran on the 15th, the Friday that was tapped. Cutting
  // the date out of the UTC text would give the day before.
  await expect(page).toHaveURL(`/appointments/create?date=${encodeURIComponent('2026-05-14T20:30:00.000Z')}`)

  await page.goto('/appointments')
  await day(page, THURSDAY)
    .getByRole('button', { name: persian(THURSDAY) })
    .click()
  // The first tap on a day that has visits stays in the book; the button for a new visit takes the
  // second.
  await expect(page).toHaveURL('/appointments')
  await day(page, THURSDAY)
    .getByRole('button', { name: persian('ثبت نوبت') })
    .click()
  await expect(page).toHaveURL(`/appointments/create?date=${encodeURIComponent('2026-05-13T20:30:00.000Z')}`)
})

test('tomorrow’s visit is moved to today from its row, and stands there once', async ({ page, salon, signIn }) => {
  const tomorrow = '2026-05-10T20:30:00.000Z'
  // A single service of at most an hour is wanted, so that the visit fits easily into a free time
  // of today.
  const visit = await findVisit(
    listVisits(salon, tomorrow, '2026-05-11T20:30:00.000Z'),
    ({ status, services }) => status === 'confirmed' && services?.length === 1 && Number(services[0]?.duration) <= 60,
  )
  // The visit that is to be moved is left out of the question, so that it doesn't stand in its own
  // way.
  const question = new URLSearchParams({ date: '2026-05-10', excludeAppointmentId: visit.id })
  const slots = await salon.call<AvailableSlot[]>(owner, 'GET', `${SALON}/appointments/slots?${question}`)
  const free = slots.find(({ isAvailable }) => isAvailable)?.startTime ?? ''
  // The radio buttons bear the time in Persian digits and Tehran time, so the UTC start is written
  // likewise: 06:30 becomes ۱۰:۰۰.
  const time = new Date(free).toLocaleTimeString('fa-IR', {
    hour: '2-digit',
    minute: '2-digit',
    timeZone: 'Asia/Tehran',
  })
  // Takes the day as a parameter, because the same visit is looked for under Monday before the
  // move and under Sunday after it.
  const row = (label: string) => day(page, label).getByRole('button', { name: visit.customer.name })
  await signIn(receptionist)
  await page.goto('/appointments')
  // The button for more options stands beside the row's own button and not inside it, hence the
  // step up to their parent.
  await row('دوشنبه، ۲۱ اردیبهشت')
    .locator('..')
    .getByRole('button', { name: persian('گزینه‌های بیشتر') })
    .click()
  await button(page, 'ویرایش').click()
  await button(page, 'تغییر زمان').click()

  const dialog = sheet(page, 'تغییر زمان نوبت')
  await dialog.getByRole('combobox').click()
  // The calendar opens over the dialog as a second sheet, so the last one is meant. The match is
  // exact, since ۲۰ could also be part of a longer name.
  await sheet(page).last().getByRole('button', { name: '۲۰', exact: true }).click()
  await button(page, 'تایید').click()
  await dialog.getByRole('radio', { name: time }).check()
  await button(page, 'ذخیره').click()
  await expect(dialog).toBeHidden()
  await page.goBack()
  // A count of one also catches a visit that is drawn twice, once from the old data and once from
  // the new.
  await expect(row(SUNDAY)).toHaveCount(1)
  await expect(row('دوشنبه، ۲۱ اردیبهشت')).toBeHidden()
})

test('a visit is cancelled from its row, with one question', async ({ page, salon, signIn }) => {
  const { customer } = await findVisit(
    listVisits(salon, '2026-05-10T20:30:00.000Z', '2026-05-11T20:30:00.000Z'),
    ({ status }) => status === 'confirmed',
  )
  const row = day(page, 'دوشنبه، ۲۱ اردیبهشت').getByRole('button', { name: customer.name })
  await signIn(receptionist)
  await page.goto('/appointments')
  await row
    .locator('..')
    .getByRole('button', { name: persian('گزینه‌های بیشتر') })
    .click()
  // This button in the menu just opens the question; the visit is cancelled by the confirmation in
  // the next sheet.
  await button(sheet(page), 'لغو').click()
  await sheet(page, 'لغو نوبت')
    .getByRole('button', { name: persian('تأیید') })
    .click()
  await expect(page.getByText(persian('لغو شده', { exact: true }))).toBeVisible()
  await page.goBack()
  await expect(row).toContainText('لغو شده')
})

test('yesterday’s visit gets its outcome, and is found in the history by its customer’s number', async ({
  page,
  salon,
  signIn,
}) => {
  // Covers the four days before today, from the 6th to the 9th of May in Tehran.
  const lastDays = await listVisits(salon, '2026-05-05T20:30:00.000Z', TODAY)
  // A visit that is over but still confirmed is one whose outcome nobody has entered, and those
  // are what the list of unresolved visits should hold.
  const open = lastDays.filter(({ status }) => status === 'confirmed')
  const { customer } = await findVisit(open)
  const card = unresolved(page).filter({ hasText: customer.name })
  await signIn(receptionist)
  await page.goto('/appointments')
  await expect(unresolved(page)).toHaveCount(open.length)
  await card.getByRole('button', { name: persian('انجام شد') }).click()
  await expect(page.getByText(persian('وضعیت نوبت با موفقیت بروزرسانی شد.'))).toBeVisible()
  await expect(card).toBeHidden()
  await button(page, 'سوابق نوبت‌ها').click()
  const search = page.getByRole('searchbox')
  // The number is typed in Persian digits, though the salon may hand it out in Latin ones; the
  // search has to treat both as equal.
  await search.fill(toPersian(customer.phone ?? ''))
  await expect(page.getByRole('main').getByRole('button', { name: customer.name }).first()).toContainText('انجام شده')
  // Only what has been loaded is searched: the way to more stays open.
  await search.fill('کسی که نیست')
  await expect(page.getByText(persian('نتیجه‌ای پیدا نشد.'))).toBeVisible()
  await expect(button(page, 'مشاهده بیشتر')).toBeVisible()
})

test('a later page of the history that fails keeps the rows, and is offered again', async ({ page, salon, signIn }) => {
  const days = page.getByRole('main').getByRole('heading', { level: 3 })
  await signIn(receptionist)
  await page.goto('/appointments/history')
  // The button shows that the first page has arrived; counting the days earlier could give too
  // few.
  await expect(button(page, 'مشاهده بیشتر')).toBeVisible()
  const firstDays = await days.count()

  // Nine refusals are more than the one tap should use up, so repeated tries can't slip through
  // before the salon is healed.
  await salon.fail({ method: 'GET', path: '/v1/business/:businessId/appointments', times: 9, refuse: { status: 400 } })
  await button(page, 'مشاهده بیشتر').click()
  await expect(page.getByRole('main').getByRole('alert')).toHaveText(persian('خطا در بارگذاری نوبت‌ها'))
  // The failed page must not take the days already read off the screen.
  await expect(days).toHaveCount(firstDays)

  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  // Counting doesn't wait by itself, so it is repeated until the new rows are there.
  await expect.poll(() => days.count()).toBeGreaterThan(firstDays)
  await expect(button(page, 'تلاش مجدد')).toBeHidden()
})

test('a busy salon sees today first, then its whole week', async ({ page, salon, signIn }) => {
  // The other seed replaces the salon's data, so it has to come before the visits are counted.
  await salon.reset({ seed: 'busy' })
  const [from, to] = ['2026-05-13T20:30:00.000Z', '2026-05-14T20:30:00.000Z']
  const { length } = await listVisits(salon, from, to)
  // Holds back the request that starts with tomorrow, 20:30 UTC on the 10th, so today has to
  // appear without the rest of the week.
  const goOn = await holdBack(page, /\/appointments\?.*from=2026-05-10T20/)
  await signIn(receptionist)
  await page.goto('/appointments')
  await day(page, SUNDAY).waitFor()
  await expect(day(page, SUNDAY)).toContainText(persian('۳۰ نوبت'))
  // A day that is still loading is no empty day.
  await page.locator('[data-slot=skeleton]').last().click()
  await expect(page).toHaveURL('/appointments')
  goOn()
  // Every visit of the day has one such button, so their number must equal what the salon itself
  // lists for Thursday.
  await expect(day(page, THURSDAY).getByRole('button', { name: persian('گزینه‌های بیشتر') })).toHaveCount(length)
})

test('a visit that has just been pushed under the thumb is not opened', async ({ page, signIn }) => {
  // The region also holds a button with the day's own name, so the first visit is taken to be the
  // second button.
  const visit = day(page, SUNDAY).getByRole('button').nth(1)
  // Holds back the visits up to the beginning of today. They fill the list of unresolved visits,
  // which then comes in above today's rows and pushes them down.
  const goOn = await holdBack(page, /\/appointments\?.*to=2026-05-09T20/)
  await signIn(owner)
  await page.goto('/appointments')
  await expect(waiting(page)).toHaveCount(2)
  // Waits until the visit could be pressed at its first place, without pressing it.
  await visit.click({ trial: true })
  goOn()
  await unresolved(page).first().waitFor()
  // Forcing skips the wait for the row to be still, so the tap lands right after the shift, where
  // it must not count.
  await visit.click({ force: true })
  await expect(page).toHaveURL('/appointments')
  // A later, ordinary tap on the same row does open the visit.
  await visit.click()
  await expect(page).toHaveURL(/appointments\/./)
})

/**
 * Books over the salon's interface, so the open page isn't told of it. It counts on a free time
 * being left today.
 */
async function bookToday(salon: Salon) {
  const question = new URLSearchParams({ date: '2026-05-10', serviceIds: 'toranj-haircut' })
  const slots = await salon.call<AvailableSlot[]>(owner, 'GET', `${SALON}/appointments/slots?${question}`)
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime
  const visit = { customerId: 'toranj-customer-1', serviceIds: ['toranj-haircut'], scheduledDate }
  await salon.call(owner, 'POST', `${SALON}/appointments`, visit)
}

test('what a colleague books shows within a minute in a book that stands open', async ({ page, salon, signIn }) => {
  const { length } = await listVisits(salon, TODAY, '2026-05-10T20:30:00.000Z')
  const expectVisits = (count: number) =>
    expect(day(page, SUNDAY)).toContainText(persian(`${toPersian(String(count))} نوبت`))
  await signIn(receptionist)
  await page.goto('/appointments')
  await expectVisits(length)
  await bookToday(salon)
  // The page's clock is moved on by a minute instead of waiting for one, so the next regular
  // reading falls due.
  await page.clock.fastForward('01:00')
  await expectVisits(length + 1)
})

test('what is being read stays in its place while colleagues book and answer above it', async ({
  page,
  salon,
  signIn,
}) => {
  // As in Safari, the browser leaves that to the app.
  await page.addInitScript(() => void Object.assign(CSS, { supports: () => false }))
  await signIn(receptionist)
  await page.goto('/appointments')
  // Switches off the browser's own holding of the scroll position, so that what keeps the place
  // below can only be the app.
  await page.evaluate(() => void Object.assign(document.body.style, { overflowAnchor: 'none' }))
  await unresolved(page).first().waitFor()

  // The next card comes up under the thumb that has answered the first.
  const answer = button(waiting(page).first(), 'تأیید')
  // The card's text is kept to tell when the next one has taken its place.
  const name = await waiting(page).first().textContent()
  await page.evaluate(() => window.scrollTo(0, 100))
  const place = await answer.boundingBox()
  await answer.click()
  await expect(waiting(page).first()).not.toHaveText(name ?? '')
  // The box is measured against the window, so an equal one means that the button hasn't moved on
  // the screen.
  expect(await answer.boundingBox()).toEqual(place)

  const visit = day(page, THURSDAY).getByRole('button').nth(1)
  await visit.evaluate((row) => row.scrollIntoView({ block: 'center' }))
  const before = await visit.boundingBox()
  const rows = day(page, SUNDAY).getByRole('button', { name: persian('گزینه‌های بیشتر') })
  const count = await rows.count()

  await bookToday(salon)
  await page.clock.fastForward('01:00')
  // The new row has to be there before the place is compared; otherwise the check could pass
  // before anything has changed.
  await expect(rows).toHaveCount(count + 1)
  expect(await visit.boundingBox()).toEqual(before)

  const approvals = await salon.call<PendingApproval[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  // Answering the rest empties the list above, so this time the page gets shorter instead of
  // longer.
  for (const { id } of approvals) await salon.call(owner, 'POST', `${SALON}/appointments/approvals/${id}/confirm`, {})
  await page.clock.fastForward('01:00')
  await expect(waiting(page)).toHaveCount(0)
  expect(await visit.boundingBox()).toEqual(before)
})

test('next week is looked up, also when the first try fails, and "today" leads back', async ({
  page,
  salon,
  signIn,
}) => {
  // The 26th is the Saturday after this Thursday, the first day of the next week.
  const nextSaturday = day(page, 'شنبه، ۲۶ اردیبهشت')
  await signIn(receptionist)
  await page.goto('/appointments')
  await expect(day(page, THURSDAY)).toBeVisible()
  // The current week is the earliest that the book goes back to.
  await expect(button(page, 'هفته قبل')).toBeDisabled()

  await salon.fail({ path: '/v1/business/:businessId/appointments', refuse: { status: 500 }, times: 99 })
  await button(page, 'هفته بعد').click()
  await expect(page.getByText(persian('خطا در بارگذاری نوبت‌ها'))).toBeVisible()
  // A week that couldn't be read must not pass for one without visits.
  await expect(page.getByText(persian('بدون نوبت'))).toHaveCount(0)
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(nextSaturday).toBeVisible()

  await button(page, 'امروز').click()
  await expect(day(page, SUNDAY)).toBeVisible()
  await expect(nextSaturday).toBeHidden()
})

test('offline a week that was not read says so, and comes by itself with the connection', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(receptionist)
  await page.goto('/appointments')
  // This week has to be read before the connection is cut, so that the failure concerns next week
  // alone.
  await expect(day(page, THURSDAY)).toBeVisible()
  await context.setOffline(true)
  await button(page, 'هفته بعد').click()
  await expect(page.getByText(persian('خطا در بارگذاری نوبت‌ها'))).toBeVisible()
  await expect(page.getByText(persian('بدون نوبت'))).toHaveCount(0)
  await context.setOffline(false)
  // Nothing is tapped after the connection is back: the week has to be asked for again by the
  // page.
  await expect(day(page, 'شنبه، ۲۶ اردیبهشت')).toBeVisible()
})

test('the guide to the book is shown again when asked for', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/appointments')
  await button(page, 'نمایش راهنما').last().click()
  await expect(page.getByText(persian('هفته کاری شما', { exact: true }))).toBeVisible()
})
