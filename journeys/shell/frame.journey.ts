/*
 * Plays what surrounds the single pages: menu, header, bell, account sheet, connection screen and
 * the way back. Most journeys sign in, open a page and then disturb it, by a failing service, a
 * cut line, a held answer or a double tap, and check that the address, the focus and what was
 * typed survive. The page and the service have separate clocks, so a journey about an expired
 * session moves both. Journeys about the way back depend on the exact number of steps in the
 * browser's history, so a press added in between changes where the later ones lead.
 */
import type { Page } from '@playwright/test'
import { toPersianDigits } from '../../src/shared/digits'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import { bookVisit } from '../support/book-visit'
import { accounts, button, expect, heading, holdBack, persian, SALON, sheet, test } from '../support/journey'
import { clickAgain } from '../support/thumb'

const { owner, receptionist } = accounts

const account = (page: Page) => page.getByRole('banner').getByRole('button', { name: persian(owner.name) })

test('the phone’s back closes the menu and stays on the page', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard?x=1')
  const menu = sheet(page, 'ناوبری اصلی')
  // The second tap must neither close the menu nor add a step to the history: a single step back
  // closes it and leaves the address, with its query, as it was.
  await button(page, 'بیشتر', { exact: false }).dblclick()
  await expect(menu).toBeVisible()
  await page.goBack()
  await expect(menu).toBeHidden()
  await expect(page).toHaveURL(/\/dashboard\?x=1$/)
  await expect(button(page, 'بیشتر', { exact: false })).toBeFocused()

  // A page chosen in the menu takes the menu's place: one step back leads to where it was opened.
  await button(page, 'بیشتر', { exact: false }).click()
  await menu.getByRole('link', { name: persian('تغییر کسب‌وکار') }).click()
  await expect(heading(page, 'انتخاب کسب‌وکار', { exact: false })).toBeFocused()
  await page.goBack()
  await expect(page).toHaveURL(/\/dashboard\?x=1$/)
})

test('whoever listens is told of each new page', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/customers/list')
  // The focus on the title is what makes a screen reader speak it, so each change of page is
  // checked by the focus and not by the words alone.
  const title = (words: string) => heading(page.getByRole('banner'), words)
  await button(page, 'افزودن مشتری').click()
  await expect(title('افزودن مشتری')).toBeFocused()
  await page.goBack()
  await expect(title('همه مشتریان')).toBeFocused()
  await page.goto('/dashboard')
  await account(page).click()
  await button(sheet(page), 'حساب کاربری').click()
  await expect(title('اطلاعات حساب کاربری')).toBeFocused()
})

test('what was typed is still there after a lost connection', async ({ page, salon, signIn }) => {
  // Set before signing in, so that the session starts with a token of this short life.
  await salon.set({ accessTokenSeconds: 30 })
  await signIn(owner)
  await page.goto('/workspace/create')
  const name = page.getByRole('textbox', { name: persian('نام کسب‌وکار') })
  await name.fill('سالن مهتاب')

  await salon.fail({ path: '/v1/auth/token/refresh', times: 99, refuse: { status: 503 } })
  // Two minutes on both clocks are far more than the token's 30 seconds, so the page has to renew
  // it. The refusal is already in place by then and meets that request, and its repeats too.
  await salon.set({ now: '2026-05-10T10:02:00+03:30' })
  await page.clock.fastForward('02:00')
  await expect(heading(page, 'مشکل در اتصال', { exact: false })).toBeVisible()
  await expect(name).toBeHidden()

  await salon.heal()
  // Nothing is pressed: the page has to try again by itself within these 20 seconds. The field
  // then still holds its text, which a form built anew would have lost.
  await page.clock.fastForward('00:20')
  await expect(name).toHaveValue('سالن مهتاب')
  await expect(name).toBeVisible()
})

test('an open sheet waits behind the connection screen with what was typed in it', async ({ page, salon, signIn }) => {
  await salon.set({ accessTokenSeconds: 30 })
  await signIn(owner)
  await page.goto('/appointments/create')
  await button(page, 'انتخاب مشتری', { exact: false }).click()
  // The text lives in the sheet and not in the page below it, so the sheet must stay open, though
  // hidden, while the connection screen is up.
  const search = sheet(page).getByRole('searchbox')
  await search.fill('سارا')

  await salon.fail({ path: '/v1/auth/token/refresh', times: 99, refuse: { status: 503 } })
  await salon.set({ now: '2026-05-10T10:02:00+03:30' })
  await page.clock.fastForward('02:00')
  await expect(heading(page, 'مشکل در اتصال', { exact: false })).toBeVisible()
  await expect(search).toBeHidden()

  await salon.heal()
  await page.clock.fastForward('00:20')
  await expect(search).toHaveValue('سارا')
})

