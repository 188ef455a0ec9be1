/*
 * Plays whole visits to the customer pages in a browser: adding, finding, editing and removing a
 * customer, with answers held back, lost or cut off on the way. A test arranges its data through
 * salon.call, signs a member in and then works the page by role and Persian label. The two sides
 * meet in the customer's id and name: what the API returned goes into addresses and is matched on
 * screen, and several tests ask the API again to learn what was really stored. holdBack and
 * salon.fail are set before the press whose request they are to catch.
 */
import type { Page } from '@playwright/test'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { MaintenanceDueRow } from '../../src/shared/lib/api/openapi/records/services'
import { bookVisit } from '../support/book-visit'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  persian,
  SALON,
  type Salon,
  sheet,
  test,
  text,
} from '../support/journey'
import { stopMotion } from '../support/thumb'

const { owner, receptionist } = accounts
/**
 * A route pattern with its parameters left open, not an address to call. It names the requests
 * that salon.fail disturbs and, with the method in front, the key under which salon.calls counts
 * them.
 */
const CUSTOMER = '/v1/business/:businessId/customers/:id'
const NAME = 'شهلا کامرانی'
/**
 * For buttons whose accessible name holds more than the words given, such as a customer's name
 * followed by her phone.
 */
const PART = { exact: false }
/**
 * Set by the tests that move about through the navigation or through the link that switches
 * salons.
 */
const DESK = { width: 1280, height: 800 }

const link = (page: Page, name: string) => page.getByRole('link', { name: persian(name) })
const searchBox = (page: Page) => page.getByRole('searchbox')
/**
 * Callers pass plain numbers and the locale turns them into Persian digits: 11 and 20 look for
 * «نمایش ۱۱ تا ۲۰».
 */
const rowsShown = (page: Page, from: number, to: number) =>
  page.getByText(`نمایش ${from.toLocaleString('fa')} تا ${to.toLocaleString('fa')} `)
/**
 * Kept to the navigation landmark, since the same word may also stand in the page itself; the
 * exact match passes over longer labels that contain it.
 */
const openArea = (page: Page, name: string) =>
  page
    .getByRole('navigation')
    .getByText(persian(name, { exact: true }))
    .click()

/**
 * What is in more is spread last and so wins over the default name and phone. A test that needs
 * two customers gives each a phone of her own.
 */
const addCustomer = (salon: Salon, more: Partial<Customer> = {}) =>
  salon.call<Customer>(owner, 'POST', `${SALON}/customers`, { name: NAME, phone: '09121110022', ...more })

