/*
 * Drives the team pages in a browser and checks the outcome on the screen and, where storage
 * matters, through salon.call, which reads or changes the salon's records past the page. The same
 * way also plays the colleague who changes something while a page is open. salon.fail, holdBack
 * and setOffline shape what the page gets from the network, and salon.heal ends such failures
 * before another try. Who may see or change what is tested by signing in as different accounts,
 * sometimes two at once in separate browser contexts. Waiting assertions stand between the steps,
 * since a click does not wait for the answer that it causes.
 */
import type { Browser, Page } from '@playwright/test'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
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
  quietStart,
  reconnect,
  SALON,
  type Salon,
  SUNDAY_AT_TEN,
  sheet,
  startClock,
  test,
  toasts,
} from '../support/journey'
import { openFromMenu } from '../support/menu'
import { countInvitations, fillInvitation, INVITED } from './invitation'

const { owner, manager, receptionist, specialist, newcomer } = accounts
const SERVICE = '/v1/business/:businessId'
const SHIVA = '/personnel/member-shiva'
const ELHAM = '/personnel/member-elham'
/**
 * For salon.fail: far more 500 answers than a test is meant to use up, so that a repeated request
 * does not slip through before salon.heal().
 */
const ALWAYS = { times: 99, refuse: { status: 500 } }

/**
 * The same words can stand in several places, and an assertion on more than one match would throw.
 * What is expected of this locator is therefore said of the first match alone.
 */
const text = (page: Page, words: string) => page.getByText(persian(words)).first()
/**
 * Searches inside main and by part of the name, so «غیرفعال» also finds a longer label that
 * contains it. A click needs a single match, hence .first() where a word is shared.
 */
const row = (page: Page, words: string) => button(page.getByRole('main'), words, { exact: false })
const tiles = (page: Page) => page.getByRole('group', { name: persian('خلاصه عملکرد') })
const right = (page: Page, name: string) => page.getByRole('checkbox', { name: persian(name, { exact: true }) })

const readMember = (salon: Salon, path: string) => salon.call<BusinessPersonnel>(owner, 'GET', `${SALON}${path}`)

/**
 * A new context has its own cookies and storage, so a second account can be signed in beside the
 * first. Clock and start state are set on the context before its page is made, so that they hold
 * from the first load. The caller closes the context.
 */
async function openSecondPhone(browser: Browser) {
  const phone = await browser.newContext()
  await startClock(phone)
  await quietStart(phone)
  return phone.newPage()
}

/**
 * Leaves two steps in the history, the directory and the member: a test that wants to return to
 * where it was goes back twice.
 */
async function openMember(page: Page, name: string) {
  await openFromMenu(page, 'مدیریت پرسنل')
  await row(page, name).click()
  await expect(heading(page, name)).toBeVisible()
}

// Booking shows a choice only between two or more: the manager cuts hair beside the owner.
test.beforeEach(({ salon }) =>
  salon.call(owner, 'PUT', `${SALON}/personnel/member-mahsa/services`, { serviceIds: ['toranj-haircut'] }),
)

/** Whether booking offers the member for a haircut. */
async function expectOffered(page: Page, name: string, isOffered: boolean) {
  await openFromMenu(page, 'نوبت جدید')
  await button(page, 'انتخاب مشتری', { exact: false }).click()
  await sheet(page).getByRole('searchbox').fill('0912')
  // Numbers may be shown in Latin or Persian digits. The first customer who matches will do, as
  // only the offer matters here.
  await sheet(page)
    .getByRole('button', { name: /(0912|۰۹۱۲)/ })
    .first()
    .click()
  await button(page, 'انتخاب خدمت').click()
  await button(sheet(page), 'کوتاهی مو', { exact: false }).first().click()
  await button(page, 'تایید').click()
  // The manager proves that the choice has been drawn. Without her, a count of 0 would also hold
  // on a page that is still loading. Number(true) asks for 1 radio button, Number(false) for 0.
  await expect(page.getByRole('radio', { name: manager.name })).toBeVisible()
  await expect(page.getByRole('radio', { name: persian(name) })).toHaveCount(Number(isOffered))
}

