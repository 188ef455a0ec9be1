/*
 * Pins down which addresses may be returned to after signing in, and where a user lands depending
 * on their businesses. The first group covers the check of a single path, its reading from a query
 * and the building of addresses with it; the second runs the final decision through a table of
 * cases.
 */
import { describe, expect, it } from 'vitest'
import {
  buildCompleteProfilePath,
  buildSignInUrl,
  buildSignInUrlFromSearch,
  buildWorkspacePath,
  readReturnToParam,
  resolvePostAuthDestination,
  resolvePostAuthPath,
  sanitizeReturnPath,
} from './auth-paths'

describe('the page to come back to', () => {
  // An encoded slash is fine behind the question mark, and the bare workspace page passes here: it
  // is dropped only by the functions that build on this check.
  it.each([
    '/customers?search=%2B98',
    '/wallet/checkout?returnUrl=%2Fwallet%2Freturn',
    '/appointments/12#notes',
    '/workspace',
  ])('accepts %s', (path) => {
    // The padding shows that the value comes back trimmed.
    expect(sanitizeReturnPath(` ${path} `)).toBe(path)
  })

  // Some are refused as written, such as a backslash even in the query. Others only show
  // themselves once resolved and decoded: "/x/..//evil.example" ends as "//evil.example", and
  // "/%61uth/logout" as "/auth/logout".
  it.each([
    '//evil.example',
    '/\\evil.example',
    '/a?b=\\c',
    '/\t/evil.example',
    '/%2Fevil.example',
    '/%5cevil.example',
    'https://evil.example/',
    'customers',
    '/auth/logout',
    '/AUTH/logout',
    '/x/../auth/logout',
    '/x/%2e%2E/auth/logout',
    '/%61uth/logout',
    '/x/..//evil.example',
    '  ',
    null,
    42,
  ])('refuses %j', (path) => {
    expect(sanitizeReturnPath(path)).toBeNull()
  })

  it('finds a path that was encoded more than once, but nothing that decodes to another site', () => {
    const encodeTimes = (path: string, times: number): string =>
      times === 0 ? path : encodeTimes(encodeURIComponent(path), times - 1)
    // Reading the query already takes off one layer, and three tests follow with a decoding in
    // between. Encoded three times, the path is plain at the third test; encoded four times, it
    // still has a layer left then.
    const read = (path: string, times: number) => readReturnToParam(`?returnTo=${encodeTimes(path, times)}`)
    expect(read('/customers?page=2', 1)).toBe('/customers?page=2')
    expect(read('/customers?page=2', 3)).toBe('/customers?page=2')
    expect(read('/customers?page=2', 4)).toBeNull()
    expect(read('//evil.example', 2)).toBeNull()
    expect(read('/%2Fevil.example', 1)).toBeNull()
    // Arrives as a lone "%", which can't be decoded: the search ends with null and doesn't throw.
    expect(readReturnToParam('?returnTo=%25')).toBeNull()
  })

  // Only the two exact pages count, with or without a closing slash; "/workspace/other" is a page
  // like others. Completing the profile keeps the workspace as its target, as it merely checks the
  // path.
  it('never leads back to a page that chooses a business', () => {
    expect(resolvePostAuthPath('/workspace?x=1')).toBe('/dashboard')
    expect(resolvePostAuthPath('/workspace/create/')).toBe('/dashboard')
    expect(resolvePostAuthPath('/workspace/other')).toBe('/workspace/other')
    expect(buildWorkspacePath('/workspace')).toBe('/workspace')
    expect(buildCompleteProfilePath('/workspace')).toBe('/auth/complete-profile?returnTo=%2Fworkspace')
  })

  it('travels through the sign-in address and back', () => {
    const url = buildSignInUrl('/dashboard', '?x=1&y=2', { reason: 'session_expired' })
    expect(url).toBe('/auth/sign-in?returnTo=%2Fdashboard%3Fx%3D1%26y%3D2&reason=session_expired')
    // Of the given query only the target and the reason survive, so "ref" is gone.
    expect(buildSignInUrlFromSearch(`${url.slice(url.indexOf('?'))}&ref=abc`)).toBe(url)
    expect(buildSignInUrl('/auth/logout')).toBe('/auth/sign-in')
  })
})

describe('after signing in', () => {
  const [a, b] = [{ id: 'a' }, { id: 'b' }]
  // A sole business is selected even if the stored id is unknown; among several, only a stored id
  // that matches after trimming counts. Ticket pages open without any, and the target is kept
  // while a workspace page comes first.
  it.each([
    {
      businesses: [],
      returnTo: '/customers',
      to: '/workspace/create?returnTo=%2Fcustomers',
      selects: null,
      clears: false,
    },
    { businesses: [a], returnTo: null, to: '/dashboard', selects: 'a', clears: true },
    { businesses: [a], current: 'gone', returnTo: '/customers', to: '/customers', selects: 'a', clears: true },
    { businesses: [a, b], current: ' b ', returnTo: '/customers', to: '/customers', selects: 'b', clears: true },
    {
      businesses: [a, b],
      returnTo: '/customers',
      to: '/workspace?returnTo=%2Fcustomers',
      selects: null,
      clears: false,
    },
    { businesses: [a, b], current: 'gone', returnTo: null, to: '/workspace', selects: null, clears: false },
    { businesses: [a, b], returnTo: '/tickets/7', to: '/tickets/7', selects: null, clears: true },
    { businesses: [], returnTo: '/tickets', to: '/tickets', selects: null, clears: true },
  ])('$businesses.length businesses, $current selected, back to $returnTo: $to', (row) => {
    expect(resolvePostAuthDestination(row.businesses, row.current ?? null, row.returnTo)).toEqual({
      path: row.to,
      selectBusinessId: row.selects,
      clearReturnTo: row.clears,
    })
  })
})
