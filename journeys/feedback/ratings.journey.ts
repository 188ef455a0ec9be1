/*
 * Goes through customer feedback as the salon's members meet it: following complaints up, reading
 * one member's reviews, switching surveys off, and seeing it all with fewer rights. Complaints
 * come from the salon's prepared data, while the survey test books its own visits and moves the
 * service's clock. Lists are narrowed by a tab or a tile, a row is found by the words in it, and
 * its details open in a sheet with a fixed title. Refusals, lost answers and delays are set up
 * just ahead of the step that is to meet them.
 */
import type { Page } from '@playwright/test'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { FeedbackPerformanceRow } from '../../src/shared/lib/api/openapi/records/feedback'
import { bookVisit } from '../support/book-visit'
import {
  accounts,
  button,
  expect,
  field,
  holdBack,
  persian,
  SALON,
  type Salon,
  sheet,
  test,
  text,
} from '../support/journey'

const { owner, receptionist } = accounts
const FEEDBACK = '/v1/business/:businessId/feedback'
const PART = { exact: false }
/**
 * The message is looked for on the page, either to show up once or to be gone after a later
 * success.
 */
const REFUSED = { status: 422, message: 'اکنون ممکن نیست.' }

const tab = (page: Page, name: string) => page.getByRole('tab', { name: persian(name) })
/**
 * Bound to the end of the name only, so a figure in front of the label may change without the tile
 * being lost.
 */
const tile = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`${name}$`) })
const rows = (page: Page, words: string) => button(page.getByRole('main').getByRole('listitem'), words, PART)
/**
 * Found by its title, because it can lie over another sheet that is open too.
 */
const detail = (page: Page) => sheet(page, 'جزئیات بازخورد')
const consent = (page: Page) => page.getByRole('switch', { name: 'دریافت پیامک نظرسنجی' })

type Complaint = { id: string; customerId: string; customerName: string }

/**
 * Takes the first two open complaints in the order the service lists them. With fewer than two it
 * stops with a clear message, so that a change in the prepared data is not mistaken for a fault of
 * the page.
 */
async function findComplaints(salon: Salon) {
  const [first, second] = await salon.call<Complaint[]>(owner, 'GET', `${SALON}/feedback?status=unresolved`)
  if (!first || !second) throw new Error('The salon has too few complaints.')
  return { first, second }
}

test('a manager follows a complaint up, although an answer gets lost', async ({ page, salon, signIn }) => {
  const { first } = await findComplaints(salon)
  await signIn(owner)
  await page.goto('/customers')
  await button(page, 'بازخورد مشتریان', PART).click()
  await expect(tile(page, 'شکایات باز')).toContainText('۴')
  await tile(page, 'شکایات باز').click()
  await expect(rows(page, 'نیاز به پیگیری')).toHaveCount(4)
  await rows(page, first.customerName).first().click()
  await button(page, 'تأیید مشاهده').click()
  await expect(button(page, 'تأیید مشاهده')).toBeHidden()

  // Serves three checks. The tags must show as plain text, the 3018 characters must be cut at
  // 2000, and the long run without a space must not make the page wider than the window.
  const note = `<b>تماس گرفتیم</b>${'ه'.repeat(3000)}`
  await field(page, 'یادداشت پیگیری').fill(note)
  await salon.fail({ path: `${FEEDBACK}/:id/resolve`, refuse: REFUSED })
  await button(page, 'ثبت پیگیری').click()
  // The refusal is told once, and the note stays in the field for the next try.
  await expect(text(page, REFUSED.message)).toHaveCount(1)
  await expect(field(page, 'یادداشت پیگیری')).toHaveValue(note.slice(0, 2000))

  // This time the service closes the complaint and only the answer is lost, so the page comes to
  // find it closed already. The note shown is then the one just sent.
  await salon.fail({ path: `${FEEDBACK}/:id/resolve`, hangUp: 'after' })
  await button(page, 'ثبت پیگیری').click()
  await expect(text(page, 'این شکایت پیش از این پیگیری شده است.')).toBeVisible()
  await expect(field(page, 'یادداشت پیگیری')).toBeHidden()
  await expect(detail(page).getByText('<b>تماس گرفتیم</b>')).toBeVisible()
  await page.keyboard.press('Escape')
  // One of four complaints is closed, and both the list and the tile must come down to 3.
  await expect(rows(page, 'نیاز به پیگیری')).toHaveCount(3)
  await expect(tile(page, 'شکایات باز')).toContainText('۳')

  await page.goto(`/customers/${first.customerId}`)
  await expect(rows(page, 'امتیاز').first()).toBeVisible()
  await expect(text(page, 'نیاز به پیگیری')).toBeHidden()
  await button(page, 'پاک کردن متن نظرها').click()
  await button(sheet(page), 'پاک کردن متن نظرها').click()
  await expect(text(page, 'متن نظرها پاک شد')).toBeVisible()
  await rows(page, 'امتیاز').first().click()
  const stored = detail(page).getByText('<b>تماس گرفتیم</b>')
  // Erasing the customer's words leaves the salon's own note in place.
  await expect(stored).toBeVisible()
  // Runs in the browser, where the width of the content can be compared with that of the window.
  expect(await stored.evaluate((line) => line.scrollWidth <= window.innerWidth)).toBe(true)
  await expect(text(page, 'نظر مشتری')).toBeHidden()
  await expect(button(page, 'ثبت پیگیری')).toBeHidden()
})