test.describe('inviting', () => {
  // The page needs the right to write in order to copy the link, and readText() below the right to
  // read.
  test.use({ permissions: ['clipboard-read', 'clipboard-write'] })

  test('a colleague is invited, joins on her own phone, and can be booked', async ({ page, browser, signIn }) => {
    await signIn(owner)
    await page.goto('/settings/team')
    // The invitation that is already there is withdrawn first. As long as it stood, the heading
    // would stay in the list and could not show at the end that the new one has been used up.
    await button(page, 'لغو دعوت').click()
    await button(sheet(page), 'لغو دعوت').click()
    await expect(heading(page, 'دعوت‌های ارسال‌شده')).toBeHidden()

    // Typed with country code and blanks, but listed in the local form: +98 912 678 9012 is
    // 09126789012, and masked it becomes 09, five stars for 12678, and 9012.
    await fillInvitation(page, { name: newcomer.name, phone: '+98 912 678 9012' })
    await button(page, 'ارسال دعوت').click()
    await button(page, 'کپی لینک').click()
    await expect(text(page, 'لینک دعوت کپی شد.')).toBeVisible()
    const link = await page.evaluate(() => navigator.clipboard.readText())
    await page.getByRole('link', { name: persian('رفتن به پرسنل') }).click()
    await expect(page.getByText('۰۹*****۹۰۱۲')).toBeVisible()

    const hers = await openSecondPhone(browser)
    await signIn(newcomer, { page: hers })
    await hers.goto(`/join/${accounts.invitationToken}`)
    await expect(heading(hers, 'لینک منقضی یا نامعتبر')).toBeVisible()
    await hers.goto(link)
    await button(hers, 'پذیرش دعوت').click()
    await expect(hers).toHaveURL('/dashboard')
    await hers.context().close()

    // She can be offered for a haircut because fillInvitation ticked that service for her.
    await expectOffered(page, newcomer.name, true)
    await openFromMenu(page, 'مدیریت پرسنل')
    await expect(row(page, newcomer.name)).toBeVisible()
    await expect(heading(page, 'دعوت‌های ارسال‌شده')).toBeHidden()
  })

  test('a refusal stands under its field, and a stored invitation is sent whatever is read next', async ({
    page,
    salon,
    signIn,
  }) => {
    await signIn(owner)
    await page.goto('/personnel')
    // This number belongs to a member already, so sending is refused, and the form has to say so
    // at the field itself.
    await fillInvitation(page, { ...INVITED, phone: specialist.phone })
    await field(page, 'متن پیام').fill('خوش آمدی')
    await button(page, 'ارسال دعوت').click()
    await expect(field(page, 'شماره موبایل')).toHaveAccessibleDescription('این شماره از اعضای همین سالن است.')
    await expect(field(page, 'شماره موبایل')).toBeFocused()
    // count() looks once. toHaveCount(0) would wait, and so would also pass after a toast had come
    // and gone.
    expect(await toasts(page).count()).toBe(0)

    await field(page, 'شماره موبایل').fill(INVITED.phone)
    // The POST is let through, and next arms the second rule after it: from then on, reading the
    // list answers 500. The success page must therefore rest on the answer to the POST alone.
    const next = { path: `${SERVICE}/invite-links`, ...ALWAYS }
    await salon.fail({ method: 'POST', path: `${SERVICE}/invite-links/new`, delay: 0, next })
    await button(page, 'ارسال دعوت').click()
    await expect(heading(page, 'دعوت ارسال شد.')).toBeVisible()
    await expect(button(page, 'کپی لینک')).toBeVisible()
    await button(page, 'دعوت نفر بعد').click()
    await expect(field(page, 'نام نمایشی')).toBeEmpty()
  })

  test('an invitation that is corrected after its answer got lost goes out once, and one tap leads to it', async ({
    page,
    salon,
    signIn,
  }) => {
    await signIn(owner)
    await page.goto('/personnel')
    await fillInvitation(page, INVITED)
    // With hangUp: 'after' the invitation is stored and only its answer is lost. As the list fails
    // too, the page cannot find out what became of it and has to report a failure.
    const next = { method: 'GET', path: `${SERVICE}/invite-links`, ...ALWAYS }
    await salon.fail({ method: 'POST', path: `${SERVICE}/invite-links/new`, hangUp: 'after', next })
    await button(page, 'ارسال دعوت').click()
    await expect(text(page, 'ارسال دعوت انجام نشد.')).toBeVisible()

    await salon.heal()
    // Forty minutes on the page's clock (mm:ss), without waiting for them.
    await page.clock.fastForward('40:00')
    await field(page, 'نام نمایشی').fill('یلدا')
    await field(page, 'متن پیام').fill('خوش آمدی')
    await button(page, 'ارسال دعوت').click()
    // The second press leads to the invitation stored at first instead of making another. That one
    // bears the first name, so the list is searched for INVITED.name although the form now says
    // «یلدا».
    await button(toasts(page), 'مشاهده').click()
    await expect(page.getByRole('listitem').filter({ hasText: INVITED.name })).toBeVisible()
    expect(await countInvitations(salon, INVITED)).toBe(1)
  })
})

