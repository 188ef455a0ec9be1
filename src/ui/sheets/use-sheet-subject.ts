import { useState } from 'react'
import { flushSync } from 'react-dom'

/**
 * For a sheet that is about one of many things: `subject && <Sheet open={isOpen} onOpenChange={setIsOpen} … />`. One
 * that holds a form takes `opening` as its key, and so starts anew each time.
 */
export function useSheetSubject<Subject>() {
  // The subject stays after closing, so that the sheet isn't emptied on its way out.
  const [subject, setSubject] = useState<Subject | null>(null)
  const [isOpen, setIsOpen] = useState(false)
  const [opening, setOpening] = useState(0)
  return {
    subject,
    opening,
    isOpen,
    setIsOpen,
    show: (shown: Subject) => {
      // Only a sheet that is there already slides in.
      flushSync(() => {
        setSubject(shown)
        setOpening(opening + 1)
      })
      setIsOpen(true)
    },
  }
}