test('a page that breaks shows a way out, and does not take other pages with it', async ({ page, context, signIn }) => {
  await signIn(owner)
  // The replacement loads without trouble and throws when it is drawn, so this is a failure of the
  // page and not of the line.
  await context.route(/WorkspaceHubPage/, (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'export function WorkspaceHubPage() { throw new Error() }' }),
  )
  await page.goto('/nowhere')
  await page.getByRole('link', { name: persian('بازگشت به داشبورد') }).click()
  await button(page, 'بیشتر', { exact: false }).click()
  await page.getByRole('link', { name: persian('تغییر کسب‌وکار') }).click()
  await expect(page.getByText(persian('خطای برنامه'))).toBeVisible()
  // The history holds the unknown address, the dashboard and the broken page, as the menu's own
  // step was replaced. Two steps back therefore lead to the unknown address, which must be drawn
  // again instead of the error.
  await page.evaluate(() => history.go(-2))
  await expect(page.getByRole('heading', { level: 1, name: persian('صفحه یافت نشد') })).toBeVisible()
})

test('a page whose code did not arrive is asked for again, and nobody has to wait for it', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/dashboard')
  await context.route(/WorkspaceHubPage|favicon/, (route) => route.abort())
  const openWorkspaces = async () => {
    await button(page, 'بیشتر', { exact: false }).click()
    await page.getByRole('link', { name: persian('تغییر کسب‌وکار') }).click()
  }
  await openWorkspaces()
  await expect(heading(page, 'اتصال اینترنت برقرار نشد', { exact: false })).toBeVisible()

  await context.unroute(/WorkspaceHubPage|favicon/)
  // The new attempt is held on the way, so leaving the page happens while its code is still
  // missing.
  const answer = await holdBack(page, /WorkspaceHubPage/)
  await button(page, 'تلاش مجدد', { exact: false }).click()
  await page.goBack()
  await expect(heading(page, 'داشبورد', { exact: false })).toBeVisible()
  // The code arrives after the page was left, and the next visit has to show the page and not the
  // earlier failure.
  answer()
  await openWorkspaces()
  await expect(button(page, 'سالن زیبایی ترنج', { exact: false })).toBeVisible()
})

test('an owner of two salons moves from one to the other', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  await account(page).click()
  await button(page, 'تغییر کسب‌وکار', { exact: false }).click()
  await button(page, 'ناخن‌سرای یاس', { exact: false }).click()
  await button(page, 'تأیید', { exact: false }).click()
  // The choice has to outlast the page that made it.
  await page.reload()
  await account(page).click()
  await expect(sheet(page).getByText(persian('ناخن‌سرای یاس'))).toBeVisible()
})

test('a message of the bell opens its visit, and the phone’s back leads to where it was read', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const bell = page.locator('[data-tour="dashboard-notifications"]')
  // The expected number is read from the service, so the journey does not depend on how many
  // messages the data holds.
  const { count } = await salon.call<{ count: number }>(owner, 'GET', '/notifications/unread-count?businessId=toranj')
  await expect(bell).toHaveText(toPersianDigits(count))
  await button(page, 'اطلاع‌رسانی', { exact: false }).click()
  // On a slow line an impatient second tap opens and counts nothing twice.
  await salon.fail({ path: '/v1/notifications/:id/read', delay: 500 })
  await sheet(page).getByRole('listitem').first().getByRole('button').dblclick()
  await expect(heading(page, 'جزئیات نوبت', { exact: false })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/\/dashboard$/)
  // With 3 unread messages the bell goes to 2, not to 1, although the message was tapped twice.
  await expect(bell).toHaveText(toPersianDigits(count - 1))
  expect((await salon.calls())['POST /v1/notifications/:id/read']).toBe(1)

  // So many refusals outlast the page's own repeats, and the failure has to be shown instead of an
  // empty list.
  await salon.fail({ path: '/v1/notifications', times: 99, refuse: { status: 503 } })
  await page.reload()
  await button(page, 'اطلاع‌رسانی', { exact: false }).click()
  await expect(heading(page, 'اتصال اینترنت برقرار نشد', { exact: false })).toBeVisible()
})

