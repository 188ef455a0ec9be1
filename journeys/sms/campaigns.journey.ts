/*
 * Follows group messages from the draft through review, credit and sending, and the ways in which
 * each can go wrong. The owner is signed in before each test and works in the browser, while
 * `salon` plays the other side: it holds reviews back, gives verdicts, refuses requests or saves
 * as a colleague. Most steps of writing and submitting come from the helpers in `./message`. A
 * test prepares its failure or verdict before the press that should meet it, and reads the stored
 * messages or credits where the page alone would not prove the result.
 */
import type { Page } from '@playwright/test'
import { toPersianDigits } from '../../src/shared/digits'
import { accounts, button, expect, heading, persian, type Salon, sheet, test, toasts } from '../support/journey'
import {
  A_MESSAGE,
  body,
  chooseAudience,
  DRAFT,
  DRAFT_ID,
  listMessages,
  MESSAGES,
  MESSAGES_API,
  passSeconds,
  readCredits,
  status,
  submit,
  title,
  write,
} from './message'

const { owner, receptionist } = accounts
/**
 * Long enough to push parts of the form off the screen, so that the checks for being in the
 * viewport mean something.
 */
const LONG_TEXT = 'سلام {{نام مشتری}}، این هفته منتظرتان هستیم. '.repeat(14)

/**
 * Looks only inside the main part, so the same words in a menu or a sheet outside it do not count.
 */
const text = (page: Page, words: string) => page.getByRole('main').getByText(persian(words))
const row = (page: Page, name: string) => button(page.getByRole('main'), name, { exact: false })

/**
 * Waits until the menu has gone, because a later `sheet(page)` could otherwise still find it
 * instead of the sheet that is meant.
 */
async function openFromMenu(page: Page, name: string) {
  await button(page, 'بیشتر').click()
  await sheet(page).getByRole('link', { name, exact: true }).click()
  await expect(sheet(page)).toBeHidden()
}

test.beforeEach(({ signIn }) => signIn(owner))

test('an owner writes to her VIPs by name, support approves, and the credit goes down', async ({ page, salon }) => {
  await page.goto('/customers')
  await row(page, 'پیامک انبوه').click()
  await button(page, 'ایجاد کمپین').click()
  await write(page, 'مشتریان ویژه', 'سلام عزیز')
  // Puts the caret after the four letters of the greeting and the space, just before the last
  // word. The variable has to land there rather than at the end.
  await body(page).evaluate((input: HTMLTextAreaElement) => input.setSelectionRange(5, 5))
  await button(page, 'درج متغیر').click()
  await button(sheet(page), 'نام مشتری', { exact: false }).click()
  await expect(sheet(page)).toBeHidden()
  await expect(body(page)).toBeFocused()
  // The typed word brings no space in front, yet the expected text has one after the braces:
  // inserting a variable adds it and leaves the caret behind it.
  await page.keyboard.insertText('جان ')
  await expect(body(page)).toHaveValue('سلام {{نام مشتری}} جان عزیز')
  await expect(text(page, 'سلام نگار جان عزیز')).toBeVisible()

  await submit(page, salon)
  await expect(status(page, 'در حال بررسی')).toBeVisible()
  await expect(heading(page.getByRole('main'), 'پیشنهاد <b>بهار</b>')).toBeVisible()
  const [campaign] = await listMessages(salon)
  // The box shows the variable under its Persian name, but what is stored carries `{{name}}`.
  // Storing the label would be a fault that the page could not show.
  expect(campaign?.body).toBe('سلام {{name}} جان عزیز')

  // No review is held here, so once these seconds have passed the approval is waiting among the
  // notifications.
  await passSeconds(salon, 40)
  await openFromMenu(page, 'داشبورد')
  await button(page, 'اطلاع‌رسانی').click()
  await button(sheet(page), 'پیام گروهی تأیید شد', { exact: false }).click()
  await expect(status(page, 'ارسال شد')).toBeVisible()
  // One credit goes for each valid recipient of this short text: with 5 of them, 235 would be left
  // of 240.
  const left = toPersianDigits(240 - (campaign?.recipients.valid ?? 0))
  await openFromMenu(page, 'داشبورد')
  await text(page, `${left} پیامک`).click()
  await expect(text(page, `${left} اعتبار`)).toBeVisible()
})

