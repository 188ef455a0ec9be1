/*
 * Checks typing on a phone: that the field in use stays in sight above the keyboard, and that
 * digits which a keyboard composes end up as the right value. The open keyboard is played by a
 * shorter viewport, and composition by browser protocol commands or by hand-made events. What the
 * fields show is compared with what the server holds, before and after a composition ends.
 */
import type { Locator } from '@playwright/test'
import { toPersianDigits } from '../../src/shared/digits'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import type { Service } from '../../src/shared/lib/api/openapi/records/services'
import { accounts, expect, field, SALON, test } from '../support/journey'
import { tapInTurn } from '../support/thumb'

const WHOLE = { width: 360, height: 640 }
const ABOVE_KEYBOARD = { width: 360, height: 400 }

/** The last line of the field is what the eye, and a finger, finds there. */
const isSeen = (field: Locator) =>
  field.evaluate((box) => {
    const { x, width, bottom } = box.getBoundingClientRect()
    // The topmost element at a point 24 pixels above the box's lower edge has to be the box
    // itself. In a viewport 400 high, a box ending at 380 is probed at 356; one ending at 430 is
    // probed at 406, outside the view, where null is found. A button bar lying over the box fails
    // the check as well.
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
    // The list of fields is taken without waiting, so the count has to be right first or fields
    // that come late would be skipped.
    await expect(fields).toHaveCount(count)
    for (const field of await fields.all()) {
      await page.setViewportSize(WHOLE)
      await tapInTurn(field)
      await page.setViewportSize(ABOVE_KEYBOARD)
      await expect.poll(() => isSeen(field)).toBe(true)
      await page.keyboard.type('1')
      // Asked once and not polled, because typing must not push the field out of sight even for a
      // moment.
      expect(await isSeen(field)).toBe(true)
    }
  }
  // The loop ended on the edit page of a service, so this is the last field there, and nine new
  // lines make its text outgrow the box's first height.
  const note = fields.last()
  for (let line = 0; line < 9; line++) await note.press('Enter')
  await expect.poll(() => isSeen(note)).toBe(true)

  // On to the next field with the keyboard open.
  await fields.first().focus()
  // It takes two presses, as something else that can be focused stands between the first two
  // fields.
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(fields.nth(1)).toBeFocused()
  await expect.poll(() => isSeen(fields.nth(1))).toBe(true)
})

/** As a phone's keyboard with suggestions: each key sends the whole word anew, until the word is done. */
async function compose(box: Locator, word: string) {
  const keyboard = await box.page().context().newCDPSession(box.page())
  await box.focus()
  for (let end = 1; end <= word.length; end++) {
    const text = word.slice(0, end)
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: end, selectionEnd: end })
  }
  // Ending the word is left to the caller, so that a test can look at the page while the
  // composition is still open.
  return () => keyboard.send('Input.insertText', { text: word })
}

test('a number that the keyboard composes finds its customer, and a price is stored as it was typed', async ({
  page,
  salon,
  signIn,
}) => {
  const [customer] = await salon.call<Customer[]>(accounts.owner, 'GET', `${SALON}/customers`)
  await signIn(accounts.owner)
  await page.goto('/customers/list')
  const search = page.getByRole('searchbox')
  const typed = toPersianDigits(customer?.phone ?? '')
  const finish = await compose(search, typed)
  // During the composition the field must keep the Persian digits as they were sent, yet the
  // search already finds the one customer. Only the end of the word turns them into the stored
  // form.
  await expect(search).toHaveValue(typed)
  await expect(page.getByText('۱ مشتری', { exact: true })).toBeVisible()
  await finish()
  await expect(search).toHaveValue(customer?.phone ?? '')

  await page.goto('/services/toranj-haircut/edit')
  const price = field(page, 'قیمت')
  await price.fill('')
  await (await compose(price, '۱۲۵۰۰۰'))()
  await expect(price).toHaveValue('۱۲۵٬۰۰۰')
  // The caret stands after the first digit of 125,000. Adding 3 gives 1,325,000 and then 4 gives
  // 13,425,000, which works only if the caret stays behind the new digit while the separators
  // move.
  await price.evaluate((box: HTMLInputElement) => box.setSelectionRange(1, 1))
  for (const digit of '۳۴') await (await compose(price, digit))()
  await expect(price).toHaveValue('۱۳٬۴۲۵٬۰۰۰')
  await page.locator('[type=submit]').click()
  // In rials.
  const readPrice = () => salon.call<Service>(accounts.owner, 'GET', `${SALON}/services/toranj-haircut`)
  // The field's 13,425,000 is stored times ten.
  await expect.poll(readPrice).toMatchObject({ price: 134_250_000 })
})

test('an older Firefox puts the last digits in as the composition ends, and tells of them afterwards', async ({
  page,
  signIn,
}) => {
  await signIn(accounts.owner)
  await page.goto('/services/toranj-haircut/edit')
  const price = field(page, 'قیمت')
  await price.fill('')
  await price.evaluate((box: HTMLInputElement) => {
    // Calls the browser's own setter, so a value property that a UI library may have laid over
    // this box does not notice the write, just as with real typing.
    const put = (text: string) => Reflect.set(HTMLInputElement.prototype, 'value', text, box)
    const tell = (isComposing: boolean) => box.dispatchEvent(new InputEvent('input', { bubbles: true, isComposing }))
    box.dispatchEvent(new CompositionEvent('compositionstart', { bubbles: true }))
    put('۱۲۵۰')
    tell(true)
    // No input event follows this write before the composition ends. An app that trusts the last
    // event would still hold 1250, so the full 125000 has to survive until the late event.
    put('۱۲۵۰۰۰')
    box.dispatchEvent(new CompositionEvent('compositionend', { bubbles: true }))
    tell(false)
  })
  await expect(price).toHaveValue('۱۲۵٬۰۰۰')
})
