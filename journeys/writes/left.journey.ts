/*
 * Makes changes without a connection, leaves the page, comes back and checks that what waits can
 * still be given up or goes out later. Two tables drive the larger part: QUESTIONS for final steps
 * that are confirmed in a sheet, CHANGES for forms, pictures and switches. The tests after them
 * take on several entries waiting together, requests that fail once the line is back, and pages
 * that meet their own waiting change. The browser is driven like a user would, while the outcome
 * is read from the service through salon.call, after the connection has returned.
 */
import type { Page } from '@playwright/test'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { PersonnelInvite } from '../../src/shared/lib/api/openapi/records/personnel'
import type { Service } from '../../src/shared/lib/api/openapi/records/services'
import { transparentPicture } from '../business/pictures'
import { bookVisit } from '../support/book-visit'
import {
  accounts,
  button,
  expect,
  field,
  persian,
  picker,
  reconnect,
  SALON,
  type Salon,
  sheet,
  test,
  text,
  toggle,
} from '../support/journey'
import { openFromMenu } from '../support/menu'
import { fillInvitationForm, INVITED } from '../team/invitation'

const { owner, specialist, newcomer } = accounts
/**
 * Serves as the marker throughout: it must appear after an offline press, and its absence after
 * giving up shows that the page no longer holds a waiting change.
 */
const WAITING = 'اتصال برقرار نیست. پس از وصل شدن، خودکار انجام می‌شود.'
const CUSTOMER = { name: 'شهلا کامرانی', phone: '09121110022', gender: 'female' }
const INVITES = `${SALON}/invite-links`

/** Something final that is asked about on a page of its own. */
interface Question {
  title: string
  /** The page before, and the way from there: no reload, which would forget what waits. */
  from: string
  /**
   * Runs twice in a test, before the change and again after going back, so it has to work from the
   * same starting page both times.
   */
  open: (page: Page) => Promise<void>
  /**
   * The label on the page that brings up the question, while confirm is the label inside the
   * sheet. They can be identical, as for a member's removal, so the first is looked up in the main
   * area and the second in the sheet.
   */
  ask: string
  confirm: string
  /** Where the way back stands on the page itself, and not in the question. */
  isOnPage?: true
  /** Makes the record where the salon has none, and promises how to tell whether it still stands. */
  prepare: (salon: Salon) => Promise<() => Promise<boolean>>
}

/**
 * Returns a function of the page, so that a table row can hold it as its open step and a test can
 * call it at once. It looks inside the main area, accepts part of a label and takes the first
 * match, which lets a person's name find a longer entry.
 */
const press = (name: string) => (page: Page) => button(page.getByRole('main'), name, { exact: false }).first().click()

/**
 * Inactive invitations are left out, so a list with one name means one invitation that can still
 * be used.
 */
async function listInvited(salon: Salon) {
  const invitations = await salon.call<PersonnelInvite[]>(owner, 'GET', INVITES)
  return invitations.filter(({ isActive }) => isActive).map(({ invitedDisplayName }) => invitedDisplayName)
}

const QUESTIONS: Question[] = [
  {
    title: "a customer's deletion",
    from: '/customers',
    open: press(CUSTOMER.name),
    ask: 'حذف مشتری',
    confirm: 'حذف',
    // Works in two stages: the customer is created now, and the returned function searches by
    // phone later. One hit means that the customer still stands, none that the deletion went out.
    prepare: async (salon) => {
      await salon.call(owner, 'POST', `${SALON}/customers`, CUSTOMER)
      const search = `${SALON}/customers?search=${CUSTOMER.phone}`
      return async () => (await salon.call<Customer[]>(owner, 'GET', search)).length === 1
    },
  },
  {
    title: "a member's removal",
    from: '/personnel',
    open: press(specialist.name),
    ask: 'حذف از تیم',
    confirm: 'حذف از تیم',
    // This member is already part of the salon, so there is nothing to create and only the check
    // is returned.
    prepare: async (salon) => async () => {
      const members = await salon.call<{ id: string }[]>(owner, 'GET', `${SALON}/personnel`)
      return members.some(({ id }) => id === 'member-shiva')
    },
  },
  {
    title: "an invitation's revocation",
    from: '/dashboard',
    // The press helper stays within the main area, so the way through the menu needs a helper of
    // its own.
    open: (page) => openFromMenu(page, 'مدیریت پرسنل'),
    ask: 'لغو دعوت',
    confirm: 'لغو دعوت',
    // Counts on the salon starting with exactly one active invitation. A second one would make the
    // answer false even if nothing had been revoked.
    prepare: async (salon) => async () => (await listInvited(salon)).length === 1,
  },
  {
    title: "a visit's cancellation",
    from: '/appointments',
    open: press(CUSTOMER.name),
    ask: 'لغو نوبت',
    confirm: 'تأیید',
    isOnPage: true,
    // The order matters: the booking needs the id of the customer, and the list of appointments is
    // then searched by that customer's name.
    prepare: async (salon) => {
      const { id: customerId } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, CUSTOMER)
      const { id } = await bookVisit(salon, customerId)
      // A cancelled visit can still be read by its id, so the status decides here and not whether
      // the record exists.
      return async () =>
        (await salon.call<Appointment>(owner, 'GET', `${SALON}/appointments/${id}`)).status !== 'cancelled'
    },
  },
]

