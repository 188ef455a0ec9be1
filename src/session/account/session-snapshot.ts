import { isEnumValue, SessionNext } from '@/shared/lib/api/openapi/enumerations'
import type { SessionState } from '@/shared/lib/api/openapi/records/account'
import { isRecord } from '@/shared/record'
import { getRemainingCooldown } from './session-state'

// What one tab keeps over a reload, in its own session storage.

const SESSION_SNAPSHOT_KEY = 'kavendo.session.snapshot'
const SESSION_SNAPSHOT_MAX_AGE_MS = 12 * 3_600_000
const AUTH_FLOW_DRAFT_KEY = 'kavendo.auth.flow'

function write(key: string, value: object): void {
  try {
    sessionStorage.setItem(key, JSON.stringify(value))
  } catch {
    // A reload then starts from nothing, which every reader is ready for.
  }
}

function read(key: string): unknown {
  try {
    return JSON.parse(sessionStorage.getItem(key) || 'null')
  } catch {
    return null
  }
}

function remove(key: string): void {
  try {
    sessionStorage.removeItem(key)
  } catch {
    // Where storage is refused, nothing was kept.
  }
}

export interface SessionSnapshot extends SessionState {
  savedAt: number
}

function isValidSessionSnapshot(value: unknown): value is SessionSnapshot {
  if (!isRecord(value)) return false
  const { authenticated, next, savedAt }: Partial<Record<keyof SessionSnapshot, unknown>> = value
  return typeof authenticated === 'boolean' && Number.isFinite(savedAt) && isEnumValue(SessionNext, next)
}

/** The last session answer, for the time in which the service can't be asked. */
export function saveSessionSnapshot(state: SessionState): void {
  write(SESSION_SNAPSHOT_KEY, { ...state, savedAt: Date.now() })
}

export function loadSessionSnapshot(): SessionSnapshot | null {
  const stored = read(SESSION_SNAPSHOT_KEY)
  if (stored === null) return null
  if (isValidSessionSnapshot(stored) && Date.now() - stored.savedAt <= SESSION_SNAPSHOT_MAX_AGE_MS) return stored
  clearSessionSnapshot()
  return null
}

export const clearSessionSnapshot = (): void => remove(SESSION_SNAPSHOT_KEY)

const AUTH_STEPS = ['phone', 'password', 'otp', 'reset', 'profile'] as const
const OTP_MODES = ['login', 'recover', 'verifyPhone'] as const
export type AuthStep = (typeof AUTH_STEPS)[number]
export type OtpMode = (typeof OTP_MODES)[number]

/** How far a sign-in has come. The recovery code is no part of it: it lives in memory alone. */
export interface AuthFlowDraft {
  identifier: string
  registered: boolean | null
  step: AuthStep
  otpMode: OtpMode
  lastOtpRequestedAt: number
  otpCooldownSeconds: number
  returnTo: string | null
}

/** Without the recovery code, the step that sets the new password can't go on after a reload. */
const toKeptStep = (step: AuthStep): AuthStep => (step === 'reset' ? 'phone' : step)

export function saveAuthFlowDraft(draft: AuthFlowDraft): void {
  const { identifier, registered, step, otpMode, lastOtpRequestedAt, otpCooldownSeconds, returnTo } = draft
  write(AUTH_FLOW_DRAFT_KEY, {
    identifier,
    registered,
    step: toKeptStep(step),
    otpMode,
    lastOtpRequestedAt,
    otpCooldownSeconds,
    returnTo,
  } satisfies AuthFlowDraft)
}

/** Earlier versions kept the seconds that were left, without the moment they counted from. */
type StoredDraft = Partial<Record<keyof AuthFlowDraft | 'cooldown', unknown>>

export function loadAuthFlowDraft(): AuthFlowDraft | null {
  const stored = read(AUTH_FLOW_DRAFT_KEY)
  if (!isRecord(stored)) return null
  const { identifier, registered, step, otpMode, returnTo }: StoredDraft = stored
  return {
    identifier: typeof identifier === 'string' ? identifier : '',
    registered: typeof registered === 'boolean' ? registered : null,
    step: toKeptStep(AUTH_STEPS.find((known) => known === step) ?? 'phone'),
    otpMode: OTP_MODES.find((known) => known === otpMode) ?? 'login',
    ...readCooldown(stored),
    returnTo: typeof returnTo === 'string' ? returnTo : null,
  }
}

function readCooldown(stored: StoredDraft): Pick<AuthFlowDraft, 'lastOtpRequestedAt' | 'otpCooldownSeconds'> {
  const number = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : 0)
  const requestedAt = number(stored.lastOtpRequestedAt)
  const seconds = number(stored.otpCooldownSeconds)
  const cooldown =
    requestedAt && seconds
      ? { lastOtpRequestedAt: requestedAt, otpCooldownSeconds: seconds }
      : { lastOtpRequestedAt: Date.now(), otpCooldownSeconds: number(stored.cooldown) }
  const isOver = getRemainingCooldown(cooldown.lastOtpRequestedAt, cooldown.otpCooldownSeconds) === 0
  return isOver ? { lastOtpRequestedAt: 0, otpCooldownSeconds: 0 } : cooldown
}

export const clearAuthFlowDraft = (): void => remove(AUTH_FLOW_DRAFT_KEY)

/** Calls back when another document of this tab changed the draft. */
export function onAuthFlowDraftChange(callback: () => void): () => void {
  const onStorage = (event: StorageEvent) => {
    if (event.key === AUTH_FLOW_DRAFT_KEY) callback()
  }
  window.addEventListener('storage', onStorage)
  return () => window.removeEventListener('storage', onStorage)
}
