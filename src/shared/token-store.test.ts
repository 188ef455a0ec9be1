/*
 * Exercises the token store through its exported functions: changing and clearing tokens, telling
 * listeners, a storage that fails on writing, and reading the expiry. The tests share the module's
 * state, so tokens are cleared after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import {
  clearTokens,
  getAccessToken,
  getRefreshToken,
  getTokenExpiry,
  isTokenExpired,
  setAccessToken,
  setTokens,
  subscribeTokens,
} from './token-store'

afterEach(() => clearTokens())

/**
 * Only the middle part carries data, the claims as base64url JSON; head and signature are fillers.
 */
const tokenWith = (claims: object) => `head.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.sign`

test('keeps the refresh token when the access token changes, and tells its listeners', () => {
  const listener = vi.fn()
  const stop = subscribeTokens(listener)
  setTokens('a1', 'r1')
  setAccessToken('a2')
  expect([getAccessToken(), getRefreshToken()]).toEqual(['a2', 'r1'])
  clearTokens()
  expect([getAccessToken(), getRefreshToken()]).toEqual([null, null])
  // One call each for `setTokens`, `setAccessToken` and `clearTokens`.
  expect(listener).toHaveBeenCalledTimes(3)
  stop()
  setTokens('a3', 'r3')
  expect(listener).toHaveBeenCalledTimes(3)
})

test('a browser that refuses to store new tokens does not bring the old ones back', () => {
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  const old = JSON.stringify({ access: 'old', refresh: 'spent' })
  // `getItem` goes on returning the old pair, so a store that read it again after the failed write
  // would hand out the spent refresh token.
  vi.stubGlobal('localStorage', { getItem: () => old, setItem, removeItem: () => {} })
  expect(getRefreshToken()).toBe('spent')
  setTokens('a1', 'r1')
  expect([getAccessToken(), getRefreshToken()]).toEqual(['a1', 'r1'])
  vi.unstubAllGlobals()
})

test('reads the expiry out of a token, and takes an unreadable one as not expired', () => {
  // `exp` counts seconds, the result milliseconds.
  expect(getTokenExpiry(tokenWith({ exp: 1_700_000_000, name: 'سارا؟؟؟' }))).toBe(1_700_000_000_000)
  expect(isTokenExpired(tokenWith({ exp: 1_700_000_000 }))).toBe(true)
  expect(isTokenExpired(tokenWith({ exp: Date.now() / 1000 + 60 }))).toBe(false)
  for (const token of [null, '', 'opaque', 'a.%%.c', tokenWith({}), tokenWith({ exp: 'soon' })]) {
    expect(getTokenExpiry(token)).toBeNull()
    expect(isTokenExpired(token)).toBe(false)
  }
})
