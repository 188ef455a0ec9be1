import type { ReactNode } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Drawer, DrawerContentFrame } from './Drawer'
import { ScrollingBody } from './ScrollingBody'

export interface BottomSheetProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  children?: ReactNode
  /** Stands fixed under the scrolling body. */
  footer?: ReactNode
  /** Gives the body the room that a calendar needs. */
  tall?: boolean
  /** Names the sheet where its body has no heading to be named after. */
  label?: string
}

export function BottomSheet({ open, onOpenChange, children, footer, tall = false, label }: BottomSheetProps) {
  return (
    <Drawer open={open} onOpenChange={onOpenChange} shouldScaleBackground>
      <DrawerContentFrame aria-label={label}>
        <ScrollingBody
          className={joinClassNames(
            'kavendo-bottom-sheet-body',
            tall && 'kavendo-bottom-sheet-body-tall',
            !footer && 'kavendo-bottom-sheet-body-safe',
          )}
        >
          {children}
        </ScrollingBody>
        {footer && <div className="kavendo-bottom-sheet-footer shrink-0 border-hairline border-t">{footer}</div>}
      </DrawerContentFrame>
    </Drawer>
  )
}