test('a complaint that a colleague has closed takes no second note, and none is dropped without a word', async ({
  page,
  salon,
  signIn,
}) => {
  const { first, second } = await findComplaints(salon)
  // Goes straight to the service, so the open page hears nothing of it.
  const closeAsColleague = ({ id }: Complaint, resolutionNote: string) =>
    salon.call(owner, 'PATCH', `${SALON}/feedback/${id}/resolve`, { resolutionNote })
  const note = field(page, 'یادداشت پیگیری')
  await signIn(owner)
  await page.goto('/customers/feedback')
  await tab(page, 'شکایات باز').click()
  // Opened and closed once before the colleague acts, so the page may have kept the complaint as
  // open. The second opening must show it closed.
  await rows(page, first.customerName).first().click()
  await expect(note).toBeVisible()
  await page.keyboard.press('Escape')
  await closeAsColleague(first, 'با او صحبت شد.')
  await rows(page, first.customerName).first().click()
  await expect(text(page, 'با او صحبت شد.')).toBeVisible()
  await expect(button(page, 'ثبت پیگیری')).toBeHidden()
  await page.keyboard.press('Escape')

  await rows(page, second.customerName).first().click()
  await note.fill('فردا تماس می‌گیرم.')
  // The colleague comes between the writing and the saving of the note.
  await closeAsColleague(second, 'هزینه برگشت.')
  await button(page, 'ثبت پیگیری').click()
  await expect(text(page, 'این شکایت پیش از این پیگیری شده است.')).toBeVisible()
  await expect(text(page, 'هزینه برگشت.')).toBeVisible()
  // The colleague's note stands, but the one just typed is not thrown away; it stays where it can
  // be read or copied.
  await expect(note).toHaveValue('فردا تماس می‌گیرم.')
})

test('on a slow line nothing of one complaint or tab shows under another', async ({ page, salon, signIn }) => {
  const { first, second } = await findComplaints(salon)
  await signIn(owner)
  await page.goto('/customers/feedback')
  await expect(rows(page, 'امتیاز')).toHaveCount(10)
  const releaseTab = await holdBack(page, /status=unresolved/)
  await tab(page, 'شکایات باز').click()
  // While the answer is held back, the ten rows of the former tab must not pass for complaints.
  await expect(rows(page, 'امتیاز')).toHaveCount(0)
  releaseTab()

  await rows(page, first.customerName).first().click()
  await field(page, 'یادداشت پیگیری').fill('برای اولی')
  await page.keyboard.press('Escape')
  // A note that was begun is not dropped silently; closing its sheet asks first.
  await button(page, 'خروج بدون ذخیره').click()
  const release = await holdBack(page, new RegExp(second.id))
  await rows(page, second.customerName).first().click()
  // toHaveText compares the whole text, so while the answer is held back the sheet may hold its
  // title and nothing of the first complaint.
  await expect(detail(page)).toHaveText('جزئیات بازخورد')
  release()
  await expect(detail(page)).toContainText(second.customerName)
  // The words written for the first complaint must not turn up in the second.
  await expect(field(page, 'یادداشت پیگیری')).toHaveValue('')
})