for (const { title, from, open, ask, confirm, isOnPage, prepare } of QUESTIONS) {
  test(`${title} is given up offline after its page was left and opened again`, async ({ page, salon, signIn }) => {
    const stands = await prepare(salon)
    await signIn(owner)
    await page.goto(from)
    await open(page)
    await press(ask)(page)
    // The line is cut between asking and confirming: page and question still load normally, and
    // the confirmation is what has to wait.
    await page.context().setOffline(true)
    await button(sheet(page), confirm).click()
    await expect(text(page, WAITING)).toBeVisible()
    // Closing the sheet does not withdraw the change. The steps after the return depend on it
    // still waiting.
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toBeHidden()

    await page.goBack()
    await expect(page).toHaveURL(from)
    await open(page)
    // For most rows the way back is inside the question, which has to be asked again to reach it.
    // A visit shows it on the page, so a second press is left out.
    if (!isOnPage) await press(ask)(page)
    await button(isOnPage ? page : sheet(page), 'انصراف').click()
    await expect(text(page, WAITING)).toBeHidden()
    // The connection returns before the record is checked. Had giving up merely hidden the notice,
    // the request would now go out and the record would be lost.
    await reconnect(page)
    expect(await stands()).toBe(true)
  })
}

/**
 * The picture is chosen and prepared online, and the enabled button shows that it is ready. The
 * line drops just before the confirmation, so the upload is what waits.
 */
const crop = async (page: Page, place: string) => {
  await page.locator(place).setInputFiles(await transparentPicture(page))
  await expect(button(page, 'تأیید تصویر')).toBeEnabled()
  await page.context().setOffline(true)
  await button(page, 'تأیید تصویر').click()
}

/** Presses a button after the line has dropped. */
async function pressOffline(page: Page, name: string) {
  await page.context().setOffline(true)
  await button(page, name).click()
}

/**
 * A change has to go offline by itself, make its last press and leave no sheet open, because the
 * shared test expects the notice on the bare page right afterwards.
 */
interface Change {
  title: string
  from: string
  open: (page: Page) => Promise<void>
  change: (page: Page) => Promise<void>
  /** Where the service keeps it, unless in the salon's own record. */
  path?: string
}

