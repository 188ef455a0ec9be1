/*
 * Builds a centred modal dialog from the Base UI primitives. `Dialog` holds the open state through
 * `useOverlay` and hands `keepsPanel` down by context, which `DialogContent` reads to decide
 * whether the portal stays mounted. `DialogContent` then sorts its direct children by component
 * name: headers on top, footers at the bottom, the rest in a scrolling body between them. Title
 * and description are styled primitives that may stand anywhere inside the panel.
 */
import { Dialog as Primitive } from '@base-ui/react/dialog'
import { X } from 'lucide-react'
import { Children, type ComponentProps, isValidElement, type ReactNode, use } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { FocusReturn } from './FocusReturn'
import { KeepPanelContext, TAPS_END_HERE, useOverlay } from './overlay-layers'
import { ScrollingBody } from './ScrollingBody'

export interface DialogProps {
  open: boolean
  onOpenChange?: (open: boolean) => void
  /** False: nothing inside or outside of the panel closes it; only the page does. */
  dismissible?: boolean
  children?: ReactNode
}

export function Dialog({ open, onOpenChange, dismissible = true, children }: DialogProps) {
  // The primitive gets `isShown`, not `open`, and its wishes to open or close go to `requestOpen`,
  // not straight to the page. Code that needs the real state of the panel has to go by these.
  const { isShown, keepsPanel, requestOpen } = useOverlay(open, onOpenChange, dismissible)
  return (
    <Primitive.Root open={isShown} onOpenChange={requestOpen} disablePointerDismissal={!dismissible}>
      <KeepPanelContext value={keepsPanel}>{children}</KeepPanelContext>
    </Primitive.Root>
  )
}
Dialog.displayName = 'Dialog'

export const DialogPortal = Primitive.Portal
export const DialogClose = Primitive.Close

/** The name that decides a child's place; a minified build renames functions, so the parts carry theirs explicitly. */
function slotName(child: ReactNode): string | undefined {
  // Text and plain tags such as `div` have no slot name, so they land in the body. The same goes
  // for a header wrapped in a `div`: only direct children are looked at.
  if (!isValidElement(child) || typeof child.type === 'string') return undefined
  const { type } = child
  // An explicit `displayName` wins over the function's own name.
  return 'displayName' in type && typeof type.displayName === 'string' ? type.displayName : type.name
}

function arrangeInSlots(children: ReactNode): ReactNode {
  // `toArray` drops null and booleans and gives each element a key, so that the filtered arrays
  // below can be rendered as they are.
  const parts = Children.toArray(children)
  const headers = parts.filter((part) => slotName(part) === 'DialogHeader')
  const footers = parts.filter((part) => slotName(part) === 'DialogFooter')
  // With neither header nor footer there is no scrolling body either. The panel cuts off what is
  // higher than 85dvh, so such content has to bring its own scrolling.
  if (headers.length + footers.length === 0) return children
  // Order in the markup counts only within a slot: header, text, footer, note comes out as header,
  // then text and note in the body, then footer.
  const body = parts.filter((part) => !headers.includes(part) && !footers.includes(part))
  return (
    <>
      {headers}
      {body.length > 0 && (
        <ScrollingBody data-slot="dialog-body" className="px-4 pb-4 sm:px-6 sm:pb-6">
          {body}
        </ScrollingBody>
      )}
      {footers}
    </>
  )
}

export interface DialogContentProps extends Omit<ComponentProps<'div'>, 'children'> {
  children?: ReactNode
  /** The × in the corner; only a dialog that can't be dismissed goes without. */
  closeButton?: boolean
  initialFocus?: Primitive.Popup.Props['initialFocus']
}

/**
 * `dismissible` belongs to `Dialog` and doesn't reach this part, so the × has to be switched off
 * here separately. The other props go to the popup, where a `dir` other than `ltr` or `rtl` is
 * dropped.
 */
export function DialogContent({ className, dir, closeButton = true, children, ...props }: DialogContentProps) {
  return (
    <DialogPortal keepMounted={use(KeepPanelContext)}>
      <Primitive.Backdrop
        forceRender
        className="fixed inset-0 z-50 bg-black/60 transition-opacity duration-200 data-ending-style:opacity-0 data-starting-style:opacity-0"
      />
      <Primitive.Viewport
        className={joinClassNames('fixed inset-0 z-50 flex items-center justify-center p-3', TAPS_END_HERE)}
      >
        <Primitive.Popup
          data-slot="dialog-content"
          {...props}
          dir={dir === 'ltr' || dir === 'rtl' ? dir : undefined}
          className={joinClassNames(
            'relative flex max-h-[85dvh] w-full max-w-lg flex-col overflow-hidden rounded-card bg-surface text-ink outline-none',
            'transition-[scale,opacity] duration-200 ease-appear data-ending-style:scale-97 data-ending-style:opacity-0 data-starting-style:scale-97 data-starting-style:opacity-0',
            className,
          )}
        >
          <FocusReturn />
          {arrangeInSlots(children)}
          {closeButton && (
            <Primitive.Close className="absolute end-2 top-2 flex size-11 items-center justify-center rounded-control text-ink-3 hover:bg-sunken focus-ring">
              <X aria-hidden className="size-5" strokeWidth={1.75} />
              <span className="sr-only">Close</span>
            </Primitive.Close>
          )}
        </Primitive.Popup>
      </Primitive.Viewport>
    </DialogPortal>
  )
}
DialogContent.displayName = 'DialogContent'

/**
 * The side padding keeps a long title clear of the ×. By Tailwind's default spacing it is 56px,
 * while the button takes 8 + 44 = 52px from the edge. Wide screens narrow the start side only.
 */
export function DialogHeader({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="dialog-header"
      {...props}
      className={joinClassNames(
        'flex shrink-0 flex-col gap-1 px-14 pt-4 pb-4 text-center sm:ps-6 sm:text-start',
        className,
      )}
    />
  )
}
// `arrangeInSlots` looks for exactly this string; with another one the header would scroll along
// with the body.
DialogHeader.displayName = 'DialogHeader'

/**
 * On narrow screens the column is reversed, so the last button in the markup stands on top; on
 * wide ones it stands at the end of the row. A lone button there fills the width.
 */
export function DialogFooter({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="dialog-footer"
      {...props}
      className={joinClassNames(
        'flex shrink-0 flex-col-reverse gap-2 border-hairline border-t p-4 sm:flex-row sm:justify-end sm:px-6 sm:*:only:w-full',
        className,
      )}
    />
  )
}
// Matched by `arrangeInSlots` as well, and what keeps the footer out of the scrolling body.
DialogFooter.displayName = 'DialogFooter'

export function DialogTitle({ className, ...props }: ComponentProps<'h2'>) {
  return (
    <Primitive.Title {...props} className={joinClassNames('font-semibold text-title-3 wrap-anywhere', className)} />
  )
}

export function DialogDescription({ className, ...props }: ComponentProps<'p'>) {
  return (
    <Primitive.Description {...props} className={joinClassNames('text-body-2 text-ink-3 wrap-anywhere', className)} />
  )
}
