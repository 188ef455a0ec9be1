/*
 * Builds the shared record for a week of working hours, once for the salon and once for a member.
 * The page closes Tuesday and then Wednesday, and the colleague closes Monday, so a save that
 * sends a stale week would open one of them again.
 */
import type { Page } from '@playwright/test'
import type { WorkingHoursRow } from '../../src/shared/lib/api/openapi/records/scheduling'
import { accounts, button, expect, SALON, type Salon, toggle } from '../support/journey'
import type { SharedRecord } from './record'

interface Week {
  title: string
  /** Where the service keeps it. */
  path: string
  /** The page that leads to it, and the words of the way there. */
  from: string
  link: string
}

/** Each of the three closes a day. */
function week({ title, path, from, link }: Week): SharedRecord {
  const read = (salon: Salon) => salon.call<WorkingHoursRow[]>(accounts.owner, 'GET', `${SALON}${path}`)
  const openWeek = async (page: Page) => {
    // The toast of the last save has the same words.
    await button(page, link, { exact: false }).and(page.locator(':not([data-slot=toast])')).click()
    await expect(toggle(page, 'سه‌شنبه')).toBeVisible()
  }
  const close = async (page: Page, day: string) => {
    await toggle(page, day).click()
    await button(page, 'ذخیره ساعات کاری').click()
  }
  return {
    title,
    open: async (page) => {
      await page.goto(from)
      await openWeek(page)
    },
    leaveAndReturn: async (page) => {
      await page.goBack()
      await openWeek(page)
      // Tuesday has to show as closed before Wednesday is touched, since the next save starts from
      // what the page holds.
      await expect(toggle(page, 'سه‌شنبه')).not.toBeChecked()
    },
    changeFirst: (page) => close(page, 'سه‌شنبه'),
    changeSecond: (page) => close(page, 'چهارشنبه'),
    colleagueChanges: async (salon) => {
      // The service takes a whole week, so it is read afresh and only Monday is altered.
      const schedule = (await read(salon)).map((day) => (day.dayOfWeek === 'monday' ? { ...day, isOpen: false } : day))
      await salon.call(accounts.manager, 'PUT', `${SALON}${path}`, { schedule })
    },
    // Lists the closed days in the service's order. Friday is among the expected ones though
    // nobody here closes it, so it has to be closed from the start.
    readStored: async (salon) => (await read(salon)).flatMap(({ isOpen, dayOfWeek }) => (isOpen ? [] : dayOfWeek)),
    expected: ['monday', 'tuesday', 'wednesday', 'friday'],
    expectShown: async (page) => {
      for (const day of ['دوشنبه', 'سه‌شنبه', 'چهارشنبه']) await expect(toggle(page, day)).not.toBeChecked()
    },
  }
}

export const salonWeek = week({
  title: "the salon's week",
  path: '/working-hours',
  from: '/settings',
  link: 'ساعات کاری کسب‌وکار',
})

export const memberWeek = week({
  title: "a member's week",
  path: '/personnel/member-parisa/working-hours',
  from: '/personnel/member-parisa',
  link: 'برنامه کاری',
})
