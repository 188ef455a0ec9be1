import { Drawer as Primitive } from '@base-ui/react/drawer'
import { type ComponentProps, type ReactNode, type Ref, type RefObject, use, useEffect, useRef } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { FocusReturn } from './FocusReturn'
import { KeepPanelContext, TAPS_END_HERE, useOverlay } from './overlay-layers'
import { ScrollingBody } from './ScrollingBody'
import { useDrawerKeyboardReset } from './use-drawer-keyboard'

let sheetsOverPage = 0

/**
 * Marks the document while a sheet is open; the styles then scale back whatever carries `data-scales-back`. Each such
 * element turns about the same point of the screen, so that a scrolled page and its bars move as one.
 */
function usePageScaledBack(active: boolean) {
  useEffect(() => {
    if (!active) return
    sheetsOverPage += 1
    const frames = document.querySelectorAll<HTMLElement>('[data-scales-back]')
    if (sheetsOverPage === 1 && frames.length > 0) {
      for (const frame of frames) {
        // Of what holds it: the frame itself may still be on its way back from the last sheet.
        const { left, top } = (frame.parentElement ?? frame).getBoundingClientRect()
        frame.style.transformOrigin = `${window.innerWidth / 2 - left}px ${-top}px`
        frame.style.setProperty('--page-scrolled', `${Math.max(0, -top)}px`)
      }
      document.documentElement.dataset.sheetOpen = ''
    }
    return () => {
      sheetsOverPage -= 1
      if (sheetsOverPage === 0) delete document.documentElement.dataset.sheetOpen
    }
  }, [active])
}

export interface DrawerProps {
  open: boolean
  onOpenChange?: (open: boolean) => void
  /** False: no drag, no press outside and no Escape closes the sheet; only the page does. */
  dismissible?: boolean
  shouldScaleBackground?: boolean
  children?: ReactNode
}

/** A sheet from the bottom edge, dragged by its handle alone; a centred panel on wide screens. */
export function Drawer({
  open,
  onOpenChange,
  dismissible = true,
  shouldScaleBackground = true,
  children,
}: DrawerProps) {
  const { isShown, keepsPanel, requestOpen } = useOverlay(open, onOpenChange, dismissible)
  usePageScaledBack(isShown && shouldScaleBackground)
  return (
    <Primitive.Root open={isShown} onOpenChange={requestOpen} disablePointerDismissal={!dismissible}>
      <KeepPanelContext value={keepsPanel}>{children}</KeepPanelContext>
    </Primitive.Root>
  )
}
Drawer.displayName = 'Drawer'

export function DrawerOverlay({ className, ...props }: ComponentProps<'div'>) {
  return (
    <Primitive.Backdrop
      forceRender
      data-slot="drawer-overlay"
      {...props}
      className={joinClassNames(
        'fixed inset-0 z-50 bg-black/80 opacity-[calc(1-var(--drawer-swipe-progress,0))] transition-opacity duration-240 ease-sheet',
        'data-swiping:duration-0 data-ending-style:opacity-0 data-ending-style:duration-160 data-starting-style:opacity-0',
        className,
      )}
    />
  )
}

export type DrawerPanelProps = ComponentProps<'div'>

function assignRef<T>(ref: Ref<T> | undefined, value: T | null) {
  if (typeof ref === 'function') return ref(value)
  if (ref) ref.current = value
}

interface PanelBodyProps {
  panelRef: RefObject<HTMLElement | null>
  /** The page has named the sheet itself. */
  named: boolean
  children: ReactNode
}

function PanelBody({ panelRef, named, children }: PanelBodyProps) {
  useDrawerKeyboardReset(panelRef)
  // A sheet without a title of its own is named after the first heading in it, which may change with its steps.
  useEffect(() => {
    const panel = panelRef.current
    if (!panel || named || panel.hasAttribute('aria-labelledby')) return
    const heading = panel.querySelector('h1, h2, h3, h4, [role="heading"]')
    if (heading?.textContent) panel.setAttribute('aria-label', heading.textContent)
  })
  // Whatever lies in here scrolls, selects and drags for itself: only the handle moves the sheet.
  return (
    <div data-base-ui-swipe-ignore="" className="contents">
      {children}
    </div>
  )
}

