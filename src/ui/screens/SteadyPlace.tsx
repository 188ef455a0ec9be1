import { type ReactNode, useEffect, useRef, useState } from 'react'
import { useDebounce } from '../use-debounce'

const SETTLE_MS = 500
/** A shorter way leaves the same thing under the thumb. */
const STEP_PX = 24

/** Takes no tap for a moment after something above has pushed it away: the tap was meant for what stood there before. */
export function SteadyPlace({ children }: { children: ReactNode }) {
  const frame = useRef<HTMLDivElement>(null)
  const [steps, setSteps] = useState(0)
  useEffect(() => {
    const place = frame.current
    if (!place?.parentElement) return
    const start = place.offsetTop
    const observer = new ResizeObserver(() => setSteps(Math.round((place.offsetTop - start) / STEP_PX)))
    observer.observe(place.parentElement)
    return () => observer.disconnect()
  }, [])
  const isSteady = useDebounce(steps, SETTLE_MS) === steps
  return (
    <div
      ref={frame}
      data-settling={isSteady ? undefined : ''}
      className="empty:hidden data-settling:pointer-events-none"
    >
      {children}
    </div>
  )
}
