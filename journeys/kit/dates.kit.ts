/*
 * Drives the Persian calendar, date pickers and time wheels of the kit page, and checks both the
 * Persian text and the plain value that a sample puts in its output. The clock is fixed before the
 * page opens, so "today" and "now" are the same in every test. Samples are found by their exact
 * title, days by their exact number, and a sheet by its dialog role on the page, outside the
 * sample that opened it. Wheels are turned by keys or by a dragged finger, and the expected times
 * follow from where they stood before.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { dragFinger, openKit } from './kit-page'

test.beforeEach(async ({ page }) => {
  // Saturday, 16 Esfand 1404.
  await page.clock.setFixedTime(new Date('2026-03-07T11:20:00+03:30'))
  await openKit(page, 'dates')
})

/**
 * Titles contain one another: without the exact match "تاریخ" would also find "تاریخ و ساعت" and
 * "تاریخ تولد".
 */
const sample = (page: Page, title: string) => page.getByRole('article', { name: title, exact: true })
/**
 * Exact again, or "۱" would match "۱۰" and "۱۶" as well.
 */
const day = (place: Page | Locator, text: string) => place.getByRole('button', { name: text, exact: true })

// The first of Esfand 1404 is 20 February 2026. A Gregorian month later is 20 March, still 29
// Esfand, so a calendar that stepped that way would not reach Farvardin.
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
  // Esfand 1404 has 29 days. The calendar reads from right to left, so ArrowLeft goes forward to 1
  // Farvardin, and ArrowDown adds a week: 8 Farvardin.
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
  // The hour before is already over, so the wheel has to stay at 11.
  await hours.press('ArrowUp')
  await expect(hours.getByRole('option', { selected: true })).toHaveText('۱۱')
  // At 11 o'clock minute 00 would lie before 11:20. The hour has to be 12 before Home can reach
  // it.
  await hours.press('ArrowDown')
  await minutes.press('Home')
  await expect(minutes.getByRole('option', { selected: true })).toHaveText('۰۰')
  await sheet.getByRole('button', { name: 'تایید' }).click()
  await expect(sheet).toBeHidden()
  await expect(picker.getByRole('combobox')).toHaveText('۱۶ اسفند ۱۴۰۴ - ۱۲:۰۰')
  // 12:00 at an offset of +03:30 is 08:30 UTC.
  await expect(picker.locator('output')).toHaveText('2026-03-07T08:30:00.000Z')
})

test('a thumb turns the wheels, which come to rest on a free time', async ({ page }) => {
  const free = sample(page, 'چرخ ساعت')
  // The finger is placed by viewport coordinates and dragFinger does not scroll, so the wheel has
  // to be in sight first.
  await free.scrollIntoViewIfNeeded()
  // Dragging up moves forward in time: 100 pixels take the hours from 11 to 13.
  await dragFinger(page, free.getByRole('listbox', { name: 'ساعت' }), { stops: [{ y: -100 }] })
  await expect(free.locator('output')).toHaveText('13:30')

  // From 11:33 on everything is taken until noon.
  const partlyTaken = sample(page, 'چرخ ساعت با وقت‌های پر')
  await partlyTaken.scrollIntoViewIfNeeded()
  await dragFinger(page, partlyTaken.getByRole('listbox', { name: 'دقیقه' }), { stops: [{ y: -200 }] })
  await expect(partlyTaken.locator('output')).toHaveText('11:32')
})

test('a wheel that is carried off its way still comes to rest on the time that was chosen', async ({ page }) => {
  const wheels = sample(page, 'چرخ ساعت')
  const minutes = wheels.getByRole('listbox', { name: 'دقیقه' })
  // What is left of a flick gets in the way, or the phone is slow: the roll ends half way.
  await minutes.evaluate((wheel) => {
    // Stands in front of the built-in scrollTo for one call. It removes itself first, so the next
    // call is a real scroll again.
    const stopHalfWay = () => {
      Reflect.deleteProperty(wheel, 'scrollTo')
      wheel.scrollTop /= 2
    }
    Object.assign(wheel, { scrollTo: stopHalfWay })
  })
  await minutes.press('Home')
  // Halving leaves the wheel short of the top, so it reaches 0 only if it is sent there a second
  // time.
  await expect.poll(() => minutes.evaluate((wheel) => wheel.scrollTop)).toBe(0)
  await expect(wheels.locator('output')).toHaveText('11:0')
})

test('whoever listens to the wheels keeps the chosen time, until a thumb turns them', async ({ page }) => {
  const wheels = sample(page, 'چرخ ساعت')
  const hours = wheels.getByRole('listbox', { name: 'ساعت' })
  for (const wheel of [wheels.getByRole('listbox', { name: 'دقیقه' }), hours]) {
    // A screen reader scrolls each row that it reads into sight, and rests on the last.
    await wheel.evaluate(async (rows) => {
      for (const row of rows.children) {
        // "nearest" scrolls just far enough to show a row, and the frame after it keeps the page
        // from seeing one single jump.
        row.scrollIntoView({ block: 'nearest' })
        await new Promise(requestAnimationFrame)
      }
    })
  }
  // The thumb takes the hours where they stand, at 21. The minutes have come to rest meanwhile.
  await dragFinger(page, hours, { stops: [{ y: 100 }] })
  // Two hours back from 21 is 19. The minutes keep 30, although their wheel was scrolled as well.
  await expect(wheels.locator('output')).toHaveText('19:30')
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
  // The sheet keeps its draft after a cancel, and a confirm without a new choice then takes it
  // over.
  await expect(day(sheet, '۲۰')).toHaveAttribute('aria-pressed', 'true')
  await sheet.getByRole('button', { name: 'تایید' }).click()
  await expect(picker).toHaveText('۲۰ اسفند ۱۴۰۴')
  await expect(sample(page, 'تاریخ').locator('output')).toHaveText('2026-03-11T05:30:00.000Z')
})

test('a date of birth keeps to the days that its month has', async ({ page }) => {
  const birth = sample(page, 'تاریخ تولد انتخاب‌شده')
  await expect(birth.getByRole('combobox')).toHaveText(['۳۱', 'خرداد', '۱۳۷۰'])
  await birth.getByRole('combobox').nth(1).click()
  // Mehr has 30 days, so day 31 has to give way to 30 when the month changes.
  await page.getByRole('dialog').getByRole('button', { name: 'مهر' }).click()
  await expect(birth.getByRole('combobox')).toHaveText(['۳۰', 'مهر', '۱۳۷۰'])
  await expect(birth.locator('output')).toHaveText(/^1991-10-22T/)

  const empty = sample(page, 'تاریخ تولد').getByRole('combobox')
  await expect(empty.nth(0)).toBeDisabled()
  await expect(empty.nth(1)).toBeDisabled()
})
