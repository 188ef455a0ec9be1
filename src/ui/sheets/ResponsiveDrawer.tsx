import { type ReactNode, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { joinClassNames } from '@/shared/class-names'
import { Button } from '../Button'
import { useIsMobile } from '../device/use-is-mobile'
import { Dialog, DialogContent, DialogDescription, DialogFooter, DialogHeader, DialogTitle } from './Dialog'
import {
  Drawer,
  DrawerContent,
  DrawerContentFrame,
  DrawerDescription,
  DrawerFooter,
  DrawerHeader,
  DrawerTitle,
} from './Drawer'
import { ScrollingBody } from './ScrollingBody'
import { TypedTextContext } from './typed-text'

export interface ResponsiveDrawerProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  children?: ReactNode
  /** Stays in place while the body scrolls. */
  footer?: ReactNode
  className?: string
  dismissible?: boolean
  /** The panel takes the focus in place of its first field, which would bring up the keyboard of a phone. */
  preventOpenAutoFocus?: boolean
}

/**
 * A titled panel: a sheet on phones, a centred dialog on wider screens. One touch beside it must not cost a text that
 * took a minute to type, so it asks first; its own buttons close it without a question.
 */
export function ResponsiveDrawer({ onOpenChange, ...props }: ResponsiveDrawerProps) {
  const { t } = useTranslation('common', { keyPrefix: 'unsavedEdits' })
  const isMobile = useIsMobile()
  // A phone turned on its side while the panel is open must not lose what was typed in it.
  const [asSheet, setAsSheet] = useState(isMobile)
  if (!props.open && asSheet !== isMobile) setAsSheet(isMobile)
  const Layout = asSheet ? SheetLayout : DialogLayout
  const [typedTexts] = useState(() => new Set<string>())
  const [isAsking, setIsAsking] = useState(false)
  const leave = () => {
    setIsAsking(false)
    onOpenChange(false)
  }
  return (
    <>
      <TypedTextContext value={typedTexts}>
        <Layout
          {...props}
          onOpenChange={(open) => (!open && typedTexts.size > 0 ? setIsAsking(true) : onOpenChange(open))}
        />
      </TypedTextContext>
      <Layout
        open={isAsking}
        onOpenChange={setIsAsking}
        title={t('title')}
        footer={
          <div className="flex w-full flex-wrap-reverse gap-2 *:min-w-fit *:flex-1">
            <Button type="button" variant="outline" onClick={() => setIsAsking(false)}>
              {t('stay')}
            </Button>
            <Button type="button" variant="destructive" onClick={leave}>
              {t('leave')}
            </Button>
          </div>
        }
      />
    </>
  )
}

function SheetLayout({ title, description, children, footer, className, ...root }: ResponsiveDrawerProps) {
  const header = (
    <DrawerHeader>
      <DrawerTitle>{title}</DrawerTitle>
      {description && <DrawerDescription>{description}</DrawerDescription>}
    </DrawerHeader>
  )
  return (
    <Drawer {...root}>
      {footer ? (
        <DrawerContentFrame className={className}>
          {header}
          {children && <ScrollingBody className="px-4 pb-4">{children}</ScrollingBody>}
          <DrawerFooter className="border-hairline border-t">{footer}</DrawerFooter>
        </DrawerContentFrame>
      ) : (
        <DrawerContent className={className}>
          {header}
          {children && <div className="px-4 pb-4">{children}</div>}
        </DrawerContent>
      )}
    </Drawer>
  )
}

function DialogLayout({
  title,
  description,
  children,
  footer,
  className,
  preventOpenAutoFocus,
  ...root
}: ResponsiveDrawerProps) {
  const { dismissible = true } = root
  const panel = useRef<HTMLDivElement>(null)
  return (
    <Dialog {...root}>
      <DialogContent
        ref={panel}
        className={className}
        closeButton={dismissible}
        initialFocus={preventOpenAutoFocus ? panel : undefined}
      >
        <DialogHeader className={joinClassNames(!dismissible && 'px-6')}>
          <DialogTitle>{title}</DialogTitle>
          {description && <DialogDescription>{description}</DialogDescription>}
        </DialogHeader>
        {children}
        {footer && <DialogFooter>{footer}</DialogFooter>}
      </DialogContent>
    </Dialog>
  )
}