/** What waits on the page where it was entered. */
const CHANGES: Change[] = [
  {
    title: 'a photo of the salon',
    from: '/settings/website/publish',
    open: press('ظاهر'),
    // The page has more than one file input. The multiple attribute tells the one for the salon's
    // photos from the one for the cover, which is selected further down by its absence.
    change: (page) => crop(page, 'input[type=file][multiple]'),
  },
  {
    title: 'the removal of a photo',
    from: '/settings/website/publish',
    open: press('ظاهر'),
    // The question is opened online and confirmed offline. Escape then clears the sheet, as the
    // shared test requires, and leaves the removal waiting.
    change: async (page) => {
      await button(page, 'حذف تصویر').click()
      await page.context().setOffline(true)
      await button(sheet(page), 'حذف').click()
      await expect(text(page, WAITING)).toBeVisible()
      await page.keyboard.press('Escape')
    },
  },
  {
    title: "the website's cover",
    from: '/settings/website/publish',
    open: press('ظاهر'),
    change: (page) => crop(page, 'input[type=file]:not([multiple])'),
  },
  {
    title: "the salon's logo",
    from: '/settings',
    open: press('پروفایل کسب‌وکار'),
    change: async (page) => {
      // Within this function the name hides the imported picker helper.
      const picker = page.locator('input[type=file]')
      // Waits for the input to exist, not to be visible, which is the default and would never come
      // true for an input that is styled away. Choosing the file is the last step here, with no
      // button to confirm it, so the line has to drop before it.
      await picker.waitFor({ state: 'attached' })
      await page.context().setOffline(true)
      await picker.setInputFiles(await transparentPicture(page))
    },
  },
  {
    title: "a member's rights",
    from: '/personnel/member-shiva',
    open: press('دسترسی‌ها'),
    change: async (page) => {
      await press('پذیرش')(page)
      await pressOffline(page, 'ذخیره دسترسی‌ها')
    },
    path: `${SALON}/members/user-shiva/permissions`,
  },
  {
    title: "a member's services",
    from: '/personnel/member-shiva',
    open: press('خدمات قابل انجام'),
    change: async (page) => {
      await press('کوتاهی مو')(page)
      await pressOffline(page, 'ذخیره')
    },
    path: `${SALON}/personnel/member-shiva`,
  },
  {
    title: 'a note about a member',
    from: '/personnel',
    open: async (page) => {
      await press(specialist.name)(page)
      await button(page, 'ویرایش یادداشت‌ها').click()
    },
    change: async (page) => {
      await field(page, 'یادداشت‌ها').fill('پنجشنبه‌ها زودتر می‌رود.')
      await pressOffline(page, 'ذخیره')
      await expect(text(page, WAITING)).toBeVisible()
      await page.keyboard.press('Escape')
    },
    path: `${SALON}/personnel/member-shiva`,
  },
  {
    title: 'a note about a customer',
    from: '/customers',
    open: async (page) => {
      await press(CUSTOMER.name)(page)
      await button(page, 'ویرایش یادداشت‌ها').click()
    },
    change: async (page) => {
      await field(sheet(page), 'یادداشت').fill('به رنگ حساسیت دارد.')
      await pressOffline(page, 'ذخیره')
      await expect(text(page, WAITING)).toBeVisible()
      await page.keyboard.press('Escape')
    },
    path: `${SALON}/customers?search=${CUSTOMER.phone}`,
  },
  {
    title: "a member's week",
    from: '/personnel/member-shiva',
    open: press('برنامه کاری'),
    change: async (page) => {
      // The member's own hours are switched on first, then a day within them is changed. Both wait
      // in the form until the one save.
      await toggle(page, 'تنظیم ساعات اختصاصی').click()
      await toggle(page, 'سه‌شنبه').click()
      await pressOffline(page, 'ذخیره ساعات کاری')
    },
    path: `${SALON}/personnel/member-shiva/working-hours`,
  },
  {
    title: 'a price',
    from: '/services',
    open: (page) => page.getByRole('link', { name: persian('آمبره') }).click(),
    change: async (page) => {
      await field(page, 'قیمت').fill('5000000')
      await pressOffline(page, 'ذخیره تغییرات')
    },
    path: `${SALON}/services`,
  },
  {
    title: 'a blocked time',
    from: '/personnel/member-shiva/schedule',
    open: press('مرخصی'),
    change: async (page) => {
      await field(page, 'عنوان').fill('سفر')
      await pressOffline(page, 'ذخیره تغییرات')
    },
    path: `${SALON}/blocked-times`,
  },
  {
    title: 'a new blocked time',
    from: '/personnel/member-shiva/schedule',
    open: (page) => page.getByRole('link', { name: persian('ایجاد زمان بسته') }).click(),
    change: async (page) => {
      await field(page, 'عنوان').fill('باشگاه')
      await picker(page, 'تاریخ').click()
      // The text is matched in part, but among the days of a month ۲۲ occurs in a single number.
      await sheet(page).locator('[data-day]', { hasText: '۲۲' }).click()
      await button(sheet(page), 'تایید').click()
      // The date sheet must be gone before the form is submitted, otherwise the press could meet
      // the sheet instead of the button below it.
      await expect(sheet(page)).toBeHidden()
      await pressOffline(page, 'ایجاد')
    },
    path: `${SALON}/blocked-times`,
  },
  {
    title: 'a new customer',
    from: '/customers',
    open: (page) => page.getByRole('link', { name: persian('افزودن مشتری') }).click(),
    change: async (page) => {
      await field(page, 'نام و نام خانوادگی').fill('مینا راد')
      await field(page, 'شماره تماس').fill('09121110033')
      await pressOffline(page, 'افزودن مشتری')
    },
    path: `${SALON}/customers?search=09121110033`,
  },
  {
    title: 'an invitation',
    from: '/personnel',
    open: (page) => button(page, 'افزودن پرسنل').click(),
    change: async (page) => {
      await fillInvitationForm(page, INVITED)
      await pressOffline(page, 'ارسال دعوت')
    },
    path: INVITES,
  },
  {
    title: 'a new service',
    from: '/services',
    // The submit button of the form carries the same label, so the one that leads to the form is
    // looked up in the banner.
    open: (page) => button(page.getByRole('banner'), 'ایجاد خدمت').click(),
    change: async (page) => {
      await picker(page, 'خدمت').click()
      await button(sheet(page), 'میکروبلیدینگ', { exact: false }).click()
      await field(page, 'قیمت').fill('5000000')
      await pressOffline(page, 'ایجاد خدمت')
    },
    path: `${SALON}/services`,
  },
  {
    title: "the website's address",
    from: '/settings',
    open: async (page) => {
      await press('تنظیمات وب‌سایت')(page)
      await button(page, 'ویرایش آدرس').click()
    },
    change: async (page) => {
      await field(sheet(page), 'نام وب‌سایت').fill('new-door')
      await pressOffline(page, 'ذخیره آدرس')
      await expect(text(page, WAITING)).toBeVisible()
      await page.keyboard.press('Escape')
    },
    path: `${SALON}/booking`,
  },
  {
    title: "the salon's week",
    from: '/settings',
    open: press('ساعات کاری'),
    change: async (page) => {
      await toggle(page, 'سه‌شنبه').click()
      await pressOffline(page, 'ذخیره ساعات کاری')
    },
    path: `${SALON}/working-hours`,
  },
]

