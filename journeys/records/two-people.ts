/*
 * Turns a record's description into two tests, one with a colleague's change in between and one
 * with a lost connection. Both end by comparing what the service holds and what the page shows.
 */
import { accounts, expect, persian, test } from '../support/journey'
import type { SharedRecord } from './record'

const WAITING = 'اتصال برقرار نیست. پس از وصل شدن، خودکار انجام می‌شود.'

/** Plays two people at one record: each of them keeps what she has changed. */
export function playTwoPeopleAt(record: SharedRecord): void {
  test.describe(record.title, () => {
    test.beforeEach(({ signIn }) => signIn(accounts.owner))

    test('what a colleague has changed since the page was opened stays', async ({ page, salon }) => {
      await record.open(page)
      await record.colleagueChanges(salon)
      await record.changeFirst(page)
      await record.leaveAndReturn(page)
      await record.changeSecond(page)
      // Polled, because the page's save may still be on its way.
      await expect.poll(() => record.readStored(salon)).toEqual(record.expected)
      await record.expectShown(page)
    })

    test('a change that still waits for the connection is kept by the next one', async ({ page, context, salon }) => {
      await record.open(page)
      await context.setOffline(true)
      await record.changeFirst(page)
      await expect(page.getByText(persian(WAITING))).toBeVisible()
      await record.leaveAndReturn(page)
      await record.changeSecond(page)
      // The colleague saves while both changes of the page are still waiting, so these reach the
      // service last and must not undo hers.
      await record.colleagueChanges(salon)
      await context.setOffline(false)
      await expect.poll(() => record.readStored(salon)).toEqual(record.expected)
      await record.expectShown(page)
    })
  })
}
