import { useState } from 'react'
import { useLocation } from 'react-router'

/** By the place in the history. A reload begins anew. */
const drawnBefore = new Map<string, number>()

/**
 * How many rows of a long list are drawn, and what draws the next ones. Whoever comes back to the page finds as many
 * as she left: with fewer, the browser could not take her back to her row.
 */
export function useDrawnCount(step: number): [count: number, drawMore: () => void] {
  const { key } = useLocation()
  const [count, setCount] = useState(() => drawnBefore.get(key) ?? step)
  const drawMore = () => {
    drawnBefore.set(key, count + step)
    setCount(count + step)
  }
  return [count, drawMore]
}
