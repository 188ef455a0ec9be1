/*
 * Checks a folding section and a long row of tabs on the lists page, by click and by key, through
 * what is visible and what the ARIA attributes say.
 */
import { expect, test } from '@playwright/test'
import { openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'lists'))

test('a section opens by its header, and the button in the header is a button of its own', async ({ page }) => {
  const toggle = page.getByRole('button', { name: 'تنظیمات بیشتر' })
  const body = page.getByText('یادآوری یک روز پیش از نوبت فرستاده می‌شود.')
  await expect(page.getByText('یادآوری روشن · بیعانه ۲۰٪')).toBeVisible()
  // The help button sits in the header, and its click must not bubble into opening the section.
  await page.getByRole('button', { name: 'راهنما' }).click()
  await expect(body).toBeHidden()
  await toggle.click()
  await expect(body).toBeVisible()
  await expect(page.getByText('یادآوری و بیعانه')).toBeVisible()
  await expect(toggle).toHaveAttribute('aria-expanded', 'true')
})

test('the arrow keys walk the tabs as they are read, past the ones that are off', async ({ page }) => {
  const tabs = page.getByRole('tablist', { name: 'وضعیت، بلند', exact: true })
  await tabs.getByRole('tab', { name: 'همه' }).click()
  // Read from right to left, ArrowLeft is the step forward and ArrowRight the step back.
  await page.keyboard.press('ArrowLeft')
  await expect(tabs.getByRole('tab', { name: 'در انتظار تأیید' })).toHaveAttribute('aria-selected', 'true')
  await page.keyboard.press('End')
  await expect(tabs.getByRole('tab', { name: 'عدم حضور' })).toBeInViewport({ ratio: 0.9 })
  await page.keyboard.press('ArrowRight')
  // Going back from the last tab has to pass over this one, which is off.
  await expect(tabs.getByRole('tab', { name: 'لغو شده' })).not.toHaveAttribute('aria-selected', 'true')
})
