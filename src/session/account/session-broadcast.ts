const AUTH_BROADCAST_KEY = 'kavendo.auth.session'

/** `writeDropped` comes from a tab that nobody sees, after a sign-out in another one. */
const KINDS = ['login', 'logout', 'writeDropped'] as const
export type AuthBroadcastKind = (typeof KINDS)[number]

/** Tells the other tabs of this browser. Only the change itself is news, so nothing stays in the storage. */
export function broadcastAuthEvent(kind: AuthBroadcastKind): void {
  try {
    localStorage.setItem(AUTH_BROADCAST_KEY, `${kind}:${Date.now()}`)
    localStorage.removeItem(AUTH_BROADCAST_KEY)
  } catch {
    // Where storage is refused, tabs share no tokens either.
  }
}

export function onAuthBroadcast(callback: (kind: AuthBroadcastKind) => void): () => void {
  const onStorage = ({ key, newValue }: StorageEvent) => {
    if (key !== AUTH_BROADCAST_KEY) return
    const kind = KINDS.find((one) => one === newValue?.split(':')[0])
    if (kind) callback(kind)
  }
  window.addEventListener('storage', onStorage)
  return () => window.removeEventListener('storage', onStorage)
}
