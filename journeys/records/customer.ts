/*
 * Describes a customer as a record that two people change at once. The page switches the VIP mark
 * and writes a note, while the e-mail address is set through the service. Both sides have to mean
 * the same customer, so the first entry on the page must be the one that findNewest gets.
 */
import type { Page } from '@playwright/test'
import type { Customer } from '../../src/shared/lib/api/openapi/records/customers'
import { accounts, button, expect, field, SALON, type Salon, sheet, text, toggle } from '../support/journey'
import type { SharedRecord } from './record'

const EMAIL = 'shahla@example.com'
const NOTE = 'به رنگ حساسیت دارد.'
const vip = (page: Page) => toggle(page, 'VIP')
const openNewest = (page: Page) => button(page, 'مراجعه', { exact: false }).first().click()

async function findNewest(salon: Salon): Promise<Customer> {
  const [newest] = await salon.call<Customer[]>(accounts.owner, 'GET', `${SALON}/customers?limit=1`)
  // An empty list leaves newest undefined, and a plain error here is easier to read than a failure
  // on its id later.
  if (!newest) throw new Error('The salon has no customers.')
  return newest
}

export const customer: SharedRecord = {
  title: 'a customer',
  open: async (page) => {
    await page.goto('/customers')
    await openNewest(page)
    await expect(vip(page)).toBeVisible()
  },
  leaveAndReturn: async (page) => {
    await page.goBack()
    await openNewest(page)
  },
  // A click only flips the switch, so the expected true holds for a customer who was not VIP
  // before.
  changeFirst: (page) => vip(page).click(),
  changeSecond: async (page) => {
    await button(page, 'ویرایش یادداشت‌ها').click()
    await field(sheet(page), 'یادداشت').fill(NOTE)
    await button(sheet(page), 'ذخیره').click()
  },
  colleagueChanges: async (salon) =>
    salon.call(accounts.owner, 'PATCH', `${SALON}/customers/${(await findNewest(salon)).id}`, { email: EMAIL }),
  readStored: async (salon) => {
    const { isVip, notes, email } = await findNewest(salon)
    return [isVip, notes, email]
  },
  expected: [true, NOTE, EMAIL],
  expectShown: async (page) => {
    await expect(sheet(page)).toBeHidden()
    await expect(vip(page)).toBeChecked()
    await expect(text(page, NOTE)).toBeVisible()
    await expect(text(page, EMAIL)).toBeVisible()
  },
}
