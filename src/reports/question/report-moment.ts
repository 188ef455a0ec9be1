import { useEffect, useSyncExternalStore } from 'react'
import { useDayWatch } from '@/session/page-return'
import { startOfDay } from '@/shared/time/time-windows'
import { useBeforePageRefresh } from '@/shell/page/page-refresh'

/**
 * The "now" at which the periods of the reports end. It stands still, since one that moved with every drawing would ask
 * the service without end; and it is one for all, since the buttons of the periods and the report stand apart. Null
 * while no report is open: the next one ends when it is opened.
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
