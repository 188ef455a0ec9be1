import { useEffect, useState } from 'react'

const SETTLE_MS = 500

/**
 * False for a moment after the list changed: its cards have moved up under the thumb, and a second tap on "done" was
 * meant for the visit that has just left.
 */
export function useSteadyList(items: readonly { id: string }[]): boolean {
  const ids = items.map(({ id }) => id).join()
  const [settledIds, setSettledIds] = useState('')
  useEffect(() => {
    const timer = setTimeout(() => setSettledIds(ids), SETTLE_MS)
    return () => clearTimeout(timer)
  }, [ids])
  return settledIds === ids
}
