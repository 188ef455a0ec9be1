/*
 * Plays the finance desk in a browser: transfers are confirmed, rejected and reversed, mismatches
 * are settled, and staff are paid out. The tests act through the page, while `salon` reads the
 * server's books beside it, plays the customer or a colleague, and makes requests fail. A fault is
 * registered before the step it is meant for: hangUp 'before' stands for a request that never
 * arrives, 'after' for one that is carried out but whose answer is lost. The API counts in rials
 * and the page in toman, so amounts are divided by 10 before they are typed or compared.
 */
import type { Page } from '@playwright/test'
import { formatNumber } from '../../src/shared/digits'
import { accounts, button, expect, field, type Salon, sheet, test, text, toasts } from '../support/journey'
import { amount, choose, DESK, link, RETRY_SAME, readDesk, UNKNOWN } from './desk'

const { owner } = accounts
const SUBMIT = 'ثبت نتیجهٔ تطبیق'
const OBSERVED = 'مبلغ مشاهده‌شده در بانک'

interface Request {
  id: string
  appointmentId: string
  customerName: string
  baseAmountRials: number
  requestedAmountRials: number
}

/**
 * Throws when the queue of that status does not hold the request, so a test stops at its start
 * with a clear message instead of on an empty page.
 */
async function findRequest(salon: Salon, id: string, status = 'awaiting_confirmation'): Promise<Request> {
  const { items } = await readDesk<{ items: Request[] }>(salon, `/payment-reviews?status=${status}`)
  const request = items.find((one) => one.id === id)
  if (!request) throw new Error(`${id} is not ${status}.`)
  return request
}

const readBalance = async (salon: Salon, { appointmentId }: Request) =>
  (await readDesk<{ remainingRials: number }>(salon, `/appointments/${appointmentId}/invoice`)).remainingRials / 10

/**
 * Leaves the outcome to the caller, since the same steps serve a match, a mismatch and a lost
 * answer. It can be called twice on one page: fill replaces the amount, and check leaves a ticked
 * box ticked.
 */
async function confirm(page: Page, toman: number) {
  await field(page, OBSERVED).fill(String(toman))
  await page.getByRole('checkbox').check()
  await button(page, SUBMIT).click()
}

/**
 * The action opens a sheet, and the decision is sent from there. A fault meant for the decision
 * must be registered before this call.
 */
async function giveReason(page: Page, action: string) {
  await button(page, action).click()
  await field(page, 'دلیل').fill('در گردش حساب نیست')
  await button(page, 'ثبت با دلیل').click()
}

