/*
 * Books visits through the form in a browser and compares what the page says with what the salon
 * has stored. The helpers add a customer over the salon's interface, open the form with her and a
 * service, and choose a time; then the tests press the button that books and read the visits back
 * with listVisits. Many tests make an answer fail, arrive late or grow old at one chosen moment,
 * so the order of their steps matters: a request is held back or waited for before the tap that
 * causes it.
 */
import type { Page } from '@playwright/test'
import type { Appointment, AvailableSlot } from '../../src/shared/lib/api/openapi/records/appointments'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import { back, confirm, endAtGateway } from '../payments/paying'
import {
  accounts,
  button,
  expect,
  heading,
  holdBack,
  persian,
  SALON,
  type Salon,
  SUNDAY_AT_TEN,
  sheet,
  test,
  toasts,
} from '../support/journey'
import { reloadOverAnswer } from '../support/slow-reload'
import { stopMotion, tapInTurn } from '../support/thumb'

const { owner, manager, receptionist } = accounts
const VISITS = '/v1/business/:businessId/appointments'
const NAME = 'شهلا کامرانی'

/**
 * Looks inside the open sheet, so the same name on the page behind it isn't pressed.
 */
const row = (page: Page, name: string) =>
  sheet(page)
    .getByRole('button', { name: persian(name) })
    .first()
const times = (page: Page) => page.getByRole('radiogroup', { name: persian('زمان‌های در دسترس') })
/**
 * Kept to the group of times, because the members are radio buttons as well and one of them can be
 * checked too.
 */
const chosenTime = (page: Page) => times(page).getByRole('radio', { checked: true })

const member = (page: Page, name: string) => page.getByRole('radio', { name: persian(name) })
const searchCustomer = (page: Page, text: string) => sheet(page).getByRole('searchbox').fill(text)
/**
 * An endpoint that nobody has called is missing from the counts, which means zero.
 */
const countCalls = async (salon: Salon, endpoint: string) => (await salon.calls())[endpoint] ?? 0

/** She has been here before. */
const addCustomer = (salon: Salon, { name, phone } = { name: NAME, phone: '09121110022' }) =>
  salon.call<Customer>(owner, 'POST', `${SALON}/customers`, { name, phone, gender: 'female' })

/**
 * Looks from SUNDAY_AT_TEN to the 10th of June; a visit outside that span wouldn't be found by the
 * tests that count with this.
 */
async function listVisits(salon: Salon, { id }: Customer): Promise<Appointment[]> {
  const question = new URLSearchParams({ customerId: id, from: SUNDAY_AT_TEN, to: '2026-06-10T00:00:00.000Z' })
  return salon.call(owner, 'GET', `${SALON}/appointments?${question}`)
}

/** The page as a link from her profile opens it, with a service chosen as well. */
async function startBooking(page: Page, { id }: Customer, serviceId = 'toranj-haircut') {
  await page.goto(`/appointments/create?customer=${id}&prefillServiceId=${serviceId}`)
  // The link carries nothing but her id, so her name shows that she has been read. The customer
  // who is passed has to bear NAME.
  await expect(page.getByText(NAME)).toBeVisible()
}

async function changeCustomer(page: Page, name: string) {
  await button(page, 'تغییر مشتری').click()
  await row(page, name).click()
}

async function chooseFirstFreeTime(page: Page) {
  await button(page, 'اولین نوبت خالی').click()
  // Besides being checked, the time has to be on the screen: the page must have moved to it.
  await expect(chosenTime(page)).toBeInViewport()
}

/** A colleague books today's first free time for one. */
async function takeFirstManicure(salon: Salon) {
  // Asks for the same day and service as the tests that use this, so it takes the very time that
  // their page has chosen.
  const question = new URLSearchParams({ date: '2026-05-10', serviceIds: 'toranj-manicure' })
  const slots = await salon.call<AvailableSlot[]>(owner, 'GET', `${SALON}/appointments/slots?${question}`)
  await salon.call(owner, 'POST', `${SALON}/appointments`, {
    customerId: 'toranj-customer-1',
    serviceIds: ['toranj-manicure'],
    scheduledDate: slots.find(({ isAvailable }) => isAvailable)?.startTime,
  })
}

/** The times on the screen have grown old, so the search asks anew; it ends once the returned function is called. */
async function beginSearch(page: Page): Promise<() => void> {
  // The times have to be there before the clock moves on, or there would be nothing that could
  // grow old.
  await expect(times(page)).toBeVisible()
  await page.clock.fastForward('01:00')
  const release = await holdBack(page, /\/slots\?/)
  // Overtaken before it has asked, it is over at once.
  const asks = page.waitForRequest(/\/slots\?/)
  await button(page, 'اولین نوبت خالی').click()
  // Returns once the request is out, so the caller knows that the search is running and can do
  // something in the middle of it.
  await asks
  return release
}

/** The book was read before the visit is there. */
async function startFromBook(page: Page) {
  await page.goto('/appointments')
  // Having been in the book first also leaves it one step behind the form, which the tests that go
  // back rely on.
  await expect(page.getByText(persian('برنامه هفتگی'))).toBeVisible()
  await startAnother(page)
}

async function startAnother(page: Page) {
  await button(page, 'نوبت جدید').click()
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await row(page, NAME).click()
  await button(page, 'انتخاب خدمت').click()
  await row(page, 'براشینگ').click()
  await button(page, 'تایید').click()
  await chooseFirstFreeTime(page)
}

/** In the book, under its day. */
async function expectInBook(page: Page) {
  // The address has to end here, so the form itself, /appointments/create, doesn't count as the
  // book.
  await expect(page).toHaveURL(/\/appointments$/)
  await expect(page.getByRole('button', { name: NAME }).first()).toBeVisible()
}