// A row without a path is compared by the salon's own record. To give up, the test takes the first
// button under either of two labels, since pages differ in what they call it.
for (const { title, from, open, change, path = SALON } of CHANGES) {
  test(`${title} is given up offline after its page was left and opened again`, async ({ page, salon, signIn }) => {
    // Puts one picture in the gallery, so that the row about removing a photo has something to
    // remove. This and the customer below are created for all rows and before the first reading,
    // and so belong to the state that must come back.
    await salon.call(owner, 'PATCH', SALON, { galleryImages: ['/logo-192x192.png'] })
    await salon.call(owner, 'POST', `${SALON}/customers`, CUSTOMER)
    // Reads the same address before and after. The whole answer is compared, so a difference in
    // any field it returns fails the test, not just one in the field that was edited.
    const read = () => salon.call(owner, 'GET', path)
    const before = await read()
    await signIn(owner)
    await page.goto(from)
    await open(page)
    await change(page)
    await expect(text(page, WAITING)).toBeVisible()
    await expect(sheet(page)).toBeHidden()

    await page.goBack()
    await expect(page).toHaveURL(from)
    await open(page)
    // A form for another new record has its own way out below.
    await button(page, 'کنار گذاشتن', { exact: false }).or(button(page, 'انصراف')).first().click()
    await expect(text(page, WAITING)).toBeHidden()
    await reconnect(page)
    expect(await read()).toEqual(before)
  })
}

const openCustomerForm = (page: Page) => page.getByRole('link', { name: persian('افزودن مشتری') }).click()

/**
 * Begins and ends on the list of customers, so calls can follow one another. The second call finds
 * the browser offline already and still has to be able to open the form.
 */
async function addCustomerOffline(page: Page, name: string, phone: string) {
  await openCustomerForm(page)
  await field(page, 'نام و نام خانوادگی').fill(name)
  await field(page, 'شماره تماس').fill(phone)
  await pressOffline(page, 'افزودن مشتری')
  await expect(text(page, WAITING)).toBeVisible()
  await page.goBack()
}

