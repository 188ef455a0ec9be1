/*
 * Checks how a row's cells are ordered for display, and how dates, slice names and amounts turn
 * into Persian text. The finance texts are added by hand first, because the labels are looked up
 * in them.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { i18n } from '@/texts'
import { finance } from '@/texts/finance'
import { formatMoney } from '../data/money'
import { FINANCE_REPORT_DEFAULT_COLUMNS } from './report-kinds'
import type { ReportRow } from './report-records'
import { arrangeRow, formatFinanceReportDate, getRowKey, getSliceLabel } from './report-row'

// Only a build with the finance desk has them.
i18n.addResourceBundle('fa', 'finance', finance)

afterEach(() => vi.unstubAllEnvs())

// The keys are listed as headline, main cell, then the others. An amount of 0 counts as filled,
// and so does the unreadable date "x". Null and empty text don't: without a customer the bucket
// moves up to the headline, and a row with only a date has neither headline nor main cell.
test.each<[ReportRow, (string | undefined)[]]>([
  [
    { customerName: 'رها', openRials: 0, recognizedOn: 'x', bucket: '0_30' },
    ['customerName', 'openRials', 'recognizedOn', 'bucket'],
  ],
  [{ customerName: null, openRials: 15, bucket: '61_90' }, ['bucket', 'openRials']],
  [{ customerName: '', recognizedOn: '1405-02-20' }, [undefined, 'recognizedOn']],
  [{}, [undefined, undefined]],
])('%j shows %j', (row, keys) => {
  const { headline, main, others } = arrangeRow(row, FINANCE_REPORT_DEFAULT_COLUMNS.receivables)
  expect([headline, main, ...others].map((cell) => cell?.key)).toEqual(keys)
})

test('two rows of one customer have two keys', () => {
  // The rows are equal, so the key can't rest on the customer alone.
  expect(new Set([{ customerId: 'a' }, { customerId: 'a' }].map(getRowKey)).size).toBe(2)
})

// Persian and Gregorian dates give the same day. Days that don't exist come back as they were:
// Esfand 1404 has 29 days, there is no month 13, and February has no 30th. 21:00 UTC on 9 May is
// 0:30 on the 10th in Tehran.
test.each([
  ['1405-02-20', '۲۰ اردیبهشت ۱۴۰۵'],
  ['2026-05-10', '۲۰ اردیبهشت ۱۴۰۵'],
  ['1404-12-30', '1404-12-30'],
  ['1405-13-01', '1405-13-01'],
  ['2026-02-30', '2026-02-30'],
  ['soon', 'soon'],
  ['2026-05-09T21:00:00Z', expect.stringMatching(/^۲۰ اردیبهشت ۱۴۰۵.*۰:۳۰$/)],
])('the date %s', (text, shown) => {
  // In this zone 21:00 UTC is still 9 May, so a format that went by the device's zone would fail
  // here.
  vi.stubEnv('TZ', 'America/Los_Angeles')
  expect(formatFinanceReportDate(text)).toEqual(shown)
})

test('only a slice that names one of our texts is translated', () => {
  // The first name leads to a text. The second is only a branch of the texts and the third no key
  // at all, so both stay as they are.
  const names = ['finance.reports.buckets.over_90', 'finance.reports', 'unit']
  expect(names.map(getSliceLabel)).toEqual(['بیش از ۹۰ روز', 'finance.reports', 'unit'])
})

test('an amount in a sentence is not rounded', () => {
  // Ten rials make one toman. 1250 is 125 toman exactly, but 1255 would leave a rest and so stays
  // in rials.
  expect([1255, 1250, null].map(formatMoney)).toEqual(['۱٬۲۵۵\u00a0ریال', '۱۲۵\u00a0تومان', 'این عدد در دسترس نیست.'])
})