test.describe('in a new salon', () => {
  test.use({ firstVisit: true, viewport: DESK })

  test('the first customer is added with the tour and booked; her figures follow the visit', async ({
    page,
    salon,
    signIn,
  }) => {
    // A business of its own starts without customers, unlike the shared salon. It needs a service
    // as well, or the booking further on would have nothing to choose.
    const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن مهتاب' })
    const service = { name: 'کوتاهی مو', duration: 30, price: 2_000_000 }
    await salon.call(owner, 'POST', `/business/${id}/services`, service)
    await signIn(owner, { businessId: id })
    // Runs in the browser ahead of the page's own scripts, so it has to be registered before goto.
    // It marks the three other tours as completed, which leaves only the one under test to open.
    // The id is handed over as an argument because the function cannot see variables of the test.
    await page.addInitScript((businessId) => {
      const seen = { status: 'completed', stepId: null, updatedAt: '' }
      const others = { 'book-appointment': seen, 'customer-profile': seen, 'appointment-status': seen }
      localStorage.setItem('kavendo_tours_v1', JSON.stringify({ [businessId]: others }))
    }, id)
    await page.goto('/customers')
    await button(page, 'متوجه شدم').click()
    // The third step is checked apart from these two, because by then the tour has moved on to the
    // form for a new customer.
    for (const step of ['۱', '۲']) {
      await expect(page.getByText(`${step} از ۴`)).toBeVisible()
      await button(page, 'بعدی').click()
    }
    await expect(page.getByText('۳ از ۴')).toBeVisible()
    await expect(page).toHaveURL('/customers/create')
    await button(page, 'بعدی').click()
    await expect(page.getByText('۴ از ۴')).toBeVisible()
    await button(page, 'متوجه شدم').click()

    // As it is copied from a chat.
    await field(page, 'نام و نام خانوادگی').fill(`\u200f${NAME.replace(' ', '\u00a0')}\u2069`)
    // The spaces go and +98 gives way to a leading 0. The same number is looked for again after
    // the booking, in Persian digits.
    await field(page, 'شماره تماس').fill('+98 912 123 4567')
    await expect(field(page, 'شماره تماس')).toHaveValue('09121234567')
    await page.getByRole('switch', { name: persian('نوبت‌گیری') }).click()
    await button(page, 'افزودن و نوبت‌گیری').click()
    // The new customer travels along in the query, which is why the steps below choose a service
    // and a time but no customer.
    await expect(page).toHaveURL(/appointments\/create\?customer=/)
    await button(page, 'انتخاب خدمت').click()
    await button(sheet(page), service.name, PART).click()
    await button(page, 'تایید').click()
    await button(page, 'اولین نوبت خالی').click()
    // The button for the first free slot must leave a time checked; waiting for it keeps the
    // booking from being sent without one.
    await expect(
      page.getByRole('radiogroup', { name: persian('زمان‌های در دسترس') }).getByRole('radio', { checked: true }),
    ).toBeVisible()
    await button(page, 'ثبت نوبت').click()
    await expect(page).toHaveURL('/appointments')

    await openArea(page, 'مشتریان')
    await button(page, `${NAME} ۰۹۱۲۱۲۳۴۵۶۷`, PART).click()
    await expect(button(page, '۱ آینده')).toBeVisible()
    await link(page, service.name).click()
    await button(page, 'لغو نوبت').click()
    await button(page, 'تأیید').click()
    await expect(page.getByText(persian('لغو شده', { exact: true }))).toBeVisible()
    await link(page, 'پروفایل مشتری').click()
    // The cancelled visit leaves the count of coming ones, from 1 to 0, but stays in her list with
    // its new state.
    await expect(button(page, '۰ آینده')).toBeVisible()
    await expect(link(page, service.name)).toContainText('لغو شده')
  })
})

test('the directory keeps its search and page in the address, and Back undoes them', async ({
  page,
  salon,
  signIn,
}) => {
  await addCustomer(salon)
  await signIn(receptionist)
  await page.goto('/customers')
  await link(page, 'جستجوی مشتری').click()
  await expect(searchBox(page)).toBeFocused()
  await expect(page).toHaveURL('/customers/list')
  await button(page, 'بعدی').click()
  await expect(rowsShown(page, 11, 20)).toBeVisible()

  // A pause after the first name must not cost the space before the second.
  await searchBox(page).pressSequentially('شهلا ')
  // The pattern allows q and nothing after it, so page=2 must have left the address once a search
  // begins. Waiting for it here is also the pause between the two names.
  await expect(page).toHaveURL(/list\?q=[^&]+$/)
  await searchBox(page).pressSequentially('کامرانی')
  await expect(searchBox(page)).toHaveValue(NAME)
  // Read through searchParams, because the address itself holds the Persian letters
  // percent-encoded.
  await expect(page).toHaveURL(({ searchParams }) => searchParams.get('q') === NAME)
  await expect(page.getByText('۱ مشتری', { exact: true })).toBeVisible()
  // A number of visits must not be heard as the end of the phone's.
  await expect(button(page, NAME, PART)).toHaveAccessibleName(persian('۰۹۱۲۱۱۱۰۰۲۲ · هنوز مراجعه نداشته'))

  // One Back undoes both parts of the search and the turned page with it: rows 1 to 10 return
  // under an address without q or page.
  await page.goBack()
  await expect(rowsShown(page, 1, 10)).toBeVisible()
  // Fires the timers due within the next second. A search still waiting to be written would put
  // itself back into the address now, and the two checks below would see it.
  await page.clock.runFor(1000)
  await expect(page).toHaveURL('/customers/list')
  await expect(searchBox(page)).toHaveValue('')

  await searchBox(page).fill('ناشناس')
  await button(page, 'پاک‌کردن جستجو').click()
  await expect(page).toHaveURL('/customers/list')

  await page.goto('/customers/list?page=99')
  // Ten to a page, 401 customers fill 40 pages and leave one row on page 41, so 99 falls back to
  // 41 in the rows and in the address alike. The customer added at the start is among the 401; a
  // change to the prepared data changes these numbers.
  await expect(rowsShown(page, 401, 401)).toBeVisible()
  await expect(page).toHaveURL('/customers/list?page=41')
})