/**
 * The search holds the first ten digits shared by numbers such as 09121110033 and 09121110034, but
 * not by 09121110022 of CUSTOMER. Sorting makes the result independent of the order in which the
 * requests arrive.
 */
const listAdded = async (salon: Salon) =>
  (await salon.call<Customer[]>(owner, 'GET', `${SALON}/customers?search=0912111003`)).map(({ name }) => name).sort()

test('of two new customers that wait for the line, one is taken back by its name', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/customers')
  await addCustomerOffline(page, 'مینا راد', '09121110033')
  await addCustomerOffline(page, 'سارا راد', '09121110034')
  // The form for another customer also offers a button for each one that waits, labelled with the
  // name.
  await openCustomerForm(page)
  await button(page, 'کنار گذاشتن مینا راد').click()
  await expect(button(page, 'کنار گذاشتن', { exact: false })).toHaveCount(1)
  await reconnect(page)
  // The last button disappears once its customer has gone out. Waiting for that matters, because
  // the list is read just once afterwards.
  await expect(button(page, 'کنار گذاشتن', { exact: false })).toHaveCount(0)
  expect(await listAdded(salon)).toEqual(['سارا راد'])
})

test('customers entered offline are stored, also when the phone is online before its requests get through', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/customers')
  const names = ['سارا راد', 'لیلا راد', 'مینا راد']
  // The places 0, 1 and 2 complete the numbers to 09121110030, 09121110031 and 09121110032. The
  // names stand in sorted order already, as listAdded returns them.
  for (const [place, name] of names.entries()) await addCustomerOffline(page, name, `0912111003${place}`)
  // Makes requests to the service fail although the browser counts as online. It has to be in
  // place before the line returns, or the first attempt would succeed.
  await page.route('/v1/**', (route) => route.abort())
  // Starts listening before the connection is back, since a failure that came earlier than the
  // listener would be missed. The block is lifted only after one request has really failed.
  const lost = page.waitForEvent('requestfailed')
  await page.context().setOffline(false)
  await lost
  await page.unroute('/v1/**')
  // Polls because the customers are sent again in the app's own time. All three must arrive,
  // including those whose first attempt was aborted.
  await expect.poll(() => listAdded(salon)).toEqual(names)
})

test('who leaves the form of a service by "cancel" keeps what she had switched in the list', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/services/toranj-ombre/edit')
  await button(page, 'انصراف').click()
  const bookable = page.getByRole('switch', { name: persian('آمبره') }).first()
  await expect(bookable).toBeChecked()
  await page.context().setOffline(true)
  await bookable.click()
  await page
    .getByRole('link', { name: persian('آمبره') })
    .first()
    .click()
  // Here the button leaves the form. It must not also withdraw the switch that waits from the
  // list, which is why the switch is checked right after.
  await button(page, 'انصراف').click()
  await expect(bookable).not.toBeChecked()
  await reconnect(page)
  await expect
    .poll(async () => (await salon.call<Service>(owner, 'GET', `${SALON}/services/toranj-ombre`)).isActive)
    .toBe(false)
})

