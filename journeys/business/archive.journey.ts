/*
 * Walks an owner through archiving a business in the browser and compares what the page says with
 * what the service holds. The step helpers run in a fixed order, begin, agreeToCancel,
 * giveReasonAndName, and stop before the final button, so a test can cut the connection, refuse
 * the request or change the salon at that point. The consent step is left out where the page knows
 * of no future visits. Calls on salon bypass the page: they prepare data, read the outcome and
 * count requests.
 */
import type { Page } from '@playwright/test'
import { toPersianDigits } from '../../src/shared/digits'
import { accounts, button, expect, field, heading, persian, type Salon, sheet, test } from '../support/journey'

/**
 * Spread into salon.fail as the route to disturb; its path also builds the key `DELETE
 * /v1/business/:businessId` in salon.calls(). Both use the /v1 pattern, while salon.call takes
 * real paths without that prefix.
 */
const ARCHIVE = { method: 'DELETE', path: '/v1/business/:businessId' }

// Exact, for the sheet's own field has these words in its label too.
const businessName = (page: Page) => field(page, 'نام کسب‌وکار', { exact: true })
const listBusinesses = (salon: Salon, account = accounts.owner) =>
  salon.call<{ id: string; name: string }[]>(account, 'GET', '/business')
const countUpcoming = async (salon: Salon) =>
  (await salon.call<{ upcomingAppointments: number }>(accounts.owner, 'GET', '/business/toranj/archive-precheck'))
    .upcomingAppointments

async function begin(page: Page) {
  await page.goto('/settings/workspace')
  await button(page, 'بایگانی کسب‌وکار').click()
  await button(sheet(page), 'ادامه').click()
}

async function agreeToCancel(page: Page) {
  await expect(button(sheet(page), 'لغو نوبت‌ها و ادامه')).toBeDisabled()
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'لغو نوبت‌ها و ادامه').click()
}

/**
 * Expects to start at the choice of a reason. The final button has to be disabled until the name
 * is typed, so that is checked before the field is filled. Without a name argument the placeholder
 * supplies it, which fits whichever business is open.
 */
async function giveReasonAndName(page: Page, name?: string) {
  await sheet(page).getByRole('radio', { name: 'هزینه یا اشتراک' }).check()
  await button(sheet(page), 'ادامه').click()
  await expect(button(sheet(page), 'بایگانی قطعی')).toBeDisabled()
  const typed = field(sheet(page), 'نام کسب‌وکار را بنویسید')
  await typed.fill(name ?? (await typed.getAttribute('placeholder')) ?? '')
}

test('an owner archives a salon with future visits and goes on in her other one', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  // Count and name are read before archiving, because afterwards the visits are cancelled and the
  // result screen must still tell the old number.
  const count = toPersianDigits(await countUpcoming(salon))
  const other = (await listBusinesses(salon))[1]?.name ?? ''
  await signIn(accounts.owner)
  await begin(page)
  await expect(sheet(page)).toContainText(`${count} نوبت آینده دارید`)
  await agreeToCancel(page)
  await giveReasonAndName(page)
  await button(sheet(page), 'بایگانی قطعی').click()

  await expect(heading(page, 'کسب‌وکار بایگانی شد')).toBeVisible()
  // She looks at another app and comes back, and the line goes and comes.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await context.setOffline(true)
  // The wait is set up while still offline; if it began after reconnecting, a quick answer could
  // slip past it.
  const isBack = page.waitForResponse(/auth\/session/)
  await context.setOffline(false)
  await isBack
  // The string means eleven minutes, in minutes and seconds. The result has to survive whatever
  // refresh the elapsed time and the event set off.
  await page.clock.fastForward('11:00')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  // Whatever was asked by then would have been answered.
  await page.evaluate(() => fetch('/manifest.webmanifest').then((answer) => answer.text()))
  await expect(sheet(page).getByText(`${count} نوبت آینده لغو شد`)).toBeVisible()
  await button(page, `رفتن به ${other}`).click()
  await expect(page).toHaveURL('/settings')
  await button(page.getByRole('main'), 'پروفایل کسب‌وکار', { exact: false }).click()
  await expect(businessName(page)).toHaveValue(other)
  expect(await listBusinesses(salon, accounts.manager)).toEqual([])
})

test('who archives her only business is led to found a new one', async ({ page, salon, signIn }) => {
  await salon.call(accounts.newcomer, 'POST', '/business', { name: 'سالن ۲۴' })
  await signIn(accounts.newcomer)
  await begin(page)
  await giveReasonAndName(page, 'سالن ۲۴')
  await button(sheet(page), 'بایگانی قطعی').click()
  await button(page, 'ساخت کسب‌وکار جدید').click()
  await expect(page).toHaveURL('/workspace/create')
  await expect.poll(() => page.evaluate(() => localStorage.getItem('kavendo_business'))).toBeNull()
})

test('who has several other businesses chooses among them, however she leaves', async ({ page, salon, signIn }) => {
  // The owner already has two businesses. Archiving this third one leaves two, so the result
  // cannot name a single successor and offers a way to the choice instead.
  const { id } = await salon.call<{ id: string }>(accounts.owner, 'POST', '/business', { name: 'شعبه سوم' })
  await signIn(accounts.owner, { businessId: id })
  await begin(page)
  await giveReasonAndName(page)
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(button(page, 'رفتن به تنظیمات')).toBeVisible()
  await page.keyboard.press('Escape')
  const chooser = page.getByRole('main')
  await expect(page).toHaveURL(/\/workspace\?/)
  await expect(chooser).not.toContainText('شعبه سوم')
  await button(chooser, 'ترنج', { exact: false }).click()
  await expect(page).toHaveURL('/settings')
})

