import { applyAuthenticatedSession, retryBootstrap } from '@/session/account/session-bootstrap'
import { authIdentityApi, authOtpApi, authPasswordApi } from '@/session/operations'
import type { AuthTokens, CodeRequest } from '@/shared/lib/api/openapi/records/account'
import { pendingReferralCodeStore } from '@/shell/referral/pending-referral-code'

/** Whether the number has an account. */
export async function checkIdentity(identifier: string): Promise<boolean> {
  const { data } = await authIdentityApi.checkIdentity({ identifier })
  if (typeof data?.registered !== 'boolean') throw new Error('Identity check response was missing registered flag.')
  return data.registered
}

export async function sendOtp(identifier: string, resend = false): Promise<CodeRequest | undefined> {
  return (await authOtpApi.requestOtp({ identifier }, { resend })).data
}

export async function sendPasswordRecoveryOtp(identifier: string): Promise<CodeRequest | undefined> {
  return (await authPasswordApi.requestPasswordResetOtp({ identifier })).data
}

/**
 * The service has accepted the user. What fails from here on is the connection: the start-up run tells of it and
 * tries again, since a code that was used can't be typed a second time.
 */
async function openSession(tokens: AuthTokens | undefined): Promise<void> {
  try {
    await applyAuthenticatedSession(tokens ?? {})
  } catch {
    await retryBootstrap()
  }
}

/** Signs in by a code. Whoever invited the user is named along with it, once. */
export async function verifyOtp(identifier: string, code: string): Promise<void> {
  const referralCode = pendingReferralCodeStore.get()
  const { data } = await authOtpApi.verifyOtp({ identifier, code, ...(referralCode && { referralCode }) })
  pendingReferralCodeStore.remove()
  await openSession(data)
}

export async function confirmVerifyPhone(identifier: string, code: string): Promise<void> {
  await openSession((await authOtpApi.verifyOtp({ identifier, code })).data)
}

export async function loginWithPassword(identifier: string, password: string): Promise<void> {
  await openSession((await authPasswordApi.loginWithPassword({ identifier, password })).data)
}

interface PasswordReset {
  identifier: string
  code: string
  newPassword: string
}

export async function confirmPasswordReset({ identifier, code, newPassword }: PasswordReset): Promise<void> {
  const { data } = await authPasswordApi.verifyPasswordResetOtp({ identifier, code })
  if (!data?.resetToken) throw new Error('Password reset token was not returned by API.')
  await authPasswordApi.resetPassword({ resetToken: data.resetToken, newPassword })
}
