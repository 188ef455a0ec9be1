/*
 * Declares the calls for signing in, passwords, sessions and the user's own profile. The inherited
 * `operation` makes each field from a method, a path and markers typing the body, query or answer,
 * so the fields exist once a class is instantiated. Password login, code check and refresh give
 * the same `AuthTokens`; the refresh token among them is what refreshing and logging out send
 * back.
 */
import { ApiOperations, answer, data, json, query } from './operation'
import type { AuthTokens, CodeRequest, SessionState, UserProfile } from './records/account'

interface Identifier {
  /** A mobile number. */
  identifier: string
}

/**
 * A code goes back together with the number it was requested for. `confirmEmail` differs: it sends
 * the code alone.
 */
interface ReceivedCode extends Identifier {
  code: string
}

/**
 * Travels in the request body, for logging out as well as for refreshing.
 */
interface RefreshToken {
  refreshToken: string
}

export class AuthIdentityApi extends ApiOperations {
  checkIdentity = this.operation('POST', '/v1/auth/identity/check', json<Identifier>(), data<{ registered: boolean }>())
}

export class AuthOtpApi extends ApiOperations {
  requestOtp = this.operation('POST', '/v1/auth/otp/request', json<Identifier>(), query<{ resend?: boolean }>(), data<CodeRequest>())
  verifyOtp = this.operation('POST', '/v1/auth/otp/verify', json<ReceivedCode & { referralCode?: string }>(), data<AuthTokens>())
  requestEmailCode = this.operation('POST', '/v1/auth/verify-email/request', answer<CodeRequest>())
  confirmEmail = this.operation('POST', '/v1/auth/verify-email/confirm', json<{ code: string }>())
  completeProfile = this.operation('POST', '/v1/auth/complete-profile', json<{ name: string; password: string }>())
}

export class AuthPasswordApi extends ApiOperations {
  loginWithPassword = this.operation('POST', '/v1/auth/password/login', json<Identifier & { password: string }>(), data<AuthTokens>())
  changePassword = this.operation('POST', '/v1/auth/password/change', json<{ currentPassword: string; newPassword: string }>())
  requestPasswordResetOtp = this.operation('POST', '/v1/auth/password/otp/request', json<Identifier>(), query(), data<CodeRequest>())
  /**
   * The answer may lack `resetToken`, while `resetPassword` requires one, so callers have to check
   * for it between the two steps.
   */
  verifyPasswordResetOtp = this.operation('POST', '/v1/auth/password/otp/verify', json<ReceivedCode>(), data<{ resetToken?: string }>())
  resetPassword = this.operation('POST', '/v1/auth/password/reset', json<{ resetToken: string; newPassword: string }>())
}

export class AuthSessionApi extends ApiOperations {
  getAuthSessionState = this.operation('GET', '/v1/auth/session', data<SessionState>())
  refreshAuthToken = this.operation('POST', '/v1/auth/token/refresh', json<RefreshToken>(), data<AuthTokens>())
  logoutAuthSession = this.operation('POST', '/v1/auth/logout', json<RefreshToken>())
}

export class UsersApi extends ApiOperations {
  getMyAdminPermissions = this.operation('GET', '/v1/users/me/permissions')
  getMyUserProfile = this.operation('GET', '/v1/users/me', data<UserProfile>())
  /**
   * Both fields are optional, so a name can be changed without sending the email along.
   */
  updateMyUserProfile = this.operation('PATCH', '/v1/users/me', json<{ name?: string; email?: string }>(), data<UserProfile>())
}