test('a known customer calls and is booked for the first free time in seven taps', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await page.goto('/appointments/create')
  let taps = 0
  // Counts the taps where they are made, so the number at the end can't drift from the steps.
  const tap = async (target: ReturnType<typeof button>) => {
    taps += 1
    await tapInTurn(target)
  }
  await tap(page.getByRole('button', { name: persian('انتخاب مشتری') }))
  // Typing needs no tap of its own.
  await expect(page.getByRole('searchbox')).toBeFocused()
  // The keys go to whatever has the focus, which is why the focus of the search field is checked
  // first.
  await page.keyboard.type('شهلا')
  await tap(row(page, NAME))
  await tap(button(page, 'انتخاب خدمت'))
  await tap(row(page, 'براشینگ'))
  await tap(button(page, 'تایید'))
  await tap(button(page, 'اولین نوبت خالی'))
  await expect(chosenTime(page)).toBeInViewport()
  await tap(button(page, 'ثبت نوبت'))
  await expectInBook(page)
  // Opening the customers, her name, opening the services, the service, accepting it, the first
  // free time, and booking: seven.
  expect(taps).toBe(7)

  // After a reload the visit can't come from what the page remembered; the salon must have handed
  // it out.
  await page.reload()
  await expectInBook(page)
  expect(await listVisits(salon, customer)).toHaveLength(1)
})

test('a new customer is added and booked without leaving the page', async ({ page, salon, signIn }) => {
  await signIn(receptionist)
  await page.goto('/appointments/create?prefillServiceId=toranj-manicure')
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await button(page, 'افزودن مشتری جدید').click()
  const form = sheet(page, 'مشتری جدید')
  await form.getByLabel(persian('نام و نام خانوادگی')).fill('Shahla')
  await expect(form.getByText(persian('فقط حروف فارسی مجاز است'))).toBeVisible()
  await form.getByLabel(persian('نام و نام خانوادگی')).fill(NAME)
  // The number is inserted in one piece, as when pasted, and with the country's code. Below it has
  // to appear as ۰۹۱۲۱۱۱۰۰۲۲: +98 has become 0 and the blanks are gone.
  await form.getByLabel(persian('شماره تماس')).focus()
  await page.keyboard.insertText('+98 912 111 00 22')

  // Its answer gets lost: the form says so and stays, and nothing is sent a second time.
  await salon.fail({ method: 'POST', path: '/v1/business/:businessId/customers', hangUp: 'before' })
  await button(page, 'افزودن').click()
  await expect(page.getByText(persian('خطا در ارتباط با سرور'))).toBeVisible()
  // Two quick presses on the same button have to send one request.
  await button(page, 'افزودن').dblclick()
  await expect(form).toBeHidden()
  await expect(sheet(page)).toHaveCount(0)
  await expect(page.getByText('۰۹۱۲۱۱۱۰۰۲۲')).toBeVisible()
  // One call got lost and the double click made one more, so two in all; a third would mean that
  // it was sent twice.
  expect(await countCalls(salon, 'POST /v1/business/:businessId/customers')).toBe(2)
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
})

test('a customer who moves under the thumb while she is searched for is not chosen', async ({
  page,
  salon,
  signIn,
}) => {
  // Both share a first name. The test counts on the second standing above the first: narrowing the
  // search to the first moves her up, while the second stays where she was.
  const first = await addCustomer(salon, { name: 'ژاله زارع', phone: '09121110031' })
  const second = await addCustomer(salon, { name: 'ژاله امینی', phone: '09121110032' })
  // Waits for the number of rows, so that the next press meets the new result and not the old
  // list.
  const search = async (words: string, found: number) => {
    await searchCustomer(page, words)
    await expect(sheet(page).getByRole('listitem')).toHaveCount(found)
  }
  await signIn(owner)
  await page.goto('/appointments/create')
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await search('ژاله', 2)
  const goOn = await stopMotion(page)
  await search(first.name, 1)
  // The press is forced, because an ordinary one would wait until the row stands still and miss
  // the moment that matters.
  await row(page, first.name).click({ force: true })
  await goOn()
  // The list can still be searched, so the press before has chosen nobody.
  await search('ژاله', 2)
  // Waits until the second customer's row can be pressed with both on the screen, so the next
  // search starts from a settled list.
  await row(page, second.name).click({ trial: true })

  // Who stays where she was is chosen at once.
  await stopMotion(page)
  await search(second.name, 1)
  await row(page, second.name).click({ force: true })
  await expect(page.getByRole('main').getByText(second.name)).toBeVisible()
})

test('the phone’s back closes a list that was opened, and the booking goes on', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  // Begins in the book, so that there is a page to go back to once the list is closed.
  await page.goto('/appointments')
  await page.getByRole('navigation').getByText(persian('نوبت جدید')).click()
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await searchCustomer(page, 'شهلا')
  await row(page, customer.name).click()
  await button(page, 'انتخاب خدمت').click()
  await expect(row(page, 'براشینگ')).toBeVisible()
  // The first step back may close the list alone; the customer and the address of the form have to
  // stay. The second one below leaves the form.
  await page.goBack()
  await expect(sheet(page)).toBeHidden()
  await expect(page.getByText(NAME)).toBeVisible()
  await expect(page).toHaveURL(/\/appointments\/create$/)
  await page.goBack()
  await expect(page).toHaveURL(/\/appointments$/)
})

test('a booking opened from the home screen outlives a step back from the list of customers', async ({
  page,
  signIn,
}) => {
  await signIn(receptionist)
  // The form is opened by its address, without the book before it.
  await page.goto('/appointments/create?prefillServiceId=toranj-haircut')
  const service = page.getByRole('main').getByText(persian('کوتاهی مو'))
  await expect(service).toBeVisible()
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await expect(sheet(page)).toBeVisible()
  await page.goBack()
  await expect(sheet(page)).toBeHidden()
  await expect(service).toBeVisible()
  await page.goBack()
  // The book wasn't visited in this test, yet the way back has to lead there.
  await expect(heading(page, 'نوبت‌ها')).toBeVisible()
})

