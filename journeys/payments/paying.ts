import type { Page } from '@playwright/test'
import type { WalletBalance } from '../../src/shared/lib/api/openapi/records/billing'
import { accounts, button, expect, heading, persian, type Salon, text } from '../support/journey'

/** The value that stands with a label. */
export const figure = (page: Page, label: string) =>
  page
    .getByRole('term')
    .filter({ hasText: persian(label, { exact: true }) })
    .locator('+ dd')

export const read = <Answer>(salon: Salon, path: string) =>
  salon.call<Answer>(accounts.owner, 'GET', `/business/toranj${path}`)

export const readBalance = async (salon: Salon) => (await read<WalletBalance>(salon, '/wallet')).balance

export const countPosts = async (salon: Salon, path: string) =>
  (await salon.calls())[`POST /v1/business/:businessId${path}`] ?? 0

/** What the service holds in the end: purchases, and the money taken for them. */
export const countSales = (salon: Salon) =>
  salon.control<{ purchases: number; fromWallet: number; online: number }>('/payments/sales')

export async function reachGateway(page: Page, amount: string) {
  await expect(heading(page, 'درگاه پرداخت نمایشی')).toBeVisible()
  await expect(text(page, `${amount} ریال`)).toBeVisible()
}

export async function endAtGateway(page: Page, amount: string, choice = 'پرداخت') {
  await reachGateway(page, amount)
  await button(page, choice).click()
}

/** What the browser tells a page that Back has brought back as it was left. */
export const restorePage = (page: Page) =>
  page.evaluate(() => dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true })))

/** The gateway answers with nothing, so the page stays as it is while the browser leaves. Promises once it was asked. */
export async function stallGateway(page: Page): Promise<{ asked: Promise<unknown> }> {
  await page.route('**/__demo/gateway/**', (route) => route.fulfill({ status: 204 }), { times: 1 })
  return { asked: page.waitForResponse('**/__demo/gateway/**') }
}
