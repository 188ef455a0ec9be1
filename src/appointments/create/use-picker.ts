import { useState } from 'react'
import { useLateSheet } from '@/shell/page/LateSheet'
import { afterPress } from '@/ui/press/after-press'

/** Whoever opens this page taps on a picker next, so their code follows the page at once. */
const QUIET_MS = 100

/** A sheet to choose from, opened by a button of the form. */
export function usePicker<Module extends object>(load: () => Promise<Module>) {
  const [isOpen, setIsOpen] = useState(false)
  const late = useLateSheet(load, { open: isOpen, onOpenChange: setIsOpen }, QUIET_MS)
  return { ...late, show: () => afterPress(() => setIsOpen(true)) }
}
