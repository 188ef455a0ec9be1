/*
 * Handles sign-in by one-time code or password, password changes, sessions, e-mail confirmation
 * and the caller's own profile. A phone number identifies an account and goes through phoneSchema
 * first, so look-ups compare one spelling. Codes work in pairs: one route calls sendCode with a
 * purpose, and a later one calls spendCode with the same purpose before it changes anything. A
 * first sign-in by code creates the account in status pending_profile, which complete-profile
 * turns into active. Records are replaced whole through put, so handlers spread the stored user
 * before their changes.
 */
import { z } from 'zod'
import { normalizeDigits } from '@/shared/digits'
import type { SessionState, SessionUser, UserProfile } from '@/shared/lib/api/openapi/records/account'
import { sendCode, spendCode } from '../codes'
import { Answer } from '../http/answer'
import { type Endpoint, identify, open, signedIn } from '../http/endpoint'
import { Refusal } from '../http/refusal'
import { hashPassword, newId, type Salon, type StoredUser } from '../salon'
import { endSessionsOf, findSession, renewSession, startSession } from '../sessions'

/**
 * Brings the usual ways to type an Iranian mobile number to the form 09xxxxxxxxx. normalizeDigits
 * has to run first, because \D also removes digits that are not ASCII. "+98 912 345 6789" becomes
 * 989123456789, loses its 98 and ends as 09123456789; a bare 9123456789 gains the 0. The lookahead
 * lets a prefix go only if 9 and nine more digits follow, so 9812345678 keeps its 98 and becomes
 * 09812345678.
 */
export const phoneSchema = z
  .string()
  .transform((typed) =>
    normalizeDigits(typed)
      .replace(/\D/g, '')
      .replace(/^(0098|98)?0?(?=9\d{9}$)/, '0'),
  )
  .refine((phone) => /^09\d{9}$/.test(phone), 'شماره موبایل معتبر نیست.')

/**
 * The s flag lets the dot cross line breaks, so both lookaheads search the whole password. Letters
 * and digits must be ASCII here: a Persian digit does not satisfy \d.
 */
const passwordSchema = z
  .string()
  .min(8, 'گذرواژه باید حداقل ۸ کاراکتر باشد.')
  .max(128, 'رمز عبور بیش از حد طولانی است.')
  .regex(/^(?=.*[a-z])(?=.*[A-Z])/s, 'گذرواژه باید حداقل شامل یک حرف کوچک و حرف بزرگ باشد.')
  .regex(/\d/, 'گذرواژه باید شامل حداقل یک عدد باشد.')

const nameSchema = z
  .string()
  .trim()
  .min(2, 'نام باید حداقل ۲ کاراکتر باشد.')
  .max(200, 'نام نمی‌تواند بیشتر از ۲۰۰ کاراکتر باشد.')

const withIdentifier = z.object({ identifier: phoneSchema })
const withCode = withIdentifier.extend({ code: z.string() })
const withRefreshToken = z.object({ refreshToken: z.string() })

/**
 * Expects the phone in the form phoneSchema produces; gives undefined if no account has it.
 */
const findUser = (salon: Salon, phone: string): StoredUser | undefined => salon.users.where('phone', phone)[0]

/**
 * Picks fields by name so that passwordHash and the referral data stay out of replies.
 * isPhoneVerified can be constant because register runs only after a code for that phone was
 * spent.
 */
const toProfile = ({ id, email, phone, name, isEmailVerified, status }: StoredUser): UserProfile => ({
  id,
  email,
  phone,
  name,
  isEmailVerified,
  isPhoneVerified: true,
  status,
})

/**
 * A user who has yet to complete the profile counts as active too, since that step itself needs a
 * signed-in user.
 */
const toSessionUser = ({ id, name, phone, status }: StoredUser): SessionUser => ({
  id,
  name,
  phone,
  status,
  isActive: status === 'active' || status === 'pending_profile',
})

const signedOut: SessionState = { authenticated: false, next: 'reauth', user: null }

