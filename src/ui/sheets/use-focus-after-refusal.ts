import { useEffect, useRef } from 'react'

/**
 * What is disabled while busy drops the focus. After a refusal the sheet takes it, and not the button: the second half
 * of a double Enter would send again. Call the result at the press.
 */
export function useFocusAfterRefusal({ open, isBusy }: { open: boolean; isBusy: boolean }): () => void {
  const panel = useRef<HTMLElement | null>(null)
  useEffect(() => {
    if (open && !isBusy && document.activeElement === document.body) panel.current?.focus()
  }, [open, isBusy])
  return () => {
    panel.current = document.activeElement?.closest<HTMLElement>('[role=dialog]') ?? null
  }
}