test('a receptionist is kept from a page, however its address is written', async ({ page, salon, signIn }) => {
  await salon.allow(receptionist, ['customer.read'])
  await signIn(receptionist)
  // All three lead to the same page: the second differs in capitals and a closing slash, and in
  // the third "%61" is the letter "a". A check that compares the address as written would let the
  // last two pass.
  for (const address of ['/appointments/v2', '/APPOINTMENTS/v2/', '/%61ppointments/v2']) {
    await page.goto(address)
    await expect(heading(page, 'عدم دسترسی', { exact: false })).toBeVisible()
  }
})

test('rights that could not be read are neither a refusal nor an empty dashboard', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await salon.fail({ path: '/v1/business/:businessId/permissions', times: 99, refuse: { status: 503 } })
  for (const address of ['/appointments', '/dashboard']) {
    await page.goto(address)
    await expect(heading(page, 'مشکل در اتصال', { exact: false })).toBeVisible()
    // The frame stays usable while the rights are unknown, so the owner can still go elsewhere.
    await expect(button(page, 'بیشتر')).toBeVisible()
  }
  await salon.heal()
  // The loop ended on the dashboard, so this is where the rights are read again and the content
  // appears.
  await button(page, 'تلاش مجدد', { exact: false }).click()
  await expect(heading(page, 'نوبت‌های پیش‌رو', { exact: false })).toBeVisible()
})

test('no entry of the menu moves once it can be pressed', async ({ page, signIn }) => {
  await signIn(owner)
  const menu = page.getByRole('navigation', { name: persian('ناوبری اصلی') })
  for (const width of [390, 1280]) {
    await page.setViewportSize({ width, height: 800 })
    // A new hold for each width, set before the page opens: the rights must be missing when the
    // menu is first drawn.
    const answer = await holdBack(page, /\/permissions/)
    await page.goto('/dashboard')
    await expect(menu).toBeAttached()
    // Until the rights are known the menu is in the page but its entries cannot be seen. An entry
    // shown earlier could move when others join it.
    await expect(menu.getByText(persian('داشبورد'))).toBeHidden()
    answer()
    await expect(menu.getByText(persian('نوبت‌ها', { exact: true }))).toBeVisible()
  }
})

test('offline nothing of the frame keeps the owner waiting without a word', async ({ page, context, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  // Opened once while the line is still there, so the account sheet is no first visit when it is
  // needed offline. The sheet of the bell is opened for the first time without a line.
  await account(page).click()
  await button(page, 'بستن', { exact: false }).click()
  await context.setOffline(true)
  await button(page, 'اطلاع‌رسانی', { exact: false }).click()
  await expect(sheet(page).getByText(persian('اتصال اینترنت برقرار نشد'))).toBeVisible()
  await button(page, 'بستن', { exact: false }).click()

  await account(page).click()
  await button(page, 'تغییر کسب‌وکار', { exact: false }).click()
  await button(page, 'ناخن‌سرای یاس', { exact: false }).click()
  await button(page, 'تأیید', { exact: false }).click()
  await expect(heading(page, 'مشکل در اتصال', { exact: false })).toBeVisible()
  // No button is pressed after this: the chosen salon has to appear as soon as the line is back.
  await context.setOffline(false)
  await expect(page.getByRole('main').getByText(persian('ناخن‌سرای یاس'))).toBeVisible()
})

test('what says that a change waits for the line moves nothing under the thumb', async ({ page, context, signIn }) => {
  await signIn(owner)
  await page.goto('/services')
  const [first, second] = [page.getByRole('switch').first(), page.getByRole('switch').nth(1)]
  await expect(second).toBeChecked()
  // Measured before the notice exists. The later tap goes to this point on the screen, because a
  // tap through the locator would follow the switch to wherever it had moved.
  const { x, y, width, height } = await second.evaluate((element) => element.getBoundingClientRect())
  await context.setOffline(true)
  await first.tap()
  // Without this wait the second tap could come before the notice and would prove nothing about
  // it.
  await page.locator('[data-slot=standing-notice]').waitFor()
  // The middle of the switch: an x of 300 and a width of 40 give 320.
  await page.touchscreen.tap(x + width / 2, y + height / 2)
  await expect(first).not.toBeChecked()
  await expect(second).not.toBeChecked()
})

test('pulling the page down reads it anew, and says so when that fails', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  // A number in the bell shows that the first reading has arrived, so it is not mistaken for the
  // effect of a pull.
  await expect(page.locator('[data-tour="dashboard-notifications"]')).toHaveText(/[۱-۹]/)
  // Playwright's touchscreen can only tap, so the drag is sent to Chromium as single touch events.
  const touch = await page.context().newCDPSession(page)
  const pull = async (distance: number) => {
    const at = (y: number) => [{ x: 200, y: 200 + y }]
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
    // The finger moves in steps of 20 pixels: a pull of 100 sends five moves, one of 200 sends
    // ten.
    for (let y = 20; y <= distance; y += 20) {
      await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(y) })
    }
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  }
  // Unlike the bell's count, the rights are not asked for again as time passes.
  const countReads = async () => (await salon.calls())['GET /v1/business/:businessId/permissions'] ?? 0

  const before = await countReads()
  await pull(100)
  // The pull of 100 is too short and this one is long enough, so the two together add a single
  // reading.
  await pull(200)
  await expect.poll(countReads).toBe(before + 1)
  await expect(page.getByRole('status', { name: persian('در حال بروزرسانی') })).toBeHidden()

  await salon.fail({ path: '/v1/notifications/unread-count', times: 99, refuse: { status: 404 } })
  await pull(200)
  const failure = page.getByText(persian('بروزرسانی انجام نشد'))
  await expect(failure).toBeVisible()

  // The message has to be gone before the next pull, or the old one would be taken for the answer
  // to it.
  await page.clock.fastForward(20_000)
  await expect(failure).toBeHidden()
  await page.context().setOffline(true)
  await pull(200)
  await expect(failure).toBeVisible()
})

