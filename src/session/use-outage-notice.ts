/*
 * Sets a delayed notice when connectivity degrades, and cancels or removes it when that ends or
 * the component unmounts. The effect hangs on the degraded flag alone, so the time of the last
 * answer is read once, as the outage starts.
 */
import { useEffect } from 'react'
import { formatPersianDate, getLocalTodayDateKey, toGregorianDateKey } from '@/shared/time/jalali-date'
import { MINUTE_MS } from '@/shared/time/time-units'
import { i18n } from '@/texts'
import { setLesserNotice } from '@/ui/toasts/StandingNotice'
import { getLastAnswerTime } from './api-reachability'
import { useConnectivity } from './use-connectivity'

const TOLD_AFTER_MS = 3 * MINUTE_MS
/** A phone that wakes up needs a moment for its line. */
const WAKING_MS = 5000

/** In an outage the screens stay as they were: tells from when they are. */
export function useOutageNotice(): void {
  const { isDegradedConnectivity } = useConnectivity()
  useEffect(() => {
    const answeredAt = getLastAnswerTime()
    if (!isDegradedConnectivity || answeredAt === undefined) return
    const tell = () => {
      const isToday = toGregorianDateKey(new Date(answeredAt)) === getLocalTodayDateKey()
      const time = formatPersianDate(answeredAt, isToday ? 'HH:mm' : 'dddd HH:mm')
      setLesserNotice({
        text: i18n.t('common:connectivity.degradedWithSync', { time }),
        brief: i18n.t('common:staleData.lastUpdated', { time }),
      })
    }
    // An answer one minute old leaves two minutes to wait; for one ten minutes old the difference
    // is negative, so WAKING_MS is the delay.
    const wait = setTimeout(tell, Math.max(WAKING_MS, answeredAt + TOLD_AFTER_MS - Date.now()))
    return () => {
      clearTimeout(wait)
      setLesserNotice(null)
    }
  }, [isDegradedConnectivity])
}
