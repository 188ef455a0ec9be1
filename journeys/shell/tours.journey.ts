/*
 * Checks when the news of a version, the invitation to install the app and the guided tours
 * appear, and when they must stay away. The tests share a first visit as their starting point;
 * `openAtDesk` clears the news away and `openSettings` goes on to the tour of the settings. Much
 * of the proof is that something does not appear, so the tests run the page's clock forward and
 * look for something else on the page before they count nothing.
 */
import type { Page } from '@playwright/test'
import { VISIBLE_RELEASES } from '../../src/shell/changelog/versions'
import { accounts, button, expect, field, holdBack, persian, sheet, test } from '../support/journey'

const { owner, specialist } = accounts

test.use({ firstVisit: true })

const tour = (page: Page) => sheet(page, 'کسب‌وکار', { exact: true })

/** The first start has news; a computer gets no invitation to install the app. */
async function openAtDesk(page: Page, address: string) {
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.goto(address)
  await button(page, 'متوجه شدم').click()
}

async function openSettings(page: Page) {
  await openAtDesk(page, '/settings')
  await expect(tour(page)).toBeVisible()
}

test('a new version tells once what has changed, and never in the middle of something', async ({ page, signIn }) => {
  const news = sheet(page, 'نسخه جدید نصب شد')
  await page.goto('/auth/sign-in')
  await expect(field(page, 'شماره موبایل')).toBeVisible()
  // A count of nothing passes at once, so ten seconds are run first to give a delayed sheet its
  // chance to open.
  await page.clock.runFor(10_000)
  await expect(news).toHaveCount(0)

  await signIn(owner)
  await page.goto('/settings')
  await expect(news).toContainText(`v${VISIBLE_RELEASES[0]?.version}`)
  await expect(news.getByRole('heading', { level: 2 })).toHaveCount(1)
  // Being shown is not enough to count as read: until the button is pressed, a reload brings the
  // news back.
  await page.reload()
  await expect(news).toBeVisible()
  await page.clock.runFor(2000)
  await button(page, 'متوجه شدم').click()

  // One after the other: the news, the invitation to install the app, the tour.
  const invitation = sheet(page, 'کاوندو را نصب کنید')
  await expect(invitation).toBeVisible()
  await expect(tour(page)).toBeHidden()
  // The tour waits for the invitation to go, and Escape is as good a dismissal as a button.
  await page.keyboard.press('Escape')
  await expect(tour(page)).toBeVisible()
  await page.keyboard.press('Escape')

  await page.reload()
  await page.clock.runFor(10_000)
  // Shows that the page has been drawn; on a page still loading, the count of sheets below would
  // be nothing anyway.
  await expect(page.getByRole('heading', { name: persian('بیشتر') })).toBeVisible()
  await expect(sheet(page)).toHaveCount(0)

  // The dismissal is made a week older: a week on the clock would start a renewal of the session under the reload.
  await page.evaluate((key) => {
    const dismissedAt = Date.parse(localStorage.getItem(key) ?? '')
    // Moves the stored time back by 604,800,000 milliseconds, so a dismissal of 10 May reads as
    // one of 3 May, and the invitation is due again after the reload.
    localStorage.setItem(key, new Date(dismissedAt - 7 * 86_400_000).toISOString())
  }, 'kavendo_pwa_prompt_dismissed')
  await page.reload()
  await expect(invitation).toBeVisible()
})

test('a tour runs to its end and does not return', async ({ page, signIn }) => {
  await signIn(owner)
  await openSettings(page)
  await button(page, 'بعدی').click()
  await expect(page.getByText('۲ از ۶')).toBeVisible()
  await button(page, 'قبلی').click()
  await expect(page.getByText('۱ از ۶')).toBeVisible()
  await button(page, 'بعدی').click()
  await expect(page.getByText('۲ از ۶')).toBeVisible()

  // The tour is left at its second step. It has to resume there after the reload, which is why the
  // loop starts at 2 and not at 1.
  await page.reload()
  for (const step of ['۲', '۳', '۴', '۵']) {
    await expect(page.getByText(`${step} از ۶`)).toBeVisible()
    await button(page, 'بعدی').click()
  }
  await expect(page.getByText('۶ از ۶')).toBeVisible()
  await button(page, 'متوجه شدم').click()
  await expect(page.getByText('۶ از ۶')).toBeHidden()
  await page.reload()
  await page.clock.runFor(10_000)
  await expect(page.getByRole('link', { name: persian('نیاز به کمک دارید؟') })).toBeVisible()
  await expect(page.getByText(' از ۶')).toHaveCount(0)
})

