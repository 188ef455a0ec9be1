import type { Page } from '@playwright/test'

/**
 * Presses and reloads at once. The line is slow: the old page goes on and hears the answer, and nobody sees that. Where
 * the reload `fails` in the end, the browser shows a page of its own until the next one.
 */
export async function reloadOverAnswer(
  page: Page,
  write: RegExp,
  press: () => Promise<void>,
  { fails = false } = {},
): Promise<void> {
  const answered = page.waitForEvent('requestfinished', (request) => write.test(request.url()))
  const address = page.url()
  const isPage = ({ pathname }: URL) => pathname === new URL(address).pathname
  const isReloading = new Promise<void>((resolve) => {
    void page.route(isPage, async (route) => {
      resolve()
      await answered
      setTimeout(() => (fails ? route.abort() : route.continue()), 500)
    })
  })
  const isSent = new Promise<void>((resolve) => {
    void page.route(write, async (route) => {
      resolve()
      await isReloading
      await route.continue()
    })
  })
  await press()
  await isSent
  const reload = page.reload()
  if (fails) await reload.catch(() => {})
  else await reload
  await page.unroute(isPage)
  await page.unroute(write)
  if (!fails) return
  // As long as it takes to read that page.
  await page.clock.fastForward(3000)
  await page.goto(address)
}
