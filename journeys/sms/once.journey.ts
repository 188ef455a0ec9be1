/*
 * Checks that each hand-in, cancellation or copy takes effect once at most, whatever the
 * connection does. The tests go offline, lose an answer after the work is done, or hold a request
 * back, then press again or withdraw. The outcome is read from the service past the browser: the
 * messages beyond the seeded ones and, where sending costs something, the credits left. Faults
 * stay in force until salon.heal(), so a test calls it before the press that should succeed.
 */
import type { Page } from '@playwright/test'
import { CONNECTION_ERROR_MESSAGE } from '../../src/shared/lib/api/api-errors'
import {
  accounts,
  button,
  expect,
  heading,
  holdBack,
  persian,
  reconnect,
  type Salon,
  sheet,
  test,
  text,
  toasts,
} from '../support/journey'
import {
  A_MESSAGE,
  body,
  DRAFT,
  DRAFT_ID,
  listMessages,
  loseAnswer,
  MESSAGES,
  MESSAGES_API,
  passSeconds,
  readCredits,
  readNewMessages,
  review,
  status,
  title,
  write,
} from './message'

/** The name of a button whose write is under way. */
const BUSY = 'در حال بارگذاری'
/**
 * The balance of a freshly reset salon, from which the tests subtract what one sending costs.
 */
const CREDITS = 240
const UNPAID_MESSAGE = '00000000-0000-4000-8000-000000000009'
const SENT_MESSAGE = '00000000-0000-4000-8000-000000000008'

/**
 * The message may show in several places at once, and a locator that matches more than one element
 * would fail without first().
 */
const expectLost = (page: Page) => expect(text(page, CONNECTION_ERROR_MESSAGE).first()).toBeVisible()

/**
 * On return the service has the message although the page reports a lost connection. The review
 * sheet is still open and the faults still apply, so the caller has to heal the salon and either
 * close the sheet or press again.
 */
async function handInInVain(page: Page, salon: Salon) {
  await page.goto(`${MESSAGES}/new`)
  await write(page, 'مشتریان ویژه')
  const confirm = await review(page)
  await loseAnswer(salon, `${MESSAGES_API}/submit`)
  await confirm.click()
  await expectLost(page)
}

test.beforeEach(async ({ signIn, salon }) => {
  await signIn(accounts.owner)
  await salon.control('/campaigns/hold-review')
})

test.describe('a message that is given up while it waits for the connection is never sent', () => {
  test('a new one, left by the question about unsaved text', async ({ page, context, salon }) => {
    await page.goto(MESSAGES)
    await button(page, 'ایجاد کمپین').click()
    await write(page, 'مشتریان ویژه')
    const confirm = await review(page)
    await context.setOffline(true)
    await confirm.click()
    await expect(text(page, 'پس از وصل شدن، خودکار انجام می‌شود')).toBeVisible()
    // Going back takes two steps: the first only closes the sheet, the second leaves the form and
    // brings up the question about unsaved text.
    await page.goBack()
    await expect(sheet(page)).toBeHidden()
    await page.goBack()
    await button(sheet(page), 'خروج').click()
    await expect(page).toHaveURL(MESSAGES)
    // A write that was still queued would go out now. Without this step the checks below would
    // pass even if it were merely waiting.
    await reconnect(page)
    await page.reload()
    await expect(button(page, 'یادآوری ترمیم', { exact: false })).toBeVisible()
    expect(await readNewMessages(salon)).toEqual([])
    expect(await readCredits(salon)).toBe(CREDITS)
  })

  test('a stored one with new text, taken back where it was handed in', async ({ page, context, salon }) => {
    await page.goto(DRAFT)
    await body(page).fill('متن من')
    const confirm = await review(page)
    await context.setOffline(true)
    await confirm.click()
    // Closing the sheet doesn't withdraw the waiting request, which is why the text stays locked.
    // Only the cancel button in the reopened sheet takes it back and unlocks the form.
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toBeHidden()
    await expect(body(page)).toBeDisabled()
    await button(page, 'مرور درخواست').click()
    await button(sheet(page), 'انصراف').click()
    await expect(body(page)).toBeEnabled()
    await reconnect(page)
    await expect(button(page, 'ذخیره پیش‌نویس')).toBeEnabled()
    // Version 1 is the number from before any write, so neither the new text nor the hand-in has
    // arrived.
    expect((await listMessages(salon))[0]).toMatchObject({ status: 'DRAFT', version: 1 })
    await expect(body(page)).toHaveValue('متن من')
  })
})