function DrawerPanel({ className, dir, ref, children, ...props }: DrawerPanelProps) {
  const panelRef = useRef<HTMLDivElement>(null)
  return (
    <Primitive.Portal keepMounted={use(KeepPanelContext)}>
      <DrawerOverlay />
      <Primitive.Viewport
        className={joinClassNames('fixed inset-0 z-50 flex items-end justify-center md:items-center', TAPS_END_HERE)}
      >
        <Primitive.Popup
          data-slot="drawer-content"
          {...props}
          ref={(element) => {
            panelRef.current = element
            return assignRef(ref, element)
          }}
          dir={dir === 'ltr' || dir === 'rtl' ? dir : undefined}
          className={joinClassNames(
            'relative flex max-h-[min(85dvh,100svh)] w-full max-w-3xl flex-col overflow-hidden rounded-t-sheet border border-line bg-surface text-ink outline-none',
            'translate-y-(--drawer-swipe-movement-y) transition-[translate,scale,opacity] duration-240 ease-sheet data-swiping:select-none data-swiping:transition-none',
            // Quicker out than in: the next tap is meant for the page behind.
            'data-starting-style:translate-y-full data-ending-style:translate-y-full data-ending-style:duration-160',
            'md:max-w-lg md:rounded-card md:data-ending-style:translate-y-2 md:data-ending-style:opacity-0 md:data-starting-style:translate-y-2 md:data-starting-style:opacity-0',
            'max-sm:[&_[data-slot=input]]:text-body-1',
            className,
          )}
        >
          <FocusReturn />
          {/* Its press area ends at the panel's edges: beyond them the panel could be scrolled sideways. */}
          <div
            data-slot="drawer-handle"
            className="relative mx-auto mt-4 h-2 w-25 shrink-0 cursor-grab touch-none rounded-full bg-line after:absolute after:inset-x-[max(-9rem,calc(3.25rem-50vw))] after:-top-4 after:-bottom-3"
          />
          <PanelBody panelRef={panelRef} named={props['aria-label'] !== undefined}>
            {children}
          </PanelBody>
        </Primitive.Popup>
      </Primitive.Viewport>
    </Primitive.Portal>
  )
}

/** The panel for sheets that lay out a scrolling body and a fixed footer of their own. */
export function DrawerContentFrame(props: DrawerPanelProps) {
  return <DrawerPanel {...props} />
}
DrawerContentFrame.displayName = 'DrawerContentFrame'

/** The panel for content that scrolls as a whole. */
export function DrawerContent({ className, children, ...props }: DrawerPanelProps) {
  return (
    <DrawerPanel {...props} className={joinClassNames('pb-(--kavendo-safe-area-bottom)', className)}>
      <ScrollingBody>{children}</ScrollingBody>
    </DrawerPanel>
  )
}
DrawerContent.displayName = 'DrawerContent'

export function DrawerHeader({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="drawer-header"
      {...props}
      className={joinClassNames('grid shrink-0 gap-1 p-4 text-center sm:text-start', className)}
    />
  )
}
DrawerHeader.displayName = 'DrawerHeader'

export function DrawerFooter({ className, ...props }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="drawer-footer"
      {...props}
      className={joinClassNames(
        'mt-auto flex shrink-0 flex-col gap-2 p-4 [--kavendo-button-height:52px] pb-[calc(1rem+var(--kavendo-safe-area-bottom))]',
        className,
      )}
    />
  )
}
DrawerFooter.displayName = 'DrawerFooter'

export function DrawerTitle({ className, ...props }: ComponentProps<'h2'>) {
  return (
    <Primitive.Title {...props} className={joinClassNames('font-semibold text-title-3 wrap-anywhere', className)} />
  )
}

export function DrawerDescription({ className, ...props }: ComponentProps<'p'>) {
  return (
    <Primitive.Description {...props} className={joinClassNames('text-body-2 text-ink-3 wrap-anywhere', className)} />
  )
}
