/*
 * Follows single visits through the pages of the staff: completing, cancelling, moving, refusing
 * and following them up. A test usually finds or books a visit through `salon.call`, signs in and
 * opens its page, while further calls as the owner play the colleague who changes the same visit
 * meanwhile. Times come from `findFreeTimes` and are matched on the page through `formatTime`, so
 * no test relies on a fixed hour being free. The browser and the salon keep separate clocks, which
 * matters where a test lets time pass.
 */
import type { Appointment, AvailableSlot } from '../../src/shared/lib/api/openapi/records/appointments'
import type { MaintenanceDueRow } from '../../src/shared/lib/api/openapi/records/services'
import {
  accounts,
  button,
  expect,
  holdBack,
  persian,
  SALON,
  type Salon,
  SUNDAY_AT_TEN,
  sheet,
  test,
  text,
} from '../support/journey'
import { clickAgain } from '../support/thumb'

const { owner, receptionist } = accounts
const CUSTOMER = 'toranj-customer-1'

/** Free start times for a service on that day of May 2026. */
async function findFreeTimes(salon: Salon, serviceId: string, day: number): Promise<string[]> {
  // The day goes into the date as it is, so it must have two digits: 26 gives 2026-05-26, but 5
  // would give 2026-05-5.
  const question = new URLSearchParams({ date: `2026-05-${day}`, serviceIds: serviceId })
  const slots = await salon.call<AvailableSlot[]>(owner, 'GET', `${SALON}/appointments/slots?${question}`)
  // Taken slots are dropped and the order of the answer is kept, so callers can take the first as
  // the earliest if the salon lists them by time.
  return slots.filter(({ isAvailable }) => isAvailable).map(({ startTime }) => startTime)
}

/**
 * The zone is fixed so that the hour does not depend on the machine that runs the test. The result
 * has Persian digits, as the page shows them, and serves both as text and as the name of a radio
 * button.
 */
const formatTime = (instant: string) =>
  new Date(instant).toLocaleTimeString('fa-IR', { hour: '2-digit', minute: '2-digit', timeZone: 'Asia/Tehran' })

/**
 * Books as the owner, whoever is signed in on the page. Give another `customerId` when the booking
 * has to belong to somebody else.
 */
const book = (salon: Salon, serviceId: string, scheduledDate: string, customerId = CUSTOMER) =>
  salon.call<Appointment>(owner, 'POST', `${SALON}/appointments`, {
    customerId,
    serviceIds: [serviceId],
    scheduledDate,
  })

