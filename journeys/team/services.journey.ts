/*
 * Drives the service pages in a browser: defining, editing, switching off, removing and listing
 * services, and handing them to staff. findServices and listPerformers read the records back past
 * the page, so that a test sees what was stored and not merely what was shown, and
 * readBookingOffer opens what a booking would offer. A service and its staff are saved by separate
 * requests, and several tests make one of them fail, lose its answer or wait for the connection.
 * The price field shows a tenth of what the record holds: 550000 typed is 5_500_000 stored.
 */
import type { Page } from '@playwright/test'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { BusinessPersonnel } from '../../src/shared/lib/api/openapi/records/personnel'
import type { Service } from '../../src/shared/lib/api/openapi/records/services'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  persian,
  picker,
  SALON,
  type Salon,
  sheet,
  test,
  toasts,
} from '../support/journey'
import { openFromMenu } from '../support/menu'

const { owner, manager, specialist } = accounts
const SERVICES = '/v1/business/:businessId/services'
const ASSIGNMENT = '/v1/business/:businessId/personnel/:id/services'
const PARTLY_SAVED = 'خدمت ذخیره شد، اما مدت یا پرسنل آن ثبت نشد.'

const text = (page: Page, words: string) => page.getByText(persian(words)).first()
/**
 * The card is a link for editing, so who may not edit sees the service without it. The exact name
 * keeps a service apart from others whose longer names contain it.
 */
const card = (page: Page, name: string) => page.getByRole('link', { name: persian(`ویرایش ${name}`, { exact: true }) })
const bookable = (page: Page, name: string) => page.getByRole('switch', { name: persian(`برای ${name}`) })
/**
 * Stays within main, as an open sheet can have a search box of its own.
 */
const search = (page: Page, words: string) => page.getByRole('main').getByRole('searchbox').fill(words)

async function choose(page: Page, label: string, option: string) {
  await picker(page, label).click()
  await button(sheet(page), option).click()
  // Waits until the sheet is gone, because the next call looks for its option in whichever sheet
  // is open.
  await expect(sheet(page)).toHaveCount(0)
}

async function fillCustomService(page: Page, name: string) {
  await picker(page, 'خدمت').click()
  await sheet(page).getByRole('searchbox').fill(name)
  // The picker offers to create the name that was searched for; this is how a service outside the
  // catalogue is begun.
  await text(page, `ایجاد «${name}»`).click()
  await choose(page, 'مدت زمان', '۳۰ دقیقه')
  // Persian digits here, Latin ones in other tests: the field takes both.
  await field(page, 'قیمت').fill('۲۰۰۰۰۰')
}

/**
 * Looks inside the form, because a button outside it can bear the same name. It resolves when the
 * click is done, not when the service is saved, so callers have to wait for a sign of the outcome.
 */
const submit = (page: Page) =>
  page
    .locator('form')
    .getByRole('button', { name: persian('ایجاد خدمت') })
    .click()

/**
 * Gives a list and not a single record, so that a test can tell one service from two of the same
 * name.
 */
const findServices = async (salon: Salon, name: string) =>
  (await salon.call<Service[]>(owner, 'GET', `${SALON}/services?includeMaintenances=true`)).filter(
    (service) => service.name === name,
  )

/**
 * Goes by the name within each member's own services, so a service made in the browser can be
 * checked without its id. Members without assignedServices drop out.
 */
async function listPerformers(salon: Salon, name: string) {
  const team = await salon.call<BusinessPersonnel[]>(owner, 'GET', `${SALON}/personnel?limit=100`)
  return team.filter((member) => member.assignedServices?.some((held) => held.name === name)).map(({ id }) => id)
}

async function readBookingOffer(page: Page) {
  await openFromMenu(page, 'نوبت جدید')
  await button(page, 'انتخاب خدمت').click()
  const offer = sheet(page)
  // «براشینگ» is the sign that the list has loaded: without this wait, not.toContainText() would
  // also pass on an empty sheet. The sheet is left open for the caller.
  await expect(offer).toContainText('براشینگ')
  return offer
}

