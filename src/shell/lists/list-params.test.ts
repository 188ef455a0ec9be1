/*
 * Checks the pure functions behind a list's address with tables, in which each row becomes a test
 * of its own.
 */
import { expect, test } from 'vitest'
import { changeParams, keepTypedSearch, type ParamChanges, readPage } from './list-params'

test.each([
  ['page=3', 3],
  ['page=0', 1],
  ['page=2.5', 1],
  ['page=abc', 1],
  ['', 1],
])('the address "%s" names page %i', (address, page) => {
  expect(readPage(new URLSearchParams(address))).toBe(page)
})

// The results are compared as text, so the order of parameters counts: `page` goes, `focus` keeps
// its place and the new `q` is appended.
test.each<[string, ParamChanges, string]>([
  ['page=4&focus=search', { q: 'sara', page: '' }, 'focus=search&q=sara'],
  ['q=sara&page=2', { q: '' }, 'page=2'],
])('%s changed by %o', (address, changes, changed) => {
  expect(changeParams(new URLSearchParams(address), changes).toString()).toBe(changed)
})

// "sara " trims to the new search and stays whole; where it trims to the search before, it goes.
// "sara a" matches neither and stays.
test.each([
  ['a space before the next word stays', 'sara ', '', 'sara', 'sara '],
  ['going back takes the search away', 'sara ', 'sara', '', null],
  ['an emptied box follows the way forward', '', '', 'sara', null],
  ['what was typed on meanwhile stays', 'sara a', '', 'sara', 'sara a'],
])('%s', (_, typed, before, search, kept) => {
  expect(keepTypedSearch(typed, before, search)).toBe(kept)
})
