import { type ReactNode, useEffect, useState } from 'react'
import { useLateModule } from './late-module'

interface SheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** The code of a sheet, and the sheet's state; while `isOpening`, the button that was pressed shows it. */
export function useLateSheet<Module extends object>(
  load: () => Promise<Module>,
  { open, onOpenChange }: SheetProps,
  quietMs?: number,
) {
  const module = useLateModule(load, { isWanted: open, onFailure: () => onOpenChange(false), quietMs })
  // Only a sheet that is there already slides in.
  const [isThere, setIsThere] = useState(false)
  useEffect(() => setIsThere(module !== null), [module])
  return { module, sheet: { open: open && isThere, onOpenChange }, isOpening: open && !isThere }
}

interface LateSheetProps<Module> extends SheetProps {
  load: () => Promise<Module>
  children: (module: Module, sheet: SheetProps) => ReactNode
}

/** A sheet that leaves the page's first content the line: its code comes when the phone is idle, or once it is opened. */
export function LateSheet<Module extends object>({ load, children, ...props }: LateSheetProps<Module>) {
  const { module, sheet } = useLateSheet(load, props)
  return module && children(module, sheet)
}
