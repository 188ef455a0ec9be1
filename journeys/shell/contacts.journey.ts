import type { Page } from '@playwright/test'
import { accounts, button, expect, persian, sheet, test } from '../support/journey'

const nameField = (page: Page) => page.getByLabel(persian('نام و نام خانوادگی'))

async function openNewCustomer(page: Page) {
  await page.goto('/appointments/create')
  await page.getByRole('button', { name: persian('انتخاب مشتری') }).click()
  await button(page, 'افزودن مشتری جدید').click()
}

test('a customer is taken from the phone’s contacts, also after a first refusal', async ({ page, signIn }) => {
  await signIn(accounts.receptionist)
  await page.addInitScript(() => {
    let asked = 0
    // The first call is refused and the second answers, so the button must ask again and not
    // remember the refusal.
    const select = async () => {
      asked += 1
      if (asked === 1) throw new DOMException('', 'NotAllowedError')
      // Both values need tidying: the name loses its outer spaces, and "+98 912 111 00 22" becomes
      // "09121110022" in the form.
      return [{ name: [' شهلا کامرانی '], tel: ['+98 912 111 00 22'] }]
    }
    // Init scripts run before the page's own, so the app finds the picker from its first look.
    Object.defineProperty(navigator, 'contacts', { value: { select } })
  })
  await openNewCustomer(page)
  await button(page, 'از مخاطبین').click()
  await expect(page.getByText(persian('دسترسی به مخاطبین رد شد'))).toBeVisible()
  await button(page, 'از مخاطبین').click()
  await expect(nameField(page)).toHaveValue('شهلا کامرانی')
  await expect(page.getByLabel(persian('شماره تماس'))).toHaveValue('09121110022')
})

test('a device that offers no contacts tells how to get them, and the form stays as it was', async ({
  page,
  signIn,
}) => {
  await signIn(accounts.receptionist)
  await openNewCustomer(page)
  await nameField(page).fill('شهلا')
  await button(page, 'از مخاطبین').click()
  const help = sheet(page, 'فعال‌سازی دسترسی به مخاطبین')
  await help.getByRole('button', { name: persian('متوجه شدم') }).click()
  await expect(help).toBeHidden()
  await expect(nameField(page)).toHaveValue('شهلا')
})
