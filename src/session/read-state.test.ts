/*
 * Two tables check how several reads fold into the one state a screen shows: the first with no
 * screens of its own for a missing or refused subject, the second with both. Each row lists reads
 * derived from the `loading` fixture, and their order matters, because the first read counts as
 * the subject.
 */
import { AxiosError, type AxiosResponse } from 'axios'
import { expect, test } from 'vitest'
import { getReadState, type Read, type ReadState, whenOff } from './read-state'

/**
 * A first fetch under way: switched on, no data, no error. The other fixtures override only what
 * sets them apart.
 */
const loading: Read = {
  data: undefined,
  error: null,
  isError: false,
  isPaused: false,
  isEnabled: true,
  refetch: () => {},
}
const ready = { ...loading, data: [] }
const off = { ...loading, isEnabled: false }
/**
 * Without `data` this is a read that never succeeded; with it, a failed refresh behind cached
 * data, which `getReadState` lets pass as ready unless a screen of its own applies.
 */
const failed = (status: number, data?: unknown): Read => ({
  ...loading,
  data,
  isError: true,
  error: new AxiosError('', '', undefined, undefined, { status } as AxiosResponse),
})

test.each<[string, Read[], ReadState]>([
  ['one read is still on its way', [ready, loading], 'loading'],
  ['a failure is told without waiting for the others', [loading, failed(500)], 'unreadable'],
  ['offline with nothing read', [{ ...loading, isPaused: true }], 'unreadable'],
  ['offline with the rows of another page', [{ ...ready, isPaused: true, isPlaceholderData: true }], 'unreadable'],
  ['offline behind data', [{ ...ready, isPaused: true }], 'ready'],
  ['a refresh failed behind data', [failed(500, []), failed(403, []), failed(404, [])], 'ready'],
  ['a refusal, which no retry cures', [ready, failed(403)], 'forbidden'],
  ['a 404 without a screen for it', [failed(404)], 'unreadable'],
  ['null is an answer', [{ ...loading, data: null }], 'ready'],
  ['a switched-off read is not waited for', [ready, off], 'off'],
  ['a read that waits for another', [loading, off], 'loading'],
  ['a switched-off read with a stand-in', [ready, whenOff(off, [])], 'ready'],
  ['a stand-in hides no failure', [ready, whenOff(failed(500), [])], 'unreadable'],
])('%s', (_, reads, state) => {
  expect(getReadState(reads)).toBe(state)
})

// The subject is checked before the general failure test, so cached data such as `{}` doesn't hide
// a 404 or 403 here. In the last row the 404 belongs to the second read, so it is merely
// unreadable.
test.each<[string, Read[], ReadState]>([
  ['gone though still in the cache', [failed(404, {})], 'notFound'],
  ['an empty answer', [{ ...loading, data: null }, loading], 'notFound'],
  ['refused though still in the cache', [failed(403, {})], 'forbidden'],
  ['only the subject can be missing', [ready, failed(404)], 'unreadable'],
])('with screens of its own: %s', (_, reads, state) => {
  expect(getReadState(reads, { notFound: true, forbidden: true })).toBe(state)
})