test("a member's reviews are hers alone, and the phone's back closes only the upper sheet", async ({
  page,
  salon,
  signIn,
}) => {
  const [one, other] = await salon.call<FeedbackPerformanceRow[]>(owner, 'GET', `${SALON}/feedback/performance`)
  await signIn(owner)
  await page.goto('/customers/feedback')
  await button(page, 'عملکرد پرسنل و شعب').click()
  const reviewsOf = (member = one) => sheet(page, `نظرهای ${member?.staffName}`)
  // The member's name may stand in other rows as well; the word for the average picks the row of
  // her performance.
  await rows(page, `${one?.staffName}`).filter({ hasText: 'میانگین' }).click()
  await button(reviewsOf(one), 'مشاهده بیشتر').click()
  await expect(reviewsOf(one).getByRole('listitem')).toHaveCount(20)
  // The last row belongs to the part loaded by the press above, so the list beneath has to keep
  // its twenty rows while the details are open.
  await button(reviewsOf(one), 'امتیاز', PART).last().click()
  await expect(detail(page)).toContainText('تعداد مراجعات')
  await page.goBack()
  await expect(detail(page)).toBeHidden()
  await expect(reviewsOf(one).getByRole('listitem')).toHaveCount(20)
  await page.goBack()
  await expect(reviewsOf(one)).toBeHidden()

  const release = await holdBack(page, /feedback\/personnel\//)
  await rows(page, `${other?.staffName}`).click()
  await expect(reviewsOf(other)).toHaveText(`نظرهای ${other?.staffName}`)
  release()
  // Her list starts with ten rows and does not take over the length of the other member's.
  await expect(reviewsOf(other).getByRole('listitem')).toHaveCount(10)
  await expect(button(reviewsOf(other), 'مشاهده بیشتر')).toBeEnabled()

  // A list that was grown comes back as long as it was left.
  await page.goBack()
  await expect(reviewsOf(other)).toBeHidden()
  await rows(page, `${one?.staffName}`).filter({ hasText: 'میانگین' }).click()
  await expect(reviewsOf(one).getByRole('listitem')).toHaveCount(20)
})

test('what cannot be read is no zero and takes no rows away', async ({ page, salon, signIn }) => {
  await salon.fail({ path: `${FEEDBACK}/overview`, refuse: REFUSED })
  await signIn(owner)
  await page.goto('/customers/feedback')
  // A figure that could not be read shows as a dash in all four tiles, since a zero would be taken
  // for a result.
  await expect(button(page, '—', PART)).toHaveCount(4)
  await expect(rows(page, 'امتیاز')).toHaveCount(10)
  // Set after the first ten rows have come, so it meets the request for the next ten. Those
  // already shown must stay, and the retry brings them to 20.
  await salon.fail({ path: FEEDBACK, refuse: REFUSED })
  await button(page, 'مشاهده بیشتر').click()
  await expect(button(page, 'تلاش مجدد')).toBeVisible()
  await expect(rows(page, 'امتیاز')).toHaveCount(10)
  await button(page, 'تلاش مجدد').click()
  await expect(rows(page, 'امتیاز')).toHaveCount(20)

  await salon.fail({ path: `${FEEDBACK}/:id`, refuse: REFUSED })
  await rows(page, 'امتیاز').first().click()
  await expect(detail(page)).toContainText(persian('بارگذاری اطلاعات رضایت‌سنجی ممکن نشد'))
  await page.keyboard.press('Escape')
  // Opening the row again has to ask anew and not repeat the failure from before.
  await rows(page, 'امتیاز').first().click()
  await expect(detail(page)).toContainText('تعداد مراجعات')
  await expect(text(page, REFUSED.message)).toBeHidden()
})

/**
 * The customer comes first because the visit is booked under her id. Both ids are returned: one
 * leads to her profile, the other lets the test complete the visit.
 */
async function bookNewCustomer(salon: Salon, name: string, phone: string) {
  const { id: customerId } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, { name, phone })
  return { customerId, visitId: (await bookVisit(salon, customerId)).id }
}

