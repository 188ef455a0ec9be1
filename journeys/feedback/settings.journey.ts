/*
 * Browser journeys through the page where a salon sets up its satisfaction survey, its apology
 * text and its public review addresses. Two ways of saving meet here: the survey and alert
 * switches and the apology store themselves, while a typed address waits for the save button. The
 * tests act on the page and then read the settings through the API, so a change counts once the
 * server holds it. As saves run in the background, such a change is polled for before anything
 * that depends on it is checked.
 */
import type { Page } from '@playwright/test'
import type { FeedbackSettings } from '../../src/shared/lib/api/openapi/records/feedback'
import { accounts, button, expect, field, holdBack, persian, type Salon, sheet, test, text } from '../support/journey'

const { owner, receptionist } = accounts
const PAGE = '/customers/feedback/settings'
/**
 * A pattern with the /v1 prefix and a placeholder for the business, as salon.fail is given it. The
 * paths for salon.call name the business and go without the prefix.
 */
const SETTINGS = '/v1/business/:businessId/feedback/settings'
const PART = { exact: false }
const SURVEY = 'فعال‌سازی رضایت‌سنجی'
const ALERT = 'هشدار پیامکی مدیر'
const APOLOGY = 'متن پاسخ به مشتری ناراضی'
const INVALID = 'قالب این آدرس معتبر نیست'

const toggle = (page: Page, name: string) => page.getByRole('switch', { name: persian(name) })
const primary = (page: Page) => page.getByRole('combobox', { name: persian('صفحه پیش‌فرض دعوت') })
/**
 * Reads as the owner whoever is signed in on the page, so it also works in the receptionist's
 * test.
 */
const stored = (salon: Salon) => salon.call<FeedbackSettings>(owner, 'GET', '/business/toranj/feedback/settings')

test('a typed review address outlives a switch, is guarded, corrected and stored', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/settings/feedback')
  await expect(page).toHaveURL(PAGE)
  await expect(text(page, '۳۷ کلیک')).toBeVisible()
  await field(page, 'بلد').fill('balad.example/toranj')
  await toggle(page, ALERT).click()
  await expect.poll(() => stored(salon)).toMatchObject({ managerAlertSmsEnabled: true })
  // The switch has to be usable again before the field is read. Checked earlier, the typed address
  // could still be there merely because the answer to the switch had not come in yet.
  await expect(toggle(page, ALERT)).toBeEnabled()
  await expect(field(page, 'بلد')).toHaveValue('balad.example/toranj')

  await button(page, 'بازگشت').click()
  await expect(text(page, 'تغییرات ذخیره نشده')).toBeVisible()
  // Cancelling the question keeps her on the page with the typed address, which the next line
  // tries to save.
  await button(page, 'انصراف').click()
  await button(page, 'ذخیره تغییرات').click()
  await expect(field(page, 'بلد')).toHaveAccessibleDescription(persian(INVALID))
  const block = button(page, 'ثبت نظر در صفحات عمومی', PART)
  // The first press puts the message on the block's own button, so the mistake stays visible
  // there. The second brings the field back, still with its message.
  await block.click()
  await expect(block).toContainText(INVALID)
  await block.click()
  await expect(field(page, 'بلد')).toHaveAccessibleDescription(persian(INVALID))

  // The spaces at both ends are deliberate: after saving, the field must show the address without
  // them.
  await field(page, 'بلد').fill(' https://balad.example/toranj ')
  await primary(page).click()
  await sheet(page).getByText('بلد').click()
  await button(page, 'ذخیره تغییرات').click()
  await expect(field(page, 'بلد')).toHaveValue('https://balad.example/toranj')
  // A disabled save button means nothing is left to send, so the reload cannot cut off a save.
  await expect(button(page, 'ذخیره تغییرات')).toBeDisabled()
  await page.reload()
  await expect(field(page, 'بلد')).toHaveValue('https://balad.example/toranj')
  await expect(primary(page)).toContainText('بلد')
  await expect(toggle(page, ALERT)).toBeChecked()
})

