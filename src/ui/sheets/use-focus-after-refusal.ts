import { useEffect, useRef } from 'react'

/**
 * What is disabled while busy drops the focus: after a refusal, whoever pressed Enter there goes on from there. Call
 * the result at the press.
 */
export function useFocusAfterRefusal(isBusy: boolean): () => void {
  const pressed = useRef<Element | null>(null)
  useEffect(() => {
    const isLost = document.activeElement === document.body
    if (!isBusy && isLost && pressed.current instanceof HTMLElement) pressed.current.focus()
  }, [isBusy])
  return () => {
    pressed.current = document.activeElement
  }
}
