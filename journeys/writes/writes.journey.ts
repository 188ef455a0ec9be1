/*
 * Plays every row of WRITES under bad conditions: a foreign page as the answer, a double tap, no
 * connection, an answer lost after the work. A row's open brings the page to the last press and
 * hands back locators and countStored; the journey then spoils the line, presses submit, and
 * compares what the screen says with what the service holds. Faults are set only after open, so
 * that filling in still meets a working service. The optional fields of a row decide which
 * journeys are registered and which ending is expected.
 */
import type { CDPSession, Locator, Page } from '@playwright/test'
import { CONNECTION_ERROR_MESSAGE } from '../../src/shared/lib/api/api-errors'
import { accounts, expect, persian, reconnect, test } from '../support/journey'
import { WRITES, type Write } from './writes'

const WAITING = 'اتصال برقرار نیست. پس از وصل شدن، خودکار انجام می‌شود.'
const GIVEN_UP = 'تغییری که منتظر اتصال بود دیگر ارسال نمی‌شود.'
const FAULT = { status: 500, message: 'سرویس از کار افتاد.' }
const ALWAYS = 99

/**
 * Both faults strike once the service has done its work, so the record exists although the page
 * hears of a failure. text is what a screen shows when it can't find out more.
 */
const UNKNOWN_OUTCOMES = [
  { what: 'its answer is lost', fault: { hangUp: 'after', times: ALWAYS }, text: CONNECTION_ERROR_MESSAGE },
  { what: 'the service fails after the work', fault: { refuse: FAULT, afterWork: true }, text: FAULT.message },
] as const

/** The toast's words, or those with which the write's screen tells of a failure itself. */
const failure = (page: Page, { ownFailure }: Write, text: string) => {
  const toast = page.getByText(persian(text))
  // When toast and screen both tell of the failure, or() matches two elements, and a strict
  // expectation would throw without first().
  return (ownFailure ? toast.or(page.getByText(persian(ownFailure))) : toast).first()
}

/** Some writes are repeated for a while before they give up. Pushing the clock on would also take the toast away. */
const AFTER_REPEATS = { timeout: 40_000 }

const TAP_GAP_MS = 100

/**
 * As a finger does it: the second tap doesn't wait until the page has dealt with the first. Playwright's own taps do.
 */
async function doubleTap(browser: CDPSession, target: Locator) {
  // A trial run waits until the button can be tapped and scrolls it into view, but doesn't touch
  // it. The box read next is therefore where the raw touches land.
  await target.tap({ trial: true })
  const box = await target.boundingBox()
  if (!box) throw new Error('Nothing to tap')
  // The middle of the button: a box at x 20 and y 700, 350 wide and 48 high, gives the point 195,
  // 724.
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }]
  const tap = () =>
    Promise.all([
      browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints }),
      browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
    ])
  // Slows the page to a sixth of its speed, so that it may still be busy with the first tap when
  // the second comes.
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 6 })
  const first = tap()
  await new Promise((resolve) => setTimeout(resolve, TAP_GAP_MS))
  // The first tap is awaited only now, with the second already on its way. Awaiting it before the
  // gap would bring back the wait for the page.
  await Promise.all([first, tap()])
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 1 })
}

