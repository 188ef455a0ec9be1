/*
 * Shows its children in a native modal `<dialog>` that follows the `open` prop. The effect opens
 * the dialog and its cleanup closes it, so the close button, Escape and a press beside the panel
 * just call `onClose` and leave it to the parent to change `open`. The dialog fills the window, so
 * a click whose target is the dialog itself landed outside the panel.
 */
import { X } from 'lucide-react'
import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'

interface NavigationDrawerProps {
  open: boolean
  onClose: () => void
  /** Places the focus once the drawer is closed. */
  onCloseAutoFocus: () => void
  children: ReactNode
}

/** The browser's own dialog: the menu answers the first tap, before any kit for overlays has arrived. */
export function NavigationDrawer({ open, onClose, onCloseAutoFocus, children }: NavigationDrawerProps) {
  const { t } = useTranslation(['settings', 'common'])
  const dialogRef = useRef<HTMLDialogElement>(null)
  const closeRef = useRef<HTMLButtonElement>(null)
  // Reads the newest callback without being a dependency of the effect. As a dependency, a new
  // function from the parent's render would close the open dialog and open it again.
  const restoreFocus = useEffectEvent(onCloseAutoFocus)

  useEffect(() => {
    const dialog = dialogRef.current
    // Returning here registers no cleanup, so the focus is restored only after the drawer was
    // really open.
    if (!open || !dialog) return
    dialog.showModal()
    closeRef.current?.focus()
    document.documentElement.style.overflow = 'hidden'
    return () => {
      document.documentElement.style.overflow = ''
      // The dialog's `close` event follows from this too. After an ordinary closing `open` is
      // already false, so the handler doesn't call `onClose` again.
      dialog.close()
      // Must come after `close()`, which by itself returns the focus to the element that had it
      // before `showModal()` and would override an earlier choice.
      restoreFocus()
    }
  }, [open])

  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a press beside the panel does what Escape does
    <dialog
      ref={dialogRef}
      aria-label={t('navigation.label')}
      onCancel={(event) => {
        // Escape would otherwise close the dialog directly, while `open` still said true.
        event.preventDefault()
        onClose()
      }}
      // The browser may close it against the page's will.
      onClose={() => open && onClose()}
      onClick={(event) => event.target === event.currentTarget && onClose()}
      className="group fixed inset-0 size-full max-h-none max-w-none touch-none overflow-hidden bg-black/0 text-ink transition-[background-color,display,overlay] transition-discrete duration-160 backdrop:hidden not-open:*:pointer-events-none open:bg-black/60 open:duration-240 starting:open:bg-black/0"
    >
      <div className="relative h-full w-[min(22rem,100vw-2rem)] touch-pan-y bg-surface transition-[translate] duration-160 ease-sheet group-open:translate-x-0 group-open:duration-240 ltr:-translate-x-full rtl:translate-x-full ltr:starting:group-open:-translate-x-full rtl:starting:group-open:translate-x-full">
        <Button
          ref={closeRef}
          variant="ghost"
          icon
          aria-label={t('common:close')}
          onClick={onClose}
          className="absolute end-3 top-[calc(var(--kavendo-safe-area-top)+12px)] z-10 text-ink-2 [@media(max-height:480px)]:top-1"
        >
          <X aria-hidden />
        </Button>
        {children}
      </div>
    </dialog>
  )
}