test('the search that found nobody finds whom a colleague has added since', async ({ page, salon, signIn }) => {
  await signIn(receptionist)
  await page.goto('/customers/list')
  // At this pace each letter comes just as the search before it goes into the address.
  await searchBox(page).pressSequentially(NAME, { delay: 300 })
  await expect(searchBox(page)).toHaveValue(NAME)
  await expect(text(page, 'مشتری‌ای با این مشخصات پیدا نشد')).toBeVisible()
  await button(page, 'پاک‌کردن جستجو').click()
  await expect(rowsShown(page, 1, 10)).toBeVisible()
  // Added only after the empty result was seen, so an answer kept from the first search would be
  // out of date.
  await addCustomer(salon)
  // With the repeated search held back, the page has to show that it is loading instead of the
  // earlier finding that there is nobody.
  const release = await holdBack(page, /\/customers\?.*search=/)
  await searchBox(page).fill(NAME)
  await expect(page.locator('main [data-slot=skeleton]').first()).toBeVisible()
  release()
  await expect(button(page, NAME, PART)).toBeVisible()
})

test('a customer who moves under the thumb while she is searched for is not opened', async ({
  page,
  salon,
  signIn,
}) => {
  // Both share the first name, so the search in the address finds two, and the full name typed
  // later leaves one.
  const first = await addCustomer(salon, { name: 'ژاله زارع', phone: '09121110031' })
  await addCustomer(salon, { name: 'ژاله امینی', phone: '09121110032' })
  await signIn(receptionist)
  await page.goto('/customers/list?q=ژاله')
  await expect(text(page, '۲ مشتری')).toBeVisible()
  // Holds the rows on their way to their new places, while the count already drops from 2 to 1.
  // goOn lets them finish.
  const goOn = await stopMotion(page)
  await searchBox(page).fill(first.name)
  await expect(text(page, '۱ مشتری')).toBeVisible()
  // Without force Playwright would wait until the row stands still, and the press during the
  // movement would never happen.
  await button(page, first.name, PART).click({ force: true })
  await expect(page).toHaveURL(/\/customers\/list/)
  await goOn()
  // The same press on the settled row opens her, which shows that it was the movement that kept
  // the first one from counting.
  await button(page, first.name, PART).click()
  await expect(page).toHaveURL(`/customers/${first.id}`)
})

