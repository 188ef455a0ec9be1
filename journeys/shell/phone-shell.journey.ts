/*
 * Runs the web app as if inside its Capacitor shell on Android. A script puts a false bridge on
 * window before the app loads; it notes each native call and keeps the listeners, so the test can
 * press the Back button and read what the app asked of the phone. One journey then goes through
 * Back, a top-up and reading a file.
 */
import type { Page } from '@playwright/test'
import { countPosts } from '../payments/paying'
import { accounts, button, expect, test } from '../support/journey'

/**
 * What the bridge shows to the test: calls grows in order as Plugin.method, and press does nothing
 * for an event that the app has not subscribed to.
 */
interface Shell {
  calls: string[]
  press: (event: string, data: object) => void
}

/** Puts the phone's side of the bridge on the page. The payment page takes as long to open as the journey lasts. */
const enterShell = (page: Page) =>
  page.addInitScript(() => {
    const listeners: Record<string, (data: object) => void> = {}
    const shell: Shell = { calls: [], press: (event, data) => listeners[event]?.(data) }
    // Capacitor reads from these headers how to reach a method: those marked promise go through
    // nativePromise, and addListener, without the mark, through nativeCallback.
    const plugin = (name: string, ...methods: string[]) => ({
      name,
      methods: [...methods.map((method) => ({ name: method, rtype: 'promise' })), { name: 'addListener' }],
    })
    Object.assign(window, {
      shell,
      androidBridge: {},
      Capacitor: {
        PluginHeaders: [plugin('App', 'minimizeApp'), plugin('Browser', 'open')],
        nativePromise(name: string, method: string) {
          shell.calls.push(`${name}.${method}`)
          // Never settles, so the app stays in the middle of opening the payment page and its
          // button has to remain disabled.
          return new Promise(() => {})
        },
        nativeCallback(_: string, __: string, { eventName }: { eventName: string }, listener: () => void) {
          listeners[eventName] = listener
          return Promise.resolve('')
        },
      },
    })
  })

declare const shell: Shell

test("in the phone's shell a top-up is ordered once, files can be saved, and Back leaves the app from its first page", async ({
  page,
  salon,
  signIn,
}) => {
  // Has to come before the sign-in, as the script works only in documents loaded after it.
  await enterShell(page)
  await signIn(accounts.owner)
  await page.goto('/wallet')
  const press = (canGoBack: boolean) => page.evaluate((data) => shell.press('backButton', data), { canGoBack })
  const calls = () => page.evaluate(() => shell.calls)

  await button(page, 'صورتحساب‌ها').click()
  await expect(page).toHaveURL(/invoices/)
  // With history left, Back goes one page back and calls nothing native. With none, it minimises
  // the app.
  await press(true)
  await expect(page).toHaveURL(/wallet$/)
  expect(await calls()).toEqual([])
  await press(false)
  expect(await calls()).toEqual(['App.minimizeApp'])

  await button(page, 'افزایش اعتبار').click()
  await button(page, 'ادامه پرداخت').click()
  await expect.poll(calls).toContain('Browser.open')
  await expect(button(page, 'در حال انتقال به درگاه…')).toBeDisabled()
  expect(await countPosts(salon, '/wallet/top-up')).toBe(1)

  // Reads a blob through its own address inside the page, which would fail if the page's content
  // policy forbade it.
  const readFile = () => fetch(URL.createObjectURL(new Blob(['پرونده']))).then((file) => file.text())
  expect(await page.evaluate(readFile)).toBe('پرونده')
})
