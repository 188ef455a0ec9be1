import { useEffect, useState } from 'react'

/** Who has seen the cards move needs longer for her next tap, also when she has moved them herself. */
const SETTLE_MS = 250

/**
 * False for a moment after the list's cards have moved by themselves, because a colleague has answered one of them: the
 * tap was meant for the card that has just left. What is added at the end moves none of them.
 */
export function useSteadyList(items: readonly { id: string }[]): boolean {
  const ids = items.map(({ id }) => `${id},`).join('')
  const [settledIds, setSettledIds] = useState(ids)
  useEffect(() => {
    const timer = setTimeout(() => setSettledIds(ids), SETTLE_MS)
    return () => clearTimeout(timer)
  }, [ids])
  return ids.startsWith(settledIds)
}
