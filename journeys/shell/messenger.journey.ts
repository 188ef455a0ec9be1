/*
 * Runs the same three downloads under the browser marks of two in-app browsers, where the page
 * cannot know whether a file was kept. After each one the only message may be the advice to open
 * the app in the phone's own browser.
 */
import { accounts, button, expect, test, text, toasts } from '../support/journey'

const DOUBT = 'اگر فایل ذخیره نشد، برنامه را در مرورگر خود گوشی باز کنید.'

// The first text carries the wv mark of an Android WebView, and the second lacks the Safari part
// that the iPhone's own browser sends.
for (const [phone, userAgent] of Object.entries({
  'an Android phone':
    'Mozilla/5.0 (Linux; Android 14; SM-A155F; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/131.0.0.0 Mobile Safari/537.36',
  'an iPhone':
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_6 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Mobile/15E148',
})) {
  test.describe(() => {
    test.use({ userAgent })

    test(`in a messenger's own browser on ${phone} no file is called saved`, async ({ page, salon, signIn }) => {
      const download = async (name: string) => {
        await button(page, name).click()
        await expect(text(page, DOUBT)).toBeVisible()
        // The button can be pressed again once the download is over, so a message of success would
        // be up by now.
        await expect(button(page, name)).toBeEnabled()
        // At once: other words would be gone in a moment.
        expect(await toasts(page).allInnerTexts()).toEqual([DOUBT])
      }
      await signIn(accounts.owner)
      await page.goto('/reports/income')
      await download('Excel')
      await salon.control('/reports/export', { way: 'address' })
      await page.reload()
      await download('PDF')
      await page.goto('/settings/website')
      await button(page, 'نمایش کد QR').click()
      await download('دانلود بنر QR')
    })
  })
}
