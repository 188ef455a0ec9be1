import { type ReactNode, useEffect, useState } from 'react'
import { useLateModule } from '@/shell/page/late-module'

interface SheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
}

interface LateSheetProps<Module> extends SheetProps {
  load: () => Promise<Module>
  children: (module: Module, sheet: SheetProps) => ReactNode
}

/** A sheet that leaves the page's first content the line: its code comes when the phone is idle, or once it is opened. */
export function LateSheet<Module extends object>({ load, open, onOpenChange, children }: LateSheetProps<Module>) {
  const module = useLateModule(load, { isWanted: open, onFailure: () => onOpenChange(false) })
  // Only a sheet that is there already slides in.
  const [isThere, setIsThere] = useState(false)
  useEffect(() => setIsThere(module !== null), [module])
  return module && children(module, { open: open && isThere, onOpenChange })
}