test('a receptionist books what only a colleague does', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(receptionist)
  // The wait is set up before the page opens, so the request can't go by unseen. It has to name a
  // member, though the receptionist has picked nobody.
  const herTimes = page.waitForRequest(/\/slots\?.*personnelId=/)
  await startBooking(page, customer, 'toranj-manicure')
  await herTimes
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
  const [visit] = await listVisits(salon, customer)
  // The visit belongs to the colleague who does the service, not to the one who booked it.
  expect(visit?.personnel?.member?.name).toBe(accounts.secondSpecialist.name)
})

test('the owner says who does it', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await member(page, accounts.specialist.name).click()
  await chooseFirstFreeTime(page)

  // What she only tries out in the list is taken back whole, though nobody but herself does it; so the time stays.
  await button(page, 'انتخاب').click()
  // Takes the haircut out and puts the facial in, so cancelling has to undo both.
  await row(page, 'کوتاهی مو').click()
  await row(page, 'فیشیال').click()
  await button(page, 'انصراف').click()
  await expect(button(page, 'حذف کوتاهی مو')).toBeVisible()
  await expect(button(page, 'حذف فیشیال')).toBeHidden()
  await expect(member(page, accounts.specialist.name)).toBeChecked()
  // Opening the calendar and accepting the same day must not lose the chosen time; without a time
  // the booking below couldn't be sent.
  await page.getByRole('combobox', { name: persian('انتخاب تاریخ نوبت') }).click()
  await button(page, 'تایید').click()

  await button(page, 'ثبت نوبت').click()
  await expect(page.getByText(persian('نوبت با موفقیت ثبت شد.', { exact: true }))).toBeVisible()
  await expectInBook(page)
  const [visit] = await listVisits(salon, customer)
  expect(visit?.personnel?.member?.name).toBe(accounts.specialist.name)
})

test('a stylist whose booking goes to a colleague reads to whom', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(accounts.specialist)
  await startBooking(page, customer, 'toranj-manicure')
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  // The message adds who does the visit, because it isn't the stylist who is signed in.
  const words = `نوبت با موفقیت ثبت شد. پرسنل نوبت: ${accounts.secondSpecialist.name}`
  await expect(page.getByText(persian(words))).toBeVisible()
})

test('a receptionist who cuts hair too books two customers for the same hour, and says for whom', async ({
  page,
  salon,
  signIn,
}) => {
  const first = await addCustomer(salon)
  // Both have the same name, since startBooking waits for NAME; the phone tells them apart.
  const second = await addCustomer(salon, { name: NAME, phone: '09121110023' })
  // Gives the receptionist the haircut, so that two members can do it and there is somebody to
  // choose.
  await salon.call(owner, 'PUT', `${SALON}/personnel/member-elham/services`, { serviceIds: ['toranj-haircut'] })
  await signIn(receptionist)
  for (const [customer, { name }] of [
    [first, accounts.specialist],
    [second, receptionist],
  ] as const) {
    await startBooking(page, customer)
    // Each booking starts with the automatic choice; who was picked for the first customer must
    // not carry over to the second.
    await expect(member(page, 'خودکار')).toBeChecked()
    await member(page, name).click()
    // The same quarter past twelve has to be free again for the second customer, since another
    // member does her visit.
    await times(page).getByRole('radio', { name: '۱۲:۱۵' }).click()
    await button(page, 'ثبت نوبت').click()
    await expectInBook(page)
  }
  // The visits are put together in the order of the customers, so the names can be compared as a
  // list.
  const visits = [await listVisits(salon, first), await listVisits(salon, second)].flat()
  expect(visits.map(({ personnel }) => personnel?.member?.name)).toEqual([accounts.specialist.name, receptionist.name])
})

test('a member who can’t do one service more gives way, and comes back when it is dropped or exchanged', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  // One member does both services, so adding the facial leaves somebody to do the visit, but not
  // the one who was picked.
  await salon.call(owner, 'PUT', `${SALON}/personnel/member-mahsa/services`, {
    serviceIds: ['toranj-haircut', 'toranj-facial'],
  })
  await signIn(owner)
  await startBooking(page, customer)
  await member(page, accounts.specialist.name).click()
  await button(page, 'انتخاب').click()
  await row(page, 'فیشیال').click()
  await button(page, 'تایید').click()
  const notice = page.getByText(persian('پرسنل انتخاب‌شده با خدمات فعلی سازگار نیست'))
  await expect(notice).toBeVisible()
  await expect(member(page, 'خودکار')).toBeChecked()
  // Once the facial is gone the member who gave way is checked again, without being tapped.
  await button(page, 'حذف فیشیال').click()
  await expect(member(page, accounts.specialist.name)).toBeChecked()
  await expect(notice).toBeHidden()

  // Now the cart is emptied before another service goes in. The choice has to outlive the moment
  // in which no service is there.
  await button(page, 'حذف کوتاهی مو').click()
  await button(page, 'انتخاب خدمت').click()
  await row(page, 'براشینگ').click()
  await button(page, 'تایید').click()
  await expect(member(page, accounts.specialist.name)).toBeChecked()
})

test('whoever was picked does the visit, also while nobody knows yet who else could', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await member(page, owner.name).click()
  await button(page, 'انتخاب').click()
  await row(page, 'رنگ کامل مو').click()
  await button(page, 'تایید').click()
  // The owner can't do the second service, so she is no longer among those on offer.
  await expect(member(page, owner.name)).toBeHidden()
  // The only one who can do both is named.
  await expect(member(page, accounts.specialist.name)).toBeChecked()
  // From here on the page isn't told who can do the changed services, until the visit is stored.
  const release = await holdBack(page, /assignable-staff/)
  await button(page, 'انتخاب').click()
  await row(page, 'براشینگ').click()
  // A second press on the colour takes it out again, so the cart now holds the haircut and the
  // blow-dry.
  await row(page, 'رنگ کامل مو').click()
  await button(page, 'تایید').click()
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  // The salon is asked repeatedly, since the booking may still be on its way. The list has to have
  // exactly one visit, done by the owner who was picked first.
  await expect.poll(() => listVisits(salon, customer)).toMatchObject([{ personnel: { member: { name: owner.name } } }])
  release()
})