test('a team of thirty is paged, searched and filtered', async ({ page, salon, signIn }) => {
  await salon.reset({ seed: 'busy' })
  await signIn(owner)
  // The members must show while the invitations are still under way; release() lets those through.
  const release = await holdBack(page, /invite-links/)
  await page.goto('/personnel')
  await expect(row(page, owner.name)).toContainText('مالک')
  release()
  await expect(heading(page, 'دعوت‌های ارسال‌شده')).toBeVisible()
  await button(page, 'بعدی').click()
  await button(page, 'بعدی').click()
  await expect(row(page, 'هستی جلالی')).toBeVisible()

  await button(page, 'فیلترهای لیست پرسنل').click()
  await sheet(page).getByText('غیرفعال').click()
  await button(page, 'اعمال').click()
  // Four are inactive in this seed, and the search works within the filter. «ترانه» leaves one
  // row, which the one-element array demands exactly; «هستی», found above among all, is none of
  // the four.
  await expect(row(page, 'غیرفعال')).toHaveCount(4)
  await page.getByRole('searchbox').fill('ترانه')
  await expect(row(page, 'غیرفعال')).toHaveText([/ترانه صدر/])
  await page.getByRole('searchbox').fill('هستی')
  await expect(text(page, 'هیچ پرسنلی با این جستجو یافت نشد')).toBeVisible()
})

test('a receptionist who is made a specialist no longer sees the team', async ({ page, browser, signIn }) => {
  // Her page is open before the owner changes her role, so that it has to notice the change later.
  const hers = await openSecondPhone(browser)
  await signIn(receptionist, { page: hers })
  await hers.goto(`${SHIVA}/access`)
  await expect(text(hers, 'برای حساب شما فعال نیست.')).toBeVisible()
  await expect(row(hers, 'متخصص')).toBeHidden()

  await signIn(owner)
  await page.goto(ELHAM)
  await row(page, 'منشی').click()
  // Pressing the role that she has already is no change, so there is nothing to save.
  await expect(button(page, 'ذخیره دسترسی‌ها')).toBeDisabled()
  await row(page, 'متخصص').click()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect(text(page, `دسترسی‌های ${receptionist.name} ذخیره شد.`)).toBeVisible()

  // Plays her return to the page. No reload comes between the owner's save and the check below, so
  // this event is what makes the page look at her rights again.
  await hers.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await expect(text(hers, 'عدم دسترسی')).toBeVisible()
  await hers.goto('/settings')
  // This entry shows that the settings have been drawn; only then does the missing team entry say
  // something.
  await expect(text(hers, 'مدیریت خدمات')).toBeVisible()
  await expect(text(hers, 'مدیریت پرسنل')).toBeHidden()
  await hers.context().close()
})

test('rights are ticked one by one, over those that the member has been given meanwhile', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto(SHIVA)
  await expect(row(page, 'دسترسی‌ها')).toContainText('متخصص')
  await row(page, 'دسترسی‌ها').click()
  await row(page, 'سفارشی').click()
  await right(page, 'انتخاب همه: مشتریان').click()
  await page.getByRole('searchbox').fill('sms')
  await right(page, 'ارسال پیامک').click()
  // Sending includes seeing: sms.send brings sms.view along without a click of its own.
  await expect(right(page, 'مشاهده رویدادهای پیامک')).toBeChecked()

  const readCodes = () => salon.call<string[]>(specialist, 'GET', `${SALON}/permissions`)
  // salon.allow sets the whole list, so her present rights are passed on with the new one. The
  // form was opened before reports.view was given, and its save must not take that away.
  await salon.allow(specialist, [...(await readCodes()), 'reports.view'])
  // The first save fails and the form is not loaded again: the second press has to send the same
  // ticks.
  await salon.fail({ path: `${SERVICE}/members/:userId/permissions`, ...ALWAYS })
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect(toasts(page)).toBeVisible()
  await salon.heal()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect(text(page, 'ذخیره شد.')).toBeVisible()
  // The first two come from the ticks, sms.view came along, appointment.read was there before, and
  // reports.view was given meanwhile. Further rights may be present too.
  const given = ['customer.delete', 'sms.send', 'sms.view', 'appointment.read', 'reports.view']
  expect(await readCodes()).toEqual(expect.arrayContaining(given))
  await page.goBack()
  await expect(row(page, 'دسترسی‌ها')).toContainText('سفارشی، ۱۶ دسترسی')
})