test('a request that waits for the connection can be taken back', async ({ page, context, salon }) => {
  await salon.set({ smsCredits: { credits: 2000 } })
  await page.goto(`${MESSAGES}/${UNPAID_MESSAGE}`)
  await expect(button(page, 'ادامهٔ درخواست')).toBeEnabled()
  await context.setOffline(true)
  await button(page, 'ادامهٔ درخواست').click()
  await button(page, 'انصراف').click()
  // The withdrawal has to be complete before the line returns, or the waiting request could still
  // be sent.
  await expect(button(page, 'انصراف')).toBeHidden()
  await context.setOffline(false)
  await button(page, 'به‌روزرسانی').click()
  await expect(button(page, 'ادامهٔ درخواست')).toBeEnabled()
  expect(await readCredits(salon)).toBe(2000)
})

test.describe('a message whose answer got lost, corrected and handed in again, goes out once', () => {
  const CORRECTED = 'سلام، یکشنبه منتظرتان هستیم.'
  // Healing comes after the error has shown, so the page can't learn the outcome of the first try
  // too early. For a stored draft the address matches from the start, so that test waits for the
  // notice about the earlier message instead.
  const correct = async (page: Page, salon: Salon) => {
    await expectLost(page)
    await salon.heal()
    await body(page).fill(CORRECTED)
    await title(page).fill('یکشنبه‌ها')
    await (await review(page)).click()
    await expect(page).toHaveURL(A_MESSAGE)
  }

  test('with the new text, where only the draft was saved', async ({ page, salon }) => {
    await page.goto(`${MESSAGES}/new`)
    await write(page, 'مشتریان ویژه')
    await loseAnswer(salon, MESSAGES_API)
    await button(page, 'ذخیره پیش‌نویس').click()
    await correct(page, salon)
    const messages = await readNewMessages(salon)
    expect(messages).toMatchObject([
      { title: 'یکشنبه‌ها', body: CORRECTED, status: 'PENDING_REVIEW' },
      { body: 'سلام، منتظرتان هستیم.', status: 'DRAFT' },
    ])
    // One credit goes for each valid recipient of the message handed in: with 30 of them, 210 of
    // 240 would be left. The saved draft costs nothing.
    expect(await readCredits(salon)).toBe(CREDITS - (messages[0]?.recipients.valid ?? 0))
  })

  test('with the old text, where it had been handed in, and the new one is kept as a draft', async ({
    page,
    salon,
  }) => {
    await handInInVain(page, salon)
    await button(sheet(page), 'انصراف').click()
    await correct(page, salon)
    await expect(text(page, 'پیام قبلی ثبت شده است')).toBeVisible()
    await expect(body(page)).toHaveValue(CORRECTED)
    const messages = await readNewMessages(salon)
    expect(messages).toMatchObject([
      { body: CORRECTED, status: 'DRAFT' },
      { body: 'سلام، منتظرتان هستیم.', status: 'PENDING_REVIEW' },
    ])
    // The newest message comes first, so the one that was handed in, and paid for, is the second
    // entry here.
    expect(await readCredits(salon)).toBe(CREDITS - (messages[1]?.recipients.valid ?? 0))
  })

  test('also where it was a stored draft', async ({ page, salon }) => {
    await page.goto(DRAFT)
    await body(page).fill('متن اول')
    const confirm = await review(page)
    await loseAnswer(salon, `${MESSAGES_API}/submit`)
    await confirm.click()
    await expectLost(page)
    await button(sheet(page), 'انصراف').click()
    await correct(page, salon)
    await expect(text(page, 'پیام قبلی ثبت شده است')).toBeVisible()
    await expect(body(page)).toHaveValue(CORRECTED)
    expect(await readNewMessages(salon)).toMatchObject([{ title: 'یکشنبه‌ها', body: CORRECTED, status: 'DRAFT' }])
    // The stored draft is one of the seeded messages, which readNewMessages cuts off, so it is
    // looked up by its id. That call has to come first all the same: it moves the service's time
    // on by the five seconds in which the recipients are prepared.
    const handedIn = (await listMessages(salon)).find(({ id }) => id === DRAFT_ID)
    expect(handedIn).toMatchObject({ body: 'متن اول', status: 'PENDING_REVIEW' })
    expect(await readCredits(salon)).toBe(CREDITS - (handedIn?.recipients.valid ?? 0))
  })
})

test('a message whose answer got lost goes out once, though its page lay open for long before the next press', async ({
  page,
  salon,
}) => {
  await handInInVain(page, salon)
  await salon.heal()
  // The service and the page keep separate clocks, and both move by forty minutes: 2400 seconds
  // here, '40:00' below.
  await passSeconds(salon, 2400)
  await page.clock.fastForward('40:00')
  await button(sheet(page), 'بررسی گیرندگان').click()
  await expect(page).toHaveURL(A_MESSAGE)
  expect(await readNewMessages(salon)).toMatchObject([{ status: 'PENDING_REVIEW' }])
})

