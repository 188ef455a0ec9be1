/*
 * Checks what a record form would send, keep and still doubt, mostly from one state in which a
 * sent note doesn't show in the stored record yet.
 */
import { expect, test } from 'vitest'
import { findChanges, findKept, follow, noteSent } from './known-record'

const STORED = { name: 'Nila', note: 'old' }
/**
 * The record still reads 'old', so the service may hold either text.
 */
const SENT = noteSent({ stored: STORED, sent: {} }, { note: 'sent' })

test.each([
  ['nothing', { stored: STORED, sent: {} }, STORED, {}],
  ['what was changed', { stored: STORED, sent: {} }, { name: 'Nila', note: 'new' }, { note: 'new' }],
  ['what was set back after it had been sent', SENT, STORED, { note: 'old' }],
])('to be sent is %s', (_, known, values, changes) => {
  expect(findChanges(values, known)).toEqual(changes)
})

test.each([
  ['typed stays over any news', { name: 'Nila', note: 'typed' }, 'theirs', { note: 'typed' }],
  ['set back stays over what had been sent', STORED, 'sent', { note: 'old' }],
  ["set back gives way to a colleague's text", STORED, 'theirs', {}],
])('what she has %s', (_, values, note, kept) => {
  // With 'sent' as news, her own write has come back and her 'old' stands; 'theirs' is someone
  // else's and wins.
  expect(findKept(values, SENT, { name: 'Mina', note })).toEqual(kept)
})

test('what shows in the record is no longer in doubt', () => {
  expect(follow(SENT, { ...STORED, note: 'sent' }).sent).toEqual({})
  expect(follow(SENT, { ...STORED, name: 'Mina' }).sent).toEqual({ note: 'sent' })
})
