import { expect, type Locator, type Page, test } from '@playwright/test'
import { expectAccessible } from './accessibility'

test.beforeEach(async ({ page }) => {
  // Saturday, 16 Esfand 1404.
  await page.clock.setFixedTime(new Date('2026-03-07T11:20:00+03:30'))
  await page.goto('/kit.html?only=dates')
})

const sample = (page: Page, title: string) => page.getByRole('article', { name: title, exact: true })
const day = (place: Page | Locator, text: string) => place.getByRole('button', { name: text, exact: true })

test('the calendar steps by Jalali months from the first of Esfand, there and back', async ({ page }) => {
  const calendar = sample(page, 'تقویم')
  const heading = calendar.locator('[aria-live]')
  await day(calendar, '۱').click()
  await expect(calendar).toContainText('تاریخ انتخاب شده: ۱ اسفند ۱۴۰۴')
  for (const month of ['فروردین۱۴۰۵', 'اردیبهشت۱۴۰۵']) {
    await calendar.getByRole('button', { name: 'ماه بعد' }).click()
    await expect(heading).toHaveText(month)
  }
  for (const month of ['فروردین۱۴۰۵', 'اسفند۱۴۰۴', 'بهمن۱۴۰۴']) {
    await calendar.getByRole('button', { name: 'ماه قبل' }).click()
    await expect(heading).toHaveText(month)
  }
})

test('a day is chosen by keys alone, across the end of a month', async ({ page }) => {
  const calendar = sample(page, 'تقویم')
  await day(calendar, '۲۹').focus()
  await page.keyboard.press('ArrowLeft')
  await expect(day(calendar, '۱')).toBeFocused()
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(calendar).toContainText('تاریخ انتخاب شده: ۸ فروردین ۱۴۰۵')
})

test('a visit today starts no earlier than now, and its time turns by keys', async ({ page }) => {
  const picker = sample(page, 'تاریخ و ساعت')
  await picker.getByRole('combobox').click()
  const sheet = page.getByRole('dialog')
  await expect(sheet.getByRole('button', { name: 'انتخاب زمان' })).toBeDisabled()
  await expect(day(sheet, '۱۸')).toBeDisabled()
  await day(sheet, '۱۶').click()
  await sheet.getByRole('button', { name: 'انتخاب زمان' }).click()

  const hours = sheet.getByRole('listbox', { name: 'ساعت' })
  const minutes = sheet.getByRole('listbox', { name: 'دقیقه' })
  await expect(hours.getByRole('option', { selected: true })).toHaveText('۱۱')
  await expect(minutes.getByRole('option', { selected: true })).toHaveText('۲۰')
  await expect(hours.getByRole('option', { name: '۱۰' })).toBeDisabled()
  await hours.press('ArrowUp')
  await expect(hours.getByRole('option', { selected: true })).toHaveText('۱۱')
  await hours.press('ArrowDown')
  await minutes.press('Home')
  await expect(minutes.getByRole('option', { selected: true })).toHaveText('۰۰')
  await sheet.getByRole('button', { name: 'تایید' }).click()
  await expect(sheet).toBeHidden()
  await expect(picker.getByRole('combobox')).toHaveText('۱۶ اسفند ۱۴۰۴ - ۱۲:۰۰')
  await expect(picker.locator('output')).toHaveText('2026-03-07T08:30:00.000Z')
})

/** A finger on the glass: the browser itself scrolls and snaps. */
async function dragUp(page: Page, from: Locator, distance: number) {
  const box = await from.boundingBox()
  if (!box) throw new Error('Nothing to drag')
  const finger = await page.context().newCDPSession(page)
  const at = (moved: number) => [{ x: box.x + box.width / 2, y: box.y + box.height / 2 - moved }]
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
  for (let step = 1; step <= 20; step++) {
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at((distance * step) / 20) })
    await page.waitForTimeout(16)
  }
  await page.waitForTimeout(120)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a thumb turns the wheels, which come to rest on a free time', async ({ page }) => {
  const free = sample(page, 'چرخ ساعت')
  await free.scrollIntoViewIfNeeded()
  await dragUp(page, free.getByRole('listbox', { name: 'ساعت' }), 100)
  await expect(free.locator('output')).toHaveText('13:30')

  // From 11:33 on everything is taken until noon.
  const partlyTaken = sample(page, 'چرخ ساعت با وقت‌های پر')
  await partlyTaken.scrollIntoViewIfNeeded()
  await dragUp(page, partlyTaken.getByRole('listbox', { name: 'دقیقه' }), 200)
  await expect(partlyTaken.locator('output')).toHaveText('11:32')
})

test('what was picked but not confirmed changes nothing and is still there', async ({ page }) => {
  const picker = sample(page, 'تاریخ').getByRole('combobox')
  const sheet = page.getByRole('dialog')
  await picker.click()
  await day(sheet, '۲۰').click()
  await sheet.getByRole('button', { name: 'انصراف' }).click()
  await expect(sheet).toBeHidden()
  await expect(picker).toHaveText('انتخاب تاریخ')
  await picker.click()
  await expect(day(sheet, '۲۰')).toHaveAttribute('aria-pressed', 'true')
  await sheet.getByRole('button', { name: 'تایید' }).click()
  await expect(picker).toHaveText('۲۰ اسفند ۱۴۰۴')
  await expect(sample(page, 'تاریخ').locator('output')).toHaveText('2026-03-11T05:30:00.000Z')
})

test('a date of birth keeps to the days that its month has', async ({ page }) => {
  const birth = sample(page, 'تاریخ تولد انتخاب‌شده')
  await expect(birth.getByRole('combobox')).toHaveText(['۳۱', 'خرداد', '۱۳۷۰'])
  await birth.getByRole('combobox').nth(1).click()
  await page.getByRole('dialog').getByRole('button', { name: 'مهر' }).click()
  await expect(birth.getByRole('combobox')).toHaveText(['۳۰', 'مهر', '۱۳۷۰'])
  await expect(birth.locator('output')).toHaveText(/^1991-10-22T/)

  const empty = sample(page, 'تاریخ تولد').getByRole('combobox')
  await expect(empty.nth(0)).toBeDisabled()
  await expect(empty.nth(1)).toBeDisabled()
})

test('nothing serious stands in the way of a screen reader', async ({ page }) => {
  await expectAccessible(page)
  await sample(page, 'تاریخ و ساعت انتخاب‌شده').getByRole('combobox').click()
  await page.waitForTimeout(400)
  await expectAccessible(page)
  await page.getByRole('button', { name: 'انتخاب زمان' }).click()
  await expectAccessible(page)
})
