import { ApiOperations, json, query } from './operation'

export class AuthIdentityApi extends ApiOperations {
  checkIdentity = this.operation('POST', '/v1/auth/identity/check', json())
}

export class AuthOtpApi extends ApiOperations {
  requestOtp = this.operation('POST', '/v1/auth/otp/request', json(), query())
  verifyOtp = this.operation('POST', '/v1/auth/otp/verify', json())
  completeProfile = this.operation('POST', '/v1/auth/complete-profile', json())
}

export class AuthPasswordApi extends ApiOperations {
  loginWithPassword = this.operation('POST', '/v1/auth/password/login', json())
  changePassword = this.operation('POST', '/v1/auth/password/change', json())
  requestPasswordResetOtp = this.operation('POST', '/v1/auth/password/otp/request', json(), query())
  verifyPasswordResetOtp = this.operation('POST', '/v1/auth/password/otp/verify', json())
  resetPassword = this.operation('POST', '/v1/auth/password/reset', json())
}

export class AuthSessionApi extends ApiOperations {
  getAuthSessionState = this.operation('GET', '/v1/auth/session')
  refreshAuthToken = this.operation('POST', '/v1/auth/token/refresh', json())
  logoutAuthSession = this.operation('POST', '/v1/auth/logout', json())
}

export class UsersApi extends ApiOperations {
  getMyAdminPermissions = this.operation('GET', '/v1/users/me/permissions')
  getMyUserProfile = this.operation('GET', '/v1/users/me')
  updateMyUserProfile = this.operation('PATCH', '/v1/users/me', json())
}
