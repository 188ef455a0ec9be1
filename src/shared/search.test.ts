/*
 * Checks that a text is found however its words are spelled, spaced or ordered, that near misses
 * stay unfound, and how a typed search is read.
 */
import { expect, test } from 'vitest'
import { matchesSearchText, readSearch } from './search'

test.each([
  ['پاک‌سازی پوست', ['پاکسازی', 'پاک سازی', ' پاک‌سازی ', 'پاكسازي']],
  ['پاکسازی پوست', ['پاک سازی', 'پاک‌سازی', 'پوست پاک']],
  ['پاک سازی پوست', ['پاکسازی', 'پاک‌سازی', 'پاکسا', 'سازی']],
  ['رنگ کامل مو', ['رنگ مو', 'مو رنگ', 'کامل']],
  ['کراتین', ['كراتين', 'کراتیـن', '\u2068کراتین\u2069']],
  ['آرایش عروس VIP', ['ارایش', 'آرایش عروس', 'vip']],
  ['متولد ۱۳۷۰', ['1370', '۱۳۷', '١٣٧٠']],
  ['ناخن 10-12', ['10-12', '۱۰-۱۲', 'ناخن 10']],
  ['09121110022', ['+98912', '0912 111 0022', '+98 (912) 111-0022', '۰۰۹۸۹۱۲۱۱۱۰۰۲۲', '9121110022', '0022']],
])('"%s" is found by what people type', (text, queries) => {
  // The query stands in both pairs so that a failure shows which spelling missed.
  for (const query of queries) expect([query, matchesSearchText(text, query)]).toEqual([query, true])
  expect(matchesSearchText(text, 'مانیکور')).toBe(false)
})

// Joined, the first name does contain "سارا", but from the middle of a word; a match that runs
// over a space must start where a word starts.
test.each([
  ['پریسا راد', 'سارا'],
  ['رنگ ابرو', 'رنگ مو'],
  ['09123450111', '0912 111'],
])('"%s" is not found by "%s"', (text, query) => expect(matchesSearchText(text, query)).toBe(false))

test('words are searched for as they were typed', () => {
  // "12" is too short for a phone number, which needs four characters, so it stays as typed.
  expect(['  رها احمدی ', '12', '+98 912 111 0022'].map(readSearch)).toEqual(['رها احمدی', '12', '09121110022'])
})
