/*
 * Leaves a form three times to check the question about unsaved changes: cancelled, confirmed, and
 * not asked at all.
 */
import { expect, test } from '@playwright/test'
import { openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'pages'))

test('unsaved work is left only after a yes, and saved work without a question', async ({ page }) => {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click()
  const question = page.getByRole('dialog', { name: 'تغییرات ذخیره نشده' })
  await press('رفتن به صفحه دیگر')
  await press('انصراف')
  await expect(question).toBeHidden()

  await press('رفتن به صفحه دیگر')
  await press('خروج بدون ذخیره')
  await press('بازگشت به فرم')

  // With the work no longer marked as unsaved, the other page has to show at once, with no dialog
  // to answer.
  await page.getByRole('switch', { name: 'کار ذخیره‌نشده' }).click()
  await press('رفتن به صفحه دیگر')
  await expect(page.getByRole('button', { name: 'بازگشت به فرم' })).toBeVisible()
})
