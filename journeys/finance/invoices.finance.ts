/*
 * Browser journeys through invoices and receipts, from a walk-in's draft to the money taken for
 * it. The expected sums come from the API, read before or beside the steps on the page, and are
 * turned from rials into tomans. A recurring case is an answer that gets lost after the server has
 * done its work: the page must say that the outcome is unknown, and offer to send the same record
 * again without booking it twice. The rest covers prices and balances that change under an open
 * form, and who may see what.
 */
import type { Page, Route } from '@playwright/test'
import type { FinanceMonthSummary, LedgerInvoice } from '../../src/shared/lib/api/openapi/records/finance'
import { getCurrentPersianMonthRange } from '../../src/shared/time/tehran-time'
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

const { owner, receptionist } = accounts
/**
 * In tomans; the API counts the same price as 4,500,000 rials.
 */
const HAIRCUT_TOMAN = 450_000

async function readIncome(salon: Salon): Promise<number> {
  const month = new URLSearchParams(getCurrentPersianMonthRange(new Date(SUNDAY_AT_TEN)))
  return (await readDesk<FinanceMonthSummary>(salon, `/summary?${month}`)).incomeRials / 10
}

/**
 * Needs the form for a new invoice to be open. Without a customer chosen beforehand, the draft is
 * for a guest.
 */
async function draftHaircut(page: Page): Promise<void> {
  await choose(page, 'خدمت', 'کوتاهی مو')
  await button(page, 'ساخت پیش‌نویس').click()
}

test('a guest pays in cash, and the month’s income grows by it', async ({ page, salon, signIn }) => {
  // Taken before the sale, so the last line can expect exactly one haircut more.
  const income = await readIncome(salon)
  await signIn(owner)
  await page.goto('/finance')
  await expect(amount(page, 'درآمد ثبت‌شده', income)).toBeVisible()
  await link(page, 'فاکتور حضوری').click()
  await draftHaircut(page)
  // A guest leaves no name to hold a debt against, so the invoice stays a draft until it is paid.
  // The next test finalises an unpaid one for a known customer.
  await expect(button(page, 'نهایی کردن فاکتور')).toBeDisabled()

  await link(page, 'ثبت دریافت').click()
  // One toman more than is due. The account is still missing too, and both messages must show
  // together.
  await field(page, 'مبلغ (تومان)').fill('۴۵۰٬۰۰۱')
  await button(page, 'ثبت دریافت').click()
  await expect(text(page, 'مبلغ نمی‌تواند بیشتر از مانده فاکتور باشد.')).toBeVisible()
  await expect(text(page, 'این مورد را وارد کنید.')).toBeVisible()
  await field(page, 'مبلغ (تومان)').fill('۴۵۰٬۰۰۰')
  await choose(page, 'حساب دریافت', 'صندوق پذیرش')

  await page.context().setOffline(true)
  await expect(text(page, 'اتصال قطع است. تا وقتی ارتباط برگردد')).toBeVisible()
  await expect(button(page, 'ثبت دریافت')).toBeDisabled()
  await page.context().setOffline(false)
  // The form has kept its entries through the break, so the receipt can be sent without typing
  // again.
  await button(page, 'ثبت دریافت').click()
  await expect(heading(page, 'دریافت ثبت شد')).toBeVisible()

  await link(page, 'بازگشت به فاکتور').click()
  await button(page, 'نهایی کردن فاکتور').click()
  await expect(text(page, 'نهایی‌شده')).toBeVisible()
  await button(page, 'بازگشت').click()
  await expect(page).toHaveURL('/finance/invoices')
  await button(page, 'بازگشت').click()
  await expect(amount(page, 'درآمد ثبت‌شده', income + HAIRCUT_TOMAN)).toBeVisible()
})

test('a customer’s walk-in is finalised unpaid, and her profile shows the debt', async ({ page, salon, signIn }) => {
  const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business/toranj/customers', {
    name: 'ترانه نیکو',
    phone: '09350001122',
  })
  await signIn(owner)
  await page.goto('/finance/invoices/create')
  await page.getByRole('searchbox').fill('ترانه نیکو')
  await choose(page, 'انتخاب مشتری', 'ترانه نیکو · 09350001122')
  await draftHaircut(page)
  await button(page, 'نهایی کردن فاکتور').click()
  await expect(text(page, 'نهایی‌شده')).toBeVisible()
  await page.goto(`/customers/${id}`)
  await expect(amount(page, 'مانده فاکتور', HAIRCUT_TOMAN)).toBeVisible()
})

test('a price that was changed meanwhile asks for the reason, and the invoice can be made', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/finance/invoices/create')
  await choose(page, 'خدمت', 'کوتاهی مو')
  // The order counts: the haircut is chosen at the old price, and the list changes before the
  // draft is made.
  await salon.call(owner, 'PATCH', '/business/toranj/services/toranj-haircut', { price: 5_000_000 })
  await button(page, 'ساخت پیش‌نویس').click()
  await field(page, 'دلیل تفاوت با قیمت فهرست').fill('قیمت پیش از تغییر')
  await button(page, 'ساخت پیش‌نویس').click()
  // With the reason given, the invoice keeps the price that was on the page when she chose it.
  await expect(amount(page, 'ماندهٔ فاکتور', HAIRCUT_TOMAN)).toBeVisible()
})