test('two may each mend a review address, and what is given up offline is not published', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/customers/feedback')
  const openSettings = () => button(page, 'تنظیمات رضایت‌سنجی').click()
  await openSettings()
  await expect(field(page, 'بلد')).toBeVisible()
  // Keeps just the three fields that are sent back. The list goes out whole in the PUT, so the
  // present addresses must travel along with the new one.
  const publicReviews = (await stored(salon)).publicReviews.map(({ platform, url, isPrimary }) => ({
    platform,
    url,
    isPrimary,
  }))
  const neshan = { platform: 'neshan', url: 'https://neshan.example/toranj', isPrimary: false }
  // Plays the second person: the stored list changes while the open page still knows the older
  // one.
  await salon.call(owner, 'PUT', '/business/toranj/feedback/settings', { publicReviews: [...publicReviews, neshan] })
  await field(page, 'بلد').fill('https://balad.example/toranj')
  await button(page, 'ذخیره تغییرات').click()
  await expect(field(page, 'نشان')).toHaveValue(neshan.url)
  const readAddresses = async () => (await stored(salon)).publicReviews.map(({ url }) => url)
  // toEqual compares the order too: the address that was there first, the colleague's, then the
  // one typed on the page.
  const addresses = [publicReviews[0]?.url, neshan.url, 'https://balad.example/toranj']
  expect(await readAddresses()).toEqual(addresses)

  await context.setOffline(true)
  await field(page, 'بلد').fill('https://balad.example/wrong')
  await button(page, 'ذخیره تغییرات').click()
  await expect(text(page, 'پس از وصل شدن، خودکار انجام می‌شود')).toBeVisible()
  await page.goBack()
  // Leaving without saving must also withdraw the save that waits for the connection, not just
  // empty the field.
  await button(page, 'خروج بدون ذخیره').click()
  await openSettings()
  await expect(field(page, 'بلد')).toHaveValue('https://balad.example/toranj')
  await context.setOffline(false)
  // Sent after whatever would still wait.
  await toggle(page, ALERT).click()
  await expect.poll(() => stored(salon)).toMatchObject({ managerAlertSmsEnabled: true })
  // One plain read is enough here. The switch was sent last, so once it is stored, a waiting wrong
  // address would have been stored before it.
  expect(await readAddresses()).toEqual(addresses)
})

test('an apology that is too long keeps neither the survey on nor the addresses unsaved', async ({
  page,
  salon,
  signIn,
}) => {
  // Read before anything is touched, to compare with after the reload.
  const { apologyMessage } = await stored(salon)
  await signIn(owner)
  await page.goto(PAGE)
  // One character over the limit of 1000, the smallest length that is refused.
  await field(page, APOLOGY).fill('آ'.repeat(1001))
  await expect(text(page, 'متن نمی‌تواند بیشتر از ۱۰۰۰ کاراکتر باشد')).toBeVisible()
  await toggle(page, SURVEY).click()
  await toggle(page, 'دعوت به ثبت نظر').click()
  await button(page, 'ذخیره تغییرات').click()
  await expect.poll(() => stored(salon)).toMatchObject({ isEnabled: false, publicReviewEnabled: false })
  await expect(toggle(page, SURVEY)).toBeEnabled()
  // The refused text stays in the field for her to shorten, while the rest has been saved around
  // it.
  await expect(field(page, APOLOGY)).toHaveValue('آ'.repeat(1001))

  await page.reload()
  await expect(toggle(page, SURVEY)).not.toBeChecked()
  await expect(field(page, APOLOGY)).toHaveValue(apologyMessage)
})

test('typing is saved when it pauses, under the hand that goes on with the next word', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto(PAGE)
  const apology = field(page, APOLOGY)
  await apology.fill('')
  // The trailing space matters. The server stores the word without it, but the field must keep it:
  // were the stored text written back, the next word would be glued to this one.
  await apology.pressSequentially('متأسفیم ')
  await expect.poll(() => stored(salon)).toMatchObject({ apologyMessage: 'متأسفیم' })
  await apology.pressSequentially('و جبران')
  await expect(apology).toHaveValue('متأسفیم و جبران')
  // The press that leaves the text saves it, and counts all the same.
  await toggle(page, ALERT).click({ delay: 200 })
  // The mouse button is held for 200 ms, so the save that starts on leaving the text runs between
  // press and release. Both changes must arrive: neither the text nor the switch may be lost to
  // the other.
  await expect
    .poll(() => stored(salon))
    .toMatchObject({ apologyMessage: 'متأسفیم و جبران', managerAlertSmsEnabled: true })
})