test('no visit is cancelled without the owner’s word, and every refusal is told', async ({ page, salon, signIn }) => {
  const count = await countUpcoming(salon)
  // With the precheck failing, the page cannot know of the visits and goes on without asking for
  // consent. The service is then the one that has to refuse.
  await salon.fail({ path: '/v1/business/:businessId/archive-precheck', times: 99, refuse: { status: 500 } })
  await signIn(accounts.owner)
  await begin(page)
  await giveReasonAndName(page)

  await salon.fail({ ...ARCHIVE, refuse: { status: 500 } })
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(page.getByText('بایگانی انجام نشد. دوباره تلاش کنید.').first()).toBeVisible()

  // The single refusal is used up, so this second request reaches the service, which turns it down
  // because of the visits.
  await button(page, 'بایگانی قطعی').click()
  await expect(heading(page, 'نوبت‌های مانع بایگانی')).toBeVisible()
  // Three visits are listed and the rest are summed up: with 8 of them the line would speak of 5
  // more.
  await expect(page.getByText(`و ${toPersianDigits(count - 3)} مورد دیگر`)).toBeVisible()

  await salon.call(accounts.owner, 'POST', '/business/toranj/checkout', {
    productType: 'SMS_PACKAGE',
    productId: 'sms-500',
    useWallet: false,
    returnUrl: page.url(),
  })
  await button(page, 'خودم نوبت‌ها را مدیریت می‌کنم').click()
  await expect(page.getByText(`${toPersianDigits(count)} نوبت آینده دارید`)).toBeVisible()
  await agreeToCancel(page)
  // Reason and name are kept from the first round; after the consent one step leads to the final
  // button again.
  await button(page, 'ادامه').click()
  await button(page, 'بایگانی قطعی').click()
  await expect(heading(page, 'پرداخت ناتمام')).toBeVisible()
  await button(page, 'انصراف').click()

  await salon.heal()
  expect(await countUpcoming(salon)).toBe(count)
  // Three presses, three requests: the 500, the refusal over visits and the one over the
  // unfinished payment. More would mean that the page repeats a failed archiving by itself.
  expect((await salon.calls())[`DELETE ${ARCHIVE.path}`]).toBe(3)
})

test('an archiving whose answer got lost is found to have happened', async ({ page, salon, signIn }) => {
  const [archived, other] = await listBusinesses(salon)
  await signIn(accounts.owner)
  await begin(page)
  await agreeToCancel(page)
  await giveReasonAndName(page)
  // 'after' cuts the connection once the service has done its work, so the page sees a failure
  // although the salon is archived.
  await salon.fail({ ...ARCHIVE, hangUp: 'after' })
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(page.getByText(persian(`«${archived?.name}» بایگانی شد`)).first()).toBeVisible()
  await expect(businessName(page)).toHaveValue(other?.name ?? '')
})

test('offline, archiving fails at once and does not happen later', async ({ page, context, salon, signIn }) => {
  await signIn(accounts.owner)
  await begin(page)
  await agreeToCancel(page)
  await giveReasonAndName(page)
  await context.setOffline(true)
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(page.getByText('بایگانی انجام نشد. دوباره تلاش کنید.').first()).toBeVisible()
  await expect(page.getByText('برای بایگانی باید آنلاین باشید')).toBeVisible()

  await context.setOffline(false)
  await expect(page.getByText('برای بایگانی باید آنلاین باشید')).toBeHidden()
  await expect(button(page, 'بایگانی قطعی')).toBeEnabled()
  // A route that was not called has no entry, hence undefined and not 0. The waits above give a
  // request held back offline the time to show up.
  expect((await salon.calls())[`DELETE ${ARCHIVE.path}`]).toBeUndefined()
})

test('an archiving that is forbidden, or was done on another phone, says so', async ({ page, salon, signIn }) => {
  const [, other] = await listBusinesses(salon)
  await signIn(accounts.owner)
  const reachLastStep = async () => {
    await begin(page)
    await agreeToCancel(page)
    await giveReasonAndName(page)
  }

  await reachLastStep()
  await salon.fail({ ...ARCHIVE, refuse: { status: 403 } })
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(page.getByText(persian('فقط مالک کسب‌وکار می‌تواند آن را بایگانی کند.')).first()).toBeVisible()
  await expect(button(page, 'بایگانی قطعی')).toBeHidden()

  await reachLastStep()
  // Done behind the page's back once the sheet is at its last step; earlier, the sheet could not
  // get that far.
  await salon.call(accounts.owner, 'DELETE', '/business/toranj', { cancelFutureAppointments: true, reason: 'تعطیلی' })
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(page.getByText(persian('این کسب‌وکار قبلاً بایگانی شده است.')).first()).toBeVisible()
  await expect(heading(page, 'انتخاب کسب‌وکار')).toBeVisible()
  await expect(button(page, other?.name ?? '', { exact: false })).toBeVisible()
  await expect(page.getByRole('main')).not.toContainText('ترنج')
})

test('system back from the last word leads on to the other business', async ({ page, signIn }) => {
  await signIn(accounts.owner)
  // Starting two pages deeper puts the archived salon's pages into the history, so going back
  // could lead to one of them.
  await page.goto('/settings/website/publish')
  await button(page, 'ویرایش پروفایل').click()
  await button(page, 'بایگانی کسب‌وکار').click()
  await button(sheet(page), 'ادامه').click()
  await agreeToCancel(page)
  await giveReasonAndName(page)
  await button(sheet(page), 'بایگانی قطعی').click()
  await expect(heading(page, 'کسب‌وکار بایگانی شد')).toBeVisible()
  await page.goBack()
  await expect(button(page.getByRole('main'), 'ناخن‌سرای یاس', { exact: false })).toBeVisible()
  await expect(page).toHaveURL('/settings')
})