test('a receptionist who drops a service is no longer bound to the one who does it', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(receptionist)
  await startBooking(page, customer, 'toranj-color')
  await button(page, 'انتخاب').click()
  // Struck through, because nobody does the manicure together with the colour that is already in
  // the cart.
  await expect(row(page, 'مانیکور').getByText('مانیکور')).toHaveCSS('text-decoration-line', 'line-through')
  await row(page, 'براشینگ').click()
  await button(page, 'تایید').click()
  // The address has to end with the blow-dry and hold no further parameter after its first, so
  // this is the answer for the blow-dry alone and not the earlier one for both.
  const staffAnswer = page.waitForResponse(/assignable-staff\?[^&]*blowdry$/)
  await button(page, 'حذف رنگ کامل مو').click()
  await staffAnswer
  await chooseFirstFreeTime(page)
  const booking = page.waitForRequest((request) => request.method() === 'POST' && /appointments$/.test(request.url()))
  await button(page, 'ثبت نوبت').click()
  // With no member in what is sent, the salon is free to choose one. A leftover id would bind the
  // visit to the one who does the colour.
  expect((await booking).postDataJSON()).not.toHaveProperty('personnelId')
})

test('when the staff can’t be read, the service decides who does the visit', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  // Refuses far more often than the page will ask, so the staff stay unknown throughout the test.
  await salon.fail({ path: `${VISITS}/assignable-staff`, times: 99, refuse: { status: 404 } })
  await signIn(owner)
  await startBooking(page, customer)
  await button(page, 'انتخاب').click()
  await row(page, 'براشینگ').click()
  await button(page, 'تایید').click()
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
  const [visit] = await listVisits(salon, customer)
  // Both services end up in one visit, even though the page never learned who could do them.
  expect(visit?.services).toHaveLength(2)
})

test('a customer picked by hand stays when the link’s customer arrives late', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  // Her data is held back, so somebody else can be picked before she appears.
  const release = await holdBack(page, /customers\/toranj-customer-1$/)
  await signIn(owner)
  await page.goto('/appointments/create?customer=toranj-customer-1&prefillServiceId=toranj-manicure')
  await button(page, 'تغییر مشتری').click()
  await row(page, NAME).click()
  // The wait is set up before the release; set up afterwards, it could miss the answer and hang.
  const lateAnswer = page.waitForResponse(/customers\/toranj-customer-1$/)
  release()
  await lateAnswer
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
  // The visit is looked up under the customer picked by hand, so one booked for the link's
  // customer would leave this list empty.
  expect(await listVisits(salon, customer)).toHaveLength(1)
})

test('a follow-up that is due takes the place of the cart, also after a reload', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/appointments/create?customer=toranj-customer-3&prefillServiceId=toranj-haircut')
  // Accepts the follow-up that the page offers this customer, which replaces the haircut instead
  // of joining it.
  await button(page, 'افزودن').click()
  await expect(button(page, 'حذف کوتاهی مو')).toBeHidden()
  // The follow-up is written into the address, and that is what the reload below can restore it
  // from.
  await expect(page).toHaveURL(/maintenanceServiceId=toranj-lashes-refill/)
  await page.reload()
  await expect(button(page, 'حذف ترمیم اکستنشن مژه')).toBeVisible()
})

test('a booking says that it worked, also where the book doesn’t show it at once', async ({ page, salon, signIn }) => {
  const { id } = await addCustomer(salon)
  await signIn(owner)
  // The 14th lies four days ahead of the day on which the tests begin, so the visit isn't among
  // today's.
  await page.goto(`/appointments/create?customer=${id}&date=2026-05-14&prefillServiceId=toranj-manicure`)
  await times(page).getByRole('radio', { disabled: false }).first().click()
  await button(page, 'ثبت نوبت').click()
  await expect(page.getByText(persian('نوبت با موفقیت ثبت شد.'))).toBeVisible()
})

test('a price list that could not be read is asked for again', async ({ page, salon, signIn }) => {
  // Two refusals cover the first reading and one more try. The wait below lets both be used up, so
  // that the tap on the retry button gets the list.
  await salon.fail({ path: '/v1/business/:businessId/services', times: 2, refuse: { status: 500 } })
  await signIn(receptionist)
  await page.goto('/appointments/create')
  await expect.poll(async () => (await salon.calls())['GET /v1/business/:businessId/services']).toBe(2)
  await button(page, 'انتخاب خدمت').click()
  await button(page, 'تلاش مجدد').click()
  await expect(row(page, 'براشینگ')).toBeVisible()
})

test('a new salon defines its first service and finds the booking as it was', async ({ page, salon, signIn }) => {
  // A salon that has just been made has no services yet, which is what brings up the offer to
  // define the first.
  const { id: businessId } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  const about = { name: NAME, phone: '09121110022', gender: 'female' }
  await salon.call(owner, 'POST', `/business/${businessId}/customers`, about)
  // Signs her in to the new salon; its customer wouldn't be found in the one the other tests use.
  await signIn(owner, { businessId })
  await page.goto('/appointments/create')
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await row(page, NAME).click()
  await button(page, 'انتخاب خدمت').click()
  await button(page, 'تعریف اولین خدمت').click()
  // The way back is carried in the address, encoded, with the customer in it:
  // /appointments/create?customer= and her id.
  await expect(page).toHaveURL(/\/services\/create\?returnTo=%2Fappointments%2Fcreate%3Fcustomer%3D/)
  await page.goBack()
  await expect(page.getByText(NAME)).toBeVisible()
})