test('a message to everybody waits for credit, and goes on once a package is bought', async ({ page, salon }) => {
  // Keeps the message in review after it is handed in, so the last status can be seen before a
  // verdict replaces it.
  await salon.control('/campaigns/hold-review')
  await page.goto(`${MESSAGES}/new`)
  await write(page, 'همه مشتریان')
  await submit(page, salon)
  await expect(status(page, 'در انتظار اعتبار')).toBeVisible()
  await button(page, 'خرید بسته پیامک').click()
  await expect(button(page, 'بازگشت به پیام گروهی')).toBeVisible()
  await button(page, 'خرید بسته برنزی').click()
  await button(page, 'تأیید و ادامه').click()
  await expect(heading(page, 'بسته پیامک به اعتبار شما اضافه شد')).toBeVisible()

  // Without a reload, so that the campaign is still remembered as lacking credit.
  await page.getByRole('main').getByRole('link', { name: 'بازگشت' }).click()
  // The 240 credits from the start and the 500 of the package.
  await expect(text(page, '۷۴۰ اعتبار')).toBeVisible()
  await button(page, 'بازگشت به پیام گروهی').click()
  // Buying does not send by itself. The page has to notice that the credit now suffices and leave
  // the next step to the owner.
  await expect(text(page, 'اعتبار پیامک کافی است، اما پیام هنوز ارسال نشده.')).toBeVisible()
  await expect(status(page, 'در انتظار اعتبار')).toBeHidden()
  await button(page, 'ادامهٔ درخواست').click()
  await expect(status(page, 'در حال بررسی')).toBeVisible()
})

test('a text that was sent back is changed, handed in again and withdrawn', async ({ page, salon }) => {
  await salon.control('/campaigns/hold-review')
  await page.goto(DRAFT)
  await submit(page, salon)
  await expect(status(page, 'در حال بررسی')).toBeVisible()
  await salon.control('/campaigns/verdict', { reason: 'نام سالن را بنویسید.' })
  await button(page, 'به‌روزرسانی').click()
  await expect(text(page, 'نام سالن را بنویسید.')).toBeVisible()

  // Empty braces name no variable. The text has to be stopped here, before any recipients are
  // checked.
  await body(page).fill('سلام {{}}')
  await button(page, 'مرور درخواست').click()
  await expect(page.getByRole('alert')).toHaveText(/متغیری در متن شناخته نشد/)
  await body(page).fill('سلام از سالن ترنج')
  // The button has another name the second time, so it is passed to the helper.
  await submit(page, salon, 'بررسی دوبارهٔ گیرندگان')
  await expect(status(page, 'در حال بررسی')).toBeVisible()
  // Credits are already taken while the message is in review, not just when it is sent.
  // Withdrawing it has to give back all of them, hence exactly 240 below.
  expect(await readCredits(salon)).toBeLessThan(240)
  await button(page, 'لغو درخواست بررسی').click()
  await button(sheet(page), 'لغو ارسال').click()
  await expect(status(page, 'لغوشده')).toBeVisible()
  expect(await readCredits(salon)).toBe(240)

  await button(page, 'ساخت نسخه جدید').click()
  await expect(body(page)).toHaveValue('سلام از سالن ترنج')
  // The copy has an address of its own; the withdrawn message is not reopened.
  await expect(page).not.toHaveURL(DRAFT)
})

test('a campaign whose answer got lost exists once, and its page opens', async ({ page, salon }) => {
  await page.goto(`${MESSAGES}/new`)
  await write(page, 'عروس‌های امسال')
  // The message is saved but the page never hears of it. Whatever the page does next must lead to
  // the saved one rather than create a second.
  await salon.fail({ method: 'POST', path: MESSAGES_API, hangUp: 'after' })
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(page).toHaveURL(A_MESSAGE)
  await expect(page.getByRole('combobox', { name: 'گیرندگان' })).toHaveText(persian('فهرست ذخیره‌شده'))
  // The list test below counts 12 rows without a new message, so 13 means that one was added.
  expect(await listMessages(salon)).toHaveLength(13)
})

