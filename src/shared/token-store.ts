/** The tokens of the signed-in user, shared by all tabs of the browser, and the marks of a sign-out under way. */

const TOKENS_KEY = 'kavendo.auth.tokens'
const LOGOUT_PENDING_KEY = 'kavendo.auth.logout-pending'

/** How long before an access token expires a new one is fetched. */
export const REFRESH_LEAD_TIME_MS = 60_000

/** The one object kept under the key for the whole page, whichever copy of a module asks for it. */
export function globalSingleton<T extends object>(key: string, init: () => T): T {
  const name = Symbol.for(key)
  const existing: T | undefined = Reflect.get(globalThis, name)
  if (existing) return existing
  const created = init()
  Reflect.set(globalThis, name, created)
  return created
}

interface Tokens {
  access: string | null
  refresh: string | null
}

const page = globalSingleton('kavendo.tokenStore', () => ({
  /** What the browser's storage refused, full or forbidden: it holds until the page is left. */
  kept: new Map<string, string>(),
  listeners: new Set<() => void>(),
  revoking: false,
}))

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

/** Calls the listener after every change of the stored tokens, also one made in another tab. */
export function subscribeTokens(listener: () => void): () => void {
  const onStorage = (event: StorageEvent) => {
    if (event.key === TOKENS_KEY || event.key === null) listener()
  }
  page.listeners.add(listener)
  globalThis.window?.addEventListener('storage', onStorage)
  return () => {
    page.listeners.delete(listener)
    globalThis.window?.removeEventListener('storage', onStorage)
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
