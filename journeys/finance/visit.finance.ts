import type { Appointment, AvailableSlot } from '../../src/shared/lib/api/openapi/records/appointments'
import type { LedgerInvoice } from '../../src/shared/lib/api/openapi/records/finance'
import {
  accounts,
  button,
  expect,
  field,
  holdBack,
  type Salon,
  SUNDAY_AT_TEN,
  sheet,
  test,
  text,
} from '../support/journey'
import { amount, choose, DESK, link, listInvoices, readDesk, UNKNOWN } from './desk'

const { owner } = accounts
const VISITS = '/business/toranj/appointments'

const findVisitOf = async (salon: Salon, invoiceId: string) =>
  (await readDesk<LedgerInvoice>(salon, `/ledger-invoices/${invoiceId}`)).appointmentId

test('a visit is completed, billed, paid by the terminal and closed', async ({ page, salon, signIn }) => {
  const customer = await salon.call<{ id: string }>(owner, 'POST', '/business/toranj/customers', {
    name: 'ترانه نیکو',
    phone: '09350001122',
  })
  const slots = await salon.call<AvailableSlot[]>(
    owner,
    'GET',
    `${VISITS}/slots?date=2026-05-10&serviceIds=toranj-haircut`,
  )
  const scheduledDate = slots.find(({ isAvailable }) => isAvailable)?.startTime ?? SUNDAY_AT_TEN
  const booking = { customerId: customer.id, serviceIds: ['toranj-haircut'], scheduledDate }
  const { id } = await salon.call<Appointment>(owner, 'POST', VISITS, booking)
  const later = new Date(Date.parse(scheduledDate) + 600_000)
  await salon.set({ now: later.toISOString() })
  await page.clock.setSystemTime(later)
  await signIn(owner)
  await page.goto(`/appointments/${id}`)
  await button(page, 'اتمام خدمات').click()
  await button(page, 'تأیید').click()
  await button(page, 'ساخت فاکتور').click()
  await button(page, 'درصد').click()
  await field(page, 'تخفیف').fill('۱۰')
  await button(page, 'ثبت تخفیف').click()
  await expect(amount(page, 'ماندهٔ فاکتور', 405_000)).toBeVisible()

  await link(page, 'دریافت نقد یا کارت‌خوان').click()
  await choose(page, 'روش', 'کارت‌خوان')
  await button(page, 'ثبت دریافت').click()
  await link(page, 'بازگشت به فاکتور').click()
  await expect(page).toHaveURL(`/appointments/${id}#factor`)

  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/invoices/*`, hangUp: 'after' })
  await button(page, 'تأیید بستن فاکتور').click()
  await expect(text(sheet(page), UNKNOWN)).toBeVisible()
  await button(page, 'تأیید بستن فاکتور').click()
  await expect(button(page, 'تأیید بستن فاکتور')).toBeHidden()
  await expect(text(page, '۲۴۳٬۰۰۰ تومان کارکرد ثبت شد.')).toBeVisible()

  await text(page.getByRole('main'), 'پروفایل مشتری').click()
  await expect(amount(page, 'وصول شده', 405_000)).toBeVisible()
  await expect(link(page, 'مشاهده نوبت')).toContainText('۴۰۵٬۰۰۰')
})

test('a fixed wage above its line is approved with a reason, and a lost answer repeats that approval', async ({
  page,
  salon,
  signIn,
}) => {
  const billed = (await listInvoices(salon)).map(({ appointmentId }) => appointmentId)
  const past = await salon.call<Appointment[]>(owner, 'GET', `${VISITS}?to=${SUNDAY_AT_TEN}&limit=100`)
  const visit = past.find(
    ({ id, status, personnel }) => status === 'completed' && personnel?.id === 'member-parisa' && !billed.includes(id),
  )
  const invoice = `${DESK}/appointments/${visit?.id}/invoice`
  await salon.call(owner, 'POST', invoice)
  await salon.call(owner, 'POST', `${invoice}/discount`, { discountBps: 10_000 })
  const panel = sheet(page, 'بستن فاکتور و ثبت کارکرد')
  const confirm = button(panel, 'تأیید بستن فاکتور')
  await signIn(owner)
  await page.goto(`/appointments/${visit?.id}#factor`)
  await button(page, 'بستن فاکتور و ثبت کارکرد').click()
  await confirm.click()
  await expect(text(panel, 'باید با ذکر دلیل تأیید شود')).toBeVisible()

  await field(panel, 'دلیل تأیید این اختلاف').fill('هدیهٔ سالن')
  await panel.getByRole('checkbox').click()
  await salon.fail({ method: 'POST', path: `/v1${DESK}/invoices/*`, hangUp: 'after' })
  // A closed invoice need not warn of its lines any more.
  await page.route(`**${invoice}`, async (route) => {
    const response = await route.fetch()
    const body = (await response.text()).replaceAll('"fixedOverflowWarning":true', '"fixedOverflowWarning":false')
    await route.fulfill({ response, body })
  })
  await confirm.click()
  await expect(text(panel, UNKNOWN)).toBeVisible()
  await confirm.click()
  await expect(text(page.getByRole('status'), 'کارکرد ثبت شد.')).toBeVisible()
})

test('cancelling a visit with a deposit asks what becomes of it', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto(`/finance/appointments/${await findVisitOf(salon, 'invoice-deposit')}`)
  await expect(amount(page, 'بیعانهٔ تأییدشده', 100_000)).toBeInViewport()
  await expect(text(page, 'زمان نوبت').first()).not.toBeInViewport()
  await button(page, 'لغو نوبت').click()
  await button(page, 'تأیید').click()
  await button(page, 'نگه‌داشتن بیعانه').click()
  await expect(text(page, 'تکلیف بیعانه قبلاً ثبت شده است. بیعانه ماند')).toBeVisible()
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

test('no cash is offered while nobody knows whether a transfer was declared', async ({ page, salon, signIn }) => {
  const visitId = await findVisitOf(salon, 'invoice-declared-settlement')
  await salon.fail({ path: `/v1${DESK}/appointments/${visitId}/payment-requests`, times: 9, refuse: { status: 500 } })
  await signIn(owner)
  await page.goto(`/appointments/${visitId}`)
  await expect(text(page, 'این بخش بارگذاری نشد.')).toBeVisible()
  await expect(link(page, 'دریافت نقد یا کارت‌خوان')).toBeHidden()
  await salon.heal()
  await button(page, 'تلاش دوباره').click()
  await expect(text(page, 'در انتظار بررسی')).toBeVisible()
  await expect(link(page, 'دریافت نقد یا کارت‌خوان')).toBeHidden()
})

test('coming back to a visit, cash waits for the news of its transfer', async ({ page, salon, signIn }) => {
  const { appointmentId } =
    (await listInvoices(salon)).find(({ id, status }) => id.includes('-visit-') && status === 'unpaid') ?? {}
  await salon.call(owner, 'POST', `${DESK}/appointments/${appointmentId}/payment-requests`, { kind: 'settlement' })
  const cash = link(page, 'دریافت نقد یا کارت‌خوان')
  await signIn(owner)
  await page.goto(`/appointments/${appointmentId}#factor`)
  await cash.click()
  await expect(field(page, 'مبلغ (تومان)')).toBeVisible()

  await salon.control('/finance/declare', { appointmentId })
  const release = await holdBack(page, /payment-requests/)
  await button(page, 'بازگشت').click()
  await link(page, 'مشاهده فاکتور در نوبت').click()
  await expect(text(page, 'وضعیت فاکتور')).toBeVisible()
  await expect(cash).toBeHidden()
  release()
  await expect(text(page, 'در انتظار بررسی')).toBeVisible()
  await expect(cash).toBeHidden()
})
