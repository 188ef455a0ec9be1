/*
 * Works the fields, pickers, sheets, dialogs and toasts of one kit page by touch, mouse and
 * keyboard, and reads the outcome from the page: a field's value, a status text, the focus or what
 * is still visible. The page is opened anew before each test, so none depends on what another left
 * behind. Fields may show a value in one form and hand the form another, which is why some tests
 * check both.
 */
import { expect, type Page, test } from '@playwright/test'
import { dragFinger, expectStill, openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'inputs'))

/**
 * The exact name matters, since the name of one sheet's button also begins those of others. Where
 * several buttons share a name, the first in the document is pressed.
 */
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).first().click()

test('a price typed with a Persian keyboard reaches the form in Latin digits', async ({ page }) => {
  const price = page.getByLabel('مبلغ')
  const value = page.getByTestId('price-value')
  await price.fill('')
  await price.pressSequentially('۱۲۳۴')
  await expect(price).toHaveValue('۱٬۲۳۴')
  await expect(value).toHaveText('1234')

  // A digit more in the middle leaves the caret where the hand is.
  await price.evaluate((input: HTMLInputElement) => input.setSelectionRange(3, 3))
  // Position 3 in ۱٬۲۳۴ lies after the ۲, as the mark counts too. The ۵ regroups the number to
  // ۱۲٬۵۳۴, and the ۶ lands beside it only if the caret moved along with the new mark.
  await price.pressSequentially('۵۶')
  await expect(value).toHaveText('125634')

  // The comma is dropped as a thousands mark and the fraction is cut off, so the result is 1250
  // and not 125050.
  await price.fill('1,250.50')
  await expect(value).toHaveText('1250')

  const hours = page.getByLabel('حداقل فاصله')
  await hours.pressSequentially('۱٫۵')
  await expect(hours).toHaveValue('1.5')
})

test('deleting goes on past the marks between the thousands, in either direction', async ({ page }) => {
  const deposit = page.getByRole('article', { name: 'فرم با اعتبارسنجی' }).getByLabel('بیعانه')
  // The field shows ۱۲٬۳۴۵٬۶۷۸, where position 6 is just before the second mark and 7 just after
  // it. From 7, Backspace crosses the mark and then removes ۵, ۴ and ۳; from 6, Delete crosses it
  // and removes ۶, ۷ and ۸.
  for (const [key, caret, left] of [
    ['Backspace', 7, '۱۲٬۶۷۸'],
    ['Delete', 6, '۱۲٬۳۴۵'],
  ] as const) {
    await deposit.fill('12345678')
    await deposit.evaluate((input: HTMLInputElement, at) => input.setSelectionRange(at, at), caret)
    // One of the presses only steps over a mark.
    for (let presses = 0; presses < 4; presses++) await deposit.press(key)
    await expect(deposit).toHaveValue(left)
  }
})

test('a loading button can not be pressed, whatever it is made of', async ({ page }) => {
  const states = page.getByRole('article', { name: 'حالت‌های دکمه' })
  const busy = states.getByText('در حال بارگذاری')
  // The count has to settle first, because all() takes the matches of the moment without waiting.
  await expect(busy).toHaveCount(2)
  for (const button of await busy.all()) {
    await expect(button).toBeDisabled()
    // An ordinary Playwright click would wait for the button to be enabled, so the event is sent
    // directly, and then once more through the element's own click method.
    await button.dispatchEvent('click')
    await button.evaluate((element: HTMLElement) => element.click())
  }
  await expect(states.getByRole('status')).toHaveText('فشرده شد: 0')
  // An empty hash shows that no click was followed as a link to a place in the page.
  expect(new URL(page.url()).hash).toBe('')
})

test('sheets lie one above the other and Escape closes them one by one', async ({ page }) => {
  await press(page, 'برگه')
  const first = page.getByRole('dialog', { name: 'جابجایی نوبت' })
  await expect(first).toBeVisible()
  await first.getByRole('button', { name: 'برگه دوم' }).click()
  const second = page.getByRole('dialog', { name: 'انتخاب زمان' })
  await expect(second).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(second).toBeHidden()
  await expect(first).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(first).toBeHidden()
  // Closing the last sheet has to hand the focus back to the button that opened the first.
  await expect(page.getByRole('button', { name: 'برگه', exact: true })).toBeFocused()
})