async function backToList(page: Page) {
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toHaveCount(0)
  await openFromMenu(page, 'مدیریت خدمات')
}

test('a new salon defines its first service in the middle of a booking', async ({ page, salon, signIn }) => {
  const { id: businessId } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  const about = { name: 'شهلا کامرانی', phone: '09121110022', gender: 'female' }
  const customer = await salon.call<Customer>(owner, 'POST', `/business/${businessId}/customers`, about)
  // Signs in to the new salon and not to the one behind SALON; the calls in this test use its id
  // as well.
  await signIn(owner, { businessId })
  await page.goto(`/appointments/create?customer=${customer.id}&date=2026-05-12`)
  await expect(text(page, about.name)).toBeVisible()
  await button(page, 'انتخاب خدمت').click()
  await button(page, 'تعریف اولین خدمت').click()
  await choose(page, 'خدمت', 'کوتاهی مو')
  // The catalogue proposes 45 minutes. The hour chosen instead is the one that must be booked at
  // the end.
  await expect(picker(page, 'مدت زمان')).toContainText('۴۵ دقیقه')
  await choose(page, 'مدت زمان', '۱ ساعت')
  await field(page, 'قیمت').fill('450000')
  await submit(page)
  await expect(text(page, 'ترمیم را می‌توانید بعداً از ویرایش تنظیم کنید')).toBeVisible()

  // Back in the booking, the customer from the address must still be chosen.
  await expect(text(page, about.name)).toBeVisible()
  await button(page, 'انتخاب خدمت').click()
  await button(sheet(page), 'کوتاهی مو', { exact: false }).click()
  await button(page, 'تایید').click()
  await page.getByRole('radio', { name: /۱۲:۰۰/ }).click()
  await button(page, 'ثبت نوبت').click()
  await expect(page).toHaveURL(/\/appointments$/)
  const visits = await salon.call<Appointment[]>(owner, 'GET', `/business/${businessId}/appointments`)
  // 12:00 in Iran, at UTC+3:30, is 08:30 UTC. The one-element arrays demand exactly one visit with
  // exactly one service.
  expect(visits).toMatchObject([{ scheduledDate: '2026-05-12T08:30:00.000Z', services: [{ duration: 60 }] }])
})

test('handing out a service takes none away that a colleague handed out meanwhile', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services/create')
  await fillCustomService(page, 'حنا')
  // A double tap on a slow phone: both presses are there before the page has drawn itself again.
  await page.locator('form').evaluate((form: HTMLFormElement) => {
    form.requestSubmit()
    form.requestSubmit()
  })
  // The form's own button has the same name.
  await expect(heading(page, 'خدمات')).toBeVisible()
  await button(page, 'ایجاد خدمت').click()
  await fillCustomService(page, 'وکس')

  const [henna] = await findServices(salon, 'حنا')
  // PUT replaces her whole list, and it does so while the form for «وکس» is already filled. Saving
  // that form must add to henna and keratin instead of writing back what the page had read before.
  await salon.call(owner, 'PUT', `${SALON}/personnel/member-elham/services`, {
    serviceIds: [henna?.id, 'toranj-keratin'],
  })
  await submit(page)
  await expect(page).toHaveURL(/\/services$/)
  // Two submits must have made one service.
  expect(await findServices(salon, 'حنا')).toHaveLength(1)
  for (const name of ['حنا', 'وکس', 'کراتین مو']) expect(await listPerformers(salon, name)).toContain('member-elham')
})