test('an apology typed just before leaving still goes out, and its failure is told', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto(PAGE)
  // Fills and leaves at once, so the pause that normally saves the typing never comes and leaving
  // itself has to send the text.
  const typeAndLeave = async (apology: string) => {
    await field(page, APOLOGY).fill(apology)
    // Sooner than a press, which waits for the button to stand still.
    await button(page, 'بازگشت').dispatchEvent('click')
    await expect(page).toHaveURL('/customers/feedback')
  }
  await typeAndLeave('متأسفیم')
  await expect.poll(() => stored(salon)).toMatchObject({ apologyMessage: 'متأسفیم' })

  await button(page, 'تنظیمات رضایت‌سنجی').click()
  await expect(field(page, APOLOGY)).toHaveValue('متأسفیم')
  // Set after the first text is stored and shown again, so the refusal hits the second one.
  await salon.fail({ method: 'PUT', path: SETTINGS, refuse: { status: 409, message: 'اکنون ممکن نیست.' } })
  await typeAndLeave('ببخشید')
  // The message has to appear on the page she went to, and once, not once for each attempt.
  await expect(text(page, 'اکنون ممکن نیست.')).toHaveCount(1)
})

test('what waits for the connection shows again, and reaches its own salon after a change of salon', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 })
  await signIn(owner)
  await page.goto('/customers/feedback')
  await button(page, 'تنظیمات رضایت‌سنجی').click()
  // The settings must have loaded before the line is cut, or there would be no state to switch.
  await expect(toggle(page, SURVEY)).toBeChecked()

  // The pattern names toranj, so requests for the other business pass freely while these are held
  // until release is called.
  const release = await holdBack(page, /toranj\/feedback\/settings/)
  await context.setOffline(true)
  await toggle(page, SURVEY).click()
  await button(page, 'بازگشت').click()
  await button(page, 'تنظیمات رضایت‌سنجی').click()
  // Nothing has reached the server yet, so the reopened page can show this only from the change
  // that waits.
  await expect(toggle(page, SURVEY)).not.toBeChecked()
  await field(page, APOLOGY).fill('متأسفیم')
  await context.setOffline(false)

  await page.getByRole('link', { name: persian('تغییر کسب‌وکار') }).click()
  await button(page, 'ناخن‌سرای یاس', PART).click()
  await expect(page).toHaveURL('/dashboard')
  // Let go only after the other business is open. The two waiting changes must still go to the
  // business they were made in.
  release()
  await expect.poll(() => stored(salon)).toMatchObject({ isEnabled: false, apologyMessage: 'متأسفیم' })
  expect(await salon.call(owner, 'GET', '/business/yas/feedback/settings')).toMatchObject({ apologyMessage: '' })
})

test('a member who may only manage feedback turns the survey on, once she has agreed to its cost', async ({
  page,
  salon,
  signIn,
}) => {
  // The delay of 45 is a marker: it stays through the question about the cost and becomes 30 once
  // she agrees, which shows exactly when the switch takes effect.
  await salon.call(owner, 'PUT', '/business/toranj/feedback/settings', { isEnabled: false, smsDelayMinutes: 45 })
  await salon.allow(receptionist, ['customer.read', 'feedback.manage'])
  await signIn(receptionist)
  await page.goto('/customers')
  await button(page, 'تنظیمات رضایت‌سنجی', PART).click()
  await toggle(page, SURVEY).click()
  await expect(text(page, 'هر ارسال ۱ اعتبار پیامک کم می‌کند')).toBeVisible()
  // Turning the switch asks first; until she agrees, the server must still hold the old state.
  expect(await stored(salon)).toMatchObject({ isEnabled: false, smsDelayMinutes: 45 })
  await button(page, 'فعال‌سازی').click()
  await expect(toggle(page, SURVEY)).toBeChecked()
  await expect.poll(() => stored(salon)).toMatchObject({ isEnabled: true, smsDelayMinutes: 30 })

  await button(page, 'بازگشت').click()
  // She came from the customer list, so back leads there and not to the feedback page, as it does
  // in the tests above.
  await expect(page).toHaveURL('/customers')
})
