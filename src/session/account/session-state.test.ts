/*
 * Runs a table of next steps and users through resolveSessionRoute and checks computeCanAccessApp
 * against the same row, so that the two can't drift apart. A second test takes a profile from its
 * wrapped answer to the name that is shown, defaults included.
 */
import { expect, test } from 'vitest'
import { unwrapEnvelope } from '@/shared/lib/api/unwrap-envelope'
import {
  computeCanAccessApp,
  getUserDisplayName,
  normalizeUserProfile,
  resolveSessionRoute,
  type SessionRoute,
} from './session-state'

const active = { status: 'active', isActive: true } as const
test.each<[string, Parameters<typeof resolveSessionRoute>, SessionRoute]>([
  ['an active user stands in the app', ['none', active], { kind: 'ready' }],
  ['an answer without a user is taken at its word', ['none', null], { kind: 'ready' }],
  ['an account without the active mark is blocked', ['none', { status: 'active' }], blocked('inactive')],
  ['a suspended account is blocked', ['none', { status: 'suspended', isActive: true }], blocked('suspended')],
  [
    'profile completion goes before a block',
    ['complete_profile', { status: 'suspended' }],
    { kind: 'complete_profile' },
  ],
  ['a pending profile is completed first', ['none', { status: 'pending_profile' }], { kind: 'complete_profile' }],
  ['support decides whatever the user', ['contact_support', active], blocked('contact_support')],
  ['no next step means signing in', [undefined, active], { kind: 'reauth' }],
])('%s', (_, [next, user], route) => {
  expect(resolveSessionRoute(next, user)).toEqual(route)
  // Of the routes in the table only ready opens the app, and on the next line even that one stays
  // shut without authentication.
  expect(computeCanAccessApp(true, next, user)).toBe(route.kind === 'ready')
  expect(computeCanAccessApp(false, next, user)).toBe(false)
})

function blocked(reason: Extract<SessionRoute, { reason: unknown }>['reason']): SessionRoute {
  return { kind: 'blocked', reason }
}

test('a profile is read from either form of answer, and dropped without an id', () => {
  // The status is no known one and the other fields are missing, so this one answer exercises the
  // defaults of the profile: active, empty name, null email, unverified.
  const profile = normalizeUserProfile(
    unwrapEnvelope({ success: true, data: { id: 'u', phone: '0912', status: 'unheard of' } }),
  )
  expect(profile).toEqual({
    id: 'u',
    name: '',
    phone: '0912',
    email: null,
    isEmailVerified: false,
    isPhoneVerified: false,
    status: 'active',
  })
  // A name of blanks trims to an empty string, so the phone takes its place.
  expect(getUserDisplayName({ name: '  ', phone: '0912', email: null })).toBe('0912')
  expect(normalizeUserProfile({ name: 'Sara' })).toBeNull()
})
