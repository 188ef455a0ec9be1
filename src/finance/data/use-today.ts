import { useState } from 'react'
import { useDayWatch } from '@/session/page-return'
import { getTehranTodayKey } from '@/shared/time/tehran-time'

/** Draws a page that shows the day or the month anew once another day has begun. */
export function useToday(): void {
  const [, setDay] = useState(() => getTehranTodayKey())
  useDayWatch(() => setDay(getTehranTodayKey()))
}
