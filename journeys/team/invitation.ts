/*
 * Fills the invitation form through the page and stops short of sending, while counting goes past
 * the page and reads the salon's stored invitations over its API.
 */
import type { Page } from '@playwright/test'
import type { PersonnelInvite } from '../../src/shared/lib/api/openapi/records/personnel'
import { accounts, button, expect, field, persian, type Salon } from '../support/journey'

export const INVITED = { name: 'یلدا کامرانی', phone: accounts.unregisteredPhone }

/** From the directory up to one press before sending. She is to do the haircuts. */
export async function fillInvitation(page: Page, invited: typeof INVITED) {
  await button(page, 'افزودن پرسنل').click()
  await fillInvitationForm(page, invited)
}

export async function fillInvitationForm(page: Page, { name, phone }: typeof INVITED) {
  await field(page, 'نام نمایشی').fill(name)
  await field(page, 'شماره موبایل').fill(phone)
  await page.getByRole('combobox', { name: persian('خدمات') }).click()
  await button(page, 'کوتاهی مو').click()
  await button(page, 'تایید').click()
  // Callers press send next, so the sheet with the services has to be gone first.
  await expect(button(page, 'تایید')).toBeHidden()
}

export async function countInvitations(salon: Salon, { name }: typeof INVITED) {
  const invites = await salon.call<PersonnelInvite[]>(accounts.owner, 'GET', '/business/toranj/invite-links')
  // Names are compared whole and each record counts, so an invitation stored twice gives 2.
  return invites.filter(({ invitedDisplayName }) => invitedDisplayName === name).length
}
