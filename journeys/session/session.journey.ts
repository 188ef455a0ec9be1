/*
 * These journeys test how a session lives and ends: renewal after hours away, work without a line,
 * several tabs sharing one sign-in, signing out under bad conditions, and keeping salons and users
 * apart. Time runs on two clocks, the service's through salon.set and the browser's through
 * page.clock, and a journey moves whichever it needs. Listeners and toast watchers are started
 * before the step they observe, as they would miss what came earlier. Where a toast must not
 * appear, some further step is taken first to give it time to show.
 */
import type { Page, Response, Route } from '@playwright/test'
import { accounts, button, expect, heading, persian, SUNDAY_AT_TEN, test } from '../support/journey'

const { owner, receptionist } = accounts

/**
 * Stands in the list of salons, so seeing it also proves that the list has been read, which the
 * heading alone doesn't.
 */
const secondSalon = (page: Page) => page.getByRole('button', { name: persian('ناخن‌سرای یاس') })
const DROPPED = 'تغییری که منتظر اتصال بود دیگر ارسال نمی‌شود'

const signInField = (page: Page) => page.getByRole('textbox', { name: persian('شماره موبایل') })
/**
 * Counts from the fixed start of the journeys: after(3600) is one hour past SUNDAY_AT_TEN, written
 * as an ISO string in UTC.
 */
const after = (seconds: number) => new Date(Date.parse(SUNDAY_AT_TEN) + seconds * 1000).toISOString()

/** Opens the choice of a salon, a light page with a button to sign out. */
async function openSalons(page: Page) {
  await page.goto('/workspace')
  await expect(heading(page, 'انتخاب کسب‌وکار')).toBeVisible()
}

/** The text of the first toast that shows from now on, as soon as there is one. */
function watchToasts(page: Page): string[] {
  const texts: string[] = []
  const toast = page.locator('[data-slot="toast"]').first()
  // Deliberately not awaited: the wait has no time limit and goes on beside the journey. The array
  // is returned empty and filled later, so callers must read it at the end, not copy it at the
  // start.
  toast.textContent({ timeout: 0 }).then(
    (text) => texts.push(text ?? ''),
    () => {}, // The journey has ended without one.
  )
  return texts
}

/** Begins the next sign-in; by then, a toast about the last one would have shown. */
async function enterNumber(page: Page) {
  await signInField(page).fill(owner.phone)
  await button(page, 'ادامه').click()
  await expect(page.getByRole('textbox', { name: persian('رمز عبور') })).toBeVisible()
}

test('a page opened long after the last visit shows whole, and renews the session once', async ({
  page,
  salon,
  signIn,
}) => {
  // The first token lasts five seconds, so it has run out when the hour has passed. The 900
  // seconds set afterwards keep the renewed one valid while the page loads.
  await salon.set({ accessTokenSeconds: 5 })
  await signIn(owner)
  await salon.set({ now: after(3600), accessTokenSeconds: 900 })
  await page.clock.fastForward('01:00:00')
  await page.goto('/appointments')
  await expect(page.getByRole('button', { name: persian('یکشنبه، ۲۰ اردیبهشت امروز') })).toBeVisible()
  // Several requests may find the token expired at the same moment; they have to share one
  // renewal.
  expect((await salon.calls())['POST /v1/auth/token/refresh']).toBe(1)
})