test("a customer who said no gets no survey; another's costs one credit", async ({ page, salon, signIn }) => {
  const unwilling = await bookNewCustomer(salon, 'شهلا کامرانی', '09121110020')
  const willing = await bookNewCustomer(salon, 'فرشته کامرانی', '09121110025')
  await signIn(owner)
  await page.goto(`/customers/${unwilling.customerId}`)
  await expect(text(page, 'هنوز نظرسنجی یا بازخوردی')).toBeVisible()
  // Refused before the visit is completed, so the choice already stands when surveys are sent.
  await consent(page).click()
  await expect(text(page, 'پیامک نظرسنجی برای این مشتری غیرفعال شد.')).toBeVisible()
  await expect(consent(page)).not.toBeChecked()
  // A page that is open when the clock moves renews its tokens; left while it does, it would lose them.
  await page.goto('about:blank')

  await salon.set({ now: '2026-05-11T17:00:00Z' })
  for (const { visitId } of [unwilling, willing]) {
    await salon.call(owner, 'PATCH', `${SALON}/appointments/${visitId}`, { status: 'completed' })
  }
  // The credits have to be there before the clock moves on by 65 minutes. By then the willing
  // customer's survey has gone out and has its rating.
  await salon.set({ smsCredits: { credits: 10 } })
  await salon.set({ now: '2026-05-11T18:05:00Z' })
  await page.goto('/customers/feedback')
  await expect(rows(page, 'فرشته کامرانی')).toContainText('امتیاز ۵')
  await tab(page, 'وضعیت ارسال').click()
  await tab(page, 'ارسال نشد').click()
  await expect(rows(page, 'شهلا کامرانی')).toContainText('مشتری دریافت پیامک نظرسنجی را غیرفعال کرده است')
  // Ten credits less one: the customer who refused costs nothing.
  expect(await salon.call(owner, 'GET', `${SALON}/sms/balance`)).toMatchObject({ availableCredits: 9 })

  // The bar keeps the chosen state of dispatch; the tile leads to what failed.
  await tab(page, 'نظرها').click()
  await tab(page, 'وضعیت ارسال').click()
  await expect(tab(page, 'ارسال نشد')).toHaveAttribute('aria-selected', 'true')
  // What was not sent and what failed are two different states, so the tile must replace the one
  // chosen before.
  await tile(page, 'خطای ارسال').click()
  await expect(tab(page, 'ناموفق')).toHaveAttribute('aria-selected', 'true')
})

test('a customer without a phone has no consent to show, and that is no failure', async ({ page, salon, signIn }) => {
  // The test needs a customer without a phone and finds her through feedback whose survey was
  // skipped.
  const [skipped] = await salon.call<Complaint[]>(owner, 'GET', `${SALON}/feedback?status=skipped`)
  await signIn(owner)
  await page.goto(`/customers/${skipped?.customerId}`)
  await expect(text(page, 'وضعیت دریافت پیامک برای این مشتری پیدا نشد.')).toBeVisible()
  await expect(text(page, 'برای این مشتری شماره‌ای ثبت نشده است.')).toBeHidden()
})

test('a member who may only view feedback can change nothing', async ({ page, salon, signIn }) => {
  const { first } = await findComplaints(salon)
  // Neither right allows a change. They are set before signing in, so the page starts with them.
  await salon.allow(receptionist, ['customer.read', 'feedback.view'])
  await signIn(receptionist)
  await page.goto('/customers/feedback')
  await expect(button(page, 'عملکرد پرسنل و شعب')).toBeVisible()
  // Checked after its neighbour is visible, when the page has had its chance to show the button.
  await expect(button(page, 'تنظیمات رضایت‌سنجی')).toBeHidden()

  await page.goto(`/customers/${first.customerId}`)
  await expect(rows(page, 'نیاز به پیگیری').first()).toBeVisible()
  await expect(consent(page).or(button(page, 'پاک کردن متن نظرها'))).toHaveCount(0)
  await rows(page, 'نیاز به پیگیری').first().click()
  // The customer's words are waited for first; only then does it mean something that her phone and
  // the follow-up are left out.
  await expect(detail(page)).toContainText('نظر مشتری')
  await expect(detail(page)).not.toContainText(/شماره تماس|یادداشت پیگیری|ثبت پیگیری/)

  // The missing button is not the only barrier: the address itself must be refused.
  await page.goto('/customers/feedback/settings')
  await expect(text(page, 'عدم دسترسی')).toBeVisible()
})
