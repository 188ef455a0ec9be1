/*
 * Pins down how the directory's address is read and rewritten, and when typed text outlives a
 * change of the search.
 */
import { expect, test } from 'vitest'
import {
  type DirectoryChange,
  keepTypedSearch,
  parseCustomerDirectoryParams,
  updateCustomerDirectoryParams,
} from './directory-params'

// A `+` in a query string decodes to a space, so the first row also tests trimming. Pages that
// aren't whole numbers from 1 up read as 1.
test.each([
  ['page=3&q=+sara+&focus=search', { search: 'sara', page: 3, shouldFocusSearch: true }],
  ['page=0&focus=name', { search: '', page: 1, shouldFocusSearch: false }],
  ['page=2.5', { page: 1 }],
  ['page=abc', { page: 1 }],
])('the address %s', (address, read) => {
  expect(parseCustomerDirectoryParams(new URLSearchParams(address))).toMatchObject(read)
})

// Page 1 and a blank search are left out of the address. The comparison is on the string, so the
// order of parameters counts too.
test.each<[string, DirectoryChange, string]>([
  ['page=4&focus=search', { search: ' sara ', page: 1 }, 'focus=search&q=sara'],
  ['q=sara&page=2', { search: '  ' }, 'page=2'],
  ['q=sara&focus=search', { page: 2, focusSearch: false }, 'q=sara&page=2'],
])('%s changed by %o', (address, change, written) => {
  expect(updateCustomerDirectoryParams(new URLSearchParams(address), change).toString()).toBe(written)
})

// The columns are the typed text, the search before and the search now. Null means that the typed
// text is not kept.
test.each([
  ['a space before the next word stays', 'sara ', '', 'sara', 'sara '],
  ['going back takes the search away', 'sara ', 'sara', '', null],
  ['an emptied box follows the way forward', '', '', 'sara', null],
  ['what was typed on meanwhile stays', 'sara a', '', 'sara', 'sara a'],
])('%s', (_, typed, before, search, kept) => {
  expect(keepTypedSearch(typed, before, search)).toBe(kept)
})
