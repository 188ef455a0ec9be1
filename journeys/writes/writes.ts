/*
 * Holds the table of writes that the journeys play, each row pairing facts about its request with
 * an open function. open prepares records through salon.call where it needs them, walks the page
 * to the last press and returns locators along with a countStored that asks the service, not the
 * screen. A count has to be 0 before the write and 1 after it, whatever else the salon holds, so
 * rows narrow their question by a name, a phone number or an id, or subtract an earlier count. The
 * helpers before the table build the ways out of forms and sheets and these questions.
 */
import type { Locator, Page } from '@playwright/test'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import type { BusinessSummary } from '../../src/shared/lib/api/openapi/records/business'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { Ticket } from '../../src/shared/lib/api/openapi/records/tickets'
import { DRAFT, DRAFT_ID, listMessages, MESSAGES_API, review } from '../sms/message'
import { bookVisit } from '../support/book-visit'
import { accounts, button, expect, field, persian, SALON, type Salon, SUNDAY_AT_TEN, sheet } from '../support/journey'
import { countInvitations, fillInvitation, INVITED } from '../team/invitation'

/** A write that stands filled in, one press before it is sent. */
interface OpenWrite {
  /**
   * open leaves it unpressed: the journey first sets its fault or cuts the line, then presses.
   */
  submit: Locator
  /** What shows only after a success. */
  done: Locator
  /** Without a look-up: what shows the stored change once the screen has read again, if not the next press. */
  readAgain?: Locator
  /** How often the service holds the write's result. */
  countStored: () => Promise<number>
}

/** Out of the sheet or form of a write that waits for the connection. */
interface WaysOut {
  /** Takes the write back. */
  giveUp: (page: Page) => Promise<void>
  /** Lets it go on, and leads nowhere when it is done. */
  leave?: (page: Page) => Promise<void>
}

/** One row of the table. A write gets one when it has a way of its own; each row is played on every bad line. */
export interface Write {
  /**
   * Names the group of journeys. Playwright refuses two tests with the same full title in one
   * file, so no two rows may share it.
   */
  title: string
  /** The owner, unless named. */
  account?: typeof accounts.owner
  /**
   * Handed to salon.fail to pick out the request to spoil. Parts with a colon, such as :id, stand
   * for values that vary.
   */
  request: { method: string; path: string }
  /** The path that is read after an unknown outcome, where a record that is found counts as the answer. */
  lookUp?: string
  /** After an unknown outcome the record itself tells that it was done. */
  isProved?: true
  /**
   * 'fails' is for a write that reports the missing line at once and is not sent later. Ways out
   * belong to one that waits and goes out by itself on reconnecting, unless it is given up.
   */
  offline: 'fails' | WaysOut
  /** Where the screen tells of a failure in words of its own. */
  ownFailure?: string
  /**
   * Must resolve only when the page is ready for the press, since some journeys go offline right
   * afterwards and nothing more could load.
   */
  open: (page: Page, salon: Salon) => Promise<OpenWrite>
}

const { owner, newcomer, invitationToken } = accounts
const VISITS = '/v1/business/:businessId/appointments'

/**
 * The salon must not know this phone number beforehand: countCustomers searches by it, and the
 * counts for adding and deleting a customer both rest on that.
 */
const NEW_CUSTOMER = { name: 'شهلا کامرانی', phone: '09121110022', gender: 'female' }

/**
 * Typed into the field and later searched for among the responses, so the ticket must not hold the
 * same words already.
 */
const REPLY = 'درست شد، ممنون.'

/**
 * The words may occur more than once on a page; first() keeps strict expectations from throwing
 * then.
 */
const text = (page: Page, words: string) => page.getByText(persian(words)).first()

/** "Cancel", or the arrow in the header. */
function outOfForm(leadsTo: string): Required<WaysOut> {
  const press = (name: string) => async (page: Page) => {
    await button(page, name).click()
    // Playwright resolves a path against the base address and compares the whole address, so a
    // leftover query would fail here.
    await expect(page).toHaveURL(leadsTo)
    // The address changes before the form is gone.
    await expect(button(page, 'انصراف')).toBeHidden()
  }
  // The two differ only in the button pressed. Both then wait for the cancel button to go, as it
  // belongs to the form whichever way was taken.
  return { giveUp: press('انصراف'), leave: press('بازگشت') }
}

