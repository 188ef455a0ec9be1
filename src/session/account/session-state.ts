/*
 * Turns the service's next step and the user's status into the one route that the app follows, and
 * tidies the profile that comes with them. resolveSessionRoute asks for a block first and for a
 * missing profile second, while getAccountBlockReason itself gives way to the profile; access then
 * rests on the resulting route. The functions keep no state, so the same input gives the same
 * route, the cooldown's clock aside.
 */
import { isEnumValue, SessionNext, UserStatus } from '@/shared/lib/api/openapi/enumerations'
import type { SessionUser, UserProfile } from '@/shared/lib/api/openapi/records/account'
import { isRecord } from '@/shared/record'

export type AccountBlockReason = 'contact_support' | 'deleted' | 'suspended' | 'inactive'

export type SessionRoute =
  { kind: 'reauth' | 'complete_profile' | 'ready' | 'pending' } | { kind: 'blocked'; reason: AccountBlockReason }

type Next = SessionNext | null | undefined
type User = Pick<SessionUser, 'status' | 'isActive'> | null | undefined

export const isPendingProfileUser = (user: User): boolean => user?.status === UserStatus.PendingProfile

export function needsProfileCompletion(next: Next, user: User): boolean {
  return next === SessionNext.CompleteProfile || isPendingProfileUser(user)
}

export const isSessionReady = (next: Next): boolean => next === SessionNext.None

export function getAccountBlockReason(next: Next, user: User): AccountBlockReason | null {
  if (next === SessionNext.ContactSupport) return 'contact_support'
  // Without a user there is nothing to judge. A pending profile must leave here too, or a user
  // without isActive would count as inactive and never reach the completion step.
  if (!user || needsProfileCompletion(next, user)) return null
  if (user.status === UserStatus.Deleted || user.status === UserStatus.Suspended) return user.status
  // A missing isActive blocks just as false does.
  return user.isActive ? null : 'inactive'
}

export const isAccountBlocked = (next: Next, user: User): boolean => getAccountBlockReason(next, user) !== null

export function resolveSessionRoute(next: Next, user: User): SessionRoute {
  // A missing next step means signing in again, even for an active user.
  if (!next || next === SessionNext.Reauth) return { kind: 'reauth' }
  const reason = getAccountBlockReason(next, user)
  if (reason) return { kind: 'blocked', reason }
  if (needsProfileCompletion(next, user)) return { kind: 'complete_profile' }
  return { kind: isSessionReady(next) ? 'ready' : 'pending' }
}

export function computeCanAccessApp(authenticated: boolean, next: Next, user: User): boolean {
  return authenticated && resolveSessionRoute(next, user).kind === 'ready'
}

/** Whole seconds until another one-time code may be asked for. */
export function getRemainingCooldown(requestedAt: number | undefined, seconds: number, now = Date.now()): number {
  if (!requestedAt || seconds <= 0) return 0
  // Begun seconds count in full: of 60 seconds, 59.9 passed ones floor to 59 and leave 1.
  return Math.max(0, seconds - Math.floor((now - requestedAt) / 1000))
}

export function normalizeUserProfile(raw: unknown): UserProfile | null {
  // A profile without a usable id is dropped whole; other bad fields only fall back to defaults.
  if (!isRecord(raw) || typeof raw.id !== 'string' || !raw.id) return null
  const text = (value: unknown) => (typeof value === 'string' ? value : '')
  return {
    id: raw.id,
    name: text(raw.name),
    phone: text(raw.phone),
    email: typeof raw.email === 'string' ? raw.email : null,
    isEmailVerified: raw.isEmailVerified === true,
    isPhoneVerified: raw.isPhoneVerified === true,
    status: isEnumValue(UserStatus, raw.status) ? raw.status : UserStatus.Active,
  }
}

export function getUserDisplayName(user: Pick<UserProfile, 'name' | 'phone' | 'email'> | null | undefined) {
  return user?.name.trim() || user?.phone || user?.email || null
}