test('every press of the phone’s back leaves a page, also on the way that was come', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  // The tab of the open page, pressed again, adds no step.
  await button(page.getByRole('navigation'), 'نوبت‌ها').dblclick()
  // The history is now dashboard, appointments, past appointments. Had the double tap added a
  // step, the second step back would end on the appointments again.
  await button(page.getByRole('banner'), 'سوابق نوبت‌ها').click()
  await expect(button(page, 'بازگشت')).toBeVisible()
  await page.goBack()
  await expect(heading(page.getByRole('banner'), 'نوبت‌ها')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL(/\/dashboard$/)
})

test('the way back leads through the list that was searched, and never round in a circle', async ({
  page,
  salon,
  signIn,
}) => {
  const about = { name: 'رضوان کامرانی', phone: '09121110022' }
  const { id } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, about)
  const visit = await bookVisit(salon, id)
  // What lies behind the visit, nearest first. Going from the visit to the profile and into the
  // visit again must not lengthen it.
  const steps = [`/customers/${id}`, '/customers/list?q=رضوان', '/customers', '/dashboard']
  const back = button(page.getByRole('banner'), 'بازگشت')
  await signIn(owner)
  await page.goto('/dashboard')
  // The whole way is gone twice, once back by the header's arrow and once by the phone's own back,
  // and both must pass the same pages.
  for (const goBack of [() => back.click(), () => page.goBack()]) {
    await button(page.getByRole('navigation'), 'مشتریان').click()
    await page.getByRole('link', { name: persian('جستجوی مشتری') }).click()
    await page.getByRole('searchbox').fill('رضوان')
    await expect(page).toHaveURL(encodeURI('/customers/list?q=رضوان'))
    await button(page, about.name, { exact: false }).click()
    const openVisit = () => page.getByRole('main').locator(`[href$="${visit.id}"]`).click()
    await openVisit()
    // Her profile lies right behind: this leads back to it.
    await page.getByRole('link', { name: persian('پروفایل مشتری') }).click()
    await openVisit()
    await expect(heading(page, 'جزئیات نوبت')).toBeVisible()
    for (const step of steps) {
      // The last step is taken with the phone's back in both rounds.
      await (step === '/dashboard' ? page.goBack() : goBack())
      // The browser keeps the Persian letters of the query percent-encoded, so the expected
      // address is encoded too.
      await expect(page).toHaveURL(encodeURI(step))
    }
  }

  // The second half of a double tap finds the list's own arrow under the finger.
  await page.goto('/customers/list?q=رضوان')
  const customer = button(page, about.name, { exact: false })
  await customer.click()
  await expect(customer).toBeHidden()
  await back.click()
  await expect(customer).toBeVisible()
  await clickAgain(page)
  // Typing works only if the second click has not left the list, and the new words must replace
  // the old ones in the address.
  await page.getByRole('searchbox').fill('کامرانی')
  await expect(page).toHaveURL(encodeURI('/customers/list?q=کامرانی'))

  // Whoever came by a link finds the book behind a visit.
  await page.goto(`/appointments/${visit.id}`)
  await back.click()
  await expect(page).toHaveURL('/appointments')
})