test('while another day loads, no time of the old one can be pressed', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)

  // Held back after the first day's times have been read and one is chosen, so the next request is
  // the one for the new day.
  const release = await holdBack(page, /\/slots\?/)
  await page.getByRole('combobox', { name: persian('انتخاب تاریخ نوبت') }).click()
  // The 22nd is the 12th of May, two days on.
  await sheet(page).getByText('۲۲', { exact: true }).click()
  await button(page, 'تایید').click()
  await expect(page.getByRole('status', { name: persian('در حال دریافت زمان‌های در دسترس') })).toBeVisible()
  // Names with a colon are times; the members are radio buttons too and would otherwise be
  // counted.
  await expect(page.getByRole('radio', { name: /:/ })).toHaveCount(0)
  await expect(button(page, 'ثبت نوبت')).toBeDisabled()
  release()
  await expect(times(page)).toBeVisible()
  // The time chosen for the old day must not be taken over into the new one.
  await expect(chosenTime(page)).toHaveCount(0)
})

test('a booking that was left open overnight goes on with today’s times', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)
  // The salon and the page have clocks of their own, so both are moved: 05:30 UTC on the 11th is
  // 09:00 in Tehran, 23 hours after ten on Sunday.
  await salon.set({ now: '2026-05-11T05:30:00.000Z' })
  await page.clock.fastForward('23:00:00')
  await expect(page.getByRole('combobox', { name: persian('انتخاب تاریخ نوبت') })).toContainText('۲۱')
  await expect(times(page)).toBeVisible()
  // The time chosen yesterday has lapsed, so nothing can be booked until a new one is chosen.
  await expect(button(page, 'ثبت نوبت')).toBeDisabled()
})

test('the first free time among those on the screen is chosen without waiting', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await expect(times(page)).toBeVisible()
  // These requests are not let go in this test. A search that asked the salon again would hang, so
  // the time has to come from those already shown.
  await holdBack(page, /\/slots\?/)
  await chooseFirstFreeTime(page)
})

test('a search for the first free time that is overtaken chooses nothing', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  const release = await beginSearch(page)
  // The last free time is used, because the search itself would choose the first; so the two
  // outcomes can be told apart.
  const lastTime = times(page).getByRole('radio', { disabled: false }).last()
  await lastTime.click()
  // Her tap doesn't end the search: the button stays locked until the held answer comes.
  await expect(button(page, 'اولین نوبت خالی')).toBeDisabled()
  release()
  // Enabled again means that the search is over, and from then on her own choice can be checked.
  await expect(button(page, 'اولین نوبت خالی')).toBeEnabled()
  await expect(lastTime).toBeChecked()

  // Makes the times old once more, so that the second search has to ask the salon and meets the
  // refusals.
  await page.clock.fastForward('01:00')
  await salon.fail({ path: `${VISITS}/slots`, times: 2, refuse: { status: 500 } })
  await button(page, 'اولین نوبت خالی').click()
  await expect(page.getByText(persian('دریافت زمان‌های در دسترس ناموفق بود'))).toBeVisible()
})

test('the first free time is found also while she looks into the services', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  const release = await beginSearch(page)
  await button(page, 'انتخاب').click()
  await expect(row(page, 'براشینگ')).toBeVisible()
  release()
  // The open sheet hides the page from assistive technology, and a search by role passes over what
  // is hidden unless told otherwise. The colon again keeps the members out.
  await expect(page.getByRole('radio', { name: /:/, checked: true, includeHidden: true })).toHaveCount(1)
  // Accepting the list without a change must leave the time that was found.
  await button(page, 'تایید').click()
  await expect(sheet(page)).toBeHidden()
  await expect(chosenTime(page)).toHaveCount(1)
})

test('whoever leaves before the answer still learns that nothing was booked', async ({ page, salon, signIn }) => {
  await addCustomer(salon)
  await signIn(owner)
  await startFromBook(page)
  // The connection breaks before the salon has done anything, so no visit exists and the message
  // of failure is true.
  await salon.fail({ method: 'POST', path: VISITS, hangUp: 'before' })
  // The address has to end after the word: that is where a booking is sent, whereas the book is
  // read with a query behind it.
  const release = await holdBack(page, /toranj\/appointments$/)
  await button(page, 'ثبت نوبت').click()
  await page.goBack()
  await expect(page).toHaveURL(/\/appointments$/)
  await expect(page.getByText(persian('برنامه هفتگی'))).toBeVisible()
  release()
  // The message has to appear in the book, although the form that sent the booking is gone.
  await expect(page.getByText(persian('ثبت نوبت ناموفق بود'))).toBeVisible()
})

/** The visit is stored, and nobody hears of it. */
async function bookInVain(page: Page, salon: Salon, customer: Customer) {
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)
  const lost = { path: VISITS, refuse: { status: 504 } }
  // The salon stores the visit and then answers with an error. The next reading of the visits is
  // refused as well, so the page can't find out at once that the booking did work.
  await salon.fail({ ...lost, method: 'POST', afterWork: true, next: { ...lost, method: 'GET' } })
  await button(page, 'ثبت نوبت').click()
  await expect(page.getByRole('alert')).toBeVisible()
}

test('a visit that was stored while the page was loading anew is told of before another is booked', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)
  // The page is loaded anew while the booking is on its way, so its answer finds nobody to show
  // it.
  await reloadOverAnswer(page, /\/toranj\/appointments$/, () => button(page, 'ثبت نوبت').click())
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  // Instead of a second visit she gets the way to the first, and within sight.
  await expect(page.getByRole('link', { name: persian('مشاهده نوبت') })).toBeInViewport()
  expect(await listVisits(salon, customer)).toHaveLength(1)
})

