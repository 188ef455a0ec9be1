import type { SessionNext, UserStatus } from '../enumerations'

export interface AuthTokens {
  accessToken: string
  refreshToken: string
}

/** A code was sent; another may be asked for after so many seconds. */
export interface CodeRequest {
  cooldown?: number
}

export interface SessionUser {
  id: string
  name?: string | null
  phone?: string | null
  status?: UserStatus
  /** Absent counts as blocked. */
  isActive?: boolean
}

export interface SessionState {
  authenticated: boolean
  next: SessionNext
  user: SessionUser | null
}

export interface UserProfile {
  id: string
  email: string | null
  phone: string
  name: string
  isEmailVerified: boolean
  isPhoneVerified: boolean
  status: UserStatus
}