test('a specialist, who misses half of the settings, finishes their tour too', async ({ page, signIn }) => {
  await signIn(specialist)
  await openSettings(page)
  // The owner counts six steps on the same page. The total has to shrink to what a specialist can
  // see, or the last step would never be reached.
  await expect(page.getByText('۱ از ۲')).toBeVisible()
  await button(page, 'بعدی').click()
  await expect(page.getByText('۲ از ۲')).toBeVisible()
  await button(page, 'متوجه شدم').click()
  // What is stored has to say completed even though the tour was shorter; this is read from the
  // browser, not from the page.
  const stored = await page.evaluate(() => localStorage.getItem('kavendo_tours_v1'))
  expect(stored).toContain('"completed"')
})

test('the dashboard shows itself with the page dimmed throughout, and again when asked', async ({ page, signIn }) => {
  await signIn(owner)
  await openAtDesk(page, '/dashboard')
  await expect(page.getByText('۱ از ۳')).toBeVisible()
  // A handle stays with this one element, while a locator would also find a replacement. If the
  // overlay were rebuilt between steps, the page would flash and `isConnected` would be false at
  // the end.
  const dimming = await page.locator('.driver-overlay').elementHandle()
  for (const step of ['۲', '۳']) {
    await button(page, 'بعدی').click()
    await expect(page.getByText(`${step} از ۳`)).toBeVisible()
  }
  expect(await dimming?.evaluate((overlay) => overlay.isConnected)).toBe(true)
  await button(page, 'متوجه شدم').click()

  await button(page, 'نمایش راهنما').click()
  await expect(page.getByText('۱ از ۳')).toBeVisible()
  await button(page, 'بعداً').click()
  await expect(page.locator('.driver-overlay')).toHaveCount(0)
})

test('the tour of booking leads to the form and back, and passes over what is not there', async ({ page, signIn }) => {
  await signIn(owner)
  await openAtDesk(page, '/appointments')
  await button(page, 'بعدی').click()
  await expect(page.getByText('۲ از ۵')).toBeVisible()
  // This step lives on another page, so the tour itself has to navigate there, and back again on
  // the way back.
  await expect(page).toHaveURL('/appointments/create')
  await button(page, 'قبلی').click()
  await expect(page.getByText('۱ از ۵')).toBeVisible()
  await expect(page).toHaveURL('/appointments')

  // Hides the places of steps 2 and 4, so the tour goes 1, 3, 5 and back to 3 while the total
  // stays 5. The style is lost when a document loads, so this also relies on the tour changing
  // pages without a full load.
  await page.addStyleTag({
    content: '[data-tour=appointment-customer], [data-tour=appointment-datetime] { display: none }',
  })
  await button(page, 'بعدی').click()
  await expect(page.getByText('۳ از ۵')).toBeVisible()
  await button(page, 'بعدی').click()
  await expect(page.getByText('۵ از ۵')).toBeVisible()
  await button(page, 'قبلی').click()
  await expect(page.getByText('۳ از ۵')).toBeVisible()
})

test('a first tour never covers the form in which somebody types, and comes at the next visit', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  // Keeps the personnel from arriving, so that there is time to type in the form before the tour
  // could start.
  const release = await holdBack(page, /\/personnel\?/)
  await openAtDesk(page, '/dashboard')
  await button(page, 'بعداً').click()
  const newVisit = page.getByRole('link', { name: persian('نوبت جدید') }).first()
  await newVisit.click()
  await field(page, 'یادداشت').fill('کنار پنجره')
  // Has to be listening before the release, or the response could pass unnoticed and the wait
  // would never end.
  const arrival = page.waitForResponse(/\/personnel\?/)
  release()
  await arrival
  await page.clock.runFor(10_000)
  await expect(page.getByText(' از ۵')).toHaveCount(0)

  await button(page.getByRole('banner'), 'بازگشت').click()
  await newVisit.click()
  // The tour begins at its second step because the first belongs to the list of appointments, and
  // this visit goes straight to the form.
  await expect(page.getByText('۲ از ۵')).toBeVisible()
})