test('a service whose staff was refused is called stored, and a second press finishes it', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/services/create')
  await choose(page, 'خدمت', 'بافت مو')
  await submit(page)
  await expect(text(page, 'لطفاً مدت زمان را وارد کنید')).toBeVisible()
  await choose(page, 'مدت زمان', '۲ ساعت')
  await field(page, 'قیمت').fill('500000')
  // The service itself is stored and the requests for its staff are refused. The form has to tell
  // the two apart and keep its contents for another press.
  await salon.fail({ method: 'PUT', path: ASSIGNMENT, times: 2, refuse: { status: 422 } })
  await submit(page)
  await expect(text(page, PARTLY_SAVED)).toBeVisible()
  await expect(page.getByText(persian('سرویس اکنون پاسخ‌گو نیست'))).toHaveCount(0)
  await expect(picker(page, 'خدمت')).toContainText('بافت مو')

  // The second press must change the stored service and not make another: one record, with 120
  // minutes and the later price, 550000 × 10 = 5_500_000.
  await field(page, 'قیمت').fill('550000')
  await submit(page)
  await expect(page).toHaveURL(/\/services$/)
  expect(await findServices(salon, 'بافت مو')).toMatchObject([{ duration: 120, price: 5_500_000 }])
  // All six have the service in the end, those whose request was refused at first included.
  expect(await listPerformers(salon, 'بافت مو')).toHaveLength(6)
})

test('a service whose answer got lost is found, and exists once', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services/create/custom?name=حنا&returnTo=//evil.example')
  await expect(picker(page, 'دسته‌بندی')).toContainText('سایر')
  await choose(page, 'مدت زمان', '۳۰ دقیقه')
  await field(page, 'قیمت').fill('0')
  // The service is stored and only the answer is lost. The page has to find it again, report
  // success and still hand it to the staff, without a second POST leaving a double.
  await salon.fail({ method: 'POST', path: SERVICES, hangUp: 'after' })
  await submit(page)
  await expect(text(page, 'خدمت «حنا» با موفقیت ایجاد شد')).toBeVisible()
  await expect(page).toHaveURL(/\/services$/)
  expect(await findServices(salon, 'حنا')).toHaveLength(1)
  expect(await listPerformers(salon, 'حنا')).toHaveLength(6)
})

