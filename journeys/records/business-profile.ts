/*
 * Describes the business profile as a record that two people change at once: address and phone on
 * the page, the name by a manager through the service. The page is reached through a link in the
 * settings, so coming back needs no reload.
 */
import type { Page } from '@playwright/test'
import type { BusinessSettings } from '../../src/shared/lib/api/openapi/records/business'
import { accounts, button, expect, field, SALON } from '../support/journey'
import type { SharedRecord } from './record'

const address = (page: Page) => field(page, 'آدرس')
const phone = (page: Page) => field(page, 'تلفن')
const openProfile = (page: Page) => button(page.getByRole('main'), 'پروفایل کسب‌وکار', { exact: false }).click()

export const businessProfile: SharedRecord = {
  title: 'the business profile',
  open: async (page) => {
    await page.goto('/settings')
    await openProfile(page)
    await expect(address(page)).toBeVisible()
  },
  leaveAndReturn: async (page) => {
    await page.goBack()
    await openProfile(page)
  },
  changeFirst: async (page) => {
    await address(page).fill('میدان ونک')
    await address(page).blur()
  },
  changeSecond: async (page) => {
    // Typed with Persian digits and spaces, but stored as 02122334455, so the number is normalised
    // before it is kept.
    await phone(page).fill('۰۲۱ ۲۲۳۳ ۴۴۵۵')
    await phone(page).blur()
  },
  colleagueChanges: (salon) => salon.call(accounts.manager, 'PATCH', SALON, { name: 'ترنج نو' }),
  readStored: async (salon) => {
    // Inside this method address and phone are the stored values and hide the field helpers of the
    // same names.
    const { address, phone, name } = await salon.call<BusinessSettings>(accounts.owner, 'GET', SALON)
    return [address, phone, name]
  },
  expected: ['میدان ونک', '02122334455', 'ترنج نو'],
  expectShown: async (page) => {
    await expect(address(page)).toHaveValue('میدان ونک')
    await expect(field(page, 'نام کسب‌وکار')).toHaveValue('ترنج نو')
  },
}
