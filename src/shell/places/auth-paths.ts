import { useAuthFlowStore } from '@/session/account/auth-flow.store'
import type { AuthStep, OtpMode } from '@/session/account/session-snapshot'
import type { BusinessSummary } from '@/shared/lib/api/openapi/records/business'

export const AUTH_ROUTES = {
  signIn: '/auth/sign-in',
  signInOtp: '/auth/sign-in/otp',
  signInPassword: '/auth/sign-in/password',
  forgotPassword: '/auth/forgot-password',
  resetPassword: '/auth/reset-password',
  completeProfile: '/auth/complete-profile',
  logout: '/auth/logout',
} as const

/** Saved progress is taken up only by an address of a later step. */
export const AUTH_STEP_ORDER: Record<AuthStep, number> = { phone: 0, password: 1, otp: 2, reset: 3, profile: 4 }

const WORKSPACE_PATHS: readonly string[] = ['/workspace', '/workspace/create']
const BUSINESS_OPTIONAL_PREFIXES: readonly string[] = ['/tickets']
export const DEFAULT_POST_AUTH_PATH = '/dashboard'

/** What the address asks for; none for the sign-out and for any page outside the sign-in. */
export function authPathToStep(path: string, mode: OtpMode): AuthStep | null {
  switch (path) {
    case AUTH_ROUTES.signIn:
      return 'phone'
    case AUTH_ROUTES.signInOtp:
      return 'otp'
    case AUTH_ROUTES.signInPassword:
      return 'password'
    case AUTH_ROUTES.forgotPassword:
      return mode === 'recover' ? 'otp' : 'phone'
    case AUTH_ROUTES.resetPassword:
      return 'reset'
    case AUTH_ROUTES.completeProfile:
      return 'profile'
    default:
      return null
  }
}

export function authStepToPath(step: AuthStep, mode: OtpMode): string {
  switch (step) {
    case 'password':
      return AUTH_ROUTES.signInPassword
    case 'otp':
      return mode === 'recover' ? AUTH_ROUTES.forgotPassword : AUTH_ROUTES.signInOtp
    case 'reset':
      return AUTH_ROUTES.resetPassword
    case 'profile':
      return AUTH_ROUTES.completeProfile
    default:
      return AUTH_ROUTES.signIn
  }
}