test('who asks for another time for a visit finds its cancellation, which waits and stands', async ({
  page,
  salon,
  signIn,
}) => {
  const { id: customerId } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, CUSTOMER)
  const { id } = await bookVisit(salon, customerId)
  await signIn(owner)
  // The enclosing containers of the row contain the button as well. They come earlier in document
  // order, so the last match is the innermost one.
  const row = page.locator('div', { has: button(page, CUSTOMER.name, { exact: false }) }).last()
  // Goes through two sheets in turn: the options of the row, then the one titled with the
  // customer's name, where the action is picked.
  const choose = async (action: string) => {
    await button(row, 'گزینه‌های بیشتر').click()
    await button(sheet(page), 'ویرایش').click()
    await button(sheet(page, CUSTOMER.name), action).click()
  }
  await page.goto('/appointments')
  await choose('مشاهده جزئیات')
  await press('لغو نوبت')(page)
  await page.context().setOffline(true)
  await button(sheet(page), 'تأیید').click()
  await expect(text(page, WAITING)).toBeVisible()
  await page.keyboard.press('Escape')
  await page.goBack()
  await choose('تغییر زمان')
  // The way back from the cancellation is on the page and no sheet lies over it, so asking for
  // another time has led to the waiting cancellation.
  await expect(button(page, 'انصراف')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await page.context().setOffline(false)
  // The message tells that the cancellation has gone out, so a single reading of the status is
  // enough.
  await expect(text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.')).toBeVisible()
  const { status } = await salon.call<Appointment>(owner, 'GET', `${SALON}/appointments/${id}`)
  expect(status).toBe('cancelled')
})

test('a deletion that goes out after its page was opened again leads away from it', async ({ page, salon, signIn }) => {
  await salon.call(owner, 'POST', `${SALON}/customers`, CUSTOMER)
  await signIn(owner)
  await page.goto('/customers')
  await press(CUSTOMER.name)(page)
  await press('حذف مشتری')(page)
  await page.context().setOffline(true)
  await button(sheet(page), 'حذف').click()
  await expect(text(page, WAITING)).toBeVisible()
  await page.keyboard.press('Escape')
  await page.goBack()
  await expect(page).toHaveURL('/customers')
  await press(CUSTOMER.name)(page)
  // Makes sure the customer's page is really open before the line returns. Otherwise the address
  // expected next could still be that of the list, and the check would pass without anyone being
  // led away.
  await button(page, 'حذف مشتری').waitFor()
  await page.context().setOffline(false)
  await expect(page).toHaveURL('/customers')
  await expect(button(page, CUSTOMER.name, { exact: false })).toHaveCount(0)
})

for (const { title, open, action, countOpen } of [
  {
    title: 'the confirmation of an online booking',
    open: (page: Page) => page.goto('/appointments'),
    action: 'تأیید',
    // Counts what is still open, so the test can compare with the number it found at the start and
    // needs no fixed figure.
    countOpen: async (salon: Salon) =>
      (await salon.call<object[]>(owner, 'GET', `${SALON}/appointments/approvals/pending`)).length,
  },
  {
    title: 'the closing of a complaint',
    open: async (page: Page) => {
      await page.goto('/customers/feedback')
      await page.getByRole('tab', { name: persian('شکایات باز') }).click()
      await press('نیاز به پیگیری')(page)
    },
    action: 'ثبت پیگیری',
    countOpen: async (salon: Salon) =>
      (await salon.call<object[]>(owner, 'GET', `${SALON}/feedback?status=unresolved`)).length,
  },
]) {
  test(`${title} is taken back where it was pressed`, async ({ page, salon, signIn }) => {
    const before = await countOpen(salon)
    await signIn(owner)
    await open(page)
    // The button has to be loaded while there is still a connection.
    await button(page, action).first().waitFor()
    await page.context().setOffline(true)
    await button(page, action).first().click()
    // Asks for the notice to be in the document without requiring it to be visible.
    await expect(text(page, WAITING)).toBeAttached()
    await button(page, 'انصراف').click()
    await expect(button(page, action).first()).toBeEnabled()
    await reconnect(page)
    expect(await countOpen(salon)).toBe(before)
  })
}

test('of two revocations that wait, one is given up and the other goes out', async ({ page, salon, signIn }) => {
  const other = { invitedDisplayName: CUSTOMER.name, phone: CUSTOMER.phone, serviceIds: ['toranj-haircut'] }
  await salon.call(owner, 'POST', `${INVITES}/new`, other)
  await signIn(owner)
  await page.goto('/personnel')
  // Each entry has a button with this label, so the entry is chosen by the invited person's name
  // first.
  const ask = (name: string) =>
    button(page.getByRole('listitem').filter({ hasText: persian(name) }), 'لغو دعوت').click()
  await expect(text(page, newcomer.name)).toBeVisible()
  await page.context().setOffline(true)
  for (const name of [newcomer.name, other.invitedDisplayName]) {
    await ask(name)
    await button(sheet(page), 'لغو دعوت').click()
    await expect(text(page, WAITING)).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toBeHidden()
  }
  // Asking again about the first invitation finds its own waiting revocation. Giving that one up
  // must leave the other in place.
  await ask(newcomer.name)
  await button(sheet(page), 'انصراف').click()
  await reconnect(page)
  // The remaining name proves both halves: the newcomer's invitation still stands and the other is
  // no longer active.
  await expect.poll(() => listInvited(salon)).toEqual([newcomer.name])
})