test('a second message of the same title is a message of its own, also on a bad line', async ({ page, salon }) => {
  await page.goto(MESSAGES)
  await button(page, 'ایجاد کمپین').click()
  await write(page, 'مشتریان ویژه')
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(page).toHaveURL(A_MESSAGE)
  await page.goBack()
  await button(page, 'ایجاد کمپین').click()
  await write(page, 'مشتریان ویژه', 'متن دوم')
  // Unlike in loseAnswer, the line breaks before the work is done, so the second text is not
  // stored. With reads failing too, the page can't tell; after healing it must not take the first
  // message, which has the same title, for the lost one.
  await salon.fail({ method: 'POST', path: MESSAGES_API, hangUp: 'before' })
  await salon.fail({ method: 'GET', path: `${MESSAGES_API}*`, times: 99, hangUp: 'before' })
  await button(page, 'ذخیره پیش‌نویس').click()
  await expectLost(page)
  await salon.heal()
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(page).toHaveURL(A_MESSAGE)
  expect(await readNewMessages(salon)).toMatchObject([{ body: 'متن دوم' }, { body: 'سلام، منتظرتان هستیم.' }])
})

test('who leaves a message while it is cancelled or copied finds that under way when she comes back', async ({
  page,
  salon,
}) => {
  const open = () => button(page, 'تبریک تولد این ماه', { exact: false }).click()
  const leaveAndReturn = async () => {
    await page.goBack()
    await open()
  }
  await page.goto(MESSAGES)
  await open()
  // The pattern matches only addresses that end in "cancel", so the list and the message can still
  // be read while the cancellation waits.
  const cancel = await holdBack(page, /cancel$/)
  await button(page, 'لغو ارسال').click()
  await button(sheet(page), 'لغو ارسال').click()
  await page.keyboard.press('Escape')
  await expect(sheet(page)).toBeHidden()
  await leaveAndReturn()
  await expect(button(page, BUSY)).toBeDisabled()
  cancel()
  await expect(status(page, 'لغوشده')).toBeVisible()

  const copy = await holdBack(page, /duplicate$/)
  await button(page, 'ساخت نسخه جدید').click()
  await leaveAndReturn()
  await expect(button(page, BUSY)).toBeDisabled()
  copy()
  await expect(title(page)).toHaveValue('تبریک تولد این ماه')
  expect(await readNewMessages(salon)).toHaveLength(1)
})

test('a copy whose answer got lost is made once', async ({ page, salon }) => {
  await page.goto(`${MESSAGES}/${SENT_MESSAGE}`)
  await expect(button(page, 'ساخت نسخه جدید')).toBeEnabled()
  // The first press makes the copy unseen, so the length of 1 at the end shows that the second
  // press made no other.
  await loseAnswer(salon, `${MESSAGES_API}/:id/duplicate`)
  await button(page, 'ساخت نسخه جدید').click()
  await expectLost(page)
  await salon.heal()
  await button(page, 'ساخت نسخه جدید').click()
  await expect(title(page)).toHaveValue('هفته کراتین')
  expect(await readNewMessages(salon)).toHaveLength(1)
})

test('a message that waited for credit until its time was over is copied or withdrawn', async ({ page, salon }) => {
  await salon.set({ smsCredits: { credits: 0 } })
  // The journey starts at 10:00 in Tehran and the message is due at 11:00, which leaves it one
  // hour to wait for credit.
  const { id } = await salon.call<{ id: string }>(accounts.owner, 'POST', '/business/toranj/sms/campaigns/submit', {
    title: 'بهار',
    body: 'سلام',
    scheduledAt: '2026-05-10T11:00:00+03:30',
    audience: { schemaVersion: 1, preset: 'vip', presetVersion: 1 },
  })
  await passSeconds(salon, 5)
  await page.goto(`${MESSAGES}/${id}`)
  await expect(status(page, 'در انتظار اعتبار')).toBeVisible()
  await expect(button(page, 'خرید بسته پیامک')).toBeVisible()

  // Credit is there again, but two hours later it is past noon. The time that has gone by is then
  // all that is left to stop the message.
  await salon.set({ smsCredits: { credits: 240 } })
  await passSeconds(salon, 7200)
  await page.clock.fastForward('02:00:00')
  await button(page, 'به‌روزرسانی').click()
  await button(page, 'ادامهٔ درخواست').click()
  await expect(status(page, 'زمان ارسال گذشت')).toBeVisible()
  await expect(page.getByText(persian('اعتبار پیامک'))).toBeHidden()
  await button(page, 'لغو ارسال').click()
  await button(sheet(page), 'لغو ارسال').click()
  await expect(status(page, 'لغوشده')).toBeVisible()
  await button(page, 'ساخت نسخه جدید').click()
  await expect(heading(page, 'متن پیامک')).toBeVisible()
  await expect(toasts(page).filter({ hasText: 'نسخه' })).toBeVisible()
})