test('nothing of one salon’s customers stays when the other is opened', async ({ page, salon, signIn }) => {
  const { id } = await addCustomer(salon)
  // Starts from whatever page is open. The switch lands on the dashboard, and Back then returns to
  // the address left behind, now with the other salon open, where leftovers of the first would
  // show.
  const switchSalon = async (to: string) => {
    await link(page, 'تغییر کسب‌وکار').click()
    await button(page, to, PART).click()
    await expect(page).toHaveURL('/dashboard')
    await page.goBack()
  }
  await page.setViewportSize(DESK)
  await signIn(owner)
  await page.goto(`/customers/list?q=${NAME}`)
  await expect(button(page, NAME, PART)).toBeVisible()
  await switchSalon('ناخن‌سرای یاس')
  await expect(rowsShown(page, 1, 10)).toBeVisible()
  // Gives a delayed write of the old search the time to happen before the address is checked.
  await page.clock.runFor(1000)
  await expect(page).toHaveURL('/customers/list')
  await expect(searchBox(page)).toHaveValue('')

  // Her id belongs to this salon, so it has to be open again before her edit page can show her
  // name.
  await switchSalon('سالن زیبایی ترنج')
  await page.goto(`/customers/${id}/edit`)
  await expect(heading(page, NAME)).toBeVisible()
  await switchSalon('ناخن‌سرای یاس')
  // The address still carries her id, but the other salon has no such customer; her name from the
  // page before must not fill the gap.
  await expect(heading(page, 'مشتری یافت نشد')).toBeVisible()
})

test('a customer’s details are changed one by one, and stay changed', async ({ page, salon, signIn }) => {
  const note = 'به رنگ حساسیت دارد.'
  const customer = await addCustomer(salon, { notes: note })
  const visit = await bookVisit(salon, customer.id)
  await signIn(owner)
  await page.goto('/appointments')
  await button(page, NAME, PART).first().click()
  await expect(page).toHaveURL(`/appointments/${visit.id}`)
  await link(page, 'پروفایل مشتری').click()

  await button(page, 'ویرایش نام و نام خانوادگی').click()
  // Spaces around the same name make no change, so there is nothing to save. Latin letters, in
  // contrast, can be submitted and are refused with a message, and the sheet stays open for
  // another try.
  await field(sheet(page), 'نام').fill(` ${NAME} `)
  await expect(button(page, 'ذخیره')).toBeDisabled()
  await field(sheet(page), 'نام').fill('Shahla')
  await button(page, 'ذخیره').click()
  await expect(text(page, 'فقط حروف فارسی مجاز است')).toBeVisible()
  await field(sheet(page), 'نام').fill('شهلا بهاری')
  await button(page, 'ذخیره').click()
  await expect(heading(page, 'شهلا بهاری')).toBeVisible()

  // At first the service takes the emptied note and keeps the old one.
  const stubborn = { json: { success: true, data: { ...customer, name: 'شهلا بهاری' } } }
  await button(page, 'ویرایش یادداشت‌ها').click()
  await expect(field(sheet(page), 'یادداشت')).toBeFocused()
  // insertText writes at the caret without moving it, so the value checked next also proves that
  // the caret stood behind the old note when the sheet opened.
  await page.keyboard.insertText(' دیر می‌آید.')
  await expect(field(sheet(page), 'یادداشت')).toHaveValue(`${note} دیر می‌آید.`)
  await field(sheet(page), 'یادداشت').clear()
  // The route goes by address and not by method, and times: 1 uses it up at the first match. It is
  // therefore set right before the save: a read of her record in between would take the false
  // answer, and the save would pass.
  await page.route(`**/v1${SALON}/customers/${customer.id}`, (route) => route.fulfill(stubborn), { times: 1 })
  await button(page, 'ذخیره').click()
  // The answer claims success but still carries the old note, and the page must treat that as a
  // failure. The sheet keeps the emptied field, so the second press sends the same change to the
  // service.
  await expect(sheet(page).getByRole('alert')).toHaveText('انجام این عملیات ممکن نشد. دوباره تلاش کنید.')
  await button(page, 'ذخیره').click()
  // The button goes with its sheet. The next detail is opened only after that.
  await expect(button(page, 'ذخیره')).toBeHidden()

  await button(page, 'ویرایش جنسیت').click()
  await sheet(page).getByLabel('جنسیت', { exact: true }).click()
  await page.getByText('زن', { exact: true }).last().click()
  await button(page, 'ذخیره').click()
  await expect(button(page, 'ذخیره')).toBeHidden()

  await page.getByRole('switch', { name: 'VIP' }).click()
  await expect(page.getByRole('switch', { name: 'VIP' })).toBeChecked()
  // The sheets opened on the profile cost no extra press: one leads back to the visit, the next to
  // the appointments.
  await button(page, 'بازگشت').click()
  await expect(page).toHaveURL(`/appointments/${visit.id}`)
  await button(page, 'بازگشت').click()
  await expect(button(page, 'شهلا بهاری', PART).first()).toBeVisible()

  // A full load drops what the running page held in memory, so the checks below see what was
  // stored.
  await page.goto(`/customers/${customer.id}`)
  await expect(heading(page, 'شهلا بهاری')).toBeVisible()
  await expect(page.getByRole('switch', { name: 'VIP' })).toBeChecked()
  await expect(page.getByText('زن', { exact: true })).toBeVisible()
  await expect(text(page, note)).toBeHidden()
})

