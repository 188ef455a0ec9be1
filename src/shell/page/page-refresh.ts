import { useEffect, useEffectEvent } from 'react'
import { flushSync } from 'react-dom'

const preparations = new Set<() => void>()

/** For a page whose questions end "now": read anew, they would only be answered for the same old moment. */
export function useBeforePageRefresh(prepare: () => void): void {
  const onRefresh = useEffectEvent(prepare)
  useEffect(() => {
    const run = () => onRefresh()
    preparations.add(run)
    return () => void preparations.delete(run)
  }, [])
}

/** At once, so that what is read next are the new questions. */
export const preparePageRefresh = (): void =>
  flushSync(() => {
    for (const prepare of preparations) prepare()
  })
