/*
 * Checks what a tab keeps over a reload, the session snapshot and the sign-in draft, with a fake
 * clock and a Map in place of the session storage. The sign-in store is shared by the tests and
 * isn't renewed between them, so the last test resets it before use.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { useAuthFlowStore } from './auth-flow.store'
import { loadAuthFlowDraft, loadSessionSnapshot, saveAuthFlowDraft, saveSessionSnapshot } from './session-snapshot'

const SNAPSHOT = 'kavendo.session.snapshot'
const DRAFT = 'kavendo.auth.flow'
const HOUR = 3_600_000
const items = new Map<string, string>()

beforeEach(() => {
  vi.useFakeTimers()
  items.clear()
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, value: string) => items.set(key, value),
    removeItem: (key: string) => items.delete(key),
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a snapshot is good for twelve hours, then it is removed', () => {
  const state = { authenticated: true, next: 'none', user: null } as const
  saveSessionSnapshot(state)
  // The age now equals the limit, which still counts as good; one millisecond more is too old.
  vi.advanceTimersByTime(12 * HOUR)
  expect(loadSessionSnapshot()).toMatchObject(state)
  vi.advanceTimersByTime(1)
  expect(loadSessionSnapshot()).toBeNull()
  expect(items.has(SNAPSHOT)).toBe(false)
})

test('what is no snapshot is removed, and refused storage reads as nothing', () => {
  // `savedAt` is fresh, so only the unknown `next` can get this refused.
  items.set(SNAPSHOT, JSON.stringify({ authenticated: true, next: 'party', savedAt: Date.now() }))
  expect(loadSessionSnapshot()).toBeNull()
  expect(items.has(SNAPSHOT)).toBe(false)
  // Using the missing storage throws inside the helpers' own try blocks, so saving does nothing
  // and loading gives null.
  vi.stubGlobal('sessionStorage', undefined)
  saveSessionSnapshot({ authenticated: true, next: 'none', user: null })
  expect(loadSessionSnapshot()).toBeNull()
})

test('a sign-in goes on after a reload, without the recovery code and with what is left of the wait', () => {
  const flow = useAuthFlowStore.getState()
  flow.startOtpFlow('recover', '09120000000', '/wallet')
  flow.recordOtpRequest(60)
  flow.setResetCode('12345')
  // The draft is saved with `phone` instead, because `reset` can't go on without the code.
  flow.updateStep('reset')
  saveAuthFlowDraft(useAuthFlowStore.getState())
  expect(items.get(DRAFT)).not.toContain('12345')
  const requestedAt = Date.now()
  // 59 of 60 seconds have passed, so the wait comes back with its original moment and length, not
  // as one second.
  vi.advanceTimersByTime(59_000)
  expect(loadAuthFlowDraft()).toEqual({
    identifier: '09120000000',
    registered: null,
    step: 'phone',
    otpMode: 'recover',
    lastOtpRequestedAt: requestedAt,
    otpCooldownSeconds: 60,
    returnTo: '/wallet',
  })
  // 61 seconds after the request the wait is over, and both fields read as 0.
  vi.advanceTimersByTime(2000)
  expect(loadAuthFlowDraft()).toMatchObject({ lastOtpRequestedAt: 0, otpCooldownSeconds: 0 })
  // With only `cooldown` stored, the 30 seconds count from the moment of loading.
  items.set(DRAFT, JSON.stringify({ cooldown: 30 }))
  expect(loadAuthFlowDraft()).toMatchObject({ lastOtpRequestedAt: Date.now(), otpCooldownSeconds: 30 })
})

test('another number ends the wait for a code, the same one does not', () => {
  const flow = useAuthFlowStore.getState()
  flow.resetAuthFlow()
  flow.updateIdentifier('09120000000')
  flow.recordOtpRequest(60)
  flow.updateIdentifier('09120000000')
  expect(useAuthFlowStore.getState().otpCooldownSeconds).toBe(60)
  flow.updateIdentifier('09130000000')
  expect(useAuthFlowStore.getState().otpCooldownSeconds).toBe(0)
})
