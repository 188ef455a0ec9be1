/*
 * Covers the profile page: fields that save when left, the map with its pin, the logo, and the
 * read-only and failed states. A change is made in the page and then looked up through stored,
 * mostly by polling, because saving runs on after the gesture. The request counter behind UPDATE
 * also counts a test's own PATCH through salon.call, so a test that prepares the coordinates
 * expects one more than the page sends.
 */
import type { Page } from '@playwright/test'
import type { BusinessSettings } from '../../src/shared/lib/api/openapi/records/business'
import { accounts, button, expect, field, persian, type Salon, sheet, test } from '../support/journey'
import { transparentPicture } from './pictures'

const PROFILE = '/settings/workspace'
const UPDATE = 'PATCH /v1/business/:businessId'

const stored = (salon: Salon) => salon.call<BusinessSettings>(accounts.owner, 'GET', '/business/toranj')
const map = (page: Page) => page.locator('[data-slot=map]')

test('what an owner types is saved by leaving the field, or the page', async ({ page, salon, signIn }) => {
  await signIn(accounts.owner)
  await page.goto('/settings')
  await button(page.getByRole('main'), 'پروفایل کسب‌وکار', { exact: false }).click()
  // Moving to the next field is what leaves this one. The phone number is invalid and is not sent,
  // the name goes out when the address is focused, and the address when the page is left: two
  // requests, as counted at the end.
  await field(page, 'تلفن').fill('0912')
  // The Latin digits come back as Persian ones, so 24 is stored as ۲۴.
  await field(page, 'نام کسب‌وکار').fill('سالن 24')
  await expect(page.getByText('شماره تلفن معتبر نیست.')).toBeVisible()
  await field(page, 'آدرس').fill('میدان ونک')
  await page.goBack()
  await expect.poll(() => stored(salon)).toMatchObject({ name: 'سالن ۲۴', address: 'میدان ونک' })
  await page.locator('[data-tour=dashboard-profile]:visible').click()
  await expect(sheet(page)).toContainText('سالن ۲۴')

  await page.goto(PROFILE)
  await expect(field(page, 'نام کسب‌وکار')).toHaveValue('سالن ۲۴')
  await expect(field(page, 'آدرس')).toHaveValue('میدان ونک')
  expect((await salon.calls())[UPDATE]).toBe(2)
})

test('an owner puts the salon on the map and gives it a logo', async ({ page, context, salon, signIn }) => {
  await salon.call(accounts.owner, 'PATCH', '/business/toranj', { latitude: null, longitude: null })
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 29.6, longitude: 52.5 })
  await signIn(accounts.owner)
  await page.goto(PROFILE)

  await test.step('two taps are one save', async () => {
    await map(page).scrollIntoViewIfNeeded()
    // With the clock stopped, a delayed save cannot fire between the taps, however slow the
    // machine is. The time lies ten seconds ahead because pauseAt does not go backwards.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000))
    await map(page).click({ position: { x: 120, y: 60 } })
    await map(page).click({ position: { x: 240, y: 120 } })
    await page.clock.resume()
    // Zero digits of precision accept a difference under 0.5, so from about 50.9 to 51.9.
    await expect.poll(async () => (await stored(salon)).longitude).toBeCloseTo(51.4, 0)
    await expect(button(page, 'موقعیت فعلی')).toBeEnabled()
    // One is the PATCH that cleared the coordinates above, the other the save for both taps.
    expect((await salon.calls())[UPDATE]).toBe(2)
  })

  const locate = button(page, 'موقعیت فعلی')
  await locate.click()
  await expect.poll(() => stored(salon)).toMatchObject({ latitude: 29.6, longitude: 52.5 })
  await expect(locate).toBeEnabled()

  // What is done by hand while the phone still searches counts.
  const found = await page.evaluateHandle(() => {
    // end does nothing until the page asks for its position; then it delivers 35 and 51. The
    // handle keeps the object in the page, so the search can be answered at a chosen moment.
    const search = { end: () => {} }
    navigator.geolocation.getCurrentPosition = (onFound) => {
      search.end = () => onFound({ coords: { latitude: 35, longitude: 51 } } as GeolocationPosition)
    }
    return search
  })
  await locate.click()
  await button(page, 'حذف نشان').click()
  await expect.poll(() => stored(salon)).toMatchObject({ latitude: null, longitude: null })
  await expect(locate).toBeEnabled()
  await found.evaluate((search) => search.end())

  await page.locator('input[type=file]').setInputFiles(await transparentPicture(page))
  await expect(button(page, 'لوگوی کسب‌وکار').locator('img')).toHaveAttribute('src', /__demo\/files/)
  // By now the late position has had the length of an upload to overwrite the removal.
  expect(await stored(salon)).toMatchObject({ latitude: null, longitude: null })
})

