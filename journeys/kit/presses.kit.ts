import { expect, type Page, test } from '@playwright/test'
import { restThumb } from '../support/thumb'
import { expectStill, moveFinger, openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'presses'))

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

for (const { first, pressed, next } of [
  { first: 'تأیید رها', pressed: 'رها', next: 'تأیید مینا' },
  { first: 'فعال‌سازی مجدد', pressed: 'فعال', next: 'غیرفعال کردن' },
  { first: 'بعدی', pressed: 'صفحه 2', next: 'ردیف 21' },
]) {
  test(`a double tap on "${first}" does not press what comes in its place`, async ({ page }) => {
    const log = page.getByRole('status')
    const thumb = await restThumb(page, button(page, first))
    await thumb.doubleTap(60)
    await expect(button(page, next)).toBeVisible()
    await thumb.doubleTap(140)
    await expect(log).toHaveText(pressed)

    await thumb.lift()
    await button(page, next).tap()
    await expect(log).not.toHaveText(pressed)
  })
}

test('who scrolls back to "next" turns one more page at once', async ({ page }) => {
  const next = button(page, 'بعدی')
  const scrollToEnd = () => page.evaluate(() => window.scrollTo(0, document.body.scrollHeight))
  await scrollToEnd()
  const thumb = await restThumb(page, next)
  await next.tap()
  await expect(page.locator('[data-slot=press-shield]').first()).toBeAttached()
  await moveFinger(page, button(page, 'ردیف 25'), { stops: [{ y: -100 }] })
  await scrollToEnd()
  await thumb.pass(600)
  await next.tap()
  await expect(page.getByRole('status')).toHaveText('صفحه 2، صفحه 3')
  await thumb.lift()
})

for (const isBusy of [false, true]) {
  test(`a double tap on a switch turns it on${isBusy ? ', also on a busy phone' : ', and a later tap off again'}`, async ({
    page,
  }) => {
    const reminder = page.getByRole('switch', { name: 'یادآوری' })
    await reminder.scrollIntoViewIfNeeded()
    const box = await reminder.boundingBox()
    if (!box) throw new Error('There is no switch')
    const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
    const browser = await page.context().newCDPSession(page)
    // A finger has a clock of its own: the machine may be busy in between.
    const start = Date.now() / 1000
    const tapAt = (seconds: number) => {
      const timestamp = start + seconds
      return Promise.all([
        browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp }),
        browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp }),
      ])
    }
    if (isBusy) {
      await page.evaluate(() => {
        setTimeout(() => {
          const end = performance.now() + 500
          while (performance.now() < end);
        })
      })
      await Promise.all([tapAt(0), tapAt(0.06)])
    } else for (const seconds of [0, 0.14, 0.3, 0.6]) await tapAt(seconds)
    await expect(page.getByRole('status')).toHaveText('روشن')
    await tapAt(1.2)
    await expect(page.getByRole('status')).toHaveText('روشن، خاموش')
  })
}

test('a double tap that closes a sheet does not reach the page behind it', async ({ page }) => {
  await button(page, 'پرسش').tap()
  const sheet = page.getByRole('dialog', { name: 'پرسش' })
  const thumb = await restThumb(page, button(page, 'پاسخ'))
  await thumb.doubleTap(60)
  await thumb.doubleTap(140)
  await thumb.lift()
  await expect(sheet).toBeHidden()
  await expectStill(page)
  await expect(sheet).toBeHidden()
  await expect(page.getByRole('status')).toHaveText('پاسخ')
})

test('five quick taps press no more than one', async ({ page }) => {
  const log = page.getByRole('status')
  const pressInBurst = async (name: string) => {
    const thumb = await restThumb(page, button(page, name))
    await thumb.burst(5)
    await thumb.lift()
    await expectStill(page)
    await expect(page.locator('[data-slot=press-shield]')).toHaveCount(0)
  }
  await pressInBurst('تأیید رها')
  await expect(log).toHaveText('رها')
  await pressInBurst('پرسش')
  const sheet = page.getByRole('dialog', { name: 'پرسش' })
  await expect(sheet).toBeVisible()
  await pressInBurst('پاسخ')
  await expect(sheet).toBeHidden()
  await expect(log).toHaveText('رها، پاسخ')
})

