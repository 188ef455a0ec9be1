/*
 * These journeys walk through the sign-in from the phone number on: by password, by one-time code,
 * with a new account, a forgotten password, a suspended account and failing answers. Most begin at
 * an address of the app, enter a number and follow the screen the service's answer leads to. Codes
 * are taken from the service with salon.lastCode after they were sent, and refusals are set before
 * the digits that trigger them. Reloads and steps back in the history check that no stage is lost
 * or shown twice.
 */
import type { Page } from '@playwright/test'
import { toPersianDigits } from '../../src/shared/digits'
import { accounts, button, expect, field, heading, persian, sheet, test } from '../support/journey'

const { owner, manager, suspended, withoutPassword, unregisteredPhone } = accounts

async function enterNumber(page: Page, phone: string) {
  await field(page, 'شماره موبایل').fill(phone)
  await button(page, 'ادامه').click()
}

/**
 * Expects the password screen to be open already. The button is pressed here, so what follows is
 * the outcome of a complete attempt.
 */
async function enterPassword(page: Page, password: string) {
  await field(page, 'رمز عبور').fill(password)
  await button(page, 'ورود').click()
}

test('the manager signs in and lands on the page she had opened', async ({ page }) => {
  // The query is part of what must survive: after the sign-in the address has to be /dashboard?x=1
  // again, not just /dashboard.
  await page.goto('/dashboard?x=1')
  await expect(page.getByText('کاوندو', { exact: true })).toBeVisible()
  await expect(page).toHaveTitle('کاوندو')
  // Too few digits, so the number is refused on the same screen. The next entry has the country
  // code and spaces and has to be accepted as it is.
  await enterNumber(page, '0912 234')
  await expect(page.getByText(persian('شماره موبایل معتبر نیست'))).toBeVisible()
  await enterNumber(page, '+98 912 234 5678')
  await enterPassword(page, 'Not-hers-1')
  await expect(page.getByText(persian('رمز یا کد نادرست است.'))).toBeVisible()
  // The field has the focus again after a refusal, ready for the next attempt.
  await expect(field(page, 'رمز عبور')).toBeFocused()
  await enterPassword(page, manager.password)
  await expect(heading(page, 'داشبورد')).toBeVisible()
  await expect(page).toHaveURL('/dashboard?x=1')

  // An old address of the sign-in leads on at once, without a word about an expired step.
  await page.goto('/auth/sign-in/password')
  await expect(page).toHaveURL('/dashboard')
  await expect(heading(page, 'داشبورد')).toBeVisible()
  await expect(page.getByText(persian('منقضی شده'))).toBeHidden()
  await page.goBack()
  await expect(heading(page, 'داشبورد')).toBeVisible()
})

