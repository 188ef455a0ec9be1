import { expect, type Locator, type Page } from '@playwright/test'

/** One family of the kit page, once it is drawn in its own font. */
export async function openKit(page: Page, family: string) {
  await page.goto(`/kit.html?only=${family}`)
  // Dozens of spinners and grey shapes on one page keep a machine without a graphics card painting for ever.
  await page.addStyleTag({ content: '[class*="animate-"] { animation: none !important }' })
  await page.locator('article').first().waitFor()
  await page.evaluate(() => document.fonts.ready.then(() => undefined))
}

/** Waits until nothing slides or fades any more. */
export async function expectStill(page: Page) {
  const isMoving = () =>
    document.querySelector('[data-starting-style], [data-ending-style]') !== null ||
    document.getAnimations().some((motion) => motion.playState === 'running')
  await expect.poll(() => page.evaluate(isMoving)).toBe(false)
}

interface Way {
  /** Where the finger goes from the middle of the element, stop by stop. */
  stops: { x?: number; y?: number }[]
  /** It leaves the glass at speed, where otherwise it rests first. */
  flick?: boolean
}

/** Moves a real finger: the browser itself decides between swiping and scrolling, and snaps. */
export async function dragFinger(page: Page, element: Locator, way: Way) {
  await expectStill(page)
  await moveFinger(page, element, way)
}

export async function moveFinger(page: Page, element: Locator, { stops, flick = false }: Way) {
  const box = await element.boundingBox()
  if (!box) throw new Error('Nothing to drag')
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove', x: number, y: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: box.x + box.width / 2 + x, y: box.y + box.height / 2 + y }],
    })
  await touch('touchStart', 0, 0)
  let from = { x: 0, y: 0 }
  for (const { x = 0, y = 0 } of stops) {
    for (let step = 1; step <= 10; step++) {
      await touch('touchMove', from.x + ((x - from.x) * step) / 10, from.y + ((y - from.y) * step) / 10)
    }
    from = { x, y }
  }
  if (!flick) await page.waitForTimeout(150)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}