/** The part that the router matches; it minds neither a closing slash nor capitals. */
const toRoutePath = (path: string): string =>
  path
    .replace(/[?#].*$/s, '')
    .replace(/(?<=.)\/+$/, '')
    .toLowerCase()

export const isWorkspacePath = (path: string): boolean => WORKSPACE_PATHS.includes(toRoutePath(path))

/** Support can be asked for without a business, most of all by those who miss theirs. */
const isPreBusinessPath = (path: string): boolean => {
  const routePath = toRoutePath(path)
  return BUSINESS_OPTIONAL_PREFIXES.some((prefix) => routePath === prefix || routePath.startsWith(`${prefix}/`))
}

export const isBusinessOptionalPath = (path: string): boolean => isWorkspacePath(path) || isPreBusinessPath(path)

/**
 * The value when it is a path inside the app, else null. Anybody can write it into a link, so nothing may lead
 * to another site. Encoded slashes are refused in the path only: a query may carry a whole address of its own.
 */
export function sanitizeReturnPath(value: unknown): string | null {
  if (typeof value !== 'string') return null
  const path = value.trim()
  const isRefused =
    !path.startsWith('/') || path.startsWith('//') || /[\\\p{Cc}]/u.test(path) || /^[^?#]*%(?:2f|5c)/i.test(path)
  if (isRefused) return null
  // The browser resolves dots and the router decodes: what counts is where the path ends up.
  const destination = decode(new URL(path, 'https://app.invalid').pathname)
  return destination === null || /^\/(?:\/|auth)/i.test(destination) ? null : path
}

function decode(text: string): string | null {
  try {
    return decodeURIComponent(text)
  } catch {
    return null
  }
}

/** Links that passed through other apps may arrive encoded twice or three times. */
export function readReturnToParam(search: string): string | null {
  let text = new URLSearchParams(search).get('returnTo')
  for (let tests = 0; text && tests < 3; tests += 1) {
    const path = sanitizeReturnPath(text)
    if (path) return path
    const decoded = decode(text)
    text = decoded === text ? null : decoded
  }
  return null
}

export const resolveReturnTo = (explicit: unknown, search: string): string | null =>
  sanitizeReturnPath(explicit) ?? readReturnToParam(search)

/** Where the app lands once a business is chosen. */
export function resolvePostAuthPath(value: unknown): string {
  const path = sanitizeReturnPath(value)
  return path && !isWorkspacePath(path) ? path : DEFAULT_POST_AUTH_PATH
}

type SignInReason = 'session_expired'

export function readSessionExpiredReason(search: string): SignInReason | null {
  return new URLSearchParams(search).get('reason')?.trim() === 'session_expired' ? 'session_expired' : null
}

function withParams(path: string, params: { returnTo?: string | null; reason?: SignInReason | null }): string {
  const query = new URLSearchParams()
  if (params.returnTo) query.set('returnTo', params.returnTo)
  if (params.reason) query.set('reason', params.reason)
  return query.toString() ? `${path}?${query}` : path
}

function buildPathWithReturnTo(basePath: string, value: unknown): string {
  const returnTo = sanitizeReturnPath(value)
  return returnTo && !isWorkspacePath(returnTo) ? withParams(basePath, { returnTo }) : basePath
}

export const buildWorkspacePath = (returnTo: unknown): string => buildPathWithReturnTo('/workspace', returnTo)

export const buildWorkspaceCreatePath = (returnTo: unknown): string =>
  buildPathWithReturnTo('/workspace/create', returnTo)

export const buildCompleteProfilePath = (returnTo: unknown): string =>
  withParams(AUTH_ROUTES.completeProfile, { returnTo: sanitizeReturnPath(returnTo) })

interface SignInUrlOptions {
  reason?: SignInReason | null
}

export const buildSignInUrl = (pathname: string, search = '', { reason }: SignInUrlOptions = {}): string =>
  withParams(AUTH_ROUTES.signIn, { returnTo: sanitizeReturnPath(`${pathname}${search}`), reason })

/** The sign-in address with what the given query still needs from it. */
export const buildSignInUrlFromSearch = (search: string): string =>
  withParams(AUTH_ROUTES.signIn, { returnTo: readReturnToParam(search), reason: readSessionExpiredReason(search) })

/** Remembers where a sign-in or a choice of business shall lead. */
export function captureReturnTo(search: string): void {
  const returnTo = readReturnToParam(search)
  if (returnTo) useAuthFlowStore.setState({ returnTo })
}

export function clearReturnTo(): void {
  useAuthFlowStore.setState({ returnTo: null })
}

interface PostAuthDestination {
  path: string
  selectBusinessId: string | null
  /** False while a workspace page still has to lead there. */
  clearReturnTo: boolean
}

/** Where a signed-in user goes, and in which business. Among several, the user chooses. */
export function resolvePostAuthDestination(
  businesses: readonly Pick<BusinessSummary, 'id'>[],
  currentBusinessId: string | null,
  returnTo: unknown,
): PostAuthDestination {
  const path = sanitizeReturnPath(returnTo)
  const [first, ...others] = businesses
  const current = businesses.find(({ id }) => id === currentBusinessId?.trim())
  const selectBusinessId = (first && others.length === 0 ? first : current)?.id ?? null
  if (path && isPreBusinessPath(path)) return { path, selectBusinessId, clearReturnTo: true }
  if (!first) return { path: buildWorkspaceCreatePath(path), selectBusinessId: null, clearReturnTo: false }
  if (!selectBusinessId) return { path: buildWorkspacePath(path), selectBusinessId: null, clearReturnTo: false }
  return { path: resolvePostAuthPath(path), selectBusinessId, clearReturnTo: true }
}