test("a save never overwrites a colleague's, even when hers was read meanwhile", async ({ page, salon, context }) => {
  // `version` names the state that the save builds on. The first save passes 1 and the next passes
  // 2, so an accepted save moves it on by one.
  const saveAsColleague = (version: number, words: string) =>
    salon.call(receptionist, 'PATCH', `/business/toranj/sms/campaigns/${DRAFT_ID}`, {
      version,
      title: words,
      body: words,
      scheduledAt: null,
    })
  const reconnect = async () => {
    // Eleven minutes make what was read old, and losing and regaining the connection then gives
    // the page cause to read again.
    await page.clock.fastForward('11:00')
    await context.setOffline(true)
    await context.setOffline(false)
  }
  await page.goto(DRAFT)
  await expect(title(page)).toHaveValue('یادآوری ترمیم')
  await saveAsColleague(1, 'متن نخست')
  await reconnect()
  // Nothing had been typed, so the form may take over the newer text.
  await expect(body(page)).toHaveValue('متن نخست')

  await body(page).fill('متن من')
  await saveAsColleague(2, 'متن دوم')
  await reconnect()
  // The heading proves that the colleague's second save has been read, while the box keeps what
  // was typed over the first.
  await expect(heading(page, 'متن دوم')).toBeVisible()
  await expect(body(page)).toHaveValue('متن من')
  // The save has to go out with the version that the typing began from. With the one read since,
  // it would be accepted and wipe out the colleague's text; so it is refused, and hers appears in
  // the box.
  await button(page, 'ذخیره پیش‌نویس').click()
  await expect(body(page)).toHaveValue('متن دوم')
  await expect(toasts(page)).toHaveText(/تغییر کرده است/)
})

test.describe('when the service refuses a request for review', () => {
  // Brings a new or saved text as far as the refusal and leaves the page there, since each code
  // has its own consequence. The toast is counted to be sure that the refusal is told once.
  async function submitRefused(page: Page, salon: Salon, code: string) {
    // Moves the view down to the switch first, so a notice found in the viewport afterwards was
    // brought there by the page.
    await page.getByRole('switch').scrollIntoViewIfNeeded()
    await salon.fail({
      method: 'POST',
      path: `${MESSAGES_API}/submit`,
      refuse: { status: 422, code, message: 'پذیرفته نشد.' },
    })
    await button(page, 'مرور درخواست').click()
    await button(sheet(page), 'بررسی گیرندگان').click()
    await expect(toasts(page).filter({ hasText: 'پذیرفته نشد' })).toHaveCount(1)
  }

  test('a suspended account keeps its text and can send nothing', async ({ page, salon }) => {
    await page.goto(`${MESSAGES}/new`)
    await write(page, 'مشتریان ویژه', LONG_TEXT)
    await submitRefused(page, salon, 'SMS_SENDING_SUSPENDED')
    await expect(sheet(page)).toBeHidden()
    await expect(text(page, 'ارسال پیامک برای این حساب متوقف شده است')).toBeInViewport()
    await expect(body(page)).toHaveValue(LONG_TEXT)
    // No control may offer a way on: neither editing nor saving nor another request.
    for (const control of [body(page), button(page, 'مرور درخواست'), button(page, 'ذخیره پیش‌نویس')]) {
      await expect(control).toBeDisabled()
    }
  })

  test('a group that nobody can be reached in has to be changed', async ({ page, salon }) => {
    await page.goto(`${MESSAGES}/new`)
    await write(page, 'مشتریان ویژه', LONG_TEXT)
    await submitRefused(page, salon, 'SMS_CAMPAIGN_EMPTY_RECIPIENTS')
    await expect(sheet(page)).toBeHidden()
    await expect(text(page, 'هیچ‌کس در این گروه نمی‌تواند')).toBeInViewport()
    await expect(button(page, 'مرور درخواست')).toBeDisabled()
    await chooseAudience(page, 'همه مشتریان')
    await expect(button(page, 'مرور درخواست')).toBeEnabled()
    // The refusal belongs to the group, not to the text. Another group frees the button, and
    // choosing the refused one again blocks it without a new request for review.
    await chooseAudience(page, 'مشتریان ویژه')
    await expect(button(page, 'مرور درخواست')).toBeDisabled()
    await expect(sheet(page)).toBeHidden()
  })

  test('missing credit leads to the packages and back to the saved text', async ({ page, salon }) => {
    await page.goto(DRAFT)
    await body(page).fill('متن من')
    await submitRefused(page, salon, 'SMS_INSUFFICIENT_CREDITS')
    await button(sheet(page), 'خرید بسته پیامک').click()
    await button(page, 'بازگشت به پیام گروهی').click()
    await expect(body(page)).toHaveValue('متن من')
    // Unlike the two refusals above, missing credit can be mended elsewhere, so the button must
    // not stay blocked.
    await expect(button(page, 'مرور درخواست')).toBeEnabled()
  })
})

