import type { Page } from '@playwright/test'

/** Presses and reloads at once. The line is slow: the old page goes on and hears the answer, and nobody sees that. */
export async function reloadOverAnswer(page: Page, write: RegExp, press: () => Promise<void>): Promise<void> {
  const answered = page.waitForEvent('requestfinished', (request) => write.test(request.url()))
  const address = new URL(page.url()).pathname
  const isPage = ({ pathname }: URL) => pathname === address
  const isReloading = new Promise<void>((resolve) => {
    void page.route(isPage, async (route) => {
      resolve()
      await answered
      setTimeout(() => route.continue(), 500)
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
  await page.reload()
  await page.unroute(isPage)
  await page.unroute(write)
}