test('sheets that waited with their page come back in their order', async ({ page }) => {
  await press(page, 'برگه در صفحه منتظر')
  const first = page.getByRole('dialog', { name: 'نوبت جدید' })
  const second = page.getByRole('dialog', { name: 'خدمت این نوبت' })
  await first.getByRole('combobox').click()
  await press(page, 'قطع کوتاه اتصال')
  await expect(page.getByText('صفحه منتظر است')).toHaveCount(0)
  await expect(second).toBeVisible()
  await expectStill(page)
  // Escape takes the topmost sheet, so the second one closing while the first stays proves that
  // the order survived.
  await page.keyboard.press('Escape')
  await expect(second).toBeHidden()
  await expect(first).toBeVisible()
})

test('only the handle moves a sheet', async ({ page }) => {
  await press(page, 'برگه')
  const sheet = page.getByRole('dialog')
  await expect(sheet).toBeVisible()
  await dragFinger(page, sheet.getByText('ردیف 3', { exact: true }), { stops: [{ y: 300 }] })
  // A sheet on its way out still counts as visible, so the check means something only once
  // movement has ended.
  await expectStill(page)
  await expect(sheet).toBeVisible()
  await dragFinger(page, sheet.locator('[data-slot=drawer-handle]'), { stops: [{ y: 450 }] })
  await expect(sheet).toBeHidden()
})

test('the keyboard lifts a sheet and leaves nothing behind', async ({ page }) => {
  await press(page, 'برگه با فیلد')
  const sheet = page.getByRole('dialog', { name: 'مشتری جدید' })
  const field = sheet.getByLabel('شماره موبایل')
  await field.focus()
  const resizeTo = (height: number) =>
    page.evaluate((visible) => {
      const viewport = window.visualViewport
      // The height is a read-only getter on the prototype, so a property on the object itself
      // shadows it. It must be configurable, or the next call could not define it again. Setting
      // it fires nothing, hence the resize event sent by hand.
      Object.defineProperty(viewport, 'height', { configurable: true, value: visible })
      viewport?.dispatchEvent(new Event('resize'))
    }, height)
  // Empty when the sheet carries neither an inline bottom nor an inline height.
  const placement = () => sheet.evaluate(({ style }: HTMLElement) => `${style.bottom}${style.height}`)

  await resizeTo(500)
  await expectStill(page)
  const box = await sheet.boundingBox()
  // One pixel of slack is left over the 500 that remain visible. A sheet without a box gives null,
  // which the comparison rejects.
  expect(box && box.y + box.height).toBeLessThanOrEqual(501)
  expect(box?.y).toBeGreaterThanOrEqual(0)
  await expect(field).toBeInViewport()

  // 794 and 795 lie on either side of the limit: with 50 pixels missing the sheet is still placed
  // by inline styles, with 49 missing both must be gone.
  await resizeTo(844 - 50)
  expect(await placement()).not.toBe('')
  await resizeTo(844 - 49)
  expect(await placement()).toBe('')
})

test('a sheet that must be answered stays until it is', async ({ page }) => {
  for (const size of [
    { width: 390, height: 844 },
    { width: 1280, height: 800 },
  ]) {
    await page.setViewportSize(size)
    await press(page, 'بستن‌ناپذیر')
    const panel = page.getByRole('dialog', { name: 'نسخه جدید نصب شد' })
    await expect(panel).toBeVisible()
    await expect(panel.getByRole('button', { name: 'Close' })).toHaveCount(0)
    await page.keyboard.press('Escape')
    await page.mouse.click(20, 20)
    await expectStill(page)
    await expect(panel).toBeVisible()
    await panel.getByRole('button', { name: 'متوجه شدم' }).click()
    // The next size presses the same opening button again, so the panel has to be gone by then.
    await expect(panel).toBeHidden()
  }
})

test('a dialog keeps header and footer in place whatever their order', async ({ page }) => {
  await press(page, 'پنجره')
  const dialog = page.getByRole('dialog', { name: 'حذف خدمت' })
  const order = dialog.locator('[data-slot=dialog-header], [data-slot=dialog-body], [data-slot=dialog-footer]')
  // The matches come in document order, and the list asks for exactly these three in this
  // sequence.
  await expect(order).toHaveText([/حذف خدمت/, /برگشت ندارد/, /تایید/])
  await dialog.getByRole('button', { name: 'Close' }).click()
  await expect(dialog).toBeHidden()
})