// The same steps run twice: what the page knows about the lost answer has to last on the open page
// and also through a reload.
for (const { way, comeBack } of [
  { way: 'on the same page', comeBack: async () => {} },
  { way: 'after a reload', comeBack: (page: Page) => page.reload() },
]) {
  test(`a visit whose answer got lost is not booked again at another time, ${way}`, async ({ page, salon, signIn }) => {
    const customer = await addCustomer(salon)
    const other = await addCustomer(salon, { name: 'مینا سپهری', phone: '09121110033' })
    await signIn(owner)
    await bookInVain(page, salon, customer)

    await comeBack(page)
    // Another time than the one lost, so the salon itself has no reason to refuse it; the page has
    // to notice the earlier visit.
    await times(page).getByRole('radio', { disabled: false }).last().click()
    await button(page, 'ثبت نوبت').click()
    const wayToIt = page.getByRole('link', { name: persian('مشاهده نوبت') })
    await expect(wayToIt).toBeInViewport()
    const [stored, ...others] = await listVisits(salon, customer)
    // The link leads to the visit that was really stored, whose id the page had never been given
    // in an answer to the booking.
    await expect(wayToIt).toHaveAttribute('href', `/appointments/${stored?.id}`)
    expect(others).toEqual([])

    // It is said of her alone.
    await changeCustomer(page, other.name)
    await expect(wayToIt).toBeHidden()
    // Back at the first customer the service and time are still chosen, so the next press can
    // book, and this time it goes through.
    await changeCustomer(page, customer.name)

    // A customer may have two visits.
    await button(page, 'ثبت نوبت').click()
    await expectInBook(page)
    expect(await listVisits(salon, customer)).toHaveLength(2)
  })
}

test('without a connection times and customers say so, and come by themselves later', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await button(page, 'تغییر مشتری').click()
  await expect(row(page, NAME)).toBeVisible()
  await context.setOffline(true)
  // The list was read before the connection broke, but this search needs a new answer.
  await searchCustomer(page, 'شهلا')
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await context.setOffline(false)
  // Nobody taps the retry button: the press waits until the list has come back by itself and shows
  // her.
  await row(page, NAME).click()

  const colleague = member(page, accounts.specialist.name)
  await expect(colleague).toBeVisible()
  await context.setOffline(true)
  // Choosing a member asks for her own times, which can't be read now.
  await colleague.click()
  await expect(page.getByText(persian('دریافت زمان‌های در دسترس ناموفق بود'))).toBeVisible()
  await context.setOffline(false)
  await expect(times(page)).toBeVisible()
})

test('a time that was taken meanwhile is exchanged for the next free one', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer, 'toranj-manicure')
  await chooseFirstFreeTime(page)

  // Taken after the page has chosen its time, so the page learns of it from the refusal.
  await takeFirstManicure(salon)
  await button(page, 'ثبت نوبت').click()
  await button(page, 'اعمال زمان پیشنهادی').click()
  // Once the suggestion is taken up it is gone, and the booking can be sent again with the new
  // time.
  await expect(button(page, 'اعمال زمان پیشنهادی')).toBeHidden()
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
})

test('whoever comes back to the app is offered no time that was taken since', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer, 'toranj-manicure')
  await chooseFirstFreeTime(page)
  await takeFirstManicure(salon)
  await page.clock.fastForward('01:00')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  // The choice is still marked, but that time can no longer be booked: she sees what became of it
  // instead of losing it silently.
  await expect(chosenTime(page)).toBeDisabled()
})

test('back from a call she taps another hour while the times are read again, and that one is booked', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(receptionist)
  await startBooking(page, customer, 'toranj-manicure')
  // From tomorrow, the search leads back to today.
  await expect(times(page)).toBeVisible()
  await page.getByRole('combobox', { name: persian('انتخاب تاریخ نوبت') }).click()
  await sheet(page).getByText('۲۲', { exact: true }).click()
  await button(page, 'تایید').click()
  await chooseFirstFreeTime(page)
  await times(page).getByRole('radio', { name: '۱۸:۰۰' }).click()
  // The place of this time is measured while everything is still, since later it is tapped by its
  // position.
  const later = times(page).getByRole('radio', { name: '۱۸:۱۵' })
  const place = await later.boundingBox()
  if (!place) throw new Error('Nothing to tap')

  // Held back before the clock moves, so the new reading stays open for as long as the tap needs.
  const release = await holdBack(page, /\/slots\?/)
  await page.clock.fastForward('01:00')
  const asks = page.waitForRequest(/\/slots\?/)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await asks
  // A tap on a point of the screen doesn't wait for anything, as a press on a locator would. It
  // succeeds only if the times are still in their place and usable during the reading.
  await page.touchscreen.tap(place.x + place.width / 2, place.y + place.height / 2)
  await expect(later).toBeChecked()
  release()
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
  // 14:45 UTC is 18:15 in Tehran, the time she tapped last, and not the 18:00 chosen before.
  expect(await listVisits(salon, customer)).toMatchObject([{ scheduledDate: '2026-05-10T14:45:00.000Z' }])
})

test('a customer and a service that a colleague has removed leave the booking', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer, 'toranj-haircut-blowdry')
  await chooseFirstFreeTime(page)
  // Both are removed after the page has taken them up, so it still shows them when the booking is
  // sent.
  await salon.call(manager, 'DELETE', `${SALON}/services/toranj-haircut-blowdry`)
  await salon.call(manager, 'DELETE', `${SALON}/customers/${customer.id}`)
  await button(page, 'ثبت نوبت').click()
  await expect(page.getByRole('alert').getByText(persian('مورد درخواستی پیدا نشد.'))).toBeVisible()

  // This button stands where no customer is chosen: after the refusal the form has let go of her.
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  // The entry for a new customer shows that the list is drawn; without that wait, the missing name
  // would prove nothing.
  await expect(row(page, 'افزودن مشتری جدید')).toBeVisible()
  await expect(row(page, NAME)).toHaveCount(0)
  await page.keyboard.press('Escape')
  await button(page, 'انتخاب خدمت').click()
  await expect(row(page, 'کوتاهی مو')).toBeVisible()
  await expect(row(page, 'کوتاهی و براشینگ')).toHaveCount(0)
})

