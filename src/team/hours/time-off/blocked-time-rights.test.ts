/*
 * Checks whose time the form closes, and when it is refused, for combinations of rights, own
 * record, address and edited block. Each case runs resolveBlockedTimeTarget once, without
 * permissions from a session.
 */
import { expect, test } from 'vitest'
import { resolveBlockedTimeTarget } from './blocked-time-rights'

const OWN = { canManageOwnBlocks: true, canManageStaffBlocks: false, canManageBusinessBlocks: false }
const STAFF = { ...OWN, canManageStaffBlocks: true }
const BUSINESS = { ...OWN, canManageBusinessBlocks: true }
const MINAS = { personnelId: 'mina' }

// An edited block outranks the address: Mina's stays hers although the query names Sara and the
// location scope. An edited block without a member, as in the last case, is the business's.
test.each([
  ['a manager creates for the named member', STAFF, 'me', 'personnelId=mina', undefined, 'mina'],
  ['anybody else only for herself', OWN, 'me', 'personnelId=mina&scope=unknown', undefined, 'me'],
  ['nobody is named, and she has no record', STAFF, undefined, '', undefined, 'noRecord'],
  ['an edited block stays with its member', STAFF, 'me', 'personnelId=sara&scope=location', MINAS, 'mina'],
  ['also for a manager without a record', STAFF, undefined, '', MINAS, 'mina'],
  ["the business's settings open no colleague's block", BUSINESS, 'me', '', MINAS, 'notHers'],
  ["the team's manager can't close the business", STAFF, 'me', 'scope=location', undefined, 'noBusinessRight'],
  ["the business's block has no member", BUSINESS, 'me', '', {}, 'location'],
])('%s', (_, rights, selfId, query, block, outcome) => {
  const target = resolveBlockedTimeTarget({ rights, selfId, block, address: new URLSearchParams(query) })
  // A refusal comes first, so an outcome that is an id or a mode also proves that the form was
  // granted.
  expect(target.refusal ?? target.personnelId ?? target.mode).toBe(outcome)
})