test('a removal whose answer is lost still ends on the hub, and she is gone everywhere', async ({
  page,
  salon,
  signIn,
}) => {
  // Someone who is already due for maintenance is needed, since a new customer would not be on
  // that list. The test depends on the prepared data having at least one such row.
  const [due] = await salon.call<MaintenanceDueRow[]>(owner, 'GET', `${SALON}/services/maintenance-due`)
  const id = due?.customerId ?? ''
  // Renamed so that one text finds her in every list, and booked so that the appointments show her
  // too.
  await salon.call(owner, 'PATCH', `${SALON}/customers/${id}`, { name: NAME })
  await bookVisit(salon, id)
  // A locator is resolved anew at each use, so this one serves on all the pages below. The
  // navigation is left out by staying within main.
  const her = page.getByRole('main').getByText(NAME)
  // Waits for a row of the list to show. Without that, the later check that she is gone would pass
  // on a list that had not loaded yet.
  const openDueList = async () => {
    await openArea(page, 'مشتریان')
    await button(page, 'پیگیری ترمیم', PART).click()
    await expect(text(page, 'روز گذشته').first()).toBeVisible()
  }
  const search = async () => {
    await openArea(page, 'مشتریان')
    await link(page, 'جستجوی مشتری').click()
    await searchBox(page).fill(NAME)
  }
  await page.setViewportSize(DESK)
  await signIn(owner)
  await page.goto('/appointments')
  // The appointments, the due list and the search are all opened while she exists, so each has had
  // the chance to keep her. After the removal they are reached again by clicks, without a reload
  // that would clear them.
  await expect(her.first()).toBeVisible()
  await openDueList()
  await expect(her.first()).toBeVisible()
  await search()
  const showFollowUps = await holdBack(page, /maintenance-suggestions/)
  await her.click()
  await expect(heading(page, NAME)).toBeVisible()
  // Only the follow-ups wait for the follow-ups.
  await expect(page.getByRole('switch', { name: 'VIP' })).toBeVisible()
  await expect(heading(page, 'دوره‌های ترمیم')).toBeHidden()
  showFollowUps()
  await expect(heading(page, 'دوره‌های ترمیم')).toBeVisible()
  await button(page, 'تکمیل شده', PART).click()
  await expect(page.getByRole('tab', { name: 'گذشته', selected: true })).toBeInViewport()
  // A past visit may read as done or as completed by itself, and either will do.
  await expect(link(page, 'انجام شده').or(link(page, 'تکمیل خودکار')).first()).toBeVisible()

  // The service carries the removal out, but the connection ends before the answer. The page
  // cannot tell this from a removal that never arrived.
  await salon.fail({ method: 'DELETE', path: CUSTOMER, hangUp: 'after' })
  await button(page, 'حذف مشتری').click()
  // The pattern ends with her id, so requests to addresses below her record pass freely.
  const release = await holdBack(page, new RegExp(`/v1${SALON}/customers/${id}$`))
  await button(sheet(page), 'حذف').click()
  // Once the removal is on its way it can no longer be taken back, neither by the button nor by
  // Escape.
  await expect(button(sheet(page), 'انصراف')).toBeDisabled()
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toHaveAttribute('data-open')
  release()
  await expect(page).toHaveURL('/customers')

  await search()
  await expect(heading(page, 'مشتری‌ای با این مشخصات پیدا نشد')).toBeVisible()
  await openDueList()
  await expect(her).toHaveCount(0)
  await openArea(page, 'نوبت‌ها')
  // Seen first, so that the count of zero is taken on a page that has loaded.
  await expect(text(page, 'برنامه هفتگی')).toBeVisible()
  await expect(her).toHaveCount(0)
  // Asked of the service itself: her visits went with her and are not merely hidden by the page.
  expect(await salon.call(owner, 'GET', `${SALON}/appointments?customerId=${id}`)).toEqual([])
})

