const AUTH_BROADCAST_KEY = 'kavendo.auth.session'

export type AuthBroadcastKind = 'login' | 'logout'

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
    const kind = key === AUTH_BROADCAST_KEY ? newValue?.split(':')[0] : undefined
    if (kind === 'login' || kind === 'logout') callback(kind)
  }
  window.addEventListener('storage', onStorage)
  return () => window.removeEventListener('storage', onStorage)
}
