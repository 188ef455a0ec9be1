import type { Page, Response } from '@playwright/test'
import type { WalletBalance } from '../../src/shared/lib/api/openapi/records/billing'
import type { SmsBalance } from '../../src/shared/lib/api/openapi/records/sms'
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

export const readCredits = async (salon: Salon) => (await read<SmsBalance>(salon, '/sms/balance')).availableCredits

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
export async function stallGateway(page: Page): Promise<{ asked: Promise<Response> }> {
  await page.route('**/__demo/gateway/**', (route) => route.fulfill({ status: 204 }), { times: 1 })
  return { asked: page.waitForResponse('**/__demo/gateway/**') }
}

export const CHECKOUT = '/v1/business/:businessId/checkout'
/** A colleague orders the same: what is open is told to her, and to nobody else. */
export const orderAsColleague = (salon: Salon, productId: string, useWallet = true) =>
  salon.call<{ nextAction: string; paymentUrl: string }>(accounts.manager, 'POST', '/business/toranj/checkout', {
    productType: 'SMS_PACKAGE',
    productId,
    useWallet,
    returnUrl: 'https://app.example/payment/checkouts/return',
  })

/** The service has done its work, and nobody hears of it. */
export const LOST_ANSWER = { method: 'POST', path: CHECKOUT, afterWork: true, refuse: { status: 504 } }

/** Nobody can say how the purchase has ended. */
export const doubt = (page: Page) => heading(page, 'نتیجه این خرید مشخص نیست')
/** What is told of a purchase that she has not just made. */
export const EARLIER = 'خرید تازه‌ای انجام نشده است'
/** The service looks for the money. */
export const UNDER_REVIEW = 'نتیجه خرید در حال بررسی است'
export const [SMALL, MEDIUM] = ['sms-500', 'sms-1000']

export const openCheckout = (page: Page, id: string) =>
  page.goto(`/payment/checkouts/new?productType=SMS_PACKAGE&productId=${id}`)
export const buySmall = (page: Page) => button(page, 'خرید بسته برنزی')
export const confirm = (page: Page) => button(page, 'تأیید و ادامه')
export const check = (page: Page) => button(page, 'بررسی وضعیت خرید')
export const success = (page: Page) => heading(page, 'بسته پیامک به اعتبار شما اضافه شد')
export const due = (page: Page) => figure(page, 'مبلغ قابل پرداخت')
export const back = (page: Page) => page.getByRole('main').getByRole('link', { name: 'بازگشت' })

/** The wallet's 3,000,000 rials leave 800,000 for the gateway. */
export async function goToGateway(page: Page) {
  await page.goto('/settings/sms')
  await button(page, 'خرید بسته نقره‌ای').click()
  await confirm(page).click()
  await reachGateway(page, '۸۰۰٬۰۰۰')
}

/** For the salon, and for whoever uses the app. */
export async function waitUntil(page: Page, salon: Salon, now: string) {
  await salon.set({ now })
  await page.context().clock.setSystemTime(new Date(now))
}

/** The money is taken, and the browser is not sent back. */
export async function payAndLoseTheWayBack(page: Page) {
  await goToGateway(page)
  await page.request.post(`${page.url()}?outcome=pay`, { maxRedirects: 0 })
}
