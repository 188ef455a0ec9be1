import type { AuthTokens } from '@/shared/lib/api/openapi/records/account'
import { DAY_MS } from './clock'
import { newId, type Salon, type Session, type StoredUser } from './salon'

const SESSION_LIFE_MS = 30 * DAY_MS

export function startSession(salon: Salon, user: StoredUser): AuthTokens {
  const session: Session = { id: newId(), userId: user.id, refreshToken: '', expiresAt: 0 }
  salon.sessions.set(session.id, session)
  return issueTokens(salon, session)
}

export const findSession = (salon: Salon, refreshToken: string): Session | undefined =>
  [...salon.sessions.values()].find((session) => session.refreshToken === refreshToken)

/** A new pair for the session that holds the refresh token; the old refresh token is of no more use. */
export function renewSession(salon: Salon, refreshToken: string): AuthTokens | null {
  const session = findSession(salon, refreshToken)
  return session && session.expiresAt > salon.clock.now() ? issueTokens(salon, session) : null
}

export function endSessionsOf(salon: Salon, userId: string, except?: string): void {
  for (const session of [...salon.sessions.values()]) {
    if (session.userId === userId && session.id !== except) salon.sessions.delete(session.id)
  }
}

function issueTokens(salon: Salon, session: Session): AuthTokens {
  const now = salon.clock.now()
  const expiresAt = now + salon.accessTokenLife
  const accessToken = toToken({ sub: session.userId, iat: now / 1000, exp: expiresAt / 1000 })
  salon.accessTokens.set(accessToken, { sessionId: session.id, expiresAt })
  session.refreshToken = newId()
  session.expiresAt = now + SESSION_LIFE_MS
  return { accessToken, refreshToken: session.refreshToken }
}

/** Clients read the expiry in the middle part; the salon knows its tokens by heart and needs no signature. */
function toToken(claims: Record<string, unknown>): string {
  const encode = (part: unknown) => Buffer.from(JSON.stringify(part)).toString('base64url')
  return [encode({ typ: 'JWT', alg: 'none' }), encode(claims), newId()].join('.')
}