test('a customer stays when her removal is given up offline, and leaves the list once a colleague has removed her', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  const { id } = await addCustomer(salon)
  const her = button(page, NAME, PART)
  await signIn(owner)
  await page.goto('/customers')
  await her.click()
  await button(page, 'حذف مشتری').click()
  // Cut before the press, so the removal cannot leave the browser. It only waits, and may
  // therefore still be given up, unlike one that is under way.
  await context.setOffline(true)
  await button(sheet(page), 'حذف').click()
  await expect(button(sheet(page), 'در حال حذف...')).toBeVisible()
  await button(sheet(page), 'انصراف').click()
  const vip = page.getByRole('switch', { name: 'VIP' })
  // On and off again while offline ends where it began, so neither press should leave anything to
  // send.
  await vip.click()
  await expect(vip).toBeChecked()
  await vip.click()
  await expect(vip).not.toBeChecked()
  await context.setOffline(false)
  // Sent after whatever would still wait.
  await vip.click()
  // Polled because the switch may show the change before the service has stored it. That she can
  // be read at all means the removal given up earlier was not sent.
  await expect.poll(() => salon.call(owner, 'GET', `${SALON}/customers/${id}`)).toMatchObject({ isVip: true })
  // Three presses, one request: the two made offline never reached the service.
  expect((await salon.calls())[`PATCH ${CUSTOMER}`]).toBe(1)

  // Done behind the page's back; the page learns of it only from the answer to the next press.
  await salon.call(owner, 'DELETE', `${SALON}/customers/${id}`)
  await vip.click()
  await expect(heading(page, 'مشتری یافت نشد')).toBeVisible()
  await page.goBack()
  await expect(button(page, 'مشاهده همه مشتریان')).toBeVisible()
  await expect(her).toHaveCount(0)
})

test('what was given up after its answer was lost is set right, or told, once the line is back', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  const { id } = await addCustomer(salon)
  const readVip = async () => (await salon.call<Customer>(owner, 'GET', `${SALON}/customers/${id}`)).isVip
  const vip = page.getByRole('switch', { name: 'VIP' })
  // The order matters. The listener stands before the press, so the failure cannot slip by, and
  // the line is cut only after it, because cutting sooner could stop the request from reaching the
  // service at all. What remains is a change that was made and a page that waits to try again.
  const loseAnswerAndLine = async (method: string, press: () => Promise<void>) => {
    await salon.fail({ method, path: CUSTOMER, hangUp: 'after' })
    const lost = page.waitForEvent('requestfailed', (request) => request.method() === method)
    await press()
    await lost
    await context.setOffline(true)
    await expect(text(page, 'پس از وصل شدن، خودکار انجام می‌شود.')).toBeVisible()
  }
  await signIn(owner)
  await page.goto(`/customers/${id}`)
  await loseAnswerAndLine('PATCH', () => vip.click())
  // The service already has the change that the page still takes for unsent.
  expect(await readVip()).toBe(true)
  await vip.click()
  await expect(vip).not.toBeChecked()
  await context.setOffline(false)
  // Dropping the waiting request is not enough here. The service holds true while the switch shows
  // false, so the page must send false once it can.
  await expect.poll(readVip).toBe(false)
  await expect(vip).not.toBeChecked()

  await button(page, 'حذف مشتری').click()
  await loseAnswerAndLine('DELETE', () => button(sheet(page), 'حذف').click())
  // Giving up comes too late, as the service has already removed her. Back online, the page has to
  // say so instead of showing her as before.
  await button(sheet(page), 'انصراف').click()
  await expect(sheet(page)).toBeHidden()
  await context.setOffline(false)
  await expect(heading(page, 'مشتری یافت نشد')).toBeVisible()
})