test('no more is taken than is still open, also when a colleague has changed that meanwhile', async ({
  page,
  salon,
  signIn,
}) => {
  // The discount below is given by appointment, so this needs an unpaid invoice that came from a
  // visit.
  const { id, appointmentId } =
    (await listInvoices(salon)).find((invoice) => invoice.id.includes('-visit-') && invoice.status === 'unpaid') ?? {}
  const readBalance = async () => (await readDesk<LedgerInvoice>(salon, `/ledger-invoices/${id}`)).openRials
  await signIn(owner)
  await page.goto(`/finance/invoices/${id}/receipt`)
  await choose(page, 'روش', 'کارت‌خوان')
  // 1000 basis points are ten percent. The amount in the open form was set before this and is now
  // more than the invoice still needs.
  await salon.call(owner, 'POST', `${DESK}/appointments/${appointmentId}/invoice/discount`, { discountBps: 1000 })
  const balance = await readBalance()
  await button(page, 'ثبت دریافت').click()
  await expect(text(page, 'مبلغ نمی‌تواند بیشتر از مانده فاکتور باشد.')).toBeVisible()
  await expect(amount(page, 'ماندهٔ فاکتور', balance / 10)).toBeVisible()
  // The same balance as before the press shows that the refused receipt took nothing.
  expect(await readBalance()).toBe(balance)
})

test('a receipt whose answer was lost is booked once, also when its retry is turned away', async ({
  page,
  salon,
  signIn,
}) => {
  const readBalance = async () => (await readDesk<LedgerInvoice>(salon, '/ledger-invoices/invoice-draft')).openRials
  const before = await readBalance()
  await signIn(owner)
  await page.goto('/finance/invoices/invoice-draft/receipt')
  await choose(page, 'روش', 'کارت‌خوان')
  await field(page, 'مبلغ (تومان)').fill('50000')

  const receipts = { method: 'POST', path: `/v1${DESK}/receipts` }
  await salon.fail({ ...receipts, hangUp: 'after' })
  // From then on the line stays dead for the invoice, which the form must not wait for.
  let release = () => {}
  // Runs when the receipt is sent and blocks the invoice before letting the receipt go on, so no
  // later reading of the invoice can slip through. It also puts the real function into release,
  // which does nothing until then.
  const holdInvoice = async (route: Route) => {
    release = await holdBack(page, /ledger-invoices\/invoice-draft/)
    await route.continue()
  }
  // Used for the first receipt alone; the retries go out without it.
  await page.route(/\/receipts$/, holdInvoice, { times: 1 })
  await button(page, 'ثبت دریافت').click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  release()

  await salon.fail({ ...receipts, refuse: { status: 429 } })
  // The notice about the unknown outcome is on the page already, so seeing it proves nothing until
  // the refusal has come in. The wait is set up before the press so as not to miss it.
  const turnedAway = page.waitForResponse((answer) => answer.status() === 429)
  await button(page, RETRY_SAME).click()
  await turnedAway
  await expect(text(page, UNKNOWN)).toBeVisible()
  // The amount is locked while the outcome is open, so a retry cannot turn into a different
  // receipt.
  await expect(field(page, 'مبلغ (تومان)')).toBeDisabled()
  await button(page, RETRY_SAME).click()
  await expect(amount(page, 'مبلغ دریافت‌شده', 50_000)).toBeVisible()
  // Three sendings, one booking: 50,000 tomans are 500,000 rials.
  expect(await readBalance()).toBe(before - 500_000)
})

test('a receipt that is typed again with another amount after a lost answer is asked about, and booked once', async ({
  page,
  salon,
  signIn,
}) => {
  const readBalance = async () => (await readDesk<LedgerInvoice>(salon, '/ledger-invoices/invoice-draft')).openRials
  const before = await readBalance()
  const record = async (toman: string) => {
    await choose(page, 'روش', 'کارت‌خوان')
    await field(page, 'مبلغ (تومان)').fill(toman)
    await button(page, 'ثبت دریافت').click()
  }
  await signIn(owner)
  await page.goto('/finance/invoices/invoice-draft/receipt')
  await salon.fail({ method: 'POST', path: `/v1${DESK}/receipts`, hangUp: 'after' })
  await record('50000')
  await expect(text(page, UNKNOWN)).toBeVisible()
  // The reload empties the form, so the second receipt is typed from nothing and not offered as a
  // retry.
  await page.reload()
  await record('60000')
  const question = sheet(page, 'ثبت مشابه')
  // The question describes the lost receipt of 50,000, not the 60,000 just typed.
  await expect(question).toContainText('مبلغ آن ۵۰٬۰۰۰ تومان بود. روش دریافت آن «کارت‌خوان» بود.')
  await button(question, RETRY_SAME).click()
  await expect(amount(page, 'مبلغ دریافت‌شده', 50_000)).toBeVisible()
  // The balance falls by the first amount alone. Booking the second instead would take 600,000
  // rials, and booking both 1,100,000.
  expect(await readBalance()).toBe(before - 500_000)
})

