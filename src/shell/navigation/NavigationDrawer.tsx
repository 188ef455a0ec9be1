import { Dialog } from '@base-ui/react/dialog'
import { X } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'

export interface NavigationDrawerProps {
  open: boolean
  onClose: () => void
  /** Places the focus once the drawer is closed. */
  onCloseAutoFocus: () => void
  /** Draws the panel around the control that closes it. */
  children: (closeControl: ReactNode) => ReactNode
}

export function NavigationDrawer({ open, onClose, onCloseAutoFocus, children }: NavigationDrawerProps) {
  const { t } = useTranslation(['settings', 'common'])
  const closeRef = useRef<HTMLButtonElement>(null)
  const closeControl = (
    <Dialog.Close
      ref={closeRef}
      render={
        <Button variant="ghost" icon aria-label={t('common:close')} className="text-ink-2">
          <X aria-hidden />
        </Button>
      }
    />
  )
  return (
    <Dialog.Root open={open} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Portal>
        <Dialog.Backdrop className="fixed inset-0 z-50 bg-black/60 transition-opacity duration-200 data-ending-style:opacity-0 data-starting-style:opacity-0" />
        <Dialog.Popup
          initialFocus={closeRef}
          finalFocus={() => {
            onCloseAutoFocus()
            return false
          }}
          className="fixed inset-y-0 start-0 z-50 w-[min(22rem,100vw-2rem)] bg-surface text-ink outline-none transition-[translate] duration-320 ease-sheet data-ending-style:-translate-x-full data-starting-style:-translate-x-full rtl:data-ending-style:translate-x-full rtl:data-starting-style:translate-x-full"
        >
          <Dialog.Title className="sr-only">{t('navigation.label')}</Dialog.Title>
          {children(closeControl)}
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