/** The sheet's own "cancel", or closing it in another way. */
function outOfSheet(cancel: string): Required<WaysOut> {
  return {
    // The word is a parameter because sheets differ: where the sheet itself is about cancelling a
    // visit, its way out reads "back". The search stays within the sheet, so a button of the same
    // name behind it can't be hit.
    giveUp: async (page) => {
      await button(sheet(page), cancel).click()
      await expect(sheet(page)).toBeHidden()
    },
    leave: async (page) => {
      // Closes the sheet without its cancel button, so the waiting write is left to go on.
      await page.keyboard.press('Escape')
      await expect(sheet(page)).toBeHidden()
    },
  }
}

async function leaveSheetByBack(page: Page) {
  await page.goBack()
  await expect(sheet(page)).toBeHidden()
}

function listVisits(salon: Salon, filter: Record<string, string> = {}) {
  // filter is spread last: { customerId: id } narrows the question, and a from, to or limit in it
  // would replace the one given here. At most 100 visits are asked for, so a count over a fuller
  // span could fall short.
  const question = new URLSearchParams({ from: SUNDAY_AT_TEN, to: '2026-06-10T00:00:00.000Z', limit: '100', ...filter })
  return salon.call<Appointment[]>(owner, 'GET', `${SALON}/appointments?${question}`)
}

/** Opens the last visit of the kind; the returned function counts whether it has a status. */
async function openVisit(page: Page, salon: Salon, isWanted: (visit: Appointment) => boolean) {
  // Last in the order in which the service lists them. The salon must come with a visit that fits,
  // or there is no id to open.
  const id = (await listVisits(salon)).findLast(isWanted)?.id
  await page.goto(`/appointments/${id}`)
  // A status turned into a count: asked for 'cancelled', a visit that is still 'confirmed' gives 0
  // and a cancelled one gives 1.
  return async (status: string) =>
    Number((await salon.call<Appointment>(owner, 'GET', `${SALON}/appointments/${id}`)).status === status)
}

/**
 * The account decides whose list is read: the owner's for a business just founded, the newcomer's
 * for one just joined. Names must match exactly, and two businesses of the same name count as 2.
 */
async function countBusinesses(salon: Salon, account: typeof owner, name: string) {
  const businesses = await salon.call<BusinessSummary[]>(account, 'GET', '/business')
  return businesses.filter((business) => business.name === name).length
}

const countCustomers = async (salon: Salon) =>
  (await salon.call<Customer[]>(owner, 'GET', `${SALON}/customers?search=${NEW_CUSTOMER.phone}`)).length

