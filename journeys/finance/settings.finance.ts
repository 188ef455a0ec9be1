/*
 * Tests the settings form for the destination card and the deposit rules, which saves what is
 * typed without a button. Changes go in through the page, or through `salon` where a colleague
 * makes them, and the result is read from the server or from the card shown on a payment request.
 * The hard cases are saves that overlap, lose their answer or wait for the line: the last card
 * typed has to win, but it must not overwrite what a colleague has stored since.
 */
import type { Page } from '@playwright/test'
import type { Appointment } from '../../src/shared/lib/api/openapi/records/appointments'
import { accounts, button, expect, field, heading, holdBack, type Salon, test, text } from '../support/journey'
import { choose, DESK, link, readDesk, UNKNOWN } from './desk'

const { owner } = accounts
/**
 * The first card is the one stored when a test begins, so typing it again means going back to the
 * old value.
 */
const [CARD_A, CARD_B] = ['6037990000001234', '6104330000005678']
const SETTINGS = /salon-finance\/settings$/

const cardField = (page: Page) => field(page, 'شمارهٔ کارت')
const readCard = async (salon: Salon) => (await readDesk<{ cardNumber: string }>(salon, '/settings')).cardNumber

/**
 * Leaving the field starts the save. Its end is not awaited here, because some callers hold it
 * back or are offline.
 */
async function typeCard(page: Page, card: string) {
  await cardField(page).fill(card)
  await cardField(page).blur()
}

async function openSettings(page: Page) {
  await page.goto('/finance')
  await text(page, 'کارت مقصد و قواعد دریافت').click()
  await expect(cardField(page)).toBeVisible()
}

test('a card that is typed back after a lost answer is the one that customers get', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await openSettings(page)
  // CARD_B is stored although the answer is lost. A form that still took CARD_A for the stored
  // card would see no change when it is typed back, and customers would get CARD_B.
  await salon.fail({ method: 'PUT', path: `/v1${DESK}/settings`, hangUp: 'after' })
  await typeCard(page, CARD_B)
  await expect(text(page, '•••• 5678')).toBeVisible()
  // This one is saved by the pause alone.
  await cardField(page).fill(CARD_A)
  await expect(text(page, '•••• 1234')).toBeVisible()
  await expect(text(page, UNKNOWN)).toBeHidden()

  const { appointmentId } = await readDesk<{ appointmentId: string }>(salon, '/ledger-invoices/invoice-deposit')
  await page.goto(`/appointments/${appointmentId}`)
  await button(page, 'ایجاد درخواست تسویه').click()
  await expect(button(page, 'کپی لینک برای ارسال دستی')).toBeVisible()
  await expect(text(page, 'کارت مقصد •••• 1234')).toBeVisible()
})

test('a card whose answer was lost is not stored again over the one of a colleague', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await openSettings(page)
  await salon.fail({ method: 'PUT', path: `/v1${DESK}/settings`, hangUp: 'after' })
  await typeCard(page, CARD_B)
  await expect(text(page, '•••• 5678')).toBeVisible()
  const replaced = { cardNumber: CARD_A, accountHolderName: 'مهسا', defaultDepositBaseRials: 20_000 }
  await salon.call(owner, 'PUT', `${DESK}/settings`, replaced)
  // 3000 toman are 30,000 rials. Saving them must leave the colleague's card and holder name alone
  // instead of sending CARD_B once more.
  await field(page, 'بیعانهٔ پیش‌فرض').fill('3000')
  await expect.poll(() => readDesk(salon, '/settings')).toMatchObject({ ...replaced, defaultDepositBaseRials: 30_000 })
})

test('a card that is typed back during a slow save wins, also when she has gone to another business', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await openSettings(page)
  const release = await holdBack(page, SETTINGS)
  await typeCard(page, CARD_B)
  await typeCard(page, CARD_A)
  await page.goBack()
  await button(page.getByRole('banner'), owner.name, { exact: false }).click()
  await button(page, 'تغییر کسب‌وکار', { exact: false }).click()
  await button(page, 'ناخن‌سرای یاس', { exact: false }).click()
  await button(page, 'تأیید', { exact: false }).click()
  await expect(heading(page.getByRole('main'), 'ناخن‌سرای یاس')).toBeVisible()
  // Listens before the first save is released. A request without a body gives undefined here and
  // is no match. The save must still go to the business the card was typed for, although another
  // one is open by now.
  const second = page.waitForResponse((answer) => answer.request().postData()?.includes(CARD_A) === true)
  release()
  expect((await second).url()).toContain(DESK)
  expect(await readCard(salon)).toBe(CARD_A)
})

