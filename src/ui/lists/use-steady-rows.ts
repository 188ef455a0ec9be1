import { type RefObject, useLayoutEffect, useRef } from 'react'

/** A thumb that is on its way can't stop sooner. Longer, it would cost who has moved the rows herself her next tap. */
const SETTLE_MS = 250

/**
 * A row that has just taken another one's place by itself takes no tap for a moment: the tap was meant for the one that
 * stood there before. Rows that stayed where they were take every tap. The list is the element that holds the rows; while
 * `rows` is undefined, others are on their way.
 */
export function useSteadyRows<List extends Element>(
  rows: readonly { id: string }[] | undefined,
): RefObject<List | null> {
  const list = useRef<List>(null)
  const before = useRef(rows)
  useLayoutEffect(() => {
    rows?.forEach(({ id }, index) => {
      const last = before.current?.[index]
      if (last && last.id !== id) list.current?.children[index]?.animate({ pointerEvents: ['none', 'none'] }, SETTLE_MS)
    })
    before.current = rows ?? before.current
  }, [rows])
  return list
}
