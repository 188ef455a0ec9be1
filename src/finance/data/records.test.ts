/*
 * Checks how loosely shaped answers are read: what is dropped, what gets a default and what makes
 * the whole result null or an error.
 */
import { expect, test } from 'vitest'
import { unwrapDeskResponse } from './desk'
import { parseCollectionReport, parseFinanceSettings, parsePaymentRequestList, parseVisitInvoice } from './records'

test('an invoice is read bare or in its envelope, without what is malformed', () => {
  const wire = {
    id: 'i',
    remainingRials: '10',
    lines: [{ serviceName: 'x' }, { id: 'l', fixedOverflowWarning: 'true' }],
  }
  expect(parseVisitInvoice({ data: wire })).toEqual(parseVisitInvoice(wire))
  // The amount is a string and so no amount, the line without an id is dropped, and the string
  // 'true' is not the boolean.
  expect(parseVisitInvoice(wire)).toMatchObject({
    status: 'unknown',
    remaining: null,
    lines: [{ id: 'l', fixedOverflowWarning: false }],
  })
  // A `data` key marks an envelope even when it holds null, so the outer id is not used.
  expect(parseVisitInvoice({ id: 'i', data: null })).toBeNull()
})

test('requests and settings fill in what the service leaves out', () => {
  expect(parsePaymentRequestList({ data: { items: [{ id: 'r', suffixToman: 12.5 }, {}] } })).toMatchObject([
    { suffixToman: null, origin: 'desk' },
  ])
  expect(parseFinanceSettings({ data: { isActive: true } })).toBeNull()
  // An empty card number is still a string, so these settings are read.
  expect(parseFinanceSettings({ cardNumber: '' })).toMatchObject({ isActive: false, onSalonCancel: 'MANAGER_DECISION' })
})

test('collections are summed whole or not at all', () => {
  const item = { depositBaseRials: 10, settlementBaseRials: 25 }
  const sum = (...items: unknown[]) => parseCollectionReport({ items })?.confirmedBaseRials
  // Two items give 2 × (10 + 25) = 70. The item without a settlement amount makes the report null,
  // hence undefined.
  expect([sum(), sum(item, item), sum(item, { depositBaseRials: 10 })]).toEqual([0, 70, undefined])
})

test('an answer of the desk counts only with its data', async () => {
  // Zero is data; only its absence is refused.
  await expect(unwrapDeskResponse(Promise.resolve({ success: true, data: 0 }))).resolves.toBe(0)
  await expect(unwrapDeskResponse(Promise.resolve({ success: true, data: null }))).rejects.toThrow('missing data')
  await expect(unwrapDeskResponse(Promise.resolve({ success: false, data: 1 }))).rejects.toThrow('missing data')
})
