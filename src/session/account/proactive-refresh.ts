import { SessionRevokeInProgressError } from '@/shared/lib/api/api-errors'
import { MINUTE_MS } from '@/shared/time/time-units'
import {
  getAccessToken,
  getTokenExpiry,
  isLogoutPending,
  REFRESH_LEAD_TIME_MS,
  subscribeTokens,
} from '@/shared/token-store'
import { apiClient } from '../api-client'
import { onPageReturn } from '../page-return'
import { emitSessionExpired, isRefreshRejected, refreshAccessToken } from './token-refresh'

/** A new token that seems to end sooner is short-lived, or the phone's clock is ahead: requests renew it as they need it. */
const MIN_LIFE_MS = 2 * MINUTE_MS
const RETRY_DELAY_MS = 15_000
/** A longer wait overflows the browser's timer, which then fires at once. */
const MAX_TIMER_MS = 2 ** 31 - 1

/** Renews the access token shortly before it expires. The returned function ends that. */
export function keepTokensFresh(): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** When the tokens last changed, in whichever tab. */
  let renewedAt = 0

  const wake = (delay: number) => {
    clearTimeout(timer)
    timer = setTimeout(check, Math.min(delay, MAX_TIMER_MS))
  }

  const check = () => {
    clearTimeout(timer)
    const expiry = getTokenExpiry(getAccessToken())
    if (expiry === null || expiry - renewedAt < MIN_LIFE_MS || isLogoutPending()) return
    const due = expiry - REFRESH_LEAD_TIME_MS
    if (due > Date.now()) wake(due - Date.now())
    else void renew()
  }

  const renew = async () => {
    try {
      await refreshAccessToken(apiClient.instance)
    } catch (error) {
      if (error instanceof SessionRevokeInProgressError) return
      if (isRefreshRejected(error)) emitSessionExpired()
      // What is on the screen stays meanwhile: without a line it is all that tells who comes next.
      else wake(RETRY_DELAY_MS)
    }
  }

  const stopFollowing = subscribeTokens(() => {
    renewedAt = Date.now()
    check()
  })
  const stopWatching = onPageReturn(check)
  check()
  return () => {
    clearTimeout(timer)
    stopFollowing()
    stopWatching()
  }
}
