/** The tokens of the signed-in user, shared by all tabs of the browser, and the marks of a sign-out under way. */

const TOKENS_KEY = 'kavendo.auth.tokens'
const LOGOUT_PENDING_KEY = 'kavendo.auth.logout-pending'
const SESSION_NUMBER_KEY = 'kavendo.auth.session-number'

/** How long before an access token expires a new one is fetched. */
export const REFRESH_LEAD_TIME_MS = 60_000

interface Tokens {
  access: string | null
  refresh: string | null
}

const page = {
  /** What the browser's storage refused, full or forbidden: it holds until the page is left. */
  kept: new Map<string, string>(),
  listeners: new Set<() => void>(),
  revoking: false,
  /** The session that this page belongs to, once it has asked. */
  session: null as number | null,
}

function read(key: string): string | null {
  const kept = page.kept.get(key)
  if (kept !== undefined) return kept
  try {
    return localStorage.getItem(key)
  } catch {
    return null
  }
}

function write(key: string, value: string | null): void {
  page.kept.delete(key)
  try {
    if (value === null) localStorage.removeItem(key)
    else localStorage.setItem(key, value)
  } catch {
    if (value !== null) page.kept.set(key, value)
  }
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== ''

function readTokens(): Tokens {
  try {
    const stored: Partial<Tokens> | null = JSON.parse(read(TOKENS_KEY) ?? 'null')
    return {
      access: isText(stored?.access) ? stored.access : null,
      refresh: isText(stored?.refresh) ? stored.refresh : null,
    }
  } catch {
    return { access: null, refresh: null }
  }
}

function writeTokens(tokens: Tokens | null): void {
  write(TOKENS_KEY, tokens && JSON.stringify(tokens))
  notify()
}

function notify(): void {
  for (const listener of [...page.listeners]) listener()
}

export const getAccessToken = (): string | null => readTokens().access
export const getRefreshToken = (): string | null => readTokens().refresh
export const setTokens = (access: string, refresh: string): void => writeTokens({ access, refresh })
export const setAccessToken = (access: string): void => writeTokens({ ...readTokens(), access })
export const clearTokens = (): void => writeTokens(null)

/** Calls the listener when another tab has changed what is stored under the key. */
function followStorage(key: string, listener: () => void): () => void {
  const onStorage = (event: StorageEvent) => {
    if (event.key === key || event.key === null) listener()
  }
  globalThis.window?.addEventListener('storage', onStorage)
  return () => globalThis.window?.removeEventListener('storage', onStorage)
}

/** Calls the listener after every change of the stored tokens, also one made in another tab. */
export function subscribeTokens(listener: () => void): () => void {
  const stopFollowing = followStorage(TOKENS_KEY, listener)
  page.listeners.add(listener)
  return () => {
    page.listeners.delete(listener)
    stopFollowing()
  }
}

const readSessionNumber = (): number => Number(read(SESSION_NUMBER_KEY)) || 0

/**
 * The session that this page belongs to. The number rises at every sign-out and every sign-in, for all tabs at once;
 * renewed tokens keep it. What began under an older one is nobody's any more.
 */
export function getSessionNumber(): number {
  page.session ??= readSessionNumber()
  return page.session
}

/** Whether somebody has signed out or in since, also in a tab that this one hasn't heard of yet. */
export const isSessionOver = (session = getSessionNumber()): boolean => session !== readSessionNumber()

export function beginNextSession(): void {
  write(SESSION_NUMBER_KEY, String(readSessionNumber() + 1))
  joinSession()
}

/** For a page that has let go of everything that belonged to the last session. */
export function joinSession(): void {
  page.session = readSessionNumber()
}

/** Calls the listener when another tab begins the next session. A page that was left hears of it when it shows again. */
export function onNextSession(listener: () => void): () => void {
  const stopFollowing = followStorage(SESSION_NUMBER_KEY, listener)
  const onShow = () => {
    if (isSessionOver()) listener()
  }
  globalThis.window?.addEventListener('pageshow', onShow)
  return () => {
    globalThis.window?.removeEventListener('pageshow', onShow)
    stopFollowing()
  }
}

export function beginRevoke(): void {
  page.revoking = true
}
export function endRevoke(): void {
  page.revoking = false
}
export const isRevokeInProgress = (): boolean => page.revoking

/** The service still has to be told of a sign-out; a reload must not forget it. */
export const markLogoutPending = (): void => write(LOGOUT_PENDING_KEY, '1')
export const clearLogoutPending = (): void => write(LOGOUT_PENDING_KEY, null)
export const isLogoutPending = (): boolean => read(LOGOUT_PENDING_KEY) !== null

export const isSignedOut = (): boolean => isLogoutPending() || (!getAccessToken() && !getRefreshToken())

/** The moment (ms) at which an access token expires, as the token itself tells; null when it doesn't. */
export function getTokenExpiry(token: string | null | undefined): number | null {
  const claims = token?.split('.')[1]
  if (!claims) return null
  try {
    const { exp }: { exp?: unknown } = JSON.parse(atob(claims.replace(/-/g, '+').replace(/_/g, '/')))
    return typeof exp === 'number' && Number.isFinite(exp) ? exp * 1000 : null
  } catch {
    return null
  }
}

export function isTokenExpired(token: string | null | undefined): boolean {
  const expiry = getTokenExpiry(token)
  return expiry !== null && expiry <= Date.now()
}