test('a day that was closed meanwhile leads to the working hours', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer)
  await chooseFirstFreeTime(page)
  const schedule = await salon.call<{ dayOfWeek: string }[]>(owner, 'GET', `${SALON}/working-hours`)
  // Sends back the hours as they were read, with each day closed, so the chosen time is refused
  // because of its day and not because it is taken.
  await salon.call(owner, 'PUT', `${SALON}/working-hours`, {
    schedule: schedule.map((day) => ({ ...day, isOpen: false })),
  })
  await button(page, 'ثبت نوبت').click()
  // The reason has to be in sight, since the button that was pressed may be far from it.
  await expect(page.getByText(persian('این روز در ساعات کاری کسب‌وکار بسته است.'))).toBeInViewport()
  // The refused time is no longer chosen.
  await expect(button(page, 'ثبت نوبت')).toBeDisabled()
  const way = page.getByRole('link', { name: persian('ویرایش ساعات کاری') })
  await expect(way).toHaveAttribute('href', '/settings/working-hours')
})

test('once a booking has used up the SMS credit the salon is warned, and books all the same', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  // One credit is enough for the first booking; the second one finds none left.
  await salon.set({ smsCredits: { credits: 1 } })
  await signIn(owner)
  await startFromBook(page)
  await button(page, 'ثبت نوبت').click()
  await expectInBook(page)
  await startAnother(page)
  await button(page, 'ثبت نوبت').click()
  await expect(sheet(page, 'اعتبار پیامک کافی نیست')).toBeVisible()
  // The question comes before anything is sent, so there is still one visit while it stands open.
  expect(await listVisits(salon, customer)).toHaveLength(1)
  await button(page, 'ادامه و ثبت نوبت').click()
  await expectInBook(page)
})

test('whoever buys SMS credit from within a booking comes back to its customer, day and service', async ({
  page,
  salon,
  signIn,
}) => {
  await addCustomer(salon)
  await salon.set({ smsCredits: { credits: 0 } })
  await signIn(owner)
  await startFromBook(page)
  const day = page.getByRole('combobox', { name: persian('انتخاب تاریخ نوبت') })
  await day.click()
  await sheet(page).getByText('۲۲', { exact: true }).click()
  await button(page, 'تایید').click()
  const goToCredit = async () => {
    // The time is chosen anew on each round: what has to survive the way to the shop is the
    // customer, the service and the day.
    await times(page).getByRole('radio', { disabled: false }).first().click()
    await button(page, 'ثبت نوبت').click()
    await button(page, 'خرید بسته پیامک').click()
  }
  const comeBack = async () => {
    await button(page.getByRole('banner'), 'بازگشت').click()
    await expect(page.getByText(NAME)).toBeVisible()
    await expect(button(page, 'حذف براشینگ')).toBeVisible()
    await expect(day).toContainText('۲۲')
  }
  await goToCredit()
  await comeBack()
  // One step back from the form leads straight to the book, so the detour hasn't left further
  // pages in between.
  await page.goBack()
  await expect(page).toHaveURL(/\/appointments$/)
  await page.goForward()

  await goToCredit()
  await button(page, 'خرید بسته نقره‌ای').click()
  await confirm(page).click()
  await endAtGateway(page, '۸۰۰٬۰۰۰')
  // The way back from a finished payment has to end at the same booking as the way back from the
  // shop.
  await back(page).click()
  await comeBack()
})

test('a booking of several services that was left to buy SMS credit asks for all of them again', async ({
  page,
  salon,
  signIn,
}) => {
  await addCustomer(salon)
  await salon.set({ smsCredits: { credits: 0 } })
  await signIn(owner)
  await startFromBook(page)
  // Adds the colour to the blow-dry that is already there, so the cart holds two services when she
  // leaves.
  await button(page, 'انتخاب').click()
  await row(page, 'رنگ کامل مو').click()
  await button(page, 'تایید').click()
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await button(page, 'خرید بسته پیامک').click()
  await button(page.getByRole('banner'), 'بازگشت').click()
  await expect(page.getByText(NAME)).toBeVisible()
  // The customer is still there, while the services have to be chosen again; half of the cart must
  // not come back as if it were whole.
  await expect(button(page, 'انتخاب خدمت')).toBeVisible()
})

test('a service that nobody does together with the others becomes a visit of its own, and the first booking goes on', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  // Without credit each booking raises the question about SMS first, which the book helper below
  // answers.
  await salon.set({ smsCredits: { credits: 0 } })
  await signIn(manager)
  await page.goto('/appointments')
  await page.getByRole('navigation').getByText(persian('نوبت جدید')).click()
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await row(page, NAME).click()
  await button(page, 'انتخاب خدمت').click()
  await row(page, 'رنگ کامل مو').click()
  await row(page, 'براشینگ').click()
  await row(page, 'ترمیم ریشه').click()
  // The root touch-up doesn't go together with the full colour: the list explains why instead of
  // adding it.
  await expect(sheet(page).getByText(persian('ترمیم را جدا از خدمت اصلی ثبت کنید.'))).toBeVisible()
  await expect(row(page, 'مانیکور').getByText('مانیکور')).toHaveCSS('text-decoration-line', 'line-through')
  await row(page, 'مانیکور').click()
  // Opens a second booking for the manicure alone, with the same customer, while the first is set
  // aside with its services.
  await button(page, 'ثبت به‌صورت نوبت جدا').click()
  await expect(button(page, 'حذف مانیکور')).toBeVisible()
  await expect(button(page, 'حذف رنگ کامل مو')).toBeHidden()
  await expect(page.getByText(NAME)).toBeVisible()

  // The way back closes what is open, then leads to the booking that this one came from.
  const expectFirstBooking = async () => {
    await expect(page.getByText(NAME)).toBeVisible()
    await expect(button(page, 'حذف رنگ کامل مو')).toBeVisible()
    // Two buttons for removing, so the colour and the blow-dry are there and the manicure hasn't
    // been mixed in.
    await expect(page.getByRole('button', { name: persian('حذف') })).toHaveCount(2)
  }
  await button(page, 'انتخاب').click()
  await expect(row(page, 'براشینگ')).toBeVisible()
  // With a list open, the first step back closes just that; the second one below leaves the
  // separate booking.
  await page.goBack()
  await expect(sheet(page)).toBeHidden()
  await expect(button(page, 'حذف مانیکور')).toBeVisible()
  await page.goBack()
  await expectFirstBooking()

  // Once back, the separate visit is started a second time, so giving it up before must not have
  // used up the offer.
  await button(page, 'انتخاب').click()
  await expect(row(page, 'مانیکور').getByText('مانیکور')).toHaveCSS('text-decoration-line', 'line-through')
  await row(page, 'مانیکور').click()
  await button(page, 'ثبت به‌صورت نوبت جدا').click()
  const book = async () => {
    await chooseFirstFreeTime(page)
    await button(page, 'ثبت نوبت').click()
    await button(page, 'ادامه و ثبت نوبت').click()
  }
  await book()
  await expect(page.getByText(persian('نوبت جداگانه ثبت شد. نوبت اول هنوز ثبت نشده است.'))).toBeVisible()
  // After the separate visit is stored the form shows the first booking again, which still has to
  // be booked by itself.
  await expectFirstBooking()
  await book()
  await expectInBook(page)
  // The separate visit and the first one: neither was lost, and neither was booked twice.
  expect(await listVisits(salon, customer)).toHaveLength(2)
})