test('an hour without a line leaves the day in sight, and what was pressed meanwhile is done once it is back', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  // Takes the time since the start, not a length: 1800 and then 3600 make two steps of half an
  // hour. The service's time is set first, then the browser's clock follows.
  const passHalfAnHour = async (end: number) => {
    await salon.set({ now: after(end) })
    // Listening starts before the clock jumps, because the jump itself may set off the renewal.
    // Its failure shows that the page has tried while offline.
    const renewal = page.waitForEvent('requestfailed', (request) => request.url().endsWith('/token/refresh'))
    await page.clock.fastForward('30:00')
    await renewal
  }
  const openVisits = page.getByRole('list', { name: persian('نیازمند تعیین وضعیت') }).getByRole('listitem')
  await signIn(receptionist)
  await page.goto('/appointments')
  await expect(openVisits.first()).toBeVisible()
  await context.setOffline(true)
  await passHalfAnHour(1800)
  await button(openVisits.first(), 'انجام شد').click()
  await passHalfAnHour(3600)
  // A trial click checks that the button is there and can be pressed, but doesn't press it. The
  // waiting change can thus still be taken back after an hour, and stays in place.
  await button(openVisits.first(), 'انصراف').click({ trial: true })
  // Even when a renewal breaks off just as the line returns, the press made offline has to reach
  // the service.
  await salon.fail({ path: '/v1/auth/token/refresh', hangUp: 'before' })
  await context.setOffline(false)
  await expect(page.getByText(persian('وضعیت نوبت با موفقیت بروزرسانی شد.'))).toBeVisible()
})

test('in the morning the day is there also without a line, and says from when it is', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(receptionist)
  await page.goto('/appointments')
  // Monday has to be on the page before the line goes, since that is the day looked at offline
  // later.
  await expect(page.getByRole('button', { name: persian('دوشنبه، ۲۱ اردیبهشت') })).toBeVisible()
  await button(page, 'مشتریان').click()
  await expect(heading(page, 'مشتریان')).toBeVisible()
  await context.setOffline(true)
  // From Sunday at ten this leads to Monday at nine, so the day shown as today changes without a
  // new answer from the service.
  await page.clock.fastForward('23:00:00')
  await button(page, 'نوبت‌ها').click()
  const today = page.getByRole('region', { name: persian('دوشنبه، ۲۱ اردیبهشت') })
  await expect(today).toContainText(persian('نسرین شفیعی'))
  // Unlike a jump, runFor lets the timers fire one by one through these five seconds, after which
  // the notice must give the time of the last reading.
  await page.clock.runFor(5000)
  await expect(page.getByText(persian('آخرین به‌روزرسانی: یکشنبه ۱۰:۰۰'))).toBeVisible()

  await button(page, 'تأیید').first().click()
  await expect(page.getByText(persian('در انتظار اتصال'))).toBeVisible()
  // Once a press is waiting for the connection, that notice takes the place of the one about the
  // age of the data.
  await expect(page.getByText(persian('آخرین به‌روزرسانی'))).toBeHidden()
  await context.setOffline(false)
  await expect(page.locator('[data-slot="standing-notice"]')).toBeHidden()
})

test('two open tabs stay signed in and never renew the session twice', async ({ page, context, salon, signIn }) => {
  const hasBusinesses = (response: Response) => response.url().endsWith('/v1/business') && response.ok()
  /** Whoever comes back to a tab finds its lists read anew. */
  const comeBack = async (tab: Page) => {
    // The wait is set up before the event is sent, or a quick answer could slip past it. An answer
    // that isn't ok, such as a refused one before the renewal, doesn't count.
    const answer = tab.waitForResponse(hasBusinesses)
    await tab.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
    await answer
  }
  await signIn(owner)
  const tabs = [page, await context.newPage()]
  for (const tab of tabs) {
    await openSalons(tab)
    // The heading stands before the list, and a list that is still being read is not asked for again.
    await expect(secondSalon(tab)).toBeVisible()
  }
  const toasts = tabs.map(watchToasts)
  for (const hour of [1, 2, 3, 4]) {
    await salon.set({ now: after(hour * 3600) })
    // Both tabs return at the same moment, so they compete for the same renewal. Four rounds with
    // two tabs make eight returns, yet four renewals are expected.
    await Promise.all(tabs.map(comeBack))
  }
  expect((await salon.calls())['POST /v1/auth/token/refresh']).toBe(4)
  for (const tab of tabs) await expect(heading(tab, 'انتخاب کسب‌وکار')).toBeVisible()
  expect(toasts.flat()).toEqual([])
})

