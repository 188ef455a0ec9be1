/*
 * Plays through support tickets in the browser, from writing one to reading its answer and finding
 * it closed. The tests act as a user on the page, while the `salon` fixture sets the time and
 * makes chosen requests fail. `writeTicket` serves the two tests that create a ticket; the last
 * one replies in a ticket that is already there. Order matters throughout, because a failure or a
 * new time has to be set before the step that is meant to meet it.
 */
import type { Page } from '@playwright/test'
import { accounts, button, expect, field, heading, persian, test, toasts } from '../support/journey'

const { owner, newcomer } = accounts

const TITLE = 'سالنم را در iOS 26 پیدا نمی‌کنم'
/**
 * The tags have to reach the conversation as plain characters: rendered as markup, they would be
 * missing from the text compared below. The 120 letters without a space give a line no place to
 * break, which is what the width check needs.
 */
const MESSAGE = `دعوت شده‌ام، ولی سالنی نمی‌بینم. <b>${'ب'.repeat(120)}</b>`

/**
 * Returns right after the press without waiting for an outcome, because one caller expects success
 * and the other a failure.
 */
async function writeTicket(page: Page) {
  await field(page, 'عنوان').fill(TITLE)
  await field(page, 'پیام').fill(MESSAGE)
  await button(page, 'ارسال').click()
}

test('someone without a business asks support and sees the answer arrive', async ({ page, salon, signIn }) => {
  // That is 864,000 seconds, or ten days. The times set below lie three days apart, so the session
  // outlasts the jump between them.
  await salon.set({ accessTokenSeconds: 10 * 86_400 })
  await signIn(newcomer)
  await page.goto('/workspace')
  await page.getByText(persian('کسب‌وکارم را نمی‌بینم')).click()
  await expect(page.getByText(persian('هنوز تیکتی ندارید'))).toBeVisible()
  await button(page, 'تیکت جدید').click()
  await button(page, 'ارسال').click()
  await expect(page.getByText(persian('عنوان باید حداقل ۳ نویسه باشد.'))).toBeVisible()
  await writeTicket(page)
  await expect(page.getByText(persian('درخواست شما ارسال شد.'))).toBeVisible()
  const conversation = page.getByRole('log')
  await expect(conversation).toContainText(MESSAGE)
  await expect(conversation).toContainText(persian('تا چند ساعت دیگر'))
  // One unbroken word wider than the screen would make the document scroll sideways, and this
  // width would exceed the viewport's.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(page.viewportSize()?.width)

  // Nothing is reloaded after the time changes, so the open conversation has to pick up the answer
  // by itself.
  await salon.set({ now: '2026-05-10T10:30:00+03:30' })
  await expect(conversation).toContainText('پیامتان رسید')
  await expect(conversation).not.toContainText(persian('تا چند ساعت دیگر'))
  await page.goBack()
  const row = button(page, TITLE, { exact: false })
  await expect(row).toContainText('پاسخ جدید')

  await row.click()
  await expect(field(page, 'پیام')).toBeFocused()
  await salon.set({ now: '2026-05-13T10:30:00+03:30' })
  await expect(page.getByText(persian('این تیکت بسته‌شده است.'))).toBeVisible()
  await expect(field(page, 'پیام')).toBeHidden()

  // The owner opens this same address in the last test, but for the newcomer it has to look as if
  // there were no such ticket.
  await page.goto('/tickets/ticket-reminder')
  await expect(heading(page, 'تیکت یافت نشد')).toBeVisible()
})

test('a ticket that is corrected after its answer got lost is there once, and one tap opens it', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/tickets')
  await expect(page.getByText('فعال', { exact: true })).toBeVisible()
  await button(page, 'تیکت جدید').click()
  // Takes over once the POST below has lost its answer. With the list refused too, reading it
  // cannot tell whether the ticket was created.
  const next = { method: 'GET', path: '/v1/tickets', times: 99, refuse: { status: 500 } }
  await salon.fail({ method: 'POST', path: '/v1/tickets', hangUp: 'after', next })
  await writeTicket(page)
  await expect(page.getByText(persian('ارسال تیکت انجام نشد.')).first()).toBeVisible()
  await expect(page.getByText(persian('خطا در ارتباط با سرور'))).toBeHidden()
  await expect(field(page, 'پیام')).toHaveValue(MESSAGE)
  await button(page, 'بستن').click()
  await expect(page.getByText(persian('ارسال تیکت انجام نشد.'))).toBeHidden()
  // The second try still runs into the failures, so the message that was just closed has to come
  // back.
  await button(page, 'ارسال').click()
  await expect(page.getByText(persian('ارسال تیکت انجام نشد.')).first()).toBeVisible()

  await salon.heal()
  await field(page, 'پیام').fill('پیدا شد، ولی باز نمی‌شود.')
  await button(page, 'ارسال').click()
  await button(toasts(page), 'مشاهده').click()
  // The conversation holds the first text, not the corrected one typed above: the ticket opened is
  // the one whose answer got lost.
  await expect(page.getByRole('log')).toContainText(MESSAGE)
  await page.goto('/tickets')
  await expect(button(page, TITLE, { exact: false })).toHaveCount(1)
})

test('Enter sends a reply, which comes to rest above the bar; a failed one keeps its text', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/tickets/ticket-reminder')
  const box = field(page, 'پیام')
  await box.fill('  ')
  await expect(button(page, 'ارسال پیام')).toBeDisabled()
  await box.fill('درست شد')
  // An Enter that ends a composition in an input method must not send, and Shift+Enter only breaks
  // the line. The value checked after the failure, two lines with one break, proves both.
  await box.dispatchEvent('keydown', { key: 'Enter', isComposing: true })
  await box.press('Shift+Enter')
  await box.pressSequentially('ممنون')
  // Given without `times`, the failure is used up by the first Enter, and the second goes through
  // without healing.
  await salon.fail({ path: '/v1/tickets/:id/respond', hangUp: 'before' })
  await box.press('Enter')
  await expect(page.getByText(persian('ارسال پیام انجام نشد.')).first()).toBeVisible()
  await expect(box).toHaveValue('درست شد\nممنون')

  await expect(box).toBeFocused()
  await box.press('Enter')
  await expect(box).toHaveValue('')
  await expect(box).toBeFocused()
  await expect(page.getByText('در انتظار پاسخ')).toBeVisible()

  // As much as a keyboard leaves of the screen.
  await page.setViewportSize({ width: 390, height: 420 })
  const reply = page.getByRole('log').getByText('درست شد')
  // Measures from the bottom of the reply to the top of the box: a reply at 200 with a height of
  // 60 and a box at 300 leave 40. An element without a box gives -1, so the poll goes on instead
  // of passing.
  const readGap = async () => {
    const [above, below] = [await reply.boundingBox(), await box.boundingBox()]
    return above && below ? below.y - above.y - above.height : -1
  }
  await expect.poll(readGap).toBeGreaterThan(0)
  await expect(reply).toBeInViewport()
})
