import { useEffect, useEffectEvent } from 'react'
import { MINUTE_MS } from '@/shared/time/time-units'

/** Calls back whenever the page comes into view again. */
export function onPageReturn(callback: () => void): () => void {
  const onChange = () => {
    if (document.visibilityState === 'visible') callback()
  }
  document.addEventListener('visibilitychange', onChange)
  return () => document.removeEventListener('visibilitychange', onChange)
}

export function usePageReturn(callback: () => void): void {
  const onReturn = useEffectEvent(callback)
  useEffect(() => onPageReturn(() => onReturn()), [])
}

/** Calls back as often as it takes to notice a new day: a page that was left open overnight would go on with the last. */
export function useDayWatch(callback: () => void): void {
  const onLook = useEffectEvent(callback)
  usePageReturn(callback)
  useEffect(() => {
    // The screen at the reception may never leave the page.
    const clock = setInterval(() => onLook(), MINUTE_MS)
    return () => clearInterval(clock)
  }, [])
}
