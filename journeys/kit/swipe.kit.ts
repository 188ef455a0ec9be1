/*
 * Swipes rows of the lists page with a finger, a mouse and the keyboard, and reads from a status
 * line which action ran last. A short drag opens a row, a long one runs its action, and an open
 * row shuts again in several ways. Drags use viewport coordinates and scrolling shuts a row, so
 * rows are brought into sight first, and isOpen waits for the slide to end before the next step.
 * The hint about swiping is switched off through local storage, except in the last test, which is
 * about the hint itself.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { dragFinger, expectStill, openKit } from './kit-page'

const HINT_KEY = 'kavendo_swipe_list_hint_seen_kit'

/** How far the finger goes to the right, stop by stop. */
const swipe = (page: Page, row: Locator, ...stops: number[]) =>
  dragFinger(page, row, { stops: stops.map((x) => ({ x })) })

const contentOf = (page: Page, title: string) => page.getByRole('button', { name: title, exact: false }).first()
const actionOf = (page: Page, title: string, name: string) =>
  page.locator('[data-slot="swipeable-row"]', { hasText: title }).getByRole('button', { name, exact: true })
/**
 * The filter picks the line that starts with "last action" from whatever else has the status role.
 */
const lastDone = (page: Page) => page.getByRole('status').filter({ hasText: 'آخرین کار' })

/** Also waits for the slide to end: Playwright scrolls the page to get at what still moves, and scrolling shuts a row. */
async function isOpen(row: Locator, open: boolean) {
  await expect(row).toHaveAttribute('aria-expanded', String(open))
  await expectStill(row.page())
}

test.describe('rows that slide sideways', () => {
  test.beforeEach(async ({ page }) => {
    // Has to be registered before openKit loads the page, or the list would nudge its rows during
    // the drags.
    await page.addInitScript((key) => localStorage.setItem(key, 'true'), HINT_KEY)
    await openKit(page, 'lists')
    await contentOf(page, 'کلاس آموزشی').scrollIntoViewIfNeeded()
  })

  test('a finger opens a row, presses its action, and drags an open row shut', async ({ page }) => {
    const row = contentOf(page, 'کلاس آموزشی')
    await swipe(page, row, -60)
    await isOpen(row, true)
    await actionOf(page, 'کلاس آموزشی', 'حذف').tap()
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
    await isOpen(row, false)

    await swipe(page, row, 60)
    await isOpen(row, true)
    // The row is open to the right, so dragging left only shuts it. The log must still show the
    // delete from before.
    await swipe(page, row, -70)
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
  })

  test('an open row never reaches its other side in one drag, and dragged on it runs its own action', async ({
    page,
  }) => {
    const row = contentOf(page, 'کلاس آموزشی')
    await swipe(page, row, -60)
    // 330 pixels at speed would be enough for a full swipe from rest, but an open row stops at
    // shut.
    await dragFinger(page, row, { stops: [{ x: 330 }], flick: true })
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')

    await swipe(page, row, -60)
    // Starts where the first drag left the row, so the distances add up. 60 pixels alone only open
    // it.
    await swipe(page, row, -100)
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
    await isOpen(row, false)
  })

  test('a full swipe that is taken back runs nothing', async ({ page }) => {
    const row = contentOf(page, 'سفر')
    // Stops are measured from where the finger went down: it goes 200 to the left and returns to
    // 10 before it lifts.
    await swipe(page, row, -200, -10)
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')
    await swipe(page, row, -200)
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف سفر')
  })

  test('a mouse drag does not press the row when it ends', async ({ page }) => {
    const row = contentOf(page, 'نوبت پزشک')
    const box = await row.boundingBox()
    if (!box) throw new Error('The row is not on the page.')
    const [x, y] = [box.x + 200, box.y + 30]
    await page.mouse.move(x, y)
    await page.mouse.down()
    await page.mouse.move(x + 70, y, { steps: 10 })
    // A rest before letting go, so that the drag does not end as a flick.
    await page.waitForTimeout(120)
    await page.mouse.up()
    await isOpen(row, true)
    // The first click on an open row only shuts it. The second one presses the row.
    await page.mouse.click(x, y)
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')
    await page.mouse.click(x, y)
    await expect(lastDone(page)).toHaveText('آخرین کار: باز کردن نوبت پزشک')
  })

  test('one row is open at a time, and none after Escape, a press elsewhere or scrolling', async ({ page }) => {
    const first = contentOf(page, 'کلاس آموزشی')
    const second = contentOf(page, 'نوبت پزشک')
    await swipe(page, first, -60)
    await swipe(page, second, 60)
    await isOpen(second, true)
    await isOpen(first, false)
    await page.keyboard.press('Escape')
    await isOpen(second, false)

    await swipe(page, first, -60)
    await isOpen(first, true)
    await lastDone(page).tap()
    await isOpen(first, false)

    await swipe(page, first, -60)
    await isOpen(first, true)
    // Mostly vertical, so the browser scrolls. That shuts the first row, and the 6 pixels sideways
    // must not open the second.
    await dragFinger(page, second, { stops: [{ x: 6, y: -120 }] })
    await isOpen(first, false)
    await isOpen(second, false)
  })

  test('the keyboard reaches the actions of a row once it is open', async ({ page }) => {
    const row = contentOf(page, 'مرخصی سالانه')
    await row.focus()
    // The actions of a shut row are not in the tab order: Tab goes straight to the next row.
    await page.keyboard.press('Tab')
    await expect(contentOf(page, 'کلاس آموزشی')).toBeFocused()
    await page.keyboard.press('Shift+Tab')
    await page.keyboard.press('ArrowLeft')
    await page.keyboard.press('Tab')
    await expect(actionOf(page, 'مرخصی سالانه', 'حذف')).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف مرخصی سالانه')
    // The focused button goes out of reach when the row shuts, so focus has to return to the row
    // for the next Enter.
    await expect(row).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(lastDone(page)).toHaveText('آخرین کار: باز کردن مرخصی سالانه')
  })
})

// Stands outside the group above, so the key is not set and the hint can show.
test('a list shows once that its rows can be swiped', async ({ page }) => {
  await openKit(page, 'lists')
  const row = contentOf(page, 'مرخصی سالانه')
  // The nudge is over in under a second: the page itself notes where the row was sent.
  const offsets = await row.evaluateHandle((content) => {
    const noted: string[] = []
    const note = () => noted.push(getComputedStyle(content).getPropertyValue('--swipe-offset'))
    new MutationObserver(note).observe(content.parentElement ?? content, { attributeFilter: ['style'] })
    return noted
  })
  await row.scrollIntoViewIfNeeded()
  await expect.poll(() => offsets.jsonValue()).toEqual(['-38px', '0px'])
  await expect.poll(() => page.evaluate((key) => localStorage.getItem(key), HINT_KEY)).toBe('true')
})
