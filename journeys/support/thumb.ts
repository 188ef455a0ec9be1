import { expect, type Locator, type Page } from '@playwright/test'
import { expectStill } from '../kit/kit-page'

/**
 * A quick thumb: it taps where a thing stands, whatever may lie above it, and half a second after its last tap. Sooner, it
 * would be half of a double tap.
 */
export async function tapInTurn(target: Locator) {
  const page = target.page()
  await target.scrollIntoViewIfNeeded()
  await expect(target).toBeEnabled()
  await expectStill(page)
  const box = await target.boundingBox()
  if (!box) throw new Error('Nothing to tap')
  await page.clock.fastForward(500)
  await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2)
}

/** Nothing moves or settles any further until the returned function is called: a moment that no machine can miss. */
export async function stopMotion(page: Page): Promise<() => Promise<void>> {
  const browser = await page.context().newCDPSession(page)
  await browser.send('Animation.enable')
  const play = async (playbackRate: number) => {
    await browser.send('Animation.setPlaybackRate', { playbackRate })
  }
  await play(0)
  return () => play(1)
}

/** The second half of a double click, once the page has answered the first. */
export async function clickAgain(page: Page) {
  await page.mouse.down({ clickCount: 2 })
  await page.mouse.up({ clickCount: 2 })
}