test('what a manager saves holds only rights that she has herself', async ({ page, salon, signIn }) => {
  const readCodes = () => salon.call<string[]>(specialist, 'GET', `${SALON}/permissions`)
  // Read before reports.view is added, because the result at the end is measured against it.
  const hers = await readCodes()
  await salon.allow(specialist, [...hers, 'reports.view'])
  const managers = await salon.call<string[]>(manager, 'GET', `${SALON}/permissions`)
  await salon.allow(
    manager,
    managers.filter((code) => code !== 'reports.view'),
  )
  await signIn(manager)
  await page.goto(`${SHIVA}/access`)
  // A second press does not take the role off again, and nothing is left to save.
  await row(page, 'متخصص').dblclick()
  await expect(row(page, 'متخصص')).toHaveAttribute('aria-pressed', 'true')
  await expect(button(page, 'ذخیره دسترسی‌ها')).toBeDisabled()

  await row(page, 'سفارشی').click()
  await page.getByRole('searchbox').fill('reports')
  // The manager lacks this right, so she sees it as given but locked. Once she ticks something
  // else, the form shows what her save would store, and reports.view is no longer in it.
  await expect(right(page, 'مشاهده گزارش‌ها')).toBeChecked()
  await expect(right(page, 'مشاهده گزارش‌ها')).toBeDisabled()

  await page.getByRole('searchbox').fill('sms')
  await right(page, 'ارسال پیامک').click()
  await page.getByRole('searchbox').fill('reports')
  await expect(right(page, 'مشاهده گزارش‌ها')).not.toBeChecked()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect(text(page, 'ذخیره شد.')).toBeVisible()
  // The order means nothing here, so both sides are sorted. The two sms rights are added, and
  // reports.view is gone.
  expect((await readCodes()).sort()).toEqual([...hers, 'sms.send', 'sms.view'].sort())
})

test('a role that was only looked at takes away nothing that a colleague gives later', async ({
  page,
  salon,
  signIn,
}) => {
  const readCodes = () => salon.call<string[]>(specialist, 'GET', `${SALON}/permissions`)
  await signIn(owner)
  await page.goto(`${SHIVA}/access`)
  // Another role is chosen and put back without saving. The form must then count as unchanged, or
  // a later save would carry the whole role with it.
  await row(page, 'مدیر').first().click()
  await expect(button(page, 'ذخیره دسترسی‌ها')).toBeEnabled()
  await row(page, 'متخصص').click()
  await expect(button(page, 'ذخیره دسترسی‌ها')).toBeDisabled()
  // Given after the form was opened: the tick below must be added to this, not to the set that the
  // page had read.
  await salon.allow(specialist, [...(await readCodes()), 'reports.view'])

  await row(page, 'سفارشی').click()
  await page.getByRole('searchbox').fill('sms')
  await right(page, 'ارسال پیامک').click()
  await button(page, 'ذخیره دسترسی‌ها').click()
  await expect(text(page, 'ذخیره شد.')).toBeVisible()
  await expect(button(page, 'ذخیره دسترسی‌ها')).toBeDisabled()
  expect(await readCodes()).toEqual(expect.arrayContaining(['reports.view', 'sms.send']))
})

