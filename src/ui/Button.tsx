import { cva, type VariantProps } from 'class-variance-authority'
import { type ComponentProps, cloneElement, isValidElement, type MouseEvent } from 'react'
import { joinClassNames } from '@/shared/class-names'
import { Spinner } from './Spinner'

const TINTED_ACCENT = 'bg-accent-tint text-accent-pressed hover:bg-accent-edge/60 active:bg-accent-edge'
const TINTED_DANGER = 'bg-danger-tint text-danger hover:bg-danger-solid/15 active:bg-danger-solid/20'

/** From 44 px a button carries the decision itself and is filled; smaller ones wear the pale tint of their colour. */
const buttonVariants = cva(
  [
    'relative inline-flex shrink-0 select-none items-center justify-center gap-2 whitespace-nowrap font-semibold focus-ring',
    'transition-[background-color,border-color,color,scale] duration-120 not-disabled:not-aria-disabled:active:scale-[0.98] active:duration-80',
    'aria-disabled:cursor-default',
    // While loading the button keeps its colour: it is at work, not out of reach.
    'not-aria-busy:disabled:border-transparent not-aria-busy:disabled:bg-disabled-fill not-aria-busy:disabled:text-disabled',
    'not-aria-busy:aria-disabled:border-transparent not-aria-busy:aria-disabled:bg-disabled-fill not-aria-busy:aria-disabled:text-disabled',
    '[&_svg]:size-5 [&_svg]:shrink-0 [&_svg]:stroke-[1.75]',
  ],
  {
    variants: {
      variant: {
        default: 'bg-accent text-white hover:bg-accent-pressed active:bg-accent-pressed',
        destructive: 'bg-danger-solid text-white hover:bg-danger active:bg-danger',
        warning: 'bg-waiting-solid text-white hover:bg-waiting active:bg-waiting',
        success: 'bg-settled-solid text-white hover:bg-settled-solid/90 active:bg-settled-solid/85',
        secondary: 'bg-ink-solid text-white hover:bg-ink active:bg-ink',
        outline: 'border border-control bg-surface text-ink hover:bg-canvas active:bg-sunken',
        ghost:
          'text-accent-pressed hover:bg-accent-tint active:bg-accent-tint not-aria-busy:disabled:bg-transparent not-aria-busy:aria-disabled:bg-transparent',
        link: 'text-accent-pressed underline decoration-accent-edge underline-offset-8 hover:decoration-current not-aria-busy:disabled:bg-transparent not-aria-busy:aria-disabled:bg-transparent',
      },
      size: {
        xs: 'press-area h-8 rounded-small px-3 text-caption',
        sm: 'press-area h-9 rounded-small px-3.5 text-body-2',
        md: 'h-(--kavendo-button-height,44px) rounded-control px-5 text-body-1',
        lg: 'h-13 rounded-control px-6 text-body-1',
      },
      icon: { true: 'aspect-square px-0', false: '' },
      /** For the companion of a filled button. */
      tinted: { true: '', false: '' },
    },
    compoundVariants: [
      { variant: 'default', size: ['xs', 'sm'], className: TINTED_ACCENT },
      { variant: 'default', tinted: true, className: TINTED_ACCENT },
      { variant: 'destructive', size: ['xs', 'sm'], className: TINTED_DANGER },
      { variant: 'destructive', tinted: true, className: TINTED_DANGER },
      {
        variant: 'warning',
        size: ['xs', 'sm'],
        className: 'bg-waiting-tint text-waiting hover:bg-waiting-solid/20 active:bg-waiting-solid/25',
      },
      {
        variant: 'success',
        size: ['xs', 'sm'],
        className: 'bg-settled-tint text-settled hover:bg-settled-solid/15 active:bg-settled-solid/20',
      },
      { variant: 'secondary', size: ['xs', 'sm'], className: 'bg-sunken text-ink hover:bg-line active:bg-line' },
    ],
    defaultVariants: { variant: 'default', size: 'md', icon: false },
  },
)

export interface ButtonProps extends ComponentProps<'button'>, VariantProps<typeof buttonVariants> {
  /** Shows a spinner in place of the content; the button can't be pressed meanwhile. */
  loading?: boolean
  /** What the button is at, said beside the spinner. */
  busyLabel?: string
  /** Lends looks, reference and props to the one child, so that a link can look like a button. */
  asChild?: boolean
}

function LoadingContent({ label }: { label: string | undefined }) {
  return (
    <>
      <Spinner />
      {/* Two lines rather than a wider button, which would push its neighbour away. */}
      {label ? <span className="whitespace-normal leading-5">{label}</span> : 'در حال بارگذاری'}
    </>
  )
}

function swallowPress(event: MouseEvent) {
  event.preventDefault()
  event.stopPropagation()
}

/** A link knows no "disabled": its press is swallowed before any handler of its own sees it. */
const BLOCKED_PROPS = { 'aria-disabled': true, tabIndex: -1, onClickCapture: swallowPress }

interface SlotButtonProps extends ComponentProps<'button'> {
  blocked: boolean
  loading: boolean
  busyLabel: string | undefined
}

function SlotButton({ blocked, loading, busyLabel, children, className, onClick, ref, ...props }: SlotButtonProps) {
  if (!isValidElement<ComponentProps<'button'>>(children)) {
    throw new Error('A button with asChild needs a single element as its child')
  }
  const own = children.props
  return cloneElement(children, {
    ...props,
    ...own,
    className: joinClassNames(className, own.className),
    onClick: (event) => {
      own.onClick?.(event)
      onClick?.(event)
    },
    ...(ref && { ref }),
    ...(loading && { children: <LoadingContent label={busyLabel} /> }),
    ...(blocked && BLOCKED_PROPS),
  })
}

export function Button({
  variant,
  size,
  icon,
  tinted,
  loading = false,
  busyLabel,
  asChild = false,
  disabled = false,
  className,
  children,
  ...props
}: ButtonProps) {
  const blocked = disabled || loading
  const shared = {
    ...props,
    'aria-busy': loading || props['aria-busy'],
    // The loading text needs more room than a square.
    className: joinClassNames(buttonVariants({ variant, size, icon: icon && !loading, tinted }), className),
  }
  if (asChild) {
    return (
      <SlotButton {...shared} blocked={blocked} loading={loading} busyLabel={busyLabel}>
        {children}
      </SlotButton>
    )
  }
  return (
    <button {...shared} disabled={blocked}>
      {loading ? <LoadingContent label={busyLabel} /> : children}
    </button>
  )
}
Button.displayName = 'Button'
