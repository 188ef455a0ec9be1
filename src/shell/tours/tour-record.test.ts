/*
 * Checks that tour records withstand bad stored data, stay apart per business and survive a
 * refused write. A Map plays localStorage and is emptied before each test; the module's own memory
 * is not, so the last test uses a business id of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { completeTourIfInProgress, getTourRecord, setTourRecord } from './tour-record'

const KEY = 'kavendo_tours_v1'
const items = new Map<string, string>()
const unseen = { status: 'unseen', stepId: null, updatedAt: '' }
let isFull = false

beforeEach(() => {
  items.clear()
  isFull = false
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => {
      if (isFull) throw new Error('QuotaExceededError')
      items.set(key, value)
    },
  })
})

// The rows fail ever deeper: not JSON, no object, an array, a business without tours, an unknown
// status.
test.each(['{', '7', '[]', '{"a":5}', '{"a":{"add-customer":{"status":"paused"}}}'])(
  'what an unreadable %s leaves is a tour that nobody has seen',
  (stored) => {
    items.set(KEY, stored)
    expect(getTourRecord('a', 'add-customer')).toEqual(unseen)
  },
)

test('each business keeps its own records, and only a running tour is finished by the real task', () => {
  setTourRecord('a', 'add-customer', 'in_progress', 'create')
  setTourRecord('b', 'add-customer', 'dismissed', null)
  for (const businessId of ['a', 'b', 'c']) completeTourIfInProgress(businessId)
  expect(['a', 'b', 'c'].map((id) => getTourRecord(id, 'add-customer').status)).toEqual([
    'completed',
    'dismissed',
    'unseen',
  ])
  // Identity matters here: useSyncExternalStore would keep rendering if an unchanged record came
  // back as a new object.
  expect(getTourRecord('a', 'add-customer')).toBe(getTourRecord('a', 'add-customer'))
})

test('a closed tour stays closed where nothing can be stored', () => {
  isFull = true
  setTourRecord('d', 'add-customer', 'dismissed', null)
  expect(getTourRecord('d', 'add-customer').status).toBe('dismissed')
})
