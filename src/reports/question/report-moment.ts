import { useEffect, useSyncExternalStore } from 'react'
import { useDayWatch } from '@/session/page-return'
import { startOfDay } from '@/shared/time/time-windows'
import { useBeforePageRefresh } from '@/shell/page/page-refresh'

/**
 * The "now" at which the periods of the reports end. The buttons of the periods and the report share it, so that both
 * mean the same days. It stands still: a "now" that moved with every drawing would be a new question to the service
 * each time. Null while no report is open.
 */
let moment: Date | null = null
const watchers = new Set<() => void>()

function subscribe(watcher: () => void): () => void {
  watchers.add(watcher)
  return () => {
    watchers.delete(watcher)
    if (watchers.size === 0) moment = null
  }
}

function readMoment(): Date {
  moment ??= new Date()
  return moment
}

export function moveReportsToNow(): void {
  moment = new Date()
  for (const watcher of watchers) watcher()
}

/** An app that was left open overnight would show yesterday's week, fresh as it looks. */
function followDay(): void {
  if (startOfDay(readMoment()).getTime() !== startOfDay(new Date()).getTime()) moveReportsToNow()
}

export function useReportMoment(): Date {
  useDayWatch(followDay)
  useBeforePageRefresh(moveReportsToNow)
  // A report that is opened from another one finds the moment of that one.
  useEffect(followDay, [])
  return useSyncExternalStore(subscribe, readMoment)
}
