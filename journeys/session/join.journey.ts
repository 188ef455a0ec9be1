/*
 * These journeys follow an invitation link from opening to acceptance, for a guest, for the
 * invited person and for someone signed in with another number. Failures are set on the service
 * before the press that should meet them, and the page is then judged by its text, its address
 * and, in one journey, the token it keeps in local storage. The first journey and the one about
 * two tabs use the invitation up.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, persian, test } from '../support/journey'

const { invitationToken, newcomer, specialist } = accounts
const link = `/join/${invitationToken}`

/**
 * Enter submits both steps here, so the journeys that call this cover signing in without a press
 * on the buttons.
 */
async function signInByPassword(page: Page, { phone, password }: typeof newcomer) {
  await page.getByRole('textbox', { name: persian('شماره موبایل') }).fill(phone)
  await page.keyboard.press('Enter')
  await page.getByLabel(persian('رمز عبور', { exact: true })).fill(password)
  await page.keyboard.press('Enter')
}

test('who is invited by link signs in, accepts, and stands in the salon', async ({ page, salon }) => {
  await page.goto(link)
  await expect(page.getByRole('heading', { name: persian('سالن زیبایی ترنج') })).toBeVisible()
  await button(page, 'ورود و پذیرش دعوت').click()
  await signInByPassword(page, newcomer)

  // Signing in has to lead back to the invitation, and acceptance still takes a press of its own.
  await expect(page).toHaveURL(link)
  await expect(button(page, 'پذیرش دعوت')).toBeVisible()
  // What the service accepted stays accepted, also when nothing can be read afterwards.
  await salon.fail({ path: '/v1/business', times: 100, refuse: { status: 500 } })
  await button(page, 'پذیرش دعوت').click()
  await expect(page.getByText(persian('دعوت با موفقیت پذیرفته شد'))).toBeVisible()
  await expect(page).toHaveURL('/dashboard')
  await expect(page.getByRole('heading', { name: persian('داشبورد') })).toBeVisible()
  // Going back must not bring up the invitation that has just been used; the dashboard has to
  // stand there again.
  await page.goBack()
  await expect(page).toHaveURL('/dashboard')
  await expect(page.getByRole('heading', { name: persian('داشبورد') })).toBeVisible()

  await salon.heal()
  // The same link a second time: it is spent now, and offers a way into the account instead of an
  // acceptance.
  await page.goto(link)
  await expect(page.getByRole('heading', { name: persian('لینک منقضی یا نامعتبر') })).toBeVisible()
  await button(page, 'ورود به حساب').click()
  await expect(page).toHaveURL('/dashboard')
})

test('an invitation for another number asks for another account', async ({ page, signIn }) => {
  await signIn(specialist)
  await page.goto(link)
  await expect(page.getByText(persian('این دعوت برای شماره دیگری ارسال شده است.'))).toBeVisible()
  await expect(button(page, 'پذیرش دعوت')).toBeHidden()
  await button(page, 'خروج و ورود با حساب دیگر').click()
  await signInByPassword(page, newcomer)
  await expect(button(page, 'پذیرش دعوت')).toBeVisible()

  // Put off, it doesn't come back by itself.
  await button(page, 'الان نه').click()
  await expect(page.getByText(persian('دعوت بسته شد.'))).toBeVisible()
  await expect(page).toHaveURL(/\/workspace/)
})

test('a lost connection is no invalid invitation', async ({ page, salon }) => {
  await salon.fail({ path: '/v1/public/personnel/join/:token', hangUp: 'before' })
  await page.goto(link)
  // Nothing is healed before this press, so the retry itself has to bring the invitation up. The
  // made-up token below gets a different heading, which keeps a broken line apart from a bad link.
  await button(page, 'تلاش مجدد').click()
  await expect(button(page, 'ورود و پذیرش دعوت')).toBeVisible()

  await page.goto('/join/no-such-invitation')
  await expect(page.getByRole('heading', { name: persian('لینک نامعتبر') })).toBeVisible()
})

test('a refused acceptance can be tried again, until the link has run out', async ({ page, salon, signIn }) => {
  // Read anew at each call, because the same key is expected to be filled after one refusal and
  // gone after the next.
  const pendingToken = () => page.evaluate(() => localStorage.getItem('kavendo_pending_join_token'))
  const refuse = (status: number) => salon.fail({ method: 'POST', path: '/v1/me/join/:token', refuse: { status } })
  await signIn(newcomer)
  await page.goto(link)
  await refuse(500)
  await button(page, 'پذیرش دعوت').click()
  await expect(page.getByText(persian('پذیرش دعوت انجام نشد.'))).toBeVisible()
  // A 500 may pass, so the token is kept for another try; after the 410 below it is expected to be
  // null.
  expect(await pendingToken()).toContain(invitationToken)

  await refuse(410)
  await button(page, 'پذیرش دعوت').click()
  await expect(page.getByRole('heading', { name: persian('لینک نامعتبر') })).toBeVisible()
  expect(await pendingToken()).toBeNull()
})

test('who has accepted in another tab enters the salon from this one too', async ({ page, salon, signIn }) => {
  await signIn(newcomer)
  await page.goto(link)
  await expect(button(page, 'پذیرش دعوت')).toBeVisible()
  // Accepts past the page, straight at the service, so this tab still offers a button for
  // something already done.
  await salon.call(newcomer, 'POST', `/me/join/${invitationToken}`)
  await button(page, 'پذیرش دعوت').click()
  await expect(page).toHaveURL('/dashboard')
})