test('a toast is closed by its own button and leaves the sheet under it open', async ({ page }) => {
  await press(page, 'در حال کار')
  // The toast is already up when the sheet opens, so the press on its button falls outside the
  // sheet and must not be taken as a wish to close it.
  await press(page, 'برگه')
  const sheet = page.getByRole('dialog', { name: 'جابجایی نوبت' })
  await expect(sheet).toBeVisible()
  const message = page.locator('[data-slot=toast]', { hasText: 'در حال آماده‌سازی فایل' })
  await message.locator('button').click()
  await expect(message).toHaveCount(0)
  await expect(sheet).toBeVisible()
})

test('a long list opens at what is chosen, and starts anew with a search', async ({ page }) => {
  const customer = page.getByRole('combobox', { name: 'هزار گزینه' })
  const option = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true })
  await customer.click()
  await page.getByRole('searchbox').fill('۹۰۰')
  await option('مشتری شماره 900').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await customer.click()
  // No search is typed this time, so option 900 is in view only if the list scrolled to it by
  // itself.
  await expect(option('مشتری شماره 900')).toBeInViewport()
  await page.getByRole('searchbox').fill('۱۰')
  // The list now stands far down at 900 and has to return to its start for option 10 to show. The
  // exact name keeps 100 and 1000 from matching.
  await expect(option('مشتری شماره 10')).toBeInViewport()
})

test('one or several things are picked from a list', async ({ page }) => {
  const service = page.getByRole('combobox', { name: 'خدمت', exact: true })
  await service.click()
  await page.getByRole('searchbox').fill('ناخن')
  await page.getByRole('button', { name: 'مانیکور' }).click()
  await expect(service).toHaveText('مانیکور')

  const branches = page.getByRole('combobox', { name: 'شعبه‌ها' })
  const sheet = page.getByRole('dialog', { name: 'انتخاب شعبه‌ها' })
  await branches.click()
  await sheet.getByRole('button', { name: 'ونک' }).click()
  await sheet.getByRole('button', { name: 'انصراف' }).click()
  await expect(branches).toHaveText('سعادت‌آباد')
  await branches.click()
  // A press toggles a branch, so had the cancelled choice been kept, this one would take it away
  // again. With the branch chosen from the start, the two added here make up all of them.
  await sheet.getByRole('button', { name: 'ونک' }).click()
  await sheet.getByRole('button', { name: 'تهرانپارس' }).click()
  await sheet.getByRole('button', { name: 'تایید' }).click()
  await expect(branches).toHaveText('همه شعبه‌ها')

  const tag = page.getByRole('combobox', { name: 'برچسب' })
  await tag.click()
  await page.getByRole('searchbox').fill(' عروس ')
  // The offer quotes the word without the spaces typed around it. The check on the field below
  // could not tell, as toHaveText ignores spaces at the ends.
  await page.getByRole('button', { name: 'ایجاد «عروس»' }).click()
  await expect(tag).toHaveText('عروس')
})

test('a code is typed or pasted with the digits of any keyboard', async ({ page }) => {
  const code = page.getByLabel('کد تایید')
  const value = page.getByRole('article', { name: 'کد یک‌بار مصرف' }).getByRole('status')
  // Two Persian digits, a letter that is dropped and an Arabic digit come out as 123.
  await code.pressSequentially('۱۲a٣')
  await expect(value).toHaveText('123')
  await code.fill('')
  await code.evaluate((input) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/plain', 'کد: ۴۵۶ ۷۸۹')
    // The browser inserts no text for a paste event made by script, so the value can only come
    // from the field's own handling, which keeps the six digits and drops the words and the space.
    input.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  })
  await expect(value).toHaveText('456789')
})

test('a form tells its faults under the fields', async ({ page }) => {
  await press(page, 'ثبت فرم')
  const name = page.getByLabel('نام مشتری')
  await expect(name).toBeFocused()
  await expect(name).toHaveAccessibleDescription('نام را وارد کنید')
  await name.fill('رها')
  const password = page.getByLabel('گذرواژه', { exact: true })
  await password.fill('Abc12345')
  await expect(page.locator('[data-slot=password-requirements] [data-met=true]')).toHaveCount(3)
  await page.getByRole('button', { name: 'نمایش رمز عبور' }).click()
  await expect(password).toHaveAttribute('type', 'text')
  // Pressing the button that reveals the password must not take the focus out of the field.
  await expect(password).toBeFocused()
  await press(page, 'ثبت فرم')
  await expect(page.locator('[data-slot=toast]')).toContainText('ثبت شد')
})
