/*
 * Checks by tables which id chooseBusinessId keeps or picks, and which status getWorkspaceStatus
 * derives.
 */
import { expect, test } from 'vitest'
import { chooseBusinessId, getWorkspaceStatus, type WorkspaceStatus } from './workspace-selection'

const [a, b] = [{ id: 'a' }, { id: 'b' }]

test.each([
  ['the only business is chosen by itself', [a], null, 'a'],
  ['among several nobody chooses for the user', [a, b], null, null],
  ['a choice stays while it is valid', [a, b], 'b', 'b'],
  ['a business that has left the list is let go', [a, b], 'c', null],
  ['… for the one that remains', [a], 'c', 'a'],
  ['without any business there is no choice', [], 'c', null],
])('%s', (_, businesses, currentId, chosen) => {
  expect(chooseBusinessId(businesses, currentId)).toBe(chosen)
})

// Each row overrides parts of a workspace that would be `resolved`. The fifth shows that a list
// already read outweighs a later failure to read it.
test.each<[WorkspaceStatus, Partial<Parameters<typeof getWorkspaceStatus>[0]>]>([
  ['loading', { isAuthLoading: true }],
  ['idle', { isAuthenticated: false }],
  ['loading', { businesses: undefined }],
  ['failed', { businesses: undefined, isListUnreadable: true }],
  ['resolved', { isListUnreadable: true }],
  ['empty', { businesses: [] }],
  ['needs_selection', { currentId: 'c' }],
])('%s', (status, change) => {
  const workspace = {
    isAuthLoading: false,
    isAuthenticated: true,
    businesses: [a, b],
    isListUnreadable: false,
    currentId: 'a',
  }
  // An `undefined` written out in a row replaces the default list when spread, which is how a list
  // not yet read is set up.
  expect(getWorkspaceStatus({ ...workspace, ...change })).toBe(status)
})