export const WRITES: Write[] = [
  {
    title: 'booking a visit',
    request: { method: 'POST', path: VISITS },
    lookUp: VISITS,
    offline: 'fails',
    ownFailure: 'اتصال برقرار نیست',
    open: async (page, salon) => {
      // A new customer has no visits yet, so each one later found under her id was booked by this
      // journey.
      const { id } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, NEW_CUSTOMER)
      await page.goto(`/appointments/create?customer=${id}&prefillServiceId=toranj-haircut`)
      await expect(page.getByText(NEW_CUSTOMER.name)).toBeVisible()
      await button(page, 'اولین نوبت خالی').click()
      // The button before this chooses a time on its own. Waiting for the checked choice to be in
      // view and for submit to be enabled keeps the press from coming while the form still
      // settles.
      await expect(page.getByRole('radio', { checked: true }).last()).toBeInViewport()
      await expect(button(page, 'ثبت نوبت')).toBeEnabled()
      return {
        submit: button(page, 'ثبت نوبت'),
        done: text(page, 'برنامه هفتگی'),
        // Rises with each booking, so a press that was sent twice would show as 2.
        countStored: async () => (await listVisits(salon, { customerId: id })).length,
      }
    },
  },
  {
    title: 'adding a customer',
    request: { method: 'POST', path: '/v1/business/:businessId/customers' },
    lookUp: '/v1/business/:businessId/customers',
    offline: outOfForm('/customers'),
    ownFailure: 'اتصال برقرار نیست. لطفاً دوباره تلاش کنید.',
    open: async (page, salon) => {
      await page.goto('/customers/create')
      await field(page, 'نام و نام خانوادگی').fill(NEW_CUSTOMER.name)
      await field(page, 'شماره تماس').fill(NEW_CUSTOMER.phone)
      return {
        submit: button(page, 'افزودن مشتری'),
        done: text(page, 'مشتری با موفقیت ایجاد شد.'),
        countStored: () => countCustomers(salon),
      }
    },
  },
  {
    title: 'cancelling a visit',
    request: { method: 'PATCH', path: `${VISITS}/:id` },
    offline: outOfSheet('بازگشت'),
    open: async (page, salon) => {
      // Starts from a confirmed visit, so that the count of 'cancelled' is 0 until the press.
      const countStatus = await openVisit(page, salon, ({ status }) => status === 'confirmed')
      await button(page, 'لغو نوبت').click()
      return {
        submit: button(page, 'تأیید'),
        done: text(page, 'وضعیت نوبت با موفقیت بروزرسانی شد.'),
        readAgain: text(page, 'لغو شده'),
        countStored: () => countStatus('cancelled'),
      }
    },
  },
  {
    title: 'moving a visit',
    request: { method: 'PATCH', path: `${VISITS}/:id/move` },
    offline: outOfSheet('انصراف'),
    open: async (page, salon) => {
      const { id: customerId } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, NEW_CUSTOMER)
      const { id, scheduledDate } = await bookVisit(salon, customerId)
      await page.goto(`/appointments/${id}?action=reschedule`)
      // Whichever time is free will do, as long as it isn't the one already chosen: the count
      // below only sees a visit whose time has changed.
      await sheet(page).getByRole('radio', { checked: false, disabled: false }).first().check()
      return {
        submit: button(sheet(page), 'ذخیره'),
        done: text(page, 'زمان نوبت با موفقیت تغییر کرد.'),
        // Compares the time now stored with the one booked above, giving 1 as soon as they differ.
        // Two moves to the same new time would still give 1.
        countStored: async () =>
          Number(
            (await salon.call<Appointment>(owner, 'GET', `${SALON}/appointments/${id}`)).scheduledDate !==
              scheduledDate,
          ),
      }
    },
  },
  {
    title: 'rejecting an online booking',
    request: { method: 'POST', path: `${VISITS}/approvals/:id/reject` },
    isProved: true,
    offline: { ...outOfSheet('بستن'), leave: leaveSheetByBack },
    open: async (page, salon) => {
      // From another page, so that the phone's back has somewhere to lead.
      await page.goto('/dashboard')
      await page
        .getByRole('navigation')
        .getByText(persian('نوبت‌ها', { exact: true }))
        .click()
      const countRejected = async () => (await listVisits(salon)).filter(({ status }) => status === 'rejected').length
      // The salon may hold rejected visits from the start. With 2 before the press and 3 after it,
      // countStored gives 3 - 2 = 1.
      const before = await countRejected()
      await page
        .locator('[data-tour="appointments-pending"]')
        .getByRole('button', { name: 'لغو', exact: true })
        .first()
        .click()
      return {
        submit: button(sheet(page), 'لغو'),
        done: text(page, 'نوبت رد شد.'),
        countStored: async () => (await countRejected()) - before,
      }
    },
  },
  {
    title: 'founding a business',
    request: { method: 'POST', path: '/v1/business' },
    lookUp: '/v1/business',
    offline: { ...outOfForm('/workspace'), leave: (page) => page.goBack().then(() => {}) },
    open: async (page, salon) => {
      // From the list, whose code is then there to go back to.
      await page.goto('/workspace')
      await page.getByText(persian('ایجاد کسب‌وکار')).first().click()
      // The owner must not have a business of this name yet, as countStored goes by the name
      // alone.
      await field(page, 'نام کسب‌وکار').fill('سالن مهتاب')
      return {
        submit: button(page, 'ایجاد کسب‌وکار'),
        done: text(page, 'کسب‌وکار با موفقیت ایجاد شد.'),
        countStored: () => countBusinesses(salon, owner, 'سالن مهتاب'),
      }
    },
  },
  {
    title: 'inviting a colleague',
    request: { method: 'POST', path: '/v1/business/:businessId/invite-links/new' },
    lookUp: '/v1/business/:businessId/invite-links',
    offline: outOfForm('/personnel'),
    ownFailure: 'ارسال دعوت انجام نشد.',
    open: async (page, salon) => {
      await page.goto('/personnel')
      await fillInvitation(page, INVITED)
      return {
        submit: button(page, 'ارسال دعوت'),
        done: text(page, 'دعوت ارسال شد.'),
        countStored: () => countInvitations(salon, INVITED),
      }
    },
  },
  {
    title: 'accepting an invitation',
    account: newcomer,
    request: { method: 'POST', path: '/v1/me/join/:token' },
    lookUp: '/v1/business',
    offline: 'fails',
    ownFailure: 'پذیرش دعوت انجام نشد.',
    open: async (page, salon) => {
      await page.goto(`/join/${invitationToken}`)
      // The page has to have shown the invitation before the journey cuts the line or sets a
      // fault.
      await expect(button(page, 'پذیرش دعوت')).toBeVisible()
      return {
        submit: button(page, 'پذیرش دعوت'),
        done: page.getByRole('heading', { name: persian('داشبورد') }),
        // Asked with the newcomer's account: the salon enters that list only by joining, while the
        // owner has it all along.
        countStored: () => countBusinesses(salon, newcomer, 'سالن زیبایی ترنج'),
      }
    },
  },
  {
    title: 'deleting a customer',
    request: { method: 'DELETE', path: '/v1/business/:businessId/customers/:id' },
    // Left open, her page leads on by itself once she is gone.
    offline: { giveUp: outOfSheet('انصراف').giveUp },
    open: async (page, salon) => {
      // Makes a customer just for this, so deleting her touches no record that the salon came
      // with.
      const { id } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, NEW_CUSTOMER)
      await page.goto(`/customers/${id}`)
      await button(page, 'حذف مشتری').click()
      return {
        submit: button(sheet(page), 'حذف'),
        done: text(page, 'جستجوی مشتری'),
        readAgain: text(page, 'مشتری یافت نشد'),
        // Turns her absence into a count: still found gives 1 - 1 = 0, gone gives 1 - 0 = 1.
        countStored: async () => 1 - (await countCustomers(salon)),
      }
    },
  },
  {
    title: 'writing to the support',
    request: { method: 'POST', path: '/v1/tickets' },
    lookUp: '/v1/tickets',
    offline: 'fails',
    ownFailure: 'ارسال تیکت انجام نشد.',
    open: async (page, salon) => {
      await page.goto('/tickets')
      await button(page, 'تیکت جدید').click()
      await field(page, 'عنوان').fill('یادآوری پیامکی')
      await field(page, 'پیام').fill('یادآوری نوبت‌های فردا نرسیده است.')
      return {
        submit: button(page, 'ارسال'),
        done: text(page, 'درخواست شما ارسال شد.'),
        // Picks out tickets by the title typed above, so the two must stay the same words.
        countStored: async () =>
          (await salon.call<Ticket[]>(owner, 'GET', '/tickets')).filter(({ title }) => title === 'یادآوری پیامکی')
            .length,
      }
    },
  },
  {
    title: 'answering the support',
    request: { method: 'POST', path: '/v1/tickets/:id/respond' },
    lookUp: '/v1/tickets/:id',
    offline: 'fails',
    ownFailure: 'ارسال پیام انجام نشد.',
    open: async (page, salon) => {
      await page.goto('/tickets/ticket-reminder')
      await field(page, 'پیام').fill(REPLY)
      return {
        submit: button(page, 'ارسال پیام'),
        done: page.getByRole('log').getByText(REPLY),
        countStored: async () => {
          // A ticket without responses counts as one with an empty list, which gives 0.
          const { responses = [] } = await salon.call<Ticket>(owner, 'GET', '/tickets/ticket-reminder')
          return responses.filter(({ message }) => message === REPLY).length
        },
      }
    },
  },
  {
    title: 'handing in a group message',
    request: { method: 'POST', path: `${MESSAGES_API}/submit` },
    lookUp: `${MESSAGES_API}/:id`,
    offline: outOfSheet('انصراف'),
    open: async (page, salon) => {
      await page.goto(DRAFT)
      // Awaited within the object, so open resolves only once review has handed over the button.
      return {
        submit: await review(page),
        done: page.getByRole('heading', { name: persian('جزئیات ارسال') }),
        // The draft exists before the press, so what counts is that it has left the status DRAFT.
        // With a single id the result is 0 or 1 and doesn't tell how often it was handed in.
        countStored: async () =>
          (await listMessages(salon)).filter(({ id, status }) => id === DRAFT_ID && status !== 'DRAFT').length,
      }
    },
  },
]
