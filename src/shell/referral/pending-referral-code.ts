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

interface Address {
  pathname: string
  search: string
}

function readReferralCode({ pathname, search }: Address): string | null {
  return GATEWAY_RETURN.test(pathname) ? null : new URLSearchParams(search).get('ref') || null
}

/** Keeps the `ref` of an address for the sign-up. */
export function captureReferralCode(address: Address): void {
  const code = readReferralCode(address)
  if (code) pendingReferralCodeStore.set(code)
}

/** The page may be drawn before the code in its address is kept. */
export const getReferralCode = (address: Address): string | null =>
  readReferralCode(address) ?? pendingReferralCodeStore.get()
