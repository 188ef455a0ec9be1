/*
 * Drives the app's start in a browser. A listener sorts the page's requests into those sent with
 * fetch and the rest, and the two lists must not share a question. The other two journeys hold
 * back or replace the script itself and look at what stands on the screen without it.
 */
import { accounts, expect, holdBack, persian, test } from '../support/journey'

const { owner } = accounts

for (const [address, words] of [
  ['/', 'درآمد امروز'],
  ['/appointments', '۰:'],
] as const) {
  test(`opened at ${address}, the app asks for its first screen ahead, and only once`, async ({ page, signIn }) => {
    const early: string[] = []
    const usual: string[] = []
    // Without the origin and with the query written anew, the same question compares equal in both
    // lists.
    const read = (url: string) => {
      const { pathname, searchParams } = new URL(url)
      return `${pathname}?${searchParams}`
    }
    page.on('request', (request) => (request.resourceType() === 'fetch' ? early : usual).push(read(request.url())))
    await signIn(owner)
    await page.goto(address)
    await expect(page.getByText(persian(words)).first()).toBeVisible()
    expect(early).toHaveLength(5)
    expect(usual.filter((question) => early.includes(question))).toEqual([])
  })
}

test('the app’s name shows while its script is on the way', async ({ page }) => {
  const release = await holdBack(page, /assets\/index-.*\.js/)
  // The load event waits for the held script, so the default wait would run into its timeout.
  await page.goto('/', { waitUntil: 'commit' })
  const shown = () => page.locator('#root').evaluate((root) => getComputedStyle(root, '::before').content)
  await expect.poll(shown).toBe('"کاوندو"')
  release()
  await expect.poll(shown).toBe('none')
})

test('a phone too old to read the app’s code is told to update', async ({ page }) => {
  // A lookbehind handed to the constructor throws from here on; a pattern written as a literal
  // does not pass through this proxy.
  await page.addInitScript(() => {
    window.RegExp = new Proxy(RegExp, {
      construct(Original, [source, flags]) {
        if (String(source).includes('(?<=')) throw new SyntaxError('invalid group specifier name')
        return new Original(source, flags)
      },
    })
  })
  await page.route(/assets\/index-.*\.js/, (route) =>
    route.fulfill({ contentType: 'text/javascript', body: 'Unreadable code' }),
  )
  await page.goto('/')
  await expect(page.getByText(persian('iOS را به نسخه ۱۶٫۴ یا بالاتر به‌روزرسانی کنید'))).toBeVisible()
})
