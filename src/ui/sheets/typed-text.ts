import { createContext, use, useEffect, useId, useState } from 'react'

/** Of a sheet: the boxes in it whose text would be gone with it. */
export const TypedTextContext = createContext<Set<string> | null>(null)

/** For a box of several lines. What others do to its text while it is open is no typing, and needs no question. */
export function useTypedText({ value, disabled }: { value: unknown; disabled: boolean }) {
  const texts = use(TypedTextContext)
  const id = useId()
  const [typed, setTyped] = useState<{ before: unknown; now: string }>()
  const isAtRisk = typed !== undefined && typed.now === value && typed.now !== typed.before && !disabled
  useEffect(() => {
    if (!texts || !isAtRisk) return
    texts.add(id)
    return () => void texts.delete(id)
  }, [texts, id, isAtRisk])
  return (now: string) => setTyped({ before: typed ? typed.before : value, now })
}