async function findVisit(salon: Salon, isWanted: (visit: Appointment) => boolean): Promise<Appointment> {
  // Looks from the tests' present moment to 10 June and at no more than 100 visits; one beyond
  // that is not found.
  const window = new URLSearchParams({ from: SUNDAY_AT_TEN, to: '2026-06-10T00:00:00.000Z', limit: '100' })
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${window}`)
  const found = visits.find(isWanted)
  // Fails here with a clear message, not later on a page for a visit that does not exist.
  if (!found) throw new Error('The salon has no such visit.')
  return found
}

test('a visit can be completed once it has begun, and offers its follow-up', async ({ page, salon, signIn }) => {
  // Day 10 is today in these tests, so the start can be reached by moving the clock forward.
  const [start = ''] = await findFreeTimes(salon, 'toranj-color', 10)
  const { id } = await book(salon, 'toranj-color', start)
  await signIn(receptionist)
  await page.goto(`/appointments/${id}`)
  await expect(button(page, 'لغو نوبت')).toBeVisible()
  await expect(page.getByText(persian('ثبت ترمیم'))).toBeHidden()
  // The question is opened before the visit begins, so that the change of time catches it on the
  // screen.
  await button(page, 'لغو نوبت').click()
  await expect(sheet(page, 'لغو نوبت')).toBeVisible()

  // The page is left open until the customer sits in the chair.
  const wait = Date.parse(start) + 600_000 - Date.parse(SUNDAY_AT_TEN)
  // Both clocks go to the same moment. The salon goes first, so that anything the page asks on
  // arriving there is answered by a salon that is there too.
  await salon.set({ now: new Date(Date.parse(start) + 600_000).toISOString() })
  await page.clock.fastForward(wait)
  // She can't be asked any longer whether to cancel it.
  await expect(sheet(page)).toBeHidden()
  await expect(button(page, 'لغو نوبت')).toBeHidden()
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
  await expect(text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.')).toBeVisible()
  await expect(page.getByText(persian('انجام شده', { exact: true }))).toBeVisible()
  await expect(button(page, 'اتمام خدمات')).toBeHidden()

  await page.getByRole('link', { name: persian('ثبت ترمیم') }).click()
  // The follow-up is a service of its own, not the colouring that was booked, and the form opens
  // at its third step with that service filled in.
  await expect(page).toHaveURL(/appointments\/create\?.*maintenanceServiceId=toranj-root-color.*step=3/)
})

test('who wants a time that somebody else has just taken is offered the next one', async ({ page, salon, signIn }) => {
  const [start = '', ...times] = await findFreeTimes(salon, 'toranj-lashes', 26)
  // The first free time at least three hours, or 10,800,000 ms, after the visit's own start. With
  // a start at 10:00 that is 13:00 or the next free time after it.
  const wanted = times.find((time) => Date.parse(time) >= Date.parse(start) + 3 * 3_600_000) ?? ''
  const { id } = await book(salon, 'toranj-lashes', start)
  const dialog = sheet(page, 'تغییر زمان نوبت')
  const time = (instant: string) => dialog.getByRole('radio', { name: formatTime(instant) })
  await signIn(receptionist)
  await page.goto(`/appointments/${id}?action=reschedule&from=row`)
  await expect(time(start)).toBeChecked()
  // The page uses up `action` and keeps `from`, so a reload would not open the sheet again.
  await expect(page).toHaveURL(`/appointments/${id}?from=row`)

  await time(wanted).check()
  // The order matters: the time is picked while it is still free and taken by another customer
  // afterwards, so the clash comes to light on saving.
  await book(salon, 'toranj-lashes', wanted, 'toranj-customer-2')
  await button(page, 'ذخیره').click()
  await expect(text(page, 'این زمان گرفته شده است.')).toBeVisible()
  // The offer outlives the sheet.
  await button(page, 'انصراف').click()
  await expect(dialog).toBeHidden()
  await button(page, 'تغییر زمان نوبت').click()
  // Reopened, the sheet starts again from the hour the visit really has; the refused choice is
  // dropped while the offer remains.
  await expect(time(start)).toBeChecked()
  await button(page, 'اعمال زمان پیشنهادی').click()
  await expect(button(page, 'اعمال زمان پیشنهادی')).toBeHidden()
  await button(page, 'ذخیره').click()
  await expect(text(page, 'زمان نوبت با موفقیت تغییر کرد.')).toBeVisible()
  await expect(dialog).toBeHidden()

  // Read back from the salon, since the page does not tell which time was offered. It has to lie
  // after the one that was lost.
  const moved = await salon.call<Appointment>(owner, 'GET', `${SALON}/appointments/${id}`)
  expect(Date.parse(moved.scheduledDate)).toBeGreaterThan(Date.parse(wanted))
  await expect(page.getByText(formatTime(moved.scheduledDate), { exact: true })).toBeVisible()
})

test('whoever opens a customer again reads the hour to which a colleague has moved her visit', async ({
  page,
  salon,
  signIn,
}) => {
  const [start = '', moved = ''] = await findFreeTimes(salon, 'toranj-lashes', 26)
  const { id } = await book(salon, 'toranj-lashes', start)
  await signIn(receptionist)
  await page.goto(`/customers/${CUSTOMER}`)
  const row = page.locator(`a[href="/appointments/${id}"]`)
  const expectHour = async (instant: string) => {
    // Both tabs are checked, as each could hold an older copy of the visit.
    for (const filter of ['همه', 'آینده']) {
      await page.getByRole('tab', { name: filter }).click()
      await expect(row).toContainText(formatTime(instant))
    }
  }
  await expectHour(start)
  await row.click()
  await expect(text(page, 'پروفایل مشتری')).toBeVisible()
  // The move is made while the customer's page is out of sight, so going back must not show the
  // list as it was left.
  await salon.call(owner, 'PATCH', `${SALON}/appointments/${id}/move`, { newDateTime: moved })
  await page.goBack()
  await expectHour(moved)
})

test('a visit is moved from where a colleague has put it, and a time that was picked stays', async ({
  page,
  salon,
  signIn,
}) => {
  // Four free times are needed: the first booking, two moves by the colleague and the
  // receptionist's own choice.
  const [start = '', second = '', third = '', picked = ''] = await findFreeTimes(salon, 'toranj-lashes', 26)
  const { id } = await book(salon, 'toranj-lashes', start)
  const move = (newDateTime: string) => salon.call(owner, 'PATCH', `${SALON}/appointments/${id}/move`, { newDateTime })
  const time = (instant: string) => sheet(page).getByRole('radio', { name: formatTime(instant) })
  await signIn(receptionist)
  await page.goto(`/appointments/${id}`)
  await expect(page.getByText(formatTime(start), { exact: true })).toBeVisible()
  // The page still shows the first hour at this point; opening the sheet has to bring the newer
  // one.
  await move(second)
  await button(page, 'تغییر زمان نوبت').click()
  await expect(time(second)).toBeChecked()

  await button(page, 'انصراف').click()
  await move(third)
  // The pattern ends with the id, so the `/move` call does not match, and just reading is held.
  // That leaves time to pick an hour before the third one is known.
  const answer = await holdBack(page, new RegExp(`appointments/${id}$`), 'GET')
  await button(page, 'تغییر زمان نوبت').click()
  await time(picked).check()
  answer()
  // Looks in `main`, because the sheet lists hours as well. Its change proves that the late answer
  // has arrived, so the next check does not pass too early.
  await expect(page.locator('main').getByText(formatTime(third), { exact: true })).toBeVisible()
  await expect(time(picked)).toBeChecked()
})

test('a new time that passes while it stands chosen can no longer be saved', async ({ page, salon, signIn }) => {
  const { id } = await findVisit(salon, ({ status }) => status === 'confirmed')
  await signIn(receptionist)
  await page.goto(`/appointments/${id}?action=reschedule`)
  await sheet(page).getByRole('radio', { disabled: false }).first().check()
  await expect(button(page, 'ذخیره')).toBeEnabled()
  // '16:00' is 16 minutes, which takes the clock from 10:00 to 10:16. A chosen time such as 10:15
  // has gone by then, though nobody touched the sheet.
  await page.clock.fastForward('16:00')
  await expect(button(page, 'ذخیره')).toBeDisabled()
  await expect(text(page, 'ساعت انتخاب‌شده')).toBeHidden()
})

test('an online booking is refused with a reason, which is not lost when the line breaks', async ({
  page,
  salon,
  signIn,
}) => {
  const isOnlineRequest = ({ status, source }: Appointment) => status === 'pending_approval' && source === 'online'
  const { id } = await findVisit(salon, isOnlineRequest)
  const reason = page.getByRole('textbox', { name: persian('دلیل رد (اختیاری)') })
  await signIn(receptionist)
  await page.goto(`/appointments/${id}`)
  await button(page, 'رد نوبت').click()
  // The spaces at both ends are deliberate: the field must keep them after the failure, while the
  // refusal that goes through carries the trimmed text.
  await reason.fill('  آن روز تعطیل هستیم. ')
  // No `times` is given, and the second press below is expected to succeed, so the line breaks for
  // one call.
  await salon.fail({
    method: 'POST',
    path: '/v1/business/:businessId/appointments/approvals/:id/reject',
    hangUp: 'before',
  })
  await button(page, 'تأیید').click()
  await expect(text(page, 'خطا در ارتباط با سرور')).toBeVisible()
  await expect(reason).toHaveValue('  آن روز تعطیل هستیم. ')

  await button(page, 'تأیید').click()
  await expect(text(page, 'نوبت رد شد. دلیل: آن روز تعطیل هستیم.')).toBeVisible()
  await expect(page.getByText(persian('رد شده', { exact: true }))).toBeVisible()
  await expect(page.getByText(persian('آن روز تعطیل هستیم.', { exact: true }))).toBeVisible()
  await expect(button(page, 'رد نوبت')).toBeHidden()
})

test('a question that a colleague has answered meanwhile is no longer asked', async ({ page, salon, signIn }) => {
  const [waiting] = await salon.call<{ id: string }[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)
  await signIn(receptionist)
  await page.goto(`/appointments/${waiting?.id}`)
  await button(page, 'تأیید نوبت').click()
  await expect(sheet(page, 'تأیید نوبت')).toBeVisible()
  // The colleague answers while the same question stands open on the receptionist's screen.
  await salon.call(owner, 'POST', `${SALON}/appointments/approvals/${waiting?.id}/confirm`, {})
  // Stands for coming back to the tab, which makes the page read the visit again.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await expect(sheet(page)).toBeHidden()
  // Cancelling is offered for a confirmed visit, so the page has taken over the colleague's answer
  // and not merely closed the sheet.
  await expect(button(page, 'لغو نوبت')).toBeVisible()
})

test('a cancellation that is given up while it waits for the connection never happens', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  const [start = ''] = await findFreeTimes(salon, 'toranj-lashes', 26)
  const { id } = await book(salon, 'toranj-lashes', start)
  await signIn(receptionist)
  await page.goto(`/appointments/${id}`)
  await button(page, 'لغو نوبت').click()
  // Offline before the press, so the cancellation waits in the browser and has not reached the
  // salon when it is given up.
  await context.setOffline(true)
  await button(page, 'تأیید').click()
  await expect(button(page, 'در حال اعمال…')).toBeVisible()
  await button(page, 'بازگشت').click()
  await expect(sheet(page)).toBeHidden()

  await context.setOffline(false)
  // What is pressed next goes out after whatever still waited.
  await button(page, 'تغییر زمان نوبت').click()
  await button(page, 'ذخیره').click()
  await expect(text(page, 'زمان نوبت با موفقیت تغییر کرد.')).toBeVisible()
  // Asked right after the connection returned, this could pass while a cancellation was still on
  // its way. The saved time above shows that later work has already gone through.
  expect(await salon.call(owner, 'GET', `${SALON}/appointments/${id}`)).toMatchObject({ status: 'confirmed' })
})

test('a visit that could not be read is not called deleted', async ({ page, salon, signIn }) => {
  const { id } = await findVisit(salon, () => true)
  await signIn(owner)
  // A 403 says nothing about whether the visit exists, so the page may offer another try but not
  // call it deleted.
  await salon.fail({ path: '/v1/business/:businessId/appointments/:id', times: 99, refuse: { status: 403 } })
  await page.goto(`/appointments/${id}`)
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(page.getByText(persian('نوبت یافت نشد'))).toBeHidden()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(page.getByRole('region', { name: persian('جزئیات نوبت') })).toBeVisible()

  // The opposite case: the salon answers and knows no such visit. The `action` in the address must
  // not get in the way of the message.
  await page.goto('/appointments/gone?action=reschedule')
  await expect(page.getByText(persian('این نوبت وجود ندارد یا حذف شده است'))).toBeVisible()
  await page.getByRole('link', { name: persian('بازگشت به لیست') }).click()
  await expect(page).toHaveURL('/appointments')
})

test("the phone's own back leads from a visit to the book, also after a reload", async ({ page, salon, signIn }) => {
  const visit = await findVisit(salon, ({ status }) => status === 'confirmed')
  await signIn(owner)
  await page.goto('/appointments')
  // What the book has shown already needs no line.
  await salon.fail({ path: '/v1/business/:businessId/appointments/:id', hangUp: 'before', times: 9 })
  await page
    .getByRole('button', { name: persian(visit.customer?.name ?? '') })
    .first()
    .click()
  const header = page.getByRole('region', { name: persian('جزئیات نوبت') })
  await expect(header).toBeVisible()
  // A reload empties the page's memory, so the visit must be readable again before it.
  await salon.heal()
  await page.reload()
  await expect(header).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('/appointments')
  await expect(page.getByRole('heading', { level: 1, name: persian('نوبت‌ها') })).toBeVisible()
})

test('who may see neither services nor customers is shown who is due, and led to no refusal', async ({
  page,
  salon,
  signIn,
}) => {
  await salon.allow(receptionist, ['appointment.read'])
  await signIn(receptionist)
  await page.goto('/maintenance/due')
  await expect(text(page, 'روز گذشته').first()).toBeVisible()
  await expect(button(page, 'روز گذشته', { exact: false })).toHaveCount(0)
  // Counted at once and without waiting, which is sound because the rows are already on the page.
  expect(await text(page, 'شما اجازه این کار را ندارید.').count()).toBe(0)

  const { id } = await findVisit(salon, ({ status }) => status === 'confirmed')
  await page.goto(`/appointments/${id}`)
  await expect(button(page, 'پروفایل مشتری')).toBeDisabled()
})

test('whose follow-up is booked leaves the list of the due, unless booked ones are asked for', async ({
  page,
  salon,
  signIn,
}) => {
  const rows = page.locator('[data-tour=follow-up-due-list]')
  const [due] = await salon.call<MaintenanceDueRow[]>(owner, 'GET', `${SALON}/services/maintenance-due`)
  if (!due) throw new Error('Nobody is due.')
  const row = rows.getByRole('button', { name: due.customerName }).first()
  await signIn(receptionist)
  // One failure is enough, as the retry button is part of the way to the list.
  await salon.fail({ path: '/v1/business/:businessId/services/maintenance-due', refuse: { status: 500 } })
  await page.goto('/maintenance/due')
  await button(page, 'تلاش مجدد').click()
  await row.click()
  await expect(page).toHaveURL(
    `/appointments/create?customer=${due.customerId}&maintenanceServiceId=${due.serviceId}&step=3`,
  )

  const [start = ''] = await findFreeTimes(salon, due.serviceId, 12)
  await book(salon, due.serviceId, start, due.customerId)
  await page.goto('/maintenance/due')
  // Waits for some other row first; a list that has not loaded would hide the booked customer too.
  await expect(rows.getByRole('button').first()).toBeVisible()
  await expect(row).toBeHidden()
  await button(page, 'باز کردن فیلترها').click()
  await page.getByText(persian('شامل نوبت‌های ثبت‌شده')).click()
  // Closing without applying must discard the tick. If it survived, the same press further down
  // would clear it and the row would stay away.
  await button(page, 'لغو').click()
  await expect(row).toBeHidden()
  await button(page, 'باز کردن فیلترها').click()
  await page.getByText(persian('شامل نوبت‌های ثبت‌شده')).click()
  await button(page, 'اعمال فیلتر').click()
  await row.click()
  // Once booked, the row leads to the customer and no longer to a new booking as it did above.
  await expect(page).toHaveURL(`/customers/${due.customerId}`)
})

test('a double tap neither answers nor dismisses the question that it opened', async ({ page, salon, signIn }) => {
  const [start = ''] = await findFreeTimes(salon, 'toranj-lashes', 26)
  const { id } = await book(salon, 'toranj-lashes', start)
  await signIn(receptionist)
  await page.goto(`/appointments/${id}`)
  await button(page, 'لغو نوبت').click()
  // The focus shows that the sheet has opened, so the second tap meets the question and not the
  // button beneath it.
  await expect(sheet(page)).toBeFocused()
  await clickAgain(page)
  expect(await salon.call(owner, 'GET', `${SALON}/appointments/${id}`)).toMatchObject({ status: 'confirmed' })
  // The answer can still be given, which proves that the second tap did not close the sheet.
  await button(page, 'تأیید').click()
  await expect(text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.')).toBeVisible()
})
