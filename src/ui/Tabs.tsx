/*
 * Dresses the Base UI tabs in two looks and lets their list scroll sideways. Tabs hands the
 * activation mode to TabsList through one context, and TabsList hands its variant and size to the
 * triggers through another, so neither has to be repeated. A scrollable list is wrapped in a box
 * that measures itself and fades the edges that getTabListEdges reports. Which tab is chosen is
 * left to the library or to the caller's value.
 */
import { Tabs as BaseTabs } from '@base-ui/react/tabs'
import { type ComponentProps, createContext, type ReactNode, useContext, useEffect, useRef, useState } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { getTabListEdges } from './tab-list-edges'

type TabsVariant = 'segments' | 'tabs'
type TabsSize = 'md' | 'sm'

/**
 * The defaults match those of TabsList, so a change to one belongs in the other.
 */
const LookContext = createContext<{ variant: TabsVariant; size: TabsSize }>({ variant: 'segments', size: 'md' })
const ActivationContext = createContext<'automatic' | 'manual'>('automatic')

interface TabsProps<Value extends string> {
  value?: Value
  defaultValue?: Value
  onValueChange?: (value: Value) => void
  /** With `manual` the arrow keys only move the focus; Enter or Space chooses. */
  activationMode?: 'automatic' | 'manual'
  className?: string
  children: ReactNode
}

/**
 * The mode travels by context because the library takes it on the list, not on the root. The
 * callback gets the value alone, without the library's further arguments.
 */
export function Tabs<Value extends string>({
  activationMode = 'automatic',
  onValueChange,
  ...props
}: TabsProps<Value>) {
  return (
    <ActivationContext value={activationMode}>
      <BaseTabs.Root {...props} onValueChange={(value: Value) => onValueChange?.(value)} />
    </ActivationContext>
  )
}

const LIST_LOOKS: Record<TabsVariant, string> = {
  segments: 'justify-center rounded-control border border-line bg-sunken',
  tabs: 'justify-start border-line border-b',
}

interface TabsListProps extends Omit<ComponentProps<'div'>, 'className'> {
  variant?: TabsVariant
  size?: TabsSize
  /** Lets the list scroll sideways: always, or with "auto" only when its tabs no longer fit. */
  scrollable?: boolean | 'auto'
  className?: string
}

/**
 * With "auto", three tabs of 80 px in a 400 px box give a list of 400 px, which segments grow to
 * fill; ten make it 800 px, and it scrolls. With true the tabs keep their own width and gather at
 * the start. The className goes to the outermost element: the list itself, or the scroll box
 * around it.
 */
export function TabsList({
  variant = 'segments',
  size = 'md',
  scrollable = false,
  className,
  children,
  ...props
}: TabsListProps) {
  const activationMode = useContext(ActivationContext)
  const list = (
    <BaseTabs.List
      {...props}
      activateOnFocus={activationMode === 'automatic'}
      data-variant={variant}
      data-size={size}
      className={joinClassNames(
        'flex items-center',
        LIST_LOOKS[variant],
        variant === 'segments' && (size === 'md' ? 'p-1' : 'p-0.5'),
        // In a list as wide as its tabs there is no room to grow into: one layout serves both cases of "auto".
        scrollable ? 'w-max min-w-full *:shrink-0' : 'w-full',
        scrollable === true && 'justify-start *:grow-0',
        !scrollable && className,
      )}
    >
      {children}
    </BaseTabs.List>
  )
  return (
    <LookContext value={{ variant, size }}>
      {scrollable ? (
        <TabsScrollBox variant={variant} className={className}>
          {list}
        </TabsScrollBox>
      ) : (
        list
      )}
    </LookContext>
  )
}

