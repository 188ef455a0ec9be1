import { jsonLocalStorage, STORAGE_KEYS } from '@/shared/storage'

const KEY = STORAGE_KEYS.pendingReferralCode

/** The invitation that the user came with, until the sign-up has passed it on. */
export const pendingReferralCodeStore = {
  get(): string | null {
    const code = jsonLocalStorage.get(KEY)
    return typeof code === 'string' ? code : null
  },
  set: (code: string) => jsonLocalStorage.set(KEY, code),
  remove: () => jsonLocalStorage.remove(KEY),
}

/** The payment gateway returns with a `ref` of its own, which is no invitation. */
const GATEWAY_RETURN = /^\/(?:payment\/|wallet(?:\/|$))/i

/** Keeps the `ref` of an address for the sign-up. */
export function captureReferralCode({ pathname, search }: { pathname: string; search: string }): void {
  const code = new URLSearchParams(search).get('ref')
  if (code && !GATEWAY_RETURN.test(pathname)) pendingReferralCodeStore.set(code)
}