test('a follow-up is offered at once, and goes with its service while old visits stay', async ({
  page,
  salon,
  signIn,
}) => {
  const month = new URLSearchParams({ from: '2026-04-10T00:00:00Z', to: '2026-05-09T00:00:00Z', limit: '100' })
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${month}`)
  // Picked before the service is removed: an old visit that contains it, for the last check.
  const visit = visits.find(({ services }) => services?.some(({ name }) => name === 'لاک ژل'))
  await signIn(owner)
  await page.goto('/services')
  await search(page, 'لاک ژل')
  // Narrowed to the list item that holds this card, since other services can have the same button.
  const gelPolish = page.getByRole('listitem').filter({ has: card(page, 'لاک ژل') })
  await button(gelPolish, 'ایجاد خدمت ترمیم', { exact: false }).click()
  await field(page, 'نام خدمت').fill('شارژ لاک')
  await choose(page, 'مدت زمان', '۳۰ دقیقه')
  await field(page, 'قیمت').fill('200000')
  // 1.5 is refused because the interval must be a whole number of days; «۲۱» is accepted and shown
  // as every 21 days.
  await field(page, 'دوره یادآوری').fill('1.5')
  await button(page, 'ایجاد ترمیم').click()
  await expect(text(page, 'فاصله یادآوری باید عدد صحیح باشد')).toBeVisible()
  await field(page, 'دوره یادآوری').fill('۲۱')
  await button(page, 'ایجاد ترمیم').click()
  await search(page, 'شارژ')
  await expect(card(page, 'ترمیم شارژ لاک')).toContainText('هر ۲۱ روز')
  await expect(await readBookingOffer(page)).toContainText('شارژ لاک')

  await backToList(page)
  await search(page, 'شارژ')
  await card(page, 'ترمیم شارژ لاک').click()
  await expect(field(page, 'نام خدمت')).toHaveValue('شارژ لاک')
  await page.getByRole('link', { name: persian('مشاهده خدمت اصلی') }).click()
  await expect(field(page, 'نام خدمت')).toHaveValue('لاک ژل')
  await button(page, 'حذف خدمت').click()
  await expect(sheet(page)).toContainText('خدمات ترمیم مرتبط')
  await button(page, 'حذف').click()
  await expect(page).toHaveURL(/\/services$/)
  // «لاک» is part of both names, «لاک ژل» and «شارژ لاک», so one check covers the service and its
  // follow-up.
  await expect(await readBookingOffer(page)).not.toContainText('لاک')
  await page.goto(`/appointments/${visit?.id}`)
  await expect(text(page, 'لاک ژل')).toBeVisible()
})

test('what is changed and what is emptied holds, in this salon alone', async ({ page, salon, signIn }) => {
  // Each optional value is filled so that there is something to empty, and 37 minutes is an odd
  // length that the picker must show as it is stored.
  const about = { name: 'حنا', description: 'طبیعی', duration: 37, price: 1_000_000, categoryId: 'category-1' }
  const { id } = await salon.call<Service>(owner, 'POST', `${SALON}/services`, about)
  await signIn(owner)
  await page.goto(`/services/${id}/edit`)
  await expect(picker(page, 'مدت زمان')).toContainText('۳۷ دقیقه')
  await choose(page, 'مدت زمان', '۲ ساعت')
  await field(page, 'قیمت').fill('250000')
  await field(page, 'توضیحات').clear()
  await picker(page, 'دسته‌بندی').click()
  await text(page, 'پاک کردن دسته‌بندی').click()
  await page.getByRole('tab', { name: persian('پرسنل مشخص') }).click()
  // After these two clicks member-shiva alone must be left with the service.
  await button(page, 'شیوا احمدی', { exact: false }).click()
  await button(page, 'نگار رستمی', { exact: false }).click()
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL(/\/services$/)
  const offered = button(await readBookingOffer(page), 'حنا', { exact: false })
  await expect(offered).toContainText('۲۵۰٬۰۰۰')
  await expect(offered).toContainText('۲ ساعت')
  expect(await listPerformers(salon, 'حنا')).toEqual(['member-shiva'])

  // Opened again to see that the emptied fields were stored as empty and do not come back.
  await page.goto(`/services/${id}/edit`)
  await expect(field(page, 'قیمت')).toHaveValue('۲۵۰٬۰۰۰')
  await expect(field(page, 'توضیحات')).toBeEmpty()
  await expect(picker(page, 'دسته‌بندی')).toContainText('انتخاب دسته‌بندی')
  // An id that does not belong to this salon gets the notice and no form.
  await page.goto('/services/yas-nails/edit')
  await expect(heading(page, 'این خدمت پیدا نشد یا حذف شده است.')).toBeVisible()
})

test('a service that is switched off is no longer offered', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services')
  await expect(await readBookingOffer(page)).toContainText('آمبره')
  await backToList(page)
  // Refuses one request. The switch must fall back to on, and the same click must then succeed
  // without heal().
  await salon.fail({ method: 'PATCH', path: `${SERVICES}/:id`, refuse: { status: 422, message: 'اکنون نمی‌شود.' } })
  await bookable(page, 'آمبره').click()
  await expect(text(page, 'اکنون نمی‌شود.')).toBeVisible()
  await expect(bookable(page, 'آمبره')).toBeChecked()
  await bookable(page, 'آمبره').click()
  await expect(card(page, 'آمبره')).toContainText('غیرفعال')
  await expect(await readBookingOffer(page)).not.toContainText('آمبره')
})

test('a specialist reads the price list, without anything to change it', async ({ page, signIn }) => {
  await signIn(specialist)
  // A filter that matches nothing has to say so and offer a way out of it.
  await page.goto('/services?linkedResourceTypeId=x')
  await expect(text(page, 'نتیجه‌ای مطابق این جستجو یا فیلتر نیست')).toBeVisible()
  await button(page, 'پاک کردن فیلتر').click()
  // A name has to be on the page first, or the counts of 0 below would hold before anything had
  // loaded.
  await expect(text(page, 'آمبره')).toBeVisible()
  await expect(page.getByRole('switch')).toHaveCount(0)
  // Nor anything that would lead to a page that she may not open.
  await expect(button(page, 'ایجاد خدمت', { exact: false })).toHaveCount(0)
  await expect(card(page, 'آمبره')).toHaveCount(0)
})

test('a team that could not be read is not called empty', async ({ page, salon, signIn }) => {
  await signIn(owner)
  // A team that could not be read must lead to another try in the form itself, without a toast on
  // top.
  await salon.fail({ path: '/v1/business/:businessId/personnel', times: 100, refuse: { status: 422 } })
  await page.goto('/services/create')
  await button(page, 'اختصاص پرسنل', { exact: false }).click()
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(toasts(page)).toHaveCount(0)
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(page.getByRole('tab', { name: persian('همه پرسنل') })).toBeVisible()
})

test('who hands a service to one colleague takes it from nobody', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services/toranj-keratin/edit')
  await expect(text(page, '۱ نفر انتخاب شده‌اند')).toBeVisible()
  // The form has read one holder, and elham gets the service after that. Ticking one more must end
  // with three: the one who was shown, elham and the new one.
  await salon.call(owner, 'PUT', `${SALON}/personnel/member-elham/services`, { serviceIds: ['toranj-keratin'] })
  await button(page, 'نگار رستمی', { exact: false }).click()
  // The first save fails at the staff, so the second press must still send the assignment.
  await salon.fail({ method: 'PUT', path: ASSIGNMENT, refuse: { status: 422, message: 'اکنون نمی‌شود.' } })
  await button(page, 'ذخیره تغییرات').click()
  await expect(text(page, 'اکنون نمی‌شود.')).toBeVisible()
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL(/\/services$/)
  expect((await listPerformers(salon, 'کراتین مو')).sort()).toEqual(['member-elham', 'member-shiva', 'toranj-owner'])
})

test('who may not see the team still changes a price, and leaves the staff alone', async ({ page, salon, signIn }) => {
  // salon.allow sets the whole list, so the manager has no personnel.read here. The form cannot
  // know who performs the service, and its save must leave them as they are.
  await salon.allow(manager, ['service.read', 'service.update'])
  await signIn(manager)
  await page.goto('/services/toranj-keratin/edit')
  await field(page, 'قیمت').fill('3000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL(/\/services$/)
  expect(await listPerformers(salon, 'کراتین مو')).toEqual(['member-shiva'])
})

test('who may not hand out services still creates one', async ({ page, salon, signIn }) => {
  // personnel.assign is missing: the form offers no staff, and the service is stored with nobody
  // to perform it.
  await salon.allow(manager, ['service.read', 'service.create', 'personnel.read'])
  await signIn(manager)
  await page.goto('/services/create')
  await fillCustomService(page, 'حنا')
  await expect(button(page, 'اختصاص پرسنل', { exact: false })).toHaveCount(0)
  await submit(page)
  await expect(text(page, 'خدمت «حنا» با موفقیت ایجاد شد')).toBeVisible()
  expect(await listPerformers(salon, 'حنا')).toEqual([])
})

test('who may only add services takes the duration from the catalogue, and finishes what was stored at first', async ({
  page,
  salon,
  signIn,
}) => {
  // service.update is missing. Hence the duration cannot be chosen, and the price is locked once
  // the service is stored: the second press has only the staff to make up for.
  await salon.allow(manager, ['service.read', 'service.create', 'personnel.read', 'personnel.assign'])
  await signIn(manager)
  await page.goto('/services/create')
  await choose(page, 'خدمت', 'بافت مو')
  await expect(picker(page, 'مدت زمان')).toBeDisabled()
  await field(page, 'قیمت').fill('500000')
  await salon.fail({ method: 'PUT', path: ASSIGNMENT, times: 1, refuse: { status: 422 } })
  await submit(page)
  await expect(text(page, PARTLY_SAVED)).toBeVisible()
  await expect(field(page, 'قیمت')).toBeDisabled()
  await submit(page)
  await expect(page).toHaveURL(/\/services$/)
  expect(await findServices(salon, 'بافت مو')).toMatchObject([{ price: 5_000_000 }])
  expect(await listPerformers(salon, 'بافت مو')).toHaveLength(6)
})

test('a price that waits for the connection can be taken back, and so can a removal', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  // A locator is looked up anew at each use, so this one serves for the whole test.
  const waits = text(page, 'اتصال برقرار نیست. پس از وصل شدن، خودکار انجام می‌شود.')
  await signIn(owner)
  await page.goto('/services')
  await card(page, 'آمبره').click()
  await expect(field(page, 'قیمت')).toHaveValue('۳٬۶۰۰٬۰۰۰')
  await context.setOffline(true)
  await field(page, 'قیمت').fill('5000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(waits).toBeVisible()
  // Cancelling drops the waiting save, and the form opened next shows the stored price again.
  await button(page, 'انصراف').click()
  await expect(waits).toHaveCount(0)

  await card(page, 'آمبره').click()
  await expect(field(page, 'قیمت')).toHaveValue('۳٬۶۰۰٬۰۰۰')
  await button(page, 'حذف خدمت').click()
  await button(page, 'حذف').click()
  await expect(waits).toBeVisible()
  // Escape closes the sheet while the removal goes on waiting. It is taken back by opening the
  // question again and cancelling there.
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toHaveCount(0)
  await page.goBack()
  await card(page, 'آمبره').click()
  await button(page, 'حذف خدمت').click()
  await button(sheet(page), 'انصراف').click()
  await expect(waits).toHaveCount(0)

  // Set back to what is stored, a price that is on its way is changed too.
  await field(page, 'قیمت').fill('5000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(waits).toBeVisible()
  await page.goBack()
  await expect(card(page, 'آمبره')).toContainText('۵٬۰۰۰٬۰۰۰')
  // Switches are flipped while the price is still waiting. The price must survive that, and two
  // flips of «براشینگ» must end where they began.
  await bookable(page, 'آمبره').click()
  await bookable(page, 'براشینگ').click()
  await expect(bookable(page, 'براشینگ')).not.toBeChecked()
  await bookable(page, 'براشینگ').click()
  await expect(bookable(page, 'براشینگ')).toBeChecked()
  await card(page, 'آمبره').click()
  await expect(field(page, 'قیمت')).toHaveValue('۵٬۰۰۰٬۰۰۰')
  // This is the price from the beginning, 36_000_000 in the record. Sent last, it has to win over
  // the waiting 5000000, while «آمبره» stays switched off.
  await field(page, 'قیمت').fill('3600000')
  await button(page, 'ذخیره تغییرات').click()
  await context.setOffline(false)
  await expect(page).toHaveURL(/\/services$/)
  expect(await findServices(salon, 'آمبره')).toMatchObject([{ price: 36_000_000, isActive: false }])
  expect(await findServices(salon, 'براشینگ')).toMatchObject([{ isActive: true }])
})

test('a form that is being filled follows the service, and keeps what is typed', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  // Opened once so that the page has the old price at hand; the form shows it below while the new
  // answer is held back.
  await expect(field(page, 'قیمت')).toHaveValue('۳٬۶۰۰٬۰۰۰')
  await openFromMenu(page, 'مدیریت خدمات')
  await salon.call(owner, 'PATCH', `${SALON}/services/toranj-ombre`, { price: 40_000_000, description: 'قدیمی' })
  const release = await holdBack(page, /services\/toranj-ombre$/)
  await card(page, 'آمبره').click()
  // Only the description is touched. When the answer arrives, the price follows it, but «قدیمی»
  // must not replace what is being typed.
  await field(page, 'توضیحات').pressSequentially('با ')
  await expect(field(page, 'قیمت')).toHaveValue('۳٬۶۰۰٬۰۰۰')
  release()
  await expect(field(page, 'قیمت')).toHaveValue('۴٬۰۰۰٬۰۰۰')
  // Goes to whatever has the focus, so the update must not have moved it out of the field.
  await page.keyboard.type('شست‌وشو')
  await expect(field(page, 'توضیحات')).toHaveValue('با شست‌وشو')

  // The service has taken the new price, and its answer got lost: the old one has to be sent again.
  await salon.fail({ method: 'PATCH', path: `${SERVICES}/:id`, hangUp: 'after' })
  // Reading fails as well, so the form cannot learn that 5000000 was stored. 4000000 is what it
  // read last and would look unchanged to it, yet it must be sent.
  await salon.fail({ path: `${SERVICES}/:id`, times: 100, hangUp: 'before' })
  await field(page, 'قیمت').fill('5000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(toasts(page)).toBeVisible()
  await salon.heal()
  await field(page, 'قیمت').fill('4000000')
  await button(page, 'ذخیره تغییرات').click()
  await expect(page).toHaveURL(/\/services$/)
  expect(await findServices(salon, 'آمبره')).toMatchObject([{ price: 40_000_000, description: 'با شست‌وشو' }])
})

test('a service that a colleague has removed leaves the list', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/services')
  await expect(card(page, 'آمبره')).toBeVisible()
  await salon.call(owner, 'DELETE', `${SALON}/services/toranj-ombre`)
  // The switch meets a service that is gone, and its card must leave the list.
  await bookable(page, 'آمبره').click()
  await expect(card(page, 'آمبره')).toHaveCount(0)

  await card(page, 'براشینگ').click()
  await field(page, 'قیمت').fill('350000')
  // Removed while its form is open: saving must end in the notice instead of a failure that
  // invites another try.
  await salon.call(owner, 'DELETE', `${SALON}/services/toranj-blowdry`)
  await button(page, 'ذخیره تغییرات').click()
  await expect(heading(page, 'این خدمت پیدا نشد یا حذف شده است.')).toBeVisible()
})

test('unsaved edits are asked about before a follow-up is begun, and before its service is looked at', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  await field(page, 'قیمت').fill('5000000')
  await button(page, 'ایجاد خدمت ترمیم').click()
  // Staying must keep what was typed, and leaving must go on to the follow-up. The same question
  // guards the way from the follow-up back to its service.
  await button(sheet(page), 'ادامه ویرایش').click()
  await expect(field(page, 'قیمت')).toHaveValue('۵٬۰۰۰٬۰۰۰')
  await button(page, 'ایجاد خدمت ترمیم').click()
  await button(sheet(page), 'خروج بدون ذخیره').click()
  await expect(button(page, 'ایجاد ترمیم')).toBeVisible()

  await field(page, 'نام خدمت').fill('ترمیم آمبره')
  await page.getByRole('link', { name: persian('مشاهده خدمت اصلی') }).click()
  await button(sheet(page), 'ادامه ویرایش').click()
  await expect(field(page, 'نام خدمت')).toHaveValue('ترمیم آمبره')
})

test('a follow-up that is changed from its service’s form leads back there, and on to the searched list', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/services?q=رنگ')
  await card(page, 'رنگ کامل مو').click()
  await page.getByRole('link', { name: persian('ویرایش خدمت ترمیم') }).click()
  await expect(field(page, 'نام خدمت')).toHaveValue('ترمیم ریشه')
  await field(page, 'قیمت').fill('910000')
  await button(page, 'ذخیره تغییرات').click()
  // Saving returns to where the follow-up was opened from, the form of its service, and not
  // straight to the list.
  await expect(field(page, 'نام خدمت')).toHaveValue('رنگ کامل مو')
  await button(page.getByRole('banner'), 'بازگشت').click()
  // The browser reports the address percent-encoded, so the expected one is encoded too. The
  // search must still be in it.
  await expect(page).toHaveURL(encodeURI('/services?q=رنگ'))
})

test('two hundred services are searched, sorted and paged without asking again', async ({ page, salon, signIn }) => {
  await salon.reset({ seed: 'busy' })
  await signIn(owner)
  await page.goto('/services')
  await button(page, 'بعدی').click()
  await expect(card(page, 'آرایش عروس')).toHaveCount(0)
  await button(page, 'ناخن').click()
  await button(page, 'فیلتر و مرتب‌سازی').click()
  await button(page, 'قیمت').click()
  await button(page, 'قیمت', { exact: false }).click()
  await button(page, 'اعمال').click()
  await expect(page.getByRole('main').getByRole('link').first()).toContainText('کاشت ناخن')
  await search(page, 'پدیکور ۷')
  // Each listed service has one switch here, so this counts the services that the search leaves.
  await expect(page.getByRole('switch')).toHaveCount(1)
  // Paging, filter, order and search must all work on the list that was read at first: one GET for
  // everything above.
  expect((await salon.calls())[`GET ${SERVICES}`]).toBe(1)
})

test('a price that was raised leads back to the next one, and the list shows what colleagues have changed', async ({
  page,
  salon,
  signIn,
}) => {
  await salon.reset({ seed: 'busy' })
  await signIn(owner)
  await page.goto('/services')
  await button(page, 'ناخن').click()
  await button(page, 'بعدی').click()
  const cards = page.getByRole('main').getByRole('link', { name: persian('ویرایش') })
  // The address is kept below as the place to return to, and url() does not wait, so page 2 has to
  // be there first.
  await expect(page).toHaveURL(/category=.+&page=2$/)
  await expect(cards.first()).toContainText('طراحی ناخن')
  const at = page.url()
  const names = await cards.evaluateAll((links) => links.map((link) => link.ariaLabel ?? ''))
  // The last two cards of the page: one to change, and the one after it, to which the list must
  // lead back.
  const [raised = '', next = ''] = names.slice(-2)
  await page.getByRole('link', { name: raised, exact: true }).click()
  await field(page, 'قیمت').fill('7770000')
  // The label is «ویرایش» and the name; without that first word it is the name that findServices
  // compares.
  const [colleagues] = await findServices(salon, next.replace('ویرایش ', ''))
  // Changed while the other form is open. On return the list must show it, 88_800_000 as
  // ۸٬۸۸۰٬۰۰۰, though this page did not make the change.
  await salon.call(owner, 'PATCH', `${SALON}/services/${colleagues?.id}`, { price: 88_800_000 })
  await button(page, 'ذخیره تغییرات').click()

  await expect(page).toHaveURL(at)
  await expect(page.getByRole('link', { name: raised, exact: true })).toContainText('۷٬۷۷۰٬۰۰۰')
  const following = page.getByRole('link', { name: next, exact: true })
  await expect(following).toContainText('۸٬۸۸۰٬۰۰۰')
  // The list must come back at this card and not at its top.
  await expect(following).toBeInViewport()
})

test.describe('at the first visit', () => {
  test.use({ firstVisit: true, viewport: { width: 1280, height: 800 } })

  test('the tour leads from the list to the staff of a new service', async ({ page, signIn }) => {
    await signIn(owner)
    await page.goto('/services')
    // Closes a notice that stands before the tour.
    await button(page, 'متوجه شدم').click()
    const step = (title: string) => sheet(page, title)
    // Only the tour's own button is pressed, three times, so it is the tour that has opened
    // /services/create by the fourth step.
    for (const title of ['خدمات سالن', 'خدمت جدید', 'نام، مدت و قیمت']) await button(step(title), 'بعدی').click()
    await expect(step('چه کسی انجام می‌دهد؟')).toBeVisible()
    await expect(page).toHaveURL(/\/services\/create$/)
  })
})