test('a service that a colleague has removed leaves the tab, and the others can be saved', async ({
  page,
  salon,
  signIn,
}) => {
  const added = { name: 'بافت مو', duration: 30, price: 2_000_000 }
  const { id } = await salon.call<Service>(manager, 'POST', `${SALON}/services`, added)
  await signIn(owner)
  await page.goto(`${SHIVA}/assignments`)
  await row(page, 'بافت مو').click()
  await row(page, 'کوتاهی مو').click()
  // Both services have been clicked but not saved, so the form now holds one that no longer
  // exists.
  await salon.call(manager, 'DELETE', `${SALON}/services/${id}`)
  // The first press ends with the removed service leaving the tab. The haircut is still unsaved
  // and goes out with the second.
  await button(page, 'ذخیره').click()
  await expect(row(page, 'بافت مو')).toHaveCount(0)
  await button(page, 'ذخیره').click()
  await expect(text(page, 'پرسنل با موفقیت ویرایش شد')).toBeVisible()
  const { assignedServices = [] } = await readMember(salon, SHIVA)
  expect(assignedServices.map((service) => service.id)).not.toContain('toranj-haircut')
})

test('unticking one service leaves her the one that she was given meanwhile', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto(SHIVA)
  await row(page, 'خدمات قابل انجام').click()
  // The page has read ten. An eleventh is added past it, so after one is unticked it shows 9,
  // while 11 - 1 = 10 ids must be stored.
  await expect(text(page, '۱۰ خدمت انتخاب شده')).toBeVisible()
  const added = await salon.call<Service>(manager, 'POST', `${SALON}/services`, {
    name: 'بافت مو',
    duration: 30,
    price: 2_000_000,
  })
  const readIds = async () => (await readMember(salon, SHIVA)).assignedServices?.map(({ id }) => id) ?? []
  const serviceIds = [...(await readIds()), added.id]
  await salon.call(manager, 'PUT', `${SALON}${SHIVA}/services`, { serviceIds })

  await row(page, 'کوتاهی مو').click()
  await expect(text(page, '۹ خدمت انتخاب شده')).toBeVisible()
  await button(page, 'ذخیره').click()
  await expect(text(page, 'پرسنل با موفقیت ویرایش شد')).toBeVisible()
  await expect(button(page, 'ذخیره')).toBeDisabled()
  // toEqual compares the order too: the ids must come back as they were sent, less the haircut.
  expect(await readIds()).toEqual(serviceIds.filter((id) => id !== 'toranj-haircut'))
  await expectOffered(page, specialist.name, false)
})

test('a note that could not be saved stays in its sheet; saving one leaves the figures', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto(SHIVA)
  await expect(tiles(page)).toContainText('تومان')
  await button(page, 'ویرایش یادداشت‌ها').click()
  // The blanks at both ends are there to be cut off; the stored note is compared without them.
  await field(page, 'یادداشت‌ها').fill(' پنجشنبه‌ها زودتر می‌رود ')
  await salon.fail({
    method: 'PATCH',
    path: `${SERVICE}/personnel/:id`,
    // Long enough for the busy button to drop the focus.
    delay: 300,
    refuse: { status: 422, message: 'پذیرفته نشد.' },
  })
  await button(page, 'ذخیره').click()
  await expect(toasts(page)).toHaveText([/پذیرفته نشد/])
  await expect(sheet(page)).toBeFocused()

  // Not released again: the figures must stay as they were while the new report is under way.
  await holdBack(page, /reports\/personnel\?/)
  await button(page, 'ذخیره').click()
  await expect(sheet(page)).toHaveCount(0)
  await expect(text(page, 'پنجشنبه‌ها زودتر می‌رود')).toBeVisible()
  await expect(tiles(page)).toContainText('تومان')

  await button(page, 'ویرایش توضیحات').click()
  await field(page, 'توضیحات').clear()
  await button(page, 'ذخیره').click()
  await expect(sheet(page)).toHaveCount(0)
  // An emptied field is stored as null, and the note saved before is left alone.
  expect(await readMember(salon, SHIVA)).toMatchObject({ description: null, notes: 'پنجشنبه‌ها زودتر می‌رود' })
})

