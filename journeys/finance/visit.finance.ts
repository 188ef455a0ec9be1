/*
 * Follows a visit through its money: it is completed, billed, discounted, paid by transfer or at
 * the desk, and closed so that the wage is booked. The helpers prepare a visit through the API and
 * move the clocks, the tests then work in the page, and `readPayments` checks what was really
 * booked. Much of it is about two claims on the same price, such as a declared deposit beside a
 * desk payment, or two colleagues at once. An undiscounted haircut costs 450,000 toman, the figure
 * from which most expected amounts follow.
 */
import type { Page } from '@playwright/test'
import { formatNumber } from '../../src/shared/digits'
import type { Appointment, AvailableSlot } from '../../src/shared/lib/api/openapi/records/appointments'
import type { LedgerInvoice } from '../../src/shared/lib/api/openapi/records/finance'
import {
  accounts,
  button,
  expect,
  field,
  heading,
  holdBack,
  type Salon,
  SUNDAY_AT_TEN,
  sheet,
  test,
  text,
} from '../support/journey'
import { amount, choose, DESK, link, listInvoices, RETRY_SAME, readDesk, UNKNOWN } from './desk'

const { owner } = accounts
const VISITS = '/business/toranj/appointments'

const findVisitOf = async (salon: Salon, invoiceId: string) =>
  (await readDesk<LedgerInvoice>(salon, `/ledger-invoices/${invoiceId}`)).appointmentId

/**
 * Finds a completed visit without an invoice, because its callers create the invoice themselves.
 * When nothing fits it returns undefined and does not throw.
 */
async function findCompletedUnbilled(salon: Salon, isWorker: (staffId?: string) => boolean) {
  const billed = (await listInvoices(salon)).map(({ appointmentId }) => appointmentId)
  const past = await salon.call<Appointment[]>(owner, 'GET', `${VISITS}?to=${SUNDAY_AT_TEN}&limit=100`)
  // A visit without personnel hands undefined to isWorker, so a test for "not this person" accepts
  // it as well.
  const isFitting = ({ id, status, personnel }: Appointment) =>
    status === 'completed' && isWorker(personnel?.id) && !billed.includes(id)
  return past.find(isFitting)?.id
}

/** A haircut of today, which is over ten minutes after it has begun. */
async function bookHaircut(salon: Salon) {
  const customer = await salon.call<{ id: string }>(owner, 'POST', '/business/toranj/customers', {
    name: 'ترانه نیکو',
    phone: '09350001122',
  })
  const slots = await salon.call<AvailableSlot[]>(
    owner,
    'GET',
    `${VISITS}/slots?date=2026-05-10&serviceIds=toranj-haircut`,
  )
  // Takes the first free slot of the day, or Sunday at ten if none is free.
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime ?? SUNDAY_AT_TEN
  const booking = { customerId: customer.id, serviceIds: ['toranj-haircut'], scheduledDate }
  const { id } = await salon.call<Appointment>(owner, 'POST', VISITS, booking)
  return { id, customerId: customer.id, later: new Date(Date.parse(scheduledDate) + 600_000) }
}

type Haircut = Awaited<ReturnType<typeof bookHaircut>>

/**
 * Sets the server and the browser to the same later time before the page is opened; with one clock
 * left behind, the two could disagree on whether the visit has begun. It ends on the page of the
 * visit, where callers go on.
 */
async function complete(page: Page, salon: Salon, { id, later }: Haircut) {
  await salon.set({ now: later.toISOString() })
  await page.clock.setSystemTime(later)
  await page.goto(`/appointments/${id}`)
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
}

/**
 * Expects the invoice to be on screen already, and waits for the booked wage, so that callers can
 * read the payments straight afterwards.
 */
async function closeInvoice(page: Page) {
  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await button(page, 'تأیید بستن فاکتور').click()
  await expect(text(page, 'کارکرد ثبت شد.')).toBeVisible()
}

