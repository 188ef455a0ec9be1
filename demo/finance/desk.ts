import { z } from 'zod'
import { readMoment } from '../http/answer'
import { type BusinessCall, type Endpoint, inBusiness, type Rights } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { defineState } from '../salon'

export const MAY = {
  configure: 'salonFinance.configure',
  invoice: 'salonFinance.invoice.manage',
  review: 'salonFinance.review',
  payout: 'salonFinance.payout',
  earningsSelf: 'salonFinance.earnings.self',
  report: 'salonFinance.report',
  export: 'salonFinance.export',
} as const

/** 409 says that the books as they stand don't allow it. */
export const refuse = (code: string, message: string, status = 409): Refusal =>
  new Refusal(status, `SALON_FINANCE_${code}`, message)

/** Below `/v1/business/:businessId/salon-finance`. */
export const atDesk = (route: string, rights: Rights, run: (call: BusinessCall) => unknown): Endpoint =>
  inBusiness(route.replace(' ', ' /salon-finance'), rights, run)

const answersByKey = defineState(() => new Map<string, { request: string; answer: unknown }>())

/** A write that moves money: done once for its key, and answered the same way ever after. A refusal uses up no key. */
export const keyed = (route: string, rights: Rights, run: (call: BusinessCall) => unknown): Endpoint =>
  atDesk(route, rights, (call) => {
    const key = call.header('idempotency-key')
    if (!key) throw refuse('IDEMPOTENCY_KEY_REQUIRED', 'این ثبت بدون کلید یکتا پذیرفته نمی‌شود.', 400)
    const slot = `${call.business.id} ${key}`
    const request = JSON.stringify([route, call.params, call.read(z.unknown())])
    const first = answersByKey(call.salon).get(slot) ?? { request, answer: run(call) }
    if (first.request !== request) throw refuse('IDEMPOTENCY_CONFLICT', 'این کلید برای ثبت دیگری به کار رفته است.')
    answersByKey(call.salon).set(slot, first)
    return first.answer
  })

/** Tests a moment against the query's `from` (inside) and `to` (outside). */
export function readWindow(query: URLSearchParams): (moment: string) => boolean {
  const [from, to] = [readMoment(query, 'from'), readMoment(query, 'to')]
  return (moment) => (!from || moment >= from) && (!to || moment < to)
}

export const rials = z.int('مبلغ معتبر نیست.').min(0, 'مبلغ معتبر نیست.')
export const positiveRials = rials.min(1, 'مبلغ باید بیشتر از صفر باشد.')
