/*
 * Follows a salon's public page from choosing its address to its pictures, colours and booking
 * rules. Tests act in the page, then compare with the record read through stored, or with the
 * number of requests that salon.calls() reports. Several go offline or hold a request back to see
 * what happens to a change still under way: whether it is withdrawn, merged with later ones or
 * kept when the page is left. Pictures and the printed card are judged by their decoded pixels,
 * for which readPicture draws them in the page.
 */
import { readFile } from 'node:fs/promises'
import type { Locator, Page } from '@playwright/test'
import jsQR from 'jsqr'
import type { BusinessSettings } from '../../src/shared/lib/api/openapi/records/business'
import { accounts, button, expect, field, holdBack, persian, type Salon, sheet, test, toggle } from '../support/journey'
import { portraitPhoto, readPicture, transparentPicture } from './pictures'

const BUSINESS = '/business/toranj'
const stored = (salon: Salon) => salon.call<BusinessSettings>(accounts.owner, 'GET', BUSINESS)

/**
 * Opens the QR sheet itself, so the sheet must be closed beforehand. The downloaded JPEG becomes a
 * data address that the page can draw; at a width of 360 its RGBA bytes have the form jsQR reads.
 * Where no code is found the result is undefined, and the comparison in the test fails.
 */
async function scanSavedCard(page: Page) {
  await button(page, 'نمایش کد QR').click()
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'دانلود بنر QR').click()])
  expect(download.suggestedFilename()).toBe('kavendo-booking-qr.jpg')
  const jpeg = await readFile(await download.path(), 'base64')
  const { data, width, height } = await readPicture(page, `data:image/jpeg;base64,${jpeg}`, 360)
  return jsQR(data, width, height)?.data
}

test('a new salon chooses its address, publishes its page and prints its card', async ({ page, salon, signIn }) => {
  // The other salon takes this address first, so that the second attempt below collides with it.
  await salon.call(accounts.owner, 'PATCH', `${BUSINESS}/booking/slug`, { slug: 'taken' })
  const { id } = await salon.call<{ id: string }>(accounts.newcomer, 'POST', '/business', { name: 'سالن مینا' })
  await signIn(accounts.newcomer)
  await page.goto('/dashboard')
  const dashboardRow = page.getByRole('main').getByText(persian('وب‌سایت')).first()
  await dashboardRow.click()

  await button(page, 'تنظیم آدرس').click()
  const slug = field(page, 'نام وب‌سایت')
  for (const [typed, words] of [
    ['my--salon', 'این نام قابل استفاده نیست.'],
    ['taken', 'کسب‌وکار دیگری برداشته است'],
  ] as const) {
    await slug.fill(typed)
    await button(page, 'ذخیره آدرس').click()
    await expect(slug).toHaveAccessibleDescription(persian(words))
  }
  // Spaces around the name are cut off and a single hyphen is allowed, as the scanned address
  // proves.
  await slug.fill(' my-salon ')
  await button(page, 'ذخیره آدرس').click()
  await expect(page.getByText(persian('آدرس وب‌سایت ذخیره شد.')).first()).toBeVisible()
  await page.getByRole('switch').click()
  await expect(page.getByRole('switch')).toBeChecked()
  await button(page, 'کپی آدرس').click()
  await expect(page.getByText(persian('آدرس وب‌سایت کپی شد.')).first()).toBeVisible()
  expect(await scanSavedCard(page)).toBe('https://my-salon.salon.example')

  await page.keyboard.press('Escape')
  await expect(button(page, 'دانلود بنر QR')).toBeHidden()
  await page.goBack()
  await expect(page.getByText('مینا', { exact: false }).locator('visible=true').first()).toBeVisible()
  await expect(dashboardRow).toBeHidden()

  // 127 pairs of a letter and a space plus a last letter make 255 characters. The card must still
  // scan with such a name.
  await salon.call(accounts.newcomer, 'PATCH', `/business/${id}`, { name: 'ش '.repeat(127).concat('ش') })
  await page.goto('/settings/website')
  expect(await scanSavedCard(page)).toBe('https://my-salon.salon.example')
})