test('a missing send time is pointed out, also under a long text', async ({ page }) => {
  await page.goto(`${MESSAGES}/new`)
  await write(page, 'مشتریان ویژه', LONG_TEXT)
  // Asks for a later sending without choosing a time, which is the gap that the review has to
  // point out.
  await page.getByRole('switch').click()
  // From the top, the notice is in view only if the page scrolls to it.
  await page.evaluate(() => scrollTo(0, 0))
  await button(page, 'مرور درخواست').click()
  await expect(text(page, 'زمان ارسال را انتخاب کنید')).toBeInViewport()
})

test('too many requests are told as that alone, and the text stays', async ({ page, salon }) => {
  await page.goto(DRAFT)
  await body(page).fill('متن من')
  // So many refusals outlast any automatic retry, and the longer timeout below leaves room for
  // those.
  await salon.fail({ method: 'PATCH', path: `${MESSAGES_API}/:id`, times: 99, refuse: { status: 429 } })
  await button(page, 'ذخیره پیش‌نویس').click()
  // A list of one pattern also demands exactly one toast, so no second message about a failed save
  // may stand beside it.
  await expect(toasts(page)).toHaveText([/بیش از حد مجاز/], { timeout: 30_000 })
  await expect(body(page)).toHaveValue('متن من')
})

test('the list keeps its rows when more cannot be read, and a missing campaign leads back to it', async ({
  page,
  salon,
}) => {
  await page.goto(`${MESSAGES}/gone`)
  await expect(page).toHaveURL(MESSAGES)
  await expect(row(page, 'یادآوری ترمیم')).toBeVisible()
  // Only the reading of further rows fails here; those already shown have to stay, with a button
  // to try again.
  await salon.fail({ path: MESSAGES_API, times: 2, refuse: { status: 500 } })
  await button(page, 'نمایش بیشتر').click()
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(row(page, 'یادآوری ترمیم')).toBeVisible()

  await button(page, 'فیلترهای پیام گروهی').click()
  await sheet(page).getByText('در حال ارسال').click()
  await button(sheet(page), 'اعمال').click()
  // A filter asks for something else, so the old rows must not linger under it as they did above.
  await expect(row(page, 'یادآوری ترمیم')).toBeHidden()
  await button(page, 'تلاش مجدد').click()
  await button(page, 'نمایش همه').click()
  await expect(row(page, 'مشتری')).toHaveCount(12)

  // Who comes back from the last row finds it where it was.
  await row(page, 'ساعت کاری تازه').click()
  await expect(status(page, 'ارسال شد')).toBeVisible()
  await page.goBack()
  // The rows that needed another read are there again without pressing for more; otherwise the
  // last row would be out of reach.
  await expect(row(page, 'مشتری')).toHaveCount(12)
})

