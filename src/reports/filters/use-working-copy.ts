import { useState } from 'react'

/** What a drawer edits: it starts from what is applied at every opening, so what was not applied is lost. */
export function useWorkingCopy<Value>(isOpen: boolean, applied: Value) {
  const [copy, setCopy] = useState(applied)
  const [wasOpen, setWasOpen] = useState(isOpen)
  if (isOpen !== wasOpen) {
    setWasOpen(isOpen)
    if (isOpen) setCopy(applied)
  }
  return [copy, setCopy] as const
}