test('who signs out in one tab is signed out in the other one too', async ({ page, context, signIn }) => {
  await signIn(owner)
  const other = await context.newPage()
  for (const tab of [page, other]) await openSalons(tab)
  const toasts = watchToasts(other)
  await button(page, 'خروج').click()
  await expect(signInField(page)).toBeVisible()
  // Gives a late toast in the other tab time to show before the empty list is checked.
  await enterNumber(other)
  expect(toasts).toEqual([])
})

test('a sign-out that the service could not hear of is made up for later', async ({ page, request, salon, signIn }) => {
  await signIn(owner)
  await openSalons(page)
  // The refresh token is copied while it still exists in the browser; it is needed at the end to
  // ask the service directly.
  const tokens = await page.evaluate(() => localStorage.getItem('kavendo.auth.tokens'))
  const { refresh: refreshToken } = JSON.parse(tokens ?? '{}')
  await salon.fail({ path: '/v1/*', times: 999, hangUp: 'before' })
  await button(page, 'خروج').click()
  await expect(heading(page, 'مشکل در اتصال')).toBeVisible()
  // The unfinished sign-out has to survive a reload, and must not turn back into an open session.
  await page.reload()
  await expect(heading(page, 'مشکل در اتصال')).toBeVisible()

  await salon.heal()
  await button(page, 'تلاش مجدد').click()
  await expect(signInField(page)).toBeVisible()
  // A 401 for the old refresh token proves that the service heard of the sign-out in the end,
  // which the sign-in screen alone would not show.
  const renewal = await request.post('/v1/auth/token/refresh', { data: { refreshToken } })
  expect(renewal.status()).toBe(401)
})

async function letColleagueIn(page: Page) {
  await signInField(page).fill(receptionist.phone)
  await button(page, 'ادامه').click()
  await page.getByRole('textbox', { name: persian('رمز عبور') }).fill(receptionist.password)
  await button(page, 'ورود').click()
  await expect(page).toHaveURL(/dashboard/)
}

test('while the sign-out hangs on its way to the service, the next colleague signs in', async ({
  page,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await openSalons(page)
  // The answer is held back for a minute, on repeated tries too, so the sign-in screen has to come
  // up without waiting for it.
  await salon.fail({ path: '/v1/auth/logout', times: 99, delay: 60_000 })
  await button(page, 'خروج').click()
  await expect(signInField(page)).toBeVisible()
  // The reload drops the hanging request, and the colleague then signs in while further ones would
  // be just as slow.
  await page.reload()
  await letColleagueIn(page)
})

test('without code or connection too, who signs out is signed out in every tab, and for whoever comes next', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  // Who signed in under an earlier release has never loaded this one's sign-in.
  await context.route(/SignInPage/, (route) => route.abort())
  await signIn(owner)
  const other = await context.newPage()
  for (const tab of [page, other]) {
    await openSalons(tab)
    // The list must be in sight in both tabs first; otherwise its absence below would prove
    // nothing.
    await expect(secondSalon(tab)).toBeVisible()
  }
  await salon.fail({ path: '/v1/*', times: 999, hangUp: 'before' })
  await page.reload()
  await expect(heading(page, 'مشکل در اتصال')).toBeVisible()
  await button(page, 'خروج').click()
  // The other tab isn't touched, so it must learn of the sign-out by itself and clear the list
  // although the sign-in page can't be loaded.
  await expect(secondSalon(other)).toBeHidden()

  await context.unroute(/SignInPage/)
  await salon.heal()
  // In a tab of her own: the old ones may just be loading the missing code.
  const next = await context.newPage()
  await next.goto('/dashboard')
  await expect(signInField(next)).toBeVisible()
})

