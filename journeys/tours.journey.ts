/*
 * Walks through what the settings page shows on a first visit: news of a version, an invitation to
 * install the app and a guided tour, each in a dialog. The shared locators find these by their
 * titles, and openSettings clears away the news so that a test can begin at the tour. Reloads and
 * a page clock moved forward then show what is remembered: how far the tour has come, that it was
 * finished, and when the invitation is due again.
 */
import type { Page } from '@playwright/test'
import { accounts, expect, persian, test } from './support/journey'

const { owner, specialist } = accounts

test.use({ firstVisit: true })

const sheet = (page: Page, title: string) => page.getByRole('dialog', { name: persian(title) })
const button = (page: Page, name: string) => page.getByRole('button', { name: persian(name, { exact: true }) })
const tour = (page: Page) => page.getByRole('dialog', { name: persian('کسب‌وکار', { exact: true }) })

/** The first start has news; a computer gets no invitation to install the app. */
async function openSettings(page: Page) {
  await page.setViewportSize({ width: 1280, height: 800 })
  await page.goto('/settings')
  await button(page, 'متوجه شدم').click()
  await expect(tour(page)).toBeVisible()
}

test('a new version tells once what has changed, and never in the middle of something', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/settings')
  const news = sheet(page, 'نسخه جدید نصب شد')
  await expect(news).toContainText('v1.30.0')
  await expect(news.getByRole('heading', { level: 2 })).toHaveCount(1)
  // A reload does not count as reading: the news stays until its button is pressed.
  await page.reload()
  await expect(news).toBeVisible()
  await button(page, 'متوجه شدم').click()

  // One after the other: the news, the invitation to install the app, the tour.
  const invitation = sheet(page, 'کاوندو را نصب کنید')
  await expect(invitation).toBeVisible()
  await expect(tour(page)).toBeHidden()
  await page.keyboard.press('Escape')
  await expect(tour(page)).toBeVisible()
  await page.keyboard.press('Escape')

  await page.reload()
  // Gives a dialog that opens on a timer ten seconds to appear. The heading is awaited before
  // counting, since a page still empty would also have no dialogs.
  await page.clock.runFor(10_000)
  await expect(page.getByRole('heading', { name: persian('بیشتر') })).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)

  // 7 × 86,400,000 ms is 604,800,000 ms, one week.
  await page.clock.fastForward(7 * 86_400_000)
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

  await page.reload()
  // The reload resumes at step ۲. Four presses lead from there to ۶, where the button has another
  // label.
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
  await expect(page.getByText('۱ از ۲')).toBeVisible()
  await button(page, 'بعدی').click()
  await expect(page.getByText('۲ از ۲')).toBeVisible()
  await button(page, 'متوجه شدم').click()
  const stored = await page.evaluate(() => localStorage.getItem('kavendo_tours_v1'))
  expect(stored).toContain('"completed"')
})
