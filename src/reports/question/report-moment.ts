import { onlineManager } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useMemo, useSyncExternalStore } from 'react'
import { useSearchParams } from 'react-router'
import { useDayWatch, usePageReturn } from '@/session/page-return'
import { DEFAULT_STALE_TIME_MS } from '@/session/query-client'
import { startOfDay } from '@/shared/time/time-windows'
import { useBeforePageRefresh } from '@/shell/page/page-refresh'

/** How often the open report was moved to now: by its period's button, a retry, a pull, a return to the app or a new day. */
let moves = 0
const watchers = new Set<() => void>()

function subscribe(watcher: () => void): () => void {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

export function moveReportsToNow(): void {
  moves += 1
  for (const watcher of watchers) watcher()
}

/**
 * The "now" at which the period of a report ends: that of its opening, or of the last choice of a period. It stands
 * still: a "now" that moved with every drawing would be a new question to the service each time.
 */
export function useReportMoment(): Date {
  const period = useSearchParams()[0].get('period')
  const move = useSyncExternalStore(subscribe, () => moves)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another period begins at now, as does every move
  const moment = useMemo(() => new Date(), [period, move])
  useBeforePageRefresh(moveReportsToNow)
  // Without a line the figures stay until it is back: many a phone wakes before its connection does.
  const renew = (isOld: boolean) => {
    if (isOld && onlineManager.isOnline()) moveReportsToNow()
  }
  const renewOld = () => renew(Date.now() - moment.getTime() > DEFAULT_STALE_TIME_MS)
  usePageReturn(renewOld)
  const onConnection = useEffectEvent(renewOld)
  useEffect(() => onlineManager.subscribe(() => onConnection()), [])
  // An app that was left open overnight would show yesterday's week, fresh as it looks.
  useDayWatch(() => renew(startOfDay(moment).getTime() !== startOfDay(new Date()).getTime()))
  return moment
}