for (const write of WRITES) {
  const { title, account = accounts.owner, request, lookUp, isProved } = write

  // The toasts' code comes late; until it is there, a missing toast proves nothing.
  const open: Write['open'] = async (page, salon) => {
    const opened = await write.open(page, salon)
    await expect(page.locator('[data-slot="toaster"]')).toBeAttached()
    return opened
  }

  test.describe(title, () => {
    test.beforeEach(({ signIn }) => signIn(account))

    test('a foreign page is no success', async ({ page, salon }) => {
      const { submit, done, countStored } = await open(page, salon)
      // The repeats of one press have to meet the foreign page too; after a single fault, a repeat
      // could succeed and no failure would show.
      await salon.fail({ ...request, foreignPage: true, times: ALWAYS })
      await submit.click()
      await expect(failure(page, write, CONNECTION_ERROR_MESSAGE)).toBeVisible(AFTER_REPEATS)
      await expect(done).toBeHidden()

      await salon.heal()
      // Nothing is filled in again, so the form must have kept its content through the failure.
      await submit.click()
      await expect(done).toBeVisible()
      expect(await countStored()).toBe(1)
    })

    test('pressed twice on a slow phone, it happens once', async ({ page, context, salon }) => {
      const { submit, done, countStored } = await open(page, salon)
      await doubleTap(await context.newCDPSession(page), submit)
      await expect(done).toBeVisible()
      expect(await countStored()).toBe(1)
    })

    const { offline } = write
    if (offline === 'fails') {
      test('offline it fails at once, and is not made later', async ({ page, context, salon }) => {
        const { submit, countStored } = await open(page, salon)
        await context.setOffline(true)
        await submit.click()
        // Playwright also calls an element visible that is scrolled out of sight, hence the
        // stricter check.
        await expect(failure(page, write, CONNECTION_ERROR_MESSAGE)).toBeInViewport()
        // A write kept for later would go out once the line is back, so the count is read only
        // after that.
        await reconnect(page)
        await expect(submit).toBeEnabled()
        expect(await countStored()).toBe(0)
      })
    } else {
      const { giveUp, leave } = offline
      if (leave) {
        test('offline it says that it waits, can be left, and leads nowhere then', async ({ page, context, salon }) => {
          const { submit, done, countStored } = await open(page, salon)
          await context.setOffline(true)
          await submit.click()
          await expect(page.getByText(persian(WAITING))).toHaveCount(1)
          await leave(page)
          const address = page.url()

          await context.setOffline(false)
          await expect(done).toBeVisible()
          await expect(page.getByText(persian(WAITING))).toBeHidden()
          await expect.poll(countStored).toBe(1)
          expect(page.url()).toBe(address)
        })
      }

      test('given up offline, it never happens', async ({ page, context, salon }) => {
        const { submit, countStored } = await open(page, salon)
        await context.setOffline(true)
        await submit.click()
        await expect(page.getByText(persian(WAITING))).toBeVisible()
        await giveUp(page)
        await expect(page.getByText(persian(WAITING))).toBeHidden()
        await expect(page.getByText(persian(GIVEN_UP))).toBeVisible()

        await reconnect(page)
        expect(await countStored()).toBe(0)
      })
    }

    for (const { what, fault, text } of UNKNOWN_OUTCOMES) {
      test(`when ${what}, the service is asked what became of it`, async ({ page, salon }) => {
        const { submit, done, readAgain, countStored } = await open(page, salon)
        await salon.fail({ ...request, ...fault })
        await submit.click()
        // With a look-up or a proof the app must find out by itself that the write was done.
        // Without either it has to report the failure first, and the journey then checks how the
        // user learns the truth.
        if (lookUp || isProved) {
          await expect(done).toBeVisible()
          // Counted at once: a toast would go by itself while it is waited for.
          expect(await failure(page, write, text).count()).toBe(0)
        } else {
          await expect(failure(page, write, text)).toBeVisible(AFTER_REPEATS)
          expect(await done.count()).toBe(0)
          await salon.heal()
          // With readAgain nothing is pressed, as the screen must show the stored change by
          // itself. In this table only moving a visit comes to the second press.
          if (!readAgain) await submit.click()
          await expect(readAgain ?? done).toBeAttached()
        }
        await salon.heal()
        expect(await countStored()).toBe(1)
      })
    }

    if (lookUp) {
      test('while nobody can say what became of it, a second press leaves one record', async ({ page, salon }) => {
        const { submit, done, countStored } = await open(page, salon)
        // Armed behind the first fault: the write's answer is lost, and the read that would settle
        // the matter is refused as well.
        const next = { method: 'GET', path: lookUp, refuse: FAULT, times: ALWAYS }
        await salon.fail({ ...request, hangUp: 'after', next })
        await submit.click()
        await expect(failure(page, write, CONNECTION_ERROR_MESSAGE)).toBeVisible()

        await salon.heal()
        // The app may learn by itself that it was done, and close the sheet.
        await Promise.race([submit.click(), submit.waitFor({ state: 'hidden' })])
        await expect(done).toBeVisible()
        expect(await countStored()).toBe(1)
      })
    }
  })
}
