import type { Locator } from '@playwright/test'
import { accounts, expect, test } from '../support/journey'
import { tapInTurn } from '../support/thumb'

const WHOLE = { width: 360, height: 640 }
const ABOVE_KEYBOARD = { width: 360, height: 400 }

/** The last line of the field is what the eye, and a finger, finds there. */
const isSeen = (field: Locator) =>
  field.evaluate((box) => {
    const { x, width, bottom } = box.getBoundingClientRect()
    return document.elementFromPoint(x + width / 2, bottom - 24) === box
  })

test('whatever is typed for a customer or a service is seen above the keyboard and the page’s buttons', async ({
  page,
  signIn,
}) => {
  await signIn(accounts.owner)
  const fields = page.getByRole('main').locator(':read-write')
  for (const [address, count] of [
    ['/customers/create', 4],
    ['/services/create/custom?name=حنا', 1],
    ['/services/toranj-haircut/edit', 3],
  ] as const) {
    await page.setViewportSize(WHOLE)
    await page.goto(address)
    await expect(fields).toHaveCount(count)
    for (const field of await fields.all()) {
      await page.setViewportSize(WHOLE)
      await tapInTurn(field)
      await page.setViewportSize(ABOVE_KEYBOARD)
      await expect.poll(() => isSeen(field)).toBe(true)
      await page.keyboard.type('1')
      expect(await isSeen(field)).toBe(true)
    }
  }
  const note = fields.last()
  for (let line = 0; line < 9; line++) await note.press('Enter')
  await expect.poll(() => isSeen(note)).toBe(true)

  // On to the next field with the keyboard open.
  await fields.first().focus()
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(fields.nth(1)).toBeFocused()
  await expect.poll(() => isSeen(fields.nth(1))).toBe(true)
})