test('someone new opens an account and a first salon with its logo', async ({ page, salon }) => {
  await page.goto('/')
  // The number is typed in Persian digits, while the code is later asked for under the plain one;
  // both must mean the same account.
  await enterNumber(page, toPersianDigits(unregisteredPhone))
  await expect(heading(page, 'کد تایید')).toBeVisible()
  // Two digits are fewer than the four the message asks for, so the button has to refuse them.
  await page.keyboard.type('۱۲')
  await button(page, 'تایید').click()
  await expect(page.getByText(persian('کد تایید باید حداقل ۴ رقم باشد'))).toBeVisible()

  // A wrong code makes room for the right one.
  await page.keyboard.type('۳۴۵۶')
  await expect(page.getByText(persian('رمز یا کد نادرست است.'))).toBeVisible()
  await page.keyboard.type(toPersianDigits(await salon.lastCode(unregisteredPhone)))
  await expect(heading(page, 'تکمیل حساب')).toBeVisible()

  await field(page, 'نام و نام خانوادگی').fill('ندا کاظمی')
  await field(page, 'رمز عبور').fill('Mahoor-1405')
  await button(page, 'ادامه').click()
  await expect(heading(page, 'ایجاد کسب‌وکار')).toBeVisible()

  await field(page, 'نام کسب‌وکار').fill('سالن ماهور ۲۴')
  const picker = page.locator('input[type=file]')
  // 2 × 1024 × 1024 + 1 is 2097153 bytes, a single byte over two megabytes, so the size limit is
  // tested right at its edge. The content is all zeros, as the size alone should decide.
  const tooLarge = { name: 'huge.png', mimeType: 'image/png', buffer: Buffer.alloc(2 * 1024 * 1024 + 1) }
  await picker.setInputFiles(tooLarge)
  await expect(page.getByText(persian('حجم تصویر زیاد است.'))).toBeVisible()
  await picker.setInputFiles('public/favicon.webp')
  await expect(page.getByText(persian('لوگو انتخاب شد'))).toBeVisible()

  // She has no other business to go back to; only what still waits can be taken back.
  const giveUp = button(page, 'انصراف')
  await expect(giveUp).toBeHidden()
  // Offline, the new salon stays waiting after the press, which is the state in which it can be
  // taken back.
  await page.context().setOffline(true)
  await button(page, 'ایجاد کسب‌وکار').click()
  // A double click is an impatient press: the second one must do no harm after the first has
  // withdrawn the request.
  await giveUp.dblclick()
  await expect(giveUp).toBeHidden()
  await page.context().setOffline(false)
  // Taking the request back keeps the form as it was filled in, so the same name can be sent
  // again.
  await expect(field(page, 'نام کسب‌وکار')).toHaveValue('سالن ماهور ۲۴')
  await button(page, 'ایجاد کسب‌وکار').click()
  await expect(page.getByText(persian('کسب‌وکار با موفقیت ایجاد شد.'))).toBeVisible()
  await expect(page).toHaveURL('/dashboard')

  const newOwner = { phone: unregisteredPhone, password: 'Mahoor-1405' }
  // Read from the service with the new phone and password, which also proves that both were
  // stored.
  const [business] = await salon.call<{ id: string; name: string }[]>(newOwner, 'GET', '/business')
  expect(business?.name).toBe('سالن ماهور ۲۴')
  const settings = await salon.call<{ logoImage: string }>(newOwner, 'GET', `/business/${business?.id}`)
  expect(settings.logoImage).toBeTruthy()
})

test('a friend’s invitation is greeted and counted, the gateway’s receipt is none', async ({ page, salon }) => {
  const { code } = await salon.call<{ code: string }>(owner, 'GET', '/me/referral')
  const countInvited = async () => (await salon.call<unknown[]>(owner, 'GET', '/me/referral/history?limit=100')).length
  // Counted before the visit, so the check at the end asks for exactly one more, whatever the
  // history held already.
  const before = await countInvited()
  const greeting = page.getByText(persian('هدیه شما: ۲۰ اعتبار پیامک'))
  await page.goto(`/?ref=${code}`)
  await expect(greeting).toBeVisible()
  // The payment page uses the same parameter, ref, for a receipt number. It must not replace the
  // invitation, whose greeting is expected again on the next page.
  await page.goto('/payment/result?ref=991')
  await expect(page.getByRole('main')).toBeVisible()

  await page.goto('/')
  await enterNumber(page, unregisteredPhone)
  await expect(field(page, 'کد تایید')).toBeFocused()
  await expect(greeting).toBeVisible()
  // All at once, as the phone fills it in.
  await page.keyboard.insertText(toPersianDigits(await salon.lastCode(unregisteredPhone)))
  await expect(heading(page, 'تکمیل حساب')).toBeVisible()
  expect(await countInvited()).toBe(before + 1)
})