test('a member who may only look can change nothing', async ({ page, salon, signIn }) => {
  await salon.allow(accounts.manager, ['business.settings.read'])
  await signIn(accounts.manager)
  for (const address of ['/settings/website', '/booking', '/settings/website/appearance', PROFILE]) {
    await page.goto(address)
    await expect(page.getByText('فقط مشاهده.')).toBeVisible()
    await expect(page.getByRole('main').locator('input:enabled, textarea:enabled')).toHaveCount(0)
  }
  // The loop ends on the profile page, so these checks run there.
  await map(page).click()
  await expect(button(page, 'لوگوی کسب‌وکار')).toBeDisabled()
  await expect(page.getByText(/موقعیت فعلی|منطقه خطر/)).toHaveCount(0)
})

test('settings that could not be read say so, and are tried again', async ({ page, salon, signIn }) => {
  await signIn(accounts.owner)
  for (const [address, path, words] of [
    [PROFILE, '/v1/business/:businessId', 'هویت و معرفی'],
    ['/settings/website/booking', '/v1/business/:businessId/booking', 'بازه زمانی'],
  ] as const) {
    await salon.fail({ method: 'GET', path, times: 99, refuse: { status: 500 } })
    await page.goto(address)
    const retry = button(page, 'تلاش', { exact: false })
    await expect(retry).toBeVisible()
    await salon.heal()
    await retry.click()
    await expect(page.getByText(persian(words))).toBeVisible()
  }
})

test('a finger drags the map and its pin without pulling the page', async ({ page, context, salon, signIn }) => {
  await salon.call(accounts.owner, 'PATCH', '/business/toranj', { latitude: 35.7, longitude: 51.4 })
  // Tall enough for the map to show while the page is at its top, where a pull begins.
  await page.setViewportSize({ width: 390, height: 1400 })
  await signIn(accounts.owner)
  await page.goto(PROFILE)
  const pin = map(page).locator('.leaflet-marker-draggable')
  await expect(pin).toBeInViewport()
  // Raw touch events go through the DevTools protocol, since Playwright's own touchscreen offers a
  // tap but no drag. This ties the test to Chromium.
  const touch = await context.newCDPSession(page)
  const dragDown = async (besidePin: number, distance: number) => {
    const box = await pin.boundingBox()
    if (!box) throw new Error('The pin is not on the map.')
    const at = (y: number) => [{ x: box.x + box.width / 2 + besidePin, y: box.y + box.height / 2 + y }]
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
    // Steps of 20 pixels: a distance of 40 gives moves at 20 and 40. The points stem from the
    // pin's place at the start, so they do not follow it as it moves.
    for (let y = 20; y <= distance; y += 20) {
      await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(y) })
    }
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  // Pulling the page down would read the permissions again; an unchanged count shows that the
  // gesture stayed with the map.
  const countRefreshes = async () => (await salon.calls())['GET /v1/business/:businessId/permissions']
  const before = await countRefreshes()

  await dragDown(0, 40)
  await expect.poll(async () => (await stored(salon)).latitude).toBeLessThan(35.6999)
  await expect(button(page, 'حذف نشان')).toBeEnabled()

  await dragDown(80, 240)
  await expect(pin).not.toBeInViewport()
  expect(await countRefreshes()).toBe(before)
  // The preparation and the dragged pin; moving the map itself saves nothing.
  expect((await salon.calls())[UPDATE]).toBe(2)
})

test('two taps or three on the map zoom and leave the pin alone', async ({ page, context, salon, signIn }) => {
  await salon.call(accounts.owner, 'PATCH', '/business/toranj', { latitude: 35.7, longitude: 51.4 })
  await signIn(accounts.owner)
  await page.goto(PROFILE)
  await map(page).scrollIntoViewIfNeeded()
  const pin = map(page).locator('.leaflet-marker-draggable')
  const centre = await pin.boundingBox()
  if (!centre) throw new Error('The pin is not on the map.')
  const beside = { x: centre.x + 70, y: centre.y + 30 }
  const touch = await context.newCDPSession(page)
  const tap = async () => {
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [beside] })
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  // 17 is the zoom level in the tile's address. The wait starts before the taps, which may set off
  // the request at once.
  const zoomed = page.waitForRequest(/tile\.openstreetmap\.org\/17\//)
  for (let taps = 0; taps < 3; taps++) await tap()
  await zoomed

  // Lets a delayed single tap come due. The address saved afterwards then shows the coordinates
  // beside it unchanged.
  await page.clock.fastForward(2000)
  await field(page, 'آدرس').fill('میدان ونک')
  await field(page, 'آدرس').blur()
  await expect.poll(() => stored(salon)).toMatchObject({ address: 'میدان ونک', latitude: 35.7, longitude: 51.4 })
})