test('what is noted about a member is read by those who manage the team, and not by herself', async ({
  page,
  salon,
  signIn,
}) => {
  const noted = { notes: 'دیر می‌آید', description: 'رنگ و مش' }
  expect(await salon.call(manager, 'PATCH', `${SALON}${ELHAM}`, noted)).toMatchObject(noted)
  // A service that sends it to everybody.
  await page.route(`**${SALON}${ELHAM}`, async (route) => {
    // The real answer is fetched and both texts are laid over its data, so hiding the note is up
    // to the page.
    const answer = await route.fetch()
    const { data } = await answer.json()
    await route.fulfill({ response: answer, json: { data: { ...data, ...noted } } })
  })
  await signIn(receptionist)
  await page.goto(ELHAM)
  // The description shows that the record has arrived; only then does the missing note say
  // something.
  await expect(text(page, noted.description)).toBeVisible()
  await expect(text(page, noted.notes)).toHaveCount(0)

  // With personnel.update she reads the note, but on this page, her own, she gets no button to
  // change it.
  await salon.allow(receptionist, ['personnel.read', 'personnel.update'])
  await page.reload()
  await expect(text(page, noted.notes)).toBeVisible()
  await expect(button(page, 'ویرایش یادداشت‌ها')).toHaveCount(0)
})

test('a member is deactivated, brought back, and at last removed', async ({ page, salon, signIn }) => {
  const window = new URLSearchParams({ from: '2026-05-01T00:00:00.000Z', to: SUNDAY_AT_TEN, limit: '100' })
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${window}`)
  // Looked up before anything changes, so that one of her visits can be opened after she has been
  // removed.
  const visit = visits.find(({ personnel }) => personnel?.id === 'member-shiva')
  await signIn(owner)
  await page.goto(SHIVA)
  await row(page, 'غیرفعال کردن').click()
  // Offline, the press is kept until the connection is back. Cancelling in the same sheet must
  // drop it.
  await page.context().setOffline(true)
  await button(sheet(page), 'غیرفعال کردن').click()
  await expect(text(page, 'اتصال برقرار نیست. پس از وصل شدن')).toBeVisible()
  await button(sheet(page), 'انصراف').click()
  await reconnect(page)

  await row(page, 'غیرفعال کردن').click()
  // Read after reconnecting, while the new question is still unanswered: had the dropped request
  // gone out, isActive would be false.
  expect(await readMember(salon, SHIVA)).toMatchObject({ isActive: true })
  await button(sheet(page), 'غیرفعال کردن').click()
  await expect(text(page, 'پرسنل غیرفعال شد')).toBeVisible()
  await expectOffered(page, specialist.name, false)

  await openMember(page, specialist.name)
  await row(page, 'فعال‌سازی مجدد').click()
  await expect(row(page, 'غیرفعال کردن')).toBeVisible()

  // A fresh page carries no earlier toast, and the one-element array below demands exactly one.
  await page.reload()
  await row(page, 'حذف از تیم').click()
  await button(sheet(page), 'حذف از تیم').click()
  await expect(toasts(page)).toHaveText([/پرسنل با موفقیت حذف شد/])
  await expect(row(page, manager.name)).toBeVisible()
  await expect(row(page, specialist.name)).toBeHidden()
  await page.goto(`/appointments/${visit?.id}`)
  await expect(text(page, specialist.name)).toBeVisible()
})

test('a deactivation that waits for the connection shows after leaving the page, and can be taken back', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/personnel')
  await row(page, specialist.name).click()
  await row(page, 'غیرفعال کردن').click()
  await context.setOffline(true)
  await button(sheet(page), 'غیرفعال کردن').click()
  await expect(text(page, 'اتصال برقرار نیست. پس از وصل شدن')).toBeVisible()
  // Escape closes the sheet but leaves the deactivation waiting; cancelling would have dropped it.
  // The list then shows the change as if it were done.
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toHaveCount(0)
  await page.goBack()
  await expect(row(page, specialist.name)).toContainText('غیرفعال')
  await row(page, specialist.name).click()

  await row(page, 'فعال‌سازی مجدد').click()
  await expect(row(page, 'غیرفعال کردن')).toBeVisible()
  await context.setOffline(false)
  await button(page, 'ویرایش یادداشت‌ها').click()
  // Blanks alone count as an empty note, so there is nothing to save.
  await field(page, 'یادداشت‌ها').fill('  ')
  await expect(button(page, 'ذخیره')).toBeDisabled()
  await field(page, 'یادداشت‌ها').fill('زودتر می‌رود')
  await button(page, 'ذخیره').click()
  await expect(sheet(page)).toHaveCount(0)
  expect(await readMember(salon, SHIVA)).toMatchObject({ isActive: true, notes: 'زودتر می‌رود' })
})

test('a manager who deactivates herself is told once, and leaves the salon', async ({ page, signIn }) => {
  await signIn(manager)
  await page.goto('/personnel/member-mahsa')
  await row(page, 'غیرفعال کردن').click()
  await button(sheet(page), 'غیرفعال کردن').click()
  await expect(page).toHaveURL('/workspace/create')
  // The one-element array is the "once" of the title: a second toast of any kind would break it.
  await expect(toasts(page)).toHaveText([/پرسنل غیرفعال شد/])
})

test('only a member who is gone leads back to the list', async ({ page, salon, signIn }) => {
  await signIn(owner)
  // A failing service says nothing about the member, so the page stays and offers another try.
  // Only after heal() does the real answer lead to the list.
  await salon.fail({ path: `${SERVICE}/personnel/:id`, ...ALWAYS })
  await page.goto('/personnel/nobody/performance')
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(page).toHaveURL('/personnel')
})

test('a completed visit counts for its member; a report that fails is no zero', async ({ page, salon, signIn }) => {
  const window = new URLSearchParams({
    from: '2026-04-20T00:00:00.000Z',
    to: SUNDAY_AT_TEN,
    limit: '100',
  })
  const visits = await salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${window}`)
  // The first visit that can still be completed. Its member is whoever the seed gave it, so the
  // name is read from the record.
  const open = visits.find(({ status }) => status === 'confirmed' || status === 'scheduled')
  const name = open?.personnel?.member?.name ?? ''
  await signIn(owner)
  await page.goto(`/appointments/${open?.id}`)
  await openMember(page, name)
  await expect(tiles(page)).toContainText('تومان')
  // allTextContents() does not wait, so the currency has to be seen first. The first and third
  // texts are kept, to be compared after the visit has been completed.
  const [count = '', , income = ''] = await tiles(page).locator('p').allTextContents()
  await page.goBack()
  await page.goBack()
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
  await expect(text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.')).toBeVisible()
  await openMember(page, name)
  await expect(tiles(page)).toContainText('تومان')
  await expect(tiles(page)).not.toContainText(count)
  await expect(tiles(page)).not.toContainText(income)

  await salon.fail({ path: `${SERVICE}/reports/personnel`, ...ALWAYS })
  await page.reload()
  await row(page, 'مشاهده گزارش کامل').click()
  await expect(text(page, 'خطا در دریافت گزارش')).toBeVisible()
  await page.goBack()
  // A dash in each of the three tiles: a figure that could not be read must not look like 0.
  await expect(tiles(page).getByText('—')).toHaveCount(3)
  await page.goForward()
  await expect(text(page, 'خطا در دریافت گزارش')).toBeVisible()
  expect(await toasts(page).count()).toBe(0)
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  // A drawn path in the chart shows that the report has come after all.
  await expect(
    page
      .getByRole('application', { name: persian('نوبت‌ها') })
      .locator('path')
      .first(),
  ).toBeVisible()
})

