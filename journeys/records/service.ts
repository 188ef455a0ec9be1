/*
 * Describes a service as a record that two people change at once. Price and description are
 * changed in the edit form, each with a save of its own, while the name and one more performer
 * come through the service. The form is reached from the list of services, and expectShown expects
 * to start on that list.
 */
import type { Page } from '@playwright/test'
import type { BusinessPersonnel } from '../../src/shared/lib/api/openapi/records/personnel'
import type { Service } from '../../src/shared/lib/api/openapi/records/services'
import { accounts, button, expect, field, SALON } from '../support/journey'
import { openFromMenu } from '../support/menu'
import type { SharedRecord } from './record'

const OMBRE = 'toranj-ombre'
const price = (page: Page) => field(page, 'قیمت')
/**
 * Found by its address, because the colleague changes the name that the link shows.
 */
const openOmbre = (page: Page) => page.locator(`a[href="/services/${OMBRE}/edit"]`).click()
const save = (page: Page) => button(page, 'ذخیره تغییرات').click()

export const service: SharedRecord = {
  title: 'a service',
  open: async (page) => {
    await page.goto('/settings')
    // The menu's code has to be there before the connection goes.
    await openFromMenu(page, 'مدیریت خدمات')
    await openOmbre(page)
    await expect(price(page)).toHaveValue('۳٬۶۰۰٬۰۰۰')
  },
  leaveAndReturn: async (page) => {
    await openFromMenu(page, 'مدیریت خدمات')
    await openOmbre(page)
    // Coming back has to follow changeFirst: the form must already show the new price, even if the
    // line is down and it has not been stored yet.
    await expect(price(page)).toHaveValue('۵٬۰۰۰٬۰۰۰')
  },
  changeFirst: async (page) => {
    await price(page).fill('5000000')
    await save(page)
  },
  changeSecond: async (page) => {
    await field(page, 'توضیحات').fill('با شست‌وشو')
    await save(page)
  },
  colleagueChanges: async (salon) => {
    await salon.call(accounts.owner, 'PATCH', `${SALON}/services/${OMBRE}`, { name: 'آمبره و بالیاژ' })
    // The performers are kept with the members, so this part of the change goes to a member's own
    // list, which is replaced by this one service.
    await salon.call(accounts.owner, 'PUT', `${SALON}/personnel/member-elham/services`, { serviceIds: [OMBRE] })
  },
  readStored: async (salon) => {
    const stored = await salon.call<Service>(accounts.owner, 'GET', `${SALON}/services/${OMBRE}`)
    const team = await salon.call<BusinessPersonnel[]>(accounts.owner, 'GET', `${SALON}/personnel?limit=100`)
    // The team is searched for those who have the service, and their ids are sorted below so that
    // the order of the answer doesn't matter.
    const performers = team.filter(({ assignedServices }) => assignedServices?.some(({ id }) => id === OMBRE))
    // The price comes back as 50,000,000 for the 5,000,000 typed, ten times the figure in the
    // form.
    return [stored.price, stored.description, stored.name, performers.map(({ id }) => id).sort()]
  },
  expected: [50_000_000, 'با شست‌وشو', 'آمبره و بالیاژ', ['member-elham', 'member-shiva']],
  expectShown: async (page) => {
    await openOmbre(page)
    await expect(field(page, 'نام خدمت')).toHaveValue('آمبره و بالیاژ')
    await expect(price(page)).toHaveValue('۵٬۰۰۰٬۰۰۰')
    await expect(field(page, 'توضیحات')).toHaveValue('با شست‌وشو')
  },
}