test('who may only look gets no editor and no button', async ({ page, context, salon }) => {
  await salon.allow(owner, ['sms.view'])
  await page.goto(MESSAGES)
  await expect(row(page, 'قرعه‌کشی ماه')).toBeVisible()
  await expect(button(page, 'ایجاد کمپین')).toBeHidden()
  await row(page, 'قرعه‌کشی ماه').click()
  await expect(status(page, 'نیاز به اصلاح')).toBeVisible()
  // The list has one entry, so refreshing has to be the only button in the main part.
  await expect(page.getByRole('main').getByRole('button')).toHaveText([persian('به‌روزرسانی')])

  // The time to the next refresh counts from a read, and offline there is none.
  await context.setOffline(true)
  await button(page, 'به‌روزرسانی').click()
  // The press waits for the connection: the button stays, but cannot be pressed twice. The read
  // that follows once online makes it go away.
  await expect(button(page, 'به‌روزرسانی')).toBeDisabled()
  await context.setOffline(false)
  await expect(button(page, 'به‌روزرسانی')).toBeHidden()
})

test('a salon without customers is asked to add some first', async ({ page, salon, signIn, context }) => {
  const { id } = await salon.call<{ id: string }>(owner, 'POST', '/business', { name: 'سالن نو' })
  // The first tab was signed in before this salon existed, so the new salon is entered from a
  // fresh one and the old tab is closed.
  const tab = await context.newPage()
  await page.close()
  await signIn(owner, { businessId: id, page: tab })
  await tab.goto(MESSAGES)
  await expect(button(tab, 'ایجاد پیام گروهی')).toBeDisabled()
  // The button on the list is disabled, but the address can still be opened directly and needs its
  // own answer.
  await tab.goto(`${MESSAGES}/new`)
  await expect(text(tab, 'هنوز مشتری ثبت نکرده‌اید')).toBeVisible()
  await expect(body(tab)).toBeHidden()
})

test.describe('on a device in New York', () => {
  test.use({ timezoneId: 'America/New_York' })

  test("the send time is Tehran's, and unsaved text is not left without a question", async ({ page, salon }) => {
    await salon.control('/campaigns/hold-review')
    await page.goto(MESSAGES)
    await button(page, 'ایجاد کمپین').click()
    await write(page, 'مشتریان ویژه')
    // Steps back from within the page, because `page.goBack` would wait for a navigation and here
    // a question comes up in its place.
    await page.evaluate(() => history.back())
    await expect(heading(sheet(page), 'تغییرها ذخیره نشده. خارج می‌شوید؟')).toBeVisible()
    await button(sheet(page), 'انصراف').click()

    await page.getByRole('switch').click()
    await page.getByRole('combobox', { name: 'زمان ارسال' }).click()
    await button(sheet(page), '۲۱').click()
    await button(sheet(page), 'انتخاب زمان').click()
    const hours = sheet(page).getByRole('listbox', { name: 'ساعت' })
    // Only the hours from 08 to 20 are offered, whatever the time on the device.
    await expect(hours.getByRole('option')).toHaveText('۰۸ ۰۹ ۱۰ ۱۱ ۱۲ ۱۳ ۱۴ ۱۵ ۱۶ ۱۷ ۱۸ ۱۹ ۲۰'.split(' '))
    // Two presses lead from 08 over 09 to 10; the numbers only count the presses.
    for (const _ of [9, 10]) await hours.press('ArrowDown')
    await sheet(page).getByRole('listbox', { name: 'دقیقه' }).getByRole('option', { name: '۳۰' }).dispatchEvent('click')
    await button(sheet(page), 'تایید').click()

    // Listens before submitting, since the request could otherwise be gone before anyone waits for
    // it.
    const sent = page.waitForRequest(/campaigns\/submit/)
    await submit(page, salon)
    // The chosen 10:30 keeps Tehran's offset. The same moment is 03:00 in New York, so a time
    // taken from the device would show up here.
    expect((await sent).postDataJSON().scheduledAt).toBe('2026-05-11T10:30:00+03:30')
    await expect(text(page, '۲۱ اردیبهشت ۱۴۰۵، ۱۰:۳۰')).toBeVisible()
  })
})
