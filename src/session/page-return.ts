import { useEffect, useEffectEvent } from 'react'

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
