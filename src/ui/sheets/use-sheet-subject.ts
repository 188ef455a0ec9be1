import { useState } from 'react'
import { flushSync } from 'react-dom'

/** For a sheet that is about one of many things: `subject && <Sheet open={isOpen} onOpenChange={setIsOpen} … />`. */
export function useSheetSubject<Subject>() {
  // The subject stays after closing, so that the sheet isn't emptied on its way out.
  const [subject, setSubject] = useState<Subject | null>(null)
  const [isOpen, setIsOpen] = useState(false)
  return {
    subject,
    isOpen,
    setIsOpen,
    show: (shown: Subject) => {
      // Only a sheet that is there already slides in.
      flushSync(() => setSubject(shown))
      setIsOpen(true)
    },
  }
}