test('an app that stays open shows the address that a colleague has changed', async ({ page, salon, signIn }) => {
  const changeAddress = (slug: string) => salon.call(accounts.manager, 'PATCH', `${BUSINESS}/booking/slug`, { slug })
  await signIn(accounts.owner)
  await page.goto('/settings')
  await expect(page.getByRole('main').getByText('فعال').first()).toBeVisible()
  await changeAddress('new-door')
  await button(page.getByRole('main'), 'وب‌سایت', { exact: false }).first().click()
  await expect(page.getByText('https://new-door.salon.example')).toBeVisible()

  await changeAddress('newer-door')
  // This time the page stays open: eleven minutes pass and the document reports a change of
  // visibility, which has to be enough to fetch the new address.
  await page.clock.fastForward('11:00')
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange', { bubbles: true })))
  await expect(page.getByText('https://newer-door.salon.example')).toBeVisible()
})

test('an address that is given up offline is not stored later', async ({ page, context, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/settings/website/publish')
  // Offline the request cannot finish, so the disabled field is the sign that the save is pending.
  const save = async (slug: string) => {
    await button(page, 'ویرایش آدرس').click()
    await field(page, 'نام وب‌سایت').fill(slug)
    await button(page, 'ذخیره آدرس').click()
    await expect(field(page, 'نام وب‌سایت')).toBeDisabled()
  }
  await expect(button(page, 'ویرایش آدرس')).toBeEnabled()
  await context.setOffline(true)
  await save('given-up')
  // Cancelling withdraws the pending save, while Escape further down merely closes the sheet and
  // leaves it pending.
  await button(page, 'انصراف').click()
  await save('kept')
  await page.keyboard.press('Escape')
  await button(page, 'ویرایش آدرس').click()
  await expect(field(page, 'نام وب‌سایت')).toHaveValue('kept')
  await context.setOffline(false)
  await expect.poll(async () => (await stored(salon)).slug).toBe('kept')
  // A single request means that 'given-up' was not even sent and then overwritten.
  expect((await salon.calls())['PATCH /v1/business/:businessId/booking/slug']).toBe(1)
})

test('a rule that is half typed never reaches the service', async ({ page, signIn }) => {
  const sent: number[][] = []
  page.on('request', (request) => {
    if (request.method() !== 'PATCH') return
    const { minAdvance, maxAdvance } = request.postDataJSON()
    // Milliseconds become hours and days: 86,400,000 is 24 as the minimum in hours and 1 as the
    // maximum in days.
    sent.push([minAdvance / 3_600_000, maxAdvance / 86_400_000])
  })
  await signIn(accounts.owner)
  await page.goto('/settings/website/booking')
  const [hours, days] = [field(page, 'حداقل فاصله'), field(page, 'حداکثر روزهای')]
  const storedDays = Number(await days.inputValue())

  await hours.fill('200')
  await hours.blur()
  await expect(page.getByText('حداکثر ۱۶۸ ساعت (۷ روز)')).toBeVisible()

  const release = await holdBack(page, /\/booking$/)
  // Leaving the hours starts a save that is held back. Tab selects the days, Backspace empties
  // them and a 6 is typed, the first half of 60. That request must carry the stored days, not the
  // 6.
  await hours.fill('۲۴')
  await page.keyboard.press('Tab')
  await page.keyboard.press('Backspace')
  await page.keyboard.type('6')
  await expect(hours).toBeDisabled()
  release()
  await expect(hours).toBeEnabled()
  await page.keyboard.type('0')
  // The record is read before it is written.
  const saved = page.waitForResponse((answer) => answer.request().method() === 'PATCH')
  await days.blur()
  await saved

  await page.reload()
  await expect(hours).toHaveValue('24')
  await expect(days).toHaveValue('60')
  // Neither the refused 200 nor the half typed 6 turns up, and the Persian ۲۴ arrives as the
  // number 24.
  expect(sent).toEqual([
    [24, storedDays],
    [24, 60],
  ])
})

test('a rule that is changed three times offline ends as it was set last', async ({ page, context, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/settings/website/booking')
  const staff = toggle(page, 'انتخاب پرسنل')
  await expect(staff).toBeChecked()
  await context.setOffline(true)
  // From on: off, on, off. Three queued requests would give the same end, so the count of one is
  // checked too.
  await staff.click()
  await staff.click()
  await staff.click()
  await expect(staff).not.toBeChecked()
  await context.setOffline(false)
  await expect.poll(async () => (await salon.calls())['PATCH /v1/business/:businessId/booking']).toBe(1)
  await page.reload()
  await expect(staff).not.toBeChecked()
})

test('photos are stored square, upright and white behind, beside a colleague’s', async ({ page, salon, signIn }) => {
  await salon.call(accounts.owner, 'PATCH', BUSINESS, { galleryImages: [] })
  await signIn(accounts.owner)
  await page.goto('/settings/website/appearance')
  const gallery = page.locator('input[type=file][multiple]')

  // The first is turned down by its type. The second claims to be a JPEG and fails when its bytes
  // are decoded.
  for (const [name, mimeType, words] of [
    ['moving.gif', 'image/gif', 'فقط تصویر JPEG، PNG یا WebP قابل بارگذاری است.'],
    ['text.jpg', 'image/jpeg', 'این تصویر قابل خواندن نیست.'],
  ] as const) {
    await gallery.setInputFiles({ name, mimeType, buffer: Buffer.from('no picture') })
    await expect(page.getByText(words)).toBeVisible()
  }

  await gallery.setInputFiles([await portraitPhoto(page), await transparentPicture(page)])
  const theirs = new URL('/logo-192x192.png', page.url()).href
  // Stored while the two pictures wait to be confirmed. A save built on the gallery as first read
  // would drop this one.
  await salon.call(accounts.manager, 'PATCH', BUSINESS, { galleryImages: [theirs] })
  for (const position of ['تصویر ۱ از ۲', 'تصویر ۲ از ۲']) {
    await expect(page.getByText(position)).toBeVisible()
    await button(page, 'تأیید تصویر').click()
  }
  await expect(page.getByText('۳ از ۲۰ تصویر')).toBeVisible()
  expect((await salon.calls())['POST /v1/business/:businessId/uploads/booking-gallery']).toBe(1)

  const [first, photoAddress = '', logoAddress = ''] = (await stored(salon)).galleryImages ?? []
  const [photo, logo] = [await readPicture(page, photoAddress, 20), await readPicture(page, logoAddress, 20)]
  expect([first, photo.height, logo.height]).toEqual([theirs, 20, 20])
  // At 20 by 20, red fills the upper half. Had the turn been ignored, red would lie on the left
  // and both points would swap their colours: (17, 2) blue and (2, 17) red. The logo's right half
  // was transparent and has to read as white; without a background it would read as black.
  expect({ top: photo.colourAt(17, 2), bottom: photo.colourAt(2, 17), behind: logo.colourAt(17, 10) }).toEqual({
    top: [1, 0, 0],
    bottom: [0, 0, 1],
    behind: [1, 1, 1],
  })

  await page.getByRole('listitem').getByRole('button', { name: 'حذف تصویر' }).first().click()
  await button(page, 'حذف').click()
  await expect(page.getByText('۲ از ۲۰ تصویر')).toBeVisible()
  await expect.poll(async () => (await stored(salon)).galleryImages).toEqual([photoAddress, logoAddress])
})

test('pictures that were removed offline stay away when the page is left and opened again', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await signIn(accounts.owner)
  await page.goto('/settings/website')
  const [first, second] = ['/logo-192x192.png', '/logo-512x512.png'].map((path) => new URL(path, page.url()).href)
  const third = new URL('/favicon.ico', page.url()).href
  await salon.call(accounts.owner, 'PATCH', BUSINESS, { coverImage: first, galleryImages: [first, second, third] })
  const open = () => button(page, 'ظاهر', { exact: false }).click()
  // Offline the removal stays pending; the sheet is closed over it to show that this does not call
  // it off.
  const remove = async (picture: Locator) => {
    await picture.click()
    await button(page, 'حذف').click()
    await expect(button(page, 'در حال حذف', { exact: false })).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(sheet(page)).toBeHidden()
  }
  const expectRemoved = async () => {
    await expect(page.getByText(persian('هنوز تصویر پس‌زمینه ندارید'))).toBeVisible()
    await expect(page.getByText('۱ از ۲۰ تصویر')).toBeVisible()
  }
  await open()
  await expect(page.getByText('۳ از ۲۰ تصویر')).toBeVisible()
  await context.setOffline(true)
  await remove(button(page, 'حذف تصویر').first())
  // The places count in the shrinking list: 0 removes first, leaving second and third, and 1 then
  // removes third.
  for (const place of [0, 1]) {
    await remove(page.getByRole('listitem').getByRole('button', { name: 'حذف تصویر' }).nth(place))
  }
  await expectRemoved()
  await page.goBack()
  await open()
  await expectRemoved()

  await context.setOffline(false)
  await expect
    .poll(async () => [(await stored(salon)).coverImage, (await stored(salon)).galleryImages])
    .toEqual([null, [second]])
  await expectRemoved()
})

test('an owner chooses the page’s colours and its cover', async ({ page, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/settings/website/appearance')
  const release = await holdBack(page, /\/v1\/business\/toranj$/, 'PATCH')
  await page.getByRole('radio', { name: 'شرابی و رز' }).click()
  await expect(page.getByRole('status')).toHaveText('در حال ذخیره…')
  release()
  await expect(page.getByRole('status')).toHaveText('ذخیره شد')
  await page.locator('input[type=file]:not([multiple])').setInputFiles(await portraitPhoto(page))
  await expect(button(page, 'تأیید تصویر')).toBeEnabled()
  // A flick down to the photo's upper half that is over before the next drawing.
  await page.getByTestId('cropper').evaluate((frame) => {
    // The keys keep their order, so press, move and release run in one go. Moving down by 300
    // pixels brings the upper, red part of the photo into the frame.
    for (const [type, clientY] of Object.entries({ mousedown: 0, mousemove: 300, mouseup: 300 })) {
      frame.dispatchEvent(new MouseEvent(type, { bubbles: true, clientY }))
    }
  })
  await expect(page.getByTestId('container').locator('img')).toHaveAttribute('style', /translate\(0px, [1-9]/)
  await button(page, 'تأیید تصویر').click()
  const cover = page.getByRole('img', { name: persian('تصویر پس‌زمینه') })
  await expect(cover).toHaveAttribute('src', /__demo\/files/)
  await expect.poll(async () => (await stored(salon)).coverImage).toBe(await cover.getAttribute('src'))
  const { colorSchema, coverImage } = await stored(salon)
  const picture = await readPicture(page, coverImage ?? '', 24)
  // The cover is about 24 by 10. The upright photo is 3000 by 4000, so a centred cut of 3000 by
  // 1250 would change from red to blue in its middle and show blue in row 8; red there proves the
  // shift.
  expect([colorSchema, picture.height, picture.colourAt(12, 8)]).toEqual(['burgundy-rose', 10, [1, 0, 0]])

  await button(page, 'حذف تصویر').first().click()
  await button(page, 'حذف').click()
  await expect(page.getByText(persian('هنوز تصویر پس‌زمینه ندارید'))).toBeVisible()
})

test('the address is sent to a messenger, and copied where the clipboard refuses', async ({ page, signIn }) => {
  const address = 'https://toranj.salon.example'
  // Set before the first page loads, so the app meets a clipboard that refuses and has to copy
  // another way.
  await page.addInitScript(() => {
    navigator.clipboard.writeText = () => Promise.reject(new Error('Refused'))
  })
  // Set on the context, because the messenger opens in a page of its own. Its address is answered
  // with an empty body and no messenger is contacted.
  await page.context().route(/[?&]text=/, (route) => route.fulfill({ body: '' }))
  await signIn(accounts.owner)
  await page.goto('/settings/website/publish')

  await button(page, 'کپی آدرس').click()
  await expect(page.getByText(persian('آدرس وب‌سایت کپی شد.')).first()).toBeVisible()
  await button(page, 'ویرایش آدرس').click()
  await field(page, 'نام وب‌سایت').clear()
  await page.keyboard.press('ControlOrMeta+V')
  await expect(field(page, 'نام وب‌سایت')).toHaveValue(address)
  await button(page, 'انصراف').click()

  // Both addresses contain a text parameter, which the route and the wait rely on, but the link
  // itself is looked for in text for one and in url for the other.
  for (const [row, parameter] of [
    ['ارسال در واتساپ', 'text'],
    ['ارسال در تلگرام', 'url'],
  ] as const) {
    const [messenger] = await Promise.all([page.context().waitForEvent('page'), button(page, row).click()])
    await messenger.waitForURL(/text=/)
    expect(new URL(messenger.url()).searchParams.get(parameter)).toContain(address)
    await messenger.close()
  }
})