test('a member who may only read customers is offered nothing else', async ({ page, salon, signIn }) => {
  await addCustomer(salon)
  await salon.allow(receptionist, ['customer.read', 'appointment.read'])
  await signIn(receptionist)
  await page.goto('/customers')
  await expect(button(page, NAME, PART)).toBeVisible()
  await expect(text(page, 'افزودن مشتری')).toHaveCount(0)
  await button(page, 'مشاهده همه مشتریان').click()
  await expect(rowsShown(page, 1, 10)).toBeVisible()
  await expect(text(page, 'افزودن مشتری')).toHaveCount(0)
  await button(page, NAME, PART).click()
  // Waits until the profile has loaded, since counting the buttons of an unfinished page would
  // find none in any case.
  await expect(heading(page, 'نوبت آینده‌ای ثبت نشده')).toBeVisible()
  await expect(page.getByRole('button', { name: /ویرایش|حذف|گیری/ }).or(page.getByRole('switch'))).toHaveCount(0)
  // Hiding the links is not enough; the address typed by hand must be refused too.
  await page.goto('/customers/create')
  await expect(heading(page, 'عدم دسترسی')).toBeVisible()
})

test('a contact picked in an empty directory fills the form once, and the form asks before it drops her', async ({
  page,
  salon,
  signIn,
}) => {
  const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن مهتاب' })
  await signIn(owner, { businessId: id })
  // Stands in for the browser's contact picker, whose contacts carry name and tel as lists. It
  // must be registered before goto to be there when the page looks for it.
  await page.addInitScript((name) => {
    const select = async () => [{ name: [name], tel: ['+98 912 111 00 22'] }]
    Object.defineProperty(navigator, 'contacts', { value: { select } })
  }, NAME)
  await page.goto('/customers')
  await button(page, 'ورود از مخاطبین').click()
  await expect(field(page, 'شماره تماس')).toHaveValue('09121110022')

  await salon.fail({ method: 'POST', path: '/v1/business/:businessId/customers', hangUp: 'before' })
  await button(page, 'افزودن مشتری').click()
  await expect(text(page, 'اتصال برقرار نیست. لطفاً دوباره تلاش کنید.')).toBeVisible()
  // count() does not wait, so it is read only after the form's own message is visible. The general
  // message about the server must not appear beside it.
  expect(await text(page, 'خطا در ارتباط با سرور').count()).toBe(0)

  await page.getByRole('tab', { name: 'چند مشتری' }).click()
  await button(sheet(page, 'تغییر حالت ایجاد'), 'انصراف').click()
  await expect(field(page, 'نام و نام خانوادگی')).toHaveValue(NAME)
  // The picked contact fills the form a single time; a reload must not bring her back.
  await page.reload()
  await expect(field(page, 'نام و نام خانوادگی')).toHaveValue('')
  await button(page, 'افزودن مشتری').click()
  await expect(field(page, 'نام و نام خانوادگی')).toBeFocused()
  // The form is empty now, so the change to several customers goes through without a question.
  await page.getByRole('tab', { name: 'چند مشتری' }).click()
  await expect(heading(page, 'روش افزودن مشتریان')).toBeVisible()
})
