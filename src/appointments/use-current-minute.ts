import { startTransition, useEffect, useState } from 'react'
import { MINUTE_MS } from '@/shared/time/time-units'

const LOOK_MS = 5000

const readMinute = () => Math.floor(Date.now() / MINUTE_MS)

/** Draws the component anew with every minute: who is in the chair, who is next and what may be done change by themselves. */
export function useCurrentMinute(): void {
  const [, setMinute] = useState(readMinute)
  useEffect(() => {
    // Nobody waits for this, so a long list is drawn between two frames of scrolling.
    const timer = setInterval(() => startTransition(() => setMinute(readMinute())), LOOK_MS)
    return () => clearInterval(timer)
  }, [])
}