test('from a visit to its payout, which is paid once although its answer is lost', async ({ page, salon, signIn }) => {
  const request = await findRequest(salon, 'request-transfer-expired', 'expired')
  const { appointmentId } = request
  const toman = request.requestedAmountRials / 10
  await signIn(owner)
  await page.goto(`/appointments/${appointmentId}`)
  await button(page, 'ایجاد درخواست تسویه').click()
  await expect(button(page, 'کپی لینک برای ارسال دستی')).toBeVisible()
  const { id } = await salon.control<Request>('/finance/declare', { appointmentId })

  await page.goto(`/finance/reviews/${id}`)
  // One toman too much is a mismatch and books nothing, so the full balance is still open. The
  // exact amount then brings it to 0.
  await confirm(page, toman + 1)
  await expect(text(page, 'مبلغ مطابق نیست')).toBeVisible()
  await expect(amount(page, 'ماندهٔ فاکتور', toman)).toBeVisible()
  await confirm(page, toman)
  await expect(text(page, 'واریز تأیید شد')).toBeVisible()
  await expect(amount(page, 'ماندهٔ فاکتور', 0)).toBeVisible()

  type Line = { staffDisplayName: string; earningRials: number }
  await link(page, 'مشاهدهٔ فاکتور').click()
  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await button(page, 'تأیید بستن فاکتور').click()
  await link(page, 'مشاهدهٔ کارکرد').click()
  const { lines } = await readDesk<{ lines: [Line] }>(salon, `/appointments/${appointmentId}/invoice`)
  const [{ staffDisplayName, earningRials }] = lines
  await choose(page, 'انتخاب همکار', staffDisplayName)
  const newest = page.getByRole('main').getByRole('list').last().getByRole('listitem').first()
  // The texts of a row follow one another without a separator, so name, status and amount are
  // joined directly.
  await expect(newest).toContainText(`${staffDisplayName}پرداخت‌نشده${formatNumber(earningRials / 10)}`)

  type Total = { staffDisplayName: string; paidRials: number }
  const { items } = await readDesk<{ items: Total[] }>(salon, '/reports/earnings')
  const paid = (items.find((total) => total.staffDisplayName === staffDisplayName)?.paidRials ?? 0) / 10
  // Far more than is owed. The fault is registered after this refused attempt, so that it meets
  // the payout of 50,000.
  await field(page, 'مبلغ (تومان)').fill('۹۰۰٬۰۰۰٬۰۰۰')
  await button(page, 'پرداخت قطعی').click()
  await expect(text(page.getByRole('main'), 'مبلغ از طلب این همکار بیشتر است.')).toBeVisible()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/personnel/*`, hangUp: 'after' })
  await field(page, 'مبلغ (تومان)').fill('50000')
  await button(page, 'پرداخت قطعی').click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  // While the outcome is unknown, person and amount are locked, so that the retry repeats the very
  // same payout.
  await expect(field(page, 'مبلغ (تومان)')).toBeDisabled()
  await expect(page.getByRole('combobox')).toBeDisabled()
  await button(page, RETRY_SAME).click()
  await button(sheet(page, 'ثبت مشابه'), RETRY_SAME).click()
  await expect(text(page, 'وضعیت پرداخت ثبت شد.')).toBeVisible()
  // Sent twice but paid once: had 200,000 been paid before, this would read 250,000, not 300,000.
  await expect(amount(page, 'جمع پرداخت‌شده', paid + 50_000).last()).toBeVisible()
})

test('a colleague’s payout is told of before the same money is paid again', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  // Sums over the whole staff, in toman. It reads once and does not wait, so it belongs after the
  // page has shown an outcome.
  const readPaid = async () => {
    const { items } = await readDesk<{ items: { paidRials: number }[] }>(salon, '/reports/earnings')
    return items.reduce((sum, { paidRials }) => sum + paidRials / 10, 0)
  }
  const before = await readPaid()
  await signIn(owner)
  const colleague = await context.newPage()
  // Both desks read the totals before either of them pays. That leaves the slower one with an old
  // state, and its first press becomes a conflict.
  for (const desk of [page, colleague]) {
    await desk.goto('/finance/earnings')
    await choose(desk, 'انتخاب همکار', 'شیوا احمدی')
    await expect(text(desk, 'جمع پرداخت‌شده')).toHaveCount(2)
    await field(desk, 'مبلغ (تومان)').fill('100000')
  }
  await button(colleague, 'پرداخت قطعی').click()
  await expect(text(colleague, 'وضعیت پرداخت ثبت شد.')).toBeVisible()
  await button(page, 'پرداخت قطعی').click()
  await expect(text(page, 'این مورد همزمان تغییر کرده است.')).toBeVisible()
  // The refused press has paid nothing, so just the colleague's 100,000 is added. Pressed again
  // after the notice, it is a payout of its own, which makes 200,000.
  expect(await readPaid()).toBe(before + 100_000)
  await button(page, 'پرداخت قطعی').click()
  await expect(text(page, 'وضعیت پرداخت ثبت شد.')).toBeVisible()
  expect(await readPaid()).toBe(before + 200_000)

  // One that never arrives, and is then paid by the colleague.
  await field(page, 'مبلغ (تومان)').fill('70000')
  await salon.fail({ method: 'POST', path: `/v1${DESK}/personnel/*`, hangUp: 'before' })
  await button(page, 'پرداخت قطعی').click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  // Long after she has seen her own payout: of one that was heard just before a reload she would be asked.
  await colleague.clock.fastForward('01:00')
  await colleague.reload()
  await choose(colleague, 'انتخاب همکار', 'شیوا احمدی')
  await field(colleague, 'مبلغ (تومان)').fill('70000')
  await button(colleague, 'پرداخت قطعی').click()
  await expect(text(colleague, 'وضعیت پرداخت ثبت شد.')).toBeVisible()
  // The first 70,000 never arrived, but the colleague has paid the same sum since. The retry must
  // ask before it pays: 200,000 + 70,000 = 270,000, not 340,000.
  await button(page, RETRY_SAME).click()
  await expect(text(sheet(page), 'اگر همین پول در آن حساب شده است')).toBeVisible()
  expect(await readPaid()).toBe(before + 270_000)

  // Typed again with a corrected amount, it is still asked about.
  await page.reload()
  await choose(page, 'انتخاب همکار', 'شیوا احمدی')
  await field(page, 'مبلغ (تومان)').fill('80000')
  await button(page, 'پرداخت قطعی').click()
  // The question names the 70,000 in doubt, not the 80,000 in the field: neither the reload nor
  // the new amount has settled the matter.
  await expect(text(sheet(page), 'ثبتی مانند این')).toContainText('مبلغ آن ۷۰٬۰۰۰ تومان')
  expect(await readPaid()).toBe(before + 270_000)
  await button(sheet(page), 'ثبت جداگانه').click()
  await expect(text(page, 'وضعیت پرداخت ثبت شد.')).toBeVisible()
  expect(await readPaid()).toBe(before + 350_000)
})

test('a transfer is found by its suffix and rejected, and what became of it is recorded', async ({
  page,
  salon,
  signIn,
}) => {
  const { customerName } = await findRequest(salon, 'request-declared-deposit-1')
  await signIn(owner)
  await page.goto('/finance')
  await expect(text(page, '۲ مغایرت باز')).toBeVisible()
  await text(page, '۴ واریز در انتظار بررسی').click()
  await field(page, 'پسوند').fill('۱۰۱')
  await button(page, 'اعمال فیلتر').click()
  const rows = page.getByRole('main').getByRole('link')
  // A list with one pattern also demands exactly one row, so the filter must have dropped the
  // other transfers. The click below needs that too.
  await expect(rows).toHaveText([new RegExp(`${customerName}.*بیعانه ·`)])
  await rows.click()

  await salon.fail({
    method: 'POST',
    path: `/v1${DESK}/payment-requests/*`,
    refuse: { status: 422, message: 'دلیل کافی نیست.' },
  })
  await giveReason(page, 'رد واریز')
  const panel = sheet(page, 'دلیل', { exact: true })
  await expect(text(panel, 'دلیل کافی نیست.')).toBeVisible()
  await button(panel, 'انصراف').click()
  // Another action starts with an empty reason, while the refused rejection keeps its own and can
  // be sent again without typing.
  await button(page, 'نیاز به اطلاعات').click()
  await expect(field(page, 'دلیل')).toBeEmpty()
  await button(panel, 'انصراف').click()
  await button(page, 'رد واریز').click()
  await expect(field(page, 'دلیل')).not.toBeEmpty()
  await button(page, 'ثبت با دلیل').click()
  await expect(text(page, 'نتیجهٔ سرور رد شده')).toBeVisible()
  await expect(panel).toBeHidden()
  await page.goBack()
  await expect(text(page, 'با این فیلتر درخواستی نیست.')).toBeVisible()

  await page.goto('/finance')
  // The rejection has moved one transfer between the counts: 4 waiting become 3, and 2 open
  // mismatches become 3.
  await expect(text(page, '۳ واریز در انتظار بررسی')).toBeVisible()
  await text(page, '۳ مغایرت باز').click()
  await text(page, 'واریز ردشده').first().click()
  await page.getByRole('radio', { name: 'پول نرسیده' }).check()
  // Two letters padded with two spaces are too short a note to be recorded.
  await field(page, 'یادداشت').fill('نه  ')
  await expect(button(page, 'ثبت نتیجه')).toBeDisabled()
  await field(page, 'یادداشت').fill('با بانک بررسی شد')
  const path = `/v1${DESK}/payment-requests/*`
  // The first try never arrives, and the second is recorded but its answer is lost. The page has
  // to show the result although no answer has told it.
  await salon.fail({ method: 'POST', path, hangUp: 'before' })
  await button(page, 'ثبت نتیجه').click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  await expect(page.getByRole('radio').last()).toBeDisabled()
  await salon.fail({ method: 'POST', path, hangUp: 'after' })
  await button(page, RETRY_SAME).click()
  await expect(text(page, 'نتیجهٔ این مورد ثبت شده است.')).toBeVisible()
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(2)
})

// The text completes the title and also switches the fault: the empty string is falsy, so that
// round runs without one.
for (const way of ['', ', although the answer is lost']) {
  test(`a confirmation is reversed, and the balance is back${way}`, async ({ page, salon, signIn }) => {
    const request = await findRequest(salon, 'request-declared-deposit-2')
    const balance = await readBalance(salon, request)
    await signIn(owner)
    await page.goto(`/finance/reviews/${request.id}`)
    await confirm(page, request.requestedAmountRials / 10)
    // The requested amount is what the bank shows, but the balance falls by the base amount; the
    // two are separate fields.
    await expect(amount(page, 'ماندهٔ فاکتور', balance - request.baseAmountRials / 10)).toBeVisible()
    // Registered after the confirmation, which goes to the same path and would otherwise meet the
    // fault itself.
    if (way) await salon.fail({ method: 'POST', path: `/v1${DESK}/payment-requests/*`, hangUp: 'after' })
    await giveReason(page, 'برگشت تأیید')
    await expect(text(page, 'نتیجهٔ سرور تأیید برگشت خورد')).toBeVisible()
    await expect(amount(page, 'ماندهٔ فاکتور', balance)).toBeVisible()
    await expect(text(page, 'واریز تأیید شد')).toBeHidden()
  })
}

test('an answer that says nothing is no mismatch, and a lost one blocks the form', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/finance/reviews/request-declared-settlement')
  await page.route(/\/confirm$/, (route) => route.fulfill({ json: { success: true, data: null } }), { times: 1 })
  // The wait starts before the click, so a quick answer cannot slip by before anyone listens for
  // it.
  await Promise.all([page.waitForResponse(/\/confirm$/), confirm(page, 1000)])
  await expect(button(page, SUBMIT)).toBeEnabled()
  await expect(text(page, 'مبلغ مطابق نیست')).toBeHidden()

  // Pressed again at once, the button would take it for a double tap.
  await page.clock.fastForward(1000)
  await salon.fail({ method: 'POST', path: `/v1${DESK}/payment-requests/*`, hangUp: 'before' })
  // The reads have to fail too, or the page could find out what became of the confirmation and
  // would no longer be in doubt.
  await salon.fail({ path: `/v1${DESK}/payment-reviews`, times: 18, refuse: { status: 500 } })
  await button(page, SUBMIT).click()
  await expect(text(page, UNKNOWN)).toBeVisible()
  await expect(button(page, SUBMIT)).toBeDisabled()
  await expect(field(page, OBSERVED)).toHaveValue('۱٬۰۰۰')
})

test('a lost answer leaves no red word and no sheet once the page has read that the step is done', async ({
  page,
  salon,
  signIn,
}) => {
  const decisions = { method: 'POST', path: `/v1${DESK}/payment-requests/*` }
  const loseNextAnswer = () => salon.fail({ ...decisions, hangUp: 'after' })
  const { id, requestedAmountRials } = await findRequest(salon, 'request-declared-deposit-1')
  await signIn(owner)
  await page.goto(`/finance/reviews/${id}`)
  await loseNextAnswer()
  await giveReason(page, 'نیاز به اطلاعات')
  await expect(text(page, 'نیازمند اطلاعات')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  // This one is carried out and then answered with 500, so there is an answer, but a misleading
  // one.
  await salon.fail({ ...decisions, afterWork: true, refuse: { status: 500 } })
  await confirm(page, requestedAmountRials / 10)
  await expect(text(page, 'نتیجهٔ سرور وصول تأیید شد')).toBeVisible()
  // Counted at once: an expectation that waits would also pass after a toast had come and gone.
  expect(await toasts(page).count()).toBe(0)
  await loseNextAnswer()
  await giveReason(page, 'برگشت تأیید')
  await expect(text(page, 'نتیجهٔ سرور تأیید برگشت خورد')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await expect(text(page, UNKNOWN)).toBeHidden()
})

test('a rejection that is pressed again after an outage is told as done, not as refused', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/finance/reviews/request-declared-deposit-1')
  await expect(button(page, 'رد واریز')).toBeEnabled()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/payment-requests/*`, hangUp: 'after' })
  // With the reads down as well, nothing tells the page that the rejection was carried out, so the
  // sheet stays open in doubt.
  await salon.fail({ path: `/v1${DESK}/payment-reviews`, times: 999, hangUp: 'before' })
  await giveReason(page, 'رد واریز')
  await expect(text(sheet(page), UNKNOWN)).toBeVisible()
  await salon.heal()
  // The reason is still in the sheet. The server has rejected the transfer already, so this press
  // meets its own earlier result and must count as done.
  await button(page, 'ثبت با دلیل').click()
  await expect(text(page, 'نتیجهٔ سرور رد شده')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await expect(page.getByRole('alert')).toBeHidden()
  expect(await toasts(page).count()).toBe(0)
})

test('a step that never arrived is not taken for done because a colleague has decided otherwise', async ({
  page,
  salon,
  signIn,
}) => {
  const requests = `${DESK}/payment-requests`
  await signIn(owner)
  await page.goto('/finance/reviews/request-declared-deposit-1')
  await expect(button(page, 'نیاز به اطلاعات')).toBeEnabled()
  // The reason is the same one that giveReason types, so it is the decision, not the reason, that
  // tells the two steps apart.
  await salon.call(owner, 'POST', `${requests}/request-declared-deposit-1/reject`, { reason: 'در گردش حساب نیست' })
  await salon.fail({ method: 'POST', path: `/v1${requests}/*`, hangUp: 'before' })
  await giveReason(page, 'نیاز به اطلاعات')
  // The status has changed, but not to the one asked for, so the page shows the rejection and
  // reports a conflict instead of success.
  await expect(text(page, 'نتیجهٔ سرور رد شده')).toBeVisible()
  await expect(sheet(page)).toBeHidden()
  await expect(text(page, 'این مورد همزمان تغییر کرده است.')).toBeVisible()
})

test('offline, no transfer is decided and nobody is paid', async ({ page, context, signIn }) => {
  const expectLockedOffline = async (...names: string[]) => {
    // Enabled first, so that the lock seen afterwards comes from the lost line and not from an
    // incomplete form.
    for (const name of names) await expect(button(page, name)).toBeEnabled()
    await context.setOffline(true)
    await expect(text(page, 'ثبت مالی انجام نمی‌شود.')).toBeVisible()
    for (const name of names) await expect(button(page, name)).toBeDisabled()
    await context.setOffline(false)
  }
  await signIn(owner)
  await page.goto('/finance/reviews/request-declared-settlement')
  await field(page, OBSERVED).fill('1000')
  await page.getByRole('checkbox').check()
  await expectLockedOffline(SUBMIT, 'نیاز به اطلاعات', 'رد واریز')
  await page.goto('/finance/earnings')
  await choose(page, 'انتخاب همکار', owner.name)
  await expectLockedOffline('پرداخت قطعی')
})

test('what the books do not hold is said to be missing', async ({ page, signIn }) => {
  await signIn(owner)
  for (const address of ['reviews/nothing', 'expenses/nothing', 'ledger/journal/nothing']) {
    await page.goto(`/finance/${address}`)
    await expect(text(page, 'این بخش بارگذاری نشد.')).toBeVisible()
  }
  await page.goto('/finance/ledger/income/1')
  await expect(text(page, 'اطلاعاتی برای نمایش نیست.')).toBeVisible()
})