test('a visit is completed, billed, paid by the terminal and closed', async ({ page, salon, signIn }) => {
  const haircut = await bookHaircut(salon)
  const { id } = haircut
  await signIn(owner)
  await complete(page, salon, haircut)
  await button(page, 'ساخت فاکتور').click()
  // The field takes toman unless percent is chosen first. Ten percent of 450,000 is 45,000, which
  // leaves 405,000.
  await button(page, 'درصد').click()
  await field(page, 'تخفیف').fill('۱۰')
  // The pattern ends at /invoice, so it holds back the invoice itself but not the discount, which
  // is stored under /invoice/discount. The new balance has to show before the invoice has been
  // read again.
  const release = await holdBack(page, /\/invoice$/)
  await button(page, 'ثبت تخفیف').click()
  await expect(amount(page, 'ماندهٔ فاکتور', 405_000)).toBeAttached()
  release()
  await expect(text(page, 'قیمت نهایی خدمت: ۴۰۵٬۰۰۰')).toBeInViewport()

  await link(page, 'دریافت نقد یا کارت‌خوان').click()
  await choose(page, 'روش', 'کارت‌خوان')
  await button(page, 'ثبت دریافت').click()
  await link(page, 'بازگشت به فاکتور').click()
  await expect(page).toHaveURL(`/appointments/${id}#factor`)

  // The invoice is closed but the answer is lost. The page has to find that out by itself and end
  // without a sheet or a word of doubt.
  await salon.fail({ method: 'POST', path: `/v1${DESK}/invoices/*`, hangUp: 'after' })
  await closeInvoice(page)
  // The wage is taken from the discounted price: 243,000 is 60 percent of 405,000.
  await expect(text(page, '۲۴۳٬۰۰۰ تومان کارکرد ثبت شد.')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await expect(text(page, UNKNOWN)).toBeHidden()

  await text(page.getByRole('main'), 'پروفایل مشتری').click()
  await expect(amount(page, 'وصول شده', 405_000)).toBeVisible()
  await expect(link(page, 'مشاهده نوبت')).toContainText('۴۰۵٬۰۰۰')
})

/**
 * Gives pairs of kind and toman, confirmed payments only, so requested, declared or reversed money
 * does not appear. Callers compare the whole list, which shows a double booking as an extra row.
 */
async function readPayments(salon: Salon, { customerId }: Haircut) {
  type Payment = { kind: string; status: string; amountRials: number }
  const rows = await readDesk<Payment[]>(salon, `/customers/${customerId}/payments`)
  return rows.filter(({ status }) => status === 'confirmed').map(({ kind, amountRials }) => [kind, amountRials / 10])
}

/**
 * The invoice is created first, since the request is for money on it. The tests below expect this
 * deposit to be 100,000 toman.
 */
async function askForDeposit(salon: Salon, { id }: Haircut) {
  const invoice = `${DESK}/appointments/${id}`
  await salon.call(owner, 'POST', `${invoice}/invoice`)
  await salon.call(owner, 'POST', `${invoice}/payment-requests`, { kind: 'deposit' })
}

test('who has paid before the price went down has a credit, and the invoice can be closed', async ({
  page,
  salon,
  signIn,
}) => {
  const haircut = await bookHaircut(salon)
  await signIn(owner)
  await complete(page, salon, haircut)
  await button(page, 'ساخت فاکتور').click()
  // Without a choice of unit this is toman: 450,000 − 20,000 = 430,000. The 0 typed later takes
  // the discount off again.
  await field(page, 'تخفیف').fill('۲۰٬۰۰۰')
  await button(page, 'ثبت تخفیف').click()
  await expect(text(page, 'قیمت نهایی خدمت: ۴۳۰٬۰۰۰')).toBeVisible()
  await field(page, 'تخفیف').fill('۰')
  await button(page, 'ثبت تخفیف').click()
  await expect(text(page, 'قیمت نهایی خدمت: ۴۵۰٬۰۰۰')).toBeVisible()
  await link(page, 'دریافت نقد یا کارت‌خوان').click()
  await choose(page, 'روش', 'کارت‌خوان')
  await button(page, 'ثبت دریافت').click()
  await link(page, 'بازگشت به فاکتور').click()

  // The API takes rials, so the new price is 400,000 toman. With 450,000 already paid, the
  // customer has a credit of 50,000.
  await salon.call(owner, 'PATCH', '/business/toranj/services/toranj-haircut', { price: 4_000_000 })
  // The first update never arrives, yet the new price has to appear without another press and
  // without a word of doubt.
  await salon.fail({ method: 'POST', path: `/v1${DESK}/appointments/*`, hangUp: 'before' })
  await button(page, 'به‌روزرسانی از نوبت').click()
  await expect(text(page, 'قیمت نهایی خدمت: ۴۰۰٬۰۰۰')).toBeVisible()
  await expect(text(page, UNKNOWN)).toBeHidden()
  await expect(text(page, 'بیشتر از قیمت خدمت پرداخته است.')).toContainText('مشتری ۵۰٬۰۰۰')
  await closeInvoice(page)
  expect(await readPayments(salon, haircut)).toEqual([['settlement', 450_000]])
})

test('a colleague’s receipt is told of before the same money is recorded again', async ({ page, salon, signIn }) => {
  const haircut = await bookHaircut(salon)
  await salon.call(owner, 'POST', `${DESK}/appointments/${haircut.id}/invoice`)
  await signIn(owner)
  await complete(page, salon, haircut)
  await link(page, 'دریافت نقد یا کارت‌خوان').click()
  const colleague = await page.context().newPage()
  await colleague.goto(page.url())
  // Both forms are filled before either is sent, so the second one rests on a balance that the
  // first has changed.
  for (const desk of [page, colleague]) {
    await choose(desk, 'روش', 'کارت‌خوان')
    await field(desk, 'مبلغ (تومان)').fill('200000')
  }
  await button(colleague, 'ثبت دریافت').click()
  await expect(heading(colleague, 'دریافت ثبت شد')).toBeVisible()
  await button(page, 'ثبت دریافت').click()
  await expect(text(page, 'این مورد همزمان تغییر کرده است.')).toBeVisible()
  // Only the colleague's money was taken: 450,000 − 200,000 = 250,000. The refused press has left
  // no second payment.
  await expect(amount(page, 'ماندهٔ فاکتور', 250_000)).toBeVisible()
  expect(await readPayments(salon, haircut)).toEqual([['settlement', 200_000]])
})

// Each row holds the end of the title, where the line breaks, what a colleague takes in between,
// and what is booked at the end. A colleague's amount of 0 is falsy and leaves that part out.
for (const [became, hangUp, colleagueTakes, booked] of [
  ['never arrived, and a colleague has recorded the same money', 'before', 200_000, 200_000],
  ['never arrived, and a colleague has recorded other money', 'before', 300_000, 300_000],
  ['was booked', 'after', 0, 200_000],
] as const) {
  test(`a part payment without an answer is sent again: the first ${became}`, async ({ page, salon, signIn }) => {
    const haircut = await bookHaircut(salon)
    await salon.call(owner, 'POST', `${DESK}/appointments/${haircut.id}/invoice`)
    await signIn(owner)
    await complete(page, salon, haircut)
    await link(page, 'دریافت نقد یا کارت‌خوان').click()
    await choose(page, 'روش', 'کارت‌خوان')
    await field(page, 'مبلغ (تومان)').fill('200000')
    await salon.fail({ method: 'POST', path: `/v1${DESK}/receipts`, hangUp })
    await button(page, 'ثبت دریافت').click()
    await expect(text(page, UNKNOWN)).toBeVisible()
    if (colleagueTakes) {
      const colleague = await page.context().newPage()
      await colleague.goto(page.url())
      await choose(colleague, 'روش', 'کارت‌خوان')
      await field(colleague, 'مبلغ (تومان)').fill(String(colleagueTakes))
      await button(colleague, 'ثبت دریافت').click()
      await expect(heading(colleague, 'دریافت ثبت شد')).toBeVisible()
      await colleague.close()
    }
    // If a colleague has taken money, the retry asks first and names the new balance: 250,000
    // after 200,000, or 150,000 after 300,000. Closing the question books nothing. If the first
    // try was booked, the retry ends as a success and adds no second payment.
    await button(page, RETRY_SAME).click()
    if (colleagueTakes) {
      const question = sheet(page, 'ثبت مشابه')
      await expect(text(question, `ماندهٔ فاکتور اکنون ${formatNumber(450_000 - booked)}`)).toBeVisible()
      await button(question, 'بستن').click()
      await expect(button(page, 'ثبت دریافت')).toBeEnabled()
    } else {
      await expect(heading(page, 'دریافت ثبت شد')).toBeVisible()
    }
    expect(await readPayments(salon, haircut)).toEqual([['settlement', booked]])
  })
}

test.describe('nobody has reviewed a declared deposit in time', () => {
  // The deposit is declared before the clocks move on, so that its time for review runs out while
  // nobody has looked at it.
  async function openReceipt(page: Page, salon: Salon, haircut: Haircut) {
    await askForDeposit(salon, haircut)
    await salon.control('/finance/declare', { appointmentId: haircut.id })
    // Four days, in milliseconds, after the usual time of completion. The copy of the haircut
    // carries it into complete, which sets both clocks.
    const later = new Date(haircut.later.getTime() + 4 * 86_400_000)
    await complete(page, salon, { ...haircut, later })
    await link(page, 'دریافت نقد یا کارت‌خوان').click()
    await expect(text(page, 'مشتری واریز ۱۰۰٬۰۰۰')).toContainText('مهلت آن گذشته است')
    // Once its time has passed, the declared 100,000 is no longer taken off the suggestion, so the
    // field offers the whole 450,000.
    await expect(field(page, 'مبلغ (تومان)')).toHaveValue('۴۵۰٬۰۰۰')
  }

  test('its money has come, and is confirmed beside the rest', async ({ page, salon, signIn }) => {
    const haircut = await bookHaircut(salon)
    await signIn(owner)
    await openReceipt(page, salon, haircut)
    await choose(page, 'روش', 'کارت‌خوان')
    // Leaves 100,000 open for the money that did come. The new request then asks for exactly that,
    // and the review confirms it.
    await field(page, 'مبلغ (تومان)').fill('350000')
    await button(page, 'ثبت دریافت').click()
    await link(page, 'بازگشت به فاکتور').click()
    await button(page, 'ایجاد درخواست تسویه').click()
    await expect(amount(page, 'مبلغ درخواستی', 100_000)).toBeVisible()
    await link(page, 'بررسی واریز').click()
    await field(page, 'مبلغ مشاهده‌شده').fill('100000')
    await page.getByRole('checkbox').check()
    await button(page, 'ثبت نتیجهٔ تطبیق').click()
    await expect(text(page, 'واریز تأیید شد')).toBeVisible()
    await link(page, 'مشاهدهٔ فاکتور').click()
    await closeInvoice(page)
    // The late money is booked through the new request, hence as a settlement and not as a
    // deposit. Together the rows make 450,000.
    expect(await readPayments(salon, haircut)).toEqual([
      ['settlement', 100_000],
      ['settlement', 350_000],
    ])
  })

  test('it has not come, and the whole price is taken', async ({ page, salon, signIn }) => {
    const haircut = await bookHaircut(salon)
    await signIn(owner)
    await openReceipt(page, salon, haircut)
    // The link has to open a list narrowed to this visit: a click on a locator fails if it matches
    // more than one item.
    await link(page, 'مغایرت‌های کارت‌به‌کارت').click()
    // Others wait there too, and no row says whose money it is about.
    await page.getByRole('main').getByRole('listitem').click()
    await page.getByRole('radio', { name: 'پول نرسیده' }).check()
    await field(page, 'یادداشت').fill('در حساب نیست')
    await button(page, 'ثبت نتیجه').click()
    await expect(text(page, 'نتیجه بررسی ثبت شد.')).toBeVisible()
    await button(page, 'بازگشت').click()
    await choose(page, 'روش', 'کارت‌خوان')
    await button(page, 'ثبت دریافت').click()
    await link(page, 'بازگشت به فاکتور').click()
    await closeInvoice(page)
    expect(await readPayments(salon, haircut)).toEqual([['settlement', 450_000]])
  })
})

test.describe('the customer has declared a deposit that nobody has reviewed', () => {
  // Takes money at the desk while the declared deposit still waits for review. Without `toman` the
  // suggested amount stands, 450,000 − 100,000 = 350,000; a given amount replaces it. It ends on
  // the invoice.
  async function takeCash(page: Page, salon: Salon, haircut: Haircut, toman?: string) {
    await askForDeposit(salon, haircut)
    await salon.control('/finance/declare', { appointmentId: haircut.id })
    await complete(page, salon, haircut)
    await link(page, 'دریافت نقد یا کارت‌خوان').click()
    await expect(text(page, 'مشتری واریز ۱۰۰٬۰۰۰')).toBeVisible()
    await choose(page, 'روش', 'کارت‌خوان')
    if (toman) await field(page, 'مبلغ (تومان)').fill(toman)
    await button(page, 'ثبت دریافت').click()
    await link(page, 'بازگشت به فاکتور').click()
  }

  // Starts and ends on the invoice. The amount to type comes from the request of this visit; if
  // none is found, 0 is typed and nothing is thrown here.
  async function confirmDeposit(page: Page, salon: Salon, { id }: Haircut) {
    type Request = { id: string; appointmentId: string; requestedAmountRials: number }
    const { items } = await readDesk<{ items: Request[] }>(salon, '/payment-reviews')
    const request = items.find(({ appointmentId }) => appointmentId === id)
    await link(page, 'بررسی واریز').click()
    await field(page, 'مبلغ مشاهده‌شده').fill(String((request?.requestedAmountRials ?? 0) / 10))
    await page.getByRole('checkbox').check()
    await button(page, 'ثبت نتیجهٔ تطبیق').click()
    await expect(text(page, 'واریز تأیید شد')).toBeVisible()
    await link(page, 'مشاهدهٔ فاکتور').click()
  }

  test('the rest is taken at the desk, and the price is paid once', async ({ page, salon, signIn }) => {
    const haircut = await bookHaircut(salon)
    await signIn(owner)
    await takeCash(page, salon, haircut)
    await confirmDeposit(page, salon, haircut)
    await closeInvoice(page)
    expect(await readPayments(salon, haircut)).toEqual([
      ['settlement', 350_000],
      ['deposit', 100_000],
    ])
  })

  test('the rest is taken also if she declares while the receipt is open', async ({ page, salon, signIn }) => {
    const haircut = await bookHaircut(salon)
    await askForDeposit(salon, haircut)
    await signIn(owner)
    await complete(page, salon, haircut)
    await link(page, 'دریافت نقد یا کارت‌خوان').click()
    await choose(page, 'روش', 'کارت‌خوان')
    // Declared after the form was opened, so the form does not know of it. The first press must
    // book nothing and lower the amount to 350,000; the second one books it.
    await salon.control('/finance/declare', { appointmentId: haircut.id })
    await button(page, 'ثبت دریافت').click()
    await expect(text(page, 'مشتری واریز ۱۰۰٬۰۰۰')).toBeVisible()
    await expect(field(page, 'مبلغ (تومان)')).toHaveValue('۳۵۰٬۰۰۰')
    expect(await readPayments(salon, haircut)).toEqual([])
    await button(page, 'ثبت دریافت').click()
    await expect(heading(page, 'دریافت ثبت شد')).toBeVisible()
    expect(await readPayments(salon, haircut)).toEqual([['settlement', 350_000]])
  })

  test('who pays the whole price all the same gets the deposit back, and the invoice can be closed', async ({
    page,
    salon,
    signIn,
  }) => {
    const haircut = await bookHaircut(salon)
    await signIn(owner)
    // The whole price is taken beside a declared 100,000. Closing is blocked until the deposit is
    // reviewed, and again once it is confirmed, as 550,000 would then be paid for 450,000.
    // Reversing the confirmation frees the invoice.
    await takeCash(page, salon, haircut, '450000')
    await expect(text(page, 'ابتدا باید بررسی شود.')).toBeVisible()
    await expect(button(page, 'بستن فاکتور و ثبت کارکرد')).toBeHidden()
    await confirmDeposit(page, salon, haircut)
    await expect(text(page, 'اضافهٔ بیعانه مانع بستن فاکتور است.')).toBeVisible()
    await link(page, 'بررسی واریز').click()
    await button(page, 'برگشت تأیید').click()
    await field(sheet(page), 'دلیل').fill('کل مبلغ نقد گرفته شد')
    await button(page, 'ثبت با دلیل').click()
    await expect(text(page, 'نتیجهٔ سرور تأیید برگشت خورد')).toBeVisible()
    await button(page, 'بازگشت').click()
    await closeInvoice(page)
    expect(await readPayments(salon, haircut)).toEqual([['settlement', 450_000]])
  })

  test('she is not asked for the whole price, also if she declares while the page is open', async ({
    page,
    salon,
    signIn,
  }) => {
    const { id } = await bookHaircut(salon)
    await salon.call(owner, 'POST', `${DESK}/appointments/${id}/invoice`)
    await signIn(owner)
    await page.goto(`/appointments/${id}#factor`)
    await button(page, 'ایجاد درخواست بیعانه').click()
    await expect(button(page, 'کپی لینک برای ارسال دستی')).toBeVisible()
    // The page still offers the settlement, as it has not heard of the declaration. The press must
    // be refused, and the list below shows that no second request was made.
    await salon.control('/finance/declare', { appointmentId: id })
    await button(page, 'ایجاد درخواست تسویه').click()
    await expect(text(page, 'ابتدا باید بررسی شود.')).toBeVisible()
    await expect(button(page, 'ایجاد درخواست تسویه')).toBeHidden()
    const { items } = await readDesk<{ items: { kind: string }[] }>(salon, `/appointments/${id}/payment-requests`)
    expect(items.map(({ kind }) => kind)).toEqual(['deposit'])
  })
})

test('a fixed wage above its line is approved with a reason, and a lost answer repeats that approval', async ({
  page,
  salon,
  signIn,
}) => {
  const id = await findCompletedUnbilled(salon, (staffId) => staffId === 'member-parisa')
  const invoice = `${DESK}/appointments/${id}/invoice`
  await salon.call(owner, 'POST', invoice)
  // 10,000 basis points are 100 percent, so the line is worth 0 and a fixed wage lies above it.
  // With nothing left to pay, the invoice can be closed without a receipt.
  await salon.call(owner, 'POST', `${invoice}/discount`, { discountBps: 10_000 })
  // Locators are looked up at each use, so they can be defined before the sheet exists.
  const panel = sheet(page, 'بستن فاکتور و ثبت کارکرد')
  const confirm = button(panel, 'تأیید بستن فاکتور')
  await signIn(owner)
  await page.goto(`/appointments/${id}#factor`)
  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await confirm.click()
  await expect(text(panel, 'باید با ذکر دلیل تأیید شود')).toBeVisible()

  await field(panel, 'دلیل تأیید این اختلاف').fill('هدیهٔ سالن')
  await panel.getByRole('checkbox').click()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/invoices/*`, hangUp: 'before' })
  // A colleague has changed the wage meanwhile.
  await page.route(`**${invoice}`, async (route) => {
    const response = await route.fetch()
    // Changes what the page reads, not what the server holds, where the wage is still above its
    // line. The repeated press must therefore send the approval and its reason again, although the
    // page no longer sees a warning.
    const body = (await response.text()).replaceAll('"fixedOverflowWarning":true', '"fixedOverflowWarning":false')
    await route.fulfill({ response, body })
  })
  await confirm.click()
  await expect(text(panel, UNKNOWN)).toBeVisible()
  await confirm.click()
  await expect(text(page.getByRole('status'), 'کارکرد ثبت شد.')).toBeVisible()
})

test('an invoice that was closed in an outage shows as closed by itself once the line is back', async ({
  page,
  salon,
  signIn,
}) => {
  const id = await findCompletedUnbilled(salon, (staffId) => staffId !== 'member-parisa')
  const invoice = `${DESK}/appointments/${id}/invoice`
  await salon.call(owner, 'POST', invoice)
  await salon.call(owner, 'POST', `${invoice}/discount`, { discountBps: 10_000 })
  await signIn(owner)
  await page.goto(`/appointments/${id}#factor`)
  // The page must have read the invoice before the faults below are registered, because they break
  // that same read.
  await expect(button(page, 'بستن فاکتور و ثبت کارکرد')).toBeEnabled()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/invoices/*`, hangUp: 'after' })
  // More than one read tries by itself.
  await salon.fail({ method: 'GET', path: `/v1${invoice}`, times: 5, hangUp: 'before' })
  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await button(page, 'تأیید بستن فاکتور').click()
  // The doubt shows first, as the closing has lost its answer and the reads fail too. When they
  // succeed again, the sheet must go without another press.
  await expect(text(sheet(page), UNKNOWN)).toBeVisible()
  await expect(text(page, 'کارکرد ثبت شد.')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await expect(text(page, UNKNOWN)).toBeHidden()
})

test('cancelling a visit with a deposit asks what becomes of it', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto(`/finance/appointments/${await findVisitOf(salon, 'invoice-deposit')}`)
  // The page opens at the money and not at its top: the deposit is in view, the time of the visit
  // is not.
  await expect(amount(page, 'بیعانهٔ تأییدشده', 100_000)).toBeInViewport()
  await expect(text(page, 'زمان نوبت').first()).not.toBeInViewport()
  await button(page, 'لغو نوبت').click()
  await button(page, 'تأیید').click()
  // The decision on the deposit is stored but its answer is lost, so the page has to learn from a
  // read that it stands.
  await salon.fail({ method: 'POST', path: `/v1${DESK}/appointments/*`, hangUp: 'after' })
  await button(page, 'نگه‌داشتن بیعانه').click()
  await expect(text(page, 'تکلیف بیعانه قبلاً ثبت شده است. بیعانه ماند')).toBeVisible()
  await expect(text(page, UNKNOWN)).toBeHidden()
})

test('a transfer is asked for, and its link can be copied until the customer declares it', async ({
  page,
  salon,
  signIn,
}) => {
  const appointmentId = await findVisitOf(salon, 'invoice-deposit')
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write'])
  await signIn(owner)
  await page.goto(`/appointments/${appointmentId}`)
  await button(page, 'ایجاد درخواست تسویه').click()
  await button(page, 'کپی لینک برای ارسال دستی').click()
  await expect(text(page, 'لینک کپی شد.')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toContain(
    `https://toranj.salon.example/appointments/${appointmentId}/pay/`,
  )
  // Both ways of copying fail from here on, the clipboard and the older command, so the page has
  // to say so. The reload further down brings the real ones back.
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'))
    document.execCommand = () => false
  })
  await button(page, 'کپی لینک برای ارسال دستی').click()
  await expect(text(page, 'لینک کپی نشد.')).toBeVisible()

  await salon.control('/finance/declare', { appointmentId })
  await page.reload()
  await expect(text(page, 'زمان اعلام مشتری')).toBeVisible()
  await expect(button(page, 'کپی لینک برای ارسال دستی')).toBeHidden()
})

test('a request whose answer was lost is known from then on, also once a discount has cancelled it', async ({
  page,
  salon,
  signIn,
}) => {
  const ask = button(page, 'ایجاد درخواست تسویه')
  await signIn(owner)
  await page.goto(`/appointments/${await findVisitOf(salon, 'invoice-deposit')}`)
  // The request is made but its answer is lost. The link to copy shows that the page has found it
  // nevertheless.
  await salon.fail({ method: 'POST', path: `/v1${DESK}/appointments/*`, hangUp: 'after' })
  await ask.click()
  await expect(button(page, 'کپی لینک برای ارسال دستی')).toBeVisible()
  await field(page, 'تخفیف').fill('۵۰٬۰۰۰')
  await button(page, 'ثبت تخفیف').click()
  // The discount has cancelled the request, so a new one can be asked for. That the lost one is
  // gone must not bring the doubt back.
  await expect(ask).toBeEnabled()
  await expect(text(page, UNKNOWN)).toBeHidden()
})

test('no cash is offered while nobody knows whether a transfer was declared', async ({ page, salon, signIn }) => {
  const visitId = await findVisitOf(salon, 'invoice-declared-settlement')
  // The invoice can be read, but not its requests. Cash stays hidden, because a declared transfer
  // might be waiting, as it is in fact here.
  await salon.fail({ path: `/v1${DESK}/appointments/${visitId}/payment-requests`, times: 9, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto(`/appointments/${visitId}`)
  await expect(text(page, 'این بخش بارگذاری نشد.')).toBeVisible()
  await expect(link(page, 'دریافت نقد یا کارت‌خوان')).toBeHidden()
  // Lifts what is left of the nine failures, so that the retry gets an answer.
  await salon.heal()
  await button(page, 'تلاش دوباره').click()
  await expect(text(page, 'در انتظار بررسی')).toBeVisible()
  await expect(link(page, 'دریافت نقد یا کارت‌خوان')).toBeHidden()
})

test('coming back to a visit, cash waits for the news of its transfer', async ({ page, salon, signIn }) => {
  // The empty object keeps the destructuring from throwing when no invoice fits; the id is then
  // undefined and the calls below cannot find a visit.
  const { appointmentId } =
    (await listInvoices(salon)).find(({ id, status }) => id.includes('-visit-') && status === 'unpaid') ?? {}
  await salon.call(owner, 'POST', `${DESK}/appointments/${appointmentId}/payment-requests`, { kind: 'settlement' })
  const cash = link(page, 'دریافت نقد یا کارت‌خوان')
  await signIn(owner)
  await page.goto(`/appointments/${appointmentId}#factor`)
  // Cash is offered here, since the transfer has been asked for but not declared. The page now
  // knows a state that is about to become old.
  await cash.click()
  await expect(field(page, 'مبلغ (تومان)')).toBeVisible()

  await salon.control('/finance/declare', { appointmentId })
  // Holds the news back before the return, so the invoice is drawn without it. Cash must stay
  // hidden meanwhile, and not be offered on the strength of the earlier answer.
  const release = await holdBack(page, /payment-requests/)
  await button(page, 'بازگشت').click()
  await link(page, 'مشاهده فاکتور در نوبت').click()
  await expect(text(page, 'وضعیت فاکتور')).toBeVisible()
  await expect(cash).toBeHidden()
  release()
  await expect(text(page, 'در انتظار بررسی')).toBeVisible()
  // Still hidden after the news, now because the declared transfer waits for its review.
  await expect(cash).toBeHidden()
})
