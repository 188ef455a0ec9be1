import { useEffect, useRef, useState } from 'react'

/**
 * The buttons float at the foot of a form that may be several screens long, so what keeps a press from going through
 * is often out of sight. `showProblem` brings the first one inside `frame` into view, once it is drawn.
 */
export function useProblemInView() {
  const frame = useRef<HTMLElement>(null)
  const [timesAsked, setTimesAsked] = useState(0)
  useEffect(() => {
    if (timesAsked === 0) return
    const request = requestAnimationFrame(() =>
      frame.current?.querySelector('[data-problem], [role=alert]')?.scrollIntoView({ block: 'center' }),
    )
    return () => cancelAnimationFrame(request)
  }, [timesAsked])
  return { frame, showProblem: () => setTimesAsked((times) => times + 1) }
}
