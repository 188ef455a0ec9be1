/*
 * Shared helpers for the finance journeys: they read the books through the API as the owner, and
 * find or operate what the finance pages show. Amounts are passed to the page helpers in tomans,
 * while the API answers in rials, so callers divide by ten in between.
 */
import type { Locator, Page } from '@playwright/test'
import { formatNumber } from '../../src/shared/digits'
import type { LedgerInvoice } from '../../src/shared/lib/api/openapi/records/finance'
import { accounts, button, expect, persian, type Salon, sheet, text } from '../support/journey'

export const DESK = '/business/toranj/salon-finance'
export const UNKNOWN = 'نتیجهٔ این ثبت مشخص نیست'
export const RETRY_SAME = 'تلاش دوباره برای همین ثبت'

/** What the books hold, as the owner is told. */
export const readDesk = <Answer>(salon: Salon, path: string) =>
  salon.call<Answer>(accounts.owner, 'GET', `${DESK}${path}`)

export const listInvoices = async (salon: Salon) =>
  (await readDesk<{ items: LedgerInvoice[] }>(salon, '/ledger-invoices')).items

export const link = (within: Page | Locator, name: string) =>
  within.getByRole('link', { name: persian(name, { exact: true }) })

/** A label with its amount beside or under it. */
export const amount = (within: Page | Locator, label: string, toman: number) =>
  text(within, `${label} ${formatNumber(toman)} تومان`)

/** Picks from the sheet behind a field. */
export async function choose(page: Page, label: string, option: string): Promise<void> {
  // A locator is looked up when used, so the sheet can be named before the click opens it.
  const panel = sheet(page, label, { exact: true })
  await page.getByRole('combobox', { name: persian(label, { exact: true }) }).click()
  await button(panel, option).click()
  // Waits for the sheet to go, so the next step does not meet it.
  await expect(panel).toBeHidden()
}