test('a slow double tap does not answer the question that its first half has asked', async ({ page }) => {
  const ask = button(page, 'پرسش')
  const thumb = await restThumb(page, ask)
  await ask.tap()
  const sheet = page.getByRole('dialog', { name: 'پرسش' })
  await expect(sheet).not.toHaveAttribute('data-starting-style')
  await thumb.pass(550)
  await button(page, 'پاسخ').tap()
  await thumb.lift()
  await expectStill(page)
  await expect(page.locator('[role=status]')).toHaveText('')
  await expect(sheet).toBeVisible()
})

test('a sheet that still opens takes no tap, but a finger can scroll it and drag it away', async ({ page }) => {
  const ask = button(page, 'پرسش')
  const thumb = await restThumb(page, ask)
  await ask.tap()
  const sheet = page.getByRole('dialog', { name: 'پرسش' })
  await expect(sheet).not.toHaveAttribute('data-starting-style')
  await sheet.evaluate((panel) => {
    for (const slide of panel.getAnimations()) slide.finish()
  })
  const answer = sheet.getByRole('button', { name: 'پاسخ ردیف 3', exact: true })
  await thumb.doubleTap(60)
  await answer.tap()
  await page.touchscreen.tap(20, 20)

  const findTop = async () => (await answer.boundingBox())?.y ?? 0
  const top = await findTop()
  await moveFinger(page, answer, { stops: [{ y: -100 }] })
  await expect.poll(findTop).toBeLessThan(top - 50)
  await moveFinger(page, sheet.locator('[data-slot=drawer-handle]'), { stops: [{ y: 400 }] })
  await thumb.lift()
  await expect(sheet).toBeHidden()
  await expect(page.getByRole('status')).toHaveText('')
})

test('a tap on a grey button, or beside the buttons of the floating bar, presses nothing behind it', async ({
  page,
}) => {
  await button(page, 'ردیف 3').tap()
  const log = page.getByRole('status')
  await expect(log).toHaveText('ردیف 3')
  const box = await button(page, 'ذخیره').boundingBox()
  if (!box) throw new Error('There is no bar')
  await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2)
  await page.touchscreen.tap(box.x + box.width / 2, box.y - 10)
  await button(page, 'ردیف 4').tap()
  await expect(log).toHaveText('ردیف 3، ردیف 4')
})

test('a press that began on a grey button ends there, though the button wakes under the finger', async ({ page }) => {
  const box = await button(page, 'ذخیره').boundingBox()
  if (!box) throw new Error('There is no bar')
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  const browser = await page.context().newCDPSession(page)
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  await button(page, 'ردیف 5').evaluate((row: HTMLElement) => row.click())
  await expect(button(page, 'ذخیره')).toBeEnabled()
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await button(page, 'ردیف 4').tap()
  await expect(page.getByRole('status')).toHaveText('ردیف 5، ردیف 4')
  await button(page, 'ذخیره').tap()
  await expect(page.getByRole('status')).toHaveText('ردیف 5، ردیف 4، ذخیره')
})

test('a mouse that presses twice and is dragged away leaves nothing behind that eats its next click', async ({
  page,
}) => {
  const thumb = await restThumb(page, button(page, 'فعال‌سازی مجدد'))
  const shield = page.locator('[data-slot=press-shield]')
  await button(page, 'فعال‌سازی مجدد').click()
  await expect(shield).toBeAttached()
  await page.mouse.down()
  await thumb.lift()
  await page.mouse.move(5, 5)
  await page.mouse.up()
  await expect(shield).toHaveCount(0)
})