test('two services chosen before it is known that nobody does both: she reads so, and takes one out', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  // Held back before the page opens, so it can't know yet that the colour and the manicure need
  // different members.
  const release = await holdBack(page, /assignable-staff/)
  await startBooking(page, customer, 'toranj-color')
  await button(page, 'انتخاب').click()
  // Without that knowledge the manicure goes into the cart like an ordinary service; no separate
  // visit is offered.
  await row(page, 'مانیکور').click()
  await button(sheet(page), 'تایید').click()
  release()
  const notice = page.getByText(persian('برای پرسنل‌های مختلف، نوبت جدا ثبت کنید.'))
  await expect(notice).toBeVisible()
  // There is no member who does both, so there are no times to search through.
  await expect(button(page, 'اولین نوبت خالی')).toBeDisabled()
  await button(page, 'حذف مانیکور').click()
  await expect(notice).toBeHidden()
  // With one service left the search works again, without the page having been reloaded.
  await chooseFirstFreeTime(page)
})

test('a separate visit leads back to the first booking, also when a list was opened before its answer came', async ({
  page,
  salon,
  signIn,
}) => {
  const customer = await addCustomer(salon)
  await signIn(owner)
  await startBooking(page, customer, 'toranj-color')
  await button(page, 'انتخاب').click()
  await row(page, 'مانیکور').click()
  await button(page, 'ثبت به‌صورت نوبت جدا').click()
  await expect(button(page, 'حذف مانیکور')).toBeVisible()
  await chooseFirstFreeTime(page)
  // Kept to POST, so that the booking is held back and reading the visits isn't.
  const release = await holdBack(page, /\/appointments$/, 'POST')
  await button(page, 'ثبت نوبت').click()
  // The list is opened while the booking is still under way; its answer then has to close the list
  // and lead back to the first booking.
  await button(page, 'انتخاب').click()
  await expect(row(page, 'پدیکور')).toBeVisible()
  release()
  await expect(button(page, 'حذف رنگ کامل مو')).toBeVisible()
  await expect(sheet(page)).toHaveCount(0)
})

test('whoever may not book gets the form as soon as she may', async ({ page, salon, signIn }) => {
  // May look at the three things the form is made of, but may not book.
  const rights = ['appointment.read', 'service.read', 'customer.read']
  await salon.allow(receptionist, rights)
  await signIn(receptionist)
  await page.goto('/appointments/create')
  await expect(page.getByRole('heading', { name: persian('عدم دسترسی') })).toBeVisible()
  await salon.allow(receptionist, [...rights, 'appointment.create'])
  // Tells the page that it is being looked at again, which makes it read the rights anew; nothing
  // is reloaded.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(page.getByRole('button', { name: persian('انتخاب مشتری') })).toBeVisible()
})

test('whoever may not see the services reads so where they would stand, and nowhere else', async ({
  page,
  salon,
  signIn,
}) => {
  // The right to read services is missing, while booking and reading customers are allowed, so the
  // form itself opens.
  await salon.allow(receptionist, ['appointment.create', 'customer.read'])
  await signIn(receptionist)
  await page.goto('/appointments/create')
  await button(page, 'انتخاب خدمت').click()
  await expect(sheet(page).getByRole('heading', { name: persian('عدم دسترسی') })).toBeVisible()
  // Counts once, without waiting, at the moment when the sheet already says what is missing: a
  // message on top would say it twice.
  expect(await toasts(page).count()).toBe(0)
})

test('whoever may book but not look into the book learns that the visit stands', async ({ page, salon, signIn }) => {
  const customer = await addCustomer(salon)
  // At first the customers can't be read either, and the list says so in its place.
  await salon.allow(receptionist, ['appointment.create', 'service.read'])
  await signIn(receptionist)
  await page.goto('/appointments/create?prefillServiceId=toranj-manicure')
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await expect(sheet(page).getByRole('heading', { name: persian('عدم دسترسی') })).toBeVisible()

  // Now the form can be filled in. The right to read the book is still missing, and that is what
  // the rest of the test is about.
  await salon.allow(receptionist, ['appointment.create', 'service.read', 'customer.read'])
  await startBooking(page, customer, 'toranj-manicure')
  await chooseFirstFreeTime(page)
  await button(page, 'ثبت نوبت').click()
  await expect(page.getByText(persian('نوبت با موفقیت ثبت شد.'))).toBeVisible()
  // The book would turn her away, so she is led to the dashboard, and the message is what tells
  // her that the visit stands.
  await expect(page).toHaveURL(/\/dashboard$/)
  expect(await listVisits(salon, customer)).toHaveLength(1)
})