function TabsScrollBox({
  variant,
  className,
  children,
}: {
  variant: TabsVariant
  className?: string
  children: ReactNode
}) {
  const boxRef = useRef<HTMLDivElement>(null)
  const [edges, setEdges] = useState({ start: false, end: false })

  // Runs once per mount: the box and the list inside it stay the same elements when their props
  // change.
  useEffect(() => {
    const box = boxRef.current
    if (!box) return
    const measure = () => {
      // The direction is read at each measurement, so a change of it counts from the next one on.
      const next = getTabListEdges(box, getComputedStyle(box).direction === 'rtl')
      // Scrolling measures often; returning the old object when neither edge changed spares a
      // render.
      setEdges((shown) => (shown.start === next.start && shown.end === next.end ? shown : next))
    }
    // The list inside changes its width with its tabs, the box with the page.
    const observer = new ResizeObserver(measure)
    // Observing also reports an element's size once at the start, which gives the first
    // measurement without a separate call.
    observer.observe(box)
    if (box.firstElementChild) observer.observe(box.firstElementChild)
    box.addEventListener('scroll', measure, { passive: true })
    return () => {
      observer.disconnect()
      box.removeEventListener('scroll', measure)
    }
  }, [])

  return (
    <div className={joinClassNames('relative w-full min-w-0', className)}>
      <div ref={boxRef} className="overflow-x-auto overscroll-x-contain [scrollbar-width:none]">
        {children}
      </div>
      {edges.start && <EdgeFade side="start" variant={variant} />}
      {edges.end && <EdgeFade side="end" variant={variant} />}
    </div>
  )
}

/**
 * Fades from the colour behind the tabs, so it has to follow the list's background. Its place is
 * logical but a gradient's direction is physical, hence the flipped gradient for right-to-left. It
 * ignores the pointer, so the tab beneath can still be pressed.
 */
function EdgeFade({ side, variant }: { side: 'start' | 'end'; variant: TabsVariant }) {
  return (
    <span
      aria-hidden
      className={joinClassNames(
        'pointer-events-none absolute w-8 to-transparent',
        variant === 'segments' ? 'inset-y-1 from-sunken' : 'inset-y-0 from-canvas',
        side === 'start' ? 'start-0 bg-linear-to-r rtl:bg-linear-to-l' : 'end-0 bg-linear-to-l rtl:bg-linear-to-r',
        variant === 'segments' && (side === 'start' ? 'rounded-s-small' : 'rounded-e-small'),
      )}
    />
  )
}

/**
 * In the tabs look the negative margin lays the trigger's underline over the list's own border.
 * The underline is there but transparent on the other tabs, so choosing one doesn't shift the
 * text.
 */
const TRIGGER_LOOKS: Record<TabsVariant, string> = {
  segments: 'flex-auto data-active:bg-surface data-active:text-ink data-active:shadow-tab',
  tabs: '-mb-px border-transparent border-b-2 data-active:border-accent data-active:text-accent-deep',
}

const TRIGGER_SIZES: Record<TabsVariant, Record<TabsSize, string>> = {
  segments: { md: 'press-area min-h-9 rounded-small px-3', sm: 'press-area min-h-8 rounded-small px-2.5' },
  tabs: { md: 'min-h-11 px-3', sm: 'press-area min-h-9 px-2.5' },
}

interface TabsTriggerProps extends Omit<ComponentProps<'button'>, 'value' | 'className' | 'style'> {
  /**
   * A plain string, so the compiler doesn't check it against the values Tabs was typed with.
   */
  value: string
  className?: string
}

export function TabsTrigger({ className, children, ...props }: TabsTriggerProps) {
  // Comes from the nearest TabsList, so one list can't mix looks or sizes.
  const { variant, size } = useContext(LookContext)
  return (
    <BaseTabs.Tab
      {...props}
      className={joinClassNames(
        'focus-ring flex min-w-0 select-none items-center justify-center text-body-2 text-ink-2 transition-colors duration-120',
        'not-data-disabled:hover:text-ink focus-visible:-outline-offset-2 data-active:font-semibold data-disabled:cursor-default data-disabled:opacity-50',
        TRIGGER_LOOKS[variant],
        TRIGGER_SIZES[variant][size],
        className,
      )}
    >
      <span className="truncate [&_svg]:me-1.5 [&_svg]:inline [&_svg]:size-4 [&_svg]:align-[-3px]">{children}</span>
    </BaseTabs.Tab>
  )
}

TabsList.displayName = 'TabsList'
TabsTrigger.displayName = 'TabsTrigger'
