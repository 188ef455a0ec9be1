import type { Page } from '@playwright/test'
import type { SmsBalance, SmsCampaign } from '../../src/shared/lib/api/openapi/records/sms'
import { accounts, button, expect, field, heading, persian, SALON, type Salon, sheet } from '../support/journey'

const { owner } = accounts

export const MESSAGES = '/customers/sms-campaigns'
/** The path of the messages at the service. */
export const MESSAGES_API = '/v1/business/:businessId/sms/campaigns'
/** The demo salon's draft. */
export const DRAFT_ID = '00000000-0000-4000-8000-000000000012'
export const DRAFT = `${MESSAGES}/${DRAFT_ID}`
export const A_MESSAGE = /sms-campaigns\/[\da-f-]{36}$/

export const title = (page: Page) => field(page, 'عنوان داخلی')
export const body = (page: Page) => field(page, 'متن پیامک')
/** Where a message stands. */
export const status = (page: Page, label: string) =>
  page.getByRole('status').filter({ hasText: persian(label, { exact: true }) })

export const listMessages = (salon: Salon) =>
  salon.call<SmsCampaign[]>(owner, 'GET', `${SALON}/sms/campaigns?limit=100`)
export const readCredits = async (salon: Salon) =>
  (await salon.call<SmsBalance>(owner, 'GET', `${SALON}/sms/balance`)).availableCredits

export async function passSeconds(salon: Salon, seconds: number) {
  const { now } = await salon.set({})
  await salon.set({ now: new Date(Date.parse(now) + seconds * 1000).toISOString() })
}

/** The next write is done, but neither its answer nor what it has made can be read. */
export async function loseAnswer(salon: Salon, path: string) {
  const next = { method: 'GET', path: `${MESSAGES_API}*`, times: 99, refuse: { status: 500 } }
  await salon.fail({ method: 'POST', path, hangUp: 'after', next })
}

const SEEDED = 12

/** The newest messages, as far as they weren't there before, once their recipients are prepared. */
export async function readNewMessages(salon: Salon) {
  await passSeconds(salon, 5)
  return (await listMessages(salon)).slice(0, -SEEDED)
}

export async function chooseAudience(page: Page, audience: string) {
  await page.getByRole('combobox', { name: 'گیرندگان' }).click()
  await button(sheet(page), audience, { exact: false }).click()
  await expect(sheet(page)).toBeHidden()
}

export async function write(page: Page, audience: string, words = 'سلام، منتظرتان هستیم.') {
  await chooseAudience(page, audience)
  await title(page).fill('پیشنهاد <b>بهار</b>')
  await body(page).fill(words)
}

/** Asks for the review, up to the last press. */
export async function review(page: Page, label = 'بررسی گیرندگان') {
  await button(page, 'مرور درخواست').click()
  return button(sheet(page), label)
}

/** Hands the form in and lets the recipients be prepared. */
export async function submit(page: Page, salon: Salon, label?: string) {
  await (await review(page, label)).click()
  await expect(heading(page, 'جزئیات ارسال')).toBeVisible()
  await passSeconds(salon, 5)
  await page.clock.fastForward(3000)
}