test('a new code takes the place of the old one and of what was said about it', async ({ page, salon }) => {
  await page.goto('/')
  await enterNumber(page, unregisteredPhone)
  const code = field(page, 'کد تایید')
  const refusal = page.getByText(persian('درخواست‌ها بیش از حد مجاز است.'))
  // Set before typing, because the sixth digit sends the code at once. The same order holds for
  // each refusal further down.
  await salon.fail({ method: 'POST', path: '/v1/auth/otp/verify', refuse: { status: 429 } })
  await code.pressSequentially('۱۲۳۴۵۶')
  await expect(refusal).toBeVisible()
  // Typed in Persian digits, held in Latin ones. After a 429 the code stays in the field, since
  // nothing was said against the code itself.
  await expect(code).toHaveValue('123456')
  // Another code, typed over the one that stands there, once it is marked.
  await expect(code).toHaveAttribute('data-input-otp-mss', '0')
  await salon.fail({ method: 'POST', path: '/v1/auth/otp/verify', refuse: { status: 503 } })
  // The six new digits replace the marked ones instead of being added, and are sent at the last of
  // them.
  await page.keyboard.type('۶۵۴۳۲۱')
  await expect(code).toBeFocused()
  await expect(code).toHaveValue('654321')
  await salon.fail({ method: 'POST', path: '/v1/auth/otp/verify', refuse: { status: 422 } })
  // Sends the code that stands there once more. A 422 refuses the code itself, so the field is
  // emptied, and the earlier message about too many requests goes.
  await button(page, 'تایید').click()
  await expect(refusal).toBeHidden()
  await expect(code).toHaveValue('')
  await salon.fail({ method: 'POST', path: '/v1/auth/otp/verify', refuse: { status: 429 } })
  await code.pressSequentially('۱۲۳۴۵۶')
  await expect(refusal).toBeVisible()

  // A new code can be asked for after a minute; jumping the page's clock saves the wait.
  await page.clock.fastForward(60_000)
  await button(page, 'ارسال مجدد').click()
  await expect(refusal).toBeHidden()
  await expect(code).toHaveValue('')
  await expect(code).toBeFocused()

  await expect(page.getByRole('timer')).toBeVisible()
  // Three digits are left standing on purpose: the paste has to take their place, not fill up the
  // remaining three.
  await page.keyboard.type('۱۲۳')
  await code.evaluate(
    (input, text) => {
      const clipboardData = new DataTransfer()
      clipboardData.setData('text/plain', text)
      // Built by hand so that the text holds a word before the code, as a copied message does. The
      // field has to pick out the digits.
      input.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
    },
    `کد: ${await salon.lastCode(unregisteredPhone)}`,
  )
  await expect(heading(page, 'تکمیل حساب')).toBeVisible()
})

test('a reload on the code screen loses neither the number nor the time', async ({ page, salon }) => {
  await page.goto('/')
  await enterNumber(page, unregisteredPhone)
  await expect(page.getByRole('timer')).toBeVisible()
  // Twenty seconds are spent before the reload. The timer must then read between ۰:۱۰ and ۰:۳۹; a
  // countdown begun again from a minute would stand higher and fail.
  await page.clock.fastForward(20_000)
  await page.reload()
  await expect(page.getByText(toPersianDigits(unregisteredPhone))).toBeVisible()
  await expect(page.getByRole('timer')).toHaveText(/^۰:[۱-۳]/)
  await expect(field(page, 'کد تایید')).toBeFocused()
  await page.keyboard.type(await salon.lastCode(unregisteredPhone))
  await expect(heading(page, 'تکمیل حساب')).toBeVisible()
})

test('a forgotten password is replaced by a new one', async ({ page, salon }) => {
  await page.goto('/')
  await enterNumber(page, manager.phone)
  await button(page, 'فراموشی رمز عبور').click()
  await expect(heading(page, 'بازیابی رمز')).toBeVisible()
  // The reset has to stay open at its code field after a reload, without asking for the phone
  // number again.
  await page.reload()
  await expect(field(page, 'کد تایید')).toBeFocused()
  // A wrong code with two matching passwords, so the refusal can come from the code alone.
  await page.keyboard.type('000000')
  await field(page, 'رمز عبور جدید').fill('Toranj-1406')
  await field(page, 'تکرار رمز').fill('Toranj-1406')
  await button(page, 'ذخیره رمز').click()
  // A wrong code is asked for again, and the phone's back leads on from there at the first press.
  await expect(field(page, 'کد تایید')).toHaveValue('')
  await page.goBack()
  await expect(heading(page, 'رمز عبور')).toBeVisible()
  // Forward returns to the reset, where the code field has to be ready for the right code.
  await page.goForward()

  await expect(field(page, 'کد تایید')).toBeFocused()
  await page.keyboard.type(await salon.lastCode(manager.phone))
  await field(page, 'رمز عبور جدید').fill('Toranj-1406')
  // The two passwords differ in their last digit, so the page refuses them; correcting the
  // repetition is then enough, with the code still in place.
  await field(page, 'تکرار رمز').fill('Toranj-1407')
  await button(page, 'ذخیره رمز').click()
  await expect(page.getByText(persian('رمز عبور و تکرار آن یکسان نیستند'))).toBeVisible()
  await field(page, 'تکرار رمز').fill('Toranj-1406')
  await button(page, 'ذخیره رمز').click()
  await expect(page.getByText(persian('رمز عبور ذخیره شد.'))).toBeVisible()

  // Tried first, the old password must be refused; otherwise the reset would merely have added a
  // second one.
  await enterPassword(page, manager.password)
  await expect(page.getByText(persian('رمز یا کد نادرست است.'))).toBeVisible()
  await enterPassword(page, 'Toranj-1406')
  await expect(page).toHaveURL('/dashboard')
})