test('an old link to a tab lands on it, and Back does not return to the link', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto(`${SHIVA}/edit`)
  await expect(page).toHaveURL(SHIVA)
  await page.goto(`${ELHAM}?tab=roles`)
  await expect(row(page, 'منشی')).toHaveAttribute('aria-pressed', 'true')
  await expect(page).toHaveURL(`${ELHAM}/access`)
  // Had the redirect left the old link in the history, Back would run into it and be sent forward
  // again instead of reaching the specialist's page.
  await page.goBack()
  await expect(heading(page, specialist.name)).toBeVisible()
})

test.describe('at the first visit', () => {
  test.use({ firstVisit: true, viewport: { width: 1280, height: 800 } })

  test('the directory shows itself, and again when asked', async ({ page, signIn }) => {
    await signIn(owner)
    await page.goto('/personnel')
    // The news of the version come first.
    await button(page, 'متوجه شدم').click()
    // A step is looked up by its title, so the right one has to be open before its button is
    // pressed.
    const step = (title: string) => sheet(page, title)
    await button(step('تیم شما'), 'بعدی').click()
    await button(step('دعوت همکار'), 'متوجه شدم').click()
    await button(page, 'نمایش راهنما').click()
    await expect(step('تیم شما')).toBeVisible()
  })
})
