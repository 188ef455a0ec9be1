import { expect, type Locator, type Page } from '@playwright/test'

/** As somebody who reads first: in a sheet's first moment a tap does nothing, and no machine can see that. */
export async function tapWhenOpen(target: Locator) {
  // A trial tap would reach the page, and make this one the second half of a double tap.
  await target.scrollIntoViewIfNeeded()
  await expect(target.page().locator('[data-slot=press-shield]')).toHaveCount(0)
  await target.tap()
}

/**
 * A thumb that rests over one place and taps there with real touches. Until it is lifted the browser's animations stand
 * still, so that a moment lasts however busy the machine is.
 */
export async function restThumb(page: Page, element: Locator) {
  await expect(page.locator('[data-slot=press-shield]')).toHaveCount(0)
  // A trial tap would make the first real one the second half of a double tap.
  await element.hover({ trial: true })
  const box = await element.boundingBox()
  if (!box) throw new Error('Nothing to press')
  const browser = await page.context().newCDPSession(page)
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  await browser.send('Animation.setPlaybackRate', { playbackRate: 0 })
  const tap = async () => {
    await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
    await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  const pass = (ms: number) =>
    page.evaluate((time) => {
      for (const moment of document.getAnimations()) moment.currentTime = Number(moment.currentTime) + time
    }, ms)
  return {
    /** Lets so much time go by. */
    pass,
    doubleTap: async (gapMs: number) => {
      await tap()
      await page.waitForTimeout(gapMs)
      await tap()
    },
    /** An impatient one. Between its taps the moments go on, each time as long as a quick thumb takes. */
    burst: async (taps: number) => {
      for (let count = 0; count < taps; count++) {
        await tap()
        await pass(180)
      }
    },
    lift: () => browser.send('Animation.setPlaybackRate', { playbackRate: 1 }),
  }
}
