/*
 * Checks which taps count when a press changes what lies under the finger. Touches go to the
 * browser through a DevTools session with timestamps of their own, so the gaps between taps do not
 * depend on the speed of the machine. The page logs what was pressed in a status element, joined
 * by "، ", and comparing that whole text shows a press too many as well as one that is missing.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { expectStill, openKit } from './kit-page'

test.beforeEach(({ page }) => openKit(page, 'presses'))

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** A finger has a clock of its own: its taps come so many seconds after the first one, however busy the machine is. */
async function createFinger(page: Page) {
  const browser = await page.context().newCDPSession(page)
  // The protocol counts in seconds, Date.now() in milliseconds. The seconds of a tap run from
  // here, so a test has to pass them in rising order.
  const start = Date.now() / 1000
  return async (seconds: number, { x, y }: { x: number; y: number }) => {
    const timestamp = start + seconds
    // Both are sent without waiting for an answer in between, since a busy page would hold back
    // the reply to touchStart and with it the release.
    await Promise.all([
      browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }], timestamp }),
      browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp }),
    ])
  }
}

async function findMiddle(element: Locator) {
  // Scroll first, then measure: the box is relative to the viewport, and the point is no longer
  // right once the page scrolls.
  await element.scrollIntoViewIfNeeded()
  const box = await element.boundingBox()
  if (!box) throw new Error('Nothing to press')
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}

for (const { first, pressed } of [
  { first: 'تأیید رها', pressed: 'رها' },
  { first: 'فعال‌سازی مجدد', pressed: 'فعال' },
  { first: 'بعدی', pressed: 'صفحه 2' },
]) {
  test(`a double tap on "${first}" does not press what comes in its place, a later tap does`, async ({ page }) => {
    const log = page.getByRole('status')
    const place = await findMiddle(button(page, first))
    const tap = await createFinger(page)
    // None of these gaps is longer than 0.4 seconds, and only the first tap may count. The one at
    // 1.4 comes 0.6 seconds after its forerunner and is a press of its own.
    for (const seconds of [0, 0.08, 0.4, 0.8]) await tap(seconds, place)
    await expect(log).toHaveText(pressed)
    await tap(1.4, place)
    await expect(log).toHaveText(new RegExp(`^${pressed}، `))
  })
}

test('what stays as it is counts every tap, at any pace', async ({ page }) => {
  const place = await findMiddle(button(page, 'ردیف 3'))
  const tap = await createFinger(page)
  for (const seconds of [0, 0.2, 0.4, 1]) await tap(seconds, place)
  await expect(page.getByRole('status')).toHaveText('ردیف 3، ردیف 3، ردیف 3، ردیف 3')
})

for (const isBusy of [false, true]) {
  test(`a double tap on a switch turns it on${isBusy ? ', also on a busy phone' : ', and a later tap off again'}`, async ({
    page,
  }) => {
    const place = await findMiddle(page.getByRole('switch', { name: 'یادآوری' }))
    const tap = await createFinger(page)
    if (isBusy) {
      await page.evaluate(() => {
        // The timer lets evaluate return before the page blocks for 700 ms, so both taps arrive
        // while it is stuck and only their timestamps tell them apart.
        setTimeout(() => {
          const end = performance.now() + 700
          while (performance.now() < end);
        })
      })
    }
    await Promise.all([tap(0, place), tap(0.14, place)])
    await expect(page.getByRole('status')).toHaveText('روشن')
    await tap(0.8, place)
    await expect(page.getByRole('status')).toHaveText('روشن، خاموش')
  })
}

test('a tap that was made before a final question could be read does not answer it, a later one does', async ({
  page,
}) => {
  const place = await findMiddle(button(page, 'پرسش'))
  await page.evaluate(() => {
    const beBusy = () => {
      const end = performance.now() + 900
      while (performance.now() < end);
    }
    // Blocks the page for 900 ms after the first click, so the tap stamped 0.6 was made before the
    // question could be seen.
    addEventListener('click', beBusy, { once: true })
  })
  const tap = await createFinger(page)
  await tap(0, place)
  await expect(button(page, 'پاسخ')).toBeVisible()
  await expectStill(page)
  // The first has waited since before the question showed.
  for (const seconds of [0.6, 1.5]) await tap(seconds, place)
  await expectStill(page)
  await tap(60, place)
  await expect(page.getByRole('status')).toHaveText('پاسخ')
})

test('a sheet on its way out takes no tap, and lets none through to the page behind it', async ({ page }) => {
  const log = page.getByRole('status')
  // Measured before the sheet opens, because this button lies behind it. The points in the sheet
  // are taken once it has stopped sliding.
  const behind = await findMiddle(button(page, 'تأیید رها'))
  await button(page, 'پرسش').tap()
  await expectStill(page)
  const sheet = page.getByRole('dialog', { name: 'پرسش' })
  const answer = await findMiddle(button(page, 'پاسخ'))
  const other = await findMiddle(button(page, 'پاسخ ردیف 3'))

  // The browser's animations stand still, so that the moment lasts however busy the machine is.
  const browser = await page.context().newCDPSession(page)
  await browser.send('Animation.setPlaybackRate', { playbackRate: 0 })
  const tap = await createFinger(page)
  await tap(1, answer)
  await expect(sheet).toHaveAttribute('data-ending-style')
  await tap(1.1, answer)
  await tap(2, other)
  await tap(3, behind)
  // The sheet can't finish leaving while animations stand still, so they have to run again before
  // it is expected to be hidden.
  await browser.send('Animation.setPlaybackRate', { playbackRate: 1 })
  await expect(sheet).toBeHidden()
  await expect(log).toHaveText('پاسخ')

  await tap(4, behind)
  await expect(log).toHaveText('پاسخ، رها')
})

test('a tap on a grey button, or beside the buttons of the floating bar, presses nothing behind it', async ({
  page,
}) => {
  const bar = await findMiddle(button(page, 'ذخیره'))
  const tap = await createFinger(page)
  await tap(0, await findMiddle(button(page, 'ردیف 3')))
  await tap(1, bar)
  // 36 pixels above the middle of the button is still on the bar, but beside its buttons.
  await tap(2, { ...bar, y: bar.y - 36 })
  await tap(3, await findMiddle(button(page, 'ردیف 4')))
  await expect(page.getByRole('status')).toHaveText('ردیف 3، ردیف 4')
})
