import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

const KEY = STORAGE_KEYS.pendingJoinToken

/** The invitation that a visitor came with; it waits until they have signed in. */
export const pendingJoinTokenStore = {
  get(): string | null {
    const token = jsonLocalStorage.get(KEY)
    return typeof token === 'string' && token.trim() ? token : null
  },
  set: (token: string) => jsonLocalStorage.set(KEY, token),
  remove: () => jsonLocalStorage.remove(KEY),
}