test('what waits for the connection when its user signs out is dropped, and told of', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await openSalons(page)
  await page.getByText(persian('ایجاد کسب‌وکار')).first().click()
  await page.getByRole('textbox', { name: persian('نام کسب‌وکار') }).fill('سالن مهتاب')
  // Goes offline after the form is filled and before it is sent, so the new salon waits in the
  // browser.
  await context.setOffline(true)
  await button(page, 'ایجاد کسب‌وکار').click()
  await expect(page.locator('[data-slot=standing-notice]')).toBeVisible()
  await button(page, 'خروج').click()
  await expect(page.getByText(persian(DROPPED))).toBeVisible()
  await expect(page.locator('[data-slot=standing-notice]')).toBeHidden()
  // The sign-out itself is still unfinished without a line, hence the offer to try again; it is
  // completed once the connection is back.
  await expect(button(page, 'تلاش مجدد')).toBeVisible()

  await context.setOffline(false)
  await expect(signInField(page)).toBeVisible()
  // Asks the service rather than the page: the dropped salon must not have been created when the
  // line returned.
  const salons = await salon.call<{ name: string }[]>(owner, 'GET', '/business')
  expect(salons.map(({ name }) => name)).not.toContain('سالن مهتاب')
})

test('who signs out before her press was sent is told so, and the colleague after her is not', async ({
  page,
  signIn,
}) => {
  await signIn(owner)
  await openSalons(page)
  await page.getByText(persian('ایجاد کسب‌وکار')).first().click()
  await page.getByRole('textbox', { name: persian('نام کسب‌وکار') }).fill('سالن مهتاب')
  const lookUp = /\/v1\/business$/
  // The handler just hands over the route and doesn't answer, so the request hangs until
  // answer.continue() further down. With times: 1, later requests to the same address pass freely.
  const held = new Promise<Route>((hold) => page.route(lookUp, hold, { times: 1 }))
  await button(page, 'ایجاد کسب‌وکار').click()
  const answer = await held
  await button(page, 'خروج').click()
  await expect(page.getByText(persian(DROPPED))).toBeVisible()

  await letColleagueIn(page)
  await expect(page.getByText(persian(DROPPED))).toBeHidden()
  // Watching starts after the owner's own notice has gone, so whatever is caught here would be
  // shown to the colleague.
  const toasts = watchToasts(page)
  await answer.continue()
  // Waits until the owner's old request has really been answered; opening the menu afterwards
  // leaves time for a toast that its answer might raise.
  await answer.request().response()
  await button(page.getByRole('banner'), receptionist.name, { exact: false }).click()
  await expect(button(page, 'خروج', { exact: false })).toBeVisible()
  expect(toasts).toEqual([])
})

test('who signs out of a session that has ended already is signed out at once', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await openSalons(page)
  // A 404 tells that the service knows no such session. That has to count as signed out, with no
  // error told.
  await salon.fail({ path: '/v1/auth/logout', refuse: { status: 404 } })
  const toasts = watchToasts(page)
  await button(page, 'خروج').click()
  await enterNumber(page)
  expect(toasts).toEqual([])
})

/** What the dashboard shows, line by line: all that it ever showed until it was whole, and what it says then. */
async function watchDashboard(page: Page) {
  const content = page.getByRole('main')
  const ever = new Set<string>()
  let now: string[] = []
  // Every poll replaces now but adds to ever, so a line that flashes up in one poll and is gone in
  // the next is still kept. The page counts as whole once today's income is there and no skeleton
  // is left.
  const isWhole = async () => {
    now = (await content.innerText()).split('\n')
    for (const line of now) ever.add(line)
    return now.includes('درآمد امروز') && (await content.locator('[data-slot="skeleton"]').count()) === 0
  }
  await expect.poll(isWhole).toBe(true)
  return { ever: [...ever], now }
}

test('a salon never shows a name or a figure of another one', async ({ page, salon, signIn }) => {
  await signIn(owner)
  await page.goto('/dashboard')
  const first = await watchDashboard(page)
  // Two seconds of delay keep the second salon loading long enough for the polls to catch anything
  // left over from the first.
  await salon.fail({ path: '/v1/business/yas/*', times: 999, delay: 2000 })
  await page
    .getByRole('banner')
    .getByRole('button', { name: persian(owner.name) })
    .click()
  await button(page, 'تغییر کسب‌وکار').click()
  await secondSalon(page).click()
  await button(page, 'تأیید').click()
  const second = await watchDashboard(page)
  // Lines that both dashboards show, such as labels, are no proof of a leak. If the first shows A
  // and B and the second B and C, just A is looked for in what the second ever showed.
  const ofFirstAlone = first.now.filter((line) => !second.now.includes(line))
  // Guards the check below, which would pass without meaning if hardly any line set the two salons
  // apart.
  expect(ofFirstAlone.length).toBeGreaterThan(20)
  expect(second.ever.filter((line) => ofFirstAlone.includes(line))).toEqual([])
})