test('a card that is typed offline is saved once the line is back', async ({ page, context, salon, signIn }) => {
  await signIn(owner)
  await openSettings(page)
  await context.setOffline(true)
  await expect(text(page, 'ثبت مالی انجام نمی‌شود.')).toBeVisible()
  await typeCard(page, CARD_B)
  // This read does not go through the offline browser. It finds the old card, as the new one waits
  // for the line.
  expect(await readCard(salon)).toBe(CARD_A)
  await context.setOffline(false)
  await expect(text(page, '•••• 5678')).toBeVisible()
})

test('the form opens on the card that a colleague stored, and says what holds a save back', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await openSettings(page)
  await page.goBack()
  await salon.call(owner, 'PUT', `${DESK}/settings`, {
    cardNumber: CARD_B,
    accountHolderName: 'مهسا',
    defaultDepositBaseRials: 20_000,
  })
  await text(page, 'کارت مقصد و قواعد دریافت').click()
  await expect(cardField(page)).toHaveValue('6104 3300 0000 5678')

  // Only 15 digits. The complaint comes when she goes on to the next field, and so does the one
  // about 1500 toman.
  await cardField(page).fill(CARD_A.slice(1))
  await expect(text(page, 'شمارهٔ کارت باید ۱۶ رقم باشد.')).toBeHidden()
  await field(page, 'بیعانهٔ پیش‌فرض').fill('1500')
  await expect(text(page, 'شمارهٔ کارت باید ۱۶ رقم باشد.')).toBeVisible()
  await choose(page, 'لغو توسط سالن', 'استرداد بیعانه')
  await expect(text(page, 'بیعانه باید مضربی از ۱٬۰۰۰ تومان باشد.')).toBeVisible()
  await choose(page, 'دریافت بیعانهٔ نوبت آنلاین', 'کارت‌به‌کارت')
  // The two valid choices are stored, while the short card number and the uneven deposit are held
  // back and leave the colleague's values in place.
  await expect
    .poll(() => readDesk(salon, '/settings'))
    .toMatchObject({
      cardNumber: CARD_B,
      defaultDepositBaseRials: 20_000,
      onlineCollectionMode: 'card_to_card',
      cancellationPolicy: { onCustomerCancel: 'MANAGER_DECISION', onSalonCancel: 'REFUND_DEPOSIT' },
    })
})

test('a business without a card stores one from a visit, and asks for a deposit', async ({ page, salon, signIn }) => {
  const week = 'from=2026-05-11T00:00:00Z&to=2026-05-18T00:00:00Z'
  const visits = await salon.call<Appointment[]>(owner, 'GET', `/business/yas/appointments?${week}`)
  await signIn(owner, { businessId: 'yas' })
  await page.goto(`/appointments/${visits.find(({ status }) => status === 'confirmed')?.id}`)
  await button(page, 'ساخت فاکتور').click()
  await link(page, 'تنظیم کارت مقصد').click()
  await expect(text(page, 'هنوز کارت مقصدی ثبت نشده است.')).toBeVisible()
  // Persian digits and spaces are accepted, but the save still waits for the name of the holder.
  await typeCard(page, '۶۱۰۴ ۳۳۰۰ ۰۰۰۰ ۵۶۷۸')
  await expect(text(page, 'این مورد را وارد کنید.')).toBeVisible()
  await field(page, 'نام صاحب حساب').fill(owner.name)
  await field(page, 'بیعانهٔ پیش‌فرض').fill('50000')
  await expect(heading(page, 'بیعانه هنگام لغو')).toBeVisible()
  await page.goBack()
  await button(page, 'ایجاد درخواست بیعانه').click()
  await expect(text(page, 'کارت مقصد •••• 5678')).toBeVisible()
})
