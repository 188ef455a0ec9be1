/*
 * Describes a member's page as a record that two people change at once. The note and the
 * description go through the same edit sheet, one after the other, while a manager replaces her
 * list of services through the service. Because the sheet may stay open when a save can't finish,
 * it has to be closed before the page is left.
 */
import type { Page } from '@playwright/test'
import type { BusinessPersonnel } from '../../src/shared/lib/api/openapi/records/personnel'
import { accounts, button, expect, field, heading, persian, SALON, sheet } from '../support/journey'
import type { SharedRecord } from './record'

const SHIVA = '/personnel/member-shiva'
const [NOTE, SKILLS] = ['پنجشنبه‌ها زودتر می‌رود', 'رنگ و لایت']

async function openMember(page: Page) {
  await button(page, accounts.specialist.name, { exact: false }).click()
  await expect(heading(page, accounts.specialist.name)).toBeVisible()
}

/**
 * The name finds both the edit button and the field in the sheet, so the two labels on the page
 * have to agree.
 */
async function write(page: Page, name: string, words: string) {
  await button(page, `ویرایش ${name}`).click()
  await field(page, name).fill(words)
  await button(sheet(page), 'ذخیره').click()
}

/** The last of the three fields is what she may do for customers, which another page changes. */
export const memberNote: SharedRecord = {
  title: "a member's note",
  open: async (page) => {
    await page.goto('/personnel')
    await openMember(page)
  },
  leaveAndReturn: async (page) => {
    // Once it is stored, the sheet closes by itself.
    await page.keyboard.press('Escape')
    // An open sheet could catch the step back, so it has to be gone from the page first.
    await expect(sheet(page)).toHaveCount(0)
    await page.goBack()
    await openMember(page)
  },
  changeFirst: (page) => write(page, 'یادداشت‌ها', NOTE),
  changeSecond: (page) => write(page, 'توضیحات', SKILLS),
  colleagueChanges: (salon) =>
    salon.call(accounts.manager, 'PUT', `${SALON}${SHIVA}/services`, { serviceIds: ['toranj-haircut'] }),
  readStored: async (salon) => {
    const member = await salon.call<BusinessPersonnel>(accounts.owner, 'GET', `${SALON}${SHIVA}`)
    // Only the number of services is compared. The colleague's list holds one, which gives the
    // expected 1.
    return [member.notes, member.description, member.assignedServices?.length]
  },
  expected: [NOTE, SKILLS, 1],
  expectShown: async (page) => {
    await expect(sheet(page)).toHaveCount(0)
    for (const words of [NOTE, SKILLS]) await expect(page.getByText(persian(words))).toBeVisible()
  },
}