test('an owner of two salons is asked once in which one she works', async ({ page }) => {
  await page.goto('/appointments')
  await enterNumber(page, owner.phone)
  await enterPassword(page, owner.password)
  await expect(heading(page, 'انتخاب کسب‌وکار')).toBeVisible()
  await page.getByRole('button', { name: persian('ناخن‌سرای یاس') }).click()
  // The question comes in between, and the page first asked for still follows once it is answered.
  await expect(page).toHaveURL('/appointments')

  // A full load of another page must not raise the question again; the choice is remembered.
  await page.goto('/dashboard')
  await expect(page).toHaveURL('/dashboard')
  await page
    .getByRole('banner')
    .getByRole('button', { name: persian(owner.name) })
    .click()
  await expect(sheet(page).getByText(persian('ناخن‌سرای یاس'))).toBeVisible()
})

test('an accepted code is not asked for again because the connection is bad', async ({ page, salon }) => {
  await page.goto('/')
  await enterNumber(page, manager.phone)
  await button(page, 'ورود با کد یک‌بارمصرف').click()
  await expect(heading(page, 'کد تایید')).toBeVisible()
  // Set after the code was sent and before it is typed: the code is accepted, but the salons that
  // are read next can't be.
  await salon.fail({ method: 'GET', path: '/v1/business', times: 100, refuse: { status: 503 } })
  await page.keyboard.type(await salon.lastCode(manager.phone))
  await expect(page.getByText(persian('مشکل در اتصال'))).toBeVisible()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(page).toHaveURL('/dashboard')
  // One check of the code in all, so the retry went on from the accepted code instead of sending
  // it a second time.
  expect((await salon.calls())['POST /v1/auth/otp/verify']).toBe(1)

  // The step before the code is still in the history; it leads on again.
  await page.goBack()
  await expect(page).toHaveURL('/dashboard')
  await expect(heading(page, 'داشبورد')).toBeVisible()
  await expect(page.getByText(persian('منقضی شده'))).toBeHidden()
})

test('who has no password gets a code, and a suspended account is told why it can’t go on', async ({ page }) => {
  await page.goto('/')
  await enterNumber(page, withoutPassword.phone)
  // Any password will do here: the account has none, so the attempt leads on to a one-time code
  // instead of a refusal.
  await enterPassword(page, 'Any-guess-1')
  await expect(heading(page, 'کد تایید')).toBeVisible()

  // Starts over with a second account in the same journey, which also checks that the number can
  // be changed from the code screen.
  await button(page, 'تغییر شماره موبایل').click()
  await enterNumber(page, suspended.phone)
  await enterPassword(page, suspended.password)
  await expect(heading(page, 'حساب تعلیق شده')).toBeVisible()
  await button(page, 'خروج از حساب').click()
  // Leaving the suspended account empties the number as well, so the next person starts from a
  // blank field.
  await expect(field(page, 'شماره موبایل')).toHaveValue('')
})

test('a profile that can’t be read at the sign-in is told and asked for again', async ({ page, salon }) => {
  // By then the dashboard has its answers; one that came later would let the app ask again by itself.
  await salon.fail({ method: 'GET', path: '/v1/users/me', times: 99, delay: 1500, refuse: { status: 500 } })
  await page.goto('/dashboard')
  await enterNumber(page, manager.phone)
  await enterPassword(page, manager.password)
  await expect(heading(page, 'مشکل در اتصال')).toBeVisible()
  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  // The name in the banner comes with the profile, so it shows that the retry has read the profile
  // and not merely closed the error.
  await expect(page.getByRole('banner').getByRole('button', { name: persian(manager.name) })).toBeVisible()
})
