import { expect, type Locator, type Page, test } from '@playwright/test'

const HINT_KEY = 'kavendo_swipe_list_hint_seen_kit'

interface Path {
  /** How far the finger goes to the right, stop by stop. */
  by: number[]
  down?: number
  /** Milliseconds between two of the ten moves to a stop. */
  pace?: number
}

/** Moves a real finger: the browser itself decides between swiping and scrolling. */
async function swipe(page: Page, row: Locator, { by, down = 0, pace = 16 }: Path) {
  const box = await row.boundingBox()
  if (!box) throw new Error('The row is not on the page.')
  const start = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x = 0, y = 0) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: type === 'touchEnd' ? [] : [{ x: start.x + x, y: start.y + y }],
    })
  await touch('touchStart')
  let from = 0
  for (const stop of by) {
    for (let step = 1; step <= 10; step++) {
      await touch('touchMove', from + ((stop - from) * step) / 10, (down * step) / 10)
      await page.waitForTimeout(pace)
    }
    from = stop
  }
  // A finger that rests has no speed left when it leaves.
  if (pace > 0) await page.waitForTimeout(120)
  await touch('touchEnd')
}

const contentOf = (page: Page, title: string) => page.getByRole('button', { name: title, exact: false }).first()
const actionOf = (page: Page, title: string, name: string) =>
  page.locator('[data-slot="swipeable-row"]', { hasText: title }).getByRole('button', { name, exact: true })
const lastDone = (page: Page) => page.getByRole('status').filter({ hasText: 'آخرین کار' })

const isOpen = (row: Locator, open: boolean) => expect(row).toHaveAttribute('aria-expanded', String(open))

test.describe('rows that slide sideways', () => {
  test.beforeEach(async ({ page }) => {
    await page.addInitScript((key) => localStorage.setItem(key, 'true'), HINT_KEY)
    await page.goto('/kit.html?only=lists')
    await contentOf(page, 'کلاس آموزشی').scrollIntoViewIfNeeded()
  })

  test('a finger opens a row, presses its action, and drags an open row shut', async ({ page }) => {
    const row = contentOf(page, 'کلاس آموزشی')
    await swipe(page, row, { by: [-60] })
    await isOpen(row, true)
    await actionOf(page, 'کلاس آموزشی', 'حذف').tap()
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
    await isOpen(row, false)

    await swipe(page, row, { by: [60] })
    await isOpen(row, true)
    await swipe(page, row, { by: [-70] })
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
  })

  test('an open row never reaches its other side in one drag, and dragged on it runs its own action', async ({
    page,
  }) => {
    const row = contentOf(page, 'کلاس آموزشی')
    await swipe(page, row, { by: [-60] })
    await swipe(page, row, { by: [330], pace: 0 })
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')

    await swipe(page, row, { by: [-60] })
    await swipe(page, row, { by: [-100] })
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف کلاس آموزشی')
    await isOpen(row, false)
  })

  test('a full swipe that is taken back runs nothing', async ({ page }) => {
    const row = contentOf(page, 'سفر')
    await swipe(page, row, { by: [-200, -10] })
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')
    await swipe(page, row, { by: [-200] })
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
    await page.waitForTimeout(120)
    await page.mouse.up()
    await isOpen(row, true)
    await row.click()
    await isOpen(row, false)
    await expect(lastDone(page)).toHaveText('آخرین کار: هنوز هیچ')
    await row.click()
    await expect(lastDone(page)).toHaveText('آخرین کار: باز کردن نوبت پزشک')
  })

  test('one row is open at a time, and none after Escape, a press elsewhere or scrolling', async ({ page }) => {
    const first = contentOf(page, 'کلاس آموزشی')
    const second = contentOf(page, 'نوبت پزشک')
    await swipe(page, first, { by: [-60] })
    await swipe(page, second, { by: [60] })
    await isOpen(second, true)
    await isOpen(first, false)
    await page.keyboard.press('Escape')
    await isOpen(second, false)

    await swipe(page, first, { by: [-60] })
    await lastDone(page).tap()
    await isOpen(first, false)

    await swipe(page, first, { by: [-60] })
    await swipe(page, second, { by: [6], down: -120 })
    await isOpen(first, false)
    await isOpen(second, false)
  })

  test('the keyboard reaches the actions of a row', async ({ page }) => {
    const row = contentOf(page, 'مرخصی سالانه')
    await row.focus()
    await page.keyboard.press('ArrowLeft')
    await page.keyboard.press('Tab')
    await expect(actionOf(page, 'مرخصی سالانه', 'حذف')).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(lastDone(page)).toHaveText('آخرین کار: حذف مرخصی سالانه')
    await expect(row).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(lastDone(page)).toHaveText('آخرین کار: باز کردن مرخصی سالانه')
  })
})

test('a list shows once that its rows can be swiped', async ({ page }) => {
  await page.goto('/kit.html?only=lists')
  const row = contentOf(page, 'مرخصی سالانه')
  await row.scrollIntoViewIfNeeded()
  const place = () => row.evaluate((element) => element.getBoundingClientRect().x)
  const atRest = await place()
  await expect.poll(place, { intervals: [50] }).toBeLessThan(atRest - 30)
  await expect.poll(place).toBe(atRest)
  await expect.poll(() => page.evaluate((key) => localStorage.getItem(key), HINT_KEY)).toBe('true')
})
