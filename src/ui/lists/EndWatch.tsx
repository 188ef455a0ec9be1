import { useEffect, useEffectEvent, useRef } from 'react'
import { joinClassNames } from '@/shared/class-names'

/**
 * Reaches up from the end of a `relative` list, so that more rows come before the last one shows. Give it the number
 * of rows as its key: it then looks again when they have grown.
 */
export function EndWatch({ onNear, className }: { onNear: () => void; className?: string }) {
  const ref = useRef<HTMLSpanElement>(null)
  const near = useEffectEvent(onNear)
  useEffect(() => {
    if (!ref.current) return
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && near())
    observer.observe(ref.current)
    return () => observer.disconnect()
  }, [])
  return (
    <span
      ref={ref}
      className={joinClassNames('pointer-events-none absolute start-0 bottom-0 h-200 max-h-full w-px', className)}
    />
  )
}
