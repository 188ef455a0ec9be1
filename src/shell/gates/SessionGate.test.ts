/*
 * Gives getSessionRedirect a session, a workspace status and an address per row, and compares the
 * exact address that comes back, or null. The rows start from one session that passes and change
 * only what their case needs, so a failing row points at the check that answered.
 */
import { expect, test } from 'vitest'
import { SessionNext, UserStatus } from '@/shared/lib/api/openapi/enumerations'
import { getSessionRedirect } from './SessionGate'

const user = { id: '1', status: UserStatus.Active, isActive: true }
/**
 * Passes the session checks, so with it the result depends on the workspace status and the path
 * alone.
 */
const ready = { isAuthenticated: true, canAccessApp: true, sessionNext: SessionNext.None, sessionUser: user }
const page = { pathname: '/wallet', search: '?tab=1' }
/**
 * Path and query are encoded as one value, %2Fwallet%3Ftab%3D1, so the page's own query can't mix
 * with that of the redirect.
 */
const here = encodeURIComponent('/wallet?tab=1')

test.each<[string, Parameters<typeof getSessionRedirect>, string | null]>([
  ['a visitor', [{ ...ready, isAuthenticated: false }, 'idle', page], `/auth/sign-in?returnTo=${here}`],
  [
    'a user without a name',
    [{ ...ready, canAccessApp: false, sessionNext: SessionNext.CompleteProfile }, 'idle', page],
    `/auth/complete-profile?returnTo=${here}`,
  ],
  [
    'a blocked user',
    [{ ...ready, canAccessApp: false, sessionUser: { ...user, isActive: false } }, 'idle', page],
    '/auth/sign-in',
  ],
  [
    'an expired session',
    [{ ...ready, canAccessApp: false, sessionNext: SessionNext.Reauth }, 'idle', page],
    `/auth/sign-in?returnTo=${here}&reason=session_expired`,
  ],
  ['an owner who has to choose', [ready, 'needs_selection', page], `/workspace?returnTo=${here}`],
  ['somebody without a business', [ready, 'empty', page], `/workspace?returnTo=${here}`],
  ['the same on a support page', [ready, 'empty', { pathname: '/tickets/create', search: '' }], null],
  ['the same while choosing', [ready, 'needs_selection', { pathname: '/workspace', search: '' }], null],
  ['a member at work', [ready, 'resolved', page], null],
])('%s', (_, [session, status, address], expected) => {
  expect(getSessionRedirect(session, status, address)).toBe(expected)
})
