/*
 * Follows entries through typing, sending, leaving a field, failing and being stored after all.
 * The functions return new entries, so each test feeds one result into the next step, with
 * `record` as what is stored at the time of typing. The last test looks for waiting writes in a
 * real mutation cache.
 */
import { QueryClient } from '@tanstack/react-query'
import { expect, test } from 'vitest'
import {
  drop,
  dropStored,
  type Entries,
  enter,
  getUnsent,
  keepTyped,
  leaveFields,
  NO_ENTRIES,
  putBack,
} from './entries'
import { findReplaced } from './under-way'

interface Profile {
  name: string
  phone: string
}

const record: Profile = { name: 'رز', phone: '1' }
/**
 * Calls nest through `before`: the inner one is typed first.
 */
const type = (change: Partial<Profile>, before: Entries<Profile> = NO_ENTRIES) => enter(before, change, record)
const failure = (isRefused: boolean, underWay: Partial<Profile> = {}) => ({ isRefused, underWay })

test('who types back what the record holds has entered nothing', () => {
  expect(type({ name: 'رز' }, type({ name: 'رز ۲' }))).toEqual(NO_ENTRIES)
})

test('a text that was saved in the middle of a word is shown as typed until its field is left', () => {
  const saved = keepTyped(type({ name: 'یاس ' }), { name: 'یاس' })
  expect(saved.shown).toEqual({ name: 'یاس ' })
  expect(getUnsent(saved)).toEqual({})
  // Typing on takes the name out of `sent`, so the whole new text is due again.
  expect(getUnsent(type({ name: 'یاس ن' }, saved))).toEqual({ name: 'یاس ن' })
  expect(leaveFields(saved).shown).toEqual({})
})

test('what is not right yet stays when the rest is sent', () => {
  const entries = type({ name: '', phone: '2' })
  expect(drop(leaveFields(entries), { phone: '2' }).shown).toEqual({ name: '' })
})

test('what was lost goes along with the next save; what was refused waits until it is changed', () => {
  const sent = drop(type({ name: 'یاس' }), { name: 'یاس' })
  expect(getUnsent(putBack(sent, { name: 'یاس' }, failure(false)))).toEqual({ name: 'یاس' })

  // Only the name is marked as refused; the phone typed afterwards is still free to be sent.
  const refused = type({ phone: '2' }, putBack(sent, { name: 'یاس' }, failure(true)))
  expect(refused.shown).toEqual({ name: 'یاس', phone: '2' })
  expect(getUnsent(refused)).toEqual({ phone: '2' })
  expect(getUnsent(type({ name: 'یاس ۲' }, refused))).toEqual({ name: 'یاس ۲', phone: '2' })
})

test('what was lost and is stored all the same is no change any more, unless something else is on its way', () => {
  const lost = putBack<Profile>(NO_ENTRIES, { name: 'یاس', phone: '2' }, failure(false))
  // The name equals the record's and goes; phone `2` differs from the stored `1` and stays.
  expect(dropStored(lost, { name: 'یاس', phone: '1' }, {}).shown).toEqual({ phone: '2' })
  // With a name under way and a differing phone nothing can be dropped, and the very same object
  // comes back, hence `toBe`.
  expect(dropStored(lost, { name: 'یاس', phone: '1' }, { name: 'رز' })).toBe(lost)
})

test.each([
  ['typed since', type({ name: 'یاسمن' }), failure(false), { name: 'یاسمن' }],
  ['on its way by now', NO_ENTRIES, failure(false, { name: 'یاسمن' }), {}],
])('what failed does not come back over what was %s', (_, entries, end, shown) => {
  expect(putBack(entries, { name: 'یاس' }, end).shown).toEqual(shown)
})

test('a change takes the place of those that wait and touch nothing else', () => {
  const cache = new QueryClient()
  const waiting = [{ name: 'ی' }, { name: 'یا', phone: '2' }, { phone: '3' }].map((variables) => {
    const write = cache.getMutationCache().build(cache, { mutationKey: ['profile'] })
    // The state is set by hand, so the writes count as waiting without ever being run.
    Object.assign(write.state, { status: 'pending', isPaused: true, variables })
    return write
  })
  // Only the first is wholly covered by the new name. The second also carries a phone that would
  // be lost, and the third has no name.
  expect(findReplaced(cache, ['profile'], { name: 'یاس' })).toEqual([waiting[0]])
})