// Both answers to the question. Booking separately leaves two invoices and shows the new one,
// 450,000 less the discount of 20,000, so 430,000. Sending the same again leaves one, the first,
// without a discount.
for (const [answer, invoices, toman] of [
  ['ثبت جداگانه', 2, HAIRCUT_TOMAN - 20_000],
  [RETRY_SAME, 1, HAIRCUT_TOMAN],
] as const) {
  test(`a haircut typed again after a lost answer is asked about: "${answer}" leaves ${invoices}`, async ({
    page,
    salon,
    signIn,
  }) => {
    // A count taken beforehand, as the salon has invoices of its own already.
    const before = (await listInvoices(salon)).length
    await signIn(owner)
    await page.goto('/finance/invoices/create')
    await salon.fail({ method: 'POST', path: `/v1${DESK}/walk-in-invoices`, hangUp: 'after' })
    await draftHaircut(page)
    await expect(text(page, UNKNOWN)).toBeVisible()

    await page.reload()
    await field(page, 'تخفیف').fill('20000')
    await draftHaircut(page)
    const question = sheet(page)
    await expect(text(question, 'ثبتی مانند این در ۲۰ اردیبهشت ۱۴۰۵')).toContainText(
      '«کوتاهی مو، مشتری مهمان» بود. مبلغ آن ۴۵۰٬۰۰۰ تومان',
    )
    await button(question, answer).click()
    await expect(amount(page, 'ماندهٔ فاکتور', toman)).toBeVisible()
    expect(await listInvoices(salon)).toHaveLength(before + invoices)
  })
}

test('the list keeps the place of who comes back, finds the guests’ drafts, and keeps its view over a reload', async ({
  page,
  signIn,
}) => {
  const rows = page.getByRole('main').getByRole('listitem')
  await signIn(owner)
  await page.goto('/finance/invoices')
  // Scrolling to the 50th and then the 100th row makes the list load further, until there is a
  // 101st to open.
  for (const last of [49, 99]) await rows.nth(last).scrollIntoViewIfNeeded()
  const invoice = rows.nth(100).getByRole('link')
  // Its address is kept because the position of a row says little after coming back; the same
  // invoice must be in view, not merely some row.
  const address = await invoice.getAttribute('href')
  await invoice.click()
  await expect(page).toHaveURL(/\/finance\/invoices\/.|#factor/)
  await page.goBack()
  await expect(page.locator(`a[href="${address}"]`)).toBeInViewport()

  await choose(page, 'نمایش فاکتورها', 'پیش‌نویس')
  await page.reload()
  // The choice of drafts must have survived the reload: two are listed, and the search then leaves
  // the guest's.
  await expect(rows).toHaveCount(2)
  await page.getByRole('searchbox').fill('مهمان')
  await expect(rows).toHaveCount(1)
  await rows.getByRole('link').click()
  await expect(page).toHaveURL('/finance/invoices/invoice-guest')
})

test('another business shows no figure of the first', async ({ page, salon, signIn }) => {
  // The locator holds the first business's own figure, so it can tell later whether that figure is
  // still on the page.
  const income = amount(page, 'درآمد ثبت‌شده', await readIncome(salon))
  await signIn(owner)
  await page.goto('/finance')
  await expect(income).toBeVisible()
  // With the second business's answers held back, the page must stand without any amount. Old
  // figures that linger would show in this gap.
  const release = await holdBack(page, /yas\/salon-finance/)
  await button(page.getByRole('banner'), owner.name, { exact: false }).click()
  await button(page, 'تغییر کسب‌وکار', { exact: false }).click()
  await button(page, 'ناخن‌سرای یاس', { exact: false }).click()
  await button(page, 'تأیید', { exact: false }).click()
  await expect(heading(page.getByRole('main'), 'ناخن‌سرای یاس')).toBeVisible()
  await expect(text(page.getByRole('main'), 'تومان')).toHaveCount(0)
  release()
  await expect(text(page, 'واریزی برای بررسی نمانده است.')).toBeVisible()
  await expect(text(page, 'درآمد ثبت‌شده')).toBeVisible()
  // The label is back, now with the second business's income, so the first one's figure must not
  // be beside it.
  await expect(income).toBeHidden()
})

test('a receptionist is kept out, and a reviewer from taking money', async ({ page, salon, signIn }) => {
  await signIn(receptionist)
  await page.goto('/finance')
  await expect(text(page, 'به این بخش دسترسی ندارید.')).toBeVisible()

  await salon.allow(receptionist, ['salonFinance.review'])
  // The new right takes effect on the page after loading it again.
  await page.reload()
  await expect(heading(page, 'نیازمند پیگیری')).toBeVisible()
  await expect(link(page, 'فاکتور حضوری')).toBeHidden()
  await expect(heading(page, 'خلاصهٔ این ماه')).toBeHidden()
  // Hiding the links is not enough: the address of the receipt form, entered directly, must be
  // refused as well.
  await page.goto('/finance/invoices/invoice-guest/receipt')
  await expect(text(page, 'به این بخش دسترسی ندارید.')).toBeVisible()
})