export const accountEndpoints: readonly Endpoint[] = [
  open('POST /auth/identity/check', ({ salon, read }) => ({
    registered: Boolean(findUser(salon, read(withIdentifier).identifier)),
  })),

  open('POST /auth/otp/request', ({ salon, read }) => sendCode(salon, read(withIdentifier).identifier, 'sign-in')),

  open('POST /auth/otp/verify', ({ salon, read }) => {
    const { identifier, code, referralCode } = read(withCode.extend({ referralCode: z.string().optional() }))
    // Must come before the look-up and register: a refused code has to stop the request by
    // throwing, or an account would be created for an unproven phone.
    spendCode(salon, identifier, 'sign-in', code, 401)
    // A known phone simply signs in and its referralCode is ignored; the code matters only when
    // register creates the account.
    return startSession(salon, findUser(salon, identifier) ?? register(salon, identifier, referralCode))
  }),

  signedIn('POST /auth/complete-profile', ({ salon, user, read }) => {
    const { name, password } = read(z.object({ name: nameSchema, password: passwordSchema }))
    // Only pending_profile moves on to active. Any other status is kept, so sending the form again
    // cannot lift it.
    const status = user.status === 'pending_profile' ? 'active' : user.status
    return toProfile(salon.users.put({ ...user, name, status, passwordHash: hashPassword(user.id, password) }))
  }),

  open('POST /auth/password/login', ({ salon, read }) => {
    const { identifier, password } = read(withIdentifier.extend({ password: z.string() }))
    const user = findUser(salon, identifier)
    // An account made by one-time code has no hash until a password is set, so it gets its own
    // refusal that points to the code instead of a plain mismatch.
    if (user && !user.passwordHash) {
      const message = 'رمز عبور (password) برای این حساب تنظیم نشده است. با کد یک‌بارمصرف وارد شوید.'
      throw new Refusal(401, 'PASSWORD_NOT_SET', message)
    }
    // For an unknown phone the left side is undefined, which equals no hash, so it ends in the
    // same refusal as a wrong password. Past this check user is certain to exist, which
    // startSession relies on.
    if (user?.passwordHash !== hashPassword(user?.id ?? '', password)) {
      throw new Refusal(401, 'INVALID_CREDENTIALS', 'شماره موبایل یا رمز عبور نادرست است.')
    }
    return startSession(salon, user)
  }),

  signedIn('POST /auth/password/change', ({ salon, user, sessionId, read }) => {
    const { currentPassword, newPassword } = read(
      z.object({ currentPassword: z.string(), newPassword: passwordSchema }),
    )
    // The user's id goes into the hash, so it has to be the same id that was used when the
    // password was stored. An account with a null hash fails here as well and gets its first
    // password through complete-profile or the reset.
    if (user.passwordHash !== hashPassword(user.id, currentPassword)) {
      throw new Refusal(422, 'WRONG_PASSWORD', 'رمز عبور فعلی نادرست است.')
    }
    salon.users.put({ ...user, passwordHash: hashPassword(user.id, newPassword) })
    // Hands over the calling session's id as well; the reset route has no session of its own and
    // leaves that argument out.
    endSessionsOf(salon, user.id, sessionId)
  }),

  open('POST /auth/password/otp/request', ({ salon, read }) =>
    sendCode(salon, read(withIdentifier).identifier, 'new password'),
  ),

  open('POST /auth/password/otp/verify', ({ salon, read }) => {
    const { identifier, code } = read(withCode)
    spendCode(salon, identifier, 'new password', code, 401)
    const user = findUser(salon, identifier)
    if (!user) throw new Refusal(401, 'INVALID_CREDENTIALS', 'حسابی با این شماره پیدا نشد.')
    const resetToken = newId()
    // The token stands for the spent code in the reset route, which learns from this entry whose
    // password to replace.
    salon.resetTokens.set(resetToken, user.id)
    return { resetToken }
  }),

  open('POST /auth/password/reset', ({ salon, read }) => {
    // The new password is validated before the token is looked up, so one that breaks the rules
    // does not use the token up.
    const { resetToken, newPassword } = read(z.object({ resetToken: z.string(), newPassword: passwordSchema }))
    const user = salon.users.get(salon.resetTokens.get(resetToken) ?? '')
    if (!user) throw new Refusal(401, 'RESET_TOKEN_INVALID', 'مهلت تغییر رمز عبور گذشته است. دوباره کد بگیرید.')
    // Removed before the password is stored, so that a token works once.
    salon.resetTokens.delete(resetToken)
    salon.users.put({ ...user, passwordHash: hashPassword(user.id, newPassword) })
    endSessionsOf(salon, user.id)
  }),

  open('GET /auth/session', (call): SessionState => {
    // Having no bearer is an ordinary state here and gets a normal reply, not a refusal.
    if (!call.bearer) return signedOut
    const { user } = identify(call)
    const next = user.status === 'pending_profile' ? 'complete_profile' : 'none'
    return { authenticated: true, next, user: toSessionUser(user) }
  }),

  open('POST /auth/token/refresh', ({ salon, read }) => {
    const tokens = renewSession(salon, read(withRefreshToken).refreshToken)
    if (!tokens) throw new Refusal(401, 'REFRESH_TOKEN_INVALID', 'نشست شما منقضی شده است. دوباره وارد شوید.')
    return tokens
  }),

  open('POST /auth/logout', ({ salon, read }) => {
    // The refresh token names the session to end, so logging out needs no bearer.
    const session = findSession(salon, read(withRefreshToken).refreshToken)
    if (!session) throw new Refusal(401, 'REFRESH_TOKEN_INVALID', 'این نشست پیش‌تر پایان یافته است.')
    salon.sessions.delete(session.id)
  }),

  signedIn('POST /auth/verify-email/request', ({ salon, user }) => {
    if (!user.email) throw new Refusal(422, 'NO_EMAIL', 'برای حساب شما ایمیلی ثبت نشده است.')
    return new Answer(sendCode(salon, user.email, 'e-mail'))
  }),

  signedIn('POST /auth/verify-email/confirm', ({ salon, user, read }) => {
    // Uses the address stored now, which has to be the one the code was sent to.
    spendCode(salon, user.email ?? '', 'e-mail', read(z.object({ code: z.string() })).code, 422)
    salon.users.put({ ...user, isEmailVerified: true })
  }),

  signedIn('GET /users/me', ({ user }) => toProfile(user)),

  signedIn('PATCH /users/me', ({ salon, user, read }) => {
    const email = z.string().trim().max(255).pipe(z.email('فرمت ایمیل معتبر نیست.'))
    const changes = read(z.object({ name: nameSchema, email }).partial())
    // Sending the same address, or none, keeps the flag; a different address resets it to false
    // until it is confirmed. It is spread last in the put below so that it wins over the stored
    // value.
    const isEmailVerified = user.isEmailVerified && (changes.email ?? user.email) === user.email
    return toProfile(salon.users.put({ ...user, ...changes, isEmailVerified }))
  }),

  // What the people who run the service may do in it; nobody here is one of them.
  signedIn('GET /users/me/permissions', () => []),
]

/**
 * Creates an account that knows only its phone. The empty name and null hash stay until
 * complete-profile fills them.
 */
function register(salon: Salon, phone: string, referralCode?: string): StoredUser {
  // A referral code that matches nobody does not stop the registration: inviter is then falsy and
  // the spread below adds no invitedBy key.
  const inviter = referralCode && salon.users.where('referralCode', referralCode)[0]
  return salon.users.put({
    id: newId(),
    phone,
    name: '',
    email: null,
    isEmailVerified: false,
    status: 'pending_profile',
    passwordHash: null,
    referralCode: newId().slice(0, 8),
    ...(inviter && { invitedBy: inviter.id }),
    createdAt: salon.clock.iso(),
  })
}