test('each tab stays in its own salon', async ({ page, context, signIn }) => {
  await signIn(owner)
  const other = await context.newPage()
  await openSalons(page)
  await other.goto('/dashboard')
  await expect(other.getByText(persian('شما در سالن زیبایی ترنج هستید'))).toBeVisible()
  await secondSalon(page).click()
  await expect(page.getByText(persian('شما در ناخن‌سرای یاس هستید'))).toBeVisible()
  // The choice made in the first tab must not reach this one, even when it has to find its salon
  // again from the start.
  await other.reload()
  await expect(other.getByText(persian('شما در سالن زیبایی ترنج هستید'))).toBeVisible()
})

test('a link that is opened in a new tab leads into the salon where it was pressed', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(owner)
  // Once signed in, so that another tab is, too.
  await openSalons(page)
  const other = await context.newPage()
  await other.setViewportSize({ width: 1280, height: 800 })
  await other.goto('/dashboard')
  const newBooking = other.getByRole('link', { name: persian('نوبت جدید') })
  await expect(newBooking).toBeVisible()
  // A mouse click and a key press with Control both open a new tab, and each has to carry the
  // salon along.
  const openings = [() => newBooking.click({ modifiers: ['Control'] }), () => newBooking.press('Control+Enter')]
  for (const open of openings) {
    // Each round moves the first tab to the other salon again, so the most recent choice differs
    // from the salon of the tab where the link is pressed.
    await openSalons(page)
    await secondSalon(page).click()
    await expect(page.getByText(persian('شما در ناخن‌سرای یاس هستید'))).toBeVisible()
    const opened = context.waitForEvent('page')
    await open()
    const booking = await opened
    await expect(booking).toHaveURL('/appointments/create')
    // The form's address doesn't tell the salon, so the new tab goes to the dashboard, where the
    // name is shown.
    await booking.goto('/dashboard')
    await expect(booking.getByText(persian('شما در سالن زیبایی ترنج هستید'))).toBeVisible()
    await booking.close()
  }
})

test('a tab left open shows nothing of the owner once the receptionist has signed in in another', async ({
  page,
  context,
  salon,
  signIn,
}) => {
  await signIn(owner)
  await page.goto('/dashboard')
  // The figure is a way to the reports only for those who may see them.
  const toReports = page.getByRole('button', { name: persian('درآمد امروز') })
  // Waits for the whole dashboard, so that the owner's figures are truly on the page before the
  // user changes.
  await watchDashboard(page)
  await expect(toReports).toBeVisible()
  // The tokens go without a word to the open tab, as when it sleeps through a sign-out.
  await salon.allow(receptionist, ['appointment.read'])
  // A page gets no storage event for its own change, so this tab isn't told that its tokens are
  // gone.
  await page.evaluate(() => localStorage.removeItem('kavendo.auth.tokens'))
  const other = await context.newPage()
  await other.goto('/auth/sign-in')
  await signInField(other).fill(receptionist.phone)
  await button(other, 'ادامه').click()
  const password = other.getByRole('textbox', { name: persian('رمز عبور') })
  await password.fill(receptionist.password)
  await password.press('Enter')
  await expect(page.getByRole('banner').getByRole('button', { name: persian(receptionist.name) })).toBeVisible()
  // The dashboard has to be whole again first; while it is loading, the button would be missing
  // anyway and the last check would pass too early.
  await watchDashboard(page)
  await expect(toReports).toBeHidden()
})