test('the way back leads to the row that was left, past a sheet, a treatment and the list’s next page', async ({
  page,
  salon,
  signIn,
}) => {
  const about = { name: 'رضوان کامرانی', phone: '09121110022' }
  const { id } = await salon.call<Customer>(owner, 'POST', `${SALON}/customers`, about)
  await bookVisit(salon, id, '2026-05-14')
  await signIn(owner)
  await page.goto('/appointments')
  const visit = button(page, about.name, { exact: false })
  // Playwright reads "12:00" as twelve minutes. The first round returns at once, the second after
  // a time in which what the list had read may have grown old.
  for (const treatment of ['00:00', '12:00']) {
    await visit.click()
    await button(page, 'لغو نوبت').click()
    await expect(sheet(page)).toBeVisible()
    // The first step back closes the sheet only; the one after the pause leaves the visit.
    await page.goBack()
    await expect(sheet(page)).toBeHidden()
    await page.clock.fastForward(treatment)
    await page.goBack()
    // Being visible would not be enough, as that also holds for a row scrolled out of sight.
    await expect(visit).toBeInViewport()
  }

  await page.goto('/services')
  const previous = button(page, 'قبلی')
  await button(page, 'بعدی').click()
  await expect(previous).toBeEnabled()
  // A newly opened page of the list starts at its top, so the buttons at its end are out of view.
  await expect(previous).not.toBeInViewport()
  await page
    .getByRole('main')
    .getByRole('link', { name: persian('ویرایش') })
    .first()
    .click()
  await expect(previous).toBeHidden()
  await page.goBack()
  // The button works from the second page on, so this tells that the way back led to page two and
  // not to the start of the list.
  await expect(previous).toBeEnabled()
  await page.goBack()
  // This is page one again, at the place where the button for the next page was pressed.
  await expect(previous).toBeDisabled()
  await expect(previous).toBeInViewport()
})

test('a "#" typed behind the address breaks neither the next page nor the way back', async ({ page, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const openBook = () => button(page.getByRole('navigation'), 'نوبت‌ها').click()
  const book = heading(page.getByRole('banner'), 'نوبت‌ها')
  await openBook()
  await expect(book).toBeVisible()
  // Only the part behind "#" changes, so the browser adds a step without loading the page anew.
  // The history is now dashboard, appointments, and appointments with "#visits".
  await page.goto('/appointments#visits')
  await button(page.getByRole('banner'), 'سوابق نوبت‌ها').click()
  await expect(button(page, 'بازگشت')).toBeVisible()
  await page.goBack()
  await expect(book).toBeVisible()
  await page.goBack()
  // The end of the pattern matters: the address with "#visits" would not match, so this is the
  // step before it.
  await expect(page).toHaveURL(/appointments$/)
  await page.goBack()
  await expect(page).toHaveURL(/dashboard$/)
})

test('the header’s arrow leads out of the price list, whatever was looked at or changed there', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/dashboard')
  await button(page, 'بیشتر', { exact: false }).click()
  await sheet(page, 'ناوبری اصلی')
    .getByRole('link', { name: persian('مدیریت خدمات') })
    .click()
  const back = button(page.getByRole('banner'), 'بازگشت')
  const list = heading(page.getByRole('banner'), 'خدمات')
  const service = page
    .getByRole('main')
    .getByRole('link', { name: persian('ویرایش') })
    .first()

  await service.click()
  await expect(list).toBeHidden()
  // A reload clears what the page remembered, yet the arrow still has to know that the list lies
  // behind.
  await page.reload()
  // On a slow phone both halves of a double tap come before the page has changed.
  await back.evaluate((arrow: HTMLElement) => [arrow.click(), arrow.click()])
  await expect(list).toBeVisible()
  // The clicks made by script moved no pointer, so it is brought onto the arrow before the next
  // click.
  await back.hover()
  await clickAgain(page)

  await service.click()
  await page.getByRole('textbox', { name: persian('قیمت') }).fill('480000')
  await button(page, 'ذخیره', { exact: false }).click()
  // Saving leads back to the list by itself, and this must not leave the form as a step behind it.
  await expect(list).toBeVisible()

  await button(page.getByRole('banner'), 'ایجاد خدمت').click()
  await button(page, 'انصراف').dblclick()
  await expect(list).toBeVisible()

  // One press has to be enough: a step left over from the service, the saved form or the cancelled
  // one would hold the owner back here.
  await back.click()
  await expect(page).toHaveURL(/\/dashboard$/)
})
