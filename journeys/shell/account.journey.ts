/*
 * Plays the account pages from sign-in to the stored result: the e-mail address and its code, the
 * name, and the password. The salon fixture stands for the service behind the page: a journey
 * changes data there directly, makes an answer fail or counts the calls, and then checks what the
 * page shows. A failure or a hold has to be set up before the press whose request it should meet.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, holdBack, persian, sheet, test } from '../support/journey'

const { owner } = accounts

const emailField = (page: Page) => page.getByRole('textbox', { name: persian('ایمیل', { exact: true }) })

test('a new e-mail address is proved by the code that was sent to it', async ({ page, salon, signIn }) => {
  const address = 'negar.rostami@salon.example'
  const dialog = sheet(page, 'تایید ایمیل')
  // Several buttons carry this label: the last one opens the e-mail form, the first one the form
  // for the name.
  const openForm = () => button(page, 'ویرایش').last().click()
  await signIn(owner)
  await page.goto('/profile')

  // The stored address, saved again, closes the form and asks for nothing.
  await openForm()
  // The spaces belong to the case: the address still has to count as the stored one.
  await emailField(page).fill(' negar@salon.example ')
  await button(page, 'ذخیره').click()
  await expect(emailField(page)).toBeHidden()
  await expect(button(page, 'ویرایش').last()).toBeFocused()
  await openForm()
  await emailField(page).fill(address)
  await button(page, 'ذخیره').click()
  await expect(dialog.getByText(persian(`کد تایید به ${address} ارسال شد`))).toBeVisible()
  // Save was pressed twice, but only the changed address was sent.
  expect((await salon.calls())['PATCH /v1/users/me']).toBe(1)

  // Closed and opened again, it sends a code again.
  await page.keyboard.press('Escape')
  await expect(dialog).toBeHidden()
  await button(page, 'تایید ایمیل').click()
  const code = dialog.getByRole('textbox', { name: persian('کد تایید') })
  await expect(code).toBeFocused()
  // One request came from saving the address and one from opening the sheet again.
  expect((await salon.calls())['POST /v1/auth/verify-email/request']).toBe(2)
  await expect(dialog.getByRole('button', { name: persian('ارسال مجدد (') })).toBeDisabled()

  // No button is pressed after the digits: the sixth one sends the code. Typing through the
  // keyboard, not into a field, works only while the code field has the focus, which is why the
  // refusal must empty it and keep it focused for the next attempt.
  await page.keyboard.type('000000')
  await expect(page.getByText(persian('کد تایید نادرست یا منقضی است.'))).toBeVisible()
  await expect(code).toBeFocused()
  await expect(code).toHaveValue('')
  // The code counts, though its answer gets lost.
  await salon.fail({ path: '/v1/auth/verify-email/confirm', hangUp: 'after' })
  await page.keyboard.type(await salon.lastCode(address))
  await expect(page.getByText(persian('ایمیل با موفقیت تایید شد'))).toBeVisible()
  await expect(dialog).toBeHidden()

  // After a reload the address and its proof have to come from what was stored, not from what the
  // page remembered.
  await page.reload()
  await expect(page.getByText(address).first()).toBeVisible()
  await expect(button(page, 'تایید ایمیل')).toBeHidden()
  await expect(page.getByText(persian('تایید شده', { exact: true }))).toHaveCount(2)
})

test('a name that could not be saved stays in its form', async ({ page, salon, signIn }) => {
  const name = page.getByRole('textbox', { name: persian('نام و نام خانوادگی') })
  await signIn(owner)
  await page.goto('/profile')
  await button(page, 'ویرایش').first().click()
  await name.fill('Negar')
  await button(page, 'ذخیره').click()
  await expect(page.getByText(persian('فقط حروف فارسی مجاز است'))).toBeVisible()

  await name.fill('نگار رستمی‌نژاد')
  // This refusal is used up by one press: the same button, pressed again below with the same name,
  // succeeds.
  await salon.fail({ method: 'PATCH', path: '/v1/users/me', refuse: { status: 409, message: 'این نام پذیرفته نشد.' } })
  await button(page, 'ذخیره').click()
  await expect(page.getByText(persian('این نام پذیرفته نشد.'))).toHaveCount(1)
  await expect(name).toHaveValue('نگار رستمی‌نژاد')
  await expect(name).toBeFocused()
  await button(page, 'ذخیره').click()
  await expect(page.getByText(persian('اطلاعات با موفقیت به‌روزرسانی شد'))).toBeVisible()
  await expect(page.getByRole('heading', { name: persian('نگار رستمی‌نژاد') })).toBeVisible()
})

test('a name changed on another phone is not undone by opening and saving the form', async ({
  page,
  salon,
  signIn,
}) => {
  const NEWER = 'نگار کیانی'
  const name = page.getByRole('textbox', { name: persian('نام و نام خانوادگی') })
  await signIn(owner)
  await page.goto('/profile')
  await expect(page.getByRole('heading', { name: persian(owner.name) })).toBeVisible()
  // This goes straight to the service, so the open page still shows the old name.
  await salon.call(owner, 'PATCH', '/users/me', { name: NEWER })
  // Saved before the newer name could be read.
  const release = await holdBack(page, /\/users\/me$/, 'GET')
  await button(page, 'ویرایش').first().click()
  await button(page, 'ذخیره').click()
  await expect(name).toBeHidden()
  release()
  await expect(page.getByRole('heading', { name: persian(NEWER) })).toBeVisible()

  const NEWEST = 'نگار سپهری'
  await salon.call(owner, 'PATCH', '/users/me', { name: NEWEST })
  await button(page, 'ویرایش').first().click()
  // The form must have taken over the newest name before it is saved, or the save would test an
  // outdated value.
  await expect(name).toHaveValue(NEWEST)
  await button(page, 'ذخیره').click()
  await expect(name).toBeHidden()
  // These two are the direct calls above. Saving the untouched form adds none, which is what keeps
  // the older name from overwriting the newer one.
  expect((await salon.calls())['PATCH /v1/users/me']).toBe(2)
})

test('a name that is still being saved stands in its form when the page is opened again', async ({ page, signIn }) => {
  const name = page.getByRole('textbox', { name: persian('نام و نام خانوادگی') })
  // The way leads through the settings, so that going back leaves the profile and the form has to
  // be built anew.
  const openForm = async () => {
    await button(page.getByRole('main'), owner.name, { exact: false }).click()
    await button(page, 'ویرایش').first().click()
  }
  await signIn(owner)
  await page.goto('/settings')
  await openForm()
  // Held until the form has been opened a second time, so the typed name cannot yet have come back
  // from the service.
  const release = await holdBack(page, /users\/me/, 'PATCH')
  await name.fill('نگار نیک‌نام')
  await button(page, 'ذخیره').click()
  await page.goBack()
  await openForm()
  await expect(name).toHaveValue('نگار نیک‌نام')
  release()
  await expect(page.getByRole('heading', { name: 'نگار نیک‌نام' })).toBeVisible()
})

test('the owner changes the password and signs in with the new one', async ({ page, salon, signIn }) => {
  const newPassword = 'Toranj-1406'
  // The match has to be exact, because the label of the plain password field is contained in those
  // of the other three.
  const field = (label: string) => page.getByLabel(persian(label, { exact: true }))
  await signIn(owner)
  await page.goto('/settings/privacy')
  await field('رمز عبور فعلی').fill('Something-1')
  await field('رمز عبور جدید').fill(newPassword)
  await field('تکرار رمز عبور جدید').fill(`${newPassword}x`)
  await button(page, 'تغییر رمز عبور').click()
  await expect(page.getByText(persian('رمز عبور و تکرار آن مطابقت ندارند'))).toBeVisible()

  await field('تکرار رمز عبور جدید').fill(newPassword)
  // Some services say so with a 401, which otherwise means that the session has run out.
  const refuse = { status: 401, message: 'رمز عبور فعلی نادرست است.' }
  // One press has to use up both refusals, as the press after it expects success. So the request
  // is repeated once after the first 401, and the second one must reach the form as a message
  // instead of ending the session.
  await salon.fail({ path: '/v1/auth/password/change', times: 2, refuse })
  await button(page, 'تغییر رمز عبور').click()
  await expect(page.getByText(persian(refuse.message))).toBeVisible()
  await expect(field('رمز عبور جدید')).toHaveValue(newPassword)

  await field('رمز عبور فعلی').fill(owner.password)
  await button(page, 'تغییر رمز عبور').click()
  await expect(page.getByText(persian('رمز عبور با موفقیت تغییر کرد'))).toBeVisible()
  await expect(field('رمز عبور جدید')).toHaveValue('')

  await page.goto('/auth/logout')
  await page.getByRole('textbox', { name: persian('شماره موبایل') }).fill(owner.phone)
  await page.keyboard.press('Enter')
  await field('رمز عبور').fill(newPassword)
  await page.keyboard.press('Enter')
  await expect(page).toHaveURL(/\/(dashboard|workspace)$/)
})
